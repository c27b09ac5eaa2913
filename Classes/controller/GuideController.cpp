/*
 * Runs the tutorial as a single node whose state is the id of the current step, empty when none
 * runs. Rows are linked by their "next" column: next asks for the follower, setGuide lets
 * updateStep pass over what is already done, saves marked steps, drops the old overlay and hands
 * over to doGuide or announces the end. Notifications, counted taps, delays and a tick that
 * notices a vanished target move the steps on. initGuide picks the first id and start sets it
 * going, in that order; share makes the node and purgeData lets it go.
 */
#include "controller/GuideController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/SceneContainer.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/guide/GuideView.h"
#include "view/popup/buildings/BuildCost.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/UserUpgradeView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <set>

namespace
{
constexpr int zOrder = 999;
// The counts of ticks depend on it: watchCover's 300 ticks are 30 s, and the two before popups are
// 0.2 s.
constexpr float tickInterval = 0.1F;
constexpr int ticksBeforePopups = 2;

// What the device keeps
constexpr const char* endedKey = "Guide_Fake";
constexpr const char* castleUpgradeKey = "guide_maincity_lv_up";

// Steps with rules of their own
constexpr const char* openingStep = "3080100";
constexpr const char* stepAfterOpening = "3010100";
constexpr const char* drillGroundStep = "3071000";
constexpr const char* barracksStep = "3071800";
constexpr const char* castleUpgradeStep = "3140100";
constexpr const char* tappingStep = "3400021";
constexpr const char* collectStep = "3400081";
constexpr const char* stepWithoutHarvest = "3400032";
constexpr int collectSlot = 27;
constexpr const char* mustering = "3900235"; // its order opens a drill ground
constexpr const char* afterMustering = "3900240";
constexpr const char* dragonPanel = "LD_btn"; // an area: the panel comes with the land that was opened before
constexpr const char* groundButton = "Unlock_Drills"; // an area, and the order's answer
using Steps = std::initializer_list<std::string_view>;
const Steps speedUpSteps = {"3400025", "3400040", "3400022"};
// Keep the last one last: checkUserAction jumps to it and goes on from there.
const Steps stableSteps = {"3073700", "3073800", "3073900"}; // they wait for it to be finished
// onEnterFrame doesn't move on when the target of one of these vanishes.
const Steps stepsOutlastingTarget = {"3031200", "3031300", "3400050"};

// The record numbers of the guide for new players
constexpr int firstNewGuideRecord = 3200000;
constexpr int lastNewGuideRecord = 3299999;

// Holds the reference that new gives, which purgeData releases; the layer's own reference comes on
// top.
GuideController* instance = nullptr;

bool isOneOf(const std::string& step, const Steps& steps)
{
    return std::ranges::find(steps, step) != steps.end();
}

std::string attributeOf(const std::string& step, const char* name)
{
    // An empty id gives an empty value, which lets calls be nested even past the last step.
    return step.empty() ? "" : CCCommonUtils::getPropById(step, name);
}

/** Of an "area" such as "LI_423000": what follows the prefix, or "" when it has another one. */
std::string areaOf(const std::string& step, const char* prefix)
{
    // "BU_424000_cd" splits into BU, 424000 and cd; with the prefix "BU" the result is "424000",
    // and the rest is ignored.
    const std::vector<std::string> parts = CCCommonUtils::splitString(attributeOf(step, "area"), "_");
    return parts.size() >= 2 && parts[0] == prefix ? parts[1] : "";
}

/**
 * Whether the player has given the order that the step leads to, because the game ended before its goal was
 * set or because he was ahead: something stands on the lot that it points at, the city takes no more of what
 * he is to build, or the barracks already train.
 */
bool hasGivenOrder(const std::string& step)
{
    const int place = wholeOf(areaOf(step, "MC"));
    if (place <= 0)
        return false;
    // The number after "MC_" is read in two ways: below 1000 it is a lot, as in "MC_27", otherwise
    // a type of building, as in "MC_424000".
    if (place < 1000)
    {
        auto* buildings = FunBuildController::getInstance();
        const std::string wanted = areaOf(attributeOf(step, "next"), "LI");
        const int limit = getBuildLimit(wanted);
        return buildings->getBuildIdByPos(place) != 0 ||
               (limit > 0 && buildings->getBuildNumByType(wholeOf(wanted)) >= limit);
    }
    const std::string training = "BU_" + std::to_string(place) + "_soldier";
    return attributeOf(attributeOf(step, "next"), "area") == training &&
           QueueController::getInstance()->canMakeItemByType(CCCommonUtils::getQueueTypeByBuildType(place),
                                                             1) == QueueController::noQueue;
}

/** From this step on; empty when there is none. An operator's table may lead in a circle. */
template <class Fits>
std::string firstStepThat(const Fits& fits, std::string step)
{
    std::set<std::string> seen;
    // With A leading to B and B back to A, the third insert fails, the id becomes empty and the
    // loop ends.
    while (!step.empty() && !fits(step))
        step = seen.insert(step).second ? attributeOf(step, "next") : "";
    return step;
}

/** The step that sets the order's goal, or the same one where there is none. */
std::string goalOf(const std::string& step)
{
    const auto setsGoal = [](const std::string& each) { return !attributeOf(each, "tar").empty(); };
    const std::string goal = firstStepThat(setsGoal, step);
    return goal.empty() ? step : goal;
}

std::string savedStepKey()
{
    return player().uid + "guideStep";
}

bool cityHas(int buildingType)
{
    ImperialScene* city = shownCity();
    // Also false while the city isn't shown, unlike hasOpenDrillGround, which reads the global
    // data.
    return city && city->getFunBuildByType(buildingType);
}

/** Only the answer to the order that opened its land brings it, and not the data that tell of a lost one. */
bool isDragonPanelDue()
{
    return UIComponent::getInstance()->getChildByTag(DragonGetUnLockTile::eggPanelTag);
}

/** Soldiers march from it. */
bool hasOpenDrillGround()
{
    return std::ranges::any_of(
        GlobalData::shared()->buildingMap, [](const auto& entry)
        { return entry.second.type == FunBuildController::drillGround && entry.second.isUnlocked; });
}

/** Log-in data tell what has become of an order whose answer was lost, and the tutorial waits for no other.
 */
class LostAnswers : public Node
{
public:
    bool init() override
    {
        observeOnStage(this, LogInData::renewed, &LostAnswers::hear);
        tickOnStage(this, &LostAnswers::look);
        return true;
    }

private:
    void hear(RefObject* /*unused*/)
    {
        m_toldStep = GuideController::share()->getCurGuideID();
        look(0);
    }

