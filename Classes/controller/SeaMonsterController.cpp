/*
 * Turns the server's messages about sea monsters into a sorted list and into fields on the
 * player's own hunt, then tells the screens. A full list passes entry by entry through
 * `updateUserList`, which hands an entry to `takeOwnMonster` when the player is among its hunters.
 * Hints about the hunt come from comparing the new state with that of the previous list, so the
 * `m_last...` fields change only after the comparison. The handlers for lists, rewards and joining
 * end in `updateCurShowSeaMonster`, which settles the displayed counts and posts `change`.
 * Invitations send a request of their own and continue in one of two callbacks.
 */
#include "controller/SeaMonsterController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/SeaMonsterCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceScienceInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/monsters/SeaMonsterView.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <tuple>

namespace
{
OnlyOne<SeaMonsterController> instance;

const std::string& ownUid()
{
    return player().uid;
}

std::vector<SeaMonsterGoods> rewardsOf(const ValueDict* definition)
{
    std::vector<SeaMonsterGoods> rewards;
    for (const char* key : {"rewardItem1", "rewardItem2", "rewardItem3"})
    {
        // The fields are icon, count, colour, name and description. "gold,5,2,101,102" gives the
        // icon "gold.png", count "5", colour 2, name "101" and description "102". A text with any
        // other number of parts adds no reward.
        const std::vector<std::string> parts = CCCommonUtils::splitString(definition->getText(key), ",");
        if (parts.size() == 5)
            rewards.push_back({.icon = parts[0] + ".png",
                               .nameId = parts[3],
                               .descId = parts[4],
                               .count = parts[1],
                               .color = wholeOf(parts[2])});
    }
    return rewards;
}

bool contains(const std::vector<SeaMonsterUser>& users, const std::string& uid)
{
    return std::ranges::find(users, uid, &SeaMonsterUser::uid) != users.end();
}
} // namespace

bool SeaMonsterInfo::has(const std::string& playerUid) const
{
    return contains(users, playerUid);
}

SeaMonsterController* SeaMonsterController::getInstance()
{
    return instance.get([] { return new SeaMonsterController; });
}

void SeaMonsterController::purgeData()
{
    // The next object starts with `m_isFirstList` set, so the first list of another account raises
    // no hints.
    instance.end();
}

// The list

void SeaMonsterController::initSeaMonsterInfo(ValueArray* list)
{
    m_seaMonsterList.clear();
    for (ValueDict* entry : recordsOf(list))
    {
        SeaMonsterInfo record;
        if (updateUserList(entry, record))
            m_seaMonsterList.push_back(record);
    }
    // `updateUserList` may just have set `m_curUuid` from this very list, so the search must come
    // after the loop.
    const auto own = std::ranges::find(m_seaMonsterList, m_curUuid, &SeaMonsterInfo::uid);
    if (own == m_seaMonsterList.end())
    {
        // The loss is told only if he had joined a monster that was not yet attacked and no reward
        // waits. After an attack, or with a reward at hand, it is expected that the monster has
        // gone.
        if (!m_isFirstList && !m_curUuid.empty() && m_curState != attacked && m_rewardId == 0)
            hint("7100269");
        m_curUuid.clear();
        m_memberCount = 0;
        m_reqNum = 0;
    }
    else if (!m_isFirstList)
        tellNews(*own);
    // These are overwritten only now because `takeOwnMonster` and `tellNews` needed the values of
    // the list before.
    m_lastUuid = m_curUuid;
    m_lastState = m_curState;
    m_showIndex = m_seaMonsterList.empty() ? -1 : 0;
    // Sorting moves the records, so `own` must not be used from here on. The order also depends on
    // `m_curUuid`, which has been settled above. Equal monsters keep the server's order.
    std::ranges::stable_sort(m_seaMonsterList, compareSeaMonster);
    refreshView();
    m_isFirstList = false;
    updateCurShowSeaMonster();
}

void SeaMonsterController::tellNews(const SeaMonsterInfo& own)
{
    // Only an unchanged monster can bring news of other hunters. The joining hint needs an empty
    // previous id, so a direct change from one monster to another gives neither hint.
    if (m_lastUuid == m_curUuid)
    {
        for (const SeaMonsterUser& user : own.users)
            if (!contains(m_lastUserList, user.uid) && user.uid != ownUid())
                hint("7100267", {user.name});
        m_lastUserList = own.users;
    }
    else if (m_lastUuid.empty())
        hint("7100265");
    // Tests the change and not the state, so that later lists of the same attack do not repeat the
    // hint.
    if (m_lastState != attacked && m_curState == attacked)
        hint("7100266");
}

