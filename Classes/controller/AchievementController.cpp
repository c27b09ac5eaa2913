/*
 * Keeps the player's achievements and medals as the server's entries tell them, and answers what
 * windows ask about them. Entries pass through updateAchievement, which keeps one level per series
 * in m_achievementMap and notes taken levels in m_finishedIds. updateMyMedalInfo derives medal
 * levels from the series shown, so the achievements have to be in place before it runs. Requests
 * to the server only send a command, and changes are told by notices. Levels already taken are
 * also unlocked on Google Play, once its log-in is heard and m_dataLoaded is set.
 */
#include "controller/AchievementController.h"

#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AchievementCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"

#include <algorithm>

namespace
{
constexpr const char* googlePlay = "com/vorne/of/util/MyGooglePlusUtil";
constexpr int winningLevel = 3; // of a medal

/** Red, green, blue and alpha, then their variances, for each of a medal's two particle systems. */
using MedalColors = int[2][8];
constexpr MedalColors blueMedal = {{0, 150, 255, 100, 0, 0, 5, 0}, {0, 150, 255, 100, 0, 0, 5, 0}};
constexpr MedalColors violetMedal = {{100, 50, 255, 100, 0, 0, 0, 0}, {55, 35, 255, 100, 0, 0, 10, 0}};
constexpr MedalColors orangeMedal = {{255, 100, 0, 100, 0, 0, 0, 0}, {200, 50, 0, 100, 5, 0, 10, 0}};

/** Whether another level of a series is the one to show. */
bool replaces(const AchievementInfo& other, const AchievementInfo& shown)
{
    // Visibility outranks state and order: a hidden level replaces nothing, and a visible one
    // replaces a hidden one whatever their states. With levels 1 taken, 2 finished and 3 still
    // running, all visible, level 2 wins in whichever order they arrive.
    if (!other.visible)
        return false;
    if (!shown.visible)
        return true;
    if (other.state != AchievementInfo::taken)
        return shown.state == AchievementInfo::taken || other.show < shown.show;
    // A taken level gives way to one that is not taken, so it competes only with other taken ones,
    // where the higher `show` wins.
    return shown.state == AchievementInfo::taken && other.show >= shown.show;
}

/** All of the table, none of them won. */
AchievementController::Medals readMedals()
{
    AchievementController::Medals medals;
    // A map entry is made for each row, so medals that have not been won are listed too.
    for (ValueDict* row : rowsOf("medal"))
        medals[row->getText("id")].initData(row);
    return medals;
}
} // namespace

AchievementController* AchievementController::getInstance()
{
    static AchievementController* instance = nullptr;
    // init() runs once, with the first call, so the observer is added a single time. The instance
    // is not deleted, which keeps that observer's target valid.
    if (!instance)
    {
        instance = new AchievementController;
        instance->init();
    }
    return instance;
}

bool AchievementController::init()
{
    purgeData();
    m_googlePostPending = false;
    m_openFlag = 1;
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &AchievementController::postCompleteAchievement, "onResponsed3rdPlatform");
    return true;
}

// Empties the maps and makes firstOpenPopup() send again. The open flag and the observer stay as
// they are.
void AchievementController::purgeData()
{
    m_dataLoaded = false;
    m_firstOpen = true;
    m_achievementMap.clear();
    m_finishedIds.clear();
    m_myMedalMap.clear();
    m_otherMedalMap.clear();
}

// Achievements

void AchievementController::getDataFromServer()
{
    (new AchieveGetCommand())->sendAndRelease();
}

// Passes the entries on without notice, then posts once, so listeners redraw once for the whole
// list.
void AchievementController::updateAchievement(ValueArray* entries)
{
    for (ValueDict* entry : recordsOf(entries))
        updateAchievement(entry, false);
    post(achievementStateChange);
}

void AchievementController::updateAchievement(ValueDict* entry, bool notify)
{
    if (!entry)
        return;
    const std::string id = entry->getText("id");
    const std::string series = getKeyByItemId(id);
    // An id without a series is dropped here, before it can reach m_finishedIds or create an entry
    // under an empty key.
    if (series.empty())
        return;
    AchievementInfo told;
    told.updateData(entry);
    // Noted even when the level is not the one shown afterwards, since getAchieveProgress() and
    // the Google Play unlocks count levels, not series.
    if (told.state == AchievementInfo::taken)
        m_finishedIds[id] = 1;

    const auto shown = m_achievementMap.find(series);
    // News of the level already shown is taken over whatever its state; replaces() decides only
    // between different levels. A shown level that becomes taken therefore stays until another
    // level of its series comes in.
    if (shown != m_achievementMap.end() && shown->second.id != id && !replaces(told, shown->second))
        return;
    m_achievementMap[series] = told;
    if (notify)
        post(achievementStateChange);
}

