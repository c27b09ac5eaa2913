/*
 * Finds out which jobs in the city can be begun at once and offers them as buttons. One check for
 * each kind of job, run on a message or by updateHasFree, hands its finding to setState, which
 * keeps it in m_stateMap and tells the head-up display when the number of free jobs changes.
 * onShow runs the checks, lists the free kinds in m_showTypes and fills the buttons by index.
 * onBtnClick reads the kind back by that index and moves the camera, and onBtnClickEnd opens the
 * fitting panel after a delay, so m_curType and the stored target must last until then.
 */
#include "scene/cropscene/HelperBtnView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/WorldTaskController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/buildings/BuildCost.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/world/WorldTaskPopView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

namespace
{
using enum FunBuildController::Type;

constexpr int noQueue = QueueController::noQueue;
// The buttons take one less than this, so they are asked before the view. The view swallows the
// touches it claims, and with the order reversed the buttons would get none of them.
constexpr int touchPriority = -95;
constexpr int enchantersZone = 9986; // while it is in the table, two types wait

// Ties a building that trains troops to the type of its queue and to the icon of its button.
struct Work
{
    int type;
    int queueType;
    const char* icon;
};
// The order is a preference: updateTrainFree offers the first of these that is idle. queueOf reads
// the same table, so a new troop building needs one row here for both uses.
constexpr Work training[] = {{barracks, 1, "icon_bInfantry.png"},
                             {stable, 8, "icon_bcavalry.png"},
                             {archeryRange, 9, "icon_barcher.png"},
                             {siegeWorkshop, 10, "icon_bsiege.png"}};

// Null when there is no city; the callers test for it and then leave the last findings as they
// are.
ImperialScene* currentCity()
{
    return SceneController::getInstance()->getImperialScene();
}

bool isQueueBusy(int queueType)
{
    return QueueController::getInstance()->getQueueNumByType(queueType) > 0;
}

/** The highest building of the type, when nothing is done to it or in it. */
const FunBuildInfo* idleBuilding(ImperialScene* city, int type, int queueType)
{
    FunBuild* building = city->getFunBuildByType(type);
    const FunBuildInfo* info = building ? building->getBuildInfo() : nullptr;
    // A building in the state "upgraded" counts as idle too, so it can be offered.
    const bool isIdle = info && (info->state == FunBuildInfo::idle || info->state == FunBuildInfo::upgraded);
    return isIdle && !isQueueBusy(queueType) ? info : nullptr;
}

/** The queue whose work an upgrade of that building would interrupt; 0 for none. */
int queueOf(int type)
{
    // The troop buildings come from the table and three more from the line below: a stable gives
    // 8, an academy 6, a farm 0. Callers must treat 0 as "no queue to ask about" and not look it
    // up.
    for (const Work& work : training)
    {
        if (work.type == type)
            return work.queueType;
    }
    return type == trapWorkshop ? 2 : type == hospital ? 3 : type == academy ? 6 : 0;
}

bool hasResources(const FunBuildInfo& building)
{
    // Owning exactly the price is enough. One resource that falls short makes the answer false.
    const ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    return owned.wood >= building.wood && owned.food >= building.food && owned.stone >= building.stone &&
           owned.iron >= building.iron;
}

bool hasRequirements(const FunBuildInfo& building)
{
    std::map<int, int> levels; // of a type that is named twice, the last one counts
    for (const auto& [type, level] : pairsOf(building.building))
        levels[type] = level;
    // A building that names no requirements passes, since all_of is true for an empty map.
    return std::ranges::all_of(
        levels, [](const auto& need)
        { return FunBuildController::getInstance()->isExistBuildByTypeLv(need.first, need.second); });
}

/** Whether the city takes one more of them now. */
bool canBuild(const std::string& type)
{
    FunBuildInfo building(rowOf(type));
    // A limit of 0 or less means that there is none. With a limit of 1 and one already built, 1 <
    // 1 fails and the type is refused.
    const int limit = getBuildLimit(type);
    return building.isUnLock() &&
           (limit <= 0 || FunBuildController::getInstance()->getBuildNumByType(wholeOf(type)) < limit);
}

bool isShown(ImperialScene* city, int buildKey)
{
    // Looks at the node and its direct parent only; a building that has no node or no parent
    // counts as hidden.
    FunBuild* node = city->getFunBuildById(buildKey);
    return node && node->isVisible() && node->getParent() && node->getParent()->isVisible();
}
} // namespace

