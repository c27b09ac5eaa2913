/*
 * Fills a gift from the server's dictionary.
 */
#include "model/AllianceGiftInfo.h"

#include "engine/base/ValueDict.h"

AllianceGiftInfo* AllianceGiftInfo::create()
{
    auto* made = new AllianceGiftInfo();
    made->autorelease();
    return made;
}

// Overwrites each field without asking whether its key was sent, so it needs the whole gift and is
// not fit for a message that holds just the changes.
void AllianceGiftInfo::updateInfo(ValueDict* gift)
{
    id = gift->getText("id");
    icon = gift->getText("icon");
    desc = gift->getText("desc");
    name = gift->getText("name");
    giftId = gift->getText("giftId");
    gifttype = gift->getInt("gifttype");
    giftlevel = gift->getInt("giftlevel");
    timeleft = gift->getDouble("timeleft");
    valid = gift->getInt("valid");
    item = gift->getInt("item");
    exp = gift->getInt("exp");
    para = gift->getInt("para");
}
