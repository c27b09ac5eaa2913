#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A zone of the city that is opened as a whole. */
class BigTileInfo : public RefObject
{
public:
    BigTileInfo();
    explicit BigTileInfo(ValueDict* row);
    int id = 0;
    int unlock = 0;
    int silver = 0;
    int wood = 0;
    int stone = 0;
    int food = 0;
    int iron = 0;
    int lv = 0;           // of the main city
    std::string position; // those it covers, separated by ";"
    int state = 1;        // 1 locked, 2 open, 16 locked without a mark
    int pos = 0;
    int gold = 0;
    bool inner = false;
};
