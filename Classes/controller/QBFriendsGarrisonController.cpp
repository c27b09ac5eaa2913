/*
 * Keeps the friends' garrisons as the server lists them and turns them into sums of effects. The
 * constructor reads the table of building types and starts a timer; each new list replaces the
 * records in GlobalData, rebuilds both effect maps and ends with a notice. The queries read those
 * maps or search the records. The timer asks the server to release garrisons whose time is up, but
 * leaves the records as they are.
 */
#include "controller/QBFriendsGarrisonController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/GarrisonCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"

namespace
{
OnlyOne<QBFriendsGarrisonController> instance;

struct Effect
{
    int number = 0;
    float value = 0;
};

/** One that lacks its value adds nothing, but keeps its place. */
std::vector<Effect> effectsOf(const QBFriendsGarrisonConfigInfo& config)
{
    // Bars part the effects and a semicolon parts number from value: "101;2.5|102;4" gives {101,
    // 2.5} and {102, 4}.
    std::vector<Effect> effects;
    for (const std::string& item : CCCommonUtils::splitString(config.effect, "|"))
    {
        std::vector<std::string> parts = CCCommonUtils::splitString(item, ";");
        // Makes both indices below valid however many parts the item has; a third part is dropped.
        parts.resize(2);
        effects.push_back({wholeOf(parts[0]), static_cast<float>(realOf(parts[1]))});
    }
    return effects;
}

// Field and value must have the very same type, or the template's deduction fails. The result
// points into GlobalData's own records; of several matches the first in their order is taken.
template <class Value>
QBFriendsGarrisonInfo* firstWith(Value QBFriendsGarrisonInfo::*field, const Value& value)
{
    for (auto& [place, garrison] : GlobalData::shared()->friendsGarrison)
    {
        if (garrison.*field == value)
            return &garrison;
    }
    return nullptr;
}
} // namespace

QBFriendsGarrisonController::QBFriendsGarrisonController()
{
    initConfigData();
    SetTimeCountDown();
}

QBFriendsGarrisonController* QBFriendsGarrisonController::getInstance()
{
    return instance.get([] { return new QBFriendsGarrisonController; });
}

void QBFriendsGarrisonController::purgeData()
{
    instance.end();
}

void QBFriendsGarrisonController::initConfigData()
{
    m_configs.clear();
    // Rows without a building type are skipped, and of two rows with the same type the later one
    // stays.
    for (ValueDict* row : rowsOf("garrisonBuilding"))
        if (row->has("buildingtype"))
            m_configs[row->getInt("buildingtype")] = QBFriendsGarrisonConfigInfo(row);
}

const QBFriendsGarrisonConfigInfo* QBFriendsGarrisonController::findConfig(int buildType) const
{
    const auto found = m_configs.find(buildType);
    return found == m_configs.end() ? nullptr : &found->second;
}

// The garrisons and their effects

void QBFriendsGarrisonController::retDataFromServer(ValueDict* data)
{
    // Without the list the records and sums stay, though the notice below still goes out; an empty
    // list clears them.
    if (const ValueArray* list = data->getArray("garrisonFriends"))
    {
        GlobalData* global = GlobalData::shared();
        global->friendsGarrison.clear();
        for (int i = 0; i < list->count(); ++i)
        {
            QBFriendsGarrisonInfo& garrison = global->friendsGarrison[i];
            garrison.setData(CCCommonUtils::castDict(list->get(i)));
            EXPECT_THAT_OR_LOG(garrison.endTime >= worldTime(), "Wrong EndTime");
        }
        setGarrisonEffMap();
    }
    post(garrisonFriendsUpdate);
}

void QBFriendsGarrisonController::setGarrisonEffMap()
{
    m_effects.clear();
    for (const auto& [place, garrison] : GlobalData::shared()->friendsGarrison)
    {
        const QBFriendsGarrisonConfigInfo* config = findConfig(garrison.buildTypeId);
        if (!config)
            continue;
        // Levels below 1 count as 1. With a value of 2.5, a garrison of level 3 adds 7.5 and one
        // of level 0 adds 2.5, so together they bring 10.
        for (const Effect& effect : effectsOf(*config))
            m_effects[effect.number] += static_cast<float>(std::max(garrison.level, 1)) * effect.value;
    }

    // Filled from the table, not from the garrisons, yet only once a list has come: until then
    // each offer reads as 0. An effect that lacks its value still takes up a place, so those after
    // it keep their numbers.
    m_valuesByOrder.clear();
    for (const auto& [type, config] : m_configs)
    {
        if (config.id <= 0)
            continue;
        int place = 0;
        for (const Effect& effect : effectsOf(config))
            m_valuesByOrder[{type, place++}] = effect.value;
    }
}

