/*
 * Sends the orders for healing wounded soldiers and merges the replies into the shared army,
 * hospital and resource data. Each take method goes through TreatResultParser::parseResult, which
 * picks out whichever parts the reply has. TreatStartCommand also keeps the ordered counts until
 * its reply, because it then moves those soldiers from dead to heal itself.
 */
#include "Net/command/HealingCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ArmyController.h"
#include "controller/QueueController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "model/TreatInfo.h"

void TreatResultParser::parseResult(const std::string& key, ValueDict* data)
{
    ArmyController* army = ArmyController::getInstance();
    GlobalData* global = GlobalData::shared();
    for (ValueDict* soldiers : data->records("army"))
        army->refreshArmyFreeNum(soldiers, false);
    // A start must not reset the end time, so the command's key decides; TreatEndCommand resets it
    // before it calls the parser.
    if (key == "hospital.cd" || key == "hospital.cancel")
        army->setTreatEndTime(0);
    for (ValueDict* wounded : data->records("hospital"))
        army->refreshTreat(wounded);
    data->read("gold", global->playerInfo.gold);
    if (ValueDict* resources = data->getDict("resource"))
    {
        // Gold may stand beside the resources or among them; if both are there, this later read
        // wins.
        resources->read("gold", global->playerInfo.gold);
        global->resourceInfo.setResourceData(resources);
    }
}

static void putCounts(CommandBase& command, const ValueDict* counts)
{
    for (const ValueDict::Entry& entry : *counts)
        command.putParam(entry.key, counts->getInt(entry.key));
}

TreatStartCommand::TreatStartCommand(ValueDict* counts, int isBuyRes)
    : CommandBase("hospital.cure"), m_counts(counts)
{
    putCounts(*this, counts);
    putParam("isBuyRes", isBuyRes);
}

void TreatStartCommand::take(ValueDict* params)
{
    ArmyController::getInstance()->setTreatFinishTime(serverTimeIn(params, "finish"));
    // This reply has gold and resources among its own members.
    ValueDict* cost = ValueDict::create();
    // The parser looks for resources one level down, so the reply is wrapped as that member. Lists
    // of soldiers or wounded in it are not looked at this way.
    cost->set("resource", params);
    TreatResultParser::parseResult(getCommand(), cost);
    for (const ValueDict::Entry& entry : *m_counts)
    {
        // An id without a record of wounded is skipped.
        if (TreatInfo* wounded = ArmyController::findWounded(entry.key))
        {
            // The order replaces heal and lowers dead by the same number: with 50 dead and 20
            // ordered, 20 are healing and 30 remain.
            wounded->heal = m_counts->getInt(entry.key);
            wounded->dead -= wounded->heal;
        }
    }
    if (ValueDict* queue = params->getDict("queue"))
        QueueController::getInstance()->addQueueInfo(queue, 0);
    // The notices wait until the counts and the queue are up to date, so that listeners do not
    // read half-changed data.
    post(ArmyController::armyNumChange);
    post(ArmyController::troopsChange);
    post(ArmyController::healingChange);
}

TreatStartUseGoldCommand::TreatStartUseGoldCommand(ValueDict* counts) : CommandBase("hospital.cd")
{
    putCounts(*this, counts);
}

void TreatStartUseGoldCommand::take(ValueDict* params)
{
    TreatResultParser::parseResult(getCommand(), params);
}

TreatEndCommand::TreatEndCommand(const std::string& queueUuid) : CommandBase("hospital.cure.done")
{
    putParam("uuid", queueUuid);
}

void TreatEndCommand::take(ValueDict* params)
{
    ArmyController::getInstance()->setTreatEndTime(0);
    TreatResultParser::parseResult(getCommand(), params);
}

TreatCancelCommand::TreatCancelCommand() : CommandBase("hospital.cancel") {}

void TreatCancelCommand::take(ValueDict* params)
{
    // Cleared before the parser runs, so that what the reply says about the wounded is applied
    // last.
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        wounded.heal = 0;
    ArmyController::getInstance()->treatFinishTime = 0;
    TreatResultParser::parseResult(getCommand(), params);
}
