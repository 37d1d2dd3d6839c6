"""Makes the sounds of bat, ball, stumps and fielders, the sounds of the menus, and the players' calls."""
import numpy as np

import crowd
import dsp
import speech


def ringing_hit(rng, modes, click=0.3, click_high=6000, seconds=0.25):
    """Returns the sound of a hit object that rings. modes: frequency, strength and half-life in milliseconds of each resonance"""
    t = dsp.sample_times(seconds)
    x = np.zeros(len(t))
    for hertz, strength, half_life in modes:
        hertz *= rng.normal(1, 0.01)
        x += strength * np.sin(2 * np.pi * hertz * t + rng.uniform(0, 0.6)) * dsp.decay(seconds, half_life / 1000)
    noise = dsp.band_filter(rng.standard_normal(len(t)), 900, click_high, order=1) * dsp.decay(seconds, 0.0012, attack=0.0002)
    return x + click * noise


def thud(rng, low, high, half_life, seconds=0.3, attack=0.001):
    x = dsp.band_filter(rng.standard_normal(int(seconds * dsp.RATE)), low, high, order=1)
    return x / np.abs(x).max() * dsp.decay(seconds, half_life, attack=attack)


def add_outdoor_reverb(x, rng, wet=0.1, seconds=0.7):
    """Adds the weak echo of an open ground: grass absorbs most of the sound, and only the stands reflect some."""
    x = np.concatenate([x, np.zeros(int(0.35 * dsp.RATE))])
    return dsp.add_reverb(x, dsp.impulse_response(seconds, rng, low=250, high=3500), wet)[: len(x)]


def bat_hit(rng, strength, pitch=1.0):
    """strength: from 0 for a soft defensive shot to 1 for a full swing that hits the middle of the bat"""
    modes = [(185, 0.5 + 0.3 * strength, 11), (430 * pitch, 0.9, 9 + 4 * strength), (690 * pitch, 0.6 + 0.3 * strength, 7 + 3 * strength),
             (1060 * pitch, 0.25 + 0.85 * strength, 5 + 2 * strength), (1480 * pitch, 0.08 + 0.85 * strength, 4.5),
             (1790 * pitch, 0.05 + 0.55 * strength, 3.6), (2600 * pitch, 0.25 * strength, 2)]
    x = ringing_hit(rng, modes, 0.25 + 0.9 * strength, 4000 + 4000 * strength)
    return add_outdoor_reverb(x, rng, 0.05 + 0.13 * strength, 0.5 + 0.6 * strength)


def stump_hit(rng, pitch=1.0, ring=1.0):
    return ringing_hit(rng, [(520 * pitch, 0.5, 10 * ring), (980 * pitch, 0.9, 14 * ring), (1740 * pitch, 0.6, 10 * ring),
                        (2650 * pitch, 0.4, 6 * ring), (3900 * pitch, 0.2, 4 * ring)], 0.5, 7000)


def broken_wicket(rng, further_hits=3, spread=0.25):
    """Returns the sound of a batsman who is bowled: the ball hits one stump, which hits the others, and the bails fall."""
    x = np.zeros(int(0.9 * dsp.RATE))
    dsp.mix_in(x, stump_hit(rng, 0.95) + 0.5 * thud(rng, 120, 700, 0.012, 0.25), 0)
    for _ in range(further_hits):
        dsp.mix_in(x, stump_hit(rng, rng.uniform(0.9, 1.5), 0.7), rng.uniform(0.03, spread), rng.uniform(0.2, 0.5))
    for at in (rng.uniform(0.25, 0.4), rng.uniform(0.4, 0.6)):  # the two bails land
        dsp.mix_in(x, stump_hit(rng, rng.uniform(1.6, 2), 0.4), at, 0.12)
    return add_outdoor_reverb(x, rng, 0.12, 0.8)