bool SeaMonsterController::updateUserList(ValueDict* entry, SeaMonsterInfo& record)
{
    record.fleeTime = static_cast<int>(entry->getLong("fleetime"));
    record.uid = entry->getText("uid");
    record.tempId = entry->getInt("tempid");
    record.level = entry->getInt("level");
    record.state = entry->getInt("state");
    const ValueDict* definition = rowOf(record.tempId);
    record.reqNum = definition->getInt("reqnum");
    record.quality = definition->getInt("quality");
    record.name = definition->getText("name");
    record.icon = definition->getText("icon");
    record.rewards = rewardsOf(definition);
    // A monster still open for joining is dropped once its time is up, while an attacked one
    // stays. Returning here also leaves the fields on the player's own hunt untouched.
    if (record.fleeTime < serverTime() && record.state == 0)
        return false;
    // Without "userArr" the record keeps the hunters it had, which matters when
    // `initSeaMonsterOneInfo` updates an existing one.
    if (const ValueArray* users = entry->getArray("userArr"))
    {
        record.users.resize(users->count());
        for (int i = 0; i < users->count(); ++i)
            if (const auto* user = dynamic_cast<ValueDict*>(users->get(i)))
                record.users[i] = {.uid = user->getText("uid"),
                                   .pic = user->getText("pic"),
                                   .picVer = user->getInt("picVer"),
                                   .name = user->getText("name")};
    }
    if (record.has(ownUid()))
        takeOwnMonster(entry, definition, record);
    return true;
}

void SeaMonsterController::takeOwnMonster(const ValueDict* entry, const ValueDict* definition,
                                          const SeaMonsterInfo& record)
{
    constexpr int harpoons = 253900;
    constexpr int strengthWithoutThem = 21000;
    m_memberCount = static_cast<int>(record.users.size());
    m_curTempId = record.tempId;
    m_curState = record.state;
    m_baseHp = definition->getInt("baseHP");
    m_reqNum = record.reqNum;
    m_curName = record.name;
    m_curQuality = record.quality;
    // Compares with the previous list, so a newly joined monster starts at full health, while a
    // known one keeps its last health if the entry has no positive "curhp".
    if (m_lastUuid != record.uid) // `m_curUuid` is set as soon as he has joined
        m_curHp = m_baseHp;
    m_curUuid = record.uid;
    if (const int hp = entry->getInt("curhp"); hp > 0)
        m_curHp = hp;

    const AllianceScienceInfo* science = ScienceController::getInstance()->findAllianceScience(harpoons);
    // The rows follow each other by science level: without the science row 21000 is read, at level
    // 3 row 21003. An attack of 50 with a frequency of 4 gives a rate of 12.5. A frequency of 0
    // would divide by zero, so the old rate stays.
    const ValueDict* strength = rowOf(strengthWithoutThem + (science ? science->level : 0));
    if (const int frequency = strength->getInt("frequency"); frequency != 0)
        m_attackRate = static_cast<float>(strength->getInt("attack")) / static_cast<float>(frequency);
}

bool compareSeaMonster(const SeaMonsterInfo& a, const SeaMonsterInfo& b)
{
    const bool hasOwn = !SeaMonsterController::getInstance()->m_curUuid.empty();
    const auto rank = [hasOwn](const SeaMonsterInfo& monster)
    {
        const int hunters = static_cast<int>(monster.users.size());
        // Tuples compare from left to right and false precedes true, hence the negation for his
        // own monster; the minus signs put larger numbers first. Of three foreign monsters with 5
        // places each and 5, 4 and 1 hunters, the order is 4, 1, 5, as the full one goes behind
        // those with room.
        return std::tuple(!(hasOwn && monster.has(ownUid())), hunters == monster.reqNum, -hunters,
                          -monster.level, -monster.quality);
    };
    return rank(a) < rank(b);
}

SeaMonsterInfo* SeaMonsterController::getSeaMonsterInfoByIndex(int index)
{
    const bool isThere = index >= 0 && index < static_cast<int>(m_seaMonsterList.size());
    return isThere ? &m_seaMonsterList[index] : nullptr;
}

void SeaMonsterController::initSeaMonsterOneInfo(ValueDict* entry)
{
    if (!entry)
        return;
    const std::string uid = entry->getText("uid");
    // An empty id matches nothing, so such an entry is appended. A new record goes to the end and
    // the list is not sorted here; that waits for the next full list.
    const auto same =
        std::find_if(m_seaMonsterList.rbegin(), m_seaMonsterList.rend(),
                     [&uid](const SeaMonsterInfo& monster) { return !uid.empty() && monster.uid == uid; });
    updateUserList(entry, same == m_seaMonsterList.rend() ? m_seaMonsterList.emplace_back() : *same);
    refreshView();
    updateCurShowSeaMonster();
}

void SeaMonsterController::closeSeaMonster(const std::string& uid)
{
    const auto gone = std::ranges::find(m_seaMonsterList, uid, &SeaMonsterInfo::uid);
    if (gone != m_seaMonsterList.end())
    {
        // Minus one marks that the displayed monster itself is going; the lines after the removal
        // then choose the first of those left.
        if (m_showIndex == gone - m_seaMonsterList.begin())
            m_showIndex = -1;
        if (m_curUuid == uid)
        {
            // With the id empty, the next list does not announce the loss once more. The state
            // must be read before the record is erased.
            m_curUuid.clear();
            m_curState = gone->state;
        }
        m_seaMonsterList.erase(gone);
    }
    // Keeps the index inside the shortened list: with three monsters and index 2, removing the
    // first leaves index 1, the same monster. An empty list gives -1.
    m_showIndex = std::min(m_showIndex, static_cast<int>(m_seaMonsterList.size()) - 1);
    if (m_showIndex == -1 && !m_seaMonsterList.empty())
        m_showIndex = 0;
    refreshView();
    updateCurShowSeaMonster();
}

