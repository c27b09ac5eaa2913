#pragma once

#include "model/WorldTypes.h"

class EnemyInfo;

/** The text ids that tell what an incoming march is about to do. The time that is left is {0}. */
struct ArrivalTexts
{
    MarchMethodType method;
    WorldCityType target;
    const char* withTime;
    const char* withoutTime;
};

/** Null where there are none. A rally reads as any attack. */
const ArrivalTexts* findArrivalTexts(MarchMethodType method, const EnemyInfo& enemy);

// Its target
bool isAtAllianceBuilding(const EnemyInfo& enemy);
bool namesOwnAlliance(const EnemyInfo& enemy);
