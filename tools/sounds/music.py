"""Two tracks for the menus. Bars are written out below; instruments are functions of pitch and length. A track is a circle: echoes
of the last bar lie over the first."""
import re
from functools import lru_cache

import numpy as np
from scipy import signal

import dsp

RATE = 44100
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def hertz(name):
    letter, sharp, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", name).groups()
    tone = STEPS[letter] + {"#": 1, "b": -1, "": 0}[sharp] + 12 * (int(octave) + 1)
    return 440 * 2 ** ((tone - 69) / 12)


def fade(t, long, attack, release):
    return np.clip(t / attack, 0, 1) * np.clip((long + release - t) / release, 0, 1)


@lru_cache(None)
def pad(f, long):
    """Soft strings: six saws a little apart, left and right."""
    t = dsp.time(long + 1.2, RATE)
    rng = np.random.default_rng(int(f))
    sides = []
    for side in range(2):
        x = np.zeros(len(t))
        for cents in (-9, 1, 8):
            own = f * 2 ** ((cents + rng.uniform(-2, 2)) / 1200)
            x += sum(np.sin(2 * np.pi * own * k * t + rng.uniform(0, 6.3)) / k * np.exp(-((own * k / 1500) ** 2)) for k in range(1, 14) if own * k < 5000)
        sides.append(x)
    return np.column_stack(sides) * fade(t, long, 0.35, 1.2)[:, None] * 0.3


@lru_cache(None)
def keys(f, long):
    """An electric piano: a struck rod that sings, with a bell in its first moment."""
    t = dsp.time(long + 0.5, RATE)
    bite = 1.4 * 0.5 ** (t / 0.35) + 0.25
    x = np.sin(2 * np.pi * f * t + bite * np.sin(2 * np.pi * f * t)) * 0.5 ** (t / 0.9)
    x += 0.12 * np.sin(2 * np.pi * f * 7 * t) * 0.5 ** (t / 0.05)
    x = x * fade(t, long, 0.002, 0.35)
    sway = 0.18 * np.sin(2 * np.pi * 4.6 * t)
    return np.column_stack([x * (1 + sway), x * (1 - sway)]) * 0.5


@lru_cache(None)
def mallet(f, long):
    t = dsp.time(1.3, RATE)
    x = np.sin(2 * np.pi * f * t) * 0.5 ** (t / 0.16) + 0.32 * np.sin(2 * np.pi * f * 3.98 * t) * 0.5 ** (t / 0.035)
    x += 0.12 * np.sin(2 * np.pi * f * 2 * t) * 0.5 ** (t / 0.09)
    return x * fade(t, 1.0, 0.0015, 0.3)


@lru_cache(None)
def string(f, long, seed=0):
    """A plucked nylon string: noise that runs round and loses its edge."""
    n = int(RATE / f - 0.5)
    t = dsp.time(long + 0.25, RATE)
    x = np.zeros(len(t))
    pluck = dsp.band(np.random.default_rng(int(f * 10) + seed).uniform(-1, 1, n), None, 3800, RATE, 1)
    x[:n] = pluck - pluck.mean()
    loss = 0.5 ** (1 / (f * 0.55))  # to half in half a second and a bit
    line = np.zeros(n + 2)
    line[0], line[n], line[n + 1] = 1, -0.5 * loss, -0.5 * loss
    x = signal.lfilter([1], line, x)
    x = np.interp(np.arange(len(x)) * f * (n + 0.5) / RATE, np.arange(len(x)), x)  # whole samples are seldom in tune
    x = dsp.bell(dsp.band(x, 70, None, RATE), 210, 4, 1, RATE)
    return x / (np.abs(x).max() + 1e-9) * fade(t, long, 0.001, 0.2)


@lru_cache(None)
def bass(f, long):
    t = dsp.time(long + 0.06, RATE)
    x = np.sin(2 * np.pi * f * t) + sum(np.sin(2 * np.pi * f * k * t) / k * 0.5 ** (t / (0.5 / k)) for k in range(2, 9)) * 0.55
    return np.tanh(1.3 * x * (0.75 + 0.25 * 0.5 ** (t / 0.1))) * fade(t, long, 0.004, 0.06)


