#pragma once

#include "Net/command/CommandBase.h"

/** Asks for the soldiers, generals and gold that a march has brought home. */
class WorldResourceUpdateCommand : public CommandBase
{
public:
    explicit WorldResourceUpdateCommand(const std::string& marchUuid);
    bool handleRecieve(ValueDict* reply) override;

private:
    std::string m_marchUuid;
};

/** Speeds a march up with an item, and tells the player so. Its new times come as a push, before the reply.
 */
class WorldMarchSpeedUpCommand : public CommandBase
{
public:
    WorldMarchSpeedUpCommand(const std::string& marchUuid, const std::string& itemUuid, int itemId = 0);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;

    int m_itemId;
};

/** Recalls a march, with an item or without. Its turn comes as a push. */
class WorldMarchCancelCommand : public CommandBase
{
public:
    WorldMarchCancelCommand(const std::string& marchUuid, const std::string& itemUuid);
};

/** Asks for the troops of a march. */
class WorldMarchDetailUpdateCommand : public CommandBase
{
public:
    explicit WorldMarchDetailUpdateCommand(const std::string& marchUuid);
    bool handleRecieve(ValueDict* reply) override;

private:
    std::string m_marchUuid;
};

/** Asks for the army on a tile, which the success callback gets. */
class WorldMarchDetailCommand : public CommandBase
{
public:
    explicit WorldMarchDetailCommand(int tileIndex);
    bool handleRecieve(ValueDict* reply) override;

private:
    int m_tileIndex;
};

/** Asks which drill grounds have their troops out. */
class WorldMarchTroopsCommand : public CommandBase
{
public:
    static constexpr const char* updateTroops = "updateTroops"; // a notice without an object

    WorldMarchTroopsCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** Asks for all of the player's marches, because some are overdue. */
class WorldMarchTimeUpCheckCommand : public CommandBase
{
public:
    WorldMarchTimeUpCheckCommand() : CommandBase("world.user.march") {}

private:
    void takeAnswer(ValueDict* params) override;
};
