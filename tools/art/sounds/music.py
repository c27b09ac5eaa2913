"""The stand-in music. Each piece is a round: what rings on at its end is heard at its beginning."""
import numpy as np

from instruments import BELL, RATE, STRING, blown, bowed, drum, level, noise, pitch, struck

CHORDS = {
    "C": "C3 G3 C4 E4 G4", "Dm": "D3 A3 D4 F4 A4", "D": "D3 A3 D4 F#4 A4", "Em": "E3 B3 E4 G4 B4",
    "F": "F3 C4 F4 A4 C5", "G": "G3 D4 G4 B4 D5", "Am": "A2 E3 A3 C4 E4", "Bb": "Bb2 F3 Bb3 D4 F4",
}


class Round:
    def __init__(self, beats, tempo):
        each = round(60 / tempo * RATE / 512) * 512  # a length that transforms quickly
        self.beat = each / RATE
        self.size = beats * each
        self.sound = np.zeros((self.size * 2, 2))

    def add(self, beat, sound, loud, side=0):
        """`side` is -1 for left and 1 for right."""
        angle = (side + 1) * np.pi / 4
        at = int(beat * self.beat * RATE)
        self.sound[at:at + len(sound), 0] += sound * loud * np.cos(angle)
        self.sound[at:at + len(sound), 1] += sound * loud * np.sin(angle)

    def melody(self, text, play, loud, side=0):
        """"G4:2 -:1 A4:1" is a note of two beats, a rest and another note."""
        beat = 0
        for word in text.split():
            note, beats = word.split(":")
            if note != "-":
                self.add(beat, play(pitch(note), float(beats) * self.beat), loud, side)
            beat += float(beats)

    def strings(self, chords, loud, beats=4):
        for i, chord in enumerate(chords):
            for j, note in enumerate(CHORDS[chord].split()[:4]):
                self.add(i * beats, bowed(pitch(note), (beats + 1) * self.beat), loud, (j - 1.5) / 3)

    def harp(self, chords, order, loud, beats=4):
        for i, chord in enumerate(chords):
            notes = CHORDS[chord].split()
            for j, place in enumerate(order):
                if place != "-":
                    self.add(i * beats + j * beats / len(order), struck(pitch(notes[int(place)]), 1.8), loud,
                             (int(place) - 2) / 4)

    def done(self, loudness, seed=1):
        random = np.random.default_rng(seed)
        heard = self.sound[:self.size] + self.sound[self.size:]
        loudest = np.abs(heard).max()
        for side in (0, 1):  # a hall, as round as the piece itself
            echo = np.fft.rfft(noise(random, 1.6, 150, 3000, 3.2, 0.01), self.size)
            wet = np.fft.irfft(np.fft.rfft(heard[:, side]) * echo, self.size)
            heard[:, side] += wet * 0.3 * loudest / np.abs(wet).max()
        return level(heard, loudness)


def flute(pitch, seconds):
    return blown(pitch, seconds * 1.05, 0.22, 0.09)


def horn(pitch, seconds):
    return blown(pitch, seconds * 1.05, 0.5, 0.12, 0.002)


def city():
    """An evening at home."""
    piece = Round(64, 76)
    chords = "G Em C D G Em Am D C G Am Em C G Am D".split()
    piece.strings(chords, 0.03)
    piece.harp(chords, "02341432", 0.16)
    piece.melody("""
        -:4 -:4 -:4 -:4
        D5:3 B4:1 G4:2 B4:2 B4:1 C5:1 A4:2 A4:4
        E5:2 D5:1 C5:1 D5:3 B4:1 C5:1 B4:1 A4:2 B4:4
        C5:2 E5:2 D5:2 B4:2 A4:1 B4:1 C5:1 A4:1 A4:3 -:1""", flute, 0.17, 0.15)
    return piece.done(0.06)


def field():
    """A wide country, and a road through it."""
    piece = Round(64, 84)
    chords = "Dm C Dm Am F C Dm Am Bb F C Dm Bb F Am Dm".split()
    piece.strings(chords, 0.035)
    piece.harp(chords, "0-2-13-2", 0.13)
    random = np.random.default_rng(2)
    for bar in range(16):
        for beat, loud in ((0, 0.3), (2.5, 0.16), (3, 0.2)):
            piece.add(bar * 4 + beat, drum(random, 62, 0.6), loud, -0.1)
    piece.melody("""
        -:4 -:4 A4:3 G4:1 E4:4
        F4:2 A4:2 G4:3 E4:1 F4:1 E4:1 D4:2 E4:4
        D5:3 C5:1 A4:4 G4:2 A4:1 G4:1 F4:2 D4:2
        F4:2 D4:2 C5:2 A4:2 A4:1 G4:1 E4:2 D4:3 -:1""", horn, 0.12, -0.2)
    return piece.done(0.06)


def battle():
    """Drums, and strings that hurry."""
    piece = Round(64, 126)
    chords = "Em Em C D Em Em C D Am Em C D Am Em D Em".split()
    piece.strings(chords, 0.035)
    random = np.random.default_rng(3)
    for bar, chord in enumerate(chords):
        root = pitch(CHORDS[chord].split()[0])
        for i, loud in enumerate((1, 0.5, 0.6, 1, 0.5, 0.6, 0.9, 0.6)):
            piece.add(bar * 4 + i / 2, struck(root, 0.5, STRING, 2), 0.3 * loud, 0.2)
        for beat, loud in ((0, 0.5), (1.5, 0.3), (2, 0.4), (3, 0.3), (3.5, 0.25)):
            piece.add(bar * 4 + beat, drum(random, 75, 0.35), loud, -0.1)
    piece.melody("-:16 B4:3 G4:1 E4:4 G4:2 E4:2 F#4:4 C5:3 A4:1 B4:4 G4:2 C5:2 A4:4 A4:2 C5:2 B4:4 A4:2 F#4:2 E4:4",
                 horn, 0.13, -0.2)
    return piece.done(0.07)


def dawn():
    """While the game is being prepared."""
    piece = Round(32, 66)
    chords = "C G Am F C G F G".split()
    piece.strings(chords, 0.05)
    piece.harp(chords, "0241", 0.13)
    piece.melody("-:4 D5:4 C5:4 A4:4 G4:4 B4:4 C5:4 D5:4", lambda pitch, _: struck(pitch * 2, 3, BELL, 0.7), 0.05, 0.3)
    return piece.done(0.06)


PIECES = {"m_city": city, "m_field": field, "m_cargo_batlle_bg": battle, "sfx_logo_loading": dawn}


def make(name):
    return PIECES.get(name, city)()
