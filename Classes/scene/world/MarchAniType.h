/*
 * Numbers the animations explicitly; gatherers, scouts and traders each have one value for the
 * body and one for the clothes.
 */
#pragma once

/** The map's animations of numbered frames. */
enum class MarchAniType
{
    blueShield = 0,
    yellowShield = 1,
    gathererBody = 2,
    gathererClothes = 3,
    scoutBody = 4,
    scoutClothes = 5,
    traderBody = 6,
    traderClothes = 7,
    edgeLight = 8,
    monsterAttack = 9,
    monsterDeath = 10,
    monsterIdle = 11,
    trebuchetIdle = 12,
    trebuchetAttack = 13,
    territory = 14
};
