"""The stand-in effects: a function for each kind, and the names that sound like it."""
import fnmatch
import zlib

import numpy as np

from instruments import (BELL, GLASS, IRON, RATE, STONE, STRING, WOOD, blown, drum, glide, growl, level, mix, noise,
                         pitch, room, struck, swell)


def notes(text, overtones, each, seconds, fade=1):
    return mix(*((i * each, struck(pitch(note), seconds, overtones, fade), 1) for i, note in enumerate(text.split())))


def repeat(make, at, louder=1):
    return mix(*((start, make(), louder ** i) for i, start in enumerate(at)))


# Buttons and panels


def click(r):
    return struck(620, 0.07, WOOD)


def confirm(r):
    return mix((0, struck(520, 0.09, WOOD), 1), (0.02, struck(1040, 0.2, GLASS, 2), 0.35))


def cancel(r):
    return mix((0, struck(480, 0.08, WOOD), 1), (0.07, struck(360, 0.1, WOOD), 0.9))


def tap(r):
    return mix((0, struck(300, 0.1, WOOD), 0.8), (0, noise(r, 0.06, 200, 1500, 60), 0.4))


def swish(r):
    return swell(noise(r, 0.28, 500, 2600), 0.12, 0.16)


def paper(r):
    return repeat(lambda: noise(r, r.uniform(0.05, 0.1), 1200, 5000, 25, 0.01), (0, 0.05, 0.12, 0.17), 0.85)


def quill(r):
    return repeat(lambda: swell(noise(r, 0.09, 1800, 5200), 0.03, 0.05), (0, 0.13, 0.22, 0.36), 0.9)


def cards(r):
    return repeat(lambda: noise(r, 0.04, 900, 4500, 70), np.arange(9) * 0.045, 0.96)


def wheel(r):
    return repeat(lambda: struck(700, 0.06, WOOD), np.cumsum(0.05 * 1.13 ** np.arange(16)), 0.97)


def chime(r):
    return notes("E5 G5 C6", GLASS, 0.08, 0.7, 0.7)


def shimmer(r):
    return notes("G5 C6 E6 G6 C7", GLASS, 0.055, 0.8, 0.6)


def guide(r):
    return notes("G4 C5", STRING, 0.12, 0.6)


def fanfare(r):
    horn = lambda note, seconds: blown(pitch(note), seconds, 0.5, 0.03)
    return mix((0, horn("G4", 0.16), 0.8), (0.15, horn("G4", 0.16), 0.8), (0.3, horn("C5", 0.7), 0.9),
               (0.3, horn("E4", 0.7), 0.5), (0.3, horn("G4", 0.7), 0.5), (0.3, struck(pitch("C6"), 0.8, BELL), 0.2))


def triumph(r):
    horn = lambda note, seconds: blown(pitch(note), seconds, 0.5, 0.03)
    melody = (("C5", 0, 0.18), ("E5", 0.17, 0.18), ("G5", 0.34, 0.3), ("E5", 0.62, 0.16), ("G5", 0.78, 0.9))
    return mix(*((start, horn(note, seconds), 0.7) for note, start, seconds in melody), (0, drum(r), 0.6),
               (0.78, drum(r), 0.8), (0.78, horn("C4", 0.9), 0.5), (0.78, horn("E4", 0.9), 0.5),
               (0.78, notes("C6 E6 G6 C7", GLASS, 0.06, 0.8), 0.25))


def done(r):
    return mix((0, struck(420, 0.1, WOOD), 0.6), (0.1, struck(420, 0.1, WOOD), 0.6),
               (0.22, notes("C5 E5 G5", STRING, 0.07, 0.8), 1))


def alarm(r):
    return repeat(lambda: struck(pitch("A4"), 0.7, BELL, 1.6), (0, 0.28, 0.56))


def prize(r):
    return mix((0, notes("C5 E5 G5 C6", STRING, 0.07, 0.9), 1), (0.28, shimmer(r), 0.4))


# Goods and trades


def chop(r):
    blow = lambda: mix((0, struck(r.uniform(190, 230), 0.18, WOOD, 0.7), 1), (0, noise(r, 0.07, 400, 2600, 55), 0.55))
    return repeat(blow, (0, 0.24))


def logs(r):
    return repeat(lambda: struck(r.uniform(180, 330), 0.16, WOOD, 0.7), (0, 0.09, 0.15, 0.26), 0.85)


def iron(r):
    return mix((0, struck(880, 0.7, IRON, 0.7), 1), (0, noise(r, 0.02, 2000, 6000, 90), 0.2))


def anvil(r):
    return repeat(lambda: struck(1050, 0.6, IRON, 0.8), (0, 0.16, 0.42))


def stones(r):
    return repeat(lambda: mix((0, struck(r.uniform(500, 900), 0.07, STONE), 1), (0, noise(r, 0.06, 300, 2500, 70), 0.6)),
                  (0, 0.07, 0.17, 0.23), 0.85)


def rustle(r):
    return repeat(lambda: swell(noise(r, 0.22, 1500, 5000), 0.08, 0.12), (0, 0.14, 0.3), 0.8)


