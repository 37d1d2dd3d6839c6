"""Bat, ball, stumps, hands and grass; buttons, coins and short tunes of the menus; players who call."""
import numpy as np

import crowd
import dsp
import speech


def struck(rng, modes, click=0.3, click_high=6000, seconds=0.25):
    """A thing that rings for a moment: modes are hertz, strength and milliseconds to half."""
    t = dsp.time(seconds)
    x = np.zeros(len(t))
    for hertz, strength, half in modes:
        hertz *= rng.normal(1, 0.01)
        x += strength * np.sin(2 * np.pi * hertz * t + rng.uniform(0, 0.6)) * dsp.decay(seconds, half / 1000)
    noise = dsp.band(rng.standard_normal(len(t)), 900, click_high, order=1) * dsp.decay(seconds, 0.0012, attack=0.0002)
    return x + click * noise


def thud(rng, low, high, half, seconds=0.3, attack=0.001):
    x = dsp.band(rng.standard_normal(int(seconds * dsp.RATE)), low, high, order=1)
    return x / np.abs(x).max() * dsp.decay(seconds, half, attack=attack)


def outside(x, rng, wet=0.1, seconds=0.7):
    """Grass swallows most of it; the stands answer a little."""
    x = np.concatenate([x, np.zeros(int(0.35 * dsp.RATE))])
    near = dsp.in_room(x, dsp.echo_of(seconds, rng, low=250, high=3500), wet)[: len(x)]
    return near


def willow(rng, strength, pitch=1.0):
    """Bat on ball, from a dead defence (0) to the middle of a full swing (1)."""
    modes = [(185, 0.5 + 0.3 * strength, 11), (430 * pitch, 0.9, 9 + 4 * strength), (690 * pitch, 0.6 + 0.3 * strength, 7 + 3 * strength),
             (1060 * pitch, 0.25 + 0.85 * strength, 5 + 2 * strength), (1480 * pitch, 0.08 + 0.85 * strength, 4.5),
             (1790 * pitch, 0.05 + 0.55 * strength, 3.6), (2600 * pitch, 0.25 * strength, 2)]
    x = struck(rng, modes, 0.25 + 0.9 * strength, 4000 + 4000 * strength)
    return outside(x, rng, 0.05 + 0.13 * strength, 0.5 + 0.6 * strength)


def stump(rng, pitch=1.0, ring=1.0):
    return struck(rng, [(520 * pitch, 0.5, 10 * ring), (980 * pitch, 0.9, 14 * ring), (1740 * pitch, 0.6, 10 * ring),
                        (2650 * pitch, 0.4, 6 * ring), (3900 * pitch, 0.2, 4 * ring)], 0.5, 7000)


def wicket(rng, flying=3, spread=0.25):
    """The ball hits a stump, the others and the bails follow."""
    x = np.zeros(int(0.9 * dsp.RATE))
    dsp.place(x, stump(rng, 0.95) + 0.5 * thud(rng, 120, 700, 0.012, 0.25), 0)
    for _ in range(flying):
        dsp.place(x, stump(rng, rng.uniform(0.9, 1.5), 0.7), rng.uniform(0.03, spread), rng.uniform(0.2, 0.5))
    for at in (rng.uniform(0.25, 0.4), rng.uniform(0.4, 0.6)):  # a bail lands
        dsp.place(x, stump(rng, rng.uniform(1.6, 2), 0.4), at, 0.12)
    return outside(x, rng, 0.12, 0.8)


def whoosh(rng, seconds, low, high, peak=0.5):
    """Air: a band of noise that rises and falls."""
    n = int(seconds * dsp.RATE)
    t = np.linspace(0, 1, n)
    noise = rng.standard_normal(n)
    out = np.zeros(n)
    centres = np.geomspace(low, high, 9)
    at = np.interp(t, [0, peak, 1], [0, 8, 2])
    for i, centre in enumerate(centres):
        out += dsp.band(noise, centre * 0.75, centre * 1.35) * np.exp(-((at - i) ** 2) / 1.5)
    return out * np.sin(np.pi * t ** (np.log(0.5) / np.log(peak))) ** 2


def grass(rng, seconds):
    x = dsp.band(rng.standard_normal(int(seconds * dsp.RATE)), 350, 5200, order=1)
    rough = np.interp(dsp.time(seconds), np.linspace(0, seconds, int(seconds * 70)), rng.uniform(0.4, 1, int(seconds * 70)))
    return x * rough * dsp.shape([(0, 0), (0.03, 1), (seconds * 0.5, 0.5), (seconds, 0)], seconds)