@lru_cache(None)
def flute(f, long, before=0.0):
    """Breath, and a tone that slides in from the one before."""
    t = dsp.time(long + 0.14, RATE)
    pitch = f * 2 ** ((before * np.exp(-t / 0.03) + 0.22 * np.sin(2 * np.pi * 5.2 * t) * np.clip((t - 0.25) / 0.4, 0, 1)) / 12)
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    x = np.sin(phase) + 0.28 * np.sin(2 * phase) + 0.12 * np.sin(3 * phase) + 0.04 * np.sin(4 * phase)
    air = dsp.band(np.random.default_rng(int(f)).standard_normal(len(t)), f * 0.9, min(f * 4, 9000), RATE, 1)
    return (x + air * (0.05 + 0.25 * np.exp(-t / 0.03))) * fade(t, long, 0.045, 0.13) * 0.7


@lru_cache(None)
def lead(f, long, before=0.0):
    """A warm synthesiser for the tune."""
    t = dsp.time(long + 0.22, RATE)
    pitch = f * 2 ** ((before * np.exp(-t / 0.018) + 0.12 * np.sin(2 * np.pi * 5.4 * t) * np.clip((t - 0.2) / 0.3, 0, 1)) / 12)
    phase = np.cumsum(pitch) / RATE * 2 * np.pi
    open_ = 1100 + 2600 * np.exp(-t / 0.16)
    x = sum(np.sin(k * phase) / k * np.exp(-((k * f / open_) ** 2)) for k in range(1, 12))
    x += 0.5 * sum(np.sin(k * phase * 1.004 + k) / k * np.exp(-((k * f / open_) ** 2)) for k in range(1, 12))
    return x * fade(t, long, 0.008, 0.2) * 0.45


def drum(seed, parts, seconds):
    rng = np.random.default_rng(seed)
    t = dsp.time(seconds, RATE)
    x = np.zeros(len(t))
    for kind, a, b, strength, half in parts:
        if kind == "tone":  # slides from a to b
            pitch = b + (a - b) * np.exp(-t / 0.028)
            x += strength * np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * 0.5 ** (t / half)
        else:
            x += strength * dsp.band(rng.standard_normal(len(t)), a, b, RATE, 1) * 0.5 ** (t / half)
    return x * np.clip(t / 0.0008, 0, 1) * np.clip((seconds - t) / 0.01, 0, 1)


DRUMS = {
    "K": drum(1, [("tone", 170, 49, 1.1, 0.075), ("noise", 1500, 6000, 0.12, 0.003)], 0.4),
    "S": drum(2, [("tone", 260, 185, 0.5, 0.045), ("noise", 1300, 8500, 0.55, 0.05)], 0.3),
    "C": sum(np.pad(drum(3 + i, [("noise", 900, 4200, 0.5, 0.006 if i < 3 else 0.05)], 0.3), (int(i * 0.011 * RATE), int((3 - i) * 0.011 * RATE)))
             for i in range(4))[: int(0.33 * RATE)],
    "R": drum(8, [("tone", 900, 820, 0.5, 0.012), ("tone", 1800, 1700, 0.3, 0.007), ("noise", 2000, 7000, 0.15, 0.004)], 0.1),
    "h": drum(9, [("noise", 7500, 15000, 0.4, 0.013)], 0.09),
    "o": drum(10, [("noise", 6500, 15000, 0.35, 0.085)], 0.35),
    "s": drum(11, [("noise", 4500, 11000, 0.3, 0.022)], 0.1) * np.clip(dsp.time(0.1, RATE) / 0.018, 0, 1),
    "g": drum(12, [("tone", 82, 118, 0.9, 0.11), ("noise", 150, 700, 0.1, 0.01)], 0.5),  # the left hand drum, pressed as it sounds
    "n": drum(13, [("tone", 415, 392, 0.55, 0.085), ("tone", 800, 784, 0.25, 0.05), ("noise", 1200, 5000, 0.2, 0.004)], 0.35),
    "t": drum(14, [("tone", 420, 392, 0.3, 0.018), ("noise", 900, 3500, 0.3, 0.007)], 0.1),
}


