#pragma once

#include <string>

class ValueDict;

/** A binding of the account to an outside platform. */
class UserPlatformInfo
{
public:
    void parse(ValueDict* data);
    /** The player's name there; the device remembers it. */
    std::string getBindName();
    void setBindName(const std::string& name);

    std::string bindPf; // the platform, such as "facebook"
    std::string bindId;

private:
    std::string m_bindName;
};