def note(hertz, seconds, kind="bell", attack=0.003):
    t = dsp.time(seconds)
    if kind == "bell":
        x = sum(a * np.sin(2 * np.pi * hertz * r * t) * 0.5 ** (t / h) for r, a, h in
                ((1, 1, 0.16), (2, 0.35, 0.09), (3.01, 0.16, 0.05), (5.4, 0.06, 0.02)))
    elif kind == "wood":
        x = sum(a * np.sin(2 * np.pi * hertz * r * t) * 0.5 ** (t / h) for r, a, h in ((1, 1, 0.045), (3.93, 0.3, 0.012), (9.2, 0.08, 0.004)))
    else:  # brass: brighter as it swells
        swell = dsp.shape([(0, 0), (0.05, 1), (seconds * 0.7, 0.75), (seconds, 0)], seconds)
        x = sum(np.sin(2 * np.pi * hertz * k * t * (1 + 0.0008 * np.sin(2 * np.pi * 5.5 * t))) * swell**(0.6 + k * 0.22) / k**0.9
                for k in range(1, 13))
        return x * 0.5
    return x * np.minimum(1, t / attack) * np.clip((seconds - t) / 0.02, 0, 1)


def tune(notes, kind="bell", tail=0.5, wet=0.18, seed=1):
    """Notes are second, half tones above A4, length and strength."""
    x = np.zeros(int((max(at + long for at, _, long, _ in notes) + tail) * dsp.RATE))
    for at, tone, long, strength in notes:
        dsp.place(x, note(440 * 2 ** (tone / 12), long, kind), at, strength)
    return dsp.in_room(x, dsp.echo_of(0.9, np.random.default_rng(seed), low=300, high=7000), wet)[: len(x)]


def coin(rng, seconds=1.2, spins=True):
    t = dsp.time(seconds)
    x = sum(a * np.sin(2 * np.pi * f * rng.normal(1, 0.004) * t) * 0.5 ** (t / h) for f, a, h in
            ((3120, 0.5, 0.22), (4870, 0.8, 0.2), (6910, 0.7, 0.13), (9340, 0.4, 0.08), (11800, 0.2, 0.05)))
    if spins:  # flat, edge, flat, edge
        x = x * (0.55 + 0.45 * np.sin(2 * np.pi * 19 * t))
    return x * np.minimum(1, t / 0.0008)


def called(words, tones, seed, voices=1, spread=0.05, distance=0.12):
    """Players shout: high, bright and from the middle of the field."""
    rng = np.random.default_rng(seed)
    manners = [(tones + rng.normal(0, 1.6), rng.uniform(0.47, 0.53), rng.uniform(0.86, 1.0), 2.0) for _ in range(voices)]
    parts = speech.spoken([words[i % len(words)] for i in range(voices)], manners)
    x = np.zeros(max(len(p) for p in parts) + int(dsp.RATE * 0.6))
    for part in parts:
        part = dsp.trimmed(part)
        part = dsp.bell(dsp.bell(dsp.band(part, 250), 1300, 6, 1.5), 2800, 7, 1.5)
        dsp.place(x, dsp.compressed(part / np.abs(part).max(), -18, 5), abs(rng.normal(0, spread)))
    return outside(x, rng, distance, 0.9)