std::string AchievementController::getKeyByItemId(const std::string& id)
{
    return CCCommonUtils::getPropById(id, "series");
}

void AchievementController::refreshAllAchievementVisibleFlag()
{
    bool changed = false;
    // The `|=` calls refreshVisibleFlag() on every achievement. A short-circuiting `||` would stop
    // refreshing after the first change.
    for (auto& [series, achievement] : m_achievementMap)
        changed |= achievement.refreshVisibleFlag();
    if (changed)
        post(achievementVisibleChange);
}

ValueArray* AchievementController::getVisbleAchievement()
{
    const int now = serverTime();
    ValueArray* listed = ValueArray::create();
    for (const auto& [series, achievement] : m_achievementMap)
    {
        // Both ends of the period count as running. A finished level stays listed after its time,
        // so that its reward can still be claimed, but a hidden one is left out in either case.
        const bool isRunning = achievement.startTime <= now && now <= achievement.endTime;
        if (achievement.visible && (isRunning || achievement.state == AchievementInfo::finished))
            listed->add(series);
    }
    return listed;
}

void AchievementController::getReward(const std::string& id)
{
    // The store's achievement is unlocked before the claim is sent, without waiting for the
    // server's answer.
    doWhenComplete(id);
    (new AchieveGetRewardCommand(id))->sendAndRelease();
}

int AchievementController::getRewardAchieve()
{
    int count = 0;
    for (const auto& [series, achievement] : m_achievementMap)
        count += achievement.state == AchievementInfo::finished;
    return count;
}

float AchievementController::getAchieveProgress()
{
    const int all = static_cast<int>(rowsOf("achievement").size());
    // Adds the shown levels whose reward waits to those whose reward is taken. With 40 rows, 3
    // waiting and 7 taken, the share is 10 / 40 = 0.25. The cap keeps it from passing 1 when the
    // server knows levels that the table lacks.
    const int finished = std::min(getRewardAchieve() + static_cast<int>(m_finishedIds.size()), all);
    return all == 0 ? 0 : static_cast<float>(finished) / static_cast<float>(all);
}

void AchievementController::firstOpenPopup()
{
    // The flag is cleared before the command goes out, so later calls send nothing until
    // purgeData() sets it again.
    if (std::exchange(m_firstOpen, false))
        (new AchieveFindCmd())->sendAndRelease();
}

// Medals

void AchievementController::getMedalDataFormServer()
{
    (new MedalInitCommand())->sendAndRelease();
}

void AchievementController::initMedalInfo(ValueArray* medals)
{
    // Starting from the bare table drops earlier wins, so a medal missing from the new list counts
    // as not won.
    m_myMedalMap = readMedals();
    if (!medals)
    {
        // Without a list the medals are worked out from the achievements, which also posts the
        // notice.
        updateMyMedalInfo();
        return;
    }
    for (const ValueDict* entry : recordsOf(medals))
    {
        const std::string id = entry->getText("id");
        if (const auto known = m_myMedalMap.find(id); known != m_myMedalMap.end())
        {
            known->second.level = entry->getInt("level");
            known->second.obtained = true;
        }
        else if (!id.empty())
        {
            m_myMedalMap[id].initData(id);
        }
    }
}

void AchievementController::updateMyMedalInfo()
{
    for (const auto& [series, achievement] : m_achievementMap)
    {
        // Indexing alone would leave a blank record, so a medal not yet in the map is first filled
        // by its id.
        if (!m_myMedalMap.contains(achievement.medal))
            m_myMedalMap[achievement.medal].initData(achievement.medal);
        LOG_INFO("%d,%d", achievement.state, achievement.level);
        MedalInfo& medal = m_myMedalMap[achievement.medal];
        const bool isTaken = achievement.state == AchievementInfo::taken;
        // A level not yet taken proves only the one before it: level 3 counts as 3 when taken,
        // else as 2. The maximum keeps a level that the server has already reported from being
        // lowered.
        medal.level = std::max(medal.level, isTaken ? achievement.level : achievement.level - 1);
        if (medal.level >= winningLevel)
            medal.obtained = true;
    }
    post("ACHIEVEMENT_MEDAL_GET");
}

