"""Digital signal processing for the other scripts here: filters, envelopes, reverb, loudness and sound files. A sound is an array of
samples from -1 to 1; stereo sounds have two columns."""
import subprocess
import tempfile
import wave
from pathlib import Path

import numpy as np
from scipy import signal
from scipy.ndimage import minimum_filter1d

RATE = 32000  # samples per second of all sounds except music
SOUNDS_FOLDER = Path(__file__).resolve().parents[2] / "assets" / "sounds"
MAX_PEAK = 0.84  # below 1, because the compression of the files can raise peaks


def sample_times(seconds, rate=RATE):
    return np.arange(int(seconds * rate)) / rate


def db_to_gain(db):
    return 10 ** (db / 20)


def band_filter(x, low=None, high=None, rate=RATE, order=2):
    """A Butterworth filter that keeps the frequencies between low and high. None means no limit on that side."""
    if low and high:
        sos = signal.butter(order, [low, high], "bandpass", fs=rate, output="sos")
    else:
        sos = signal.butter(order, low or high, "highpass" if low else "lowpass", fs=rate, output="sos")
    return signal.sosfilt(sos, x, axis=0)


def peak_filter(x, hertz, db, width=1.0, rate=RATE):
    """Raises or lowers the frequencies around one, as an equaliser does. width: in octaves"""
    a, w = 10 ** (db / 40), 2 * np.pi * hertz / rate
    alpha = np.sin(w) * np.sinh(np.log(2) / 2 * width * w / np.sin(w))
    b = [1 + alpha * a, -2 * np.cos(w), 1 - alpha * a]
    c = [1 + alpha / a, -2 * np.cos(w), 1 - alpha / a]
    return signal.lfilter(b, c, x, axis=0)


def decay(seconds, half_life, rate=RATE, attack=0.0005):
    """Returns an envelope that halves in each half-life."""
    t = sample_times(seconds, rate)
    return 0.5 ** (t / half_life) * np.minimum(1, t / attack)


def envelope(points, seconds, rate=RATE):
    """Returns a curve through points of (second, value), with straight lines between them."""
    seconds_at, values = zip(*points)
    return np.interp(sample_times(seconds, rate), seconds_at, values)


def mix_in(target, x, second, gain=1.0, rate=RATE, is_loop=False):
    """Adds sound x to the target, from the given second on. What is longer than the target is cut off, or continues at the beginning of a loop."""
    at = int(second * rate)
    if is_loop:
        while len(x):
            at %= len(target)
            n = min(len(x), len(target) - at)
            target[at : at + n] += gain * x[:n]
            x, at = x[n:], at + n
    else:
        n = max(0, min(len(x), len(target) - at))
        target[at : at + n] += gain * x[:n]


def impulse_response(seconds, rng, rate=RATE, low=200, high=5000, columns=1):
    """Returns the impulse response of a room. seconds: its reverberation time, in which the sound falls by 60 dB"""
    t = sample_times(seconds, rate)
    noise = rng.standard_normal((len(t), columns)) * (10 ** (-3 * t / seconds))[:, None]
    response = band_filter(noise, low, high, rate, 1)
    response /= np.sqrt((response**2).sum(0))
    return response if columns > 1 else response[:, 0]


def add_reverb(x, response, wet, is_loop=False):
    """Adds the reverb of a room. In a loop the reverb of the end continues at the beginning."""
    if response.ndim > 1 and x.ndim == 1:
        x = np.column_stack([x] * response.shape[1])
    count = len(x) if is_loop else len(x) + len(response) - 1
    reverb = signal.fftconvolve(x, response, axes=0) if not is_loop else np.fft.irfft(
        np.fft.rfft(x, count, axis=0) * np.fft.rfft(response, count, axis=0), count, axis=0)
    out = reverb * wet
    out[: len(x)] += x
    return out


