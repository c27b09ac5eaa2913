"""Which picture goes into which sheet, and the run that paints and writes them."""
import fnmatch
import os
import re
import sys
from concurrent.futures import ProcessPoolExecutor

import city_plan
import names
import pack
import paint
from make import HERE, ROOT, digest, file_digest, load, lock, save, whole

STORE = os.path.join(ROOT, ".cache", "pictures")  # painted once for all build folders
COMMON = ["Common/Common_%d" % n for n in (1, 2, 3, 308, 2000)]  # loaded from start-up on

# Every sheet that the game may load exists, if only with a frame of its own.
NUMBERS = {
    "Common": "1-8 10 11 100-102 104 105 200-209 302 305-308 310 400 500-509 512 513 1000-1012 1100 2000",
    "World": "1-5",
    "Imperial": "0-8 11-18 21-29 41-48",
    "General": "1-3 100-102 302 1000",
    "Loading": "1-2",
    "Battle": "1",
    "PVE": "3",
}


def paint_one(job):
    name, w, h, file = job
    return name, paint.to_file(name, w, h, file)


def write_one(job):
    pack.write(*job)


def sheet_of(name, config, rule, only_loading):
    for pattern, sheets in config.sheets:
        if fnmatch.fnmatchcase(name, pattern):
            return sheets
    if only_loading:
        return ["Loading/Loading_1", "Loading/Loading_2"]
    return {"city": ["Imperial/Imperial_%d" % n for n in (0, 29, 41, 42)],
            "world": ["World/World_1", "World/World_2"]}.get(rule.place, COMMON)


def arrange(found, config, info):
    """Puts every picture into a sheet; pictures that look the same share a place.

    Pictures of one group share a sheet, so that one batch can draw them."""
    sheets, groups, twins = {}, {}, {}
    for name in sorted(info):
        rule = paint.rule_of(name)
        homes = tuple(sheet_of(name, config, rule, found.pictures.get(name, False)))
        group = (homes, rule.group or "")
        same = twins.setdefault((group, *info[name][4:]), [])
        same.append(name)
        if len(same) == 1:
            groups.setdefault(group, []).append(name)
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
    home_of = {name: sheet for sheet in sheets.values() for name in sheet.places}
    for same in twins.values():
        for name in same[1:]:
            home_of[same[0]].places[name] = home_of[same[0]].places[same[0]]
    return sheets, None


def paint_all(index, found, config, single, pool):
    """Paints what the store lacks, smaller and smaller until everything finds room.

    Returns the sheets, and by name the pictures' files and what paint.to_file tells about them."""
    version = file_digest(*(os.path.join(HERE, f) for f in ("paint.py", "symbols.py")))
    solids = file_digest(*(os.path.join(HERE, f"city_{f}.py") for f in ("plan", "solids", "buildings")))
    own_versions = {"city_buildings": solids,
                    "city_ground": digest(solids, file_digest(os.path.join(HERE, "city_ground.py")), city_plan.lots())}
    own_versions.update({name: file_digest(module.__file__) for name, module in sys.modules.items()
                         if name.startswith("features.")})
    limit = 2000
    while True:
        keys, jobs = {}, []
        for name in sorted(found.pictures):
            w, h = paint.size_of(name, config)
            if name not in single and max(w, h) > limit:
                w, h = max(1, w * limit // max(w, h)), max(1, h * limit // max(w, h))
            rule = paint.rule_of(name)
            own = [own_versions.get(getattr(drawn, "__module__", None)) for drawn in (rule.painter, *rule.options.values())]
            keys[name] = digest(version, *own, name, w, h, rule.look())
            if keys[name] not in index:
                jobs.append((name, w, h, os.path.join(STORE, keys[name] + ".png")))
        if jobs:
            print(f"make-resources: painting {len(jobs)} pictures", flush=True)
        for name, told in pool.map(paint_one, jobs, chunksize=4) if len(jobs) > 3 else map(paint_one, jobs):
            index[keys[name]] = told
        sheets, full = arrange(found, config, {n: index[k] for n, k in keys.items() if n not in single})
        if sheets is not None:
            break
        limit = 1024 if limit > 1024 else limit * 3 // 4
        if limit < 64:
            raise SystemExit("make-resources: the pictures do not fit into the sheets")
        print(f"make-resources: {full[0]} and its like are full, pictures over {limit} shrink", flush=True)

    for key in set(index) - set(keys.values()):  # pictures that nothing needs any more
        del index[key]
        if os.path.exists(os.path.join(STORE, key + ".png")):
            os.remove(os.path.join(STORE, key + ".png"))
    return (sheets, {n: os.path.join(STORE, k + ".png") for n, k in keys.items()},
            {n: index[k] for n, k in keys.items()})


def fill_empty(found, sheets, files, info):
    """Gives every sheet that the game may load, but that has no picture, a frame of its own."""
    wanted = [f"{family}/{family}_{n}" for family, numbers in NUMBERS.items()
              for n in names.expand_list(numbers.split())]
    numbered = re.compile(r"(\w+)/\1_\d+(_hd)?\.plist")  # those are in NUMBERS
    wanted += [os.path.splitext(l)[0] for l in sorted(found.lists)
               if "/" in l and not l.startswith(("/", "particle")) and not numbered.fullmatch(l)
               and not os.path.exists(os.path.join(ROOT, "Resources", l))]
    blank = os.path.join(STORE, "blank.png")
    if not os.path.exists(blank):
        with whole(blank) as draft:
            paint.blank(draft)
    for name in wanted:
        if name not in sheets or not sheets[name].places:
            sheets[name] = pack.Sheet(name)
            frame = "sheet_" + name.replace("/", "_") + ".png"
            sheets[name].add(frame, 4, 4)
            files[frame], info[frame] = blank, (0, 0, 4, 4, 4, 4, "")


def make(out, cache, found, config):
    """Makes all pictures and writes the sheets that changed; returns the files that belong to OUT."""
    os.makedirs(STORE, exist_ok=True)
    painting = lock(os.path.join(STORE, "lock"))  # a build of another folder waits, and finds the pictures painted
    index = load(os.path.join(STORE, "index.json"), {})
    written = load(os.path.join(cache, "sheets.json"), {})
    single = {n for n in found.pictures if "/" in n or n.endswith(".jpg")}
    with ProcessPoolExecutor(min(8, os.cpu_count() or 1)) as pool:
        sheets, files, info = paint_all(index, found, config, single, pool)
        save(os.path.join(STORE, "index.json"), index)
        fill_empty(found, sheets, files, info)
        owner = pack.check(sheets.values(), info)
        for name in found.pictures:
            if name not in single and name not in owner:
                raise SystemExit(f"make-resources: {name} is in no sheet")

        made, jobs = [], []
        packer = file_digest(os.path.join(HERE, "pack.py"), os.path.join(HERE, "etc1.cpp"))
        for name, sheet in sorted(sheets.items()):
            content = digest(packer, sorted((n, p, files[n]) for n, p in sheet.places.items()))
            made += sheet.files()
            if written.get(name) != content or not all(os.path.exists(os.path.join(out, f)) for f in sheet.files()):
                jobs.append((out, sheet, {n: (files[n], *info[n][:4]) for n in sheet.places}))
                written[name] = content
        jobs.sort(key=lambda job: -len(job[1].places))
        list(pool.map(write_one, jobs))
    for name in sorted(single):
        made.append(name)
        paint.publish(files[name], os.path.join(out, name), info[name])
    save(os.path.join(cache, "sheets.json"), written)
    painting.close()
    return made
