#pragma once

#include <string>

/** A kingdom in the list of all. */
class ServerListInfo
{
public:
    int id = 0;
    std::string name;
    bool hot = false;
    int pictureNumber = 0; // 1 to 6
    int x = 0;             // its cell on the list's own map, which is not the world's grid
    int y = 0;
    std::string banner;
    std::string kingName;
    std::string abbr; // of the king's alliance
};
