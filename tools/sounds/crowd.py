"""Makes the sounds of the crowd: mixes single voices and claps thousands of times, at several distances."""
import numpy as np
from scipy import signal

import dsp
import speech

VOWEL_FORMANTS = {  # the first four resonances of a man's vocal tract, in hertz
    "a": (730, 1090, 2440, 3400),
    "e": (530, 1840, 2480, 3500),
    "o": (570, 840, 2410, 3300),
    "u": (300, 870, 2240, 3300),
    "i": (300, 2250, 2950, 3600),
}


def shout(rng, seconds, vowels, start_pitch, top_pitch, end_pitch):
    """Returns the shout of one person, whose voice glides through the vowels and the three pitches."""
    t = dsp.sample_times(seconds)
    n = len(t)
    pitch = np.interp(t / seconds, [0, rng.uniform(0.1, 0.3), 1], [start_pitch, top_pitch, end_pitch])
    fluctuation = np.interp(t, np.linspace(0, seconds, int(seconds * 9) + 2), rng.standard_normal(int(seconds * 9) + 2))
    pitch = pitch * (1 + 0.025 * fluctuation + 0.015 * np.sin(2 * np.pi * rng.uniform(4.5, 6.5) * t))
    phase = np.cumsum(pitch) / dsp.RATE % 1
    pulse = np.where(phase < 0.6, np.sin(np.pi * phase / 0.6) ** 2, 0)  # the vocal folds open and close
    # Derivatives raise the high frequencies, which are strong in a shout.
    source = np.diff(np.diff(pulse, prepend=0), prepend=0) * 60 + np.diff(pulse, prepend=0) * 4
    source += rng.standard_normal(n) * 0.12 * (0.4 + pulse)
    formant_scale = rng.uniform(0.95, 1.25)  # women and children have smaller heads
    out = np.zeros(n)
    edges = np.linspace(0, 1, len(vowels) + 1)
    for i, vowel in enumerate(vowels):
        x = source
        for hertz, width in zip(VOWEL_FORMANTS[vowel], (90, 110, 170, 250)):
            r = np.exp(-np.pi * width * 1.4 / dsp.RATE)
            w = 2 * np.pi * min(hertz * formant_scale, 15000) / dsp.RATE
            x = signal.lfilter([1 - 2 * r * np.cos(w) + r * r], [1, -2 * r * np.cos(w), r * r], x)
        if len(vowels) > 1:
            centre = (edges[i] + edges[i + 1]) / 2
            x = x * np.clip(1 - np.abs(t / seconds - centre) * len(vowels) * 0.9 + 0.35, 0, 1)
        out += x
    out *= dsp.envelope([(0, 0), (rng.uniform(0.03, 0.12), 1), (seconds * 0.7, 0.8), (seconds, 0)], seconds)
    out = dsp.band_filter(out, 200, None, order=1)
    return out / np.sqrt((out**2).mean())


def clap(rng):
    x = rng.standard_normal(int(0.03 * dsp.RATE)) * dsp.decay(0.03, rng.uniform(0.002, 0.005), attack=0.0003)
    centre = rng.uniform(800, 2200)
    x = dsp.band_filter(x, centre * 0.6, centre * 1.7, order=1)
    return 4 * x / np.abs(x).max()


class CrowdMix:
    """Mixes the sounds of many people who sit at different distances under a roof."""

    def __init__(self, seconds, seed, is_loop=False):
        self.rng = np.random.default_rng(seed)
        self.seconds, self.is_loop = seconds, is_loop
        # One layer for each of four distances. Far sounds are duller and come later.
        self.layers = [np.zeros(int(seconds * dsp.RATE)) for _ in range(4)]

    def add(self, sounds, times, gain=1.0):
        for second in times:
            layer = self.rng.integers(0, 4)
            x = sounds[self.rng.integers(0, len(sounds))]
            dsp.mix_in(self.layers[layer], x, second + 0.03 * layer, gain * self.rng.uniform(0.4, 1), is_loop=self.is_loop)

    def render(self, spectrum, wet=0.9):
        out = np.zeros_like(self.layers[0])
        repeats = 3 if self.is_loop else 1  # keeps only the last round of a loop, when the filters have settled
        for layer, cutoff, gain in zip(self.layers, (12000, 9000, 6500, 4500), (0.5, 0.8, 1, 1.1)):
            x = dsp.band_filter(np.tile(layer, repeats), None, cutoff, order=1)
            out += gain * x[-len(layer) :]
        response = dsp.impulse_response(1.8, np.random.default_rng(5), low=180, high=5000)
        return match_spectrum(dsp.add_reverb(out, response, wet, self.is_loop)[: len(out)], spectrum)


