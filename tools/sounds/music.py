"""Makes the three music tracks for the menus. Instruments are functions that return the sound of a note of given frequency and length.
Tracks are loops: the reverb of the last bar continues in the first."""
import re
from functools import lru_cache

import numpy as np
from scipy import signal

import dsp

RATE = 44100
HALF_TONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def hertz(name):
    letter, sharp, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", name).groups()
    half_tones = HALF_TONES[letter] + {"#": 1, "b": -1, "": 0}[sharp] + 12 * (int(octave) + 1)
    return 440 * 2 ** ((half_tones - 69) / 12)


def note_envelope(t, duration, attack, release):
    return np.clip(t / attack, 0, 1) * np.clip((duration + release - t) / release, 0, 1)


@lru_cache(None)
def pad(f, duration):
    """A string pad: three slightly detuned sawtooth waves on each side."""
    t = dsp.sample_times(duration + 1.2, RATE)
    rng = np.random.default_rng(int(f))
    channels = []
    for channel in range(2):
        x = np.zeros(len(t))
        for cents in (-9, 1, 8):
            detuned = f * 2 ** ((cents + rng.uniform(-2, 2)) / 1200)
            x += sum(np.sin(2 * np.pi * detuned * k * t + rng.uniform(0, 6.3)) / k * np.exp(-((detuned * k / 1500) ** 2)) for k in range(1, 14) if detuned * k < 5000)
        channels.append(x)
    return np.column_stack(channels) * note_envelope(t, duration, 0.35, 1.2)[:, None] * 0.3


@lru_cache(None)
def keys(f, duration):
    """An electric piano: a frequency-modulated sine wave, with a short bell sound at the beginning."""
    t = dsp.sample_times(duration + 0.5, RATE)
    modulation = 1.4 * 0.5 ** (t / 0.35) + 0.25
    x = np.sin(2 * np.pi * f * t + modulation * np.sin(2 * np.pi * f * t)) * 0.5 ** (t / 0.9)
    x += 0.12 * np.sin(2 * np.pi * f * 7 * t) * 0.5 ** (t / 0.05)
    x = x * note_envelope(t, duration, 0.002, 0.35)
    tremolo = 0.18 * np.sin(2 * np.pi * 4.6 * t)
    return np.column_stack([x * (1 + tremolo), x * (1 - tremolo)]) * 0.5


@lru_cache(None)
def mallet(f, duration):
    t = dsp.sample_times(1.3, RATE)
    x = np.sin(2 * np.pi * f * t) * 0.5 ** (t / 0.16) + 0.32 * np.sin(2 * np.pi * f * 3.98 * t) * 0.5 ** (t / 0.035)
    x += 0.12 * np.sin(2 * np.pi * f * 2 * t) * 0.5 ** (t / 0.09)
    return x * note_envelope(t, 1.0, 0.0015, 0.3)


@lru_cache(None)
def string(f, duration, seed=0):
    """A plucked nylon string: noise in a feedback loop that damps high frequencies first (Karplus-Strong synthesis)."""
    n = int(RATE / f - 0.5)
    t = dsp.sample_times(duration + 0.25, RATE)
    x = np.zeros(len(t))
    pluck = dsp.band_filter(np.random.default_rng(int(f * 10) + seed).uniform(-1, 1, n), None, 3800, RATE, 1)
    x[:n] = pluck - pluck.mean()
    damping = 0.5 ** (1 / (f * 0.55))  # the note halves in 0.55 seconds
    feedback = np.zeros(n + 2)
    feedback[0], feedback[n], feedback[n + 1] = 1, -0.5 * damping, -0.5 * damping
    x = signal.lfilter([1], feedback, x)
    # Corrects the pitch, because the loop has a whole number of samples.
    x = np.interp(np.arange(len(x)) * f * (n + 0.5) / RATE, np.arange(len(x)), x)
    x = dsp.peak_filter(dsp.band_filter(x, 70, None, RATE), 210, 4, 1, RATE)
    return x / (np.abs(x).max() + 1e-9) * note_envelope(t, duration, 0.001, 0.2)


@lru_cache(None)
def bass(f, duration):
    t = dsp.sample_times(duration + 0.06, RATE)
    x = np.sin(2 * np.pi * f * t) + sum(np.sin(2 * np.pi * f * k * t) / k * 0.5 ** (t / (0.5 / k)) for k in range(2, 9)) * 0.55
    return np.tanh(1.3 * x * (0.75 + 0.25 * 0.5 ** (t / 0.1))) * note_envelope(t, duration, 0.004, 0.06)


