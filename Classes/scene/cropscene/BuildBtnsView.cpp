/*
 * Holds what the button rings of all buildings share: binding a layout to six slots, arranging and
 * fading the buttons, passing on touches and presses, and following a running job with the item
 * that speeds it up. A derived ring calls load first, since later methods use the bound nodes
 * mostly without a test, and then overrides the press handlers, record and onUpdateToolBtn.
 * m_showMode decides whether buttons react at all. For the tutorial, getGuideNode remembers a
 * button's name, and the next press is led to that button's handler.
 */
#include "scene/cropscene/BuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/CameraScene.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"

#include <span>
#include <utility>

namespace
{
using enum FunBuildController::Type;

CameraScene* currentScene()
{
    // Null when the current layer is a different kind of scene, so callers have to test it.
    return dynamic_cast<CameraScene*>(
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelScene));
}
} // namespace

void BuildBtnsView::load(const char* layout, int touchPriority, int buttonPriority)
{
    CCBLoadFile(layout, this, this);
    for (CCLabelQJ* label :
         {m_slots[0].title.getObject(), m_slots[1].title.getObject(), m_slots[2].title.getObject(),
          m_slots[3].title.getObject(), m_slots[4].title.getObject(), m_msg5.getObject(), m_msgV5.getObject(),
          m_goldLabel.getObject(), m_IncreasedGlodTxt.getObject(), m_IncreasedTime.getObject()})
    {
        // A layout need not contain every label or button; members it lacks stay null and are
        // passed over.
        if (label)
            label->setFntFile("Arial_Bold_Border.fnt");
    }
    for (const Slot& slot : m_slots)
    {
        if (slot.button)
            slot.button->setTouchPriority(buttonPriority);
        if (slot.greyButton)
            slot.greyButton->setEnabled(false);
    }
    // The end of a fade is handled in animationFunc: only there does a ring become clickable or
    // disappear after fading.
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &BuildBtnsView::animationFunc);
    touchesOnStage(this, touchPriority, Swallow::yes);
}

bool BuildBtnsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_btn", m_slots, &Slot::button)
        .asFamily("m_btn1Node", m_slots, &Slot::container)
        .asFamily("m_icon1Node", m_slots, &Slot::icon)
        .as("m_name2", m_slots[0].title) // the first two have each other's number
        .as("m_name1", m_slots[1].title)
        .asFamily("m_name3", std::span(m_slots).subspan(2), &Slot::title)
        .asFamily("m_node", m_slots, &Slot::placeholder)
        .asFamily("m_disBtn", m_slots, &Slot::greyButton)
        .MEMBERS(m_toolNode, m_touchNode, m_nameNode, m_nameLabel, m_spdNode, m_goldLabel, m_msg5, m_msgV5,
                 m_IncreasedNode, m_IncreasedGold, m_IncreasedGlodTxt, m_IncreasedTime, m_npcTipNode,
                 m_npcPic, m_npcText, m_container, m_NodeHireFriend);
}

ControlHandler BuildBtnsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // These point to virtual methods, so a press runs the derived ring's override.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1Click", &BuildBtnsView::onBtn1Click)
        .does("onBtn2Click", &BuildBtnsView::onBtn2Click)
        .does("onBtn3Click", &BuildBtnsView::onBtn3Click)
        .does("onBtn4Click", &BuildBtnsView::onBtn4Click)
        .does("onBtn5Click", &BuildBtnsView::onBtn5Click)
        .does("onBtn6Click", &BuildBtnsView::onBtn6Click);
}

// Showing

void BuildBtnsView::showButton(int number, bool show)
{
    // Buttons are numbered from 1 to 6, slots from 0 to 5.
    const Slot& slot = m_slots[number - 1];
    slot.container->setVisible(show);
    // In mode 1 the button can be seen but not pressed.
    slot.button->setEnabled(show && m_showMode == 0);
}

Sprite* BuildBtnsView::setIcon(int number, const std::string& frame)
{
    constexpr int iconSize = 90;
    Node* holder = m_slots[number - 1].icon;
    // Null means no icon was set, either because the slot has no holder or because the frame was
    // empty. In the second case the old icon is gone all the same.
    if (!holder)
        return nullptr;
    holder->removeAllChildren();
    if (frame.empty())
        return nullptr;
    Sprite* icon = CCLoadSprite::createSprite(frame);
    CCCommonUtils::setSpriteMaxSize(icon, iconSize, true);
    holder->addChild(icon);
    return icon;
}

void BuildBtnsView::setTitle(int number, const std::string& text)
{
    m_slots[number - 1].title->setString(text);
}

