"""The people in the stands. A bank of single voices and claps is laid over itself thousands of times, near and far."""
import numpy as np
from scipy import signal

import dsp
import speech

VOWELS = {  # the first four resonances of a man's mouth
    "a": (730, 1090, 2440, 3400),
    "e": (530, 1840, 2480, 3500),
    "o": (570, 840, 2410, 3300),
    "u": (300, 870, 2240, 3300),
    "i": (300, 2250, 2950, 3600),
}


def shout(rng, seconds, vowels, begin, top, end):
    """One voice that glides from vowel to vowel and over three pitches."""
    t = dsp.time(seconds)
    n = len(t)
    pitch = np.interp(t / seconds, [0, rng.uniform(0.1, 0.3), 1], [begin, top, end])
    wobble = np.interp(t, np.linspace(0, seconds, int(seconds * 9) + 2), rng.standard_normal(int(seconds * 9) + 2))
    pitch = pitch * (1 + 0.025 * wobble + 0.015 * np.sin(2 * np.pi * rng.uniform(4.5, 6.5) * t))
    phase = np.cumsum(pitch) / dsp.RATE % 1
    pulse = np.where(phase < 0.6, np.sin(np.pi * phase / 0.6) ** 2, 0)  # the folds open and close
    source = np.diff(np.diff(pulse, prepend=0), prepend=0) * 60 + np.diff(pulse, prepend=0) * 4  # a shout is bright
    source += rng.standard_normal(n) * 0.12 * (0.4 + pulse)
    size = rng.uniform(0.95, 1.25)  # women and children have smaller heads
    out = np.zeros(n)
    edges = np.linspace(0, 1, len(vowels) + 1)
    for i, vowel in enumerate(vowels):
        x = source
        for hertz, width in zip(VOWELS[vowel], (90, 110, 170, 250)):
            r = np.exp(-np.pi * width * 1.4 / dsp.RATE)
            w = 2 * np.pi * min(hertz * size, 15000) / dsp.RATE
            x = signal.lfilter([1 - 2 * r * np.cos(w) + r * r], [1, -2 * r * np.cos(w), r * r], x)
        if len(vowels) > 1:
            middle = (edges[i] + edges[i + 1]) / 2
            x = x * np.clip(1 - np.abs(t / seconds - middle) * len(vowels) * 0.9 + 0.35, 0, 1)
        out += x
    out *= dsp.shape([(0, 0), (rng.uniform(0.03, 0.12), 1), (seconds * 0.7, 0.8), (seconds, 0)], seconds)
    out = dsp.band(out, 200, None, order=1)
    return out / np.sqrt((out**2).mean())


def clap(rng):
    x = rng.standard_normal(int(0.03 * dsp.RATE)) * dsp.decay(0.03, rng.uniform(0.002, 0.005), attack=0.0003)
    middle = rng.uniform(800, 2200)
    x = dsp.band(x, middle * 0.6, middle * 1.7, order=1)
    return 4 * x / np.abs(x).max()


class Stand:
    """Where the people are: sounds come from near and far, and the roof answers."""

    def __init__(self, seconds, seed, wraps=False):
        self.rng = np.random.default_rng(seed)
        self.seconds, self.wraps = seconds, wraps
        # Four distances: what is far is softer and duller, and comes later.
        self.rows = [np.zeros(int(seconds * dsp.RATE)) for _ in range(4)]

    def add(self, bank, times, gain=1.0):
        for second in times:
            row = self.rng.integers(0, 4)
            x = bank[self.rng.integers(0, len(bank))]
            dsp.place(self.rows[row], x, second + 0.03 * row, gain * self.rng.uniform(0.4, 1), wraps=self.wraps)

    def crowd(self, colour, wet=0.9):
        out = np.zeros_like(self.rows[0])
        lap = 3 if self.wraps else 1  # filters have settled by the last lap
        for row, high, gain in zip(self.rows, (12000, 9000, 6500, 4500), (0.5, 0.8, 1, 1.1)):
            x = dsp.band(np.tile(row, lap), None, high, order=1)
            out += gain * x[-len(row) :]
        answer = dsp.echo_of(1.8, np.random.default_rng(5), low=180, high=5000)
        return coloured(dsp.in_room(out, answer, wet, self.wraps)[: len(out)], colour)


