/*
 * Carries a building over to the data of its next level and words the message about it.
 */
#include "model/NextLevel.h"

#include "controller/LocalController.h"
#include "model/FunBuildInfo.h"

void takeNextLevel(FunBuildInfo& building, const FunBuildInfo& next)
{
    building.state = FunBuildInfo::idle;
    building.updateTime = 0;
    // Both this test and the copy need the old values, so they come before `exp` and `level` are
    // overwritten.
    if (next.level > building.level || building.oldExp == 0) // else the server has told of this level before
        building.oldExp = building.exp;
    building.exp = next.exp;
    building.level = next.level;
    building.time = next.time;
    building.silver = next.silver;
    building.wood = next.wood;
    building.food = next.food;
    building.iron = next.iron;
    building.stone = next.stone;
    building.item = next.item;
    building.building = next.building;
    building.destroyTime = next.destroyTime;
    building.nextLevelParas = next.nextLevelParas;
    // Numbers run from 1 without a gap: the first missing one ends the loop, and entries of the
    // building beyond it stay.
    for (int i = 1; next.paras.contains(i); ++i)
        building.paras[i] = next.paras.at(i);
}

std::string finishedText(const FunBuildInfo& building, int level)
{
    return localText("137480", {localText(building.name), " Lv" + std::to_string(level) + " "});
}
