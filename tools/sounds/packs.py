"""Makes the packs of the other commentators. Each pack has sound clips and a catalogue file that lists them, and the game loads it when the
player chooses that commentator. The clips have half the usual sample rate, which is enough for a voice."""
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path
from typing import Callable, NamedTuple

import numpy as np
from scipy import signal

import catalogue
import dsp
import speech

HERE = Path(__file__).resolve().parent
ASSETS = HERE.parents[1] / "assets"
# Festival's Hindi voice would speak in monotone. So this raises the pitch at the beginning of each word, and lowers it towards the end of a
# sentence.
HINDI_SCRIPT = """(voice_hindi_NSK_diphone)
(define (melody utt syl)
  (set! from (item.feat syl 'syllable_start)) (set! till (item.feat syl 'syllable_end))
  (set! before (item.feat syl 'syl_in)) (set! after (item.feat syl 'syl_out))
  (set! base (- 150 (/ (* 50 before) (+ 1 before after))))
  (set! peak (* base (if (member_string (item.feat syl 'position_type) '(initial single)) %g 1)))
  (list (list from base) (list (+ from (* 0.4 (- till from))) peak) (list till (* 0.95 base))))
(set! int_general_params (list (list 'targ_func melody)))
(Parameter.set 'Int_Method Intonation_Default) (Parameter.set 'Int_Target_Method Int_Targets_General)
"""
# Length of the words, pitch, and how far the pitch rises at the beginning of each word.
STYLES = {".": (1.0, 1.0, 1.2), "!": (0.97, 1.06, 1.3), "!!": (0.95, 1.13, 1.4)}


def speak_english(text, stretch, _, file):
    subprocess.run(["flite", "-voice", "awb", "--setf", f"duration_stretch={stretch}", "-t", text, "-o", str(file)], check=True)


def speak_hindi(text, stretch, melody, file):
    script = HINDI_SCRIPT % melody + f'(Parameter.set \'Duration_Stretch {stretch}) (utt.save.wave (utt.synth (Utterance Text "{text}")) "{file}")'
    with tempfile.NamedTemporaryFile("w", suffix=".scm") as scheme:
        scheme.write(script)
        scheme.flush()
        subprocess.run(["festival", "-b", scheme.name], check=True, capture_output=True)


class Pack(NamedTuple):
    catalogue_name: str
    lines_file: str
    clips_folder: str
    language: str  # a value of CCommentator.m_LanguageType
    speak: Callable
    pitch: float


PACKS = (Pack("EZRO_English_Default_Eng_Hindi", "lines_ezro.txt", "ezro", "EZRO_English", speak_english, 1.13),
         Pack("Commentary_Varek_Moltz_Hindi", "lines_hindi.txt", "hindi", "Varek_Moltz_Hindi", speak_hindi, 0.86))


def name_clips(pack):
    """Returns pairs of a clip's name and its line."""
    count = {}
    for line in speech.read_lines(pack.lines_file):
        count[line[0]] = count.get(line[0], 0) + 1
        yield f"commentary/{pack.clips_folder}/{line[0]}_{count[line[0]]}", line


def save_clips(pack):
    def save_clip(entry):
        name, (_, text, _, _, style) = entry
        stretch, pitch, melody = STYLES[style]
        pitch *= pack.pitch
        with tempfile.TemporaryDirectory() as folder:
            file = Path(folder) / "line.wav"
            pack.speak(text, stretch * pitch, melody, file)
            x, rate = dsp.read_wav(file)
        x = signal.resample(x, int(len(x) * dsp.RATE / rate / pitch))
        x = dsp.compress(speech.as_broadcast(x, np.random.default_rng(1)), -22, 4)
        x = dsp.set_loudness(x, -18, peak=0.7)  # the stronger compression of these files raises peaks more
        x = np.pad(dsp.fade_ends(x, 0.01, 0.05), 600)
        x = signal.resample_poly(x, 1, 2)
        dsp.save(name, x * min(1, 0.72 / np.abs(x).max()), rate=dsp.RATE // 2, quality=2)

    for old in (dsp.SOUNDS_FOLDER / "commentary" / pack.clips_folder).glob("*.ogg"):
        old.unlink()
    with ThreadPoolExecutor(4) as pool:
        list(pool.map(save_clip, name_clips(pack)))


def write_catalogue(pack):
    lines, replays = {}, {}
    for clip, (kind, _, balls, is_replay, _) in name_clips(pack):
        if kind == "demo":
            continue
        if is_replay:
            replays.setdefault(kind, []).append(clip)
        else:
            lines.setdefault(kind, []).extend((clip, one) for one in balls or [""])
    out = ["<!-- Written by tools/sounds/make. -->", f'<Object Name="{pack.catalogue_name}">', f'  <CCommentator m_LanguageType="{pack.language}">', "    <m_Commentries>"]
    for kind, entries in lines.items():
        out.append(f'      <Item m_Type="{kind}"> <m_Commentries> ' + " ".join(f"<Item>{kind}/{i + 1}</Item>" for i in range(len(entries))) + " </m_Commentries> </Item>")
    out += ["    </m_Commentries>", "  </CCommentator>"]
    for kind, entries in lines.items():
        out.append(f'  <Object Name="{kind}">')
        unused_replays = iter(replays.get(kind, []))
        for i, (clip, balls) in enumerate(entries):
            attributes = catalogue.condition_attributes(balls) if balls else f' m_ReplayClip="{replay}"' if (replay := next(unused_replays, None)) else ""
            out.append(f'    <Object Name="{i + 1}"> <CCommentary m_clip="{clip}"{attributes}/> </Object>')
        out.append("  </Object>")
    (ASSETS / "catalogue" / f"{pack.catalogue_name}.xml").write_text("\n".join([*out, "</Object>", ""]))


def make():
    for pack in PACKS:
        save_clips(pack)
        write_catalogue(pack)
