/*
 * Chooses the city's look from the running effects, puts it on and takes it off when its effect
 * ends. checkMaincityCustom is the way in: it plans the end, then applies the look at once or
 * waits for the download notice that calls setMaincityCustom. m_skinName and m_customSkinApplied
 * are shared by all steps; a name without the flag is a look that is chosen but not put on the
 * city. cancelCustomSkin ends a look early and goes back to checkMaincityCustom when its command
 * fails.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "Net/command/StatusCommands.h"
#include "controller/DynamicResourceController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

// The city's looks: each belongs to a lasting effect and ends with it.

/** Seconds; not above 0 when the effect is over. */
static double timeLeft(double end)
{
    return end - worldTime();
}

static bool isActive(double end)
{
    // An effect that ends this very second still counts: the end 1000 at the time 1000 leaves 0
    // and is active, at 1001 it leaves -1 and is over.
    return timeLeft(end) >= 0;
}

/** Only the look that was chosen last has an end. */
void ToolController::planSkinEnd(double end)
{
    Scheduler* scheduler = Scheduler::shared();
    // Without this the end planned for an earlier look could take off the new one.
    scheduler->unschedule(&ToolController::resetMaincityCustom, this);
    // The end may pass between the caller's check and this line, so the delay is kept from falling
    // below 0.
    scheduler->schedule(&ToolController::resetMaincityCustom, this, 0, 0,
                        static_cast<float>(std::max(timeLeft(end), 0.0)), false, Scheduler::weak);
}

void ToolController::checkMaincityCustom()
{
    Scheduler::shared()->unschedule(&ToolController::resetMaincityCustom, this);
    m_customSkinApplied = false;
    for (const auto& [status, end] : GlobalData::shared()->statusEndTimes)
    {
        const auto found = m_customSkins.find(status);
        if (found == m_customSkins.end())
            continue;
        const ToolCustomSkin& skin = found->second;
        if (!skin.citySkin.empty() && !skin.cityMd5.empty())
        {
            if (!isActive(end))
                continue;
            planSkinEnd(end);
            m_skinName = skin.citySkin;
            m_skinOffset = skin.inCityPt;
            // With its files at hand the look goes on now, and the return skips the call below
            // that tells the scene there is none. Otherwise the city does without it until the
            // download is finished.
            if (DynamicResourceController::getInstance()->checkMainCityResource(skin.citySkin, skin.cityMd5))
                return applySkin();
            CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
                this, &ToolController::setMaincityCustom, DynamicResourceController::downloadFinish);
            break;
        }
        // A look for the world doesn't end the search, so a city look found later still takes its
        // place.
        if (!skin.worldSkin.empty() && !skin.worldMd5.empty())
        {
            m_skinName = skin.worldSkin;
            if (isActive(end))
                planSkinEnd(end);
        }
    }
    SceneController::getInstance()->setMaincityCustom(false);
}

void ToolController::applySkin()
{
    DynamicResourceController::getInstance()->initMainCityConfig(m_skinName, m_customSkinConfig);
    m_customSkinApplied = true;
    // The scene is told last, when the config and the flag already describe the new look.
    SceneController::getInstance()->setMaincityCustom(true);
}

void ToolController::setMaincityCustom(RefObject* packName)
{
    // The notice may be about another pack. The observer then stays and goes on waiting for the
    // right one.
    if (m_skinName.empty() || textIn(packName) != m_skinName)
        return;
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(
        this, DynamicResourceController::downloadFinish);
    applySkin();
}

void ToolController::forgetSkin()
{
    m_skinName.clear();
    m_customSkinApplied = false;
    m_customSkinConfig.clear();
}

void ToolController::resetMaincityCustom(float /*seconds*/)
{
    // The look is forgotten before the scene is checked, so it is gone also when the player is
    // outside the city.
    forgetSkin();
    Scheduler::shared()->unschedule(&ToolController::resetMaincityCustom, this);
    auto* scenes = SceneController::getInstance();
    if (scenes->currentSceneId != SceneController::sceneCity)
        return;
    scenes->setMaincityCustom(true);
    if (ImperialScene* city = scenes->getImperialScene())
        city->removeCustomBatchLayer();
}

void ToolController::cancelCustomSkin()
{
    const auto& ends = GlobalData::shared()->statusEndTimes;
    const auto active =
        std::ranges::find_if(ends, [this](const auto& status)
                             { return m_customSkins.contains(status.first) && isActive(status.second); });
    if (active == ends.end())
        return;
    // The look is dropped before the server answers; skinStays brings it back if the command
    // fails.
    forgetSkin();
    auto* command = new CancelStatusItemCommand(active->first);
    command->setFailCallback(ObjectCallback::create(this, &ToolController::skinStays));
    command->sendAndRelease();
}

/** The server has not ended it: the player keeps what he has paid for. */
void ToolController::skinStays(RefObject* /*result*/)
{
    checkMaincityCustom();
}

bool ToolController::canChangeSkin()
{
    // False while the look is still being downloaded.
    return !m_skinName.empty() && m_customSkinApplied;
}

std::string ToolController::getMaincitySkin()
{
    return m_skinName;
}

std::string ToolController::getCustomSkinOffPt()
{
    return m_skinOffset;
}
