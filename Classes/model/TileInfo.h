#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** A position of the city. */
class TileInfo : public RefObject
{
public:
    enum State
    {
        locked = 1,
        open = 2
    };

    TileInfo() = default;
    /** From a row of the table "position". */
    explicit TileInfo(ValueDict* row);
    void setOpen();

    int position = 0;
    int unlock = 0; // as the table says it: 1 is open from the start
    int state = locked;
    int hide = 0; // 1: not to be used even when it is open
};