    /** What the player has opened meanwhile isn't talked over. */
    void look(float /*unused*/)
    {
        if (m_toldStep.empty() || PopupViewController::getInstance()->getCurrentPopupView())
            return;
        GuideController* guide = GuideController::share();
        // Taken out first, so that the step is judged once; the last branch puts it back to be
        // judged again on a later tick.
        const std::string step = std::exchange(m_toldStep, "");
        const std::string lastMark = UserDefaults::shared()->getText(savedStepKey());
        const bool opensGround = attributeOf(step, "area") == groundButton;
        const int building = wholeOf(areaOf(step, "BC"));
        // There is nothing to repair when the tutorial has gone on, the step waits for no such
        // order, no mark was saved, or the request is still queued and its answer may yet come.
        if (step != guide->getCurGuideID() || (!opensGround && building <= 0) || lastMark.empty() ||
            NetController::shared()->checkIsAlreadyInQueue(
                CheckType::sameKey, opensGround ? "build.set_lock_state" : "build.create", nullptr))
            return;
        const auto stands = [=](const auto& entry)
        { return entry.second.type == building && !entry.second.uuid.empty(); };
        // Either the order has arrived and next replaces its answer, or nothing of it exists and
        // the player starts again from the last saved mark.
        if (opensGround ? hasOpenDrillGround()
                        : std::ranges::any_of(GlobalData::shared()->buildingMap, stands))
            guide->next();
        else if (opensGround || FunBuildController::getInstance()->getBuildNumByType(building) == 0)
            guide->setGuide(lastMark);
        else // the server doesn't know it, and the city is about to take it away
            m_toldStep = step;
    }