OCTAVES = 125 * 2.0 ** np.arange(8)
TALK = (-7, 0, 0, -4, -11, -20, -33, -45)  # how a crowd at rest, in full voice and clapping sounds from the field, in dB
CHEER = (-22, -10, -2, 0, -5, -13, -26, -40)
JOY = (-26, -16, -6, 0, -2, -8, -22, -36)
TRIUMPH = (-14, -3, 0, -2, -9, -19, -32, -45)
CLAPS = (-24, -14, -6, 0, -1, -7, -17, -30)


def coloured(x, colour):
    """The share of low and high that the real thing has."""
    hertz, power = signal.welch(x, dsp.RATE, nperseg=2048)
    has = [10 * np.log10(power[(hertz > o / 1.4) & (hertz < o * 1.4)].mean() + 1e-20) for o in OCTAVES]
    gain = np.array(colour) - has
    gain = np.clip(gain - gain[2:5].mean(), -15, 15)
    f = np.fft.rfftfreq(len(x), 1 / dsp.RATE)
    curve = np.interp(np.log2(np.maximum(f, 20)), np.log2(OCTAVES), gain)
    return np.fft.irfft(np.fft.rfft(x) * dsp.level(curve), len(x))


def rush(rng, curve, per_second, seconds):
    """Random times, as many as the curve wants."""
    fine = np.linspace(0, seconds, 400)
    density = np.interp(fine, *zip(*curve))
    total = int(per_second * np.trapz(density, fine))
    amount = np.cumsum(density)
    return np.interp(rng.uniform(0, amount[-1], total), amount, fine)


def bank(seed, count, vowels, low, high, length, fall=0.85, rise=1.25):
    rng = np.random.default_rng(seed)
    out = []
    for _ in range(count):
        pitch = np.exp(rng.uniform(np.log(low), np.log(high)))
        out.append(shout(rng, rng.uniform(*length), vowels[rng.integers(0, len(vowels))], pitch, pitch * rise, pitch * fall))
    return out


def whistle(rng):
    seconds = rng.uniform(0.4, 0.9)
    t = dsp.time(seconds)
    pitch = rng.uniform(1900, 2700) * (1 + dsp.shape([(0, -0.25), (0.12, 0), (seconds * 0.6, 0.08), (seconds, -0.2)], seconds))
    x = np.sin(2 * np.pi * np.cumsum(pitch) / dsp.RATE) + 0.15 * rng.standard_normal(len(t))
    return dsp.band(x, 1200, 5000, order=1) * dsp.shape([(0, 0), (0.05, 1), (seconds - 0.1, 0.8), (seconds, 0)], seconds)


def horn(rng, pitch, seconds):
    """The long plastic horns that people bring."""
    t = dsp.time(seconds)
    x = sum(np.sin(2 * np.pi * pitch * k * t * (1 + 0.002 * np.sin(2 * np.pi * 5 * t)) + k) * 0.82**k for k in range(1, 14))
    return dsp.band(x, 250, 3500, order=1) * dsp.shape([(0, 0), (0.06, 1), (seconds - 0.12, 0.9), (seconds, 0)], seconds)


def chatter():
    """People who talk to their neighbours."""
    texts = [line[1] for line in speech.read_lines()[::9]]
    rng = np.random.default_rng(11)
    manners = [(rng.uniform(-10, 2), rng.uniform(0.42, 0.52), rng.uniform(0.9, 1.25), 1.5) for _ in texts]
    return [x / np.sqrt((x**2).mean()) for x in speech.spoken(texts, manners)]