float QBFriendsGarrisonController::getEffectByNum(int effect) const
{
    const auto found = m_effects.find(effect);
    return found == m_effects.end() ? 0 : found->second;
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByBuild(FunBuildInfo* building)
{
    EXPECT_THAT_OR_LOG(building, "Empty Buildinfo when getGarrisonFriend");
    return building ? firstWith(&QBFriendsGarrisonInfo::uuid, building->uuid) : nullptr;
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByBuildType(int buildType)
{
    return firstWith(&QBFriendsGarrisonInfo::buildTypeId, buildType);
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByUid(const std::string& friendUid)
{
    return firstWith(&QBFriendsGarrisonInfo::friendUid, friendUid);
}

bool QBFriendsGarrisonController::isInGarrison(const std::string& friendUid)
{
    return getFriendByUid(friendUid) != nullptr;
}

// What a type of building offers

float QBFriendsGarrisonController::getEffectByBuildTypeAndOrder(int buildType, int order) const
{
    // Order 1 is the first effect in the table's text, kept under place 0. An order beyond the
    // last effect finds nothing and gives 0.
    const auto found = m_valuesByOrder.find({buildType, order - 1});
    return found == m_valuesByOrder.end() ? 0 : found->second;
}

std::string QBFriendsGarrisonController::getEffectByBuildTypeAndOrderDisplay(int buildType, int order,
                                                                             int multiplier) const
{
    // Room enough for any finite float: a sign, 39 digits, the point, two decimals and the percent
    // sign. A value of 2.5 with multiplier 3 prints as 7.50%.
    char text[64];
    snprintf(text, sizeof text, "%0.2f%%",
             getEffectByBuildTypeAndOrder(buildType, order) * static_cast<float>(multiplier));
    return text;
}

std::string QBFriendsGarrisonController::getDescribeByBuildTypeAndOrder(int buildType, int order) const
{
    const QBFriendsGarrisonConfigInfo* config = findConfig(buildType);
    if (!config || order < 1 || order > 3)
        return {};
    const std::string* names[] = {&config->name1, &config->name2, &config->name3};
    return *names[order - 1];
}

std::string QBFriendsGarrisonController::getBuildNameByType(int buildType) const
{
    // The name comes from a building in the map, not from the table, so a type that has none there
    // gives an empty text.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.type == buildType)
            return building.name;
    }
    return {};
}

bool QBFriendsGarrisonController::isBuildLevelAllowed(int buildType, int level) const
{
    const QBFriendsGarrisonConfigInfo* config = findConfig(buildType);
    return config && level >= config->level;
}

// Hiring and releasing

void QBFriendsGarrisonController::SendCmdForGarrison(const std::string& friendUid,
                                                     const std::string& buildingUuid,
                                                     ObjectCallback* callback)
{
    auto* command = new QBFriendsGarrisonCommandEmploy(friendUid, buildingUuid);
    // The callback must be set before sending, since sendAndRelease gives up this method's hold on
    // the command.
    command->setCallback(callback);
    command->sendAndRelease();
}

void QBFriendsGarrisonController::SendCmdForFire(const std::string& friendUid,
                                                 const std::string& buildingUuid)
{
    (new QBFriendsGarrisonCommandFire(friendUid, buildingUuid))->sendAndRelease();
}

void QBFriendsGarrisonController::SetTimeCountDown()
{
    Scheduler::shared()->schedule(&QBFriendsGarrisonController::onTimerFireFriend, this, 2,
                                  Scheduler::forever, 0, false, Scheduler::weak);
}

/** A garrison whose time is up counts until the server's list lacks it. */
void QBFriendsGarrisonController::onTimerFireFriend(float)
{
    for (const auto& [place, garrison] : GlobalData::shared()->friendsGarrison)
    {
        // Nothing marks a record once its request is sent, so each tick, two seconds apart, asks
        // again while the record stays. The moment of endTime itself already counts as over.
        if (garrison.endTime <= worldTime())
            SendCmdForFire(garrison.friendUid, garrison.uuid);
    }
}
