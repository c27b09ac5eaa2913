"""Makes the stand-in particle files.

One line of EFFECTS a look and the effects that have it. "Name_1-4" stands for four systems that are shown together:
their parts differ and add up to one effect. A file in Resources/particle goes before the stand-in.
"""
import os
import re
from plistlib import dumps

from make import ROOT, write

SOURCES = ("Resources/particle",)
GOLD, RED, GREEN, BLUE, VIOLET, WHITE, PINK = ((1, .8, .3), (1, .3, .2), (.4, 1, .4), (.35, .65, 1), (.75, .45, 1),
                                               (1, 1, 1), (1, .55, .7))

EFFECTS = {
    # burn or smoke for as long as they are shown
    "fire": """UiFire_1-6 WarFire_1-5 CityFire_1-4 BrokenCityFire_1-4 CombustionUI_1-4
        FlagFire_1-4 FireWolf_1-3 SmithyFireLoop_1-3 UiFireBarbecue_1-3 WeaponsFire_Wood_1-6 huoqiu_1-3 huoqiu1_1-3
        huoyan_1-2 fire_1-4 BrokenCityUIFire_1-4""",
    "candle": "UICandle_1-2",
    # along the edges of a button, whose caption must stay readable
    "seam": "ShowFire_1-4 ShowFireUp_1-4",
    # flare up once
    "flare": "FireGrow_1-4 FireFlicker_1-4 FireBossAttack_LD_1-4 FireBossAttack_RD_1-4 FireBossDeath_1-9",
    "sparks": "SmithyFire_1-4 rm_LD_1-5 rm_RD_1-5 Griffin_LD_1-6 Griffin_RD_1-6 Shixianggui_LD_1-4 Shixianggui_RD_1-4",
    "smoke": """BrokenCity_1-4 DrawerSmoke_1-2 ArmySmoke_1-3 ArmyMud_1-2 Fyan_1-3 daodan01_1-3 FlagDeath_1-5
        CitySmoke_1-2 Clouds guide_yan""",
    "chimney": "Smoke_1-2",
    "water": "ArmySpray_1-3 liushui_0-9 shuihua_0 pq_ls1-2 bottle_1-4 FlagOcean_1-3",
    "jet": "FountainOut_1-9",
    "ripple": "Ripple shuiwen_1-2 shuimian_0-1",
    "current": "Ripple_U River_RU River_R River_RD River_D River_LD River_L",
    "leaf": "Leaf shuye FlagTree_1-4",
    "petal": "Rose_1-3",
    "flake": "Snowflake_1-3 FlagSnow_1-5",
    # over the whole width of the screen
    "rain": "rain",
    "snow": "snow",
    # shine for as long as they are shown
    "glow": """QueueGlow_1-2 UIGlow_1-3 UIGlowLoop_1-2 UIGlow_LR_1-3 UIGlow_UD_1-3 ScienceGlow_1-3 VIPGlow_1-3
        IncreasedGlow_1-2 BaoZangGlow_1-2 SkillGlowB_1-4 SkillGlowG_1-4 SkillGlowR_1-4 SkillIconGlowB_1-4
        SkillIconGlowG_1-4 SkillIconGlowR_1-4 SkillIconGlowW_1-4 OpticalFlares_1-5 Light_1-2 JZ_guang1-3
        Spotlight_1-2 Spotlight_Glow_1-2 Spotlight_L_1_1-2 Spotlight_L_2_1-2 Spotlight_R_1_1-2 Spotlight_R_2_1-2
        Protect_CS_1-3 KingCityProtect_1-2 AllianceTerritory Medusa_1-2 Smeltingtest_Bom_1-2 researching
        Smeltingtest_Attack_1-2 Smeltingtest_lighting_1-2 Smeltingtest_fire_1-2 titans_dise titans_wenzi titans_guangquan""",
    "sparkle": """MallBag_1-3 MallBagLoop_1-3 Collection_Loop_1-4 Research_1-3 LandingChest_1-3 RankingTarget_1-3
        WishPoolReward_1-9 Feedback_1-4 Achievement_1-2 DailyActivity_1-6 Loading_1-3 LuckTurntable_1-2 Official_1-3
        Slave_1-3 CityBoss_1-5 CityMove_0-6 CityMoveUI_1-4 GuideRegional_1-7 FingerDown_1-2 Crown_1-4 shengli_1-3
        FlagAngel_1-4 FlagBlood_1-3 FlagCure_1-5 FlagKnight_1-5 FlagSun_1-4 FlagWarhammer_1-3 FlagWolf_1-2 Breath
        FlagCattle_1-5 FlagGrail_1-4 FlagKnight_L FlagKnight_R
        rw_sg1-2 Temple_1-8 TempleStar Smithy_1-3 ManualWorkshop_1-6 Treatment_1-2 SML_shanguang1 DL1-4""",
    # behind what flies
    "trail": "Collection_expF_1-3",
    "ring": "yx_1-2",
    # fly apart once
    "burst": """CollectionOut_1-9 Collection_Out_1-9 CollectionIn_1-8 Collection_Star_1-4 Collection_exp_1-5
        Collection_fig_1-5 Capacity_1-6 CardOut_1-8 CrownUp_1-8 Drop_1-3 Harvest_1-10 LevelUp_1-7
        MallBagUse_1-3 Reversal_1-4 ScienceOut_1-8 SmeltUI_end_1-5 Synthesis_1-8 Appear_1-4 Cristal_1_1-5 Cristal_2_1-5
        Cristal_3_1-5 Cristal_4_1-5 Cristal_5_1-5 shan_red_1-4 shan_green_1-4 shan_blue_1-4 jineng_1-3 baodian_1-5 d_1-2
        qz_xingxing1-2""",
    "fireworks": """Fireworks_1-5 Fireworks_1_1-5 Fireworks_2_1-5 Fireworks_3_1-5 Fireworks_4_1-5 Fireworks_5_1-5
        Fireworks_6_1-5
        Firecrackers_1-6 yanhuo_1-4""",
    "dust": """Construction_1-8 CityCollapse_1-6 shibai_1-3 shiti_1-3 Collapse_6-8 Collapse_D_1-4 Collapse_L_1-4
        Collapse_R_1-4 Collapse_U_1-4 rock_1-10 RockGolem_1-10""",
}

