"""Copies the text resources and makes pictures, sheets and fonts; does again only what changed."""
import hashlib
import json
import os
import shutil
import subprocess
import sys

import names

HERE = os.path.dirname(os.path.abspath(__file__))
ROOT = os.path.dirname(os.path.dirname(HERE))
COMMON = ["Common/Common_%d" % n for n in (1, 2, 3, 308, 2000)]  # loaded from start-up on

# Every sheet that the game may load exists, if only with a frame of its own.
NUMBERS = {
    "Common": "1-8 10 11 100-102 104 105 200-209 302 305-308 310 400 500-509 512 513 1000-1012 1100 2000",
    "World": "1-5",
    "Imperial": "0-8 11-17 21-29 41-48",
    "General": "1-3 100-102 302 1000",
    "Loading": "1-2",
    "Battle": "1",
    "PVE": "3",
}


def digest(*parts):
    return hashlib.sha1("\0".join(str(p) for p in parts).encode()).hexdigest()[:16]


def file_digest(*files):
    total = hashlib.sha1()
    for file in files:
        with open(file, "rb") as data:
            total.update(data.read())
    return total.hexdigest()[:16]


def state(folder):
    """Size and time of every file below a folder, as one short text."""
    seen = []
    stack = [folder]
    while stack:
        try:
            entries = sorted(os.scandir(stack.pop()), key=lambda e: e.path)
        except FileNotFoundError:
            continue
        for entry in entries:
            if entry.is_dir(follow_symlinks=False):
                if entry.name != "__pycache__":
                    stack.append(entry.path)
            else:
                info = entry.stat()
                seen.append((entry.path, info.st_size, info.st_mtime_ns))
    return digest(*seen)


def load(path, default):
    try:
        with open(path, encoding="utf-8") as file:
            return json.load(file)
    except (OSError, ValueError):
        return default


def save(path, value):
    with open(path + ".new", "w", encoding="utf-8") as file:
        json.dump(value, file, sort_keys=True)
    os.replace(path + ".new", path)


def copy_texts(out, cache):
    """Brings the files of Resources/ to OUT, and takes away those that are no longer there."""
    top = os.path.join(ROOT, "Resources")
    copied = []
    for folder, _, files in os.walk(top):
        for file in files:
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


def paint_one(job):
    import paint
    name, w, h, file = job
    return name, paint.to_file(name, w, h, file)


def write_one(job):
    import pack
    pack.write(*job)


def sheet_of(name, config, rule, only_loading):
    import fnmatch
    for pattern, sheets in config.sheets:
        if fnmatch.fnmatchcase(name, pattern):
            return sheets
    if only_loading:
        return ["Loading/Loading_1", "Loading/Loading_2"]
    return {"city": ["Imperial/Imperial_0", "Imperial/Imperial_1"],
            "world": ["World/World_1", "World/World_2"]}.get(rule.place, COMMON)


def arrange(found, config, info, sizes):
    """Puts every picture into a sheet. Pictures of one group share a sheet, so that one batch draws them."""
    import pack
    import paint
    sheets = {}
    groups = {}
    for name in info:
        rule = paint.rule_of(name)
        homes = tuple(sheet_of(name, config, rule, found.pictures.get(name, False)))
        groups.setdefault((homes, rule.group or ""), []).append(name)
    # whole groups first, then the single pictures fill the gaps, tall ones first
    for (homes, group), members in sorted(groups.items(), key=lambda g: (g[0][1] == "", g[0])):
        members.sort(key=lambda n: (-info[n][5], -info[n][4], n))
        if group:
            for home in homes:
                sheet = sheets.setdefault(home, pack.Sheet(home))
                before = (list(sheet.skyline.line), dict(sheet.places), sheet.width, sheet.height)
                if all(sheet.add(n, info[n][4], info[n][5]) for n in members):
                    members = []
                    break
                sheet.skyline.line, sheet.places, sheet.width, sheet.height = before
        for name in members:
            if not any(sheets.setdefault(home, pack.Sheet(home)).add(name, info[name][4], info[name][5])
                       for home in homes):
                return None, homes
    return sheets, None


def main(argv):
    if len(argv) != 2:
        print("usage: make-resources OUT", file=sys.stderr)
        return 2
    out = os.path.abspath(argv[1])
    cache = os.path.join(out, ".cache")
    os.makedirs(os.path.join(cache, "pictures"), exist_ok=True)
    stamp = os.path.join(cache, "stamp.json")
    now = [state(os.path.join(ROOT, top)) for top in ("Classes", "engine", "Resources", "tools/art")]
    last = load(stamp, {})
    if last.get("state") == now and all(os.path.exists(os.path.join(out, f)) for f in last["files"]):
        return 0

    copy_texts(out, cache)
    config = names.Config(os.path.join(HERE, "names.txt"))
    found = names.collect(ROOT, config)
    made = make_pictures(out, cache, found, config)
    made += make_fonts(out, cache, found)
    for file in sorted(os.listdir(os.path.join(HERE, "extra"))):
        if file.endswith(".py"):
            subprocess.run([sys.executable, os.path.join(HERE, "extra", file), out], check=True)
    for old in set(last.get("files", [])) - set(made):
        if os.path.exists(os.path.join(out, old)):
            os.remove(os.path.join(out, old))
    save(stamp, {"state": now, "files": sorted(made)})
    return 0


