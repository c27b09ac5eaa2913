/*
 * Keeps the blocked players and answers questions about them. Lookups go through `find`, which
 * walks the list and compares one text field, given as a member pointer. New entries pass through
 * addToList, which refuses a uid that is held, so removeFromList has to take out one entry at
 * most.
 */
#include "model/ChatShieldInfo.h"

#include "engine/base/ValueDict.h"

ChatShieldInfo::ChatShieldInfo() : shieldList(ValueArray::create()) {}

ShieldInfo* ChatShieldInfo::find(std::string ShieldInfo::*field, const std::string& value) const
{
    // The cast is unchecked: shieldList is public, and nothing but ShieldInfo may be put into it.
    for (RefObject* entry : *shieldList)
        if (auto* blocked = static_cast<ShieldInfo*>(entry); blocked->*field == value)
            return blocked;
    return nullptr;
}

bool ChatShieldInfo::isShield(const std::string& uid) const
{
    return find(&ShieldInfo::uid, uid) != nullptr;
}

std::string ChatShieldInfo::getUuid(const std::string& uid) const
{
    const ShieldInfo* blocked = find(&ShieldInfo::uid, uid);
    return blocked ? blocked->uuid : "";
}

ShieldInfo* ChatShieldInfo::getShieldInfo(const std::string& uuid) const
{
    return find(&ShieldInfo::uuid, uuid);
}

// A limit of -1 becomes 4294967295, which is out of reach, while 0, the default, is reached even
// by an empty list.
bool ChatShieldInfo::isReachLimit() const
{
    // Unsigned, so that a negative limit is none.
    return static_cast<unsigned>(shieldList->count()) >= static_cast<unsigned>(shieldMax);
}

void ChatShieldInfo::parse(ValueArray* entries)
{
    shieldList->clear();
    for (ValueDict* entry : recordsOf(entries))
        addToList(entry);
}

void ChatShieldInfo::removeFromList(const std::string& uid)
{
    if (ShieldInfo* blocked = find(&ShieldInfo::uid, uid))
        shieldList->remove(blocked);
}

void ChatShieldInfo::addToList(ValueDict* entry)
{
    const std::string uid = entry->getText("other");
    // The entry that is held stays unchanged; newer data for the same uid are dropped.
    if (isShield(uid))
        return;
    auto* blocked = new ShieldInfo();
    blocked->uid = uid;
    blocked->uuid = entry->getText("uuid");
    blocked->name = entry->getText("name");
    blocked->repLevel = entry->getInt("repLevel");
    blocked->pic = entry->getText("pic");
    blocked->picVer = entry->getInt("picVer");
    blocked->power = entry->getInt("power");
    blocked->abbr = entry->getText("abbr");
    shieldList->add(blocked);
    // The list holds its own reference; without this the one from `new` would keep the object
    // alive for good.
    blocked->release();
}
