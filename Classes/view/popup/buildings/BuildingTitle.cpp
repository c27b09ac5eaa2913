/*
 * Puts a building's localized name and level into one title, with an extra text added to the level
 * once it reaches the highest allowed.
 */
#include "view/popup/buildings/BuildingTitle.h"

#include "controller/LocalController.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"

std::string markedLevel(const FunBuildInfo& building)
{
    const std::string level = localText("102272", {std::to_string(building.level)});
    return building.level >= GlobalData::shared()->maxBuildingLevel ? level + localText("102183") : level;
}

std::string buildingTitle(const FunBuildInfo& building)
{
    return localText(building.name) + " " + markedLevel(building);
}
