"""What all makers of sounds share: filters, envelopes, rooms, loudness and files. A sound is an array of floats, 1 is full scale;
stereo has two columns."""
import subprocess
import tempfile
import wave
from pathlib import Path

import numpy as np
from scipy import signal
from scipy.ndimage import minimum_filter1d

RATE = 32000  # of everything but music
OUT = Path(__file__).resolve().parents[2] / "assets" / "sounds"
PEAK = 0.84  # leaves room for what the compression of the files adds


def time(seconds, rate=RATE):
    return np.arange(int(seconds * rate)) / rate


def level(db):
    return 10 ** (db / 20)


def band(x, low=None, high=None, rate=RATE, order=2):
    """Butterworth; without a limit the filter is open on that side."""
    if low and high:
        sos = signal.butter(order, [low, high], "bandpass", fs=rate, output="sos")
    else:
        sos = signal.butter(order, low or high, "highpass" if low else "lowpass", fs=rate, output="sos")
    return signal.sosfilt(sos, x, axis=0)


def bell(x, hertz, db, width=1.0, rate=RATE):
    """Raises or lowers what lies around a frequency."""
    a, w = 10 ** (db / 40), 2 * np.pi * hertz / rate
    alpha = np.sin(w) * np.sinh(np.log(2) / 2 * width * w / np.sin(w))
    b = [1 + alpha * a, -2 * np.cos(w), 1 - alpha * a]
    c = [1 + alpha / a, -2 * np.cos(w), 1 - alpha / a]
    return signal.lfilter(b, c, x, axis=0)


def decay(seconds, half, rate=RATE, attack=0.0005):
    """Falls to half in the given time."""
    t = time(seconds, rate)
    return 0.5 ** (t / half) * np.minimum(1, t / attack)


def shape(points, seconds, rate=RATE):
    """A curve through (second, value) pairs."""
    at, values = zip(*points)
    return np.interp(time(seconds, rate), at, values)


def place(into, x, second, gain=1.0, rate=RATE, wraps=False):
    """Adds a sound at a time; what goes over the end is lost, or comes in at the beginning of a loop."""
    at = int(second * rate)
    if wraps:
        while len(x):
            at %= len(into)
            n = min(len(x), len(into) - at)
            into[at : at + n] += gain * x[:n]
            x, at = x[n:], at + n
    else:
        n = max(0, min(len(x), len(into) - at))
        into[at : at + n] += gain * x[:n]


def echo_of(seconds, rng, rate=RATE, low=200, high=5000, columns=1):
    """The answer of a room that falls by 60 dB in the given time."""
    t = time(seconds, rate)
    noise = rng.standard_normal((len(t), columns)) * (10 ** (-3 * t / seconds))[:, None]
    answer = band(noise, low, high, rate, 1)
    answer /= np.sqrt((answer**2).sum(0))
    return answer if columns > 1 else answer[:, 0]


def in_room(x, answer, wet, wraps=False):
    """With a room's answer. In a loop the echoes of its end lie over its beginning."""
    if answer.ndim > 1 and x.ndim == 1:
        x = np.column_stack([x] * answer.shape[1])
    size = len(x) if wraps else len(x) + len(answer) - 1
    far = signal.fftconvolve(x, answer, axes=0) if not wraps else np.fft.irfft(
        np.fft.rfft(x, size, axis=0) * np.fft.rfft(answer, size, axis=0), size, axis=0)
    out = far * wet
    out[: len(x)] += x
    return out


def compressed(x, threshold_db, ratio, rate=RATE, attack=0.005, release=0.12):
    loud = np.abs(x) if x.ndim == 1 else np.abs(x).max(1)
    step = 32  # the envelope moves slowly enough for this
    blocks = loud[: len(loud) // step * step].reshape(-1, step).max(1)
    rise, fall = np.exp(-step / rate / attack), np.exp(-step / rate / release)
    envelope, now = np.empty(len(blocks)), 0.0
    for i, block in enumerate(blocks):
        k = rise if block > now else fall
        now = k * now + (1 - k) * block
        envelope[i] = now
    over = np.maximum(0, 20 * np.log10(envelope + 1e-9) - threshold_db)
    gain = level(-over * (1 - 1 / ratio))
    gain = np.interp(np.arange(len(x)), np.arange(len(blocks)) * step + step / 2, gain)
    return x * (gain if x.ndim == 1 else gain[:, None])


def limited(x, peak=PEAK, rate=RATE):
    """Never above the peak, by turning down around it rather than by cutting."""
    loud = np.abs(x) if x.ndim == 1 else np.abs(x).max(1)
    reach = int(0.004 * rate)
    need = np.minimum(1, peak / np.maximum(loud, 1e-9))
    need = minimum_filter1d(need, 2 * reach + 1, mode="nearest")
    window = np.hanning(2 * reach + 1)
    gain = np.convolve(np.pad(need, reach, mode="edge"), window / window.sum(), "valid")
    out = x * (gain if x.ndim == 1 else gain[:, None])
    return np.clip(out, -peak, peak)


def loudness(x, rate=RATE):
    """In LUFS, as broadcasters measure it (BS.1770), of the parts that are heard."""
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


def as_loud(x, lufs, rate=RATE, peak=PEAK):
    for _ in range(3):  # the limiter takes a little away
        x = limited(x * level(lufs - loudness(x, rate)), peak, rate)
    return x


def soft_ends(x, begin=0.002, end=0.02, rate=RATE):
    x = x.copy()
    for n, part, ramp in ((int(begin * rate), slice(0, int(begin * rate)), 1), (int(end * rate), slice(len(x) - int(end * rate), None), -1)):
        if n:
            curve = (0.5 - 0.5 * np.cos(np.linspace(0, np.pi, n)))[::ramp]
            x[part] *= curve if x.ndim == 1 else curve[:, None]
    return x


def trimmed(x, db=-55, rate=RATE):
    """Without the silence before and after."""
    heard = np.flatnonzero(np.abs(x if x.ndim == 1 else x.max(1)) > level(db) * np.abs(x).max())
    return x[max(0, heard[0] - int(0.01 * rate)) : heard[-1] + int(0.05 * rate)]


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
    file = OUT / (name + ".ogg")
    file.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as wav:
        while True:
            write_wav(wav.name, x, rate)
            # The serial number is fixed, so that the same sound gives the same file.
            subprocess.run(["oggenc", "-Q", "-q", str(quality), "--serial", "1", "-o", str(file), wav.name], check=True)
            subprocess.run(["oggdec", "-Q", "-o", wav.name, str(file)], check=True)
            if np.abs(read_wav(wav.name)[0]).max() < 0.97:
                break
            x = x * 0.95  # what is left out on the way can make a peak higher