def coins(r):
    return repeat(lambda: struck(r.uniform(2100, 2900), 0.25, GLASS, 2), (0, 0.05, 0.11, 0.15, 0.23), 0.88)


def jewel(r):
    return notes("E6 B6", GLASS, 0.05, 0.6)


def clasp(r):
    return mix((0, noise(r, 0.1, 700, 3000, 30), 0.4), (0.08, struck(640, 0.3, IRON, 1.5), 0.8),
               (0.13, struck(980, 0.3, IRON, 1.8), 0.5))


def hammer(r):
    return repeat(lambda: mix((0, struck(340, 0.1, WOOD), 1), (0, struck(1500, 0.1, IRON, 3), 0.25)), (0, 0.19, 0.38))


def hurry(r):
    return mix((0, repeat(lambda: struck(400, 0.08, WOOD), np.arange(8) * 0.07), 0.8), (0.1, glide(300, 900, 0.5), 0.15))


def thud(r):
    return mix((0, glide(150, 60, 0.25, 14), 1), (0, noise(r, 0.12, 100, 900, 35), 0.5))


def door(r):
    creak = swell(repeat(lambda: struck(r.uniform(280, 330), 0.05, WOOD), np.cumsum(np.linspace(0.05, 0.02, 16))), 0.2, 0.1)
    return mix((0, creak, 0.35), (0.55, thud(r), 1))


def water(r):
    drop = lambda: glide(r.uniform(500, 800), r.uniform(900, 1300), 0.07, 20)
    return mix((0, swell(noise(r, 0.7, 400, 1800), 0.2, 0.4), 0.3), (0.05, repeat(drop, (0, 0.12, 0.2, 0.37)), 0.7),
               (0.1, jewel(r), 0.2))


def harp(r):
    return notes("C4 E4 G4 B4", STRING, 0.07, 0.9)


def great_bell(r):
    return struck(pitch("G3"), 1.4, BELL)


# Soldiers


def steps(r, count=6, pace=0.2):
    foot = lambda: mix(*((r.uniform(0, 0.03), mix((0, glide(110, 60, 0.1, 30), 1), (0, noise(r, 0.07, 250, 1800, 50), 0.45)), 0.5)
                         for _ in range(3)))
    return repeat(foot, np.arange(count) * pace)


def march(r):
    return mix((0, steps(r), 0.9), (0, repeat(lambda: drum(r, 80, 0.25), (0, 0.4, 0.8)), 0.6))


def hooves(r):
    at = np.concatenate([np.array((0, 0.09, 0.17)) + 0.34 * i for i in range(3)])
    return repeat(lambda: struck(r.uniform(330, 430), 0.07, WOOD), at)


def wheels(r):
    rumble = swell(noise(r, 0.9, 60, 350), 0.2, 0.4)
    return mix((0, rumble, 0.9), (0, repeat(lambda: struck(260, 0.08, WOOD), (0.1, 0.3, 0.52, 0.7)), 0.5))


def bow(r):
    return mix((0, struck(165, 0.25, STRING, 5), 1), (0.03, swell(noise(r, 0.25, 1200, 4200), 0.03, 0.2), 0.35))


def swords(r):
    return repeat(lambda: mix((0, struck(r.uniform(1200, 1700), 0.35, IRON, 1.4), 0.8), (0, noise(r, 0.05, 2500, 7000, 60), 0.3)),
                  (0, 0.17))


def slash(r):
    return mix((0, swell(noise(r, 0.2, 1500, 6000), 0.1, 0.1), 0.8), (0.1, struck(1500, 0.3, IRON, 1.6), 0.4))


def order(r):
    return mix((0, repeat(lambda: drum(r, 95, 0.2), (0, 0.1, 0.2)), 0.8), (0.2, blown(pitch("G4"), 0.35, 0.5, 0.03), 0.5))


def war_horn(r):
    return mix((0, blown(pitch("D3"), 1.1, 0.65, 0.12), 0.8), (0, blown(pitch("A3"), 1.1, 0.6, 0.16), 0.5),
               (0, drum(r, 60), 0.7))


def recruits(r, sound):
    return mix((0, order(r), 0.7), (0.35, sound(r), 0.8))


def blow(r):
    return mix((0, thud(r), 0.9), (0, noise(r, 0.05, 500, 3000, 60), 0.4))


def fall(r):
    return mix((0, growl(r, r.uniform(130, 190), 0.35, 0.2), 0.5), (0.25, thud(r), 0.7))


# Battles and beasts


def cannon(r):
    return mix((0, glide(r.uniform(110, 140), 40, 0.6, 7), 1), (0, noise(r, 0.5, 60, 1200, 10), 0.8))


def beast(r):
    return growl(r, r.uniform(60, 80), 0.9)


def dragon(r):
    return mix((0, growl(r, 85, 1.3, 0.7), 1), (0.3, fire(r), 0.5))


def groan(r):
    return growl(r, r.uniform(85, 115), 0.7, 0.3)


def sea_beast(r):
    return mix((0, growl(r, 75, 0.9), 0.8), (0.1, water(r), 0.5))


