/*
 * Turns the "area" text of a tutorial step into a node on the screen and lays the overlay over it.
 * getPositionNode repeats until getNode yields a node that is shown; goToTarget then sends the
 * camera where the area calls for it, and addGuideView places cover and arrow, at once or after a
 * delay. The search asks display, overlay, city, world map and popup in that order, and a later
 * find replaces an earlier one. Touches switched off for the camera are noted in m_holdsCity and
 * m_holdsWorld, and freeScenes gives them back.
 */
#include "controller/GuideController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/push/SessionPushes.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/MonsterDetailView.h"
#include "scene/world/WildMonsterPopUp.h"
#include "scene/world/WorldMapView.h"
#include "view/guide/GuideView.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/TrainDragon/TrainDragonView.h"
#include "view/popup/achievement/AchievementNewPopUpView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/MakingSoldierView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/DrillsUnlockView.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/events/PortActView.h"
#include "view/popup/guide/DragonFireView.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/guide/HelperAniCCB.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/research/ScienceListView.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/settings/SetAccountView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/world/WorldTaskPopView.h"
#include "view/titans/QBTitansAwardUI.h"
#include "view/titans/QBTitansPopupView.h"

#include <cctype>

// What the tutorial points at: from a step's "area" to a node, and the overlay on it.

namespace
{
// Marks the delayed placing that placeAfter starts, so that freeScenes can stop it.
constexpr int moveTag = 3810;
// A building id with rules of its own: looking it up closes the popups, and a two-part area with
// it moves the camera whatever its first part is.
constexpr int dragonPlace = 9990021;

/** "BU_423000_soldier" */
struct Area
{
    // The sample gives "BU", "423000" and "soldier": number() reads the second part and part(2) is
    // "soldier". A missing part reads as empty text, so callers need not count the parts first.
    explicit Area(const std::string& text) : key(text), parts(CCCommonUtils::splitString(text, "_")) {}
    std::string part(size_t index) const { return index < parts.size() ? parts[index] : ""; }
    int number() const { return wholeOf(part(1)); }
    bool begins(std::string_view prefix) const { return part(0) == prefix; }