Point BuildBtnsView::placeInRow(int place)
{
    // Places run from 0 to 5; there is no check for others.
    constexpr float row[] = {-56, 39, 135, 231, 327, 423};
    return {row[place], 49};
}

void BuildBtnsView::fillRow(std::initializer_list<int> order)
{
    // The place runs on from the visible buttons to the grey ones. With the order {2, 1, 3} and
    // only 1 and 3 visible, button 1 goes to x -56, 3 to 39, and the placeholders of the four
    // hidden slots follow from 135. Each visible button should be named exactly once: one left out
    // keeps its old position, and one named twice uses up two places.
    int place = 0;
    for (const int number : order)
    {
        if (m_slots[number - 1].container->isVisible())
            m_slots[number - 1].container->setPosition(placeInRow(place++));
    }
    for (const Slot& slot : m_slots)
    {
        const bool isFree = !slot.container->isVisible();
        if (!slot.placeholder)
            continue;
        slot.placeholder->setVisible(isFree);
        if (isFree)
            slot.placeholder->setPosition(placeInRow(place++));
    }
}

// Hiding

void BuildBtnsView::onHide()
{
    // The ring remains visible while it fades, so the tutorial, touches and buttons are shut off
    // right away. animationFunc hides it when the timeline ends.
    m_canClick = false;
    m_touchNode->setVisible(false);
    playTimeline("FadeOut");
    for (const Slot& slot : m_slots)
        slot.button->setEnabled(false);
}

void BuildBtnsView::onHideShadow(bool forget)
{
    // Hiding does not depend on the scene; only the highlight and the remembered building do.
    setVisible(false);
    CameraScene* scene = currentScene();
    if (!scene)
        return;
    scene->stopShadow(m_buildKey);
    if (forget)
        scene->onResetLastBuildId();
}

void BuildBtnsView::onHideBtn()
{
    m_toolNode->setVisible(false);
    onHideShadow(false);
}

void BuildBtnsView::animationFunc()
{
    // Other timelines of the layout end here too and change nothing.
    const std::string& ended = getAnimationManager()->getLastCompletedSequenceName();
    if (ended == "FadeOut")
        setVisible(false);
    else if (ended == "FadeIn")
        m_canClick = true;
}

/** What lies between the buttons is not the scene's. */
bool BuildBtnsView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The copy in the city and a hidden ring leave the touch to others.
    if (m_showMode == 1 || !isVisible())
        return false;
    if (m_touchNode->isVisible() && isTouchInside(m_touchNode, touch))
        return true;
    // The derived ring hears of the touch, but it is not claimed, so whatever lies below can still
    // receive it.
    touchBeside(touch);
    return false;
}

// Presses

void BuildBtnsView::closeForPress()
{
    onHideShadow(true);
    m_toolNode->setVisible(false);
}

void BuildBtnsView::openDetails(PopupBaseView* panel, const char* guideStep)
{
    openPanel(panel);
    // Puts the building type into the step's name: type 5 makes "A_%d" into "A_5".
    tellGuide(CCCommonUtils::replaceString(guideStep, "%d", std::to_string(m_buildType)));
}

Node* BuildBtnsView::getBtnNode(const std::string& name)
{
    // Both names stand for the first button, but "cd" counts only once that button shows and has
    // grown to full size.
    if (name == "up" ||
        (name == "cd" && m_slots[0].container->isVisible() && m_slots[0].button->getScale() >= 1))
        return m_slots[0].button;
    if (name == "detail")
        return m_slots[1].button;
    if (name == "soldier" || name == "science" || name == "forge")
        return m_slots[2].button;
    return nullptr;
}

Node* BuildBtnsView::getGuideNode(const std::string& name)
{
    // Nothing is offered before the fade-in has ended and the tools have full size. The name is
    // kept only when a button was found, so asking too early does not redirect a later press.
    const bool isReady = m_canClick && isVisible() && m_toolNode->isVisible() && m_toolNode->getScale() >= 1;
    Node* button = isReady ? getBtnNode(name) : nullptr;
    if (button)
        m_guideBtnName = name;
    return button;
}

bool BuildBtnsView::isPressRedirected()
{
    if (m_guideBtnName.empty())
        return false;
    // After true the press has been dealt with, and the calling handler must not do its own work
    // as well.
    onGuidClick();
    return true;
}

