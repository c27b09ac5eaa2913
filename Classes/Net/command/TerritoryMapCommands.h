#pragma once

#include "Net/command/TileCommand.h"
#include "model/WorldTypes.h"

/**
 * Places or removes a building of the alliance's territory. The map changes with the push that follows, not
 * with the reply, and the success callback is never called. A large building is named by its main tile.
 */
class TerritoryBuildingCommand : public TileCommand
{
protected:
    using TileCommand::TileCommand;
    void takeAnswer(ValueDict* params) override;
};

// Fortresses

class WorldAllianceAreaCreateCommand : public TerritoryBuildingCommand
{
public:
    WorldAllianceAreaCreateCommand(unsigned point, const std::string& uid);

private:
    void take(ValueDict* params) override;
};

class WorldAllianceAreaCancelCommand : public TileCommand
{
public:
    WorldAllianceAreaCancelCommand(unsigned point, const std::string& uid);
    bool handleRecieve(ValueDict* reply) override;
};

// Towers

class WorldTowerCreateCommand : public TerritoryBuildingCommand
{
public:
    WorldTowerCreateCommand(unsigned point, const std::string& uid);
};

class WorldTowerCancelCommand : public TerritoryBuildingCommand
{
public:
    WorldTowerCancelCommand(const std::string& uid, unsigned point);
};

// Super mines

class WorldTerritoryResCreateCommand : public TerritoryBuildingCommand
{
public:
    WorldTerritoryResCreateCommand(unsigned point, WorldResourceType resourceType);
};

class WorldTerritoryResCancelCommand : public TerritoryBuildingCommand
{
public:
    WorldTerritoryResCancelCommand(const std::string& uid, unsigned point, WorldResourceType resourceType);
};

// The warehouse

class WorldTerritoryWarehouseCreateCommand : public TerritoryBuildingCommand
{
public:
    explicit WorldTerritoryWarehouseCreateCommand(unsigned point);
};

class WorldTerritoryWarehouseCancelCommand : public TerritoryBuildingCommand
{
public:
    WorldTerritoryWarehouseCancelCommand(const std::string& uid, unsigned point);
};

// Banners

class WorldTerritoryBannerCreateCommand : public TerritoryBuildingCommand
{
public:
    WorldTerritoryBannerCreateCommand(unsigned point, const std::string& flag);

private:
    void take(ValueDict* params) override;
};

class WorldTerritoryBannerCancelCommand : public TerritoryBuildingCommand
{
public:
    WorldTerritoryBannerCancelCommand(const std::string& uid, unsigned point);
};

/** For how many zones the alliance is fighting. */
class AllianceTileAttackCmd : public CommandBase
{
public:
    AllianceTileAttackCmd();
    /** Of the reply, or of the push that tells the same unasked. */
    static void takeCount(ValueDict* params);

private:
    void takeAnswer(ValueDict* params) override;
};
