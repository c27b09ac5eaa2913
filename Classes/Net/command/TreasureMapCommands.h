#pragma once

#include "Net/command/CommandBase.h"

/** What the requests about treasure maps share: a refusal is a hint, and nobody is called back. */
class TreasureMapCommand : public CommandBase
{
protected:
    using CommandBase::CommandBase;
    void takeAnswer(ValueDict* params) override;
};

/** Reads the player's maps of one item that have no dig site yet. */
class WorldTreasureMapGetCommand : public TreasureMapCommand
{
public:
    explicit WorldTreasureMapGetCommand(const std::string& itemId);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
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
