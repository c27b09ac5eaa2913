#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** A blocked player. */
class ShieldInfo : public RefObject
{
public:
    std::string name;
    std::string uuid; // of the block, by which it is lifted
    std::string uid;  // of the player
    int power = 0;
    std::string pic;
    std::string abbr;
    int repLevel = 0;
    int picVer = 0;
};

/** The players whom the player has blocked, each of them once. */
class ChatShieldInfo
{
public:
    ChatShieldInfo();
    bool isShield(const std::string& uid) const;
    /** The block's own id, "" without one. */
    std::string getUuid(const std::string& uid) const;
    /** By the block's id; null without one. */
    ShieldInfo* getShieldInfo(const std::string& uuid) const;
    /** Who asks the server for a block looks here first: the list itself takes any number. */
    bool isReachLimit() const;

    /** Replaces the list; null empties it. */
    void parse(ValueArray* entries);
    void removeFromList(const std::string& uid);
    void addToList(ValueDict* entry);

    bool listLoaded = false;             // the server has answered the request for the list
    CCSafeObject<ValueArray> shieldList; // of ShieldInfo, the oldest first
    int shieldMax = 0;

private:
    ShieldInfo* find(std::string ShieldInfo::*field, const std::string& value) const;
};
