#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** A request about a dragon's wheel. The player is not told of a refusal. */
class DragonWheelCommand : public CommandBase
{
protected:
    DragonWheelCommand(const std::string& key, const std::string& uuid);

    const std::string m_uuid; // the dragon's
};

/** How the wheel stands. */
class DragonTurntableCommand : public DragonWheelCommand
{
public:
    explicit DragonTurntableCommand(const std::string& uuid);

private:
    void take(ValueDict* params) override;
};

/** A spin. Its costs are not sent: they are taken here when it has succeeded. */
class DragonActionRandomCommand : public DragonWheelCommand
{
public:
    DragonActionRandomCommand(const std::string& uuid, int gold, int stamina);

private:
    void take(ValueDict* params) override;

    const int m_gold;
    const int m_stamina;
};

/** What the spin brings. */
class DragonActionGetCommand : public DragonWheelCommand
{
public:
    enum Kind
    {
        award = 0,
        steal = 1,
        support = 2,
        defend = 3
    };

    DragonActionGetCommand(const std::string& uuid, int kind);

private:
    void take(ValueDict* params) override;

    const int m_kind;
};

/** Sends the dragon to a player, whose city is the target. */
class DragonActionSelect : public DragonWheelCommand
{
public:
    DragonActionSelect(const std::string& uuid, const std::string& uid, int target, int action);

private:
    void take(ValueDict* params) override;

    const std::string m_uid;
    const int m_target;
    const int m_action;
};

/** Gives up what the wheel let the dragon do. */
class DragonActionGivenUp : public DragonWheelCommand
{
public:
    explicit DragonActionGivenUp(const std::string& uuid);

private:
    void take(ValueDict* params) override;
};
