"""Makes the commentator's lines, and speech for the players' calls. Festival turns the text into phonemes, and hts_engine speaks them with
a woman's voice that is lowered to a man's. The more exciting a line is, the more its pitch varies."""
import re
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy as np
from scipy import signal

import dsp

VOICE_FILE = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"
HERE = Path(__file__).resolve().parent
COMMENTATOR_STYLES = {  # pitch in half tones, frequency warping (lower values sound like a larger head), speed, and variation of the pitch
    ".": (-8.5, 0.48, 0.84, 1.7),
    "!": (-7.0, 0.48, 0.85, 2.0),
    "!!": (-4.5, 0.48, 0.86, 2.3),
}


def read_lines(file="lines.txt"):
    """Returns for each line its kind, text, the balls for which it can be used, whether it is for replays, and its style."""
    lines, kind, style = [], "", "."
    for line in (HERE / file).read_text().splitlines():
        if not line or line.startswith("#"):
            continue
        if heading := re.fullmatch(r"\[(\w+) ([.!]+)\]", line):
            kind, style = heading.groups()
            continue
        balls, text = re.fullmatch(r"(?:([\w,+]+): )?(.+)", line).groups()
        lines.append((kind, text, [] if balls in (None, "replay") else balls.split(","), balls == "replay", style))
    return lines


def synthesise(texts, styles):
    """Speaks each text in its style, and returns the sounds. styles: as in COMMENTATOR_STYLES"""
    with tempfile.TemporaryDirectory() as folder:
        folder = Path(folder)
        script = "(voice_cmu_us_slt_arctic_hts)\n"
        for i, text in enumerate(texts):
            script += f'(hts_dump_feats (utt.synth (Utterance Text "{text}")) hts_feats_list "{folder}/{i}.lab")\n'
        (folder / "all.scm").write_text(script)
        subprocess.run(["festival", "-b", str(folder / "all.scm")], check=True, capture_output=True)

        def speak(i):
            half_tones, warping, speed, melody = styles[i]
            subprocess.run(["hts_engine", "-m", VOICE_FILE, "-fm", str(half_tones), "-a", str(warping), "-r", str(speed), "-jf", str(melody),
                            "-ow", f"{folder}/{i}.wav", f"{folder}/{i}.lab"], check=True, capture_output=True)
            x, rate = dsp.read_wav(folder / f"{i}.wav")
            assert rate == dsp.RATE
            return x

        with ThreadPoolExecutor(4) as pool:
            return list(pool.map(speak, range(len(texts))))


def as_broadcast(x, rng):
    """Makes a voice sound like a broadcast: close to the microphone in a small room, and compressed so that a crowd does not cover it."""
    x = dsp.band_filter(dsp.trim_silence(x), 85, 12000)
    x = dsp.peak_filter(dsp.peak_filter(x, 250, -2), 3200, 2, 1.4)
    x = dsp.compress(x / np.abs(x).max(), -20, 3)
    x = dsp.add_reverb(x, dsp.impulse_response(0.18, rng, low=300, high=6000), 0.03)
    return dsp.fade_ends(dsp.set_loudness(dsp.trim_silence(x, -45), -17.5), 0.005, 0.04)


def make_commentary():
    lines = read_lines()
    sounds = synthesise([line[1] for line in lines], [COMMENTATOR_STYLES[line[4]] for line in lines])
    for old in (dsp.SOUNDS_FOLDER / "commentary").glob("*.ogg"):
        old.unlink()
    count = {}
    for (kind, *_), x in zip(lines, sounds):
        count[kind] = count.get(kind, 0) + 1
        dsp.save(f"commentary/{kind}_{count[kind]}", signal.resample_poly(as_broadcast(x, np.random.default_rng(1)), 3, 4), rate=dsp.RATE * 3 // 4, quality=1)
