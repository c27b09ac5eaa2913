/*
 * Fits the common ring to super mines, which are first built and then gathered from. The server's
 * answer goes through readDetail and readBuilding into the map's record of the mine, and the icon
 * is chosen from that record afterwards. Building and gathering arrive under the same keys, so the
 * state decides which pair of fields they end up in. A tap on gathering is checked against the
 * castle's level before troops are sent.
 */
#include "scene/world/TerritoryResourceTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/TerritoryResourceDetailView.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
/** It shows what it holds, no longer its defence. */
bool isReady(const WorldCityInfo& tile)
{
    const AAreaState state = tile.superMineInfo.state;
    return state == AAreaState::ungarrisoned || state == AAreaState::damaged ||
           state == AAreaState::depleting;
}

/** Why the player's castle doesn't let him gather that in a super mine; empty when it does. */
std::string refuseGathering(WorldResourceType resource)
{
    const FunBuildController* city = FunBuildController::getInstance();
    const int castle = FunBuildController::getInstance()->getMainCityLv();
    const int leastForMines = GlobalData::shared()->territoryResourceTileOn;
    if (castle < leastForMines)
        return localText("115548", {std::to_string(leastForMines)});
    // Stone and iron have a level of their own on top of the common one; for others 0 leaves the
    // decision to the first check. With a common level of 10 and iron at 20, a castle of 15 may
    // gather the others but is refused iron, with 20 in the message.
    const int needed = resource == WorldResourceType::stone  ? city->m_stoneOpenLv
                       : resource == WorldResourceType::iron ? city->m_ironOpenLv
                                                             : 0;
    if (castle >= needed)
        return "";
    return localText("108666", {std::to_string(needed),
                                AllianceTerritoryInfo::getSuperMineName(static_cast<int>(resource))});
}
} // namespace

TerritoryResourceTile::TerritoryResourceTile(WorldCityInfo& tile)
    : TerritoryRing(tile, TerritoryRingKinds::superMine)
{
}

void TerritoryResourceTile::readDetail(const ValueDict* detail, WorldCityInfo& building)
{
    // The base's version is not called, so the soldier counts are not read for a mine.
    if (detail->has("territory"))
        readBuilding(detail->dict("territory"), building);
    detail->read("tq", building.superMineInfo.quantity);
    // Only the key's presence counts, and an answer without it switches the effect off for the
    // whole game.
    GlobalData::shared()->territoryEffectOn = detail->has("territory_positive_effect") ? 1 : 0;
}

/** Speed and start are those of the gathering once it stands, and of no use before anybody builds. */
void TerritoryResourceTile::readBuilding(const ValueDict* territory, WorldCityInfo& building)
{
    SuperMineInfo& mine = building.superMineInfo;
    // Kept before the base reads the answer, which overwrites both fields whatever the state.
    const double buildingSpeed = mine.buildingSpeed;
    const double buildingStart = mine.startTime;
    TerritoryRing::readBuilding(territory, building);
    if (territory->has("resType"))
        mine.resourceType = static_cast<WorldResourceType>(territory->getInt("resType"));
    if (mine.state == AAreaState::building)
        return;
    if (isReady(building))
    {
        // Taken over only when the answer brought a speed; otherwise the old gathering speed
        // stays. If the building speed was 5 and a ready mine's answer says 8, gathering gets 8
        // and building goes back to 5 below.
        if (territory->has("buildingSpd"))
            mine.gatherSpeed = mine.buildingSpeed;
        if (territory->has("startTime"))
            mine.gatherStartTime = mine.startTime;
        if (territory->has("stat"))
        {
            // A relative move, so each further answer would shift them again; init asks for just
            // one.
            m_iconNode->moveBy(-20, 0);
            m_title->moveBy(-20, 0);
        }
    }
    // Reached in every state but building, also when the mine is not ready.
    mine.buildingSpeed = buildingSpeed;
    mine.startTime = buildingStart;
}

std::string TerritoryResourceTile::getIcon() const
{
    const WorldCityInfo* building = findBuilding();
    // An empty name makes updateView leave the icon out.
    if (!building)
        return "";
    return isReady(*building)
               ? CCCommonUtils::getResourceIconByType(static_cast<int>(building->superMineInfo.resourceType))
               : TerritoryRing::getIcon();
}

void TerritoryResourceTile::openDetails(WorldCityInfo& building)
{
    openPanel(TerritoryResourceDetailView::create(building));
}

void TerritoryResourceTile::doOwnAction(TileButtonState action)
{
    const WorldCityInfo* building = findBuilding();
    // The resource type comes with the details, so before they arrive there is nothing to check
    // the castle against.
    if (action != TileButtonGatherTogether || !building || !isDetailLoaded())
        return;
    const std::string refusal = refuseGathering(building->superMineInfo.resourceType);
    if (refusal.empty())
        sendTroops();
    else
        YesNoDialog::showVariableTitle(refusal, nullptr, localText("confirm"));
}
