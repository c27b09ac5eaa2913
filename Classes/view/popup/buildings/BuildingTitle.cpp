#include "view/popup/buildings/BuildingTitle.h"

#include "controller/LocalController.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"

std::string buildingTitle(const FunBuildInfo& building)
{
    std::string title =
        localText(building.name) + " " + localText("102272", {std::to_string(building.level)});
    if (building.level >= GlobalData::shared()->maxBuildingLevel)
        title += localText("102183");
    return title;
}
