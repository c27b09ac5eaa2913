/*
 * Opens land and hidden cities, moves buildings and unlocks drill grounds, and carries the
 * server's answers into the city. TileOpenCommand and FunBuildMove remember their positions and
 * hand the whole reply, errors included, to FunBuildController, while DrillsUnlockCommand changes
 * the building map itself. What was paid ahead for a zone is given back on a refusal or through
 * handleDouble; the lost reply's handler here does not do so and only sets the tutorial going
 * again.
 */
#include "Net/command/GroundCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/DragonCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

// Zones

TileOpenCommand::TileOpenCommand(int zone, const std::string& command, int gold)
    : CommandBase(command), m_zone(zone)
{
    putParam("pos", zone);
    putParam("gold", gold);
}

void TileOpenCommand::handleDouble()
{
    giveBack();
    CommandBase::handleDouble();
}

/** The tutorial waits for what lies there, and offers the land again. */
void TileOpenCommand::handleNoReply()
{
    constexpr const char* offeringStep = "3900230";
    CommandBase::handleNoReply();
    GuideController* guide = GuideController::share();
    if (guide->isInTutorial() && guide->willPointAtDragonPanel())
        guide->willGuide(offeringStep);
}

/** A dragon egg lay in the zone: the player can fetch it when its time has come. */
static void awaitDragonEgg(int fetchTime)
{
    // Stored even if it is 0 or less, which replaces an earlier time; only a positive time brings
    // up the panel and plans the notice.
    GlobalData::shared()->dragonEggFetchTime = fetchTime;
    if (fetchTime <= 0)
        return;
    UIComponent::getInstance()->delayShowDragonGetPanel();
    planEggNotice();
}

void TileOpenCommand::takeAnswer(ValueDict* params)
{
    // Given back before endOpenTile, so that the controller works with the restored amounts.
    if (params->has("errorCode"))
        giveBack();
    FunBuildController* city = FunBuildController::getInstance();
    city->m_lastOpenTile = m_zone;
    city->endOpenTile(params, m_zone);
    if (params->has("dragonEggFetchTime"))
        awaitDragonEgg(params->getInt("dragonEggFetchTime"));
}

UnlockHiddenCityCommand::UnlockHiddenCityCommand(int cityId)
    : CommandBase("scenes.unlock.city"), m_cityId(cityId)
{
    putParam("cityId", cityId);
}

bool UnlockHiddenCityCommand::handleRecieve(ValueDict* reply)
{
    // The command's name alone would not tell two cities apart, so the id must match as well: the
    // request for city 5 leaves a reply about city 7 unhandled.
    if (!checkCmd(reply) || paramsOf(reply)->getInt("cityId") != m_cityId)
        return false;
    // A refusal is passed on with the code noReply and without data, so a fail callback that tests
    // for serverError does not react to it.
    if (paramsOf(reply)->has("errorCode"))
        callFail(NetResult::create(NetResult::noReply, nullptr));
    else
        callSuccess(NetResult::createWithSuccess());
    return true;
}

// Moves

FunBuildMove::FunBuildMove(int from, int to, int gold) : CommandBase("build.move"), m_from(from), m_to(to)
{
    putParam("pos1", from);
    putParam("pos2", to);
    putParam("gold", gold);
}

void FunBuildMove::takeAnswer(ValueDict* params)
{
    FunBuildController::getInstance()->EndMoveBuild(params, m_from, m_to);
}

void FunBuildMove::handleNoReply()
{
    UIComponent::getInstance()->onCancelMoveBuild();
    CommandBase::handleNoReply();
}

// Drill grounds

DrillsUnlockCommand::DrillsUnlockCommand(const std::string& uuid)
    : CommandBase("build.set_lock_state", {.error = textDialog})
{
    putParam("uuid", uuid);
}

void DrillsUnlockCommand::take(ValueDict* params)
{
    const std::string uuid = params->getText("buildinguuid");
    const bool isUnlocked = params->getInt("lockState") != 0;
    // Stays 0 when no building has this uuid; the notice below then goes out with 0.
    int changed = 0;
    bool isKnown = false; // from log-in data, which have shown it already
    for (auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.uuid != uuid)
            continue;
        // Must come before the next assignment: it needs the old isUnlocked. The other way round,
        // each successful unlocking of a drill ground would seem known already and post no notice.
        isKnown = building.type == FunBuildController::drillGround && building.isUnlocked && isUnlocked;
        // A wishing well counts as unlocked whatever the reply says.
        building.isUnlocked = isUnlocked || building.type == FunBuildController::wishingWell;
        changed = key;
    }
    takeGold(params, "gold");
    // The tutorial shows this drill ground only until the player has unlocked it.
    constexpr int guidedPosition = 22;
    if (params->dict("building")->getInt("pos") == guidedPosition)
    {
        // The player's uid begins the key, so that accounts on the same device keep separate
        // marks.
        UserDefaults::shared()->setBool(player().uid + "guideStep3400013", true);
        UserDefaults::shared()->flush();
    }
    tellGuide("Unlock_Drills");
    if (!isKnown) // or its power would count once more
        post(FunBuildController::drillsUnlocked, changed);
}
