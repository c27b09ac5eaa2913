#include "model/ChatShieldInfo.h"

#include "engine/base/Log.h"

ChatShieldInfo::ChatShieldInfo() : shieldList(ValueArray::create()) {}

bool ChatShieldInfo::isShield(const std::string& /*uid*/)
{
    PENDING();
    return false;
}

std::string ChatShieldInfo::getUuid(const std::string& /*uid*/)
{
    PENDING();
    return {};
}

ShieldInfo* ChatShieldInfo::getShieldInfo(const std::string& /*uuid*/)
{
    PENDING();
    return nullptr;
}

bool ChatShieldInfo::isReachLimit()
{
    PENDING();
    return false;
}

void ChatShieldInfo::parse(ValueArray* /*entries*/)
{
    PENDING();
}

void ChatShieldInfo::removeFromList(const std::string& /*uid*/)
{
    PENDING();
}

void ChatShieldInfo::addToList(ValueDict* /*entry*/)
{
    PENDING();
}