HelperBtnView* HelperBtnView::create()
{
    return createWith<HelperBtnView>(&HelperBtnView::init);
}

bool HelperBtnView::init()
{
    CCBLoadFile("HelperBtnView", this, this);
    // Must follow the loading of the layout, which fills m_buttons through
    // onAssignCCBMemberVariable. A place without a button stays null and is passed over.
    for (Button* button : m_buttons)
    {
        if (button)
            button->setTouchPriority(touchPriority - 1);
    }
    m_npcText->setString(localText("122010"));
    // The first check waits a second, by which time m_buildTypes, read on the next line, is
    // filled; getCanUpgradeBuild finds nothing to propose without it.
    runAction(Sequence::create(DelayTime::create(1), VoidCallback::create(this, &HelperBtnView::firstCheck)));
    m_buildTypes = numbersOf(CCCommonUtils::getPropById("helper_build", "buildtype"), ",");

    touchesOnStage(this, touchPriority, Swallow::yes);
    // Each message repeats just the check of its own kind, so one change in a queue does not set
    // off the other eight.
    observeOnStage(this, "msg.update.helperbtn.free.resource", &HelperBtnView::updateWorldResource);
    observeOnStage(this, QueueController::freeBuilding, &HelperBtnView::updateBuildFree);
    observeOnStage(this, QueueController::freeTraining, &HelperBtnView::updateTrainFree);
    observeOnStage(this, QueueController::freeTraps, &HelperBtnView::updateFortFree);
    observeOnStage(this, QueueController::freeHealing, &HelperBtnView::updateHospitalFree);
    observeOnStage(this, QueueController::freeResearch, &HelperBtnView::updateScieneFree);
    observeOnStage(this, WorldTaskController::freeTaskChange, &HelperBtnView::updateTaskFree);
    observeOnStage(this, QueueController::freeMonster, &HelperBtnView::updateMonsterFree);
    observeOnStage(this, FunBuildController::freeSoldiers, &HelperBtnView::updateSoldiersFree);
    return true;
}

bool HelperBtnView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_btn", m_buttons)
        .asFamily("m_btn1Node", m_buttonNodes)
        .asFamily("m_icon1Node", m_iconNodes)
        .asFamily("m_name", m_names)
        .MEMBERS(m_npcText, m_npcPic, m_toolNode, m_touchNode);
}

ControlHandler HelperBtnView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onBtnClick", &HelperBtnView::onBtnClick);
}

// A hidden ring takes no touches. A touch inside m_touchNode is claimed, so it does not reach the
// city; one outside closes the ring and is not claimed, so it still acts on what lies beneath.
bool HelperBtnView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isVisible())
        return false;
    if (m_touchNode && m_touchNode->isVisible() && isTouchInside(m_touchNode, touch))
        return true;
    setVisible(false);
    return false;
}

// What there is to do

void HelperBtnView::setState(HelperBtnType::Kind kind, bool isFree, int target, const char* icon,
                             const char* textId)
{
    // The first report of a kind creates its entry, which starts as not free. A first report of
    // "not free" therefore changes nothing and ends at the comparison below.
    HelperBtnState& state = m_stateMap[{kind}];
    const bool wasFree = state.m_isFree;
    state.m_isFree = isFree;
    // When the job is no longer free, the old target stays. onBtnClickEnd may still need it if the
    // job ends between the press and the end of the delay.
    if (isFree)
    {
        state.m_targetId = target;
        state.m_icon = icon;
        state.m_text = localText(textId);
    }
    // A job that stays free with another target, say a second full farm after the first, has its
    // entry renewed above, but the count is the same and the display need not be told.
    if (isFree == wasFree)
        return;
    // Count first, then tell the display, so that getFreeNum already gives the new number if it is
    // asked for during the call.
    updateHasFreeNum();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->updateHelperNum();
}

