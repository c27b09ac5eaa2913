/*
 * Builds the ring from its layout and fits it to a building. onShow resets what the last building
 * left behind and takes the type from the key. showEntries then puts up what the type offers, and
 * onShowInfo changes that according to whether the building is busy, idle or working through its
 * queue. Only after this are the buttons placed, since their places depend on which are visible.
 * onHide undoes the effects on the rest of the city: the shared flag, the hidden bubbles and the
 * building's shadow.
 */
#include "scene/cropscene/FunBuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

namespace
{
using enum FunBuildController::Type;

constexpr int noQueue = QueueController::noQueue;
constexpr int glowTag = 10023;

/** What a type offers besides its details and its upgrade. */
struct Entries
{
    // A listed type gets button 3 from the first pair. Button 4 appears only if icon2 is set, and
    // then title2 has to be set too, because titleOf reads it without a null test.
    int type;
    const char* icon1;
    const char* title1;
    const char* icon2 = nullptr;
    const char* title2 = nullptr;
};
// A type without a row gets no extra buttons. For the four resource buildings showBoostDetails
// sets the title of button 3 afterwards, whatever the row says.
constexpr Entries entries[] = {
    {mainCity, "affairs_icon.png", "102281", "tile_pop_icon20.png", "102282"},
    {market, "alliances_trade.png", "102280"},
    {embassy, "alliances_help.png", "108541", "allianceYuanYun.png", "115151"},
    {academy, "science_icon.png", "102275"},
    {guardhouse, "item501.png", "115333"},
    {hallOfWar, "allianceWar2.png", "115190"},
    {hospital, "icon_treatment.png", "102147"},
    {quarry, "icon_jiasu.png", ""},
    {lumberMill, "icon_jiasu.png", ""},
    {ironMine, "icon_jiasu.png", ""},
    {farm, "icon_jiasu.png", ""},
    {trapWorkshop, "icon_trap.png", "102277"},
    {watchTower, "icon_junshixiangqing.png", "102278", "HunterMonster.png", "7100236"},
    {wall, "cityDef_icon.png", "102140"},
    {barracks, "shangBing.png", "102276"},
    {stable, "shangBing.png", "102276"},
    {archeryRange, "shangBing.png", "102276"},
    {siegeWorkshop, "shangBing.png", "102276"},
    {wishingWell, "icon_sacrifice.png", "102328"},
    {forge, "icon_forging01.png", "102349", "glft003.png", "102350"},
};

std::string titleOf(const char* id)
{
    return *id ? localText(id) : "";
}
} // namespace

FunBuildBtnsView* FunBuildBtnsView::create()
{
    return createWith<FunBuildBtnsView>(&FunBuildBtnsView::init);
}

bool FunBuildBtnsView::init()
{
    // Has to come first: the nodes used below are bound while the layout loads.
    load("BuildBtnViewNew", -95, -96);
    m_contentText->setString(localText("7100165"));
    // Stretches the background to the text plus a margin of 30: a text 170 wide on a picture 100
    // wide gives a scale of 2. The test avoids dividing by a width of 0.
    if (const float width = m_clickBackTips->getContentSize().width; width > 0)
        m_clickBackTips->setScaleX((m_contentText->getContentSize().width + 30) / width);
    // Kept for setFriendsmallpic, which goes back to it when a friend's time is over.
    m_defaultFriendFrame = CCLoadSprite::getSF("com1001_rztb.png");
    setTitle(2, localText("102271"));
    setTitle(1, localText("102270"));
    m_npcText->setVisible(false);
    initNpcPic();
    initNpcText();
    tickOnStage(this, &FunBuildBtnsView::onEnterFrame);
    observeOnStage(this, PopupViewController::popupIn, &FunBuildBtnsView::onPopupIn, Missed::forget);
    return true;
}

bool FunBuildBtnsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class is asked first, and the members here are tried only for names it does not
    // claim.
    return BuildBtnsView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_nameBgSpr, m_ImgFriendPic, m_BtnHireFriend, m_clickTipsNode, m_contentText,
                        m_clickBackTips, m_trainTips, m_buildUpTips, m_clickUpTips, m_useSpeedToolTips);
}