class Track:
    def __init__(self, tempo, bars, swing=0.0, seed=1):
        self.step = 60 / tempo / 4  # a sixteenth
        self.size = int(round(bars * 16 * self.step * RATE))
        self.swing = swing
        self.rng = np.random.default_rng(seed)
        self.parts = {}
        self.kicks, self.push = [], 0.35

    def at(self, bar, step):
        late = self.swing * self.step if int(step) % 2 else 0
        return (bar * 16 + step) * self.step + late

    def add(self, part, x, bar, step, gain=1.0, side=0.0):
        """The side goes from -1, left, to 1."""
        bus = self.parts.setdefault(part, np.zeros((self.size, 2)))
        if x.ndim == 1:
            x = np.column_stack([x * np.cos((side + 1) * np.pi / 4), x * np.sin((side + 1) * np.pi / 4)]) * 1.414
        second = self.at(bar, step) + abs(self.rng.normal(0, 0.0025))
        dsp.place(bus, x, second, gain * self.rng.uniform(0.93, 1.0), RATE, wraps=True)

    def beat(self, bar, pattern, part="drums", gain=1.0):
        """A row for each drum: its letter, then a sign for each sixteenth: . none, 1 to 9 how hard."""
        for row in pattern.split():
            side = {"h": 0.25, "o": 0.25, "s": -0.35, "n": 0.3, "g": -0.2, "t": 0.15, "R": -0.25}.get(row[0], 0)
            for step, sign in enumerate(row[1:]):
                if sign != ".":
                    self.add(part, DRUMS[row[0]], bar, step, gain * int(sign) / 9, side)

    def tune(self, part, instrument, bar, notes, gain=1.0, side=0.0):
        """Notes as "E5:0-3": from the first sixteenth, three long. Bars are divided by |."""
        before = None
        for i, line in enumerate(notes.split("|")):
            for word in line.split():
                name, step, long = re.fullmatch(r"([A-G][#b]?\d):(\d+)-(\d+)", word).groups()
                f = hertz(name)
                slide = float(np.clip(12 * np.log2(before / f), -2, 2)) if before else 0.0
                self.add(part, instrument(f, int(long) * self.step * 0.97, round(slide, 2)), bar + i, int(step), gain, side)
                before = f

    def mixed(self, levels, lufs, room=0.9):
        """The kick pushes the rest aside for a moment; a hall and an echo from side to side behind it all."""
        pushed = np.ones(self.size)
        for second in self.kicks:
            at = int(second * RATE)
            dip = 1 - self.push * np.exp(-dsp.time(0.3, RATE) / 0.09)
            index = np.arange(at, at + len(dip)) % self.size
            pushed[index] = np.minimum(pushed[index], dip)
        dry, far, echoes = (np.zeros((self.size, 2)) for _ in range(3))
        for part, (gain, hall, echo) in levels.items():
            x = self.parts[part] * gain
            if part != "drums":
                x = x * pushed[:, None]
            dry += x
            far += x * hall
            echoes += x * echo
        late = int(3 * self.step * RATE)
        for turn in range(1, 5):
            shifted = np.roll(echoes, late * turn, axis=0) * 0.48**turn
            dry += shifted * ((1, 0.35) if turn % 2 else (0.35, 1))
            far += 0.3 * shifted
        answer = dsp.echo_of(1.9, np.random.default_rng(7), RATE, 250, 6500, columns=2)
        wet = np.fft.irfft(np.fft.rfft(far, axis=0) * np.fft.rfft(answer, self.size, axis=0), self.size, axis=0)
        x = dry + room * wet
        x = np.concatenate([x, x, x])  # filters and gain have settled by the second lap
        x = dsp.bell(dsp.band(x, 32, None, RATE), 300, -1.5, 1.2, RATE)
        x = dsp.compressed(x / np.abs(x).max(), -14, 1.8, RATE, 0.02, 0.25)
        x = dsp.as_loud(x, lufs, RATE)
        return x[self.size : 2 * self.size]