OCTAVE_CENTRES = 125 * 2.0 ** np.arange(8)
TALK_SPECTRUM = (-7, 0, 0, -4, -11, -20, -33, -45)  # levels of the octaves in dB, as heard from the field
CHEER_SPECTRUM = (-22, -10, -2, 0, -5, -13, -26, -40)
SIX_SPECTRUM = (-26, -16, -6, 0, -2, -8, -22, -36)
WICKET_SPECTRUM = (-14, -3, 0, -2, -9, -19, -32, -45)
CLAP_SPECTRUM = (-24, -14, -6, 0, -1, -7, -17, -30)


def match_spectrum(x, spectrum):
    """Changes the levels of the octaves towards those of a real crowd."""
    hertz, power = signal.welch(x, dsp.RATE, nperseg=2048)
    current_db = [10 * np.log10(power[(hertz > octave / 1.4) & (hertz < octave * 1.4)].mean() + 1e-20) for octave in OCTAVE_CENTRES]
    gain = np.array(spectrum) - current_db
    gain = np.clip(gain - gain[2:5].mean(), -15, 15)
    frequencies = np.fft.rfftfreq(len(x), 1 / dsp.RATE)
    gain_curve = np.interp(np.log2(np.maximum(frequencies, 20)), np.log2(OCTAVE_CENTRES), gain)
    return np.fft.irfft(np.fft.rfft(x) * dsp.db_to_gain(gain_curve), len(x))


def random_times(rng, curve, per_second, seconds):
    """Returns random times between 0 and seconds. curve: points of (second, density), where a density of 1 means per_second"""
    grid = np.linspace(0, seconds, 400)
    density = np.interp(grid, *zip(*curve))
    count = int(per_second * np.trapz(density, grid))
    cumulative = np.cumsum(density)
    return np.interp(rng.uniform(0, cumulative[-1], count), cumulative, grid)


def make_shouts(seed, count, vowels, min_pitch, max_pitch, seconds_range, end_ratio=0.85, top_ratio=1.25):
    rng = np.random.default_rng(seed)
    out = []
    for _ in range(count):
        pitch = np.exp(rng.uniform(np.log(min_pitch), np.log(max_pitch)))
        out.append(shout(rng, rng.uniform(*seconds_range), vowels[rng.integers(0, len(vowels))], pitch, pitch * top_ratio, pitch * end_ratio))
    return out


def whistle(rng):
    seconds = rng.uniform(0.4, 0.9)
    t = dsp.sample_times(seconds)
    pitch = rng.uniform(1900, 2700) * (1 + dsp.envelope([(0, -0.25), (0.12, 0), (seconds * 0.6, 0.08), (seconds, -0.2)], seconds))
    x = np.sin(2 * np.pi * np.cumsum(pitch) / dsp.RATE) + 0.15 * rng.standard_normal(len(t))
    return dsp.band_filter(x, 1200, 5000, order=1) * dsp.envelope([(0, 0), (0.05, 1), (seconds - 0.1, 0.8), (seconds, 0)], seconds)


def horn(rng, pitch, seconds):
    """Returns the sound of a vuvuzela."""
    t = dsp.sample_times(seconds)
    x = sum(np.sin(2 * np.pi * pitch * k * t * (1 + 0.002 * np.sin(2 * np.pi * 5 * t)) + k) * 0.82**k for k in range(1, 14))
    return dsp.band_filter(x, 250, 3500, order=1) * dsp.envelope([(0, 0), (0.06, 1), (seconds - 0.12, 0.9), (seconds, 0)], seconds)


def chatter():
    """Returns voices for a murmuring crowd: lines of the commentator in many different voices."""
    texts = [line[1] for line in speech.read_lines()[::9]]
    rng = np.random.default_rng(11)
    styles = [(rng.uniform(-10, 2), rng.uniform(0.42, 0.52), rng.uniform(0.9, 1.25), 1.5) for _ in texts]
    return [x / np.sqrt((x**2).mean()) for x in speech.synthesise(texts, styles)]