def make():
    rng = np.random.default_rng(3)
    talk = chatter()
    claps = [clap(rng) for _ in range(60)]
    whistles = [whistle(rng) for _ in range(8)]
    yell = bank(21, 160, ["ea", "a", "ae", "iea", "oa"], 190, 480, (0.7, 2.2))
    roar = bank(22, 160, ["a", "ea", "e", "ia"], 260, 620, (1.0, 3.0), 0.8, 1.35)
    woe = bank(23, 140, ["o", "ou", "ao", "u"], 170, 420, (0.9, 1.8), 0.55, 1.05)

    bellow = bank(26, 160, ["ea", "a", "oa"], 120, 290, (1.0, 2.6), 0.8, 1.5)  # men, from deep down
    joy = bank(27, 160, ["ie", "ea", "e", "i"], 320, 720, (0.8, 2.4), 0.9, 1.4)
    wonder = bank(28, 160, ["u", "uo", "o"], 170, 460, (1.8, 3.2), 1.5, 1.25)

    breath = bank(24, 140, ["o", "uo", "oa"], 200, 520, (0.5, 1.0), 1.15, 1.45)

    def loop(name, seconds, seed, lufs, fill, colour=TALK):
        stand = Stand(seconds, seed, wraps=True)
        fill(stand, stand.rng)
        dsp.save("crowd/" + name, dsp.as_loud(stand.crowd(colour), lufs), quality=3)

    def everywhere(per_second, seconds, rng):
        return rng.uniform(0, seconds, int(per_second * seconds))

    def hum(stand, rng):
        stand.add(talk, everywhere(60, stand.seconds, rng), 0.5)
        stand.add(yell, everywhere(1.2, stand.seconds, rng), 0.5)
        stand.add(claps, everywhere(6, stand.seconds, rng), 0.6)
        stand.add(whistles, everywhere(0.12, stand.seconds, rng), 0.25)

    def lively(stand, rng):
        stand.add(talk, everywhere(50, stand.seconds, rng), 0.6)
        stand.add(yell, everywhere(14, stand.seconds, rng), 0.6)
        stand.add(claps, everywhere(60, stand.seconds, rng), 0.8)
        stand.add(whistles, everywhere(0.5, stand.seconds, rng), 0.3)

    def horns(stand, rng):
        lively(stand, rng)
        for at in rng.uniform(0, stand.seconds, 14):
            pitch = rng.choice([228, 233, 239])
            stand.add([horn(rng, pitch, rng.uniform(0.5, 1.4))], [at], 8)
        for at, pitch, long in ((3, 349, 0.22), (3.25, 440, 0.22), (3.5, 523, 0.22), (3.75, 698, 0.5), (4.3, 523, 0.22), (4.55, 698, 0.9)):
            stand.add([horn(rng, pitch, long)] * 3, [at, at + 0.01, at + 0.02], 3)

    def chant(stand, rng):  # a call and its answer
        lively(stand, rng)
        for bar in range(4):
            for at, vowels, pitch in ((0, "o", 220), (0.6, "e", 262), (1.2, "o", 220), (1.8, "e", 196)):
                group = [shout(rng, 0.75, vowels, p := pitch * rng.choice([0.5, 1, 1, 2]) * rng.normal(1, 0.02), p * 1.02, p * 0.97)
                         for _ in range(24)]
                stand.add(group, (bar * 4 + at + rng.normal(0, 0.03, 90)) % stand.seconds, 2)
            for at in (2.6, 3.0, 3.4):
                stand.add(claps, (bar * 4 + at + rng.normal(0, 0.02, 200)) % stand.seconds, 3.5)

    loop("hum", 24, 31, -29, hum)
    loop("lively", 16, 32, -28, lively)
    loop("horns", 16, 34, -27, horns, CHEER)
    loop("chant", 16, 35, -27, chant, CHEER)

    def once(name, seconds, seed, lufs, fill, colour=CHEER):
        stand = Stand(seconds, seed)
        fill(stand, stand.rng)
        x = stand.crowd(colour)
        dsp.save("crowd/" + name, dsp.soft_ends(dsp.as_loud(x, lufs), 0.02, min(2.5, seconds / 3)), quality=3)

    def cheer(strength, hold, burst=True, voices=(roar, yell), clapping=1.0):
        """With a burst everybody shouts in the same moment; without one it spreads."""
        def fill(stand, rng):
            end = stand.seconds
            curve = [(0, 0.1), (0.25, 1), (hold, 0.85), (end * 0.75, 0.3), (end, 0.1)]
            for people, first, later, gain in zip(voices, (110, 70), (70 * strength, 60), (0.8, 0.7)):
                stand.add(people, rush(rng, curve, later, end), gain)
                if burst:
                    stand.add(people, rng.uniform(0, 0.2, first), gain)
            later = [(0, 0), (clapping * 0.6, 0.05), (clapping, 0.6), (clapping + 1.2, 1), (end * 0.8, 0.7), (end, 0.3)]
            stand.add(claps, rush(rng, later, 500 * strength, end), 0.9)
            stand.add(whistles, rush(rng, later, 1.1 * strength, end), 0.35)
            stand.add(talk, rng.uniform(0, end, int(20 * end)), 0.4)
        return fill

    def applause(strength):
        def fill(stand, rng):
            end = stand.seconds
            curve = [(0, 0.1), (0.8, 0.8), (end * 0.35, 1), (end * 0.7, 0.6), (end, 0.08)]
            stand.add(claps, rush(rng, curve, 700 * strength, end), 1)
            stand.add(yell, rush(rng, curve, 5 * strength, end), 0.5)
            stand.add(whistles, rush(rng, curve, 0.5 * strength, end), 0.25)
            stand.add(talk, rng.uniform(0, end, int(16 * end)), 0.35)
        return fill

    def groan(stand, rng):
        end = stand.seconds
        stand.add(woe, rush(rng, [(0, 0.2), (0.25, 1), (0.9, 0.5), (1.8, 0.1), (end, 0.02)], 220, end), 0.9)
        stand.add(talk, rush(rng, [(0, 0.1), (1.5, 1), (end, 0.6)], 40, end), 0.6)

    def gasp(stand, rng):  # a breath drawn in by thousands, then they talk about it
        end = stand.seconds
        stand.add(breath, rush(rng, [(0, 0.4), (0.12, 1), (0.5, 0.3), (1, 0.02), (end, 0)], 260, end), 0.9)
        stand.add(talk, rush(rng, [(0, 0.05), (1.2, 1), (end, 0.5)], 50, end), 0.6)

    def up(stand, rng):  # a long "ooh" that climbs with the ball
        end = stand.seconds
        stand.add(wonder, rng.uniform(0, 0.35, 120), 0.8)
        stand.add(wonder, rush(rng, [(0, 0.3), (0.4, 1), (end * 0.6, 0.9), (end * 0.8, 0.2), (end, 0)], 70, end), 0.9)
        stand.add(yell, rush(rng, [(0, 0), (end * 0.5, 1), (end * 0.75, 0.2), (end, 0)], 12, end), 0.5)

    def rising(stand, rng):  # while the bowler runs in, for three seconds or so
        end = stand.seconds
        stand.add(woe, rush(rng, [(0, 0.1), (end * 0.75, 1), (end * 0.85, 0.6), (end, 0)], 60, end), 0.6)
        for i, at in enumerate(np.cumsum(np.linspace(0.42, 0.16, 12))):
            if at < end - 0.5:
                stand.add(claps, np.clip(at + rng.normal(0, 0.02, 150 + 12 * i), 0, end - 0.1), 0.9)
        stand.add(yell, rush(rng, [(0, 0.3), (end * 0.8, 1), (end, 0.1)], 18, end), 0.6)

    once("cheer_small", 5, 41, -24, cheer(0.4, 0.8, burst=False))
    once("cheer_four_1", 8, 42, -20, cheer(1.0, 2.0, burst=False))  # while the ball races to the rope
    once("cheer_four_2", 8, 43, -20, cheer(1.1, 2.4, burst=False))
    once("cheer_up", 6, 56, -20, up)
    once("cheer_rope", 9, 54, -19.5, cheer(1.2, 2.5))
    once("cheer_six", 10, 44, -16.5, cheer(1.6, 4.0, voices=(joy, roar), clapping=2.5), JOY)
    once("cheer_wicket_1", 9, 45, -18.5, cheer(1.3, 3.0, voices=(bellow, roar), clapping=3.2), TRIUMPH)
    once("cheer_wicket_2", 9, 46, -18.5, cheer(1.2, 3.5, voices=(bellow, bellow), clapping=3.8), TRIUMPH)
    once("applause_1", 7, 47, -24, applause(0.8), CLAPS)
    once("applause_2", 7, 48, -24, applause(1.1), CLAPS)
    once("applause_long", 12, 49, -23.5, applause(1.2), CLAPS)
    once("applause_few", 5, 50, -28, applause(0.12), CLAPS)
    once("groan", 5, 51, -20.5, groan)
    once("gasp", 4, 55, -21, gasp)
    once("run_up_1", 4.6, 52, -25, rising)
    once("run_up_2", 4.6, 53, -25, rising)