def fire(r):
    crackle = repeat(lambda: noise(r, 0.02, 1200, 6000, 150), np.sort(r.uniform(0, 0.9, 22)))
    return mix((0, swell(noise(r, 1, 80, 700), 0.25, 0.5), 0.7), (0, crackle, 0.35))


def wind(r):
    low, high = swell(noise(r, 1.1, 200, 700), 0.4, 0.6), swell(noise(r, 1.1, 700, 1500), 0.6, 0.4)
    return mix((0, low, 1), (0, high, 0.4))


def cold_wind(r):
    return mix((0, wind(r), 1), (0.2, notes("E6 D#6", GLASS, 0.25, 0.8), 0.08))


def rocket(r):
    return mix((0, glide(500, 1500, 0.6), 0.3), (0, swell(noise(r, 0.6, 1000, 4000), 0.1, 0.4), 0.5))


def firework(r):
    sparks = repeat(lambda: noise(r, 0.03, 2500, 7000, 120), np.sort(r.uniform(0.1, 0.8, 18)), 0.95)
    return mix((0, cannon(r), 0.8), (0, sparks, 0.4))


# These two go on for as long as a battle needs them: whole turns, whose end meets their beginning.


def shots(r):
    each = RATE // 10
    shot = np.zeros(each)
    sound = mix((0, glide(180, 70, 0.08, 35), 1), (0, noise(r, 0.08, 200, 2200, 50), 0.7))
    shot[:len(sound)] = sound
    return np.tile(shot, 8)


def engine(r):
    t = np.arange(2 * RATE) / RATE
    hum = sum(np.sin(2 * np.pi * 55 * k * t) / k for k in range(2, 9))
    return hum * (1 + 0.25 * np.sin(2 * np.pi * 11 * t)) * (1 + 0.1 * np.sin(2 * np.pi * t))


LOOPS = (shots, engine)

KINDS = {
    click: "click",
    confirm: "ui_confirm",
    cancel: "ui_cancle",
    tap: "city_click ui_putdown",
    swish: "ui_slide",
    paper: "ui_scroll city_details",
    quill: "ui_drafting",
    cards: "ui_shuffle",
    wheel: "ui_roulette",
    chime: "ui_reward city_welfare",
    shimmer: "harvest_light daily_active_effect",
    guide: "ui_guide",
    fanfare: "city_complete city_embassy",
    triumph: "ui_levelup",
    done: "ui_buildfinish",
    alarm: "alert",
    prize: "ui_loteryrwd",
    chop: "city_wood",
    logs: "harvest_wood ui_woodreward city_depot",
    iron: "city_iron harvest_iron",
    anvil: "city_blacksmith ui_blacksmith",
    stones: "city_mithril harvest_mithril city_walls",
    rustle: "city_farm harvest_farm ui_foodreward",
    coins: "ui_collect city_market",
    jewel: "ui_jewel",
    clasp: "ui_putonequipment harvest_equipment",
    hammer: "city_building city_build",
    hurry: "building_speed",
    thud: "city_fortress",
    door: "open_door",
    water: "city_wishing seaMonster_select",
    harp: "city_hospital city_college",
    great_bell: "city_castle city_hall",
    steps: "guide_soldiers_in",
    march: "world_march city_military",
    hooves: "city_stable",
    wheels: "city_chariot",
    bow: "city_range city_turret Bastionshot",
    swords: "city_barrack city_drill guide_soldier",
    slash: "Blade_PikeSlash world_atcbutton",
    order: "city_train harvest_soldier",
    war_horn: "world_attack guide_begin city_watchtower",
    lambda r: recruits(r, swords): "infantry_finish harvest_infantry",
    lambda r: recruits(r, hooves): "cavalry_finish harvest_cavalryman",
    lambda r: recruits(r, bow): "archer_finish harvest_bowman",
    lambda r: recruits(r, wheels): "engines_finish harvest_chariot",
    blow: "hit[1-4]",
    fall: "soldier_dead_[1-3]",
    cannon: "tank_fire[1-3]",
    beast: "world_monster",
    dragon: "guide_drago_attack",
    groan: "zombie_die jiangshi_dead[12]",
    sea_beast: "seaMonster_*",
    fire: "guide_fire",
    wind: "world_cloud world_space",
    cold_wind: "guide_whitewalker",
    rocket: "firework_in[12]",
    firework: "firework_out",
    shots: "jiqiang_fire[12]",
    engine: "plane_move",
}

# What is heard all the time is more quiet than what is rare.
QUIET = "click ui_confirm ui_cancle city_click ui_slide ui_scroll ui_putdown plane_move jiqiang_fire*"


def fits(name, patterns):
    return any(fnmatch.fnmatchcase(name, pattern) for pattern in patterns.split())


def make(name):
    """The sound of this name; one that nobody has described is a soft tap."""
    random = np.random.default_rng(zlib.crc32(name.encode()))
    kind = next((kind for kind, names in KINDS.items() if fits(name, names)), tap)
    sound = kind(random)
    if kind not in LOOPS:
        sound = swell(room(random, sound), 0.002, 0.12)
    return level(sound, 0.05 if fits(name, QUIET) else 0.1)
