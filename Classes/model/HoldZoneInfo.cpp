/*
 * Reads from JSON who holds a zone and who is taking it, and compares them with the player or with
 * another zone. Both readers end with `checkHoldingError`, which needs the taker's uid and the end
 * time to be read already.
 */
#include "model/HoldZoneInfo.h"

#include "Ext/Everyday.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"

#include <limits>

void HoldZoneInfo::paserJson(const JsonItem* item)
{
    holdAlliance = JsonItem::getText(item, "hold_alliance");
    holdAllianceName = JsonItem::getText(item, "hold_allianceName");
    holdUid = JsonItem::getText(item, "hold_uid");
    holdingAlliance = JsonItem::getText(item, "holding_alliance");
    holdingUid = JsonItem::getText(item, "holding_uid");
    holdingUserName = JsonItem::getText(item, "holding_user_name");
    holdingEndTime = realOf(JsonItem::getText(item, "holding_end_time"));
    checkHoldingError();
}

void HoldZoneInfo::parseWorldJson(const JsonItem* tile)
{
    holdingUid = JsonItem::getText(tile, "ho");
    holdAllianceName = JsonItem::getText(tile, "o1");
    holdingEndTime = realOf(JsonItem::getText(tile, "et2"));
    checkHoldingError();
}

void HoldZoneInfo::checkHoldingError()
{
    // An overdue time becomes the largest double, so that a later check finds nothing overdue.
    // Without a taker the time stays as read.
    if (isHolding() && holdingEndTime < WorldController::getInstance()->getTime())
        holdingEndTime = std::numeric_limits<double>::max();
}

bool HoldZoneInfo::isSelfHolded() const
{
    return isHolded() && holdAllianceName == player().allianceInfo.abbr;
}

bool HoldZoneInfo::isTheSameHolder(const HoldZoneInfo* other) const
{
    // Two zones that nobody holds both have an empty name, yet do not count as having the same
    // holder.
    return isHolded() && other && holdAllianceName == other->holdAllianceName;
}

bool HoldZoneInfo::isSelfHolding() const
{
    return isHolding() && holdingUid == player().uid;
}