void HelperBtnView::updateWorldResource(RefObject* /*unused*/)
{
    static const std::map<int, const char*> icons = {{lumberMill, "ui_wood.png"},
                                                     {farm, "ui_food.png"},
                                                     {ironMine, "ui_iron.png"},
                                                     {quarry, "ui_stone.png"}};
    FunBuildController* buildings = FunBuildController::getInstance();
    // Stops at the first full building in slots 26 to 57, because a kind of job holds a single
    // target. After that one is collected, onBtnClickEnd calls onShow, and this search finds the
    // next.
    for (int slot = 26; slot <= 57; ++slot)
    {
        const int key = buildings->getBuildIdByPos(slot);
        const FunBuildInfo* building = key > 0 ? buildings->getFunbuildById_2(key) : nullptr;
        // A key is the type times 1000 plus a number within the type, so the division gives the
        // type to look up.
        const auto icon = icons.find(key / 1000); // tents and hospitals make nothing
        if (building && icon != icons.end() && building->state == FunBuildInfo::idle &&
            buildings->isFullOutPut(key) && buildings->canShowOutPut(key))
        {
            setState(HelperBtnType::collect, true, key, icon->second, "122000");
            return;
        }
    }
    setState(HelperBtnType::collect, false, 0, "", "");
}

void HelperBtnView::updateBuildFree(RefObject* /*unused*/)
{
    // The comparison must be with -1 and not with 0, as slot 0 is a valid place to build.
    const int target = getCanUpgradeBuild();
    setState(HelperBtnType::build, target != -1, target, "hammer1.png", "122001");
}

void HelperBtnView::updateTrainFree(RefObject* /*unused*/)
{
    ImperialScene* city = currentCity();
    if (!city)
        return;
    // Only one troop building is offered at a time. With the barracks at work and the stable idle,
    // the button shows the cavalry icon and leads to the stable.
    for (const Work& work : training)
    {
        if (const FunBuildInfo* building = idleBuilding(city, work.type, work.queueType))
        {
            setState(HelperBtnType::train, true, building->itemId, work.icon, "122002");
            return;
        }
    }
    setState(HelperBtnType::train, false, 0, "", "");
}

// The common path of the checks that depend on one building. Without work the building is not even
// looked up, and the job is reported as not free with target 0; otherwise the target is the key of
// the idle building.
void HelperBtnView::checkBuilding(HelperBtnType::Kind kind, int type, int queueType, bool hasWork,
                                  const char* icon, const char* textId)
{
    ImperialScene* city = currentCity();
    if (!city)
        return;
    const FunBuildInfo* building = hasWork ? idleBuilding(city, type, queueType) : nullptr;
    setState(kind, building, building ? building->itemId : 0, icon, textId);
}

void HelperBtnView::updateFortFree(RefObject* /*unused*/)
{
    // There is work as long as fewer traps are owned than the maximum; at the maximum the job
    // disappears even if the workshop is idle.
    ArmyController* army = ArmyController::getInstance();
    checkBuilding(HelperBtnType::traps, trapWorkshop, 2,
                  army->getTotalFortNum() < army->getMaxNumByType(1, false), "icon_btrap.png", "122001");
}

void HelperBtnView::updateHospitalFree(RefObject* /*unused*/)
{
    checkBuilding(HelperBtnType::heal, hospital, 3, ArmyController::getInstance()->getTotalDead() > 0,
                  "icon_bwounded.png", "122004");
}

void HelperBtnView::updateScieneFree(RefObject* /*unused*/)
{
    checkBuilding(HelperBtnType::research, academy, 6, true, "icon_technology.png", "122003");
}

void HelperBtnView::updateTaskFree(RefObject* /*unused*/)
{
    constexpr int most = 5;
    WorldTaskController* tasks = WorldTaskController::getInstance();
    // The limit is inclusive: with five tasks in the list another may be accepted, with six it may
    // not.
    const bool canAccept = tasks->getFreeWorldTask() && tasks->getTaskList()->count() <= most;
    // A reward that waits is enough on its own. With six tasks and one reward the button is free
    // and carries the text 122007; when a task can be accepted as well, the text for accepting
    // wins.
    setState(HelperBtnType::worldTask, canAccept || tasks->getCanRwdWorldTask() > 0, SpeBuild::worldTaskBoard,
             "com1001_rewardtask.png", canAccept ? "122006" : "122007");
}

void HelperBtnView::updateMonsterFree(RefObject* /*unused*/)
{
    ArmyController* army = ArmyController::getInstance();
    // Both are needed: an army at least as large as the next monster asks for, and the stamina for
    // a hunt.
    const bool canHunt =
        army->refreshCurArmsMax() >= army->refreshNextMonsterArms() && ArmyController::hasStaminaForHunt();
    checkBuilding(HelperBtnType::hunt, watchTower, 6, canHunt, "HunterMonster.png", "122008");
}

