"""The commentator's lines, and players who call. Festival reads the text, its statistical voice speaks it: deeper, as a man, and
with more melody the more there is to shout about."""
import re
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy as np
from scipy import signal

import dsp

VOICE = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"
HERE = Path(__file__).resolve().parent
COMMENTATOR = {  # half tones, size of the head, pace, melody
    ".": (-8.5, 0.48, 0.84, 1.7),
    "!": (-7.0, 0.48, 0.85, 2.0),
    "!!": (-4.5, 0.48, 0.86, 2.3),
}


def read_lines(file="lines.txt"):
    """Kind, text, the balls it is for, whether it is for replays, and how it is said."""
    lines, kind, manner = [], "", "."
    for line in (HERE / file).read_text().splitlines():
        if not line or line.startswith("#"):
            continue
        if head := re.fullmatch(r"\[(\w+) ([.!]+)\]", line):
            kind, manner = head.groups()
            continue
        only, text = re.fullmatch(r"(?:([\w,+]+): )?(.+)", line).groups()
        lines.append((kind, text, [] if only in (None, "replay") else only.split(","), only == "replay", manner))
    return lines


def spoken(texts, manners):
    """Each text in its manner, as arrays."""
    with tempfile.TemporaryDirectory() as folder:
        folder = Path(folder)
        script = "(voice_cmu_us_slt_arctic_hts)\n"
        for i, text in enumerate(texts):
            script += f'(hts_dump_feats (utt.synth (Utterance Text "{text}")) hts_feats_list "{folder}/{i}.lab")\n'
        (folder / "all.scm").write_text(script)
        subprocess.run(["festival", "-b", str(folder / "all.scm")], check=True, capture_output=True)

        def speak(i):
            tones, head, pace, melody = manners[i]
            subprocess.run(["hts_engine", "-m", VOICE, "-fm", str(tones), "-a", str(head), "-r", str(pace), "-jf", str(melody),
                            "-ow", f"{folder}/{i}.wav", f"{folder}/{i}.lab"], check=True, capture_output=True)
            x, rate = dsp.read_wav(folder / f"{i}.wav")
            assert rate == dsp.RATE
            return x

        with ThreadPoolExecutor(4) as pool:
            return list(pool.map(speak, range(len(texts))))


def at_microphone(x, rng):
    """A small room, close to the microphone, and even enough to be understood over a crowd."""
    x = dsp.band(dsp.trimmed(x), 85, 12000)
    x = dsp.bell(dsp.bell(x, 250, -2), 3200, 2, 1.4)
    x = dsp.compressed(x / np.abs(x).max(), -20, 3)
    x = dsp.in_room(x, dsp.echo_of(0.18, rng, low=300, high=6000), 0.03)
    return dsp.soft_ends(dsp.as_loud(dsp.trimmed(x, -45), -17.5), 0.005, 0.04)


def commentary():
    lines = read_lines()
    sounds = spoken([line[1] for line in lines], [COMMENTATOR[line[4]] for line in lines])
    for old in (dsp.OUT / "commentary").glob("*.ogg"):
        old.unlink()
    count = {}
    for (kind, *_), x in zip(lines, sounds):
        count[kind] = count.get(kind, 0) + 1
        dsp.save(f"commentary/{kind}_{count[kind]}", signal.resample_poly(at_microphone(x, np.random.default_rng(1)), 3, 4), rate=dsp.RATE * 3 // 4, quality=1)