# What their names tell of the colour, the first that fits.
COLOURS = ((r"R_|red|Blood|Medusa|_1_\d$", RED), (r"GlowG|green|Cure|Treatment|_2_\d$", GREEN),
           (r"GlowB|blue|exp|Science|Research|Protect|_3_\d$", BLUE), (r"VIP|Smelt|Cristal|Reversal|_4_\d$", VIOLET),
           (r"GlowW|Light|Spot|Angel|Knight", WHITE))


def colour_of(name):
    return next((colour for pattern, colour in COLOURS if re.search(pattern, name)), GOLD)


def paint(colour, alpha):
    return "{%s}" % ",".join("%g" % part for part in (*colour, alpha))


def towards_white(colour, share):
    return tuple(part + (1 - part) * share for part in colour)


def system(picture, many, life, size, end, begins, ends, **more):
    return {"textureFileName": f"particle_{picture}.png", "maxParticles": many, "life": life, "lifeVariance": life * .3,
            "startSize": size, "startSizeVariance": size * .25, "endSize": end, "startColor": begins, "endColor": ends,
            **more}


def fire(name, part, parts):
    if part % 4 == 3:
        return smoke(name, part, parts)
    if part % 4 == 2:
        return system("spark", 12, 1, 8, 3, "{1,0.8,0.4,1}", "{1,0.3,0,0}", blend="add", positionVariance="{16,4}",
                      angleVariance=25, speed=90, speedVariance=30)
    size = 46 if part % 4 == 0 else 28
    begins = "{1,0.5,0.12,0.8}" if part % 4 == 0 else "{1,0.8,0.35,0.8}"
    return system("light", 30, .8, size, 8, begins, "{0.9,0.1,0,0}", blend="add", positionVariance="{13,4}",
                  angleVariance=12, speed=65, speedVariance=20)


