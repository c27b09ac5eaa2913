/*
 * Sends the requests about marches that are already out: fetching what one brought home, speeding
 * it up, recalling it, and reading its troops. Where a reply has to name the march or tile asked
 * about, one that names another is declined with false. Waiting views are released by posted
 * notices, and the bookkeeping of overdue marches goes through TimeUpMarchProcesser.
 */
#include "Net/command/WorldMarchCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/FailureNotice.h"
#include "Net/command/GiveBack.h"
#include "controller/TimeUpMarchProcesser.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"

WorldResourceUpdateCommand::WorldResourceUpdateCommand(const std::string& marchUuid)
    : CommandBase("common.res.syn", silent), m_marchUuid(marchUuid)
{
    putParam("uuid", marchUuid);
}

bool WorldResourceUpdateCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // Whichever march this is about, the server is answering: there is no need to ask for all of them.
    TimeUpMarchProcesser::getInstance()->removeTimeUpMarch(m_marchUuid);
    const ValueDict* params = paramsOf(reply);
    // The base class sees the reply only if it names this march. A reply about another one has
    // still cleared the overdue entry above, but returns false.
    return params->has("uuid") && params->getText("uuid") == m_marchUuid && CommandBase::handleRecieve(reply);
}

WorldMarchSpeedUpCommand::WorldMarchSpeedUpCommand(const std::string& marchUuid, const std::string& itemUuid,
                                                   int itemId)
    : CommandBase("world.march.spd", silent), m_itemId(itemId)
{
    putParam("uuid", marchUuid);
    putParam("itemUUid", itemUuid);
}

/** However it ends, the item's row waits for it. */
void WorldMarchSpeedUpCommand::takeAnswer(ValueDict* params)
{
    // The notice follows the base class's handling, so a row that refreshes on it finds the answer
    // already dealt with.
    CommandBase::takeAnswer(params);
    post(ToolController::toolChange);
}

void WorldMarchSpeedUpCommand::take(ValueDict* /*params*/)
{
    // The constructor's default of 0 stands for no known item, and then no use is reported.
    if (m_itemId > 0)
        tellUsed(m_itemId);
}

void WorldMarchSpeedUpCommand::handleNoReply()
{
    // takeAnswer doesn't run without a reply, so the row's notice is posted from here as well.
    CommandBase::handleNoReply();
    post(ToolController::toolChange);
}

WorldMarchCancelCommand::WorldMarchCancelCommand(const std::string& marchUuid, const std::string& itemUuid)
    : CommandBase("world.march.retreat", silent)
{
    putParam("uuid", marchUuid);
    putParam("itemUUid", itemUuid);
}

WorldMarchDetailUpdateCommand::WorldMarchDetailUpdateCommand(const std::string& marchUuid)
    : CommandBase("world.get.march"), m_marchUuid(marchUuid)
{
    putParam("uuid", marchUuid);
}

bool WorldMarchDetailUpdateCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // This comes before the errorCode test, so a refusal too must name the march to reach the fail
    // callback.
    if (!params->has("uuid") || params->getText("uuid") != m_marchUuid)
        return false;
    if (params->has("errorCode"))
        callFail(NetResult::createWithFail(params));
    else
        callSuccess(NetResult::createWithSuccess(params));
    return true;
}

WorldMarchDetailCommand::WorldMarchDetailCommand(int tileIndex)
    : CommandBase("world.user.army"), m_tileIndex(tileIndex)
{
    putParam("point", tileIndex);
}

bool WorldMarchDetailCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // The point ties the reply to this request: asked about tile 1200, it declines a reply about
    // 1201. The army is required because it is what the success callback is given.
    if (!params->has("point") || !params->has("army") || params->getInt("point") != m_tileIndex)
        return false;
    if (params->has("errorCode"))
        callFail(NetResult::createWithFail(params));
    else
        callSuccess(NetResult::createWithSuccess(params->get("army")));
    return true;
}

WorldMarchTroopsCommand::WorldMarchTroopsCommand() : CommandBase("build.get_school_info")
{
    // A failure posts the same notice as a good reply, so whoever waits for updateTroops goes on
    // either way.
    setFailCallback(postWhenFailed(updateTroops)); // a march leaves by what is known
}

void WorldMarchTroopsCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
    {
        // No notice is posted in this branch, since callFail runs the callback set in the
        // constructor.
        showError(params->getText("errorCode"), textHint);
        callFail(NetResult::create(NetResult::serverError, params->get("point")));
    }
    else if (const ValueArray* drillGrounds = params->getArray("schools"))
    {
        for (RefObject* ground : *drillGrounds)
        {
            // A null entry ends the reading: the grounds before it stay updated, those after it
            // are not looked at.
            if (!ground)
                break;
            WorldController::getInstance()->updateMarchInfo(CCCommonUtils::castDict(ground));
        }
        // Posted once, after the loop, so that listeners see all the updated grounds together.
        post(updateTroops);
    }
}

void WorldMarchTimeUpCheckCommand::takeAnswer(ValueDict* params)
{
    // A refusal is passed on as null, so the processer hears of the end of its request in both
    // cases. An empty errorCode counts as none here, whereas the commands above go by its
    // presence.
    TimeUpMarchProcesser::getInstance()->requestDataBack(params->getText("errorCode").empty() ? params
                                                                                              : nullptr);
}