    std::string key;
    std::vector<std::string> parts;
};

// Popups

enum Asked
{
    byKey,
    byPart // the second one
};

// Null gives false, as a dynamic_cast of null is null, so callers may pass the current popup even
// when none is open.
template <class View>
bool isA(PopupBaseView* popup)
{
    return dynamic_cast<View*>(popup);
}

// Ties an area to a popup class that can hold its target. An area may have several rows, as "AC"
// has; the class of the open popup then decides.
struct PopupArea
{
    const char* area; // the whole key or its first part
    bool (*isIts)(PopupBaseView*);
    Asked asked;
    bool waits = true; // for its opening to end
};

// A name with an underscore, such as "TX_15", can match only as the whole key, since a first part
// holds no underscore. A plain name such as "BC" matches whatever follows it.
constexpr PopupArea popupAreas[] = {
    {"AC", isA<AchievementNewPopUpView>, byKey},
    {"AC", isA<NewPlayerQianDaoView>, byKey},
    {"LI", isA<BuildCreateView>, byPart},
    {"BC", isA<BuildUpgradeView>, byPart},
    {"CZ", isA<BattleView>, byKey},
    {"UL", isA<TileOpenView>, byKey},
    {"SO", isA<ProductionSoldiersView_New>, byPart},
    {"TX_15", isA<MonsterDetailView>, byKey},
    {"SC1", isA<ScienceListView>, byPart},
    {"SC2", isA<ScienceView>, byPart},
    {"SC3", isA<SciencePopupView>, byPart},
    {"ED", isA<BattleView>, byPart},
    {"GD", isA<StoreView>, byKey},
    {"FR1", isA<EquipSiteView>, byKey},
    {"FR2", isA<EquipmentListView>, byKey},
    {"FR3", isA<EquipmentCreateView>, byKey},
    {"NEW_reward", isA<NewPlayerQianDaoView>, byKey},
    {"General_set", isA<GeneralsPopupView>, byKey},
    {"Set_bangding", isA<SettingPopUpView>, byKey},
    {"SetAccount_bangding", isA<SetAccountView>, byKey},
    {"TITAN_reward", isA<QBTitansAwardUI>, byPart},
    {"DAILY", isA<PortActView>, byPart},
    {"Unlock_Drills", isA<DrillsUnlockView>, byKey},
    {"WT", isA<WorldTaskPopView>, byPart},
    {"DragonFire_CostBtn", isA<DragonFireView>, byKey},
    {"GuideShowBtn_CostBtn", isA<GuideShowBtn>, byPart},
    {"al", isA<AllianceInfoView>, byPart},
    {"sign", isA<AllianceSignView>, byPart},
    {"Hunt_goto", isA<HuntMonsterView>, byPart},
    {"TD_feed", isA<TrainDragonView>, byPart},
    {"TD_feeduse", isA<TrainDragonView>, byPart},
    {"helper_view", isA<HelperAniCCB>, byKey, false},
    {"function_open", isA<FunctionOpenTips>, byKey, false},
    {"FU_MO_BTN_1", isA<GeneralSkillListPopUpView>, byKey, false},
    {"FU_MO_BTN_2", isA<GeneralSkillUpdatePopUpView>, byKey, false},
};

Node* findInPopup(const Area& area, PopupBaseView* popup)
{
    for (const PopupArea& row : popupAreas)
    {
        // "BC_x" matches the row "BC" by its first part and asks the popup for "x"; "TX_15"
        // matches as a whole and is asked for in full. While the popup is still opening the row is
        // passed over, so a later search has to find the node.
        if ((area.key == row.area || area.begins(row.area)) && row.isIts(popup) &&
            (!row.waits || popup->isAniComplete()))
            return popup->getGuideNode(row.asked == byKey ? area.key : area.part(1));
    }
    // Not a row of the table, because a row "TITAN" would match "TITAN_reward" as well.
    const bool isGame = area.begins("TITAN") && area.part(1) != "reward" && isA<QBTitansPopupView>(popup) &&
                        popup->isAniComplete();
    return isGame ? popup->getGuideNode(area.part(1)) : nullptr;
}

// Scenes and the display

Node* findInCity(const Area& area, ImperialScene* city)
{
    Node* found = nullptr;
    PopupViewController* popups = PopupViewController::getInstance();
    // Buildings and their buttons are looked up only while no popup covers them. The dragon place
    // and "FU_MO_BTN" below do not ask for this.
    const bool isFree = !popups->getCurrentPopupView();
    const bool isBuilding = area.begins("MC") || area.begins("CLICK");
    if (isFree && (isBuilding || (area.begins("SMC") && area.parts.size() == 2)))
    {
        found = city->getBuildById(area.number());
        // "MC" and "CLICK" point at the part of the building that takes the touch; "SMC" keeps the
        // building's own node.
        auto* building = isBuilding ? dynamic_cast<FunBuild*>(found) : nullptr;
        if (building)
            found = building->getTouchNode();
    }
    if (isFree && area.begins("BU") && area.parts.size() >= 3)
    {
        // A side effect of the search: it happens at each lookup of such an area, not once per
        // step.
        city->hideAllBuildBtnTips();
        found = city->getBuildNameById(area.number(), area.part(2));
    }
    // Looks at the number alone, so "MC_9990021" comes here too and gets the building itself in
    // place of its touch node.
    if (area.number() == dragonPlace)
    {
        popups->removeAllPopupView();
        found = city->getBuildById(dragonPlace);
    }
    if (area.key == "FU_MO_BTN")
        found = city->getBuildNameById(0, area.key);
    return found;
}

Node* findInDisplay(const Area& area, UIComponent* display)
{
    const auto* popups = PopupViewController::getInstance();
    PopupBaseView* top = popups->getCurrentPopupView();
    // The answer is final even when it is null. In a battle, "UI" areas find nothing here.
    if (area.begins("UI") && SceneController::getInstance()->currentSceneId != SceneController::sceneBattle)
        return display->getNodeByIndex(area.key);
    // Both areas mean the display's own back button. "SO_back" has to wait until the soldier popup
    // has opened, while "SC2_out" does not.
    const bool leavesSoldiers = area.key == "SO_back" && isA<MakingSoldierView>(top) && top->isAniComplete();
    if (leavesSoldiers || (area.begins("SC2") && area.part(1) == "out"))
        return display->getNodeByIndex("UI_back");
    if (area.key == "LD_btn")
    {
        // This panel hangs in the display under a tag and is not the current popup, so the popup
        // table cannot find it.
        auto* panel =
            dynamic_cast<DragonGetUnLockTile*>(display->getChildByTag(DragonGetUnLockTile::eggPanelTag));
        return panel && panel->hasSettled() ? panel->getGuideNode(area.part(1)) : nullptr;
    }
    return nullptr;
}

// For these four keys goToTarget holds the world map, and addGuideView searches for the node a
// second time. Other "WL" areas get their overlay at once.
bool isWorldTarget(const std::string& key)
{
    return key == "WL_wood" || key == "WL_relic" || key == "WL_food" || key == "WL_monster";
}

/** The root itself may be hidden. */
bool isShownInTree(const Node* node)
{
    // The loop would not run for a node without a parent and would report it as shown, so it is
    // turned away first.
    if (!node->getParent())
        return false;
    for (; node->getParent(); node = node->getParent())
    {
        if (!node->isVisible())
            return false;
    }
    return true;
}

bool equalsIgnoringCase(const std::string& left, std::string_view right)
{
    // Texts of different length are unequal. The characters go in as unsigned because std::tolower
    // is undefined for negative values.
    return std::ranges::equal(
        left, right, {}, [](unsigned char c) { return std::tolower(c); },
        [](unsigned char c) { return std::tolower(c); });
}
} // namespace