def candle(name, part, parts):
    return system("light", 12, .5, 18 - 6 * part, 4, "{1,0.65,0.2,0.9}", "{1,0.2,0,0}", blend="add",
                  positionVariance="{2,1}", angleVariance=6, speed=30, speedVariance=8)


def seam(name, part, parts):
    if part == 0:
        return system("spark", 12, 2.4, 9, 3, "{1,0.9,0.55,0.9}", "{1,0.7,0.2,0}", blend="add", speed=3, angleVariance=180)
    return system("light", 30, 2, 15, 9, "{1,0.8,0.35,0.22}", "{1,0.6,0.1,0}", blend="add", speed=1, angleVariance=180)


def flare(name, part, parts):
    return {**(fire if "Grow" in name else candle)(name, part, parts), "duration": .4}


def smoke(name, part, parts):
    return system("smoke", 16, 2.2, 18, 60, "{0.36,0.33,0.3,0.45}", "{0.6,0.6,0.6,0}", positionVariance="{10,4}",
                  angle=80, angleVariance=14, speed=34, speedVariance=10, startSpinVariance=180, endSpinVariance=180)


def chimney(name, part, parts):
    return {**smoke(name, part, parts), "maxParticles": 7, "positionVariance": "{3,2}", "startSize": 14, "endSize": 46}


def sparks(name, part, parts):
    """Of a hammer's blow."""
    return system("spark", 10, .7, 14, 4, "{1,0.85,0.4,1}", "{1,0.3,0,0}", blend="add", duration=.5, angle=60 + 20 * part,
                  angleVariance=25, speed=150, speedVariance=40, gravity="{0,-260}")


def trail(name, part, parts):
    colour = towards_white(colour_of(name), .3 * part)
    if part == 1:  # stays where it was shed
        return system("spark", 30, .45, 30, 8, paint(colour, 1), paint(colour, 0), blend="add",
                      positionVariance="{14,14}", startSpinVariance=90)
    return system("light", 5, .35, 130 - 25 * part, 70, paint(colour, .5), paint(colour, 0), blend="add")


def jet(name, part, parts):
    """Four arcs from the corners of the basin outwards, the others straight up; dry before their three seconds end."""
    angle, speed = ((108, 190), (72, 190), (62, 170), (118, 170))[part] if part < 4 else (90, 210 + 40 * (part % 2))
    return system("light", 60, speed / 190, 16, 11, "{0.9,0.97,1,1}", "{0.55,0.8,1,0.2}", duration=1.3, angle=angle,
                  angleVariance=5, speed=speed, speedVariance=14, gravity="{0,-380}")


def current(name, part, parts):
    angle = {"U": 90, "RU": 27, "R": 0, "RD": -27, "D": -90, "LD": -153, "L": 180}[name.split("_")[1]]
    return system("light", 10, 3, 8, 22, "{0.9,0.97,1,0.6}", "{0.8,0.92,1,0}", positionVariance="{50,24}", angle=angle,
                  angleVariance=5, speed=26, speedVariance=8)


def water(name, part, parts):
    return system("light", 24, .9, 9, 5, "{0.8,0.93,1,0.8}", "{0.6,0.85,1,0}", positionVariance="{5,2}",
                  angle=90 + (part % 3 - 1) * 14, angleVariance=12, speed=110, speedVariance=25, gravity="{0,-260}")


def ripple(name, part, parts):
    return system("ring", 4, 2.4, 12, 80, "{0.85,0.95,1,0.5}", "{0.85,0.95,1,0}", positionVariance="{20,8}")


def falling(picture, colour, size):
    return lambda name, part, parts: system(
        picture, 10, 4, size, size, paint(colour, 1), paint(colour, 0), positionVariance="{70,20}", angle=250,
        angleVariance=20, speed=32, speedVariance=10, startSpinVariance=180, endSpin=180, endSpinVariance=180)


