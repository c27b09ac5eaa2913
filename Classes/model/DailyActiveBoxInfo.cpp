/*
 * Fills a reward box from its table row or from the server's data.
 */
#include "model/DailyActiveBoxInfo.h"

#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

void DailyActiveBoxInfo::initData(const std::string& id)
{
    initData(rowOf(id));
}

void DailyActiveBoxInfo::updateData(ValueDict* box)
{
    if (!box)
        return;
    box->read("point", point);
    // Replaces the whole array and adds nothing to the old one.
    if (ValueArray* rewards = box->getArray("info"))
        info = rewards;
}