ControlHandler FunBuildBtnsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    const ControlHandler press = BuildBtnsView::onResolveCCBCCControlSelector(target, name);
    return press ? press
                 : bindHandlers<ControlHandler>(this, target, name)
                       .does("onClickBtnHireFriend", &FunBuildBtnsView::onClickBtnHireFriend);
}

// What the type and the state of a building say

bool FunBuildBtnsView::isResourceBuilding() const
{
    // Relies on the resource types having consecutive numbers from quarry to farm.
    return m_buildType >= quarry && m_buildType <= farm;
}

bool FunBuildBtnsView::checkHouYouType() const
{
    // The range ends at archeryRange, while the other checks for troop buildings run on to
    // siegeWorkshop.
    return m_buildType == wall || (m_buildType >= barracks && m_buildType <= archeryRange);
}

bool FunBuildBtnsView::hasQueue() const
{
    // Says whether the type has a queue of its own at all. Whether a job runs in it is the
    // question of hasQueueCurBuild.
    return CCCommonUtils::getQueueTypeByBuildType(m_buildType) > 0;
}

bool FunBuildBtnsView::hasQueueCurBuild() const
{
    const int type = CCCommonUtils::getQueueTypeByBuildType(m_buildType);
    // Type 0 has to be kept out: that number belongs to building work, which is looked up by the
    // building's key.
    return type > 0 && QueueController::getInstance()->getMinTimeQidByType(type) != noQueue;
}

double FunBuildBtnsView::boostSecondsLeft() const
{
    // Zero or less means that no boost runs. With an end at 1000 and the time at 940, 60 seconds
    // are left.
    return m_buildInfo->effectTime - worldTime();
}

// Showing

void FunBuildBtnsView::onShow(int buildKey, float scale, int mode)
{
    FunBuildInfo* building = FunBuildController::getInstance()->getFunbuildById_2(buildKey);
    // An unknown key changes nothing, and a ring that is already open stays as it is.
    if (!building)
        return;
    if (isVisible() && buildKey != m_buildKey)
        onHide(); // the other building must not stay lit
    m_buildInfo = building;
    // The state that isUpToDate compares with on later frames. It needs the new record, so it
    // follows the assignment.
    m_wasBusy = isBusy();
    m_speedupOpen = FunctionOpenController::share()->isOpenFunction("stamina_speedup");
    UIComponent::getInstance()->hideHandArrow();
    GlobalData::shared()->buildButtonsShown = true;
    // Has to follow the onHide above, which sets this state. If it is true again further down, the
    // ring was closed during this call.
    setIsInHideState(false);
    hideAllBuildBtnTips();
    m_guideBtnName.clear();
    m_toolItemId = 0;
    m_scale = scale;
    m_showMode = mode;
    m_buildKey = buildKey;
    // The key is the type times 1000 plus the place: 403002 gives 403.
    m_buildType = buildKey / 1000;
    // onShowInfo looks for a job only where one is possible, so an id left from the last building
    // would otherwise survive.
    m_qid = noQueue;
    m_speedGold = 0;

    const bool isBar = mode == 0;
    m_nameLabel->setString(localText(m_buildInfo->name));
    m_toolNode->setVisible(isBar);
    m_npcTipNode->setVisible(isBar);
    m_touchNode->setVisible(isBar);
    m_nameNode->setVisible(!isBar);
    m_container->setVisible(!isBar);
    hideClickTips();
    showButton(2, true);
    showEntries();
    showButton(5, false);
    showButton(1, m_buildType != hallOfSpirits);
    setVisible(true);
    setFriendsmallpic();
    // Comes after showEntries, because it hides or relabels buttons that showEntries has put up.
    onShowInfo();
    // Going on would fade in a ring that is already closed and hide the bubbles with nothing to
    // bring them back.
    if (getIsInHideState()) // the job can be ended for nothing
        return;
    setNodesPosition();
    checkShowSpeedUpTips();
    addFunctionTips();
    playTimeline("FadeIn");
    hideBubbles(true);
}