def weather(picture, many, life, size, colour, speed, spin):
    return lambda name, part, parts: system(
        picture, many, life, size, size, paint(colour, .6), paint(colour, .3), positionVariance="{420,20}", angle=262,
        angleVariance=2 if spin == 0 else 14, speed=speed, speedVariance=speed * .15, startSpin=8 if spin == 0 else 0,
        startSpinVariance=spin)


def glow(name, part, parts):
    colour = towards_white(colour_of(name), .25 * (part % 3))
    return system("light", 5, 1.6, 70 - 16 * (part % 3), 100 - 20 * (part % 3), paint(colour, .35), paint(colour, 0),
                  blend="add", positionVariance="{6,6}")


def sparkle(name, part, parts):
    colour = towards_white(colour_of(name), .3 * (part % 3))
    return system("spark", max(6, 30 // parts), 1.1, 5, 20, paint(colour, 1), paint(colour, 0), blend="add",
                  positionVariance="{42,34}", speed=14, speedVariance=8, startSpinVariance=90, endSpinVariance=90)


def ring(name, part, parts):
    return system("spark" if part else "light", 40, 1, 16, 6, "{1,0.85,0.4,0.9}", "{1,0.6,0.1,0}", blend="add",
                  mode="radius", startRadius=56, endRadius=56, angleVariance=180, turnSpeed=90)


def burst(name, part, parts):
    colour = towards_white(colour_of(name), .3 * (part % 3))
    if part == 0:
        return system("light", 3, .5, 60, 170, paint(colour, .7), paint(colour, 0), blend="add", duration=.1,
                      emissionRate=60)
    many = max(8, 48 // parts)
    return system("spark", many, .8, 22, 6, paint(colour, 1), paint(colour, 0), blend="add", duration=.15,
                  emissionRate=many * 8, angleVariance=180, speed=90 + 25 * part, speedVariance=50,
                  radialAcceleration=-60, startSpinVariance=90, endSpinVariance=180)


def fireworks(name, part, parts):
    colour = (GOLD, RED, GREEN, BLUE, VIOLET, PINK)[part % 6]
    return system("spark", 40, 1.3, 16, 5, paint(colour, 1), paint(colour, 0), blend="add", duration=.1,
                  emissionRate=600, positionVariance="{%d,%d}" % (20 * part, 20 * part), angleVariance=180, speed=150,
                  speedVariance=30, gravity="{0,-90}", radialAcceleration=-40)


def dust(name, part, parts):
    return system("smoke", 10, 1.1, 30, 90, "{0.72,0.62,0.48,0.6}", "{0.72,0.66,0.56,0}", duration=.2, emissionRate=60,
                  positionVariance="{40,10}", angleVariance=80, speed=50 + 8 * part, speedVariance=25,
                  startSpinVariance=180, endSpinVariance=180)


LOOKS = {"fire": fire, "candle": candle, "flare": flare, "smoke": smoke, "water": water, "ripple": ripple, "glow": glow,
         "sparkle": sparkle, "ring": ring, "burst": burst, "fireworks": fireworks, "dust": dust, "chimney": chimney,
         "sparks": sparks, "trail": trail, "jet": jet, "current": current, "seam": seam,
         "leaf": falling("leaf", (.55, .75, .25), 16), "petal": falling("leaf", PINK, 14),
         "flake": falling("light", WHITE, 9), "rain": weather("drop", 160, 1.1, 34, (.8, .88, 1), 1150, 0),
         "snow": weather("light", 110, 9, 11, WHITE, 140, 180)}


def members(name):
    """The names that "Name_1-4" stands for, each with its place among them."""
    span = re.fullmatch(r"(.*?)(\d+)-(\d+)", name)
    names = [f"{span[1]}{n}" for n in range(int(span[2]), int(span[3]) + 1)] if span else [name]
    return [(full, part, len(names)) for part, full in enumerate(names)]


def main(out):
    for look, names in EFFECTS.items():
        for name, part, parts in (member for names_ in names.split() for member in members(names_)):
            file = os.path.join("particle", name + ".plist")
            if not os.path.exists(os.path.join(ROOT, "Resources", file)):
                write(os.path.join(out, file), dumps(LOOKS[look](name, part, parts)))