def make():
    rng = np.random.default_rng(3)
    talk = chatter()
    claps = [clap(rng) for _ in range(60)]
    whistles = [whistle(rng) for _ in range(8)]
    yells = make_shouts(21, 160, ["ea", "a", "ae", "iea", "oa"], 190, 480, (0.7, 2.2))
    roars = make_shouts(22, 160, ["a", "ea", "e", "ia"], 260, 620, (1.0, 3.0), 0.8, 1.35)
    groans = make_shouts(23, 140, ["o", "ou", "ao", "u"], 170, 420, (0.9, 1.8), 0.55, 1.05)

    deep_roars = make_shouts(26, 160, ["ea", "a", "oa"], 120, 290, (1.0, 2.6), 0.8, 1.5)  # of men with deep voices
    high_roars = make_shouts(27, 160, ["ie", "ea", "e", "i"], 320, 720, (0.8, 2.4), 0.9, 1.4)
    oohs = make_shouts(28, 160, ["u", "uo", "o"], 170, 460, (1.8, 3.2), 1.5, 1.25)

    gasps = make_shouts(24, 140, ["o", "uo", "oa"], 200, 520, (0.5, 1.0), 1.15, 1.45)

    def save_loop(name, seconds, seed, lufs, add_sounds, spectrum=TALK_SPECTRUM):
        mix = CrowdMix(seconds, seed, is_loop=True)
        add_sounds(mix, mix.rng)
        dsp.save("crowd/" + name, dsp.set_loudness(mix.render(spectrum), lufs), quality=3)

    def uniform_times(per_second, seconds, rng):
        return rng.uniform(0, seconds, int(per_second * seconds))

    def hum(mix, rng):
        mix.add(talk, uniform_times(60, mix.seconds, rng), 0.5)
        mix.add(yells, uniform_times(1.2, mix.seconds, rng), 0.5)
        mix.add(claps, uniform_times(6, mix.seconds, rng), 0.6)
        mix.add(whistles, uniform_times(0.12, mix.seconds, rng), 0.25)

    def lively(mix, rng):
        mix.add(talk, uniform_times(50, mix.seconds, rng), 0.6)
        mix.add(yells, uniform_times(14, mix.seconds, rng), 0.6)
        mix.add(claps, uniform_times(60, mix.seconds, rng), 0.8)
        mix.add(whistles, uniform_times(0.5, mix.seconds, rng), 0.3)

    def horns(mix, rng):
        lively(mix, rng)
        for at in rng.uniform(0, mix.seconds, 14):
            pitch = rng.choice([228, 233, 239])
            mix.add([horn(rng, pitch, rng.uniform(0.5, 1.4))], [at], 8)
        for at, pitch, duration in ((3, 349, 0.22), (3.25, 440, 0.22), (3.5, 523, 0.22), (3.75, 698, 0.5), (4.3, 523, 0.22), (4.55, 698, 0.9)):
            mix.add([horn(rng, pitch, duration)] * 3, [at, at + 0.01, at + 0.02], 3)

    def chant(mix, rng):  # four voices sing, then everybody claps
        lively(mix, rng)
        for bar in range(4):
            for at, vowels, pitch in ((0, "o", 220), (0.6, "e", 262), (1.2, "o", 220), (1.8, "e", 196)):
                group = [shout(rng, 0.75, vowels, p := pitch * rng.choice([0.5, 1, 1, 2]) * rng.normal(1, 0.02), p * 1.02, p * 0.97)
                         for _ in range(24)]
                mix.add(group, (bar * 4 + at + rng.normal(0, 0.03, 90)) % mix.seconds, 2)
            for at in (2.6, 3.0, 3.4):
                mix.add(claps, (bar * 4 + at + rng.normal(0, 0.02, 200)) % mix.seconds, 3.5)

    save_loop("hum", 24, 31, -29, hum)
    save_loop("lively", 16, 32, -28, lively)
    save_loop("horns", 16, 34, -27, horns, CHEER_SPECTRUM)
    save_loop("chant", 16, 35, -27, chant, CHEER_SPECTRUM)

    def save_single(name, seconds, seed, lufs, add_sounds, spectrum=CHEER_SPECTRUM):
        mix = CrowdMix(seconds, seed)
        add_sounds(mix, mix.rng)
        x = mix.render(spectrum)
        dsp.save("crowd/" + name, dsp.fade_ends(dsp.set_loudness(x, lufs), 0.02, min(2.5, seconds / 3)), quality=3)

    def cheer(strength, hold, burst=True, voices=(roars, yells), clapping_start=1.0):
        """hold: second until which the cheer stays loud. burst: everybody begins at the same moment, otherwise one after the other"""
        def add_sounds(mix, rng):
            end = mix.seconds
            curve = [(0, 0.1), (0.25, 1), (hold, 0.85), (end * 0.75, 0.3), (end, 0.1)]
            for shouts, burst_count, per_second, gain in zip(voices, (110, 70), (70 * strength, 60), (0.8, 0.7)):
                mix.add(shouts, random_times(rng, curve, per_second, end), gain)
                if burst:
                    mix.add(shouts, rng.uniform(0, 0.2, burst_count), gain)
            clapping = [(0, 0), (clapping_start * 0.6, 0.05), (clapping_start, 0.6), (clapping_start + 1.2, 1), (end * 0.8, 0.7), (end, 0.3)]
            mix.add(claps, random_times(rng, clapping, 500 * strength, end), 0.9)
            mix.add(whistles, random_times(rng, clapping, 1.1 * strength, end), 0.35)
            mix.add(talk, rng.uniform(0, end, int(20 * end)), 0.4)
        return add_sounds

    def applause(strength):
        def add_sounds(mix, rng):
            end = mix.seconds
            curve = [(0, 0.1), (0.8, 0.8), (end * 0.35, 1), (end * 0.7, 0.6), (end, 0.08)]
            mix.add(claps, random_times(rng, curve, 700 * strength, end), 1)
            mix.add(yells, random_times(rng, curve, 5 * strength, end), 0.5)
            mix.add(whistles, random_times(rng, curve, 0.5 * strength, end), 0.25)
            mix.add(talk, rng.uniform(0, end, int(16 * end)), 0.35)
        return add_sounds

    def groan(mix, rng):
        end = mix.seconds
        mix.add(groans, random_times(rng, [(0, 0.2), (0.25, 1), (0.9, 0.5), (1.8, 0.1), (end, 0.02)], 220, end), 0.9)
        mix.add(talk, random_times(rng, [(0, 0.1), (1.5, 1), (end, 0.6)], 40, end), 0.6)

    def gasp(mix, rng):  # thousands draw in their breath, then talk about what they have seen
        end = mix.seconds
        mix.add(gasps, random_times(rng, [(0, 0.4), (0.12, 1), (0.5, 0.3), (1, 0.02), (end, 0)], 260, end), 0.9)
        mix.add(talk, random_times(rng, [(0, 0.05), (1.2, 1), (end, 0.5)], 50, end), 0.6)

    def high_ball(mix, rng):  # a long "ooh" that rises while the ball is in the air
        end = mix.seconds
        mix.add(oohs, rng.uniform(0, 0.35, 120), 0.8)
        mix.add(oohs, random_times(rng, [(0, 0.3), (0.4, 1), (end * 0.6, 0.9), (end * 0.8, 0.2), (end, 0)], 70, end), 0.9)
        mix.add(yells, random_times(rng, [(0, 0), (end * 0.5, 1), (end * 0.75, 0.2), (end, 0)], 12, end), 0.5)

    def run_up(mix, rng):  # claps that get faster while the bowler runs in
        end = mix.seconds
        mix.add(groans, random_times(rng, [(0, 0.1), (end * 0.75, 1), (end * 0.85, 0.6), (end, 0)], 60, end), 0.6)
        for i, at in enumerate(np.cumsum(np.linspace(0.42, 0.16, 12))):
            if at < end - 0.5:
                mix.add(claps, np.clip(at + rng.normal(0, 0.02, 150 + 12 * i), 0, end - 0.1), 0.9)
        mix.add(yells, random_times(rng, [(0, 0.3), (end * 0.8, 1), (end, 0.1)], 18, end), 0.6)

    save_single("cheer_small", 5, 41, -24, cheer(0.4, 0.8, burst=False))
    save_single("cheer_four_1", 8, 42, -20, cheer(1.0, 2.0, burst=False))  # begins while the ball still rolls to the boundary
    save_single("cheer_four_2", 8, 43, -20, cheer(1.1, 2.4, burst=False))
    save_single("cheer_up", 6, 56, -20, high_ball)
    save_single("cheer_rope", 9, 54, -19.5, cheer(1.2, 2.5))
    save_single("cheer_six", 10, 44, -16.5, cheer(1.6, 4.0, voices=(high_roars, roars), clapping_start=2.5), SIX_SPECTRUM)
    save_single("cheer_wicket_1", 9, 45, -18.5, cheer(1.3, 3.0, voices=(deep_roars, roars), clapping_start=3.2), WICKET_SPECTRUM)
    save_single("cheer_wicket_2", 9, 46, -18.5, cheer(1.2, 3.5, voices=(deep_roars, deep_roars), clapping_start=3.8), WICKET_SPECTRUM)
    save_single("applause_1", 7, 47, -24, applause(0.8), CLAP_SPECTRUM)
    save_single("applause_2", 7, 48, -24, applause(1.1), CLAP_SPECTRUM)
    save_single("applause_long", 12, 49, -23.5, applause(1.2), CLAP_SPECTRUM)
    save_single("applause_few", 5, 50, -28, applause(0.12), CLAP_SPECTRUM)
    save_single("groan", 5, 51, -20.5, groan)
    save_single("gasp", 4, 55, -21, gasp)
    save_single("run_up_1", 4.6, 52, -25, run_up)
    save_single("run_up_2", 4.6, 53, -25, run_up)
