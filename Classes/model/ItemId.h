#pragma once

/** The items that the game itself knows, by their ids in the table "goods". */
struct ItemId
{
    enum : int
    {
        randomMove = 200001, // to a place that the server picks
        cityMove = 200002,
        recall = 200004,
        beginnersMove = 200005,
        rallyRecall = 200006,
        allianceMove = 200008,
        gift = 200010, // what sending one to a player uses up
        horn = 200011,
        severalGifts = 200013,  // likewise for several of the same thing
        giftToMembers = 200014, // likewise for one each to several members
        nameScroll = 200021,
        portraitBrush = 200026,
        woodBoost = 200027,
        foodBoost = 200028,
        ironBoost = 200029,
        stoneBoost = 200030,
        buildingMove = 200032,
        wallRepair = 200033,
        talentReset = 200040,
        firstTreasureMap = 200042,
        lastTreasureMap = 200046,
        oneMinute = 200200, // of a queue's time, as the next
        fiveMinutes = 200201,
        smallStamina = 200380,
        stamina = 200381,
        largeStamina = 200382,
        gatheringBoost = 200427,
        tutorialItem = 200452,
        materialBox = 200603,
        firework = 200680,
        colourfulFirework = 200681,
        firstMaterial = 201010,
        lastMaterial = 201120,
        trialTicket = 209182,
        portReward = 210002, // has a sign of its own at the port
        dragonGift = 211001,
        secondDragonGift = 211002
    };
};
