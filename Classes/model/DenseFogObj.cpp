/*
 * Keeps the time at which the clearing of a tile's fog ends and compares it with the world clock
 * at each question, so a clearing stops counting by itself once its time has passed.
 */
#include "model/DenseFogObj.h"

#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"

void DenseFogObj::parseJson(const JsonItem* tile)
{
    m_clarFogEndTime = realOf(JsonItem::getText(tile, "et1"));
    // An area has hundreds of tiles without fog.
    if (m_clarFogEndTime == 0)
        return;
    LOG_INFO("%lf", WorldController::getInstance()->getTime());
    LOG_INFO("m_clarFogEndTime = %lf", m_clarFogEndTime);
}

bool DenseFogObj::isClearing() const
{
    return m_clarFogEndTime > WorldController::getInstance()->getTime();
}

bool DenseFogObj::isSelfClearing() const
{
    if (!isClearing())
        return false;
    // The end time doesn't tell whose march it is, so the marches are searched for one that ends
    // at `cityIndex`, which has to be set before.
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        if (march.isOwn() && march.marchType == MarchMethodType::clearFog && march.endPointIndex == cityIndex)
            return true;
    return false;
}
