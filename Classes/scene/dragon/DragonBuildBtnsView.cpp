#include "scene/dragon/DragonBuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DragonBuildingController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBornView.h"
#include "view/dragonView/DragonBuildUpgradeView.h"
#include "view/dragonView/DragonBuildView.h"
#include "view/dragonView/DragonFoodMakeView.h"
#include "view/dragonView/DragonMakeEggView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <iterator>

namespace
{
using Valley = DragonBuildingController;

constexpr int noQueue = QueueController::noQueue;
constexpr int iconSize = 90;

/** What a type offers besides its details and its upgrade. */
struct Entry
{
    int firstType, lastType;
    const char* icon;
    const char* title;
};
constexpr Entry entries[] = {{Valley::hatchery, Valley::hatchery, "affairs_icon.png", "102281"},
                             {Valley::eggWorkshop, Valley::eggWorkshop, "icon_forging01.png", "102349"},
                             {Valley::foodField, Valley::foodField, "alliances_trade.png", "102280"},
                             {Valley::firstLair, Valley::lastLair, "science_icon.png", "102275"}};

const Entry* entryOf(int type)
{
    const auto* found = std::ranges::find_if(entries, [type](const Entry& entry)
                                             { return type >= entry.firstType && type <= entry.lastType; });
    return found == std::end(entries) ? nullptr : found;
}
} // namespace

DragonBuildBtnsView* DragonBuildBtnsView::create()
{
    return createWith<DragonBuildBtnsView>(&DragonBuildBtnsView::init);
}

bool DragonBuildBtnsView::init()
{
    CCBLoadFile("BuildBtnView", this, this);
    for (CCLabelQJ* label :
         {m_slots[0].title.getObject(), m_slots[1].title.getObject(), m_slots[2].title.getObject(),
          m_slots[3].title.getObject(), m_slots[4].title.getObject(), m_msg5.getObject(), m_msgV5.getObject(),
          m_goldLabel.getObject(), m_IncreasedGlodTxt.getObject(), m_IncreasedTime.getObject()})
    {
        if (label)
            label->setFntFile("Arial_Bold_Border.fnt");
    }
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &DragonBuildBtnsView::animationFunc);
    tickOnStage(this, &DragonBuildBtnsView::onEnterFrame);
    touchesOnStage(this, 5, Swallow::yes);
    return true;
}

bool DragonBuildBtnsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings members = bindMembers(this, target, name, node);
    for (size_t i = 0; i < std::size(m_slots); ++i)
    {
        const std::string number = std::to_string(i + 1);
        members.as(("m_btn" + number).c_str(), m_slots[i].button)
            .as(("m_btn" + number + "Node").c_str(), m_slots[i].container)
            .as(("m_icon" + number + "Node").c_str(), m_slots[i].icon)
            .as(("m_name" + number).c_str(), m_slots[i].title);
    }
    return members.as("m_goldLabel", m_goldLabel)
        .as("m_toolNode", m_toolNode)
        .as("m_spdNode", m_spdNode)
        .as("m_nameNode", m_nameNode)
        .as("m_nameLabel", m_nameLabel)
        .as("m_msg5", m_msg5)
        .as("m_msgV5", m_msgV5)
        .as("m_IncreasedNode", m_IncreasedNode)
        .as("m_IncreasedGold", m_IncreasedGold)
        .as("m_IncreasedGlodTxt", m_IncreasedGlodTxt)
        .as("m_IncreasedTime", m_IncreasedTime)
        .as("m_touchNode", m_touchNode);
}

ControlHandler DragonBuildBtnsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1Click", &DragonBuildBtnsView::onBtn1Click)
        .does("onBtn2Click", &DragonBuildBtnsView::onBtn2Click)
        .does("onBtn3Click", &DragonBuildBtnsView::onBtn3Click)
        .does("onBtn4Click", &DragonBuildBtnsView::onBtn4Click)
        .does("onBtn5Click", &DragonBuildBtnsView::onBtn5Click);
}

/** Null when the building is gone. */
FunBuildInfo* DragonBuildBtnsView::record() const
{
    return Valley::findBuilding(m_buildingKey);
}

bool DragonBuildBtnsView::isBusy() const
{
    const FunBuildInfo* building = record();
    return building && building->state != FunBuildInfo::idle;
}

// Showing

void DragonBuildBtnsView::showButton(int number, bool show)
{
    const Slot& slot = m_slots[number - 1];
    if (slot.container)
        slot.container->setVisible(show);
    if (slot.button)
        slot.button->setEnabled(show);
}

/** Replaces the button's icon; "" only takes it away. */
void DragonBuildBtnsView::setIcon(int number, const std::string& frame)
{
    Node* holder = m_slots[number - 1].icon;
    if (!holder)
        return;
    holder->removeAllChildren();
    if (!frame.empty())
        holder->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), iconSize, true));
}