def make_pictures(out, cache, found, config):
    from concurrent.futures import ProcessPoolExecutor
    import paint

    version = file_digest(*(os.path.join(HERE, f) for f in ("paint.py", "symbols.py")))
    index_path = os.path.join(cache, "index.json")
    index = load(index_path, {})
    single = {n for n in found.pictures if "/" in n or n.endswith(".jpg")}
    limit = 2000
    with ProcessPoolExecutor(min(8, os.cpu_count() or 1)) as pool:
        while True:  # with ever smaller pictures until all find room
            sizes, jobs, keys = {}, [], {}
            for name in sorted(found.pictures):
                w, h = paint.size_of(name)
                if name not in single and max(w, h) > limit:
                    w, h = max(1, w * limit // max(w, h)), max(1, h * limit // max(w, h))
                sizes[name] = (w, h)
                keys[name] = digest(version, name, w, h, paint.rule_of(name).look())
                if keys[name] not in index:
                    jobs.append((name, w, h, os.path.join(cache, "pictures", keys[name] + ".png")))
            if jobs:
                print(f"make-resources: painting {len(jobs)} pictures", flush=True)
            workers = pool.map(paint_one, jobs, chunksize=4) if len(jobs) > 3 else map(paint_one, jobs)
            for name, trimmed in workers:
                index[keys[name]] = trimmed
            # left, top, full width, full height, width, height
            info = {n: index[keys[n]] for n in sizes if n not in single}
            sheets, full = arrange(found, config, info, sizes)
            if sheets is not None:
                break
            limit = 1024 if limit > 1024 else limit * 3 // 4
            print(f"make-resources: {full[0]} and its like are full, pictures over {limit} shrink", flush=True)
            if limit < 64:
                raise SystemExit("make-resources: the pictures do not fit into the sheets")

        own = [f"{family}/{family}_{n}" for family, numbers in NUMBERS.items()
               for n in names.expand_list(numbers.split())]
        own += [l[:-len(".plist")] for l in sorted(found.lists) if "/" in l and not l.startswith(
            ("/", "particle")) and not os.path.exists(os.path.join(ROOT, "Resources", l))]
        import pack
        files = {n: os.path.join(cache, "pictures", keys[n] + ".png") for n in keys}
        blank = os.path.join(cache, "pictures", "blank.png")
        if not os.path.exists(blank):
            paint.blank(blank)
        for name in own:
            if not sheets.get(name) or not sheets[name].places:
                sheets[name] = pack.Sheet(name)
                frame = "sheet_" + name.replace("/", "_") + ".png"
                sheets[name].add(frame, 4, 4)
                files[frame], info[frame] = blank, (0, 0, 4, 4, 4, 4)
        owner = pack.check(sheets.values())
        for name in found.pictures:
            if name not in single and name not in owner:
                raise SystemExit(f"make-resources: {name} is in no sheet")

        made, jobs = [], []
        written = load(os.path.join(cache, "sheets.json"), {})
        packer = file_digest(os.path.join(HERE, "pack.py"))
        for name, sheet in sorted(sheets.items()):
            content = digest(packer, sorted((n, p, files[n]) for n, p in sheet.places.items()))
            made += [name + ".plist", name + ".png"]
            if written.get(name) != content or not all(os.path.exists(os.path.join(out, f)) for f in made[-2:]):
                jobs.append((out, sheet, {n: (files[n], *info[n][:4]) for n in sheet.places}))
                written[name] = content
        jobs.sort(key=lambda j: -len(j[1].places))
        list(pool.map(write_one, jobs))
    for name in sorted(single):
        path = os.path.join(out, name.lstrip("/"))
        made.append(name.lstrip("/"))
        os.makedirs(os.path.dirname(path), exist_ok=True)
        paint.publish(files[name], path, index[keys[name]])
    save(os.path.join(cache, "sheets.json"), written)
    for key in set(index) - set(keys.values()):  # pictures that nothing needs any more
        del index[key]
        if os.path.exists(os.path.join(cache, "pictures", key + ".png")):
            os.remove(os.path.join(cache, "pictures", key + ".png"))
    save(index_path, index)
    return made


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
