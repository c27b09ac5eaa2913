/*
 * Starts and ends the tutorial in the city and finds the nodes its steps point at. startGuide runs
 * the guide and, if m_needStartGuide is set, the notices that greet the player; guideEnd winds
 * things down through timers. getBuildById and getBuildNameById turn a type, slot or button name
 * into a node, and guideDrillGround can override the type in two steps. The map's lock is shared
 * state: getBuildById sets it when it finds a building, startGuide and guideEnd release it.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/cropscene/AllianceShip.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/equipment/EquipFinishView.h"
#include "view/popup/lord/UserUpgradeView.h"
#include "view/popup/monsters/ZombieAttack_new.h"
#include "view/popup/store/ToolCreateView.h"

#include <algorithm>
#include <cstdlib>

// What the tutorial asks of the city, and what greets the player in it.

namespace
{
constexpr int forgingQueue = 11;
// Finds the battle among the children of m_battleLayer, so it has to equal the tag the battle was
// added with.
constexpr int battleTag = 101988;

/** The newest fight with a monster was won. */
bool hasWonLastHunt()
{
    ValueArray* hunts = ValueArray::create();
    const auto& mails = GlobalData::shared()->mailMap;
    for (const auto& [uid, mail] : mails)
    {
        if (mail->type == MailType::monsterHunt)
            hunts->add(uid);
    }
    // Sorts the list in place; the first entry is then taken as the newest. Its uid came from the
    // map, so the lookup with at finds it.
    MailController::getInstance()->getSortMailByTime(hunts);
    if (hunts->count() == 0)
        return false;
    // A missing report, an empty monster list or an entry of another class leaves fight null,
    // which counts as not won.
    const auto* report = dynamic_cast<MailMonsterCellInfo*>(mails.at(hunts->getText(0)).getObject());
    const auto* fight = report && report->monsterList && report->monsterList->count() > 0
                            ? dynamic_cast<MailMonsterInfo*>(report->monsterList->get(0))
                            : nullptr;
    return fight && (fight->resultKind == MailMonsterInfo::killedFirst ||
                     fight->resultKind == MailMonsterInfo::monsterKilled);
}

/** The offers greet who comes back, once a run of the program. */
void countCityEntry(bool isFirstOfRun)
{
    // The counter is kept per player. At 0 no offers show and 1 is saved; in the next run they
    // show on the first entry, and later entries of that run only add to the count.
    UserDefaults* saved = UserDefaults::shared();
    const std::string key = "showExchangeSale" + player().uid;
    const int entries = saved->getInt(key);
    if (entries > 0 && isFirstOfRun)
        ActivityController::getInstance()->showEnterView();
    saved->setInt(key, entries + 1);
}

// Belongs to the program and not to the scene, so a scene built anew in the same run doesn't count
// as the first entry again.
bool s_firstCityEntry = true;
} // namespace

// Beginning and end

void ImperialScene::startGuide(float /*unused*/)
{
    // Released before the check below, so the map can be moved even when the guide doesn't start.
    setUnMoveScence(false);
    // While x is negative nothing starts, and s_firstCityEntry keeps its value for a later call.
    if (WorldController::getInstance()->selfCityPoint.x < 0)
        return;
    CCCommonUtils::recordStep("555555");
    GuideController::share()->start();
    if (m_needStartGuide)
    {
        showStartNotices();
        showForgedEquipment();
    }
    s_firstCityEntry = false;
}

void ImperialScene::showStartNotices()
{
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    if (GuideController::share()->isInTutorial() || dynamic_cast<UserUpgradeView*>(top))
        return;
    const std::string hunt = UserDefaults::shared()->getText("guideHuntMonster");
    // "2" shows the hint at once, "1" only after a won hunt. Either value also skips the offers,
    // and the entry isn't counted then, even if no hint appears.
    if (hunt == "1" || hunt == "2")
    {
        if (hunt == "2" || hasWonLastHunt())
            ZombieAttack_new::static_FlyHint(0);
    }
    else if (GlobalData::shared()->publishChannel != "common")
    {
        countCityEntry(s_firstCityEntry);
    }
}

/** What was finished while the player was away. */
void ImperialScene::showForgedEquipment()
{
    QueueController* queues = QueueController::getInstance();
    const std::string job = queues->getLoginFinishQueueUuId(forgingQueue);
    if (job.empty())
        return;
    EquipFinishView* view = EquipFinishView::create(queues->getLoginFinishItem(job));
    PopupViewController* popups = PopupViewController::getInstance();
    // The order matters: pushPop is tried only for a view that exists outside HD, and the view is
    // added only if pushPop returned true.
    if (view && !isHD() && popups->pushPop(view, false))
        popups->addPopupView(view);
}

