#pragma once

/** What a button of a ring does. The number names its picture. */
enum TileButtonState : int
{
    TileButtonNone = -1,
    TileButtonTeleport = 0,
    TileButtonOccupy = 1,
    TileButtonInfo = 2, // the owner's profile
    TileButtonScout = 3,
    TileButtonAttack = 4,
    TileButtonTroops = 5,
    TileButtonRecall = 6,
    TileButtonRally = 7,
    TileButtonEnterCity = 8,
    TileButtonReinforce = 9,
    TileButtonResourceHelp = 10,
    TileButtonDetails = 11,
    TileButtonExplore = 12,
    TileButtonSpeedUpMarch = 15,
    TileButtonRecallMarch = 16,
    TileButtonAllianceWar = 17,
    TileButtonKingdom = 18, // who rules it
    TileButtonAppoint = 19,
    TileButtonItemStatus = 20,
    TileButtonMonsterSiege = 21,
    TileButtonInviteTeleport = 22,
    TileButtonGarrison = 23, // of a territory's building; one picture for what the troops do there
    TileButtonGarrisonFinished = 24,
    TileButtonGarrisonDamaged = 25,
    TileButtonGatherTogether = 27,
    TileButtonSpeedUpDig = 28,
    TileButtonStore = 29,
    TileButtonTakeBack = 30,
    TileButtonPurpose = 31,  // what a building is for
    TileButtonMarkLine = 32, // clears the alliance's rally point
    TileButtonLeaderOrder = 33,
    TileButtonTreasure = 34,
    TileButtonStationedTroops = 36,
    TileButtonClearFog = 37
};