void FunBuildBtnsView::showEntries()
{
    for (const int number : {3, 4, 6})
        showButton(number, false);
    m_IncreasedNode->setVisible(false);
    // Counts details and upgrade, or details alone for the type that has no upgrade button. The
    // entries below add to it, and orderWithoutItem and showBusy read the sum.
    m_btnCount = m_buildType == hallOfSpirits ? 1 : 2;
    const Entries* entry = std::ranges::find(entries, m_buildType, &Entries::type);
    if (entry == std::end(entries))
        return;

    Sprite* icon = setIcon(3, entry->icon1);
    showButton(3, true);
    ++m_btnCount;
    setTitle(3, titleOf(entry->title1));
    if (isResourceBuilding())
        showBoostDetails(icon);
    else
        m_slots[2].button->setOpacity(255);
    if (entry->icon2)
    {
        setIcon(4, entry->icon2);
        showButton(4, true);
        ++m_btnCount;
        setTitle(4, titleOf(entry->title2));
    }

    // An idle main city with land still locked also gets button 6, which makes 5 buttons with its
    // two entries.
    if (m_buildType == mainCity && m_buildInfo->state == FunBuildInfo::idle &&
        !FunBuildController::getInstance()->allInnerCityNumLimitTileUnlock())
    {
        setIcon(6, "unlock_icon.png");
        showButton(6, true);
        ++m_btnCount;
        setTitle(6, localText("102113"));
        m_slots[5].button->setTag(unlockLand);
        // The glow may be left from showClickSpeedUp, which uses the same button for another role.
        if (Node* glow = m_slots[5].button->getChildByTag(glowTag))
            glow->setVisible(false);
    }
}

/** What a boost of the output costs and lasts, or how long the running one still does. */
void FunBuildBtnsView::showBoostDetails(Node* icon)
{
    const double left = boostSecondsLeft();
    const bool isRunning = left > 0;
    const auto price = m_buildInfo->paras.find(3);
    m_IncreasedNode->setVisible(true);
    m_IncreasedGold->setVisible(!isRunning);
    m_IncreasedGlodTxt->setString(isRunning || price == m_buildInfo->paras.end() ? "" : price->second);
    // A running boost shows the seconds left, cut to whole ones, and an offered one shows how long
    // it would last.
    m_IncreasedTime->setString(CCCommonUtils::changeTimeAddUnit(
        isRunning ? static_cast<int>(left) : FunBuildController::getInstance()->m_buttonRingTime));
    m_IncreasedTime->setColor(isRunning ? Color3B{255, 255, 255} : Color3B{129, 212, 150});
    setTitle(3, localText(isRunning ? "102291" : "102293"));
    if (isRunning)
        CCCommonUtils::setSpriteGray(static_cast<Sprite*>(icon), true);
    m_slots[2].button->setOpacity(isRunning ? 200 : 255);
}

// What the state of the building and of its queue leave of that

void FunBuildBtnsView::onShowInfo()
{
    // Without a row the figure keeps the picture of the building shown before.
    const auto picture = m_npcPicMap.find(m_buildType);
    if (picture != m_npcPicMap.end())
    {
        m_npcPic->setDisplayFrame(CCLoadSprite::loadResource(picture->second + ".png"));
        m_npcPic->setAnchorPoint({});
    }
    if (hasQueue())
        m_qid = QueueController::getInstance()->getMinTimeQidByType(
            CCCommonUtils::getQueueTypeByBuildType(m_buildType));
    placeNamePlate();

    // Building work goes before a job in the queue, since showBusy replaces the queue id with that
    // of the building work.
    if (isBusy())
        showBusy();
    else if (m_qid == noQueue)
        showIdle();
    else
        showWorking();

    // Fills in the figures at once instead of on the next frame. It can also close the ring, which
    // onShow checks for right afterwards.
    onEnterFrame(0);
}

void FunBuildBtnsView::placeNamePlate()
{
    const float y = m_buildType == mainCity ? -200 : -55;
    // The plate moves down as the scale grows: at scale 1 it sits at -55, at 1.5 at -155.
    m_nameNode->setPosition(-10, y - (m_scale - 1) * 200);
}