// Fills a map of its own, so looking at another player's profile leaves the player's own medals
// untouched. An id that the table lacks gets a new record here.
void AchievementController::getOtherMedalInfo(ValueArray* medals)
{
    m_otherMedalMap = readMedals();
    for (const ValueDict* entry : recordsOf(medals))
    {
        MedalInfo& medal = m_otherMedalMap[entry->getText("id")];
        medal.obtained = true;
        medal.level = entry->getInt("level");
    }
}

ValueArray* AchievementController::getMyMedalInfo()
{
    ValueArray* ids = ValueArray::create();
    for (const auto& [id, medal] : m_myMedalMap)
    {
        // Skips the record under an empty key, which updateMyMedalInfo() creates for an
        // achievement without a medal, and records whose number is below 1.
        if (!id.empty() && medal.id >= 1)
            ids->add(id);
    }
    return ids;
}

ValueArray* AchievementController::getOtherMedalInfo()
{
    ValueArray* ids = ValueArray::create();
    for (const auto& [id, medal] : m_otherMedalMap)
        ids->add(id);
    return ids;
}

int AchievementController::getMedalComCnt()
{
    int count = 0;
    for (const auto& [id, medal] : m_myMedalMap)
        count += medal.obtained;
    return count;
}

std::string AchievementController::getMedalIconName(const std::string& medalId, int /*level*/)
{
    return medalId.empty() ? "" : CCCommonUtils::getPropById(medalId, "icon_main") + ".png";
}

// Clears the output first, so an unknown medal leaves it empty. Looks only among the player's own
// medals, and by find(), which adds no record.
void AchievementController::getMedalIconColor(const std::string& medalId,
                                              std::map<int, std::vector<float>>& out)
{
    out.clear();
    const auto medal = m_myMedalMap.find(medalId);
    if (medal == m_myMedalMap.end())
        return;
    const int type = medal->second.colorType;
    // Every type other than 1 and 2 gets the orange set.
    const MedalColors& colors = type == 1 ? blueMedal : type == 2 ? violetMedal : orangeMedal;
    for (const int system : {1, 2})
    {
        // Scales the channels from 0–255 to 0–1, in table order: 255 becomes 1.0 and 150 about
        // 0.59. Systems count from 1, the rows of the table from 0.
        for (const int value : colors[system - 1])
            out[system].push_back(static_cast<float>(value / 255.0));
    }
}

void AchievementController::changePlayerMedalId()
{
    (new MedalSaveCommand(GlobalData::shared()->medalId))->sendAndRelease();
}

// The store's own achievements

void AchievementController::doWhenComplete(const std::string& id)
{
    if (GlobalData::isGoogle())
        JavaBridge::run({googlePlay, "unlockAchievements", "(Ljava/lang/String;)V"},
                        CCCommonUtils::getPropById(id, "gp_id"));
}

void AchievementController::doOpenGooglePlay()
{
    if (GlobalData::isGoogle())
        JavaBridge::run({googlePlay, "openLeaderBoards", "()V"});
}

void AchievementController::doOpenGooglePlayAchievement()
{
    if (GlobalData::isGoogle())
        JavaBridge::run({googlePlay, "openAchievements", "()V"});
}

void AchievementController::postCompleteAchievement(RefObject* message)
{
    // The notice carries JSON text; messages with another "msgId" are ignored.
    const JsonRoot answer = JsonItem::parse(textIn(message));
    if (JsonItem::getText(answer, "msgId") == "login_sucess_google")
        postCompleteAchievementToGoogle();
}

void AchievementController::postCompleteAchievementToGoogle()
{
    // Before the achievements are loaded, m_finishedIds would be incomplete, so the call only
    // marks the posting as pending. A call after loading clears the mark, then sends the castle's
    // level as the score and unlocks each taken level.
    m_googlePostPending = !m_dataLoaded;
    if (m_googlePostPending)
        return;
    AppLibHelper::updatePlatformScore(FunBuildController::getInstance()->getMainCityLv());
    for (const auto& [id, one] : m_finishedIds)
        doWhenComplete(id);
}
