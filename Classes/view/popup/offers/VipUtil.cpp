#include "view/popup/offers/VipUtil.h"

#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"

int VipUtil::getVipLevel(long points)
{
    const CCRapidXMLParser* database = LocalController::shared()->DBXMLManager();
    if (!database)
        return 0;
    const ValueDict* levels = database->getGroupByKey("vip");
    for (int level = levels->count(); level > 1; --level)
    {
        const ValueDict* row = levels->getDict(std::to_string(VipConstants::VIP_DATA_ID_OFFSET + level - 1));
        if (row && row->getLong("point") <= points)
            return level;
    }
    return 1;
}

int VipUtil::getVipItemValueByKey(const std::string& /*id*/, const std::string& /*key*/)
{
    PENDING();
    return 0;
}

int VipUtil::getCurVipValueByKey(const std::string& /*key*/)
{
    PENDING();
    return 0;
}

bool VipUtil::showVIPActiveView()
{
    PENDING();
    return false;
}