// The search

Node* GuideController::getNode(const std::string& area)
{
    // A node that exists but is hidden, or has a hidden ancestor below the root, counts as not
    // found, so the polling goes on.
    Node* found = findNode(area);
    return found && isShownInTree(found) ? found : nullptr;
}

/** What matches further down is meant, if there are several. */
Node* GuideController::findNode(const std::string& text)
{
    const Area area(text);
    // An area needs an underscore to name something; a plain word or an empty text ends here.
    if (area.parts.size() < 2)
        return nullptr;
    Node* found = nullptr;
    // Null leaves the earlier find in place, so a place that knows nothing of the area does no
    // harm.
    const auto take = [&found](Node* node) { found = node ? node : found; };
    if (UIComponent* display = UIComponent::getInstance())
        take(findInDisplay(area, display));
    if (area.begins("plot") && m_gView)
        take(m_gView->getGuideNode());
    if (ImperialScene* city = shownCity())
    {
        take(findInCity(area, city));
        // The search itself can change the step here, for an area such as
        // "BU_423000_speedupclick". Whoever calls it must not assume that m_currentId is still the
        // same afterwards.
        if (area.begins("BU") && area.part(2) == "speedupclick" &&
            !FunctionOpenController::share()->isOpenFunction("stamina_speedup"))
        {
            setGuide("0"); // there is no such step
            return nullptr;
        }
    }
    WorldMapView* map = shownMap();
    // "WL_wood" asks the map for "wood".
    if (map && (area.begins("WL") || area.begins("WR")))
        take(map->getNodeByType(area.part(1)));
    PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    if (map && area.begins("WM") && isA<WildMonsterPopUp>(popup) && popup->isAniComplete())
        take(popup->getGuideNode(area.part(1)));
    // Comes last, so a node in the open popup wins over what lies beneath it.
    if (popup)
        take(findInPopup(area, popup));
    return found;
}

// The repeated search for the current step's target. It stops itself when the target is shown, the
// tutorial is over or the session has ended.
void GuideController::getPositionNode(float /*unused*/)
{
    if (m_currentId.empty() || hasSessionEnded())
    {
        unschedule(&GuideController::getPositionNode);
        return;
    }
    // A copy, because getNode may set another step; the comparison below needs the old id.
    const std::string step = m_currentId;
    const std::string area = CCCommonUtils::getPropById(step, "area");
    Node* target = getNode(area);
    if (m_currentId != step) // what it asked for was there already
        return;
    // Stored even when null, so that no target of an earlier step is left behind while the search
    // goes on.
    m_targetNode = target;
    if (!target)
        return;
    PopupViewController::getInstance()->m_canShowPushPop = false;
    // targetRect adds these offsets, and addGuideView sets one for "WL_relic"; without the reset
    // it would shift the next target too.
    m_targetOffsetX = 0;
    m_targetOffsetY = 0;
    // Must come before goToTarget, since holdCity uses m_gView without asking whether it is there.
    createGuideView();
    unschedule(&GuideController::getPositionNode);
    goToTarget(area);
}

