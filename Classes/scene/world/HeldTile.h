#pragma once

#include "model/WorldCityInfo.h"

/**
 * A tile's record, for a view that may outlive it: dialogs and replies keep views alive when the map has
 * dropped its tiles. It leads to the world's record while there is one, and else to a copy from the start.
 */
class HeldTile
{
public:
    explicit HeldTile(const WorldCityInfo& tile) : m_copy(tile) {}
    /** The tile at that index; an empty record when it is not loaded. */
    explicit HeldTile(unsigned index);

    /** Good until the end of the frame. */
    WorldCityInfo& operator*() const;
    WorldCityInfo* operator->() const { return &**this; }

private:
    mutable WorldCityInfo m_copy;
};