@lru_cache(None)
def flute(f, duration, slide=0.0):
    """A flute with breath noise. slide: half tones from which the note glides to its pitch"""
    t = dsp.sample_times(duration + 0.14, RATE)
    pitch = f * 2 ** ((slide * np.exp(-t / 0.03) + 0.22 * np.sin(2 * np.pi * 5.2 * t) * np.clip((t - 0.25) / 0.4, 0, 1)) / 12)
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    x = np.sin(phase) + 0.28 * np.sin(2 * phase) + 0.12 * np.sin(3 * phase) + 0.04 * np.sin(4 * phase)
    breath = dsp.band_filter(np.random.default_rng(int(f)).standard_normal(len(t)), f * 0.9, min(f * 4, 9000), RATE, 1)
    return (x + breath * (0.05 + 0.25 * np.exp(-t / 0.03))) * note_envelope(t, duration, 0.045, 0.13) * 0.7


@lru_cache(None)
def lead(f, duration, slide=0.0):
    """A synthesiser for the melody. slide: half tones from which the note glides to its pitch"""
    t = dsp.sample_times(duration + 0.22, RATE)
    pitch = f * 2 ** ((slide * np.exp(-t / 0.018) + 0.12 * np.sin(2 * np.pi * 5.4 * t) * np.clip((t - 0.2) / 0.3, 0, 1)) / 12)
    phase = np.cumsum(pitch) / RATE * 2 * np.pi
    cutoff = 1100 + 2600 * np.exp(-t / 0.16)
    x = sum(np.sin(k * phase) / k * np.exp(-((k * f / cutoff) ** 2)) for k in range(1, 12))
    x += 0.5 * sum(np.sin(k * phase * 1.004 + k) / k * np.exp(-((k * f / cutoff) ** 2)) for k in range(1, 12))
    return x * note_envelope(t, duration, 0.008, 0.2) * 0.45


def drum(seed, parts, seconds):
    rng = np.random.default_rng(seed)
    t = dsp.sample_times(seconds, RATE)
    x = np.zeros(len(t))
    for kind, a, b, strength, half_life in parts:
        if kind == "tone":  # slides from a to b
            pitch = b + (a - b) * np.exp(-t / 0.028)
            x += strength * np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * 0.5 ** (t / half_life)
        else:
            x += strength * dsp.band_filter(rng.standard_normal(len(t)), a, b, RATE, 1) * 0.5 ** (t / half_life)
    return x * np.clip(t / 0.0008, 0, 1) * np.clip((seconds - t) / 0.01, 0, 1)


DRUMS = {
    "K": drum(1, [("tone", 170, 49, 1.1, 0.075), ("noise", 1500, 6000, 0.12, 0.003)], 0.4),
    "S": drum(2, [("tone", 260, 185, 0.5, 0.045), ("noise", 1300, 8500, 0.55, 0.05)], 0.3),
    "C": sum(np.pad(drum(3 + i, [("noise", 900, 4200, 0.5, 0.006 if i < 3 else 0.05)], 0.3), (int(i * 0.011 * RATE), int((3 - i) * 0.011 * RATE)))
             for i in range(4))[: int(0.33 * RATE)],
    "R": drum(8, [("tone", 900, 820, 0.5, 0.012), ("tone", 1800, 1700, 0.3, 0.007), ("noise", 2000, 7000, 0.15, 0.004)], 0.1),
    "h": drum(9, [("noise", 7500, 15000, 0.4, 0.013)], 0.09),
    "o": drum(10, [("noise", 6500, 15000, 0.35, 0.085)], 0.35),
    "s": drum(11, [("noise", 4500, 11000, 0.3, 0.022)], 0.1) * np.clip(dsp.sample_times(0.1, RATE) / 0.018, 0, 1),
    # A tabla's bass drum, whose pitch rises because the hand presses the skin.
    "g": drum(12, [("tone", 82, 118, 0.9, 0.11), ("noise", 150, 700, 0.1, 0.01)], 0.5),
    "n": drum(13, [("tone", 415, 392, 0.55, 0.085), ("tone", 800, 784, 0.25, 0.05), ("noise", 1200, 5000, 0.2, 0.004)], 0.35),
    "t": drum(14, [("tone", 420, 392, 0.3, 0.018), ("noise", 900, 3500, 0.3, 0.007)], 0.1),
}