    std::string m_toldStep; // the data came during this one, and it hasn't been looked at since
};

bool hasHarvestToCollect()
{
    ImperialScene* city = shownCity();
    if (!city)
        return false;
    FunBuild* field = city->getFunBuildById(FunBuildController::getInstance()->getBuildIdByPos(collectSlot));
    return field && field->getGuideNode("collect");
}
} // namespace

// Life

GuideController::GuideController() = default;
GuideController::~GuideController() = default;

// Puts the node on the guide layer once a stage with levels runs, and again after it has lost its
// parent. Without a stage it neither ticks nor listens, as onEnter does the registering.
GuideController* GuideController::share()
{
    if (!instance)
    {
        instance = new GuideController;
        instance->init();
    }
    // Widgets ask for it also where there is no stage with levels.
    if (instance->getParent() || !dynamic_cast<SceneContainer*>(Director::shared()->getRunningScene()))
        return instance;
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelGuide))
        layer->addChild(instance, zOrder);
    return instance;
}

bool GuideController::init()
{
    m_guideTiles = ValueArray::create();
    addChild(createWith<LostAnswers>(&LostAnswers::init));
    return true;
}

void GuideController::onEnter()
{
    Node::onEnter();
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &GuideController::checkUserAction,
                                                                      guideIndexChange);
    Scheduler::shared()->schedule(&GuideController::onEnterFrame, this, tickInterval);
}

void GuideController::onExit()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, guideIndexChange);
    Scheduler::shared()->unschedule(&GuideController::onEnterFrame, this);
    Node::onExit();
}

void GuideController::purgeData()
{
    if (!instance)
        return;
    // Has to be read before dropOverlay, which clears m_targetNode.
    const bool heldPopupsBack = !instance->m_targetNode.isNULL();
    instance->dropOverlay();
    if (heldPopupsBack)
    {
        PopupViewController::getInstance()->m_canShowPushPop = true;
        PopupViewController::getInstance()->showPushPop();
    }
    // No log-out clears its level, where it would go on ticking and listening beside its successor.
    instance->removeFromParent();
    // instance is already null when the reference goes, so a call of share from then on makes a
    // new node.
    std::exchange(instance, nullptr)->release();
}

void GuideController::clearGuideData()
{
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(castleUpgradeKey, "");
    saved->setText(savedStepKey(), "");
    saved->setText(endedKey, "");
    saved->flush();
}

// The beginning

void GuideController::initGuide()
{
    // A step set before this call is kept; the saved one would overwrite it.
    if (!m_stepSet)
        m_currentId = adjustStartGuide(UserDefaults::shared()->getText(savedStepKey()));
}

std::string GuideController::adjustStartGuide(const std::string& stepId)
{
    CCCommonUtils::recordStep(CCCommonUtils::format("%s%d%d", "11", player().level, player().exp));

    const DebugConfig* config = LocalController::shared()->getDebugConfig();
    std::string step = stepId;
    // A new player starts from the beginning whatever was saved. A "goto" in the row then
    // redirects the start, and the skip setting wins over both with an empty id.
    if (isFirstGuide())
        step = config->skip_begin ? stepAfterOpening : openingStep;
    if (const std::string resumed = attributeOf(step, "goto"); !resumed.empty())
        step = resumed;
    return config->skip ? "" : step;
}

