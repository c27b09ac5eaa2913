"""Makes the stand-in sounds.

Effects and music for each name that the code plays: those in its calls, those that SoundController loads ahead, and
those that sounds/effects.py describes. A file in Resources/sounds goes before the stand-in.
"""
import glob
import os
import re
import subprocess
import sys
from concurrent.futures import ProcessPoolExecutor

from make import HERE, ROOT, whole

SOURCES = ("Classes", "Resources/sounds", "tools/art/sounds")
RECIPES = os.path.join(HERE, "sounds")
sys.path.insert(0, RECIPES)

EFFECT = re.compile(r'(?:playEffects|setPressSound)\("(\w+)"[,)]')
MUSIC = re.compile(r'playBGMusic\("(\w+)"[,)]')
LISTED = re.compile(r"preloadedEffects =([^;]*);")


def wanted():
    """The names of effects and of music."""
    from effects import KINDS
    described = " ".join(KINDS.values()).split()
    effects, music = {name for name in described if name.isidentifier()}, set()  # no patterns
    for folder, _, files in os.walk(os.path.join(ROOT, "Classes")):
        for file in files:
            with open(os.path.join(folder, file), encoding="utf-8") as text:
                code = text.read()
            effects.update(EFFECT.findall(code))
            music.update(MUSIC.findall(code))
            for names in LISTED.findall(code):
                effects.update(re.findall(r"\w+", names))
    return effects, music


def make(job):
    kind, name, path = job
    import effects
    import music
    from instruments import RATE
    sound = effects.make(name) if kind == "effects" else music.make(name)
    samples = (sound * 32767).astype("<i2")
    channels = 1 if samples.ndim == 1 else 2
    # A fixed serial number: the same sound is the same file.
    with whole(path) as draft:
        subprocess.run(["oggenc", "-Q", "-r", "-R", str(RATE), "-C", str(channels), "-q", "3", "-s", "1", "-o", draft, "-"],
                       input=samples.tobytes(), check=True)


def main(out):
    effects, music = wanted()
    changed = max(map(os.path.getmtime, (__file__, *glob.glob(os.path.join(RECIPES, "*.py")))))
    jobs = []
    for kind, names in (("background", music), ("effects", effects)):
        os.makedirs(os.path.join(out, "sounds", kind), exist_ok=True)
        for name in sorted(names):
            file = os.path.join("sounds", kind, name + ".ogg")
            path = os.path.join(out, file)
            if os.path.exists(os.path.join(ROOT, "Resources", file)):
                continue
            if not os.path.exists(path) or os.path.getmtime(path) < changed:
                jobs.append((kind, name, path))
    if jobs:
        with ProcessPoolExecutor(int(os.environ.get("JOBS") or os.cpu_count())) as workers:
            list(workers.map(make, jobs))