void SeaMonsterController::refreshView()
{
    PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    // Only the popup in front is refreshed; with none there, or another one, the cast gives null
    // and nothing happens.
    if (auto* view = dynamic_cast<SeaMonsterView*>(popup))
        view->updateInfo();
}

void SeaMonsterController::updateCurShowSeaMonster()
{
    const SeaMonsterInfo* shown = getSeaMonsterInfoByIndex(m_showIndex);
    // A waiting reward takes precedence and blanks the counts. Without one, a player who has
    // joined nothing sees the figures of the displayed monster. If he has joined one, the values
    // from `takeOwnMonster` stay. The notice goes out in each case.
    if (shown && m_rewardId != 0)
    {
        m_memberCount = 0;
        m_reqNum = 0;
    }
    else if (shown && m_curUuid.empty())
    {
        m_memberCount = static_cast<int>(shown->users.size());
        m_reqNum = shown->reqNum;
        m_curName = shown->name;
        m_curQuality = shown->quality;
    }
    post(change);
}

// The hunt

void SeaMonsterController::updateMonsterHP(ValueDict* params)
{
    if (params->getText("uuid") == m_curUuid)
        m_curHp = params->getInt("curhp");
}

/** The list that follows confirms it, or takes it back. */
void SeaMonsterController::applySeaMonster(const std::string& uid)
{
    // `m_lastUuid` is left alone on purpose of the comparison: the confirming list then still
    // counts the monster as new, so that `tellNews` gives the joining hint and its health starts
    // from the base value.
    m_curUuid = uid;
    (new SeaMonsterOpenPanelCommand)->sendAndRelease();
    updateCurShowSeaMonster();
}

void SeaMonsterController::reward(ValueDict* params)
{
    if (!params)
        return;
    const int rewardId = params->getInt("rewardid");
    m_rewardQuality = params->getInt("quality");
    m_nextTime = params->getInt("nexttime");
    m_krakenCnt = params->getInt("krakenCnt");
    m_krakenMaxCnt = params->getInt("krakenMaxCnt");
    // Must precede the assignment below, since the hint belongs to the step from no reward to a
    // waiting one and not to repeated messages.
    if (m_rewardId == 0 && rewardId != 0)
        hint("7100268");
    m_rewardId = rewardId;
    updateCurShowSeaMonster();
}

void SeaMonsterController::gerReward(ValueDict* params)
{
    if (!params)
        return;
    m_rewardId = params->getInt("rewardid");
    if (ValueArray* rewards = params->getArray("reward"))
    {
        PortActController::getInstance()->flyReward(rewards, true, false);
        RewardController::getInstance()->retReward(rewards, true);
        SoundController::sharedSound()->playEffects("city_complete");
        post(ToolController::refreshToolData);
    }
    // An id of 0 means that no further reward waits, so the finished hunt is forgotten and the
    // display returns to the first monster of the list. Otherwise the hunt's fields stay.
    if (m_rewardId == 0)
    {
        m_memberCount = 0;
        m_reqNum = 0;
        m_curState = 0;
        m_curTempId = 0;
        m_curUuid.clear();
    }
    updateCurShowSeaMonster();
}

// Invitations

bool SeaMonsterController::resolveSeaMonsterInviteIOS(const std::string& uid)
{
    if (uid == m_curUuid)
    {
        hint("7100289");
        return false;
    }
    if (m_krakenCnt >= m_krakenMaxCnt)
    {
        hint("7100232");
        return false;
    }
    // True tells only that the request is on its way; its outcome reaches one of the two
    // callbacks.
    auto* command = new SeaMonsterApplyCommand(uid);
    command->setSuccessCallback(
        ObjectCallback::create(this, &SeaMonsterController::callBackReaolveSeaMonsterSuccess));
    command->setFailCallback(
        ObjectCallback::create(this, &SeaMonsterController::callBackReaolveSeaMonsterFail));
    command->sendAndRelease();
    return true;
}

static ImperialScene* shownCity()
{
    // The result doubles as a test of whether the city is on the screen: it is null for another
    // scene or no layer.
    Layer* scene = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelScene);
    return dynamic_cast<ImperialScene*>(static_cast<Node*>(scene));
}

void SeaMonsterController::callBackReaolveSeaMonsterSuccess(RefObject* /*result*/)
{
    if (ImperialScene* city = shownCity())
        city->onMoveToSeaMonster();
    else
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
}

/** When the reply is lost, nobody knows, and the player has long turned to something else. */
void SeaMonsterController::callBackReaolveSeaMonsterFail(RefObject* result)
{
    if (isLostAnswer(result))
        return;
    if (ImperialScene* city = shownCity())
    {
        city->onMoveToSeaMonster();
        // Comes before the panel is opened, which would otherwise be removed with the rest.
        PopupViewController::getInstance()->removeAllPopupView();
        openPanel(SeaMonsterView::create());
    }
}
