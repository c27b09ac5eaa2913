/*
 * Creates autoreleased offices and fills them from a table row; the holder's name, uid and
 * portrait are left alone.
 */
#include "model/OfficeInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

OfficeInfo* OfficeInfo::create()
{
    auto* made = new OfficeInfo();
    made->autorelease();
    return made;
}

void OfficeInfo::parse(ValueDict* data)
{
    if (!data)
        return;
    id = data->getInt("id");
    name = localText(data->getText("name"));
    tips = CCCommonUtils::splitString(data->getText("tips"), ";");
    params = CCCommonUtils::splitString(data->getText("param"), ";");
    icon = data->getText("icon");
    data->read("picVer", picVer);
    readWorldTime(data, "appointTime", appointTime);
    // 216008 is still an official, 216009 the first servant. The id has to be read before this.
    isServant = id > lastOfficial;
}
