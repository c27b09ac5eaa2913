#include "model/DailyActiveBoxInfo.h"

#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"

void DailyActiveBoxInfo::initData(const std::string& id)
{
    initData(LocalController::shared()->DBXMLManager()->getObjectByKey(id));
}

void DailyActiveBoxInfo::updateData(ValueDict* box)
{
    if (!box)
        return;
    box->read("point", point);
    if (ValueArray* rewards = box->getArray("info"))
        info = rewards;
}
