/*
 * Turns a slider position into an amount of one resource, limited by the player's stock and by the
 * load that the other rows leave free. The rows share their totals through AllianceManager, and a
 * notice after each move lets the view sum them again.
 */
#include "view/popup/alliance/AllianceResourceCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "model/PlayerInfo.h"

#include <algorithm>

/** The text id of what forbids it, or "". */
static const char* obstacleOf(int type, const PlayerInfo* receiver)
{
    const int needed = ResourceTransferRow::openLevel(type);
    if (FunBuildController::getInstance()->getMainCityLv() < needed)
        return "115088";
    return receiver->mainCityLv < needed ? "115083" : "";
}

AllianceResourceCell* AllianceResourceCell::create(PlayerInfo* receiver, int row)
{
    return createWith<AllianceResourceCell>(&AllianceResourceCell::init, receiver, row);
}

bool AllianceResourceCell::init(PlayerInfo* receiver, int row)
{
    initRow(row, obstacleOf(kinds[row].type, receiver));
    return true;
}

int AllianceResourceCell::weight() const
{
    // At least 1, because sliderMoved divides by it.
    return std::max(CCCommonUtils::getResourceLoadByType(kind().type), 1);
}

void AllianceResourceCell::resetData()
{
    ResourceTransferRow::resetData();
    m_valueTxt->setString("0");
}

void AllianceResourceCell::sliderMoved(float share)
{
    AllianceManager* trade = AllianceManager::getInstance();
    // Must come before choose: tradeTotal still contains this row's old load, so taking that off
    // leaves the load of the others. With a limit of 1000, a weight of 4 and 600 in other rows,
    // most is up to 250 and room is 100.
    trade->tradeOtherTotal = trade->tradeTotal - getLoad();
    const int most = std::min(CCCommonUtils::getCurResourceByType(kind().type), trade->tradeLimit / weight());
    const int room = std::max(trade->tradeLimit - trade->tradeOtherTotal, 0) / weight();
    choose(static_cast<double>(share) * std::max(most, 0), most, std::min(room, std::max(most, 0)));
    post(changed, std::to_string(kind().type));
}