def whoosh(rng, seconds, low, high, peak=0.5):
    """Returns the sound of moving air: noise whose pitch and loudness rise and fall. peak: when it is loudest, from 0 to 1"""
    n = int(seconds * dsp.RATE)
    t = np.linspace(0, 1, n)
    noise = rng.standard_normal(n)
    out = np.zeros(n)
    centres = np.geomspace(low, high, 9)
    at = np.interp(t, [0, peak, 1], [0, 8, 2])
    for i, centre in enumerate(centres):
        out += dsp.band_filter(noise, centre * 0.75, centre * 1.35) * np.exp(-((at - i) ** 2) / 1.5)
    return out * np.sin(np.pi * t ** (np.log(0.5) / np.log(peak))) ** 2


def grass_slide(rng, seconds):
    x = dsp.band_filter(rng.standard_normal(int(seconds * dsp.RATE)), 350, 5200, order=1)
    roughness = np.interp(dsp.sample_times(seconds), np.linspace(0, seconds, int(seconds * 70)), rng.uniform(0.4, 1, int(seconds * 70)))
    return x * roughness * dsp.envelope([(0, 0), (0.03, 1), (seconds * 0.5, 0.5), (seconds, 0)], seconds)


def note(hertz, seconds, instrument="bell", attack=0.003):
    t = dsp.sample_times(seconds)
    if instrument == "bell":
        x = sum(a * np.sin(2 * np.pi * hertz * r * t) * 0.5 ** (t / h) for r, a, h in
                ((1, 1, 0.16), (2, 0.35, 0.09), (3.01, 0.16, 0.05), (5.4, 0.06, 0.02)))
    elif instrument == "wood":
        x = sum(a * np.sin(2 * np.pi * hertz * r * t) * 0.5 ** (t / h) for r, a, h in ((1, 1, 0.045), (3.93, 0.3, 0.012), (9.2, 0.08, 0.004)))
    else:  # brass: the louder the note, the stronger its overtones
        swell = dsp.envelope([(0, 0), (0.05, 1), (seconds * 0.7, 0.75), (seconds, 0)], seconds)
        x = sum(np.sin(2 * np.pi * hertz * k * t * (1 + 0.0008 * np.sin(2 * np.pi * 5.5 * t))) * swell**(0.6 + k * 0.22) / k**0.9
                for k in range(1, 13))
        return x * 0.5
    return x * np.minimum(1, t / attack) * np.clip((seconds - t) / 0.02, 0, 1)


def melody(notes, instrument="bell", tail=0.5, wet=0.18, seed=1):
    """notes: for each note the second when it begins, its half tones above A4, its length and its loudness"""
    x = np.zeros(int((max(at + duration for at, _, duration, _ in notes) + tail) * dsp.RATE))
    for at, half_tones, duration, strength in notes:
        dsp.mix_in(x, note(440 * 2 ** (half_tones / 12), duration, instrument), at, strength)
    return dsp.add_reverb(x, dsp.impulse_response(0.9, np.random.default_rng(seed), low=300, high=7000), wet)[: len(x)]


def coin(rng, seconds=1.2, spins=True):
    t = dsp.sample_times(seconds)
    x = sum(a * np.sin(2 * np.pi * f * rng.normal(1, 0.004) * t) * 0.5 ** (t / h) for f, a, h in
            ((3120, 0.5, 0.22), (4870, 0.8, 0.2), (6910, 0.7, 0.13), (9340, 0.4, 0.08), (11800, 0.2, 0.05)))
    if spins:  # a spinning coin shows its face and its edge in turn, which changes the loudness
        x = x * (0.55 + 0.45 * np.sin(2 * np.pi * 19 * t))
    return x * np.minimum(1, t / 0.0008)