void BuildBtnsView::onGuidClick()
{
    // The name is cleared before the handler runs. A handler that asks isPressRedirected then
    // finds nothing and does its work, where it would otherwise call itself without end. A name
    // that no branch knows is put back.
    const std::string name = std::exchange(m_guideBtnName, "");
    if (name == "up" || name == "cd")
        onBtn1Click(nullptr, 0);
    else if (name == "detail")
        onBtn2Click(nullptr, 0);
    else if (name == "soldier" || name == "science" || name == "forge")
        onBtn3Click(nullptr, 0);
    else if (name == "speedup")
        onBtn5Click(nullptr, 0);
    else if (name == "speedupclick")
        onBtn6Click(nullptr, 0);
    else
        m_guideBtnName = name;
}

// The job

bool BuildBtnsView::isBusy() const
{
    const FunBuildInfo* building = record();
    // A building that is gone counts as not busy.
    return building && building->state != FunBuildInfo::idle;
}

/** The kind of speed-up item that fits. */
int BuildBtnsView::getSPDTypeByBuildingState() const
{
    const FunBuildInfo* building = record();
    // Work on the building itself comes first and gives 7; other states that are not idle give 0.
    // Only an idle or missing building is judged by its type, so an idle stable gives 3 for its
    // training.
    const int state = building ? building->state : FunBuildInfo::idle;
    if (state == FunBuildInfo::constructing || state == FunBuildInfo::upgrading ||
        state == FunBuildInfo::withoutNode)
        return 7;
    if (state != FunBuildInfo::idle)
        return 0;
    switch (m_buildType)
    {
    case academy:
        return 6;
    case hospital:
        return 4;
    case trapWorkshop:
        return 5;
    case barracks:
    case stable:
    case archeryRange:
    case siegeWorkshop:
        return 3;
    case forge:
        return 8;
    default:
        return 0;
    }
}

void BuildBtnsView::refreshJob()
{
    const QueueInfo* job = QueueController::getQueue(m_qid);
    // Without a job the last price stays as it is.
    if (!job)
        return;
    m_speedGold = QueueController::getGoldToEnd(*job);
    // Two cases close the ring: the job can be ended for nothing, or a job inside the building has
    // run out of time. The second also lets the scene move again and tells the tutorial.
    if (QueueController::isEndFree(*job))
        onHideShadow(true); // its bubble offers that
    else if (!job->worksOnBuilding() && secondsLeft(*job) <= 0)
    {
        if (CameraScene* scene = currentScene())
            scene->setUnMoveScence(false);
        tellGuide("BU_", m_buildType, "_cd");
        onHideShadow(true);
    }
    m_goldLabel->setString(CC_ITOA(m_speedGold));
}

void BuildBtnsView::endForGold(const QueueInfo& job, int gold)
{
    constexpr int fromBuilding = 1;
    QueueController::getInstance()->endForGold(job, gold, fromBuilding);
}

void BuildBtnsView::askToFinish()
{
    // The job is looked up again at the press, as it may have ended since the ring was drawn.
    if (const QueueInfo* job = QueueController::getQueue(m_qid))
        YesNoDialog::showFinish(localText("102283"), *job, &BuildBtnsView::endForGold);
}

/** The last item was used: another one, or one button less. */
void BuildBtnsView::refreshItem()
{
    if (m_toolItemId <= 0 || !m_slots[4].container->isVisible())
        return;
    ToolInfo& item = toolOf(m_toolItemId);
    // Noted before onUpdateToolBtn, which may put another item on the button; placeWithoutItem
    // needs to know what the old one was.
    const bool isSpeedUp = item.type == ToolInfo::speedUp;
    // The button stays if some of the item are left, or if it was a speed-up and another could be
    // offered. The replacement is sought only when the stock is used up.
    if (item.getCNT() > 0 || (isSpeedUp && onUpdateToolBtn(0)))
        return;
    showButton(5, false);
    placeWithoutItem(isSpeedUp);
}

bool BuildBtnsView::offerItem(int itemId, const std::string& icon)
{
    // With no item or none in stock, button 5 and m_toolItemId remain unchanged, and false lets
    // the caller try something else.
    if (itemId <= 0 || toolOf(itemId).getCNT() <= 0)
        return false;
    ToolInfo& item = toolOf(itemId);
    m_toolItemId = itemId;
    setIcon(5, icon);
    showButton(5, true);
    // A speed-up shows neither its number nor a duration; other items show how many are left, and
    // "1d".
    const bool isSpeedUp = item.type == ToolInfo::speedUp;
    setTitle(5, isSpeedUp ? "" : localText("104907", {std::to_string(item.getCNT())}));
    m_msg5->setString(localText(isSpeedUp ? "104903" : "102293"));
    m_msgV5->setString(isSpeedUp ? "" : "1d");
    return true;
}
