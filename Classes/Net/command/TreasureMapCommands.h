#pragma once

#include "Net/command/CommandBase.h"

/** What the requests about treasure maps share: a refusal is a hint, and nobody is called back. */
class TreasureMapCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    using CommandBase::CommandBase;
};

/** Reads the player's maps of one item that have no dig site yet. */
class WorldTreasureMapGetCommand : public TreasureMapCommand
{
public:
    explicit WorldTreasureMapGetCommand(const std::string& itemId);
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
};

/** Ends a march's digging, for gold. */
class WorldTreasureMapSpeedupCommand : public TreasureMapCommand
{
public:
    explicit WorldTreasureMapSpeedupCommand(const std::string& marchUuid);

private:
    void take(ValueDict* params) override;

    std::string m_marchUuid;
};

class WorldTreasureMapDestroyCommand : public TreasureMapCommand
{
public:
    explicit WorldTreasureMapDestroyCommand(const std::string& treasureUuid);

private:
    void take(ValueDict* params) override;
};