class Track:
    def __init__(self, tempo, bars, swing=0.0, seed=1):
        self.sixteenth = 60 / tempo / 4  # length of a sixteenth note in seconds
        self.sample_count = int(round(bars * 16 * self.sixteenth * RATE))
        self.swing = swing
        self.rng = np.random.default_rng(seed)
        self.parts = {}
        self.kick_times, self.ducking = [], 0.35

    def time_of(self, bar, step):
        delay = self.swing * self.sixteenth if int(step) % 2 else 0
        return (bar * 16 + step) * self.sixteenth + delay

    def add(self, part, x, bar, step, gain=1.0, pan=0.0):
        """Adds a sound at a sixteenth of a bar. pan: from -1 for left to 1 for right"""
        part_mix = self.parts.setdefault(part, np.zeros((self.sample_count, 2)))
        if x.ndim == 1:
            x = np.column_stack([x * np.cos((pan + 1) * np.pi / 4), x * np.sin((pan + 1) * np.pi / 4)]) * 1.414
        second = self.time_of(bar, step) + abs(self.rng.normal(0, 0.0025))
        dsp.mix_in(part_mix, x, second, gain * self.rng.uniform(0.93, 1.0), RATE, is_loop=True)

    def add_drums(self, bar, pattern, part="drums", gain=1.0):
        """pattern: for each drum its letter in DRUMS, then a character for each sixteenth: a dot for a pause, or the loudness from 1 to 9"""
        for row in pattern.split():
            pan = {"h": 0.25, "o": 0.25, "s": -0.35, "n": 0.3, "g": -0.2, "t": 0.15, "R": -0.25}.get(row[0], 0)
            for step, sign in enumerate(row[1:]):
                if sign != ".":
                    self.add(part, DRUMS[row[0]], bar, step, gain * int(sign) / 9, pan)

    def add_melody(self, part, instrument, bar, notes, gain=1.0, pan=0.0):
        """notes: such as "E5:0-3", which begins at sixteenth 0 of the bar and is three sixteenths long; | separates bars"""
        previous = None
        for i, line in enumerate(notes.split("|")):
            for word in line.split():
                name, step, duration = re.fullmatch(r"([A-G][#b]?\d):(\d+)-(\d+)", word).groups()
                f = hertz(name)
                slide = float(np.clip(12 * np.log2(previous / f), -2, 2)) if previous else 0.0
                self.add(part, instrument(f, int(duration) * self.sixteenth * 0.97, round(slide, 2)), bar + i, int(step), gain, pan)
                previous = f

    def mix(self, levels, lufs, room=0.9):
        """Mixes all parts, with reverb and an echo that alternates between left and right. Each kick of the drum lowers the other parts for
        a moment. levels: volume, reverb and echo of each part"""
        ducking_gain = np.ones(self.sample_count)
        for second in self.kick_times:
            at = int(second * RATE)
            dip = 1 - self.ducking * np.exp(-dsp.sample_times(0.3, RATE) / 0.09)
            index = np.arange(at, at + len(dip)) % self.sample_count
            ducking_gain[index] = np.minimum(ducking_gain[index], dip)
        dry, reverb_input, echoes = (np.zeros((self.sample_count, 2)) for _ in range(3))
        for part, (gain, reverb, echo) in levels.items():
            x = self.parts[part] * gain
            if part != "drums":
                x = x * ducking_gain[:, None]
            dry += x
            reverb_input += x * reverb
            echoes += x * echo
        delay = int(3 * self.sixteenth * RATE)
        for repeat in range(1, 5):
            shifted = np.roll(echoes, delay * repeat, axis=0) * 0.48**repeat
            dry += shifted * ((1, 0.35) if repeat % 2 else (0.35, 1))
            reverb_input += 0.3 * shifted
        response = dsp.impulse_response(1.9, np.random.default_rng(7), RATE, 250, 6500, columns=2)
        wet = np.fft.irfft(np.fft.rfft(reverb_input, axis=0) * np.fft.rfft(response, self.sample_count, axis=0), self.sample_count, axis=0)
        x = dry + room * wet
        x = np.concatenate([x, x, x])  # only the second round is kept, when filters and compressor have settled
        x = dsp.peak_filter(dsp.band_filter(x, 32, None, RATE), 300, -1.5, 1.2, RATE)
        x = dsp.compress(x / np.abs(x).max(), -14, 1.8, RATE, 0.02, 0.25)
        x = dsp.set_loudness(x, lufs, RATE)
        return x[self.sample_count : 2 * self.sample_count]