// Sets the first step once. The result is true when no step is running after that, and also on
// each later call, which merely repeats startTarget.
bool GuideController::start()
{
    TargetGuideDianceController::getInstance()->startTarget();
    if (m_started)
        return true;
    m_started = true;
    setGuide(m_currentId);
    LOG_INFO("guide start id:%s", m_currentId.c_str());
    return m_currentId.empty();
}

// From step to step

std::string GuideController::updateStep(const std::string& stepId)
{
    // Calls itself with a later step until one still has something to ask for: with a drill ground
    // and barracks in the shown city, 3071000 becomes 3071800 and then an empty id, which ends the
    // tutorial.
    if (stepId == drillGroundStep && cityHas(FunBuildController::drillGround))
        return updateStep(barracksStep);
    if (stepId == barracksStep && cityHas(FunBuildController::barracks))
        return "";
    if (stepId == mustering && hasOpenDrillGround())
        return updateStep(afterMustering);
    const std::string area = attributeOf(stepId, "area");
    if ((area == dragonPanel && !isDragonPanelDue()) || (area == groundButton && hasOpenDrillGround()))
        return updateStep(attributeOf(stepId, "next"));
    if (hasGivenOrder(stepId))
        return goalOf(stepId);
    return attributeOf(stepId, "rid").empty() ? "" : stepId;
}

void GuideController::setGuide(const std::string& stepId)
{
    // stepId may refer to m_currentId itself, as in start, so it must not be read once m_currentId
    // has been assigned.
    const std::string step = updateStep(stepId);
    // The same step isn't begun twice. m_stepSet lets the first call through, since initGuide has
    // already stored the id.
    if (step == m_currentId && !step.empty() && m_stepSet)
        return;
    if (step == collectStep && !hasHarvestToCollect())
    {
        setGuide(stepWithoutHarvest);
        return;
    }
    if (isOneOf(step, speedUpSteps) && !FunctionOpenController::share()->isOpenFunction("stamina_speedup"))
    {
        setGuide("");
        return;
    }

    m_stepSet = true;
    m_currentId = step;
    // Steps without a mark aren't saved, so after a restart the tutorial resumes at the last
    // marked one. The end is saved as an empty id.
    if (step.empty() || attributeOf(step, "mark") == "1")
        saveCurrentStepToLocal();
    if (step.empty())
    {
        if (m_levelUpPop)
            openNews(m_levelUpPop);
        removeLevelUpPop();
    }
    // Comes before doGuide, which builds a new view; an old target left in place could make the
    // tick end the new step.
    dropOverlay();

    // A goal between two steps keeps the tutorial going.
    if (!step.empty())
    {
        doGuide();
        return;
    }
    if (!TargetGuideDianceController::getInstance()->m_guideId.empty())
    {
        if (ImperialScene* city = shownCity())
            city->setUnMoveScence(false); // the player has work to do there
        return;
    }
    LOG_INFO("guide end");
    UserDefaults::shared()->setText(endedKey, "end");
    UserDefaults::shared()->flush();
    post(guideEnd);
}

void GuideController::dropOverlay()
{
    if (m_gView)
        m_gView->removeFromParent();
    m_gView = nullptr;
    m_targetNode = nullptr;
    m_coveredTicks = 0;
    freeScenes();
}

void GuideController::willGuide(const std::string& stepId)
{
    if (stepId.empty())
        return;
    // A later id replaces one that is still waiting; onEnterFrame tries again on each tick until
    // no popup and no scene change is in the way.
    m_pendingId = stepId;
    if (!PopupViewController::getInstance()->getCurrentPopupView() && !SceneTransition::isClosing())
        setGuide(std::exchange(m_pendingId, ""));
}

