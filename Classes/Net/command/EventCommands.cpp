/*
 * Sends the requests about events and handles their replies. The constructors fill in parameters,
 * while the base classes largely decide what a reply does: HintedEventCommand splits it in
 * takeAnswer, showing a refusal as a hint and passing anything else to take, which a subclass may
 * override. The overrides here update a controller, post a notice or lead the player to a tile,
 * and do not call the success callback themselves.
 */
#include "Net/command/EventCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "view/popup/world/GoToTile.h"

static constexpr float shortHint = 2;

void ActivityEventCommand::take(ValueDict* params)
{
    ActivityController::getInstance()->updateCurrentEvent(params->dict("scoreAct"));
    // Posted after the update, so that whoever hears it finds the new event in the controller.
    post(ActivityController::initActivityEvent);
}

FeedRewardCommand::FeedRewardCommand(const std::string& key, int type)
    : EventQueryCommand("feedReward", logged)
{
    putParam("key", key);
    putParam("type", type);
}

ActPopTimesCommand::ActPopTimesCommand(int times) : OneWayCommand("act.popup")
{
    putParam("times", times);
}

void HintedEventCommand::takeAnswer(ValueDict* params)
{
    // The mere presence of errorCode counts as a refusal here, even if its text is empty;
    // WorldActivityGetCommand takes an empty text for success.
    if (params->has("errorCode"))
        CCCommonUtils::flyHint("", "", localText(params->getText("errorCode")), m_hintTime);
    else
        take(params);
}

void HintedEventCommand::take(ValueDict* params)
{
    callSuccess(NetResult::createWithSuccess(params));
}

WorldActivityGetCommand::WorldActivityGetCommand() : CommandBase("act.ls") {}

void WorldActivityGetCommand::takeAnswer(ValueDict* params)
{
    // A refusal only shows the hint and leaves the known times as they were.
    if (const std::string error = params->getText("errorCode"); !error.empty())
        CCCommonUtils::flyHint("", "", localText(error), shortHint);
    else
        for (ValueDict* times : params->records("act"))
            WorldController::getInstance()->updateWorldActivityTime(times);
}

CrossWorldActivityGetCommand::CrossWorldActivityGetCommand(int pointId)
    : HintedEventCommand("kingdom.throne.info")
{
    // Shortens the hint from the inherited 3 to 2, before a reply can need it.
    m_hintTime = shortHint;
    putParam("serverId", player().currentServerId);
    putParam("pointId", pointId);
}

void CrossWorldActivityGetCommand::take(ValueDict* params)
{
    post(dataBack, params);
}

GetFightInfoCommand::GetFightInfoCommand(int start, int end, int pointId)
    : HintedEventCommand("kingdom.fight.bulletin")
{
    putParam("pointId", pointId);
    putParam("start", start);
    putParam("end", end);
}

void GetACTBossCommand::take(ValueDict* params)
{
    const int index = params->getInt("id");
    goToTileAndOpenIt(index, WorldController::getPointByIndex(index));
    PopupViewController::getInstance()->removeAllPopupView();
}
