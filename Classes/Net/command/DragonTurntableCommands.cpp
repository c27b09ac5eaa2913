/*
 * Runs a dragon's wheel: its state, a spin, what the spin brings, the dragon's action and giving
 * that up. Each request carries the dragon's uuid, and each successful reply goes to the
 * `DragonTurntableController`. What the server is not told, such as a spin's costs or an action's
 * target, is kept in the command and handed over with the reply.
 */
#include "Net/command/DragonTurntableCommands.h"

#include "controller/DragonTurntableController.h"

static DragonTurntableController* wheel()
{
    return DragonTurntableController::getInstance();
}

// The uuid is both sent and kept, since some replies are passed on together with the dragon they
// concern.
DragonWheelCommand::DragonWheelCommand(const std::string& key, const std::string& uuid)
    : CommandBase(key, {.failure = withError, .success = withParams, .needsParams = true}), m_uuid(uuid)
{
    putParam("uuid", uuid);
}

DragonTurntableCommand::DragonTurntableCommand(const std::string& uuid)
    : DragonWheelCommand("mydragon.random.info", uuid)
{
}

void DragonTurntableCommand::take(ValueDict* params)
{
    // The zeros mean that looking at the wheel costs no gold or stamina.
    wheel()->initTurntableBaseInfo(params, 0, 0);
}

DragonActionRandomCommand::DragonActionRandomCommand(const std::string& uuid, int gold, int stamina)
    : DragonWheelCommand("mydragon.action.random", uuid), m_gold(gold), m_stamina(stamina)
{
}

void DragonActionRandomCommand::take(ValueDict* params)
{
    if (params->has("award"))
        wheel()->setCurTurntableAward(params->getInt("award"));
    // The costs travel with the new state: a spin for 50 gold and 10 stamina passes 50 and 10
    // here. Without `refresh` they are not passed on, though an award above is still set.
    if (ValueDict* state = params->getDict("refresh"))
        wheel()->initTurntableBaseInfo(state, m_gold, m_stamina);
}

DragonActionGetCommand::DragonActionGetCommand(const std::string& uuid, int kind)
    : DragonWheelCommand("mydragon.action.get", uuid), m_kind(kind)
{
}

void DragonActionGetCommand::take(ValueDict* params)
{
    ValueArray* awards = params->getArray("award");
    ValueArray* players = params->getArray("array");
    // The kind from the request decides how the reply is read, because stealing and supporting
    // both use `array`. If the field for the kind is missing, nothing is changed. A `defenceNum`
    // of "0" is not empty and so is still handed over.
    if (m_kind == award && awards)
        wheel()->initAwardInfo(awards);
    else if (m_kind == steal && players)
        wheel()->initStealUserInfo(players, steal, m_uuid);
    else if (m_kind == support && players)
        wheel()->initSupportUserInfo(players, support, m_uuid);
    else if (m_kind == defend && !params->getText("defenceNum").empty())
        wheel()->initDefendInfo(params->getInt("defenceNum"));
}

/** Goes out `alone`: each success sends the dragon out. */
DragonActionSelect::DragonActionSelect(const std::string& uuid, const std::string& uid, int target,
                                       int action)
    : DragonWheelCommand("mydragon.action.select", uuid), m_uid(uid), m_target(target), m_action(action)
{
    // Only the player's uid is added to the request; target and action stay here until the reply.
    putParam("uid", uid);
}

void DragonActionSelect::take(ValueDict* params)
{
    // `ret` is passed on even when false, so the controller hears of an action that did not
    // succeed.
    wheel()->handleDragonAction(m_action, m_uuid, m_target, m_uid, params->getBool("ret"));
}

DragonActionGivenUp::DragonActionGivenUp(const std::string& uuid)
    : DragonWheelCommand("mydragon.op.giveup", uuid)
{
}

void DragonActionGivenUp::take(ValueDict* params)
{
    wheel()->initTurntableBaseInfo(params, 0, 0);
}
