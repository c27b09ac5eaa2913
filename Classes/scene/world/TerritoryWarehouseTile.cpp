/*
 * Adds storing and taking back resources to the common ring. The base class builds the buttons and
 * passes on the presses that it doesn't handle itself; this class then checks the marches and the
 * stored total before it opens a panel.
 */
#include "scene/world/TerritoryWarehouseTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/QueueInfo.h"
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"
#include "view/popup/alliance/TerritoryWarehouseView.h"
#include "view/popup/hud/UIComponentOpening.h"

#include <algorithm>

namespace
{
/** Only one march at a time brings resources there or back. */
bool hasWarehouseMarch()
{
    constexpr int marchQueue = 5;
    return std::ranges::any_of(
        GlobalData::shared()->queueMap,
        [](const auto& entry)
        {
            // Entries of other queues are skipped before the march is looked up. An entry whose
            // march isn't found doesn't count as busy.
            const MarchInfo* march = entry.second.type == marchQueue
                                         ? WorldController::getInstance()->findMarch(entry.second.uuid)
                                         : nullptr;
            return march && march->isOwn() && march->marchType == MarchMethodType::warehouse;
        });
}

void hintInMiddle(const char* textId)
{
    CCCommonUtils::flyHint("", "", localText(textId), 3, 0, true);
}
} // namespace

TerritoryWarehouseTile::TerritoryWarehouseTile(WorldCityInfo& tile)
    : TerritoryRing(tile, TerritoryRingKinds::warehouse)
{
}

void TerritoryWarehouseTile::updateView()
{
    TerritoryRing::updateView();
    constexpr int takeBackPlace = 2;
    // The action is checked as well as the place, because place 2 holds the details button while
    // the warehouse is being built, and that one must stay enabled.
    if (getButtonState(takeBackPlace) == TileButtonTakeBack &&
        GlobalData::shared()->territoryStorageTotal == 0)
        setButtonEnable(takeBackPlace, false);
}

void TerritoryWarehouseTile::openDetails(WorldCityInfo& building)
{
    const AAreaState state = building.warehouseInfo.state;
    if (state == AAreaState::building || state == AAreaState::unfinished)
        TerritoryRing::openDetails(building);
    else if (state == AAreaState::ungarrisoned)
        openPanel(TerritoryWarehouseDetailView::create(building));
}

void TerritoryWarehouseTile::doOwnAction(TileButtonState action)
{
    // The building may have gone while the ring was open.
    if (!findBuilding())
        return;
    const int index = static_cast<int>(getBuildingIndex());
    if (action == TileButtonStore)
    {
        if (hasWarehouseMarch())
            hintInMiddle("115522");
        else
            openPanel(TerritoryWarehouseView::create(index, true));
    }
    else if (action == TileButtonTakeBack)
    {
        // Checked again at the press, since the button is greyed only when the view updates and
        // the total may have changed since.
        if (GlobalData::shared()->territoryStorageTotal != 0)
            openPanel(TerritoryWarehouseView::create(index, false));
        else
            hintInMiddle("115478");
    }
}
