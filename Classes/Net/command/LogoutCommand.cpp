/*
 * Brings the client back to the loading scene and makes it forget the player. A log-out by the
 * server and a local reset take the same way: `resetClient` makes up a reply and hands it to the
 * command as if it had been received. The connection is closed and the waiting requests are
 * dropped first, then the scene, popups and HUD go, and the models come after them. A request that
 * gets no reply ends in the same reset.
 */
#include "Net/command/LogoutCommand.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "controller/AchievementController.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/ChatController.h"
#include "controller/ChristmasActController.h"
#include "controller/CommodityController.h"
#include "controller/DailyActiveController.h"
#include "controller/DragonBuildingController.h"
#include "controller/DragonTurntableController.h"
#include "controller/EnemyInfoController.h"
#include "controller/EquipmentController.h"
#include "controller/FreeBuffController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/GCMRewardController.h"
#include "controller/GameController.h"
#include "controller/GeneralManager.h"
#include "controller/GuideController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LotteryController.h"
#include "controller/MailController.h"
#include "controller/PayController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/RepayController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/SeaMonsterController.h"
#include "controller/ShakeController.h"
#include "controller/SocialController.h"
#include "controller/SpeedUpControl.h"
#include "controller/TalentController.h"
#include "controller/TargetGuideDianceController.h"
#include "controller/TimerController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/CityCrashView.h"
#include "view/titans/QBTitansModel.h"

#include <tuple>

LogoutCommand::LogoutCommand() : CommandBase("logout") {}

void LogoutCommand::takeAnswer(ValueDict* params)
{
    // Only a reply with this key completes the log-out; without it nothing is reset. The value
    // isn't read, so the made-up reply needs the key, too.
    if (!params->has("zoneName"))
        return;

    LOG_INFO("logout success");
    ChatServiceGlintbox::isAccountChanged = true;
    // The callback still finds the data and the connection of the old account, since both are
    // given up further down.
    callSuccess(NetResult::createWithSuccess());

    // Told first, so that nobody tries to bring the lost connection back.
    NetController* net = NetController::shared();
    net->setIsChangingServer(true);
    net->setIsLogout(true);
    net->disconnect();
    // What still waits was asked for the account that leaves, by controllers that end here.
    net->clearAllRequest();

    SceneController* scenes = SceneController::getInstance();
    // The key is a mere flag: its presence counts, not its value. `resetClient` sets it for
    // `forceLoading`.
    scenes->gotoLoading(params->has("xiaomi"));
    player().allianceInfo.reset();
    ActivityController::getInstance()->forgetAccount();
    PopupViewController::getInstance()->removeAllPopupView();
    CityCrashView::dismiss();
    scenes->clearLayerByLevelAndSceneId(SceneController::levelHud, SceneController::sceneHud);
    // The popups and the HUD are gone by now, so they don't outlive the data they show.
    // `SceneController` isn't among the purged, which is why `scenes` can still be used below.
    purgeModels();
    if (Layer* panels = scenes->getCurrentLayerByLevel(SceneController::levelPanel))
        panels->setPositionY(0);
}

void LogoutCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    // A reset leads to the loading scene, so there is no need for one when the client is there
    // already.
    if (SceneController::getInstance()->currentSceneId != SceneController::sceneLoading)
        resetClient();
}

void LogoutCommand::sendAfterAbsence()
{
    constexpr float patience = 5;
    auto* command = new LogoutCommand;
    // The timer is set while this function still holds the command. `sendAndRelease` gives that
    // hold up, and the pointer mustn't be used after it.
    Scheduler::shared()->scheduleOnce(&LogoutCommand::stopWaiting, command, patience);
    command->sendAndRelease();
}

void LogoutCommand::stopWaiting(float /*unused*/)
{
    // Only a log-out that still waits after these 5 seconds leads to the reset. If it has left the
    // queue, it was answered or given up, and another reset could throw out a log-in that began
    // meanwhile.
    if (NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, getCommand(), nullptr))
        resetClient();
}

/** Only these members stay: what the device and the start of the app have told. */
template <class... Members>
static void renewGlobalData(Members... members)
{
    // The tuple holds copies, so the purge can't change them. `shared()` is asked again
    // afterwards, because the purge may have put a new object in place of the old, and `std::tie`
    // writes the copies into the members of that one.
    const std::tuple kept{GlobalData::shared()->*members...};
    GlobalData::shared()->purgeData();
    std::tie(GlobalData::shared()->*members...) = kept;
}

// A controller that keeps something about the player needs its line here, or the next account
// would start with what the last one left. `resetClient` and a log-out by the server both pass
// through this list.
void LogoutCommand::purgeModels()
{
    LogInData::purge();
    FunBuildController::purgeData();
    DragonBuildingController::purgeData();
    TrainDragonController::purgeData();
    GeneralManager::purgeData();
    TalentController::purgeData();
    EquipmentController::purgeData();
    ToolController::purgeData();
    CommodityController::purgeData();
    SeaMonsterController::purgeData();
    QBTitansModel::purge();
    FreeBuffController::purgeData();
    SpeedUpControl::purgeData();
    AllianceManager::purgeData();
    ChatController::purgeData();
    MailController::purgeData();
    ChristmasActController::purgeData();
    GCMRewardController::purgeData();
    RepayController::purgeData();
    LotteryController::purge();
    DragonTurntableController::purgeData();
    ScienceController::purgeData();
    ArmyController::purgeData();
    TroopsController::purgeData();
    QueueController::purgeData();
    QuestController::purgeData();
    PhasedQuestController::purgeData();
    DailyActiveController::purge();
    TimerController::purgeData();
    FriendsController::purgeData();
    InvitedFriendsListController::purgeData();
    QBFriendsGarrisonController::purgeData();
    SocialController::purgeData();
    PayController::purgeData();
    // A member that isn't named here is left as the purge leaves it. What has to outlast a change
    // of account must be added to this list.
    renewGlobalData(&GlobalData::gcmRegisterId, &GlobalData::serverListCountry, &GlobalData::fromCountry,
                    &GlobalData::buildingPicStyle, &GlobalData::publishChannel, &GlobalData::appVersion,
                    &GlobalData::loginByLoadingScene, &GlobalData::platformUid);
    ShakeController::getInstance()->resetShakeDate();
    GuideController::purgeData();
    TargetGuideDianceController::purgeData();
    FunctionOpenController::purgeData();
    GameController::purgeData();
    UIComponent::purgeData();
    AchievementController::getInstance()->purgeData();
    PortActController::purgeData();
    WorldController::purgeData();
    WorldTaskController::purge();
    EnemyInfoController::purgeData();
}

// Works without a connection, as the reply is made here. It needs "logout" as its cmd, like the
// command itself, to be accepted, and the zone's name so that `takeAnswer` doesn't return at once.
void LogoutCommand::resetClient(bool forceLoading)
{
    ValueDict* params = ValueDict::create();
    params->set("zoneName", "vrh");
    if (forceLoading)
        params->set("xiaomi", "1");
    ValueDict* reply = ValueDict::create();
    reply->set("cmd", "logout");
    reply->set("params", params);
    auto* command = new LogoutCommand;
    command->handleRecieve(reply);
    // Gives back the hold that came with `new`. This command isn't sent, so `sendAndRelease`
    // doesn't do it.
    command->release();
}
