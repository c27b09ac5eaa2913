/*
 * Picks what the city shows or says to the player, such as the order of building types, a talk tip
 * that suits the moment or the alliance's mark in the chat, and carries out constructions of the
 * tutorial. A tutorial construction takes the same way as a real one: makeGuideBuildData takes a
 * prepared record, makeGuideReply dresses it up as a server reply, and endOpenFunBuild handles
 * that reply. First clicks are kept in the user defaults, so they outlast the session.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>
#include <iterator>

// What the city tells the player, and what the tutorial asks.

/** Those that can be built now come first. */
std::string FunBuildController::orderBuild(const std::string& types)
{
    std::string open;
    std::string locked;
    // Every entry is added with a leading ";" so that the two lists can simply be joined. With
    // "401000;402000;403000" and only 402000 unlocked the result is "402000;401000;403000".
    for (const std::string& type : CCCommonUtils::splitString(types, ";"))
    {
        FunBuildInfo building(rowOf(type));
        (building.isUnLock() ? open : locked) += ";" + type;
    }
    open += locked;
    // The first ";" is dropped. An empty string has to be left alone, since substr(1) on it would
    // throw.
    return open.empty() ? open : open.substr(1);
}

// Talk tips

static bool hasFreeQueue(int type)
{
    return QueueController::getInstance()->canMakeItemByType(type, 1) != QueueController::noQueue;
}

/** Whether an army is as strong as the tip is meant for. No upper bound is 0. */
static bool fitsPower(const std::string& tip, double power)
{
    const int from = rowOf(tip)->getInt("accept1");
    const int to = rowOf(tip)->getInt("accept2");
    // The lower bound is included and the upper one is not: with 5000 and 10000 a power of 5000
    // fits and 10000 does not. Without a lower bound the tip fits every army, whatever its upper
    // bound says.
    return from <= 0 || (from <= power && (to > power || to == 0));
}

static std::string pickTip(const std::vector<std::string>& tips)
{
    // An empty list would ask for a random number between 0 and -1.
    if (tips.empty())
        return {};
    const int index = CCMathUtils::getRandomInt(0, static_cast<int>(tips.size()) - 1);
    return localText(CCCommonUtils::getPropById(tips[index], "content"));
}

// Collects the tips for each reason that holds right now and draws one of them; the general tips
// are used only when nothing was collected. Tips on construction, training and marches are tested
// one by one, those on research and healing are taken as a whole.
std::string FunBuildController::getTalkTips()
{
    enum Tip
    {
        // These values are the indexes of m_talkTips, so their order must match the lists there.
        general,
        research,
        marches,
        training,
        construction,
        healing
    };
    std::vector<std::string> fitting;
    const auto addIf = [&](Tip kind, const auto& fits)
    { std::ranges::copy_if(m_talkTips[kind], std::back_inserter(fitting), fits); };
    // Goes in front of what was collected so far. This does not favour these tips, because pickTip
    // draws by a random index.
    const auto addFirst = [&](Tip kind)
    { fitting.insert(fitting.begin(), m_talkTips[kind].begin(), m_talkTips[kind].end()); };

    if (hasFreeQueue(QueueInfo::building))
        addIf(construction, [this](const std::string& tip)
              { return getBuildNumByType(rowOf(tip)->getInt("accept1")) > 0; });
    if (hasFreeQueue(QueueInfo::research) && getBuildNumByType(academy) > 0)
        addFirst(research);
    addIf(training,
          [this](const std::string& tip)
          {
              const int building = rowOf(tip)->getInt("accept1");
              const int queue = CCCommonUtils::getQueueTypeByBuildType(building);
              // A building type without a queue gives -1, which is sorted out before a queue is
              // asked for.
              return queue != -1 && hasFreeQueue(queue) && getBuildNumByType(building) > 0;
          });
    auto* world = WorldController::getInstance();
    // Meant for the moment when no further march can leave. The army's power is worked out once,
    // not for each tip.
    if (world->getCurrentMarchCount() >= world->getMaxMarchCount())
        addIf(marches,
              [power = player().getArmyPower()](const std::string& tip) { return fitsPower(tip, power); });
    if (ArmyController::getInstance()->getTotalDead() > 0 && hasFreeQueue(QueueInfo::healing))
        addFirst(healing);
    return pickTip(fitting.empty() ? m_talkTips[general] : fitting);
}