void FunBuildBtnsView::showBusy()
{
    // Building work is filed under type 0 with the building's key, so the id found by the type's
    // own queue does not fit here.
    m_qid = QueueController::getInstance()->getMinTimeQidByType(0, std::to_string(m_buildKey));
    m_spdNode->setVisible(true);
    setIcon(1, "");
    setTitle(1, localText("104903"));
    showNpcText(localText("7100253", {localText(m_buildInfo->name)}));
    if (hasQueue())
    {
        // While it is being built, a building with a queue can't take new jobs, so its own
        // function goes. The forge loses its second entry as well.
        showButton(3, false);
        if (m_buildType == forge)
            showButton(4, false);
        chkShowSpeedUpBtn();
    }
    // The call also puts the item on button 5, so it runs for its effect as much as for its
    // answer.
    if (!onUpdateToolBtn(0))
        chkShowSpeedUpBtn();
    else if (hasQueue() || isResourceBuilding())
    {
        chkShowSpeedUpBtn();
        showButton(3, false);
    }
    else if (m_btnCount >= 2 && m_btnCount <= 4)
        chkShowSpeedUpBtn();
}

void FunBuildBtnsView::showIdle()
{
    checkFuMo();
    m_spdNode->setVisible(false);
    setIcon(1, "build_up_icon.png");
    setTitle(1, localText("102270"));
    if (m_buildType == wall || m_buildType == watchTower)
        setNpcTextSpe();
    else
        setNpcText();
    if (isResourceBuilding())
    {
        // The boost item is offered only while no boost runs; during one, button 3 goes too.
        if (boostSecondsLeft() <= 0)
            onUpdateToolBtn(m_buildType);
        else
            showButton(3, false);
        chkShowSpeedUpBtn();
    }
}

void FunBuildBtnsView::showWorking()
{
    m_spdNode->setVisible(true);
    setIcon(1, "");
    setTitle(1, localText("104903"));
    setNpcTextSpe();
    const bool hasItem = onUpdateToolBtn(0);
    // Button 3 stays only for the forge, and only if an item to hurry the job is on offer.
    if (!hasItem || m_buildType != forge)
        showButton(3, false);
    chkShowSpeedUpBtn();
}

void FunBuildBtnsView::chkShowSpeedUpBtn()
{
    if (m_speedupOpen)
        showClickSpeedUp();
}

void FunBuildBtnsView::showClickSpeedUp()
{
    Slot& slot = m_slots[5];
    if (!slot.button || !slot.icon)
        return;
    setTitle(6, localText("104903"));
    // The icon is built anew on each call. Without the clearing, pictures from earlier roles would
    // pile up.
    slot.icon->removeAllChildren();
    slot.icon->addChild(CCLoadSprite::createSprite("tile_pop_icon19.png"));
    showButton(6, true);
    slot.button->setTag(tapToSpeedUp);

    // The goal is held as text, so the type is turned into text for the comparison.
    const bool isGoal = TargetGuideDianceController::getInstance()->m_tarGo == std::to_string(m_buildType);
    // The glow is made the first time this button is the goal and afterwards just shown or hidden.
    // For another type it has to be switched off, because it stays on the button.
    Node* glow = slot.button->getChildByTag(glowTag);
    if (isGoal && !glow)
    {
        const Size size = slot.button->getContentSize();
        glow = CCCommonUtils::createGlowRect(Rect(0, 0, size.width, size.height));
        if (glow)
            slot.button->addChild(glow, 0, glowTag);
    }
    if (glow)
        glow->setVisible(isGoal);
}

// Hiding

void FunBuildBtnsView::onHide()
{
    // A second call while the ring is closing has no effect. The state is set before the rest, so
    // a call made from within stops here as well.
    if (getIsInHideState())
        return;
    setIsInHideState(true);
    CCCommonUtils::setNodeShow(false, 4, m_clickUpTips.getObject(), m_trainTips.getObject(),
                               m_buildUpTips.getObject(), m_clickTipsNode.getObject());
    BuildBtnsView::onHide();
    GlobalData::shared()->buildButtonsShown = false;
    hideBubbles(false);
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->stopShadow(m_buildKey);
}

void FunBuildBtnsView::onHideShadow(bool forget)
{
    // onHide may return early, but the base class still gets to handle the shadow and the request
    // to forget.
    onHide();
    BuildBtnsView::onHideShadow(forget);
}

/** The idle bubbles of all buildings make room for the ring. */
void FunBuildBtnsView::hideBubbles(bool hide)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (!city)
        return;
    for (const auto& [key, record] : GlobalData::shared()->buildingMap)
    {
        // A record may have no building on the scene, so the result is tested.
        if (FunBuild* building = city->getFunBuildById(key))
            building->hideFreeState(hide);
    }
}