void HelperBtnView::updateSoldiersFree(RefObject* /*unused*/)
{
    // This job has no building, so the target is 0. Its button leads to the world map and does not
    // use the target.
    setState(HelperBtnType::march, FunBuildController::getInstance()->getCurrDrillNumsCanHaveSoldier() > 0, 0,
             "tile_pop_icon1.png", "122009");
}

// Empty slots come before upgrades. Slots and building keys share the one return value;
// onBtnClickEnd tells them apart by size, keys being above 1000.
int HelperBtnView::getCanUpgradeBuild()
{
    ImperialScene* city = currentCity();
    if (!city || QueueController::getInstance()->canMakeItemByType(0, 1) == noQueue)
        return -1;
    FunBuildController* buildings = FunBuildController::getInstance();
    // Gathers the slots of zones that are still locked, so that the search below does not offer a
    // place the player cannot use.
    std::set<int> closed;
    for (const auto& [id, zone] : buildings->m_bigTiles)
    {
        if (zone.unlock != 0)
            continue;
        for (const int slot : numbersOf(zone.position))
            closed.insert(slot);
    }
    for (int slot = 0; slot < ImperialScene::slotCount; ++slot)
    {
        if (closed.contains(slot) || !buildings->m_tiles.contains(slot) ||
            buildings->getBuildIdByPos(slot) != 0)
            continue;
        // The text lists the types this slot can take. One that the builder may propose and the
        // city still accepts is enough, and the slot is returned without the type.
        for (const std::string& type : CCCommonUtils::splitString(buildings->getBuildByPos(slot), ";|"))
        {
            if (std::ranges::count(m_buildTypes, wholeOf(type)) > 0 && canBuild(type))
                return slot;
        }
    }

    constexpr int highest = 30;
    // The order of m_buildTypes is the order of preference: an upgrade of an earlier type is
    // returned before a later type is looked at.
    for (const int type : m_buildTypes)
    {
        if ((type == embassy || type == hallOfWar) && buildings->m_bigTiles.contains(enchantersZone))
            continue;
        for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        {
            const int queue = queueOf(type);
            // The queue test keeps an upgrade from interrupting training, healing or research. The
            // hall of spirits is never proposed, the drill ground only once unlocked, and a
            // building of level 30 no more.
            if (building.type == type && building.state == FunBuildInfo::idle && hasResources(building) &&
                building.level < highest && type != hallOfSpirits &&
                (type != drillGround || building.isUnlocked) && (queue == 0 || !isQueueBusy(queue)) &&
                isShown(city, key) && hasRequirements(building))
                return key;
        }
    }
    return -1;
}

void HelperBtnView::updateHasFree()
{
    // Only this method rebuilds m_showTypes. The single checks leave it alone, so while the ring
    // is open the buttons keep their meaning even when messages change m_stateMap.
    m_showTypes.clear();
    using Check = void (HelperBtnView::*)(RefObject*);
    for (const Check check :
         {&HelperBtnView::updateWorldResource, &HelperBtnView::updateBuildFree,
          &HelperBtnView::updateTrainFree, &HelperBtnView::updateFortFree, &HelperBtnView::updateHospitalFree,
          &HelperBtnView::updateScieneFree, &HelperBtnView::updateTaskFree, &HelperBtnView::updateMonsterFree,
          &HelperBtnView::updateSoldiersFree})
        (this->*check)(nullptr);
    // The map is sorted by kind, so the buttons follow the order of HelperBtnType::Kind. The list
    // may hold more kinds than there are buttons; m_freeNum counts them nonetheless.
    for (const auto& [type, state] : m_stateMap)
    {
        if (state.m_isFree)
            m_showTypes.push_back(type);
    }
    updateHasFreeNum();
}

void HelperBtnView::updateHasFreeNum()
{
    m_freeNum = static_cast<int>(
        std::ranges::count_if(m_stateMap, [](const auto& entry) { return entry.second.m_isFree; }));
}

// The ring