/** The camera first, then the overlay. */
void GuideController::goToTarget(const std::string& text)
{
    // The order of the branches counts: "MC_9990021" is taken by the first one and does not reach
    // the dragon place's own. Wherever the overlay must wait, it waits for a fixed time and not
    // for word from the camera.
    const Area area(text);
    const std::string last = area.part(2);
    const size_t parts = area.parts.size();
    const int id = area.number();
    ImperialScene* city = shownCity();
    if (city && (area.begins("MC") || area.begins("CLICK")))
    {
        holdCity();
        // 9992 and 9996 both belong to the range; 9991 and 9997 are moved to as buildings.
        if (id >= 9992 && id <= 9996)
            city->onMoveToBigTile(id);
        else
            city->onMoveToBuild(id, true);
        placeAfter(1);
        if (CCCommonUtils::getPropById(m_currentId, "buildeffect") == "1")
            city->showBuildGuideEffect(id);
    }
    else if (city && parts == 2 && (area.begins("SMC") || id == dragonPlace))
    {
        holdCity();
        city->onMoveToSpeBuildAndPlay(id, true);
        placeAfter(1);
    }
    else if (city && parts == 3 && (last == "buildfree" || last == "hunt"))
    {
        // "BU_423000_buildfree" sends the camera to building 423000, while "BU_423000_soldier"
        // falls through to the last branch and leaves it where it is.
        holdCity();
        city->onMoveToBuild(id, true);
        placeAfter(1);
    }
    else if (isWorldTarget(text) && WorldMapView::instance())
    {
        // Only the map's touches are switched off here; m_swallowAll stays as it is, unlike in
        // holdCity.
        m_holdsWorld = true;
        WorldMapView::instance()->setTouchEnabled(false);
        coverScreen();
        placeAfter(1.1f);
    }
    else
    {
        // Nothing is held, so false keeps addGuideView from reading the city's scale and from
        // freeing the scenes.
        addGuideView(false);
    }
}

// Needs a shown city and an existing overlay. freeScenes gives the touches back, and addGuideView
// ends the swallowing.
void GuideController::holdCity()
{
    m_holdsCity = true;
    shownCity()->setTouchEnabled(false);
    m_gView->m_swallowAll = true;
    coverScreen();
}

/** Also when the step has gone before the camera arrived. */
void GuideController::freeScenes()
{
    // Otherwise the delayed call would still place an overlay for a step that is gone.
    stopActionByTag(moveTag);
    // The city may have been left in the meantime; then there is nothing to switch on, but the
    // flags are cleared all the same. A scene that was not held keeps its touch setting.
    ImperialScene* city = m_holdsCity ? shownCity() : nullptr;
    if (city)
        city->setTouchEnabled(true);
    if (m_holdsWorld && WorldMapView::instance())
        WorldMapView::instance()->setTouchEnabled(true);
    m_holdsCity = false;
    m_holdsWorld = false;
}

void GuideController::placeAfter(float seconds)
{
    // A new target replaces a placing that still waits. This ends the other actions of this node
    // as well.
    stopAllActions();
    Action* placing = Sequence::create(DelayTime::create(seconds),
                                       NodeCallback::create(this, &GuideController::movingCallBack));
    placing->setTag(moveTag);
    runAction(placing);
}

// True tells addGuideView that the wait for the camera is over, so it takes the city's scale and
// frees the scenes.
void GuideController::movingCallBack(Node* /*unused*/)
{
    addGuideView(true);
}

// The overlay

void GuideController::createGuideView()
{
    // Makes repeated calls harmless: getPositionNode and addGuideView both make sure of the
    // overlay this way.
    if (m_gView)
        return;
    m_gView = GuideView::create();
    // Without a talk layer the overlay is kept in m_gView but has no parent; addGuideView tries
    // again to add it.
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelTalk))
        layer->addChild(m_gView);
}

void GuideController::removeGuidView(float /*unused*/)
{
    if (m_gView)
        m_gView->removeFromParent();
    m_gView = nullptr;
}