void ImperialScene::guideEnd(RefObject* /*step*/)
{
    // With this view on top the call changes nothing: the map stays as it is and no timer starts.
    if (dynamic_cast<ToolCreateView*>(PopupViewController::getInstance()->getCurrentPopupView()))
        return;
    m_guideEndZoom = true;
    scheduleOnce(&ImperialScene::retGuideEnd, 0.5f);
    scheduleOnce(&ImperialScene::clearGuideState, 2);
    setUnMoveScence(false);
    if (getIsInCargoBattle() && getIsInFristCargoBattle() && m_elevator)
        m_elevator->setVisible(false);
    if (!getIsInStartFightGuide())
        return;
    // Cleared before the battle is looked for, so the part below runs once for each time the flag
    // is set, whether or not a battle is found.
    setIsInStartFightGuide(false);
    auto* battle =
        m_battleLayer ? dynamic_cast<BattlefieldSceneNew*>(m_battleLayer->getChildByTag(battleTag)) : nullptr;
    if (!battle)
        return;
    battle->battleBuildGuideEnd();
    scheduleOnce(&ImperialScene::addPatrols, 15);
}

// What a step points at

/** In two steps it is always the first drill ground that is still locked; 0 in all others. */
int ImperialScene::guideDrillGround() const
{
    const std::string step = GuideController::share()->getCurGuideID();
    if (step != "3071000" && step != "3400000")
        return 0;
    for (int slot = 21; slot <= 25; ++slot)
    {
        // The key is made from type and slot, so a slot that holds another type yields no node and
        // is passed over.
        const int key = FunBuildController::getBuildKey(FunBuildController::drillGround, slot);
        FunBuild* ground = nodeOf(key);
        const FunBuildInfo* info = ground ? ground->getBuildInfo() : nullptr;
        if (info && !info->isUnlocked)
            return key;
    }
    return 0;
}

Node* ImperialScene::getBuildById(int typeOrSlot)
{
    const auto guideNode = [](SpeBuild* building) { return building ? building->getGuideNode() : nullptr; };
    // These ids are answered before m_buildItems is checked, and by returning here they leave the
    // map's lock untouched.
    switch (typeOrSlot)
    {
    case 9990013:
        return guideNode(m_newRDBuild);
    case 9990008:
        return guideNode(m_merchanteBuild);
    case 9990016:
        return guideNode(m_worldTaskBuild);
    case 9990018:
        return m_diXiaChengBuild;
    case 9990021:
        return m_dragonBuild1;
    case 9990020:
        return m_allianceShip ? m_allianceShip->getGuideNode() : nullptr;
    default:
        break;
    }
    if (m_buildItems.empty())
        return nullptr;

    FunBuildController* buildings = FunBuildController::getInstance();
    Node* found = nullptr;
    // The order decides: the guide's drill ground, then the highest building of the type, then a
    // zone, then the bare tile of a free slot. An occupied slot given by number finds nothing
    // here.
    if (const int ground = guideDrillGround(); ground > 0)
        found = nodeOf(ground);
    else if (FunBuild* building = nodeOf(buildings->getMaxLvBuildByType(typeOrSlot)))
        found =
            typeOrSlot == FunBuildController::farm ? static_cast<Node*>(building->getPicture()) : building;
    else if (typeOrSlot >= slotCount - 1)
    {
        const auto zone = m_bigTileBuilds.find(typeOrSlot);
        found = zone == m_bigTileBuilds.end() ? nullptr : zone->second;
    }
    else if (buildings->getBuildIdByPos(typeOrSlot) == 0)
    {
        FunBuild* place = buildingAt(typeOrSlot);
        found = place ? place->getTilePicture() : nullptr;
    }
    // Locked so that the target can't be moved away while a step points at it.
    if (found)
        setUnMoveScence(true);
    return found;
}

Node* ImperialScene::getBuildNameById(int typeOrSlot, const std::string& name)
{
    const auto isOneOf = [&name](std::initializer_list<const char*> names)
    { return std::ranges::find(names, name) != names.end(); };
    const auto ofRing = [&]
    { return m_hudFunBuildBtnsView ? m_hudFunBuildBtnsView->getGuideNode(name) : nullptr; };
    if (isOneOf({"up", "detail", "soldier", "science", "forge", "speedup", "speedupclick", "FU_MO_BTN"}))
        return ofRing();
    // Bubbles hang on a building, so a slot number picks exactly that building, while a type picks
    // its highest one.
    const bool isBubble = isOneOf({"troop", "collect", "buildfree", "hunt"});
    if (name != "cd" && !isBubble)
        return nullptr;
    FunBuild* building = isBubble && typeOrSlot < slotCount
                             ? buildingAt(typeOrSlot)
                             : nodeOf(FunBuildController::getInstance()->getMaxLvBuildByType(typeOrSlot));
    Node* found = building ? building->getGuideNode(name) : nullptr;
    // "cd" can be on the building or in the ring, so the ring is asked second. A bubble that isn't
    // there stays null.
    return found || isBubble ? found : ofRing();
}

