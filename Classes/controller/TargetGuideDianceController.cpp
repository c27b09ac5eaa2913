/*
 * Holds one goal between two tutorial steps, counts how far the player has come and starts the
 * following step when it is reached. setTargetGuide splits the goal's text and saves the step's
 * id, updateNum compares the count with the need and starts a timer, and playNextGuide waits for a
 * quiet moment before it moves on. startTarget goes back to a saved step. One node serves the
 * whole run, so purgeData empties it instead of destroying it.
 */
#include "controller/TargetGuideDianceController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/SceneContainer.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr int zOrder = 999;
constexpr float waitInterval = 1.2f;

std::string savedKey()
{
    // The uid keeps the goals of several players on one device apart.
    return player().uid + "TargetGuide";
}

int resourcesOf(const std::string& id)
{
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    // The id may be a word or a building type: "food" and the farm's number both give the stock of
    // food. Anything unknown counts as 0.
    const int building = wholeOf(id);
    if (id == "food" || building == FunBuildController::farm)
        return static_cast<int>(stock.food);
    if (id == "wood" || building == FunBuildController::lumberMill)
        return static_cast<int>(stock.wood);
    if (id == "iron" || building == FunBuildController::ironMine)
        return static_cast<int>(stock.iron);
    if (id == "stone" || building == FunBuildController::quarry)
        return static_cast<int>(stock.stone);
    return 0;
}

/** Without those that are still being built: the city shows these with their first level. */
int buildingsOf(int type, int level)
{
    // For "build_413000_1_2" this counts buildings of type 413000 at level 2 or above, so one of
    // level 5 counts too.
    return static_cast<int>(std::ranges::count_if(GlobalData::shared()->buildingMap,
                                                  [=](const auto& entry)
                                                  {
                                                      const FunBuildInfo& building = entry.second;
                                                      return building.type == type &&
                                                             building.level >= level &&
                                                             building.state != FunBuildInfo::constructing;
                                                  }));
}

TargetGuideDianceController* onlyOne()
{
    // The reference from new is never given back, so the node outlives a scene that held it.
    static auto* instance = new TargetGuideDianceController();
    return instance;
}
} // namespace

TargetGuideDianceController* TargetGuideDianceController::getInstance()
{
    auto* instance = onlyOne();
    // A node that has a parent is left where it is, and outside a SceneContainer it is handed out
    // without one. A later call adds it as soon as there is a place.
    if (instance->getParent() || !dynamic_cast<SceneContainer*>(Director::shared()->getRunningScene()))
        return instance;
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelGuide))
        layer->addChild(instance, zOrder);
    return instance;
}

void TargetGuideDianceController::purgeData()
{
    onlyOne()->forget();
}

void TargetGuideDianceController::forget()
{
    // The timer and its flag go together. A flag left true would keep updateNum from ever starting
    // the timer for the next goal.
    unschedule(&TargetGuideDianceController::playNextGuide);
    m_isWaitingNext = false;
    for (std::string* text : {&m_guideId, &m_tarNext, &m_tarGo, &m_tarTxt})
        text->clear();
}

void TargetGuideDianceController::setTargetGuide(std::string stepId, std::string tar, std::string tarNext,
                                                 std::string tarGo, std::string tarTxt)
{
    forget(); // a goal reached a moment ago must not end this one
    m_guideId = std::move(stepId);
    m_tarNext = std::move(tarNext);
    m_tarGo = std::move(tarGo);
    m_tarTxt = std::move(tarTxt);
    // The tutorial moves on even if the goal's text turns out to be too short below; such a goal
    // is neither shown nor saved.
    GuideController::share()->next();

    const std::vector<std::string> fields = CCCommonUtils::splitString(tar, "_");
    if (fields.size() < 3)
        return;
    m_tarType = fields[0];
    m_tarId = fields[1];
    // No count is -1, so the first updateNum posts its notice even when the player has 0.
    m_curNum = -1;
    m_needNum = wholeOf(fields[2]);
    // Without a fourth field the level is 0, which every building of the type meets.
    m_needLevel = fields.size() >= 4 ? wholeOf(fields[3]) : 0;
    if (UIComponent* display = UIComponent::getInstance())
        display->addTargetGuideView();
    post(reloadTarget);
    UserDefaults::shared()->setText(savedKey(), m_guideId);
    UserDefaults::shared()->flush(); // the step before it is already kept as the tutorial's end
}

int TargetGuideDianceController::count() const
{
    if (m_tarType == "resources")
        return resourcesOf(m_tarId);
    if (m_tarType == "build")
        return buildingsOf(wholeOf(m_tarId), m_needLevel);
    // An unknown kind counts as 0, so a goal that needs at least 1 of it is not reached.
    return m_tarType == "arms" ? ArmyController::getInstance()->getArmyNumByType(m_tarId) : 0;
}

void TargetGuideDianceController::updateNum()
{
    const int now = count();
    if (now != m_curNum)
    {
        m_curNum = now;
        post(updateTargetNum); // the bar may lower it to what is needed
    }
    // Compares m_curNum and not the fresh count. With 1 needed and 3 there, the bar may have
    // lowered it to 1, which is still enough.
    if (m_curNum < m_needNum || m_isWaitingNext)
        return;
    // The timer repeats every 1.2 seconds until playNextGuide gets through. The flag stops further
    // calls from scheduling it again in the meantime.
    schedule(&TargetGuideDianceController::playNextGuide, waitInterval);
    m_isWaitingNext = true;
}

void TargetGuideDianceController::playNextGuide(float /*unused*/)
{
    GuideController* guide = GuideController::share();
    // Returning here leaves the timer running, so the same questions are asked again 1.2 seconds
    // later. A running tutorial holds up only a goal that has a following step; one without is
    // closed regardless.
    if (!shownCity() || SceneTransition::isClosing() ||
        PopupViewController::getInstance()->getCurrentPopupView() ||
        (guide->isInTutorial() && !m_tarNext.empty()))
        return;
    // From here on startTarget finds nothing to take up again.
    UserDefaults::shared()->setText(savedKey(), "");
    // Copied first, because forget empties m_tarNext.
    const std::string following = m_tarNext;
    forget();
    UIComponent* display = UIComponent::getInstance();
    if (display)
        display->removeTargetGuideView();
    if (following.empty())
        return;
    if (display)
        display->onHideNpcBuild();
    // Comes last: the old goal and its view are gone by now, so a step that sets a new goal starts
    // from a clean state.
    guide->setGuide(following);
}

void TargetGuideDianceController::onGoToTarget()
{
    ImperialScene* city = shownCity();
    if (!city)
        return;
    city->onMoveToBuildAndPlay(wholeOf(m_tarGo), false, 0, 0);
    city->setEndMoveSavePos(true);
}

bool TargetGuideDianceController::startTarget()
{
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        // An unlocked drill ground rules the saved goal out. One that stands but is still locked
        // does not.
        if (FunBuildController::isOfType(key, FunBuildController::drillGround) && building.isUnlocked)
            return false;
    }
    const std::string saved = UserDefaults::shared()->getText(savedKey());
    if (saved.empty())
        return false;
    // Only the step's id was saved and not the goal's fields, so the tutorial goes back to that
    // step.
    GuideController::share()->setGuide(saved);
    return true;
}
