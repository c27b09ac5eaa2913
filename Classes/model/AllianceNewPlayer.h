#pragma once

#include <string>

/** A newcomer to greet. */
class AllianceNewPlayer
{
public:
    std::string uid;
    std::string name;
    std::string pic;
    int picVer = 0;
    int msgType = 0;
};