def add_chords(track, part, instrument, bar, names, steps, gain, duration=None, spread=0.0):
    for step, length in steps:
        for i, name in enumerate(names.split()):
            pan = spread * (i / max(1, len(names.split()) - 1) * 2 - 1)
            track.add(part, instrument(hertz(name), (duration or length) * track.sixteenth), bar, step, gain, pan)


def morning():
    """104 beats per minute, in C major: introduction, melody, melody with all instruments, bridge and ending."""
    track = Track(104, 32, 0.06, 1)
    f, g, e, a, d = "A3 C4 E4 G4", "B3 D4 G4 A4", "G3 B3 D4 E4", "G3 C4 E4 B4", "A3 C4 F4 E4"
    sus = "G3 C4 D4 G4"
    verse, bridge = [(f, "F2"), (g, "G2"), (e, "E2"), (a, "A2")], [(d, "D2"), (e, "E2"), (f, "F2"), (g, "G2"), (d, "D2"), (e, "E2"), (f, "F2"), (sus, "G2")]
    order = verse + verse * 2 + verse * 2 + bridge + verse
    kick_times = []
    for bar, (names, root) in enumerate(order):
        is_introduction, is_ending = bar < 4, bar >= 28
        add_chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        if not is_introduction:
            add_chords(track, "keys", keys, bar, names, [(0, 3), (3, 3), (6, 4), (11, 2), (14, 2)], 0.5, spread=0.3)
        else:
            add_chords(track, "keys", keys, bar, names, [(0, 14)], 0.5, spread=0.3)
        broken = names.split()
        for step in range(0, 16, 2):  # broken chords
            if bar % 8 < 4 or 12 <= bar < 20:
                name = broken[(0, 2, 1, 3, 2, 1, 3, 2)[step // 2]]
                track.add("mallets", mallet(hertz(name) * 2, 0.2), bar, step, 0.45 if step % 4 else 0.6, 0.45 if step % 4 else -0.45)
        if bar >= 4:
            root_frequency = hertz(root)
            for step, duration, ratio in ((0, 3, 1), (3, 2, 1), (6, 2, 2), (8, 3, 1), (11, 2, 1), (14, 2, 1.5)):
                track.add("bass", bass(root_frequency * ratio, duration * track.sixteenth * 0.9), bar, step, 1 if step in (0, 8) else 0.75)
        has_full_drums = 4 <= bar < 28
        is_drum_fill = bar in (11, 19, 27)
        if has_full_drums:
            pattern = "K9..5..3.8.....4. C....8.......8... s3535353535353535 h..6...6...6...6."
            if bar >= 12:
                pattern = "K9..5..3.8..4..4. C....8.......8... S....5.......5..2 s3535353535353535 h..7...7...7...7. g8.....5.....4... n...5..4...5.4.3."
            if 20 <= bar < 24:
                pattern = "K9.......8....... R....7.......7... s3434343434343434"
            if is_drum_fill:
                pattern = "K9..5..3.8....... C....8.......8... S..........5.5678 s3535353535353535"
            track.add_drums(bar, pattern)
            for step, sign in enumerate(pattern.split()[0][1:]):
                if sign != "." and int(sign) > 6:
                    kick_times.append(track.time_of(bar, step))
        elif is_ending:
            track.add_drums(bar, "K8.......7....... s3434343434343434 R....5.......5..." if bar < 31 else "K8............... s3434343434343434 S........3.4.5.67")
        else:
            track.add_drums(bar, "s2323232323232323" if bar >= 2 else "")
    track.kick_times = kick_times
    first = "E5:0-3 D5:3-3 C5:6-2 A4:8-4 C5:12-4 | D5:0-3 D5:3-3 E5:6-2 D5:8-6 B4:14-2 | G4:0-3 B4:3-3 D5:6-2 E5:8-4 D5:12-4 | "
    low_ending, high_ending = first + "C5:0-6 A4:6-2 G4:8-2 A4:10-6", first + "C5:0-3 D5:3-3 E5:6-2 G5:8-8"
    climb = ("F5:0-6 E5:6-2 D5:8-8 | G5:0-6 E5:6-2 B4:8-8 | A5:0-6 G5:6-2 E5:8-4 C5:12-4 | D5:0-12 E5:12-4 | "
             "F5:0-3 F5:3-3 E5:6-2 D5:8-4 A4:12-4 | G5:0-3 G5:3-3 E5:6-2 D5:8-8 | A5:0-4 B5:4-4 C6:8-8 | D6:0-6 C6:6-2 G5:8-8")
    for bar, notes in ((4, low_ending), (8, high_ending), (12, low_ending), (16, high_ending), (20, climb)):
        track.add_melody("lead", lead, bar, notes, 0.8, 0.08)
    for bar, notes in ((12, low_ending), (16, high_ending)):  # doubles the melody an octave higher
        track.add_melody("mallets", lambda f, duration, _: mallet(f * 2, 0.3), bar, notes, 0.55, -0.2)
    track.add_melody("lead", lead, 28, "A4:0-3 C5:3-3 E5:6-10 | D5:0-6 B4:6-10 | B4:0-3 D5:3-3 E5:6-10 | C5:0-14", 0.55, 0.08)
    levels = {"pad": (0.19, 0.5, 0), "keys": (0.32, 0.25, 0), "mallets": (0.24, 0.4, 0.35), "bass": (0.2, 0, 0), "drums": (0.52, 0.05, 0),
              "lead": (0.34, 0.3, 0.3)}
    return track.mix(levels, -18)


def evening():
    """86 beats per minute, in D major: a calm track with guitar, hand drums and flute."""
    track = Track(86, 24, 0.16, 2)
    track.ducking = 0.18
    d, b, e, a = ("F#3 A3 C#4 E4", "D2"), ("F#3 A3 D4 E4", "B1"), ("G3 B3 D4 F#4", "E2"), ("G3 A3 D4 E4", "A1")
    g, f, one = ("G3 B3 D4 F#4", "G1"), ("F#3 A3 C#4 E4", "F#1"), ("F#3 A3 D4 A4", "D2")
    order = [d, b, e, a] * 3 + [g, f, e, a, g, f, e, one] + [d, b, e, a]
    kick_times = []
    for bar, (names, root) in enumerate(order):
        notes = names.split()
        add_chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        for step, i in ((0, 0), (2, 2), (4, 1), (6, 3), (8, 2), (10, 1), (12, 3), (14, 2)):  # broken chords, as picked on a guitar
            track.add("strings", string(hertz(notes[i]) * (2 if i == 3 and step == 12 else 1), 5 * track.sixteenth), bar, step, 0.85 if step % 8 else 1, -0.3)
        if bar >= 4:
            add_chords(track, "keys", keys, bar, names, [(0, 7), (10, 5)], 0.45, spread=0.4)
            root_frequency = hertz(root) * (2 if hertz(root) < 50 else 1)
            for step, duration, ratio in ((0, 6, 1), (7, 2, 1), (10, 4, 1.5 if bar % 2 else 1), (14, 2, 2)):
                track.add("bass", bass(root_frequency * ratio, duration * track.sixteenth * 0.92), bar, step, 1 if not step else 0.7)
        if bar >= 2:
            track.add_drums(bar, "g8.....4.6....4.. n..5.6...4.6.5.3. t.2.3.2.3.2.3.2.3")
        if 4 <= bar < 20:
            pattern = "K8......4..7..... R....7.......7... h3.5.3.5.3.5.3.5." if bar % 8 != 7 else "K8......4..7..... R....7.......7.45 h3.5.3.5.3.5....."
            track.add_drums(bar, pattern)
            kick_times += [track.time_of(bar, 0), track.time_of(bar, 10)]
    track.kick_times = kick_times
    first = "F#5:0-6 E5:6-2 F#5:8-2 A5:10-6 | F#5:0-4 E5:4-4 D5:8-8 | G5:0-4 F#5:4-2 E5:6-2 D5:8-4 B4:12-4 | E5:0-12"
    second = "F#5:0-6 E5:6-2 F#5:8-2 A5:10-6 | B5:0-4 A5:4-4 F#5:8-8 | G5:0-4 F#5:4-2 E5:6-2 D5:8-4 E5:12-4 | D5:0-6 E5:6-10"
    bridge = ("B5:0-6 A5:6-2 F#5:8-8 | A5:0-6 F#5:6-2 E5:8-8 | G5:0-4 F#5:4-4 E5:8-4 D5:12-4 | E5:0-12 | "
              "B5:0-4 D6:4-4 B5:8-4 A5:12-4 | A5:0-6 C#6:6-2 A5:8-8 | G5:0-4 F#5:4-4 E5:8-4 B4:12-4 | D5:0-14")
    for bar, notes in ((4, first), (8, second), (12, bridge)):
        track.add_melody("flute", flute, bar, notes, 0.8, 0.12)
    track.add_melody("flute", flute, 20, "A4:4-4 D5:8-8 | F#5:0-12 | E5:4-4 D5:8-4 B4:12-4 | A4:0-12", 0.6, 0.12)
    levels = {"pad": (0.18, 0.5, 0), "strings": (0.38, 0.25, 0.08), "keys": (0.32, 0.25, 0), "bass": (0.23, 0, 0), "drums": (0.5, 0.1, 0),
              "flute": (0.25, 0.5, 0.22)}
    return track.mix(levels, -18)


def night_game():
    """118 beats per minute, in A minor: a fast track with a driving bass and a simple melody."""
    track = Track(118, 24, 0.04, 3)
    a, f, c, g = ("A3 C4 E4 G4", "A1"), ("A3 C4 F4 G4", "F1"), ("G3 C4 E4 G4", "C2"), ("G3 B3 D4 G4", "G1")
    d, e = ("A3 D4 F4 A4", "D2"), ("G#3 B3 D4 E4", "E2")
    order = [a, f, c, g] * 3 + [d, a, f, e, d, a, f, e] + [a, f, c, g]
    kick_times = []
    for bar, (names, root) in enumerate(order):
        add_chords(track, "pad", pad, bar, names, [(0, 16)], 0.5)
        add_chords(track, "keys", keys, bar, names, [(0, 2), (3, 2), (6, 2), (10, 2), (12, 3)] if 4 <= bar < 20 else [(0, 14)], 0.5, spread=0.35)
        root_frequency = hertz(root) * (2 if hertz(root) < 50 else 1)
        if bar >= 2:
            for step in range(0, 16, 2):  # the bass plays every eighth note
                track.add("bass", bass(root_frequency * (2 if step in (6, 14) else 1), 1.7 * track.sixteenth), bar, step, 1 if step % 8 == 0 else 0.7)
        for step, i in ((0, 0), (3, 2), (6, 3), (8, 1), (11, 3), (14, 2)):
            track.add("mallets", mallet(hertz(names.split()[i]) * 2, 0.2), bar, step, 0.5, 0.4 if step % 2 else -0.4)
        pattern = "K9...7..9...7... C....8.......8... s3535353535353535 h..6...6...6...6." if 4 <= bar < 20 else "s3434343434343434 K8.......8......."
        if bar in (11, 19):
            pattern = "K9...7..9........ C....8.......8... S........3.4.5678 s3535353535353535"
        track.add_drums(bar, pattern)
        kick_times += [track.time_of(bar, 0), track.time_of(bar, 8)]
    track.kick_times = kick_times
    tune = ("A4:0-3 C5:3-3 E5:6-4 D5:10-2 C5:12-4 | C5:0-3 A4:3-3 F5:6-6 E5:12-4 | G5:0-4 E5:4-4 C5:8-4 D5:12-4 | D5:0-6 B4:6-10")
    climb = ("F5:0-4 A5:4-4 G5:8-4 F5:12-4 | E5:0-6 C5:6-2 A4:8-8 | F5:0-4 G5:4-4 A5:8-8 | G#5:0-6 E5:6-10")
    for bar, notes in ((4, tune), (8, tune), (12, climb), (16, climb)):
        track.add_melody("lead", lead, bar, notes, 0.8, 0.08)
    track.add_melody("lead", lead, 20, "A4:0-3 C5:3-3 E5:6-10 | C5:0-6 A4:6-10 | E5:0-6 C5:6-10 | D5:0-14", 0.55, 0.08)
    levels = {"pad": (0.2, 0.5, 0), "keys": (0.3, 0.25, 0), "mallets": (0.22, 0.4, 0.35), "bass": (0.22, 0, 0), "drums": (0.52, 0.05, 0),
              "lead": (0.33, 0.3, 0.3)}
    return track.mix(levels, -18)


def make():
    dsp.save("music/morning", morning(), RATE, 4)
    dsp.save("music/evening", evening(), RATE, 4)
    dsp.save("music/night_game", night_game(), RATE, 4)
