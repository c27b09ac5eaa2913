/*
 * Decides what happens to a march once its end time has passed. An own march that has finished at
 * its target is sent home by the client if the server hasn't done so in time, and one that has
 * come home brings a hint, a sound and, outside one scene, a troop update. Marches of others are
 * only judged, not changed. checkOverTimeMarch drives all this, and the hints depend on target and
 * march type.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

#include <optional>

// What becomes of a march whose time is up.

namespace
{
// In milliseconds after its end
constexpr double homeDelay = 100;
constexpr double eventMarchDelay = 6000;
constexpr double turnDelay = 10000; // the server has so long to turn it itself

bool isTutorialMarch(const MarchInfo& march)
{
    // These are the uuids that addGuideData gives out; such marches end without a welcome.
    return march.uuid == "1" || march.uuid == "2" || march.uuid == "3";
}

/** Whether it comes back from its target whatever happens there. */
bool turnsOnArrival(const MarchInfo& march)
{
    using enum MarchMethodType;
    const MarchMethodType method = march.marchType;
    // An ordinary march turns by itself only at a city; elsewhere it may stay, and the server has
    // to say so.
    if (method == ordinary)
        return march.targetType == WorldCityType::city;
    return method == scout || method == trade || method == hunt || method == warehouse ||
           method == dragonSteal || method == dragonSupport;
}

/** None when only the server can tell. */
std::optional<double> getEndOfWork(const MarchInfo& march)
{
    // The end depends on the state: arrival for a march going out, the end of gathering or
    // exploring for one that stays.
    if (march.stateType == MarchState::outbound && turnsOnArrival(march))
        return march.endTime;
    if (march.stateType == MarchState::staying && march.targetType == WorldCityType::resource)
        return march.getDigEndTime();
    if (march.stateType == MarchState::staying && march.targetType == WorldCityType::monsterCamp)
        return march.exploreEndTime;
    return {};
}

void turnHome(MarchInfo& march, double startTime)
{
    // The swap must come before getMarchTime, which reckons from the start index to the end index.
    std::swap(march.startPointIndex, march.endPointIndex);
    march.stateType = MarchState::returning;
    // Counts from the planned end, not from now, so the wait for the server doesn't delay the
    // return. Work that ended at 100000 with a way of 30000 ends at 130000, even if this runs at
    // 110001.
    march.startTime = startTime;
    march.endTime = startTime + WorldController::getInstance()->getMarchTime(march);
    march.marchTime = march.endTime - march.startTime;
    QueueController::getInstance()->addMarchQueueInfo(march.uuid);
}

void welcomeDragon(const LongData& dragon)
{
    const ValueDict* kind = rowOf("dragon_" + dragon.itemId);
    const auto portraits = CCCommonUtils::splitString(kind->getText("portrait"), "|");
    const long long shape = integerOf(dragon.shape);
    const std::string icon =
        shape >= 1 && shape <= std::ssize(portraits) ? portraits[shape - 1] + ".png" : "";
    const std::string nameId = kind->getText("name");
    const std::string name = nameId.empty() ? "" : localText(nameId);
    CCCommonUtils::flyHint(icon, localText("180095"), localText("180096", {name}), 3, 0, true);
}

void welcomeFromCity(const MarchInfo& march)
{
    switch (march.marchType)
    {
    case MarchMethodType::ordinary:
    case MarchMethodType::rally:
    case MarchMethodType::joinRally:
        // After a lost battle there is no hint, but welcome still plays the sound.
        if (!march.battleLost)
            WorldController::showMarchHint("136002", "136003", march.ownerName);
        break;
    case MarchMethodType::scout:
        WorldController::showMarchHint("136007", "136008", march.ownerName);
        break;
    case MarchMethodType::trade:
    case MarchMethodType::warehouse:
        WorldController::showMarchHint("136016", "136012", march.ownerName);
        break;
    case MarchMethodType::reinforce:
        WorldController::showMarchHint("136011", "136012", march.ownerName);
        break;
    case MarchMethodType::dragonSteal:
    case MarchMethodType::dragonSupport:
        welcomeDragon(march.dragon);
        break;
    default:
        break;
    }
}

void welcome(const MarchInfo& march, int cityIndex)
{
    switch (march.targetType)
    {
    case WorldCityType::city:
        welcomeFromCity(march);
        break;
    case WorldCityType::camp:
    case WorldCityType::monsterCamp:
    case WorldCityType::monster:
    case WorldCityType::boss:
        WorldController::showMarchHint("136002", "136003", march.ownerName);
        break;
    case WorldCityType::resource:
        WorldController::showMarchHint("136004", "136003", march.ownerName);
        break;
    case WorldCityType::fortress:
    case WorldCityType::superMine:
    case WorldCityType::tower:
    case WorldCityType::warehouse:
    case WorldCityType::banner:
        // The hint depends on whether the march ends at the player's own city or at some other
        // tile.
        if (march.endPointIndex == cityIndex)
            WorldController::showMarchHint("136002", "136003", march.ownerName);
        else
            WorldController::showMarchHint("136000", "136001", march.ownerName);
        break;
    default:
        break;
    }
    // Played for every target, including those without a hint.
    SoundController::sharedSound()->playEffects("harvest_infantry");
}
} // namespace

bool WorldController::checkOverTimeMarch(MarchInfo& march, float seconds)
{
    const double now = getTime();
    const bool isHome = march.stateType == MarchState::returning && now + seconds - homeDelay > march.endTime;
    if (!march.isOwn())
    {
        const bool isOfEvent =
            march.ownerType == WorldRelation::other &&
            (march.marchType == MarchMethodType::blackKnight || march.marchType == MarchMethodType::zombie);
        // Event marches count as over 6 seconds after their end in any state; other foreign
        // marches only when returning.
        return isHome || (isOfEvent && now - eventMarchDelay > march.endTime);
    }

    // getEndOfWork gives nothing for a returning march, so this branch and isHome exclude each
    // other. A march due at 100000 is turned here only after 110000.
    if (const std::optional<double> end = getEndOfWork(march); end && now - turnDelay > *end)
        turnHome(march, *end);
    else if (isHome && !isTutorialMarch(march))
    {
        lastHomeMarchUuid = march.uuid;
        if (SceneController::getInstance()->currentSceneId != SceneController::sceneCityAgain)
            updateTroop(march.uuid);
        welcome(march, getIndexByPoint(selfCityPoint));
    }
    // Also true for tutorial marches, which merely skip the welcome. A march just turned gives
    // false, as isHome was worked out before its state changed.
    return isHome;
}

void WorldController::showMarchHint(const char* title, const char* body, const std::string& name,
                                    bool centred)
{
    CCCommonUtils::flyHint("march_icon.png", localText(title), localText(body, {name}), 3, 0, centred);
}