/** The buttons in a bow, from the left. */
void DragonBuildBtnsView::place(std::initializer_list<int> numbers)
{
    static const std::vector<Point> bows[] = {{{-52, -10}, {52, -10}},
                                              {{-107, 6}, {0, -16}, {107, 6}},
                                              {{-156, 30}, {-52, -10}, {52, -10}, {156, 30}}};
    size_t place = 0;
    for (const int number : numbers)
    {
        if (Node* button = m_slots[number - 1].container)
            button->setPosition(bows[numbers.size() - 2][place]);
        ++place;
    }
}

void DragonBuildBtnsView::onShow(int buildKey)
{
    const FunBuildInfo* building = Valley::findBuilding(buildKey);
    if (!building)
        return;
    m_guideKey.clear();
    m_toolItemId = 0;
    m_buildingKey = buildKey;
    m_buildType = buildKey / 1000;
    m_qid = noQueue;
    m_gold = m_leftTime = 0;
    m_nameLabel->setString(localText(building->name));
    for (const Slot& slot : m_slots)
    {
        if (slot.button)
            slot.button->setTouchPriority(4);
    }
    for (const int number : {3, 4, 5})
        showButton(number, false);
    m_IncreasedNode->setVisible(false);
    const Entry* entry = entryOf(m_buildType);
    if (entry)
    {
        m_slots[2].title->setString(localText(entry->title));
        setIcon(3, entry->icon);
        showButton(3, true);
        place({2, 1, 3});
    }
    else
        place({2, 1});
    setVisible(true);
    onShowInfo();
    playTimeline("FadeIn");
}

void DragonBuildBtnsView::onShowInfo()
{
    m_toolNode->setVisible(true);
    QueueController* queues = QueueController::getInstance();
    const int function = CCCommonUtils::getQueueTypeByBuildType(m_buildType);
    if (isBusy())
        m_qid = queues->getMinTimeQidByType(QueueInfo::valleyBuilding, std::to_string(m_buildingKey));
    else if (function > 0)
        m_qid = queues->getMinTimeQidByType(function);
    const bool works = isBusy() || m_qid != noQueue;
    showBusy(works);
    if (works && onUpdateToolBtn(0))
    {
        if (entryOf(m_buildType))
            place({2, 1, 5, 3});
        else
            place({2, 1, 5});
    }
    onEnterFrame(0);
}

/** With a price to pay, the ring needs more height. */
void DragonBuildBtnsView::showBusy(bool busy)
{
    m_toolNode->setPositionY(busy ? -93.6f : -33.6f);
    m_nameNode->setPositionY(busy ? 310 : 250);
    m_spdNode->setVisible(busy);
    setIcon(1, busy ? "" : "build_up_icon.png");
    m_slots[0].title->setString(localText("102271")); // of button 2; the next one is of button 1
    m_slots[1].title->setString(localText(busy ? "104903" : "102270"));
}

int DragonBuildBtnsView::getSPDTypeByBuildingState() const
{
    const FunBuildInfo* building = record();
    const int state = building ? building->state : FunBuildInfo::idle;
    return state == FunBuildInfo::constructing || state == FunBuildInfo::upgrading ||
                   state == FunBuildInfo::withoutNode
               ? 7
               : 0;
}

bool DragonBuildBtnsView::onUpdateToolBtn(int /*kind*/)
{
    ToolController* tools = ToolController::getInstance();
    const int item = tools->getSPDItem(getSPDTypeByBuildingState());
    if (item <= 0 || tools->getToolInfoById(item).getCNT() <= 0)
        return false;
    m_toolItemId = item;
    setIcon(5, CCCommonUtils::getIcon(std::to_string(item)));
    showButton(5, true);
    m_slots[4].title->setString("");
    m_msgV5->setString("");
    m_msg5->setString(localText("104903"));
    return true;
}

// Refresh

void DragonBuildBtnsView::onEnterFrame(float /*seconds*/)
{
    if (!isVisible())
        return;
    if (!record())
        return onHideShadow(true);
    refreshJob();
    refreshItem();
}

void DragonBuildBtnsView::refreshJob()
{
    const QueueInfo* job = m_qid == noQueue ? nullptr : QueueController::getQueue(m_qid);
    if (!job)
        return;
    m_leftTime = secondsLeft(*job);
    m_gold = QueueController::getGoldToEnd(*job);
    if (QueueController::isEndFree(*job))
        onHideShadow(true); // its bubble offers that
    if (job->type != QueueInfo::valleyBuilding && m_leftTime <= 0)
    {
        if (DragonScene* valley = DragonScene::current())
            valley->setUnMoveScence(false);
        tellGuide("BU_", m_buildType, "_cd");
        onHideShadow(true);
    }
    m_goldLabel->setString(CC_ITOA(m_gold));
}

