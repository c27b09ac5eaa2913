#pragma once

#include <string>

/** A newcomer to greet. */
class AllianceNewPlayer
{
public:
    std::string uid;
    std::string name;
    std::string pic;
    std::string picVer;
    int msgType = 0;
};