void GuideController::next(float /*unused*/)
{
    const std::string following = attributeOf(m_currentId, "next");
    // As long as isLandOrdered holds, the screen is given back and next tries again after a
    // second. Going on at once, updateStep could find the panel not yet due and pass over its
    // step.
    if (attributeOf(following, "area") == dragonPanel && GuideShowBtn::isLandOrdered())
    {
        clearLock();
        return nextAfter(1);
    }
    // Reports the end of a step as its record number plus 2: a "rid" of 3200100 gives 3200102.
    if (const std::string record = attributeOf(m_currentId, "rid"); !record.empty())
        recordStep(std::to_string(integerOf(record) + 2));
    if (ImperialScene* city = shownCity())
        city->hideBuildGuideEffect();
    setGuide(following);
}

void GuideController::saveCurrentStepToLocal()
{
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(savedStepKey(), m_currentId);
    if (m_currentId == castleUpgradeStep)
        saved->setText(castleUpgradeKey, "");
    saved->flush();
}

void GuideController::recordStep(const std::string& recordId)
{
    CCCommonUtils::recordStep(recordId);
}

// What ends or opens a step

void GuideController::checkUserAction(RefObject* action)
{
    if (m_currentId.empty())
        return;
    if (auto* building = dynamic_cast<FunBuild*>(m_targetNode.getObject()))
        building->stopShadow();
    else if (auto* special = dynamic_cast<SpeBuild*>(m_targetNode.getObject()))
        special->stopShadow();
    m_pushPopTicks = 0;

    const std::string key = textIn(action);
    if (key.empty())
        return;
    // A step is done when the text equals one of these columns. That is how a cartoon can end its
    // own step by posting its name.
    for (const char* attribute : {"area", "cartoon", "ccb", "explanation"})
    {
        if (attributeOf(m_currentId, attribute) == key)
        {
            next();
            return;
        }
    }
    // Reached when no column matched: during 3073700 it moves to 3073900 and on to that one's
    // follower, so 3073800 is passed over.
    if (key == "BU_424000_cd" && isOneOf(m_currentId, stableSteps))
    {
        m_currentId = *std::rbegin(stableSteps);
        next();
    }
}

void GuideController::doClickCount()
{
    const bool counts = m_clickCount >= 0 && !m_currentId.empty();
    if (!counts && WorldController::getInstance()->currentStamina != 0)
        return;
    // From 3 the taps give 2, 1 and 0, and the third one calls next. A further tap makes the count
    // negative, which counts as switched off.
    if (--m_clickCount != 0)
        return;
    if (m_currentId == tappingStep)
        hint("7100327");
    next();
}

void GuideController::buildingUpdate(int buildKey)
{
    const auto& buildings = GlobalData::shared()->buildingMap;
    const auto raised = buildings.find(buildKey);
    if (buildKey == 0 || raised == buildings.end())
        return;
    // A key is the type followed by three digits: 423000001 / 1000 is 423000.
    const int type = buildKey / 1000;
    const int level = raised->second.level;
    // If another building of the type is already as high, the tutorial for this level isn't
    // started.
    for (const auto& [key, other] : buildings)
    {
        if (key != buildKey && key / 1000 == type && other.level >= level)
            return;
    }

    for (const ValueDict* step : rowsOf("guide"))
    {
        // "para1" is type plus level: 423005 % 100 gives level 5, and 423005 - 5 the type 423000.
        // Levels above 99 can't be matched this way.
        const int typeAndLevel = step->getInt("para1");
        if (step->getInt("open") != 1 || typeAndLevel % 100 != level || typeAndLevel - level != type)
            continue;
        PopupViewController* popups = PopupViewController::getInstance();
        if (popups->getCurrViewCount() > 0)
            popups->removeAllPopupView();
        setGuide(step->getText("id"));
        return;
    }
}