def make():
    def save(name, x, lufs, end=0.03, folder="effects/", begin=0.0005):
        x = dsp.trimmed(x, -60)
        dsp.save(folder + name, dsp.soft_ends(dsp.as_loud(x, lufs), begin, min(end, len(x) / dsp.RATE / 3)), quality=3)

    def hit(name, x, peak, end=0.03):  # loudness says little about a knock; its edge must stay whole
        x = np.concatenate([np.zeros(int(0.003 * dsp.RATE)), x * peak / np.abs(x).max()])
        dsp.save("effects/" + name, dsp.soft_ends(dsp.trimmed(x, -60), 0, end), quality=4)

    def r(seed):
        return np.random.default_rng(seed)

    # Bat, ball and wood
    for seed, (name, strength, pitch, peak) in enumerate((
            ("bat_soft", 0.1, 0.94, 0.4), ("bat_firm_1", 0.35, 0.97, 0.58), ("bat_firm_2", 0.45, 1.05, 0.62), ("bat_good_1", 0.62, 0.95, 0.7),
            ("bat_good_2", 0.72, 1.04, 0.74), ("bat_perfect_1", 0.92, 0.98, 0.84), ("bat_perfect_2", 1, 1.09, 0.84))):
        hit(name, willow(r(150 + seed), strength, pitch), peak)
    hit("bat_edge", outside(struck(r(2), [(1900, 0.5, 3), (2750, 0.8, 3), (3900, 0.6, 2), (900, 0.2, 4)], 0.7, 9000, 0.12), r(2), 0.06), 0.36)
    hit("bat_slow", outside(willow(r(5), 0.9, 0.6), r(5), 0.5, 2.2), 0.8, 0.4)
    tap = np.zeros(int(0.5 * dsp.RATE))
    for at, gain in ((0, 0.8), (0.17, 1)):
        dsp.place(tap, struck(r(9), [(210, 1, 12), (480, 0.5, 8), (900, 0.15, 5)], 0.15, 3000) + 0.6 * thud(r(9), 80, 500, 0.01, 0.25), at, gain)
    hit("bat_taps", outside(tap, r(9), 0.05), 0.22)
    for i, flying, spread in ((1, 2, 0.2), (2, 4, 0.25), (3, 5, 0.2)):
        hit(f"bowled_{i}", wicket(r(20 + i), flying, spread), 0.8, 0.1)
    hit("stump_hit", outside(stump(r(31)) + 0.5 * thud(r(31), 120, 700, 0.012, 0.25), r(31), 0.12), 0.7)
    for name, low, high, half, peak in (("pitch_slow", 90, 520, 0.014, 0.24), ("pitch_medium", 100, 750, 0.013, 0.3), ("pitch_fast", 110, 1100, 0.011, 0.36)):
        hit(name, outside(thud(r(40), low, high, half) + 0.12 * thud(r(41), 1500, 5000, 0.006), r(42), 0.05), peak)
    for name, low, high, half, peak in (("foot_slow", 45, 210, 0.03, 0.2), ("foot_medium", 45, 240, 0.028, 0.25), ("foot_fast", 45, 270, 0.026, 0.3)):
        step = np.pad(thud(r(43), low, high, half, attack=0.004), (0, int(0.1 * dsp.RATE)))  # heel and toe on turf, and spikes that tear it
        dsp.place(step, 0.6 * thud(r(44), low, high, half, 0.2, 0.004), 0.045)
        dsp.place(step, grass(r(45), 0.12), 0.01, 0.07)
        hit(name, step, peak)
    hit("pads", outside(thud(r(50), 110, 620, 0.018) + 0.35 * thud(r(51), 700, 2300, 0.006), r(52), 0.08), 0.5)
    hit("shoe", outside(thud(r(53), 200, 1100, 0.009) + 0.3 * thud(r(54), 1200, 3500, 0.004), r(55), 0.06), 0.4)
    hit("body", outside(thud(r(56), 90, 420, 0.022), r(57), 0.07), 0.45)
    hit("catch", outside(thud(r(60), 320, 1500, 0.008) + 0.9 * thud(r(61), 110, 420, 0.015), r(62), 0.08), 0.45)
    hit("gloves", outside(0.8 * thud(r(63), 250, 950, 0.012) + thud(r(64), 90, 320, 0.02) + 0.15 * thud(r(65), 1500, 4000, 0.003), r(66), 0.09), 0.55)
    save("slide_2", outside(grass(r(71), 0.9), r(71), 0.04), -27, 0.1)
    dive = np.zeros(int(0.9 * dsp.RATE))
    dsp.place(dive, thud(r(72), 60, 350, 0.03), 0)
    dsp.place(dive, grass(r(73), 0.6), 0.03, 0.35)
    save("dive", outside(dive, r(74), 0.05), -22, 0.1)

    # Menus
    save("button", 0.8 * note(660, 0.1, "wood") + 0.25 * note(1320, 0.1, "wood"), -25)
    back = np.zeros(int(0.2 * dsp.RATE))
    for at, hertz in ((0, 587), (0.055, 440)):
        dsp.place(back, note(hertz, 0.13, "wood"), at)
    save("back", back, -25)
    save("over", note(990, 0.05, "wood"), -31)
    save("card", whoosh(r(91), 0.16, 900, 5200, 0.3) + 0.25 * np.pad(note(784, 0.1, "wood"), (0, int(0.06 * dsp.RATE)))[: int(0.16 * dsp.RATE)], -27)
    save("opening", tune([(0, -2, 0.4, 0.5), (0.09, 2, 0.4, 0.5), (0.18, 5, 0.4, 0.5), (0.27, 10, 0.7, 0.7)], "bell", 0.5), -23, 0.2)
    save("notice", tune([(0, 7, 0.3, 0.7), (0.12, 12, 0.45, 0.7)], "bell", 0.4), -24, 0.15)
    save("lucky", tune([(0, 3, 0.2, 0.6), (0.07, 7, 0.2, 0.6), (0.14, 10, 0.2, 0.6), (0.21, 15, 0.6, 0.8)], "bell", 0.5), -23, 0.2)
    toss = np.zeros(int(1.9 * dsp.RATE))
    dsp.place(toss, struck(r(96), [(900, 0.3, 6), (2400, 0.4, 5)], 0.4, 7000, 0.1), 0, 0.7)  # the thumb nail
    dsp.place(toss, coin(r(97), 1.4), 0.01, 0.6)
    save("coin", dsp.in_room(toss, dsp.echo_of(0.5, r(98)), 0.08), -23, 0.2)
    # Short tunes of the banners
    for name, notes in (("four", [(0, 3, 0.14, 0.7), (0.14, 7, 0.14, 0.7), (0.28, 10, 0.7, 0.8), (0.28, 3, 0.7, 0.5)]),
                        ("six", [(0, 3, 0.12, 0.7), (0.12, 7, 0.12, 0.7), (0.24, 10, 0.12, 0.7), (0.36, 15, 0.95, 0.85), (0.36, 10, 0.95, 0.5), (0.36, 7, 0.95, 0.5)]),
                        ("wicket", [(0, 0, 0.16, 0.8), (0.17, 0, 0.16, 0.8), (0.34, -4, 1.0, 0.9), (0.34, -12, 1.0, 0.6), (0.34, -9, 1.0, 0.5)])):
        x = tune(notes, "brass", 0.8, 0.3)
        air = whoosh(r(100), 0.5, 300, 5000, 0.7)
        out = np.zeros(len(x) + int(0.3 * dsp.RATE))
        dsp.place(out, air / np.abs(air).max(), 0, 0.4)
        dsp.place(out, x / np.abs(x).max(), 0.3)
        save("popup_" + name, out, -25, 0.4)  # under the words that go with it
    save("wave", whoosh(r(101), 0.75, 180, 5200, 0.5), -24, 0.15)

    # Voices from the field
    save("howzat_1", called(["How zat!", "How is that!"], -1, 110, 5), -18, 0.2, "voices/")
    save("howzat_2", called(["How was that!", "How zat!"], 0, 111, 6), -18, 0.2, "voices/")
    save("howzat_3", called(["How zat!", "Ump hire!", "How is he!"], 1, 112, 8, 0.09), -17, 0.2, "voices/")
    save("catch_it", called(["Catch it!"], -4, 128, 1, 0, 0.08), -20, 0.15, "voices/")
    # Two batsmen, of whom one has the deeper voice; under the bat.
    for name, words, tones in (("yes_1", "Yes! One!", -3), ("yes_2", "Yes!", -9), ("two", "Two! Two!", -3), ("push", "Push! Push!", -9),
                               ("no_1", "No! Wait!", -3), ("no_2", "No!", -9)):
        save(name, called([words], tones, 160 - tones, 1, 0, 0.08), -26, 0.15, "voices/")
    save("wide", called(["Wide ball."], -8, 131, 1, 0, 0.1), -22, 0.15, "voices/")
    dance = crowd.Stand(4, 140)
    clapping = [crowd.clap(r(i)) for i in range(30)]
    for at in (0, 0.5, 1, 1.25, 1.5, 2, 2.5, 3, 3.25, 3.5):
        dance.add(clapping, np.clip(at + 0.05 + r(int(at * 100)).normal(0, 0.012, 60), 0, 3.9), 1)
    dance.add(crowd.bank(141, 20, ["ea", "e"], 350, 620, (0.3, 0.5)), [t + d for t in (1.75, 3.75) for d in np.linspace(0, 0.05, 20)], 0.7)
    save("cheerleaders", dance.crowd(crowd.CLAPS), -25, 0.3, "crowd/")
