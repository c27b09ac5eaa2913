/*
 * Keeps one platform binding and its name, stored on the device under the platform plus "Name", as
 * in "facebookName"; bindPf must therefore be set before the name is read or stored.
 */
#include "model/UserPlatformInfo.h"

#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"

void UserPlatformInfo::parse(ValueDict* data)
{
    if (!data)
        return;
    bindPf = data->getText("bindPf");
    bindId = data->getText("bindId");
}

std::string UserPlatformInfo::getBindName()
{
    if (m_bindName.empty())
        m_bindName = UserDefaults::shared()->getText(bindPf + "Name");
    return m_bindName;
}

void UserPlatformInfo::setBindName(const std::string& name)
{
    m_bindName = name;
    UserDefaults::shared()->setText(bindPf + "Name", name);
}
