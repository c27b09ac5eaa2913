/*
 * Runs the numbered steps that carry the server's log-in data into the game. parseData() resets
 * the old state and walks through the numbers, and initOperation() finds the function for a number
 * in a table. What the steps share lies in GlobalData and the controllers, where later ones find
 * what earlier ones left. Near the end doWhenInitComplete() marks the log-in as finished and
 * getGameDataAfterInit() requests what has to be fetched separately.
 */
#include "Ext/InitData.h"

#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/EventCommands.h"
#include "Net/command/InitCommand.h"
#include "Net/command/StatusCommands.h"
#include "controller/AchievementController.h"
#include "controller/ChatController.h"
#include "controller/DailyActiveController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PayController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

void InitData::parseData(ValueDict* data)
{
    CCCommonUtils::resetData(data);
    // Step 0 matches no entry and does nothing; 1 to 50 run one after the other. The bound has to
    // grow together with the table, or an appended step would not run.
    for (int step = 0; step <= 50; ++step)
        initOperation(step, data);
}

void InitData::initOperation(int step, ValueDict* data)
{
    // The place is the number: initTime stands third and is step 3. Inserting or removing an entry
    // shifts the numbers of those behind it, for callers of initOperation() too. The two functions
    // without a parameter are wrapped to fit the type.
    static constexpr void (*steps[])(ValueDict*) = {
        refreshOpenUUID,
        [](ValueDict*) { initLocalData(); },
        initTime,
        initEffect,
        initTranslation,
        initGaid,
        initEffectState,
        initStatus,
        initConfigData,
        initPlayerInfo,
        initWorld,
        initPray,
        initLord,
        initPushSetting,
        initBusinessMan,
        initMonthLyCards,
        initMails,
        initTrain,
        initResource,
        initEnemyInfo,
        initAffair,
        initWall,
        initActivity,
        initQueue,
        initArmy,
        initBuilding,
        initDragonBuilding,
        initDragonsInfo,
        initAppLibHelper,
        initGeneral,
        initAllianceSceice,
        initFort,
        initTreat,
        initExchange,
        initEquip,
        initItems,
        initScience,
        initTalent,
        initGCMReward,
        initTask,
        initServerStopTime,
        initMixInfo,
        initFBShare,
        doWhenInitComplete,
        [](ValueDict*) { getGameDataAfterInit(); },
        initTestSwitches,
        initNewPlayerReward,
        initAssets,
        initInvitedFriendsList,
        initFriendsGarrison,
    };
    static_assert(std::size(steps) == 50);
    if (step >= 1 && step <= static_cast<int>(std::size(steps)))
        steps[step - 1](data);
}

// Two steps of former versions, whose numbers stay taken.
void InitData::refreshOpenUUID(ValueDict* /*data*/) {}
void InitData::initAffair(ValueDict* /*data*/) {}

void InitData::initLocalData()
{
    LocalController::shared();
    CCLoadSprite::loadCommonResource();
    CCLoadSprite::doResourceByGeneralIndex(100, true);
    CCLoadSprite::doResourceByGeneralIndex(101, true);
}

void InitData::doWhenInitComplete(ValueDict* data)
{
    GlobalData* global = GlobalData::shared();
    // In the loading scene this completes the start, so the store and the tracking events come
    // before InitFinish is posted. In any other scene the game is already showing and is just told
    // that the resources changed.
    if (SceneController::getInstance()->currentSceneId == SceneController::sceneLoading)
    {
        if (GlobalData::isGoogle())
            PayController::getInstance()->initGoogle();
        if (data->has("first_login"))
            AppLibHelper::triggerEventCompletedRegistration();
        if (data->has("two_days_login"))
            AppLibHelper::sendAdjustTrack("two_days_login");
        post("InitFinish");
    }
    else
        post(ResourceInfo::resourcesUpdate);
    // Set in step 44, long after readServer() in step 10 has looked at initFinished to tell a
    // first start from a log-in during the game.
    global->initFinished = true;
    global->pushesEnabled = true;
    global->initParsing = false;

    const std::string device = UserDefaults::shared()->getText("phoneDevice");
    // readServer() has put the device known to the server into global->phoneDevice. The command is
    // sent when the one saved here differs from it, and not when nothing is saved.
    if (!device.empty() && device != global->phoneDevice)
    {
        (new PhoneDeviceCommand(device))->sendAndRelease();
        LOG_INFO("phoneDevice = %s", device.c_str());
    }
}

void InitData::getGameDataAfterInit()
{
    if (CCCommonUtils::isServerCrossOpen())
        WorldController::getInstance()->getServerList();
    (new WorldActivityGetCommand())->sendAndRelease();
    (new ShowStatusItemCommand())->sendAndRelease();
    // The old achievements are dropped before the requests go out, so that purgeData() can't wipe
    // what the answers bring.
    AchievementController::getInstance()->purgeData();
    AchievementController::getInstance()->getDataFromServer();
    AchievementController::getInstance()->getMedalDataFormServer();
    DailyActiveController::shared()->getDataFormServer();
    ChatController::getInstance()->setDisableTranslateLang();
    ChatServiceGlintbox::setGameLanguage();
    ChatServiceGlintbox::setAutoTranlateEnable();
    // Of chat rooms the data tell nothing.
    if (ChatServiceGlintbox::enableNativeChat)
        ChatController::getInstance()->getNewMsg(ChatServiceGlintbox::getChannelInfo());
    else if (MailController::getInstance()->getChatRoomEnable())
        MailController::getInstance()->initChatRoomList();
}

void InitData::initTestSwitches(ValueDict* data)
{
    const ValueArray* list = data->getArray("switches");
    if (!list)
        return;
    auto& switches = GlobalData::shared()->testSwitches;
    // A list that was sent replaces the old switches completely, even when it is empty; without a
    // list they stay. Of two records with the same name the later one wins.
    switches.clear();
    for (const ValueDict* one : recordsOf(list))
        switches[one->getText("name")] = one->getInt("stat");
}

void InitData::initInvitedFriendsList(ValueDict* data)
{
    if (data->has("invitedFriendsList"))
        InvitedFriendsListController::getInstance()->endGetInvitedFriendsList(data);
    if (data->has("invitedFriendsListLimit"))
        InvitedFriendsListController::getInstance()->endGetInvitedFriendsListLimit(data);
}

void InitData::initFriendsGarrison(ValueDict* data)
{
    QBFriendsGarrisonController::getInstance()->retDataFromServer(data);
}