void HelperBtnView::onShow()
{
    updateHasFree();
    if (m_stateMap.empty())
        return;
    // With three free kinds, buttons 0 to 2 are filled and 3 to 5 are disabled and emptied. With
    // eight, the first six are shown, and the others appear when earlier ones are done.
    for (size_t i = 0; i < buttonCount; ++i)
    {
        const bool isUsed = i < m_showTypes.size();
        if (m_buttons[i])
            m_buttons[i]->setEnabled(isUsed);
        CCCommonUtils::setNodeShow(isUsed, 2, m_iconNodes[i].getObject(),
                                   static_cast<Node*>(m_names[i].getObject()));
        if (!isUsed)
            continue;
        const HelperBtnState& state = m_stateMap[m_showTypes[i]];
        if (m_iconNodes[i])
        {
            // The ring is filled anew at each showing; without this the new icon would lie on top
            // of the last one.
            m_iconNodes[i]->removeAllChildren();
            m_iconNodes[i]->addChild(CCLoadSprite::createSprite(state.m_icon));
        }
        if (m_names[i])
            m_names[i]->setString(state.m_text);
    }
    setVisible(true);
    playTimeline("FadeIn");
}

void HelperBtnView::onHide()
{
    setVisible(false);
    playTimeline("FadeOut");
}

void HelperBtnView::onBtnClick(RefObject* sender, unsigned /*event*/)
{
    ImperialScene* city = currentCity();
    const auto pressed = std::ranges::find_if(m_buttons, [sender](const auto& button)
                                              { return button && button.getObject() == sender; });
    // The place of the button is also the place in m_showTypes: when collecting, training and
    // healing are free, the third button has index 2 and means healing.
    const auto index = static_cast<size_t>(pressed - std::begin(m_buttons));
    if (!city || index >= m_showTypes.size())
        return;
    m_curType = m_showTypes[index];
    const int target = m_stateMap[m_curType].m_targetId;
    // The delay outlasts the camera move of 0.5 seconds in the default case, so the panel opens
    // when the building is already in view.
    float delay = 0.7f;
    switch (m_curType.kind)
    {
    // The ring stays open here, unlike in the other cases, so that the player can go on collecting
    // from one building after another.
    case HelperBtnType::collect:
    {
        const Point place = city->getTileCenterPos(target);
        city->onMoveToPosCenter(place.x, place.y, 0.3f);
        delay = 0.3f;
        break;
    }
    case HelperBtnType::worldTask:
        city->onMoveToSpeBuildAndPlay(target, false);
        onHide();
        delay = 1;
        break;
    // Returns without scheduling the end: the scene changes, and there is no panel to open in the
    // city.
    case HelperBtnType::march:
        onHide();
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true);
        return;
    default:
    {
        const Point place = city->getTileCenterPos(target);
        city->onMoveToPosCenter(place.x, place.y, 0.5f);
        onHide();
        break;
    }
    }
    scheduleOnce(&HelperBtnView::onBtnClickEnd, delay);
}

void HelperBtnView::onBtnClickEnd(float /*unused*/)
{
    ImperialScene* city = currentCity();
    if (!city || PopupViewController::getInstance()->getCurrViewCount() > 0) // the player may have gone on
        return;
    const int target = m_stateMap[m_curType].m_targetId;
    switch (m_curType.kind)
    {
    // Acts as if the building itself were tapped, then fills the ring again, which brings up the
    // next full building or drops the button.
    case HelperBtnType::collect:
        if (FunBuild* building = city->getFunBuildById(target))
            building->onClickThis(0);
        onShow();
        break;
    case HelperBtnType::build:
        // Above 1000 it is the key of a building to upgrade, otherwise a free slot to build on.
        if (target > 1000)
        {
            FunBuild* building = city->getFunBuildById(target);
            if (!building)
                break;
            const int type = target / 1000;
            // The comparison relies on the resource buildings having neighbouring numbers from
            // quarry to farm. A type put between them would be clicked as well.
            if (type >= quarry && type <= farm)
                building->clickState();
            openPanel(BuildUpgradeView::create(target, 0));
        }
        else if (target >= 0)
            openPanel(BuildCreateView::create(target));
        break;
    case HelperBtnType::train:
    case HelperBtnType::traps:
        openPanel(ProductionSoldiersView_New::create(target));
        break;
    case HelperBtnType::heal:
        openPanel(
            BuildingHospitalPopUpView::create(FunBuildController::getInstance()->getFunbuildById(target)));
        break;
    case HelperBtnType::research:
    {
        const std::vector<int>& categories = ScienceController::getInstance()->m_scienceTypes;
        // front() of an empty vector is undefined, so without categories no panel opens.
        if (!categories.empty())
            openPanel(ScienceView::create(target, categories.front()));
        break;
    }
    case HelperBtnType::worldTask:
        openPanel(WorldTaskPopView::create());
        break;
    case HelperBtnType::hunt:
        openPanel(HuntMonsterView::create());
        break;
    default:
        break;
    }
}