def chords(track, part, instrument, bar, names, steps, gain, long=None, spread=0.0):
    for step, length in steps:
        for i, name in enumerate(names.split()):
            side = spread * (i / max(1, len(names.split()) - 1) * 2 - 1)
            track.add(part, instrument(hertz(name), (long or length) * track.step), bar, step, gain, side)


def morning():
    """104 beats a minute, in C: introduction, tune, tune with everything, a bridge that climbs, and the way back."""
    track = Track(104, 32, 0.06, 1)
    f, g, e, a, d = "A3 C4 E4 G4", "B3 D4 G4 A4", "G3 B3 D4 E4", "G3 C4 E4 B4", "A3 C4 F4 E4"
    sus = "G3 C4 D4 G4"
    verse, bridge = [(f, "F2"), (g, "G2"), (e, "E2"), (a, "A2")], [(d, "D2"), (e, "E2"), (f, "F2"), (g, "G2"), (d, "D2"), (e, "E2"), (f, "F2"), (sus, "G2")]
    order = verse + verse * 2 + verse * 2 + bridge + verse
    kicks = []
    for bar, (names, root) in enumerate(order):
        begins, ends = bar < 4, bar >= 28
        chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        if not begins:
            chords(track, "keys", keys, bar, names, [(0, 3), (3, 3), (6, 4), (11, 2), (14, 2)], 0.5, spread=0.3)
        else:
            chords(track, "keys", keys, bar, names, [(0, 14)], 0.5, spread=0.3)
        broken = names.split()
        for step in range(0, 16, 2):  # a light figure above
            if bar % 8 < 4 or 12 <= bar < 20:
                name = broken[(0, 2, 1, 3, 2, 1, 3, 2)[step // 2]]
                track.add("mallets", mallet(hertz(name) * 2, 0.2), bar, step, 0.45 if step % 4 else 0.6, 0.45 if step % 4 else -0.45)
        if bar >= 4:
            low = hertz(root)
            for step, long, up in ((0, 3, 1), (3, 2, 1), (6, 2, 2), (8, 3, 1), (11, 2, 1), (14, 2, 1.5)):
                track.add("bass", bass(low * up, long * track.step * 0.9), bar, step, 1 if step in (0, 8) else 0.75)
        full = 4 <= bar < 28
        fill = bar in (11, 19, 27)
        if full:
            pattern = "K9..5..3.8.....4. C....8.......8... s3535353535353535 h..6...6...6...6."
            if bar >= 12:
                pattern = "K9..5..3.8..4..4. C....8.......8... S....5.......5..2 s3535353535353535 h..7...7...7...7. g8.....5.....4... n...5..4...5.4.3."
            if 20 <= bar < 24:
                pattern = "K9.......8....... R....7.......7... s3434343434343434"
            if fill:
                pattern = "K9..5..3.8....... C....8.......8... S..........5.5678 s3535353535353535"
            track.beat(bar, pattern)
            for step, sign in enumerate(pattern.split()[0][1:]):
                if sign != "." and int(sign) > 6:
                    kicks.append(track.at(bar, step))
        elif ends:
            track.beat(bar, "K8.......7....... s3434343434343434 R....5.......5..." if bar < 31 else "K8............... s3434343434343434 S........3.4.5.67")
        else:
            track.beat(bar, "s2323232323232323" if bar >= 2 else "")
    track.kicks = kicks
    first = "E5:0-3 D5:3-3 C5:6-2 A4:8-4 C5:12-4 | D5:0-3 D5:3-3 E5:6-2 D5:8-6 B4:14-2 | G4:0-3 B4:3-3 D5:6-2 E5:8-4 D5:12-4 | "
    quiet, open_ = first + "C5:0-6 A4:6-2 G4:8-2 A4:10-6", first + "C5:0-3 D5:3-3 E5:6-2 G5:8-8"
    climb = ("F5:0-6 E5:6-2 D5:8-8 | G5:0-6 E5:6-2 B4:8-8 | A5:0-6 G5:6-2 E5:8-4 C5:12-4 | D5:0-12 E5:12-4 | "
             "F5:0-3 F5:3-3 E5:6-2 D5:8-4 A4:12-4 | G5:0-3 G5:3-3 E5:6-2 D5:8-8 | A5:0-4 B5:4-4 C6:8-8 | D6:0-6 C6:6-2 G5:8-8")
    for bar, notes in ((4, quiet), (8, open_), (12, quiet), (16, open_), (20, climb)):
        track.tune("lead", lead, bar, notes, 0.8, 0.08)
    for bar, notes in ((12, quiet), (16, open_)):  # a second voice above
        track.tune("mallets", lambda f, long, _: mallet(f * 2, 0.3), bar, notes, 0.55, -0.2)
    track.tune("lead", lead, 28, "A4:0-3 C5:3-3 E5:6-10 | D5:0-6 B4:6-10 | B4:0-3 D5:3-3 E5:6-10 | C5:0-14", 0.55, 0.08)
    levels = {"pad": (0.19, 0.5, 0), "keys": (0.32, 0.25, 0), "mallets": (0.24, 0.4, 0.35), "bass": (0.2, 0, 0), "drums": (0.52, 0.05, 0),
              "lead": (0.34, 0.3, 0.3)}
    return track.mixed(levels, -18)


def evening():
    """86 beats a minute, in D: strings and hand drums, a flute, and room to breathe."""
    track = Track(86, 24, 0.16, 2)
    track.push = 0.18
    d, b, e, a = ("F#3 A3 C#4 E4", "D2"), ("F#3 A3 D4 E4", "B1"), ("G3 B3 D4 F#4", "E2"), ("G3 A3 D4 E4", "A1")
    g, f, one = ("G3 B3 D4 F#4", "G1"), ("F#3 A3 C#4 E4", "F#1"), ("F#3 A3 D4 A4", "D2")
    order = [d, b, e, a] * 3 + [g, f, e, a, g, f, e, one] + [d, b, e, a]
    kicks = []
    for bar, (names, root) in enumerate(order):
        notes = names.split()
        chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        for step, i in ((0, 0), (2, 2), (4, 1), (6, 3), (8, 2), (10, 1), (12, 3), (14, 2)):  # a guitar's fingers
            track.add("strings", string(hertz(notes[i]) * (2 if i == 3 and step == 12 else 1), 5 * track.step), bar, step, 0.85 if step % 8 else 1, -0.3)
        if bar >= 4:
            chords(track, "keys", keys, bar, names, [(0, 7), (10, 5)], 0.45, spread=0.4)
            low = hertz(root) * (2 if hertz(root) < 50 else 1)
            for step, long, up in ((0, 6, 1), (7, 2, 1), (10, 4, 1.5 if bar % 2 else 1), (14, 2, 2)):
                track.add("bass", bass(low * up, long * track.step * 0.92), bar, step, 1 if not step else 0.7)
        if bar >= 2:
            track.beat(bar, "g8.....4.6....4.. n..5.6...4.6.5.3. t.2.3.2.3.2.3.2.3")
        if 4 <= bar < 20:
            pattern = "K8......4..7..... R....7.......7... h3.5.3.5.3.5.3.5." if bar % 8 != 7 else "K8......4..7..... R....7.......7.45 h3.5.3.5.3.5....."
            track.beat(bar, pattern)
            kicks += [track.at(bar, 0), track.at(bar, 10)]
    track.kicks = kicks
    first = "F#5:0-6 E5:6-2 F#5:8-2 A5:10-6 | F#5:0-4 E5:4-4 D5:8-8 | G5:0-4 F#5:4-2 E5:6-2 D5:8-4 B4:12-4 | E5:0-12"
    second = "F#5:0-6 E5:6-2 F#5:8-2 A5:10-6 | B5:0-4 A5:4-4 F#5:8-8 | G5:0-4 F#5:4-2 E5:6-2 D5:8-4 E5:12-4 | D5:0-6 E5:6-10"
    bridge = ("B5:0-6 A5:6-2 F#5:8-8 | A5:0-6 F#5:6-2 E5:8-8 | G5:0-4 F#5:4-4 E5:8-4 D5:12-4 | E5:0-12 | "
              "B5:0-4 D6:4-4 B5:8-4 A5:12-4 | A5:0-6 C#6:6-2 A5:8-8 | G5:0-4 F#5:4-4 E5:8-4 B4:12-4 | D5:0-14")
    for bar, notes in ((4, first), (8, second), (12, bridge)):
        track.tune("flute", flute, bar, notes, 0.8, 0.12)
    track.tune("flute", flute, 20, "A4:4-4 D5:8-8 | F#5:0-12 | E5:4-4 D5:8-4 B4:12-4 | A4:0-12", 0.6, 0.12)
    levels = {"pad": (0.18, 0.5, 0), "strings": (0.38, 0.25, 0.08), "keys": (0.32, 0.25, 0), "bass": (0.23, 0, 0), "drums": (0.5, 0.1, 0),
              "flute": (0.25, 0.5, 0.22)}
    return track.mixed(levels, -18)


def night_game():
    """118 beats a minute, in A minor: floodlights, a driving bass, and a tune that the stands could sing."""
    track = Track(118, 24, 0.04, 3)
    a, f, c, g = ("A3 C4 E4 G4", "A1"), ("A3 C4 F4 G4", "F1"), ("G3 C4 E4 G4", "C2"), ("G3 B3 D4 G4", "G1")
    d, e = ("A3 D4 F4 A4", "D2"), ("G#3 B3 D4 E4", "E2")
    order = [a, f, c, g] * 3 + [d, a, f, e, d, a, f, e] + [a, f, c, g]
    kicks = []
    for bar, (names, root) in enumerate(order):
        chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        chords(track, "keys", keys, bar, names, [(0, 2), (3, 2), (6, 2), (10, 2), (12, 3)] if 4 <= bar < 20 else [(0, 14)], 0.5, spread=0.35)
        low = hertz(root) * (2 if hertz(root) < 50 else 1)
        if bar >= 2:
            for step in range(0, 16, 2):  # it never stands still
                track.add("bass", bass(low * (2 if step in (6, 14) else 1), 1.7 * track.step), bar, step, 1 if step % 8 == 0 else 0.7)
        for step, i in ((0, 0), (3, 2), (6, 3), (8, 1), (11, 3), (14, 2)):
            track.add("mallets", mallet(hertz(names.split()[i]) * 2, 0.2), bar, step, 0.5, 0.4 if step % 2 else -0.4)
        pattern = "K9...7..9...7... C....8.......8... s3535353535353535 h..6...6...6...6." if 4 <= bar < 20 else "s3434343434343434 K8.......8......."
        if bar in (11, 19):
            pattern = "K9...7..9........ C....8.......8... S........3.4.5678 s3535353535353535"
        track.beat(bar, pattern)
        kicks += [track.at(bar, 0), track.at(bar, 8)]
    track.kicks = kicks
    tune = ("A4:0-3 C5:3-3 E5:6-4 D5:10-2 C5:12-4 | C5:0-3 A4:3-3 F5:6-6 E5:12-4 | G5:0-4 E5:4-4 C5:8-4 D5:12-4 | D5:0-6 B4:6-10")
    climb = ("F5:0-4 A5:4-4 G5:8-4 F5:12-4 | E5:0-6 C5:6-2 A4:8-8 | F5:0-4 G5:4-4 A5:8-8 | G#5:0-6 E5:6-10")
    for bar, notes in ((4, tune), (8, tune), (12, climb), (16, climb)):
        track.tune("lead", lead, bar, notes, 0.8, 0.08)
    track.tune("lead", lead, 20, "A4:0-3 C5:3-3 E5:6-10 | C5:0-6 A4:6-10 | E5:0-6 C5:6-10 | D5:0-14", 0.55, 0.08)
    levels = {"pad": (0.2, 0.5, 0), "keys": (0.3, 0.25, 0), "mallets": (0.22, 0.4, 0.35), "bass": (0.22, 0, 0), "drums": (0.52, 0.05, 0),
              "lead": (0.33, 0.3, 0.3)}
    return track.mixed(levels, -18)


def make():
    dsp.save("music/morning", morning(), RATE, 4)
    dsp.save("music/evening", evening(), RATE, 4)
    dsp.save("music/night_game", night_game(), RATE, 4)
