#pragma once

#include "Net/command/CommandBase.h"

/** A request about one tile of the world map, its "point". Several of one key may wait, each for its tile. */
class TileCommand : public CommandBase
{
protected:
    TileCommand(const std::string& key, unsigned index);

    unsigned getIndex() const { return m_index; }
    bool namesTile(const ValueDict* params, const char* tileKey = "point") const;
    /** The params of a reply with this command's key and tile; else null. */
    ValueDict* paramsForTile(ValueDict* reply);
    /** True for a refusal, which the fail callback then hears of. */
    bool failQuietly(ValueDict* params);
    /** Shows a refusal as a hint; the fail callback gets the tile that it names. */
    void failWithHint(ValueDict* params, const char* tileKey = "point");

private:
    unsigned m_index;
};
