"""What stand-in sounds are put together from. A sound is an array of samples; time is in seconds, pitch in hertz."""
import ctypes

import numpy as np

# Arrays come and go by the thousand: kept memory need not be cleared each time, which took most of the time.
TRIM_THRESHOLD, MMAP_THRESHOLD = -1, -3
for threshold in (TRIM_THRESHOLD, MMAP_THRESHOLD):
    ctypes.CDLL(None).mallopt(threshold, 1 << 30)

RATE = 44100
NOTES = dict(zip("C D E F G A B".split(), (0, 2, 4, 5, 7, 9, 11)))

# Overtones as (times the pitch, loudness, how quickly it fades)
STRING = [(k, k ** -1.6, 1.6 + 0.9 * k) for k in range(1, 9)]
BELL = [(0.5, 0.4, 1.2), (1, 1, 2), (2, 0.5, 3), (2.76, 0.25, 5), (5.4, 0.1, 9)]
IRON = [(1, 1, 9), (2.32, 0.6, 11), (3.9, 0.4, 14), (5.2, 0.25, 20)]
GLASS = [(1, 1, 6), (2.76, 0.3, 9), (5.4, 0.08, 16)]
WOOD = [(1, 1, 38), (2.6, 0.45, 55), (4.8, 0.15, 80)]
STONE = [(1, 1, 60), (1.7, 0.7, 70), (3.1, 0.5, 90)]


def pitch(note):
    """"A4" is 440, "Bb3" and "F#5" are what they say."""
    half = NOTES[note[0]] + note.count("#") - note[1:].count("b")
    return 440 * 2 ** ((half - 9) / 12 + int(note[-1]) - 4)


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def swell(sound, attack, release):
    """Lets a sound come and go within these seconds."""
    t = times(len(sound) / RATE + 1)[:len(sound)]
    rise = np.clip(t / max(attack, 1e-4), 0, 1)
    fall = np.clip(t[::-1] / max(release, 1e-4), 0, 1)
    return sound * np.sin(rise * np.pi / 2) ** 2 * np.sin(fall * np.pi / 2) ** 2


def struck(pitch, seconds, overtones=STRING, fade=1):
    t = times(seconds)
    sound = sum(loud * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t * quick * fade)
                for ratio, loud, quick in overtones if pitch * ratio < 12000)
    return swell(sound, 0.002, min(0.05, seconds / 3))


def blown(pitch, seconds, brightness=0.3, attack=0.07, vibrato=0.004):
    """A flute at little brightness, a horn at much."""
    t = times(seconds)
    wobble = vibrato * np.clip(t / 0.5 - 0.4, 0, 1) * np.sin(2 * np.pi * 5 * t)
    phase = 2 * np.pi * pitch * np.cumsum(1 + wobble) / RATE
    sound = sum(brightness ** (k - 1) * np.sin(k * phase) for k in range(1, 9) if pitch * k < 9000)
    return swell(sound * np.exp(-0.8 * t), attack, min(0.3, seconds / 2))


def bowed(pitch, seconds, attack=0.8):
    """Several soft strings that are not quite in tune with each other."""
    t = times(seconds)
    sound = sum(k ** -1.8 * np.sin(2 * np.pi * pitch * k * off * t + k * 7 * off)
                for off in (0.997, 1, 1.0035) for k in range(1, 7))
    return swell(sound, attack, min(attack * 1.5, seconds / 2))


def quick_size(count):
    """The next length that transforms quickly."""
    return 1 << (count - 1).bit_length()


def noise(random, seconds, low, high, fade=0, attack=0.002):
    """Hiss between two pitches."""
    count = int(seconds * RATE)
    size = quick_size(count)
    spectrum = np.fft.rfft(random.standard_normal(size))
    place = np.fft.rfftfreq(size, 1 / RATE)
    spectrum *= 1 / (1 + (low / np.maximum(place, 1)) ** 4) / (1 + (place / high) ** 4)
    sound = np.fft.irfft(spectrum, size)[:count]
    return swell(sound / (np.abs(sound).max() or 1) * np.exp(-times(seconds + 1)[:count] * fade), attack,
                 min(0.08, seconds / 3))


def glide(start, end, seconds, fade=0, attack=0.003):
    """A tone that slides."""
    t = times(seconds)
    phase = 2 * np.pi * np.cumsum(start * (end / start) ** (t / seconds)) / RATE
    return swell((np.sin(phase) + 0.2 * np.sin(2 * phase)) * np.exp(-t * fade), attack, min(0.06, seconds / 3))


def drum(random, pitch=70, seconds=0.5):
    return mix((0, glide(pitch * 2, pitch, seconds, 9), 1), (0, noise(random, 0.08, 80, 900, 50), 0.35))


def growl(random, pitch, seconds, rough=0.5):
    """A throat: a rough tone, and breath."""
    t = times(seconds)
    shake = np.cumsum(noise(random, seconds, 2, 25)) / RATE
    bend = np.sin(np.pi * np.clip(t / seconds, 0, 1)) * 0.25
    phase = 2 * np.pi * pitch * (np.cumsum(1 + bend) / RATE + shake * rough * 2)
    voice = sum(k ** -1.1 * np.sin(k * phase) for k in range(1, 10))
    breath = noise(random, seconds, 150, 900) * (1 + 0.6 * np.sin(phase / 2))
    return swell(voice * 0.6 + breath, seconds * 0.2, seconds * 0.5)


def mix(*parts):
    """Each part is when it begins, the sound, and how loud it is."""
    starts = [int(start * RATE) for start, _, _ in parts]
    whole = np.zeros(max(start + len(sound) for start, (_, sound, _) in zip(starts, parts)))
    for start, (_, sound, loud) in zip(starts, parts):
        whole[start:start + len(sound)] += sound * loud
    return whole


def room(random, sound, seconds=0.4, wet=0.25):
    """The sound between soft walls."""
    tail = noise(random, seconds, 200, 3500, 7 / seconds)
    size = quick_size(len(sound) + len(tail))
    heard = np.fft.irfft(np.fft.rfft(sound, size) * np.fft.rfft(tail, size), size)[:len(sound) + len(tail)]
    heard *= wet * np.abs(sound).max() / (np.abs(heard).max() or 1)
    heard[:len(sound)] += sound
    return heard


def level(sound, loudness):
    """Brings the loudest tenth of a second to this loudness, as an ear has it, without ever clipping."""
    sides = sound.reshape(len(sound), -1)
    place = np.fft.rfftfreq(quick_size(len(sound)), 1 / RATE)
    ear = np.hypot(place, 150) / np.hypot(place, 400) * np.hypot(1, np.minimum(place, 5000) / 3000)
    heard = np.fft.irfft(np.fft.rfft(sides.mean(axis=1), quick_size(len(sound))) * ear)[:len(sound)]
    sums = np.cumsum(np.concatenate([[0], np.square(heard)]))
    window = min(len(sound), RATE // 10)
    loudest = np.sqrt((sums[window:] - sums[:-window]).max() / window)
    return sound * min(loudness / (loudest or 1), 0.7 / (np.abs(sound).max() or 1))
