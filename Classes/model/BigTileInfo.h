#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A zone of the city that is opened as a whole. */
class BigTileInfo : public RefObject
{
public:
    enum State
    {
        locked = 1,
        open = 2,
        lockedWithoutMark = 16
    };

    BigTileInfo() = default;
    /** From a row of the table "position_unlock". */
    explicit BigTileInfo(ValueDict* row);
    void setOpen();

    int id = 0;
    int unlock = 0; // as the table says it: 0 locked, 1 open, 2 locked without a mark
    int silver = 0;
    int wood = 0;
    int stone = 0;
    int food = 0;
    int iron = 0;
    int lv = 0;           // of the main city
    std::string position; // those it covers, separated by ";"
    int state = locked;
    int pos = 0; // the place in the city that shows its lock
    int gold = 0;
    bool inner = false;
};