def compress(x, threshold_db, ratio, rate=RATE, attack=0.005, release=0.12):
    magnitude = np.abs(x) if x.ndim == 1 else np.abs(x).max(1)
    step = 32  # computes the gain only for every 32nd sample, because it changes slowly
    blocks = magnitude[: len(magnitude) // step * step].reshape(-1, step).max(1)
    attack_factor, release_factor = np.exp(-step / rate / attack), np.exp(-step / rate / release)
    smoothed, current = np.empty(len(blocks)), 0.0
    for i, block in enumerate(blocks):
        factor = attack_factor if block > current else release_factor
        current = factor * current + (1 - factor) * block
        smoothed[i] = current
    excess_db = np.maximum(0, 20 * np.log10(smoothed + 1e-9) - threshold_db)
    gain = db_to_gain(-excess_db * (1 - 1 / ratio))
    gain = np.interp(np.arange(len(x)), np.arange(len(blocks)) * step + step / 2, gain)
    return x * (gain if x.ndim == 1 else gain[:, None])


def limit(x, peak=MAX_PEAK, rate=RATE):
    """Keeps all samples below the peak. Lowers the volume for some milliseconds around each loud one, because clipping would distort."""
    magnitude = np.abs(x) if x.ndim == 1 else np.abs(x).max(1)
    margin = int(0.004 * rate)
    needed_gain = np.minimum(1, peak / np.maximum(magnitude, 1e-9))
    needed_gain = minimum_filter1d(needed_gain, 2 * margin + 1, mode="nearest")
    window = np.hanning(2 * margin + 1)
    gain = np.convolve(np.pad(needed_gain, margin, mode="edge"), window / window.sum(), "valid")
    out = x * (gain if x.ndim == 1 else gain[:, None])
    return np.clip(out, -peak, peak)


def loudness(x, rate=RATE):
    """Returns the loudness in LUFS, measured as in ITU-R BS.1770, which leaves out silent parts."""
    x = x[:, None] if x.ndim == 1 else x
    w0, g, q = 1681.974 / rate, 10 ** (3.99984 / 20), 0.7071752
    k = np.tan(np.pi * w0)
    vh, vb = g, g**0.4996667741545416
    a0 = 1 + k / q + k * k
    x = signal.lfilter([(vh + vb * k / q + k * k) / a0, 2 * (k * k - vh) / a0, (vh - vb * k / q + k * k) / a0],
                       [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0], x, axis=0)
    k, q = np.tan(np.pi * 38.13547 / rate), 0.5003270
    a0 = 1 + k / q + k * k
    x = signal.lfilter([1, -2, 1], [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0], x, axis=0)
    size = min(len(x), int(0.4 * rate))
    hop = max(1, size // 4)
    power = np.array([(x[i : i + size] ** 2).mean(0).sum() for i in range(0, len(x) - size + 1, hop)])
    power = power[power > 10 ** ((-70 + 0.691) / 10)]
    if not len(power):
        return -99.0
    power = power[power > power.mean() / 10]
    return -0.691 + 10 * np.log10(power.mean())


def set_loudness(x, lufs, rate=RATE, peak=MAX_PEAK):
    for _ in range(3):  # several times, because the limiter lowers the loudness a little
        x = limit(x * db_to_gain(lufs - loudness(x, rate)), peak, rate)
    return x


def fade_ends(x, begin=0.002, end=0.02, rate=RATE):
    x = x.copy()
    for n, part, direction in ((int(begin * rate), slice(0, int(begin * rate)), 1), (int(end * rate), slice(len(x) - int(end * rate), None), -1)):
        if n:
            curve = (0.5 - 0.5 * np.cos(np.linspace(0, np.pi, n)))[::direction]
            x[part] *= curve if x.ndim == 1 else curve[:, None]
    return x


def trim_silence(x, db=-55, rate=RATE):
    """Removes the silence at the beginning and end. db: what is quieter counts as silence"""
    audible = np.flatnonzero(np.abs(x if x.ndim == 1 else x.max(1)) > db_to_gain(db) * np.abs(x).max())
    return x[max(0, audible[0] - int(0.01 * rate)) : audible[-1] + int(0.05 * rate)]


def write_wav(file, x, rate):
    with wave.open(str(file), "wb") as out:
        out.setnchannels(1 if x.ndim == 1 else x.shape[1])
        out.setsampwidth(2)
        out.setframerate(rate)
        out.writeframes(np.round(np.clip(x, -1, 1) * 32767).astype("<i2").tobytes())


def read_wav(file):
    with wave.open(str(file)) as wav:
        return np.frombuffer(wav.readframes(wav.getnframes()), "<i2") / 32768, wav.getframerate()


def save(name, x, rate=RATE, quality=3):
    file = SOUNDS_FOLDER / (name + ".ogg")
    file.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as wav:
        while True:
            write_wav(wav.name, x, rate)
            # The serial number is fixed, so that the same sound gives the same file.
            subprocess.run(["oggenc", "-Q", "-q", str(quality), "--serial", "1", "-o", str(file), wav.name], check=True)
            subprocess.run(["oggdec", "-Q", "-o", wav.name, str(file)], check=True)
            if np.abs(read_wav(wav.name)[0]).max() < 0.97:
                break
            x = x * 0.95  # the compression of the file can raise peaks