// Places the overlay on m_targetNode as the step's row describes. Freeing the scenes comes first,
// then a new search for world tiles, then the geometry, which needs the overlay in its final
// place.
void GuideController::addGuideView(bool moved)
{
    if (!m_targetNode || hasSessionEnded())
        return;
    float scale = 1;
    const int scene = SceneController::getInstance()->currentSceneId;
    if (moved)
    {
        ImperialScene* city = shownCity();
        // Read after the camera's move, as targets in the city are drawn at the scale of its touch
        // layer.
        if (scene == SceneController::sceneCity && city)
            scale = city->getTouchLayerScale();
        // Raises the flag for the scene now on screen, so freeScenes switches its touches on even
        // if this step did not note the hold.
        m_holdsCity = m_holdsCity || scene == SceneController::sceneCity;
        m_holdsWorld = m_holdsWorld || scene == SceneController::sceneWorld;
        freeScenes();
    }

    const ValueDict* step = rowOf(m_currentId);
    const std::string area = step->getText("area");
    if (isWorldTarget(area))
    {
        // The tile is searched for again after the wait. If it is gone, the world map is released
        // all the same and the tutorial ends.
        m_targetNode = nullptr;
        Node* target = getNode(area);
        m_worldMapFree = true;
        if (!target)
        {
            setGuide("");
            return;
        }
        m_targetNode = target;
        if (area == "WL_relic")
            m_targetOffsetY = 64;
    }

    createGuideView();
    // Taking it out and adding it again makes it the newest child of the talk layer.
    m_gView->removeFromParent(false);
    m_gView->setPosition(0, 0);
    m_gView->m_swallowAll = false;
    // targetRect converts through the target's parent and would fail without one.
    if (!m_targetNode->getParent())
        return;
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelTalk))
        layer->addChild(m_gView);

    // Only now, because the result is in the overlay's own space and so depends on its parent and
    // position.
    const Rect target = targetRect(area, scale);
    const std::string arrow = step->getText("arrow");
    // An arrow "3" gives the fire frame, "0" or none gives no frame; a filled "areatype" overrules
    // both.
    int frameType = arrow.empty() || arrow == "0" ? GuideView::noFrame : GuideView::fire;
    if (!step->getText("areatype").empty())
        frameType = step->getInt("areatype");
    if (step->getText("enforce") == "1")
    {
        // A clearLock that is still waiting would give the screen back while this step means to
        // keep it covered.
        unschedule(&GuideController::clearLock);
        m_gView->addCover(target, frameType);
    }
    m_gView->setArrow(frameType, target.origin, static_cast<int>(target.size.width),
                      static_cast<int>(target.size.height), step->getInt("arrow"), false);
    const Area parts(area);
    if (parts.parts.size() == 3 && parts.part(2) == "buildfree")
        m_gView->cutUpMoveByNode(m_targetNode);
    // The layout becomes part of the overlay and sits at the middle of the highlight, so it goes
    // when the overlay goes.
    if (const std::string layout = step->getText("areaccb"); !layout.empty())
    {
        if (Node* root = CCBLoadFile(layout.c_str(), m_gView, m_gView))
            root->setPosition(target.midX(), target.midY());
    }
    m_clickCount = step->getText("clickCount").empty() ? -1 : step->getInt("clickCount");
    // Records the number after the one in the row: "41" is recorded as "42".
    if (const std::string record = step->getText("rid"); !record.empty())
        recordStep(std::to_string(integerOf(record) + 1));
}

/** Where the overlay points, in its own space. */
Rect GuideController::targetRect(const std::string& text, float scale) const
{
    // With the target at (300, 200) in the overlay, a box of 100 by 40 that begins 50 left of and
    // 20 below that point, and scale 1.5, the result begins at (225, 170) and measures 150 by 60.
    const Node* target = m_targetNode;
    const Point place =
        m_gView->convertToNodeSpaceAR(target->getParent()->convertToWorldSpace(target->getPosition()));
    const Rect box = target->boundingBox();
    const Point corner = (box.origin - target->getPosition()) * scale;
    Rect rect(place.x + static_cast<float>(m_targetOffsetX) + corner.x,
              place.y + static_cast<float>(m_targetOffsetY) + corner.y, box.size.width * scale,
              box.size.height * scale);
    if (isHD())
    {
        const float factor = equalsIgnoringCase(text, "UI_target") ? 1.8f : 1;
        // Replaces the size but not the origin: content size times the node's own scale, without
        // the city's scale. A content width of 100 at scale 0.5 gives 50, or 90 for "UI_target".
        rect.size = {target->getContentSize().width * target->getScaleX() * factor,
                     target->getContentSize().height * target->getScaleY() * factor};
    }

    // With grow(20, 10) a box from 100 to 200 across becomes 80 to 220 and stays centred. On HD
    // the origin stays, so it becomes 100 to 240 and grows to the right and upwards only.
    const auto grow = [&rect](float left, float below)
    {
        if (!isHD())
            rect.origin += Point(-left, -below);
        rect.size.width += 40;
        rect.size.height += 20;
    };
    const Area area(text);
    if (text == "WL_wood" || text == "WL_food")
    {
        // Off HD, a tile of 200 by 100 also shrinks to 110 by 60.
        rect.origin += Point(44, 18);
        if (!isHD())
            rect.size = {rect.size.width - 90, rect.size.height - 40};
    }
    else if (area.begins("MC") || area.begins("CLICK"))
    {
        grow(20, 10);
    }
    else if (area.part(2) != "collect" && area.begins("TD"))
    {
        LOG_INFO("opers = %s", area.part(1).c_str());
        if (area.number() == dragonPlace)
            grow(30, 10);
        else if (area.part(1) == "feeduse")
            rect.origin.y = 20;
    }
    // Comes after the other adjustments and adds to them.
    if (isHD() && equalsIgnoringCase(text, "SMC_9990013"))
        rect.origin += Point(10, 40);
    return rect;
}
