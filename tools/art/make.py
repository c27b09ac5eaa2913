"""Copies the text resources and makes pictures, sheets and fonts; does again only what changed."""
import contextlib
import fcntl
import glob
import hashlib
import importlib
import json
import os
import shutil
import stat
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
ROOT = os.path.dirname(os.path.dirname(HERE))


def digest(*parts):
    return hashlib.sha1("\0".join(str(p) for p in parts).encode()).hexdigest()[:16]


def file_digest(*files):
    total = hashlib.sha1()
    for file in files:
        with open(file, "rb") as data:
            total.update(data.read())
    return total.hexdigest()[:16]


def state(*paths):
    """Size and time of these files, and of every file below these folders, as one short text."""
    seen, left = [], list(paths)
    while left:
        path = left.pop()
        info = os.stat(path)
        if stat.S_ISDIR(info.st_mode):
            left += sorted(os.path.join(path, name) for name in os.listdir(path) if name != "__pycache__")
        else:
            seen.append((path, info.st_size, info.st_mtime_ns))
    return digest(*seen)


def load(path, default):
    try:
        with open(path, encoding="utf-8") as file:
            return json.load(file)
    except (OSError, ValueError):
        return default


@contextlib.contextmanager
def whole(path):
    """The name to write a file under: it takes its place when it is whole, so that a build cut short leaves no half."""
    draft = os.path.join(os.path.dirname(path), "." + os.path.basename(path))  # hidden, with the ending that tells its kind
    yield draft
    os.replace(draft, path)


def write(path, content):
    """Writes a text, or bytes, with the folders above it."""
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with whole(path) as draft, open(draft, "wb") as file:
        file.write(content if isinstance(content, bytes) else content.encode())


def save(path, value):
    write(path, json.dumps(value, sort_keys=True))


def lock(path):
    """Waits for another build. Ends with the file that it returns, or with this process, whatever its workers do."""
    file = open(path, "w")
    fcntl.lockf(file, fcntl.LOCK_EX)
    return file


def copy_texts(out, cache):
    """Brings the files of Resources/ to OUT, and takes away those that are no longer there."""
    top = os.path.join(ROOT, "Resources")
    copied = []
    for folder, folders, files in os.walk(top):
        if folder == os.path.join(top, "local"):
            folders.clear()  # pieces of tables, which extra/tables.py joins
        for file in files:
            if file.endswith(".md"):
                continue
            source = os.path.join(folder, file)
            name = os.path.relpath(source, top)
            target = os.path.join(out, name)
            copied.append(name)
            info = os.stat(source)
            if os.path.exists(target):
                there = os.stat(target)
                if there.st_size == info.st_size and there.st_mtime_ns == info.st_mtime_ns:
                    continue
            os.makedirs(os.path.dirname(target), exist_ok=True)
            shutil.copy2(source, target)
    manifest = os.path.join(cache, "copied.json")
    for name in set(load(manifest, [])) - set(copied):
        if os.path.exists(os.path.join(out, name)):
            os.remove(os.path.join(out, name))
    save(manifest, sorted(copied))


def main(argv):
    if len(argv) != 2:
        print("usage: make-resources OUT", file=sys.stderr)
        return 2
    out = os.path.abspath(argv[1])
    cache = os.path.join(out, ".cache")
    os.makedirs(cache, exist_ok=True)
    with lock(os.path.join(cache, "lock")):  # a second build of the same folder finds all made
        return make(out, cache)


def make(out, cache):
    stamp = os.path.join(cache, "stamp.json")
    sources = ("Classes", "engine", "Resources", "tools/art", "shell/server/scripts", "shell/server/data/world.json")
    now = state(*(os.path.join(ROOT, source) for source in sources))
    last = load(stamp, {})
    if last.get("state") == now and all(os.path.exists(os.path.join(out, f)) for f in last["files"]):
        return 0

    import hd_layouts  # not before: most runs end above
    import names
    import sheets

    copy_texts(out, cache)
    hd_layouts.make(os.path.join(ROOT, "Resources"), out)
    config = names.Config()
    found = names.collect(ROOT, config)
    made = sheets.make(out, cache, found, config)
    made += make_fonts(out, cache, found)
    make_extras(out, cache)
    for old in set(last.get("files", [])) - set(made):
        if os.path.exists(os.path.join(out, old)):
            os.remove(os.path.join(out, old))
    save(stamp, {"state": now, "files": sorted(made)})
    return 0


def make_fonts(out, cache, found):
    version = file_digest(os.path.join(HERE, "fonts.py"))
    made = []
    for name in sorted(found.fonts):
        files = [name, name[:-len(".fnt")] + ".png"]
        made += files
        mark = os.path.join(cache, "font-" + digest(version, name))
        if not os.path.exists(mark) or not all(os.path.exists(os.path.join(out, f)) for f in files):
            import fonts
            fonts.make(out, name)
            open(mark, "w").close()
    return made


def make_extras(out, cache):
    """Runs the programs of extra/ whose sources have changed."""
    record = os.path.join(cache, "extras.json")
    done = load(record, {})
    names = [file[:-len(".py")] for file in os.listdir(os.path.join(HERE, "extra")) if file.endswith(".py")]
    last = ("packs", "tables")  # packs may hold what others make, and tables tell their digests
    for name in sorted(names, key=lambda name: (name in last, name)):
        program = importlib.import_module("extra." + name)
        now = state(program.__file__, *(path for source in program.SOURCES for top in (ROOT, out)
                                        for path in sorted(glob.glob(os.path.join(top, source)))))
        if done.pop(name, None) != now:
            save(record, done)  # a run cut short is begun again
            program.main(out)
        done[name] = now
    save(record, done)
