#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** A position of the city. */
class TileInfo : public RefObject
{
public:
    TileInfo();
    explicit TileInfo(ValueDict* row);
    int position = 0;
    int unlock = 0;
    int state = 1; // 1 locked, 2 open
    int hide = 0;
};