bool ImperialScene::isCanOpenBtnByBuild(int typeOrSlot, const std::string& name)
{
    // The question has a side effect: getBuildById locks the map whenever it finds a building.
    return dynamic_cast<FunBuild*>(getBuildById(typeOrSlot)) && m_hudFunBuildBtnsView &&
           m_hudFunBuildBtnsView->getBtnNode(name);
}

void ImperialScene::showBuildGuideEffect(int typeOrSlot)
{
    const int ground = guideDrillGround();
    FunBuild* building =
        nodeOf(ground > 0 ? ground : FunBuildController::getInstance()->getMaxLvBuildByType(typeOrSlot));
    // A slot number replaces the result even when nothing stands there, unlike in onMoveToBuild;
    // an empty slot then gets no effect.
    if (typeOrSlot >= 0 && typeOrSlot < slotCount - 1)
        building = buildingAt(typeOrSlot);
    if (!building)
        return;
    // Removes the effect of the step before, so that one building at a time is marked.
    if (m_guideEffectNode)
        m_guideEffectNode->removeFromParent();
    m_guideEffectNode = Node::create();
    CCBLoadFile("GuidBuilding", m_guideEffectNode, nullptr);
    m_guideEffectNode->setPosition(static_cast<float>(building->m_mainNodeW / 2),
                                   static_cast<float>(building->m_mainNodeH / 2));
    m_guideEffectNode->setScale(building->getBuildSprScale());
    // The order of -1 puts the effect behind the building's children of order 0 and above.
    building->addChild(m_guideEffectNode, -1);
}

void ImperialScene::hideBuildGuideEffect()
{
    if (m_guideEffectNode)
        m_guideEffectNode->removeFromParent();
    // Cleared along with the removal, so that a later call doesn't touch a node that has left the
    // scene.
    m_guideEffectNode = nullptr;
}

// The hand over the farms

void ImperialScene::makeCanPlayArrowPoint()
{
    onMoveToPos(2250, 630, 2, 1, byScreen(0.7f, 1.2f), true);
    m_arrowPoints.clear();
    for (int slot = 17; slot <= 26; ++slot)
    {
        // A free slot has id 0 and so type 0, which is neither of the two types wanted.
        const int type = FunBuildController::getInstance()->getBuildIdByPos(slot) / 1000;
        const FunBuild* building = buildingAt(slot);
        if (!building || (type != FunBuildController::lumberMill && type != FunBuildController::farm))
            continue;
        const Point corner = slotNode(slot)->getPosition();
        // The middle in x and 50 above the top edge: corner (100, 200), width 150 and height 90
        // give (175, 340).
        m_arrowPoints.emplace_back(std::trunc(corner.x + static_cast<float>(building->m_mainNodeW / 2)),
                                   corner.y + static_cast<float>(building->m_mainNodeH) + 50);
    }
    // Points and index are set before playArrowClickEnd starts the round; the timer ends it after
    // 10.
    m_arrowIndex = 0;
    playArrowClickEnd();
    scheduleOnce(&ImperialScene::stopArrowClick, 10);
}

// The watch tower and the world tasks

FunBuild* ImperialScene::getWatchTowerNode()
{
    // Only slots 0 to 16 are searched, and the first tower found is returned. Dividing the id by
    // 1000 leaves the type.
    for (int slot = 0; slot <= 16; ++slot)
    {
        if (FunBuildController::getInstance()->getBuildIdByPos(slot) / 1000 == FunBuildController::watchTower)
            return buildingAt(slot);
    }
    return nullptr;
}

void ImperialScene::showFixBubble()
{
    if (FunBuild* tower = getWatchTowerNode())
        tower->showFixBubble();
}

void ImperialScene::refreshWorldTaskData(RefObject* isChanged)
{
    // A null or an object of another class gives a null flag, so only a boxed true refreshes the
    // building.
    const auto* flag = dynamic_cast<BoxedBool*>(isChanged);
    if (flag && flag->boolValue() && m_worldTaskBuild)
        m_worldTaskBuild->refreshWorldTaskData(isChanged);
}
