/*
 * Carries out one step of the tutorial: doGuide reads the step's columns and turns them into
 * texts, a covered screen, a cartoon, a popup, a camera move or a goal. A step ends through next,
 * which a timer calls later or something in the step calls at once, so doGuide compares the
 * current id with its own copy between the parts. The covers and timers it uses follow, and then a
 * separate path that takes the player to the research tree.
 */
#include "controller/GuideController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/push/SessionPushes.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "scene/battle/BattlefieldScene.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/guide/GuideView.h"
#include "view/popup/guide/CommanderGetView.h"
#include "view/popup/guide/DragonFireView.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/guide/HelperAniCCB.h"
#include "view/popup/research/ScienceView.h"

// What a step of the tutorial sets going.

namespace
{
constexpr float lockTime = 5; // until a screen without a target is given back

// The way to the research that the player should begin with
constexpr int researchTree = 229993;
constexpr int firstResearch[] = {731000, 731600, 733200, 734800};
} // namespace

void GuideController::doGuide()
{
    // A copy, because next may replace m_currentId while this method is still running, and isOver
    // compares the two.
    const std::string step = m_currentId;
    if (step.empty() || hasSessionEnded()) // the farewell's button must stay within reach
        return;
    LOG_INFO("guide current id:%s", step.c_str());
    createGuideView();
    // A delay left over from the step before would otherwise end this one too early.
    unschedule(&GuideController::next);
    const auto read = [&step](const char* name) { return CCCommonUtils::getPropById(step, name); };
    // Some of what a step does ends it; the rest of it is not for the next one.
    const auto isOver = [this, &step] { return m_currentId != step; };

    const std::string lag = read("lag");
    const std::string plot = read("plot");
    const std::string explanation = read("explanation");
    const std::string tips = read("tips");
    // A lag is a number of seconds: with "2.5" the screen is covered and next runs after 2.5 s,
    // unless a later part of the step sets another delay.
    if (!lag.empty())
    {
        coverScreen();
        nextAfter(static_cast<float>(realOf(lag)));
    }
    if (plot.empty())
        m_currentFigure.clear();
    m_gView->doPlot(plot, true);
    m_gView->doPlot1(explanation, true);
    m_gView->doTips(tips);
    // Nothing to read and no delay: the cover has no end of its own, so clearLock takes it away
    // after lockTime.
    if (lag.empty() && plot.empty() && explanation.empty() && tips.empty())
    {
        coverScreen();
        schedule(&GuideController::clearLock, lockTime);
    }

    if (!read("area").empty())
    {
        // Repeats every 0.05 s and also runs right now; the direct call can already end the step,
        // hence the check after it.
        schedule(&GuideController::getPositionNode, 0.05f);
        getPositionNode();
        if (isOver())
            return;
    }
    playCartoon(read("cartoon"));
    if (isOver())
        return;
    if (const std::string layout = read("ccb"); !layout.empty())
    {
        coverScreen();
        Node* cached = m_battlefieldScene ? m_battlefieldScene->getCCBCache(layout) : nullptr;
        if (cached)
            m_gView->addChild(cached);
        else
            CCBLoadFile(layout.c_str(), m_gView, m_gView);
    }
    openTutorialPopup(read("ccbex"));
    if (isOver())
        return;
    if (const std::string building = read("move"); !building.empty())
    {
        if (ImperialScene* city = shownCity())
            city->onMoveToBuild(wholeOf(building), false);
        // moveDelayNext fires 1.2 s later and must know which step asked for it, as another may be
        // running by then.
        m_moveStepId = step;
        scheduleOnce(&GuideController::moveDelayNext, 1.2f);
    }
    if (read("removeAllPop") == "1")
        PopupViewController::getInstance()->removeAllPopupView();
    if (isOver())
        return;
    if (const std::string goal = read("tar"); !goal.empty())
        TargetGuideDianceController::getInstance()->setTargetGuide(step, goal, read("tarNext"), read("tarGo"),
                                                                   read("tarTxt"));
    if (ImperialScene* city = step == "3030100" ? shownCity() : nullptr)
        city->callForZombie(0);
}

// Covers and timers

void GuideController::coverScreen()
{
    createGuideView();
    m_gView->setModelLayerOpacity(0);
}

// Runs as a repeating timer and also by direct call from next and watchCover, so it takes itself
// off the scheduler first. Besides the cover it lifts m_swallowAll and the hold on the city.
void GuideController::clearLock(float /*unused*/)
{
    unschedule(&GuideController::clearLock);
    m_coveredTicks = 0;
    if (!m_gView)
        return;
    m_gView->m_swallowAll = false;
    m_gView->removeModelLayer();
    if (ImperialScene* city = shownCity())
        city->setUnMoveScence(false);
}

// Keeps one pending next, and the last call wins: a step with a lag of 3 whose cartoon is
// songbing1 goes on after 5 s, not 3.
void GuideController::nextAfter(float seconds)
{
    unschedule(&GuideController::next);
    scheduleOnce(&GuideController::next, seconds);
}

void GuideController::moveDelayNext(float /*unused*/)
{
    if (!m_moveStepId.empty() && m_moveStepId == m_currentId)
        next();
}

void GuideController::openTutorialPopup(const std::string& name)
{
    if (name == "Get_Commander")
    {
        openPopup(CommanderGetView::create());
    }
    else if (name == "DragonFireView")
    {
        openPopup(DragonFireView::create());
    }
    else if (name == "HelperAniCCB")
    {
        openPopup(HelperAniCCB::create());
    }
    else if (name == "GuideShowBtn")
    {
        if (GuideShowBtn::isLandClosed())
        {
            openPopup(GuideShowBtn::create());
            return;
        }
        next(); // there is nothing to open: the step that presses its button goes, too
        next();
    }
}

// Research

void GuideController::startScienceGuide()
{
    // Set here and taken by openSciencePanel, so that one request opens the tree at most once,
    // even with a change of scene in between.
    m_sciencePending = true;
    runAction(Sequence::create(DelayTime::create(0.1f),
                               NodeCallback::create(this, &GuideController::goToMainScence)));
}

void GuideController::goToMainScence(Node* /*unused*/)
{
    const bool isInCity = SceneController::getInstance()->currentSceneId == SceneController::sceneCity;
    if (isInCity)
        PopupViewController::getInstance()->removeAllPopupView();
    // With an academy the tree can open outside the city, too. Without one the scene changes
    // instead, and m_sciencePending stays set for the next call of openSciencePanel.
    if (isInCity || FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::academy) > 0)
        openSciencePanel();
    else
        SceneController::getInstance()->gotoScene(SceneController::sceneCity, false, true, -1, MapType::none);
}

void GuideController::openSciencePanel()
{
    if (!std::exchange(m_sciencePending, false))
        return;
    FunBuildController* buildings = FunBuildController::getInstance();
    const int key = buildings->getMaxLvBuildByType(FunBuildController::academy);
    if (key <= 0 || buildings->getFunbuildById(key).state != FunBuildInfo::idle)
    {
        hint(key <= 0 ? "108866" : "121988");
        return;
    }
    ScienceView* tree = ScienceView::create(0, researchTree);
    if (!tree)
        return;
    // Marks the first research in the list that is still at level 0: with levels 1, 0, 0, 0 that
    // is 731600. When none is at 0, the tree opens without a mark.
    for (const int research : firstResearch)
    {
        if (ScienceController::getInstance()->getScienceLevel(research) == 0)
        {
            tree->setAttentionTo(research);
            break;
        }
    }
    openPanel(tree);
}
