#pragma once

/** What research, items, offices and the like may improve. In percent, but for places, loads and the like. */
struct EffectId
{
    enum : int
    {
        marchGrowth = 8,
        warehouseRoom = 13,
        protectionGrowth = 38,
        woodOutput = 50,
        stoneOutput = 51,
        ironOutput = 52,
        foodOutput = 53,
        silverOutput = 54,
        marchPlaces = 56,
        hospitalGrowth = 57,
        reinforceSpeed = 58,
        monsterSpeed = 59,
        marchSpeed = 60,
        upkeepSaving = 64,
        gatheringSpeed = 65,
        trainingSpeed = 66,
        trapSpeed = 67,
        buildSpeed = 68,
        researchSpeed = 69,
        protectedResources = 72,
        hospitalPlaces = 73,
        tradeSpeed = 74,
        rallySpeed = 75,
        loadBonus = 78,
        trapPlaces = 88,
        staminaRecovery = 106,
        healingSaving = 108,
        infantrySpeed = 113, // of its training; the three other kinds follow
        healingSpeed = 121,
        lossInterval = 122, // of a burning wall
        wallDefence = 125,
        batchPlaces = 131, // for soldiers in training
        storageGrowth = 132,
        taxCut = 139,
        tradeLoad = 140,
        reinforcementPlaces = 141,
        helps = 142,
        rallyPlaces = 143,
        rallyTroops = 144,
        helpTime = 161,
        allianceMembers = 500,
        helpGrowth = 504,
        moreGatheringSpeed = 1165,
        ownZoneSpeed = 1167,
        otherZoneSlowdown = 1168,
        ownZoneYield = 1169,
        otherZoneLoss = 1170
    };
};
