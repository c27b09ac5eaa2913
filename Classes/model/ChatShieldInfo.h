#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ShieldInfo;
class ValueDict;

/** The players whom the player has blocked. */
class ChatShieldInfo
{
public:
    ChatShieldInfo();
    bool isShield(const std::string& uid);
    /** The block's own id, "" without one. */
    std::string getUuid(const std::string& uid);
    ShieldInfo* getShieldInfo(const std::string& uuid);
    bool isReachLimit();
    void parse(ValueArray* entries);
    void removeFromList(const std::string& uid);
    void addToList(ValueDict* entry);

    bool listLoaded = false;
    CCSafeObject<ValueArray> shieldList;
    int shieldMax = 0;
};