/** The last item was used: another one, or one button less. */
void DragonBuildBtnsView::refreshItem()
{
    const Button* button = m_slots[4].button;
    if (m_toolItemId <= 0 || !button || !button->isEnabled() || toolOf(m_toolItemId).getCNT() > 0 ||
        onUpdateToolBtn(0))
        return;
    showButton(5, false);
    if (entryOf(m_buildType))
        place({2, 1, 3});
    else
        place({2, 1});
}

// Hiding

void DragonBuildBtnsView::onHide()
{
    m_isReady = false;
    if (isVisible())
        playTimeline("FadeOut");
}

void DragonBuildBtnsView::onHideShadow(bool forget)
{
    setVisible(false);
    DragonScene* valley = DragonScene::current();
    if (!valley)
        return;
    valley->stopShadow(m_buildingKey);
    if (forget)
        valley->onResetLastBuildId();
}

void DragonBuildBtnsView::animationFunc()
{
    const std::string& ended = getAnimationManager()->getLastCompletedSequenceName();
    if (ended == "FadeOut")
        setVisible(false);
    else if (ended == "FadeIn")
        m_isReady = true;
}

/** What lies between the buttons is not the valley's. */
bool DragonBuildBtnsView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isVisible() && isTouchInside(m_touchNode, touch);
}

// Buttons

Node* DragonBuildBtnsView::getGuideNode(const std::string& name)
{
    if (!m_isReady || !isVisible() || !m_toolNode->isVisible() || m_toolNode->getScale() < 1)
        return nullptr;
    const Slot* slot = nullptr;
    if (name == "up" || (name == "cd" && m_slots[0].container && m_slots[0].container->isVisible()))
        slot = &m_slots[0];
    else if (name == "detail")
        slot = &m_slots[1];
    else if (name == "soldier" || name == "science" || name == "forge")
        slot = &m_slots[2];
    if (!slot)
        return nullptr;
    m_guideKey = name;
    return slot->button;
}

/** The tutorial waits for one button: whichever is pressed, that one counts. */
bool DragonBuildBtnsView::isPressRedirected()
{
    if (m_guideKey.empty())
        return false;
    onGuidClick();
    return true;
}

void DragonBuildBtnsView::onGuidClick()
{
    const std::string name = std::exchange(m_guideKey, "");
    if (name == "up" || name == "cd")
        onBtn1Click(nullptr, 0);
    else if (name == "detail")
        onBtn2Click(nullptr, 0);
    else
        onBtn3Click(nullptr, 0);
}

void DragonBuildBtnsView::closeForPress()
{
    onHideShadow(true);
    m_toolNode->setVisible(false);
}

void DragonBuildBtnsView::openDetails(PopupBaseView* panel, const char* step)
{
    openPanel(panel);
    tellGuide(CCCommonUtils::replaceString(step, "%d", std::to_string(m_buildType)));
}

/** Upgrade, or the end of the running job for gold. */
void DragonBuildBtnsView::onBtn1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    if (!record())
        return;
    if (!isBusy() && m_qid == noQueue)
    {
        post(DragonScene::savePosition);
        if (DragonScene* valley = DragonScene::current())
        {
            valley->setUnMoveScence(false);
            valley->onMoveToBuildAndOpen(m_buildingKey, 1, 0.25f, false);
        }
        openDetails(DragonBuildUpgradeView::create(m_buildingKey, 0), "BU_%d_up");
    }
    else if (const QueueInfo* job = QueueController::getQueue(m_qid))
    {
        const auto end = [](const QueueInfo& ended, int gold)
        {
            constexpr int fromBuilding = 1;
            QueueController::getInstance()->endForGold(ended, gold, fromBuilding);
        };
        if (PopupViewController::getInstance()->m_canShowPushPop && (!isBusy() || m_gold > 0))
            YesNoDialog::showFinish(localText("102283"), *job, end);
        else
            end(*job, m_gold);
    }
}

void DragonBuildBtnsView::onBtn2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    post(DragonScene::savePosition);
    if (DragonScene* valley = DragonScene::current())
        valley->onMoveToBuildAndOpen(m_buildingKey, 1, 0.25f, false);
    openDetails(DragonBuildView::create(m_buildingKey), "BU_%d_detail");
}

void DragonBuildBtnsView::onBtn3Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    if (m_buildType == Valley::hatchery)
        openPanel(DragonBornView::create());
    else if (m_buildType == Valley::eggWorkshop)
        openPanel(DragonMakeEggView::create());
    else if (m_buildType == Valley::foodField)
        openPanel(DragonFoodMakeView::create());
}

void DragonBuildBtnsView::onBtn4Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isPressRedirected())
        closeForPress();
}

void DragonBuildBtnsView::onBtn5Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected() || m_toolItemId < 1)
        return;
    if (toolOf(m_toolItemId).type == 2 && m_qid != noQueue)
        PropSpeedupView::show(getSPDTypeByBuildingState(), m_buildingKey, m_qid);
    closeForPress();
}
