#pragma once

#include "Net/command/CommandBase.h"

/** Takes the player to a wild monster of that level and opens its tile, whatever he has opened since. */
class GetNextlvMonsterCommand : public CommandBase
{
public:
    static constexpr const char* noneFound = "hunt_monster_msg_callback"; // a notice without an object

    explicit GetNextlvMonsterCommand(int level);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** Opens the world where the server wants the player to hunt. No screen sends it. */
class HuntMonsterCommand : public CommandBase
{
public:
    HuntMonsterCommand();

private:
    void take(ValueDict* params) override;
};

/** The monsters round the city, for a player who has shaken the phone. No screen sends it. */
class QJShakeCmd : public CommandBase
{
public:
    QJShakeCmd() : CommandBase("monster.find") {}
    bool handleRecieve(ValueDict* reply) override;
};
