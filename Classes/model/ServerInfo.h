#pragma once

#include <string>

class ValueDict;

/** A server of the account screen's list. */
class ServerInfo
{
public:
    ServerInfo() = default;
    explicit ServerInfo(ValueDict* row);

    int id = -1;
    std::string name;
    bool bRecommend = false;
    bool bNew = false;
    std::string zone;
    std::string ip;
    int port = -1;
    std::string platformId;
    std::string nickName; // of the player there, as the next two
    int level = -1;
    std::string gameUid;
};
