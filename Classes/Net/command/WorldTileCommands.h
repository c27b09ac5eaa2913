#pragma once

#include "Net/command/TileCommand.h"
#include "engine/base/Geometry.h"

/** The tiles and marches round a tile, for the map on the screen. */
class WorldCommand : public CommandBase
{
public:
    /** Type 0 is a whole area, 1 that of one tile that matters. A kingdom of -1 is the current one. */
    WorldCommand(const Point& tile, int timeStamp, unsigned type, int kingdomId);
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;
    int getServerId() const { return m_serverId; }

private:
    bool isForThisArea(const ValueDict* params) const;

    int m_timeStamp;
    Point m_tile;
    unsigned m_type;
    int m_serverId;
};

/** The player no longer looks at the map. */
class WorldLeaveCommand : public OneWayCommand
{
public:
    WorldLeaveCommand();
};

/** More about what is on a tile. */
class WorldDetailCommand : public TileCommand
{
public:
    /** A notice with the reply's params, when they tell a boss's hit points. */
    static constexpr const char* bossDetail = "msg.world.defail.view";

    WorldDetailCommand(unsigned index, int serverId);
    bool handleRecieve(ValueDict* reply) override;
};

/** A request whose reply is only its callbacks' business. */
class TileQueryCommand : public TileCommand
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    using TileCommand::TileCommand;
};

/** More fights at a tile. No screen sends it. */
class WorldBuyPVECommand : public TileQueryCommand
{
public:
    explicit WorldBuyPVECommand(unsigned index) : TileQueryCommand("world.pve.count.buy", index) {}
};

/** What scouting a tile takes. */
class WorldScoutDetailCommand : public TileQueryCommand
{
public:
    /**
     * A notice with the reply's params. After a lost reply the next one about this tile comes to the older
     * command, whose panel may have closed.
     */
    static constexpr const char* scoutDetail = "msg.world.scout.detail";

    explicit WorldScoutDetailCommand(unsigned index) : TileQueryCommand("world.scout.detail", index) {}
    bool handleRecieve(ValueDict* reply) override;
};

/** Uses an item on a tile. */
class WorldAddItemCommand : public TileCommand
{
public:
    WorldAddItemCommand(unsigned index, const std::string& itemUuid);
    bool handleRecieve(ValueDict* reply) override;
};

/** Where the alliance's cities and fortresses lie, for the minimap. */
class GetAllianceMemberPointCommand : public CommandBase
{
public:
    static constexpr const char* memberPointBack = "getMemberPointBack"; // a notice with the reply's params

    GetAllianceMemberPointCommand();

private:
    void take(ValueDict* params) override;
};