void GuideController::onEnterFrame(float /*unused*/)
{
    willGuide(m_pendingId);
    watchCover();

    // The player has closed or left what the step pointed at.
    if (m_targetNode && m_gView && !isTargetShown() && !isOneOf(m_currentId, stepsOutlastingTarget))
    {
        // Clears the target first, so that it can't be found missing again on the next tick when
        // next merely sets a delay.
        dropOverlay();
        next();
    }

    PopupViewController* popups = PopupViewController::getInstance();
    // The count goes up only while no step runs and popups are held back, because the tests before
    // it cut the expression short. The short wait leaves room for another step to begin first.
    if (m_currentId.empty() && !popups->m_canShowPushPop && ++m_pushPopTicks >= ticksBeforePopups)
    {
        m_pushPopTicks = 0;
        popups->m_canShowPushPop = true;
        popups->showPushPop();
    }
}

/** Who is shown what to tap has all his time; a screen that takes no tap at all is given back. */
void GuideController::watchCover()
{
    constexpr int ticksOfPatience = 300;
    if (!m_gView || !m_gView->isBlocking())
        m_coveredTicks = 0;
    else if (++m_coveredTicks >= ticksOfPatience)
        clearLock();
}

bool GuideController::isTargetShown() const
{
    const Node* container = SceneController::getInstance()->sceneContainer.get();
    // Goes up through the parents: a hidden one, or a chain that doesn't reach the scene
    // container, means that the target can't be seen. A null target counts as not shown, too.
    for (Node* node = m_targetNode; node && node->isVisible(); node = node->getParent())
    {
        if (node == container)
            return true;
    }
    return false;
}

// The popup of a new level

void GuideController::addLevelUpPop(UserUpgradeView* view)
{
    // Kept until setGuide comes to an empty step, which opens it; a second view replaces the
    // first.
    m_levelUpPop = view;
}

void GuideController::removeLevelUpPop()
{
    m_levelUpPop = nullptr;
}

// Where the player is

bool GuideController::isInTutorial()
{
    return !m_currentId.empty();
}

bool GuideController::willPointAtDragonPanel()
{
    const auto pointsAtIt = [](const std::string& step) { return attributeOf(step, "area") == dragonPanel; };
    return !firstStepThat(pointsAtIt, m_currentId).empty();
}

bool GuideController::isFirstGuide()
{
    if (LocalController::shared()->getDebugConfig()->skip)
        return false;
    // New is who has no flag on this device, level 1 at most and no experience. The key's spelling
    // must stay, or flags already saved wouldn't be found.
    return UserDefaults::shared()->getInt("IsGuideFrist" + player().uid) == 0 && player().level <= 1 &&
           player().exp <= 0;
}

bool GuideController::isInNewGuide()
{
    // Between two steps a goal may still be running, and its id then takes the step's place. Both
    // ends of the record range belong to it.
    const std::string step =
        m_currentId.empty() ? TargetGuideDianceController::getInstance()->m_guideId : m_currentId;
    const long long record = integerOf(attributeOf(step, "rid"));
    return record >= firstNewGuideRecord && record <= lastNewGuideRecord;
}

std::string GuideController::getCurGuideID()
{
    return m_currentId;
}

std::string GuideController::getCurrentId()
{
    return m_currentId;
}

bool GuideController::hasGuide()
{
    // Asks for the overlay, whereas isInTutorial asks for the step; the view can be gone while a
    // step is still on.
    return !m_gView.isNULL();
}

int GuideController::getWillBuildItemId()
{
    // A step at "MC_27" followed by one with "LI_423000" gives 423000; a step without an "MC" area
    // gives 0.
    if (areaOf(m_currentId, "MC").empty())
        return 0;
    return wholeOf(areaOf(attributeOf(m_currentId, "next"), "LI"));
}

std::string GuideController::checkNetStep(const std::string& /*step*/)
{
    return m_serverGuideStep;
}

GuideView* GuideController::getGView()
{
    return m_gView;
}

void GuideController::setGView(GuideView* view)
{
    // Changes the pointer and nothing else: an earlier view stays on its parent, while dropOverlay
    // also removes it.
    m_gView = view;
}
