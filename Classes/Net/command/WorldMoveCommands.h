#pragma once

#include "Net/command/TileCommand.h"

/** A move of the player's city within its kingdom. With a target of 0 the server picks the tile. */
class CityMoveCommand : public TileCommand
{
public:
    bool handleRecieve(ValueDict* reply) override;
    /** Of the alliance's invitation that the move answers. */
    void addMailUid(const std::string& uid);

protected:
    using TileCommand::TileCommand;
    virtual void refused(ValueDict* params) { failWithHint(params); }
    virtual void moved(ValueDict* params);

private:
    std::string m_mailUid;
};

/** With an item. */
class WorldCityMoveCommand : public CityMoveCommand
{
public:
    WorldCityMoveCommand(unsigned index, const std::string& itemUuid);
    /** From 1 on it is a move to the alliance, with that item. */
    void setAlMovType(int type);

private:
    void moved(ValueDict* params) override;
    void spendItem();

    int m_allianceMoveType = 0;
};

class WorldCityMoveGoldCommand : public CityMoveCommand
{
public:
    explicit WorldCityMoveGoldCommand(unsigned index);

private:
    void refused(ValueDict* params) override;
    void moved(ValueDict* params) override;
};

/** Into another kingdom: the player is logged out, and in again on its server. The sender locks the map. */
class WorldCrossCityMoveCommand : public TileCommand
{
public:
    WorldCrossCityMoveCommand(unsigned index, const std::string& itemUuid, int serverId);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** Declines the alliance's invitation to move. */
class RefuseTeleportCommand : public CommandBase
{
public:
    explicit RefuseTeleportCommand(const std::string& mailId);
    bool handleRecieve(ValueDict* reply) override;
};

/** The free place nearest to that of an invitation. No screen sends it. */
class GetNearestPointCommand : public CommandBase
{
public:
    GetNearestPointCommand(unsigned index, const std::string& mailUid);

private:
    void takeAnswer(ValueDict* params) override;

    std::string m_mailUid;
};

/** Builds a destroyed city anew, where the server finds room. */
class RebuildCommand : public CommandBase
{
public:
    RebuildCommand();
};