def player_calls(texts, half_tones, seed, voices=1, spread=0.05, distance=0.12):
    """Returns the shouts of several players at once, as heard from the edge of the field. spread: how many seconds they are apart"""
    rng = np.random.default_rng(seed)
    styles = [(half_tones + rng.normal(0, 1.6), rng.uniform(0.47, 0.53), rng.uniform(0.86, 1.0), 2.0) for _ in range(voices)]
    parts = speech.synthesise([texts[i % len(texts)] for i in range(voices)], styles)
    x = np.zeros(max(len(p) for p in parts) + int(dsp.RATE * 0.6))
    for part in parts:
        part = dsp.trim_silence(part)
        part = dsp.peak_filter(dsp.peak_filter(dsp.band_filter(part, 250), 1300, 6, 1.5), 2800, 7, 1.5)
        dsp.mix_in(x, dsp.compress(part / np.abs(part).max(), -18, 5), abs(rng.normal(0, spread)))
    return add_outdoor_reverb(x, rng, distance, 0.9)


def make():
    def save_sound(name, x, lufs, end=0.03, folder="effects/", begin=0.0005):
        x = dsp.trim_silence(x, -60)
        dsp.save(folder + name, dsp.fade_ends(dsp.set_loudness(x, lufs), begin, min(end, len(x) / dsp.RATE / 3)), quality=3)

    def save_hit(name, x, peak, end=0.03):  # a hit is too short to measure its loudness, so this sets its peak; a limiter would dull its attack
        x = np.concatenate([np.zeros(int(0.003 * dsp.RATE)), x * peak / np.abs(x).max()])
        dsp.save("effects/" + name, dsp.fade_ends(dsp.trim_silence(x, -60), 0, end), quality=4)

    def seeded(seed):
        return np.random.default_rng(seed)

    # Bat, ball and wood
    for seed, (name, strength, pitch, peak) in enumerate((
            ("bat_soft", 0.1, 0.94, 0.4), ("bat_firm_1", 0.35, 0.97, 0.58), ("bat_firm_2", 0.45, 1.05, 0.62), ("bat_good_1", 0.62, 0.95, 0.7),
            ("bat_good_2", 0.72, 1.04, 0.74), ("bat_perfect_1", 0.92, 0.98, 0.84), ("bat_perfect_2", 1, 1.09, 0.84))):
        save_hit(name, bat_hit(seeded(150 + seed), strength, pitch), peak)
    save_hit("bat_edge", add_outdoor_reverb(ringing_hit(seeded(2), [(1900, 0.5, 3), (2750, 0.8, 3), (3900, 0.6, 2), (900, 0.2, 4)], 0.7, 9000, 0.12), seeded(2), 0.06), 0.36)
    save_hit("bat_slow", add_outdoor_reverb(bat_hit(seeded(5), 0.9, 0.6), seeded(5), 0.5, 2.2), 0.8, 0.4)
    tap = np.zeros(int(0.5 * dsp.RATE))
    for at, gain in ((0, 0.8), (0.17, 1)):
        dsp.mix_in(tap, ringing_hit(seeded(9), [(210, 1, 12), (480, 0.5, 8), (900, 0.15, 5)], 0.15, 3000) + 0.6 * thud(seeded(9), 80, 500, 0.01, 0.25), at, gain)
    save_hit("bat_taps", add_outdoor_reverb(tap, seeded(9), 0.05), 0.22)
    for i, further_hits, spread in ((1, 2, 0.2), (2, 4, 0.25), (3, 5, 0.2)):
        save_hit(f"bowled_{i}", broken_wicket(seeded(20 + i), further_hits, spread), 0.8, 0.1)
    save_hit("stump_hit", add_outdoor_reverb(stump_hit(seeded(31)) + 0.5 * thud(seeded(31), 120, 700, 0.012, 0.25), seeded(31), 0.12), 0.7)
    for name, low, high, half_life, peak in (("pitch_slow", 90, 520, 0.014, 0.24), ("pitch_medium", 100, 750, 0.013, 0.3), ("pitch_fast", 110, 1100, 0.011, 0.36)):
        save_hit(name, add_outdoor_reverb(thud(seeded(40), low, high, half_life) + 0.12 * thud(seeded(41), 1500, 5000, 0.006), seeded(42), 0.05), peak)
    for name, low, high, half_life, peak in (("foot_slow", 45, 210, 0.03, 0.2), ("foot_medium", 45, 240, 0.028, 0.25), ("foot_fast", 45, 270, 0.026, 0.3)):
        # Heel and toe touch the ground one after the other, and the spikes tear the grass.
        step = np.pad(thud(seeded(43), low, high, half_life, attack=0.004), (0, int(0.1 * dsp.RATE)))
        dsp.mix_in(step, 0.6 * thud(seeded(44), low, high, half_life, 0.2, 0.004), 0.045)
        dsp.mix_in(step, grass_slide(seeded(45), 0.12), 0.01, 0.07)
        save_hit(name, step, peak)
    save_hit("pads", add_outdoor_reverb(thud(seeded(50), 110, 620, 0.018) + 0.35 * thud(seeded(51), 700, 2300, 0.006), seeded(52), 0.08), 0.5)
    save_hit("shoe", add_outdoor_reverb(thud(seeded(53), 200, 1100, 0.009) + 0.3 * thud(seeded(54), 1200, 3500, 0.004), seeded(55), 0.06), 0.4)
    save_hit("body", add_outdoor_reverb(thud(seeded(56), 90, 420, 0.022), seeded(57), 0.07), 0.45)
    save_hit("catch", add_outdoor_reverb(thud(seeded(60), 320, 1500, 0.008) + 0.9 * thud(seeded(61), 110, 420, 0.015), seeded(62), 0.08), 0.45)
    save_hit("gloves", add_outdoor_reverb(0.8 * thud(seeded(63), 250, 950, 0.012) + thud(seeded(64), 90, 320, 0.02) + 0.15 * thud(seeded(65), 1500, 4000, 0.003), seeded(66), 0.09), 0.55)
    save_sound("slide_2", add_outdoor_reverb(grass_slide(seeded(71), 0.9), seeded(71), 0.04), -27, 0.1)
    dive = np.zeros(int(0.9 * dsp.RATE))
    dsp.mix_in(dive, thud(seeded(72), 60, 350, 0.03), 0)
    dsp.mix_in(dive, grass_slide(seeded(73), 0.6), 0.03, 0.35)
    save_sound("dive", add_outdoor_reverb(dive, seeded(74), 0.05), -22, 0.1)

    # Menus
    save_sound("button", 0.8 * note(660, 0.1, "wood") + 0.25 * note(1320, 0.1, "wood"), -25)
    back = np.zeros(int(0.2 * dsp.RATE))
    for at, hertz in ((0, 587), (0.055, 440)):
        dsp.mix_in(back, note(hertz, 0.13, "wood"), at)
    save_sound("back", back, -25)
    save_sound("over", note(990, 0.05, "wood"), -31)
    save_sound("card", whoosh(seeded(91), 0.16, 900, 5200, 0.3) + 0.25 * np.pad(note(784, 0.1, "wood"), (0, int(0.06 * dsp.RATE)))[: int(0.16 * dsp.RATE)], -27)
    save_sound("opening", melody([(0, -2, 0.4, 0.5), (0.09, 2, 0.4, 0.5), (0.18, 5, 0.4, 0.5), (0.27, 10, 0.7, 0.7)], "bell", 0.5), -23, 0.2)
    save_sound("notice", melody([(0, 7, 0.3, 0.7), (0.12, 12, 0.45, 0.7)], "bell", 0.4), -24, 0.15)
    save_sound("lucky", melody([(0, 3, 0.2, 0.6), (0.07, 7, 0.2, 0.6), (0.14, 10, 0.2, 0.6), (0.21, 15, 0.6, 0.8)], "bell", 0.5), -23, 0.2)
    toss = np.zeros(int(1.9 * dsp.RATE))
    dsp.mix_in(toss, ringing_hit(seeded(96), [(900, 0.3, 6), (2400, 0.4, 5)], 0.4, 7000, 0.1), 0, 0.7)  # the thumb flicks the coin
    dsp.mix_in(toss, coin(seeded(97), 1.4), 0.01, 0.6)
    save_sound("coin", dsp.add_reverb(toss, dsp.impulse_response(0.5, seeded(98)), 0.08), -23, 0.2)
    # Short tunes of the banners
    for name, notes in (("four", [(0, 3, 0.14, 0.7), (0.14, 7, 0.14, 0.7), (0.28, 10, 0.7, 0.8), (0.28, 3, 0.7, 0.5)]),
                        ("six", [(0, 3, 0.12, 0.7), (0.12, 7, 0.12, 0.7), (0.24, 10, 0.12, 0.7), (0.36, 15, 0.95, 0.85), (0.36, 10, 0.95, 0.5), (0.36, 7, 0.95, 0.5)]),
                        ("wicket", [(0, 0, 0.16, 0.8), (0.17, 0, 0.16, 0.8), (0.34, -4, 1.0, 0.9), (0.34, -12, 1.0, 0.6), (0.34, -9, 1.0, 0.5)])):
        x = melody(notes, "brass", 0.8, 0.3)
        air = whoosh(seeded(100), 0.5, 300, 5000, 0.7)
        out = np.zeros(len(x) + int(0.3 * dsp.RATE))
        dsp.mix_in(out, air / np.abs(air).max(), 0, 0.4)
        dsp.mix_in(out, x / np.abs(x).max(), 0.3)
        save_sound("popup_" + name, out, -25, 0.4)  # quiet, because the commentator speaks at the same time
    save_sound("wave", whoosh(seeded(101), 0.75, 180, 5200, 0.5), -24, 0.15)

    # Voices from the field
    save_sound("howzat_1", player_calls(["How zat!", "How is that!"], -1, 110, 5), -18, 0.2, "voices/")
    save_sound("howzat_2", player_calls(["How was that!", "How zat!"], 0, 111, 6), -18, 0.2, "voices/")
    save_sound("howzat_3", player_calls(["How zat!", "Ump hire!", "How is he!"], 1, 112, 8, 0.09), -17, 0.2, "voices/")
    save_sound("catch_it", player_calls(["Catch it!"], -4, 128, 1, 0, 0.08), -20, 0.15, "voices/")
    # Calls of the two batsmen, one of whom has a deeper voice. They are quieter than the bat.
    for name, words, half_tones in (("yes_1", "Yes! One!", -3), ("yes_2", "Yes!", -9), ("two", "Two! Two!", -3), ("push", "Push! Push!", -9),
                               ("no_1", "No! Wait!", -3), ("no_2", "No!", -9)):
        save_sound(name, player_calls([words], half_tones, 160 - half_tones, 1, 0, 0.08), -26, 0.15, "voices/")
    save_sound("wide", player_calls(["Wide ball."], -8, 131, 1, 0, 0.1), -22, 0.15, "voices/")
    dance = crowd.CrowdMix(4, 140)
    clapping = [crowd.clap(seeded(i)) for i in range(30)]
    for at in (0, 0.5, 1, 1.25, 1.5, 2, 2.5, 3, 3.25, 3.5):
        dance.add(clapping, np.clip(at + 0.05 + seeded(int(at * 100)).normal(0, 0.012, 60), 0, 3.9), 1)
    dance.add(crowd.make_shouts(141, 20, ["ea", "e"], 350, 620, (0.3, 0.5)), [t + d for t in (1.75, 3.75) for d in np.linspace(0, 0.05, 20)], 0.7)
    save_sound("cheerleaders", dance.render(crowd.CLAP_SPECTRUM), -25, 0.3, "crowd/")