// First clicks, remembered on the device

static std::string firstClickKey(int id)
{
    return "firstClick_" + std::to_string(id);
}

bool FunBuildController::isFirstClickBuild(int id)
{
    // The stored flag says that the click has happened, so the answer is its opposite.
    return !UserDefaults::shared()->getBool(firstClickKey(id));
}

void FunBuildController::saveFirstClickBuild(int id)
{
    UserDefaults::shared()->setBool(firstClickKey(id), true);
    UserDefaults::shared()->flush();
}

void FunBuildController::onShowMarkLineNotice(RefObject* /*object*/)
{
    const int tile = player().allianceInfo.rallyPoint;
    // Tile 0 means that the alliance has no mark.
    if (!player().isInAlliance() || tile == 0)
        return;
    const Point place = WorldController::getPointByIndex(tile, -1, -1);
    ValueDict* notice = ValueDict::create();
    notice->set("senderUid", "3000002");
    notice->set("msg", localText("115514", {std::to_string(static_cast<int>(place.x)),
                                            std::to_string(static_cast<int>(place.y))}));
    notice->set("tag", "alliance_mark");
    LuaController::getInstance()->addChatNotice(notice);
}

// The tutorial

bool FunBuildController::checkIsGuideBuild()
{
    return player().level <= 1 && player().exp != 0;
}

static ValueDict* describe(const FunBuildInfo& building, long long now)
{
    ValueDict* data = ValueDict::create();
    const std::pair<const char*, long long> numbers[] = {
        {"level", building.level},  {"opType", building.opType}, {"destroy_time", building.destroyTime},
        {"food", building.food},    {"itemId", building.type},   {"refreshTime", now},
        {"para1", building.para1},  {"para2", building.para2},   {"para3", building.para3},
        {"wood", building.wood},    {"stone", building.stone},   {"exp", building.exp},
        {"pos", building.pos},      {"iron", building.iron},     {"time", building.time},
        {"silver", building.silver}};
    // The numbers go in as text. "refreshTime" is the moment of the reply, not the time in the
    // record.
    for (const auto& [key, number] : numbers)
        data->set(key, std::to_string(number));
    data->set("nextLevelParas", building.nextLevelParas);
    data->set("uuid", building.uuid);
    data->set("building", building.building);
    return data;
}

ValueDict* FunBuildController::makeGuideReply(const FunBuildInfo& building, int queueType)
{
    constexpr long long duration = 2000;
    // Milliseconds; the LL makes the product 64 bits wide, as it would not fit into 32.
    const long long now = serverTime() * 1000LL;
    ValueDict* reply = ValueDict::create();
    reply->set("itemObj", describe(building, now));
    reply->set("qid", "1");
    reply->set("type", std::to_string(queueType));
    reply->set("startTime", std::to_string(now));
    // The end of the work: at second 1000 the start is 1000000 and this is 1002000. "endTime"
    // stays "0".
    reply->set("updateTime", std::to_string(now + duration));
    reply->set("endTime", "0");
    return reply;
}

void FunBuildController::makeGuideBuildData(int type, int position, int value)
{
    const std::string name =
        std::to_string(type) + "_" + std::to_string(position) + "_" + std::to_string(value);
    // Taking the record out of the map means that each tutorial building can be built once; a
    // second call with the same three numbers ends in the warning.
    const auto building = m_guideBuildings.extract(name);
    if (!building)
    {
        LOG_WARN("the tutorial has no building %s", name.c_str());
        return;
    }
    // Set first, so that the mark already stands while endOpenFunBuild handles the reply.
    m_guideBuilt[getBuildKey(type, position)] = 1;
    endOpenFunBuild(makeGuideReply(building.mapped(), QueueInfo::building), 0);
}

void FunBuildController::onYesGoto()
{
    const auto& queues = GlobalData::shared()->queueMap;
    const auto queue = queues.find(m_promptQueue);
    // The queue may have gone since the player was asked. The key is then 0: the panels still
    // close, but the city does not move.
    const int key = queue == queues.end() ? 0 : wholeOf(queue->second.key);
    PopupViewController::getInstance()->removeAllPopupView(); // a panel below would cover the way
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && key > 0)
        city->onMoveToBuildAndOpen(key, 4, 0, true, true);
}
