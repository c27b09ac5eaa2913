/*
 * Tells the tutorial where to point and runs what leads a player on: the blinking frame of the
 * quest line, the pointing hands, the current goal, the rings of buttons and the free buff's
 * countdown. A step name enters through getNodeByIndex, which answers with a node or null and may
 * move the guide on itself. addTaskBubble2 builds the frame that playQuestRect lets blink and
 * hideQuestRect hides again, so it has to run first. The building rings and the helper's buttons
 * make room for one another.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FreeBuffController.h"
#include "controller/GoldExchangeController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/QuestInfo.h"
#include "scene/cropscene/BuyBuffCCB.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "scene/world/QJShakeGuideLayer.h"
#include "view/guide/TargetGuideDianceView.h"

// Where the tutorial points

Node* UIComponent::getNodeByIndex(const std::string& area)
{
    constexpr int openingMoveTag = 1111;
    // An entry that still runs the action with this tag has not reached its place, so the answer
    // is null for the moment. A missing entry counts as settled.
    const auto settled = [](Node* entry, Node* answer)
    { return entry && entry->getActionByTag(openingMoveTag) ? nullptr : answer; };
    const auto ifVisible = [](Node* node) { return node && node->isVisible() ? node : nullptr; };
    // These names match what the button handlers report through tellGuide; a name changed on one
    // side alone would leave its step without a node or an answer.
    if (area == "UI_world_go" || area == "UI_world_back")
        return m_homeBGNode;
    if (area == "UI_achievement" || area == "UI_target2")
        return settled(m_downListQuest, m_questBG2);
    if (area == "UI_goods")
        return settled(m_downListBag, m_storeBG);
    if (area == "UI_mail")
        return settled(m_downListMail, m_allianceBG);
    if (area == "UI_target")
    {
        // The question has an effect here: asking for this area also starts the blinking.
        playQuestRect();
        return m_questTargetNode;
    }
    if (area == "SC2_out")
        return m_closeBtn;
    if (area == "UI_back")
        return ifVisible(m_popupReturnBtn);
    if (area == "UI_freebuff")
        return ifVisible(m_freeBuffNode);
    // What these two steps ask for is there already.
    if ((area == "UI_head" && m_isDownListOpen) || (area == "UI_helper" && !ifVisible(m_helperNode)))
    {
        // The guide is already one step further when null comes back, so a caller must not rely on
        // the step it asked about.
        GuideController::share()->next();
        return nullptr;
    }
    if (area == "UI_head")
        return m_playerBG;
    return area == "UI_helper" ? m_helperNode.getObject() : nullptr;
}

// The quest line

void UIComponent::checkShowQuestPrc()
{
    m_questRectTick = 0;
    m_questRecSpr->setVisible(false);
}

/** The hand shows the way unless the building's own buttons do. */
static bool canPointAtQuest()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // Outside the city there is no scene, and so no hand either.
    return city && SpeedUpControl::getInstance()->getTouchID() == -1 && !city->speedUPHandShow();
}

void UIComponent::playQuestRect()
{
    constexpr int highlighted = 1;
    constexpr int highlightedWithHand = 2;
    // The value stays 0, which means no highlight, without a quest, during the tutorial, or while
    // the quest's background is not at its full scale of 1.
    const int profile =
        m_curQuest && !GuideController::share()->isInTutorial() && m_questContextBG->getScaleX() == 1
            ? m_curQuest->profile
            : 0;
    if (profile == highlighted || profile == highlightedWithHand)
    {
        m_questContextBG1->stopAllActions();
        m_questContextBG1->setVisible(false);
    }
    if (profile == highlightedWithHand && canPointAtQuest())
    {
        m_questTipNpcNode->setVisible(true);
        m_questTipNpcNode->stopAllActions();
        // A run that was broken off may have left the hand anywhere, so it starts from a fixed
        // place.
        m_questTipNpcNode->setPosition(150, 26);
        // Seven rounds of 0.5 + 0.5 seconds make 7 seconds, as long as the frame blinks below.
        m_questTipNpcNode->runAction(Repeat::create(
            Sequence::create(MoveTo::create(0.5F, {161, 43}), MoveTo::create(0.5F, {133, 26})), 7));
    }

    std::vector<Node*> frame;
    CCCommonUtils::getRGBAProtocols(m_TaskBubble2, frame);
    m_TaskBubble2->setVisible(true);
    for (Node* part : frame)
    {
        part->stopAllActions();
        // Five rounds of 0.7 + 0.7 seconds make 7 seconds. hideQuestRect is called once for each
        // part of the frame; after the first call the others find everything hidden already.
        part->runAction(
            Sequence::create(Repeat::create(Sequence::create(FadeIn::create(0.7F), FadeOut::create(0.7F)), 5),
                             VoidCallback::create(this, &UIComponent::hideQuestRect)));
    }
}

void UIComponent::hideHandArrow()
{
    m_questTipNpcNode->setVisible(false);
}

// Ends the blinking early as well, as when onClickTarget follows the quest. The frame is hidden
// but not emptied, so the next playQuestRect can show it again. The 3 is the number of nodes that
// follow.
void UIComponent::hideQuestRect()
{
    m_questRectTick = 0;
    m_questRecSpr->stopAllActions();
    m_questRecNode->removeAllChildren();
    CCCommonUtils::setNodeShow(false, 3, m_questRecSpr.getObject(), m_questTipNpcNode.getObject(),
                               m_TaskBubble2.getObject());
}

// Puts the frame together from two pictures, one for the sides and one for top and bottom,
// mirrored for the opposite edges and stretched to the size asked for.
void UIComponent::addTaskBubble2(float width, float height)
{
    m_TaskBubble2->removeAllChildren();
    const auto addEdge = [&](const char* frame, const Point& anchor, const Point& place)
    {
        Sprite* edge = CCLoadSprite::createSprite(frame);
        edge->setAnchorPoint(anchor);
        edge->setPosition(place);
        m_TaskBubble2->addChild(edge);
        return edge;
    };
    constexpr const char* side = "com1001_texiao_01.png";
    constexpr const char* level = "com1001_texiao_02.png";
    const Point corner(24, 7);
    Sprite* left = addEdge(side, {0, 1}, corner);
    // A picture 20 high becomes 60 high by a scale of 3.
    left->setScaleY(height / left->getContentSize().height);
    // The width counts between the side edges: with a left edge 10 wide, top and bottom start at
    // 24 + 10 = 34, and for a width of 200 the right edge starts at 234.
    const float inner = corner.x + left->getContentSize().width;
    Sprite* top = addEdge(level, {0, 1}, {inner, corner.y});
    // Hangs by its lower left corner, so it closes the frame from within: for a height of 60 it
    // ends at 7 - 60 = -53.
    Sprite* bottom = addEdge(level, {0, 0}, {inner, corner.y - height});
    bottom->setFlipY(true);
    for (Sprite* edge : {top, bottom})
        edge->setScaleX(width / edge->getContentSize().width);
    Sprite* right = addEdge(side, {0, 1}, {inner + width, corner.y});
    right->setFlipX(true);
    right->setScaleY(left->getScaleY());

    // An empty node that only has a size, for the tutorial to point at. It is made anew because
    // emptying the bubble above has removed the former one.
    m_questTargetNode = Node::create();
    m_questTargetNode->setAnchorPoint({0, 1});
    m_questTargetNode->setContentSize({width + 55, height - 15});
    m_TaskBubble2->addChild(m_questTargetNode);
    // The background grows with the text: a width of 200 gives 250, while its height stays.
    m_questBG->setContentSize({width + 50, m_questBG->getContentSize().height});
}

void UIComponent::CheckGuideUIShow()
{
    // The tutorial overrules the player's setting, which counts as on until it is stored. A quest
    // line hidden by showUIQuestNode is left hidden.
    if (m_isUIQuestNodeShown)
        m_UIQuestNode->setVisible(UserDefaults::shared()->getBool("TASK_TIPS_ON", true) ||
                                  GuideController::share()->isInTutorial());
}

void UIComponent::showUIQuestNode(bool show)
{
    // The wish is remembered, so that CheckGuideUIShow does not bring back a line that was hidden
    // on purpose.
    m_isUIQuestNodeShown = show;
    m_UIQuestNode->setVisible(show);
}

Point UIComponent::getQuestNodePosition()
{
    return m_questIcon->getPosition();
}

// The hand that points at a button

void UIComponent::onMoveAndPlay(int kind)
{
    if (!m_flyArrow->getParent())
        addChild(m_flyArrow, 100); // above the buttons at the side, too
    // The order gives kind its meaning: 0 is the alliance, 1 the store and 2 the world.
    Node* const targets[] = {m_alliance, m_store, m_world};
    Node* target = kind >= 0 && kind <= 2 ? targets[kind] : nullptr;
    Point place;
    if (target && target->getParent()) // the pictures have moved into their buttons
        place = target->getParent()->convertToWorldSpace(target->getPosition());
    if (target == m_store) // while its list is folded, the hand shows where it will unfold
    {
        // The index in m_downListNodes is used for m_downListPoints too, so both must keep the
        // same order and the bag has to be among the nodes.
        const auto entry = std::ranges::find(m_downListNodes, m_downListBag.getObject());
        Node* list = m_downListBag->getParent();
        // Adds the way from the entry's present place to its unfolded one. Both are turned into
        // world coordinates first, so a scaled list gives the right distance. Once the list is
        // unfolded, the difference is zero.
        place += list->convertToWorldSpace(m_downListPoints[entry - m_downListNodes.begin()]) -
                 list->convertToWorldSpace(m_downListBag->getPosition());
    }
    m_flyArrow->setPosition(convertToNodeSpace(place));
    m_flyArrow->setVisible(true);
    m_flyArrow->stopAllActions();
    // The two moves cancel out, so the hand swings around its place without drifting.
    m_flyArrow->runAction(RepeatForever::create(
        Sequence::create(MoveBy::create(0.3F, {10, 20}), MoveBy::create(0.3F, {-10, -20}))));
    scheduleOnce(&UIComponent::hideFlyArrow, 5);
}

void UIComponent::hideFlyArrow(float /*seconds*/)
{
    m_flyArrow->stopAllActions();
    m_flyArrow->setVisible(false);
}

void UIComponent::showShakeGuideLayer()
{
    // Cleared first, so that a repeated call leaves one layer and not two.
    removeShakeGuide();
    if (Node* layer = QJShakeGuideLayer::create())
        m_shakeGuideNode->addChild(layer);
}

void UIComponent::removeShakeGuide()
{
    m_shakeGuideNode->removeAllChildren();
}

// The goal that the tutorial set

void UIComponent::addTargetGuideView()
{
    removeTargetGuideView();
    if (Node* view = TargetGuideDianceView::create())
        m_targetGuideNode->addChild(view);
    TargetGuideDianceController* goals = TargetGuideDianceController::getInstance();
    // The numbers are brought up to date before a goal may lead the player away.
    goals->updateNum();
    // With these three goals the player is taken to the target at once, without a tap.
    for (const char* leading : {"3400108", "3400109", "3400110"})
        if (goals->m_guideId == leading)
            goals->onGoToTarget();
}

void UIComponent::removeTargetGuideView()
{
    m_targetGuideNode->removeAllChildren();
}

void UIComponent::showTargetGuideView(bool show)
{
    m_targetGuideNode->setVisible(show);
}

bool UIComponent::isVisibleTargetGuideNode()
{
    return m_targetGuideNode->isVisible();
}

// The rings of buttons: one at a time

void UIComponent::onShowNpcBuild(int buildKey, float offset)
{
    if (m_funBuildBtnsView)
        m_funBuildBtnsView->onShow(buildKey, offset, 0);
    // The helper's buttons fold even if the ring for buildings was not created.
    onHideHelperView();
}

void UIComponent::onHideNpcBuild()
{
    if (m_funBuildBtnsView)
        m_funBuildBtnsView->onHide();
}

void UIComponent::onShowSpeNpcBuild(int id)
{
    if (m_speBuildBtnsView)
        m_speBuildBtnsView->onShow(id, 0);
    onHideHelperView();
}

void UIComponent::onHideSpeNpcBuild()
{
    if (m_speBuildBtnsView)
        m_speBuildBtnsView->onHide();
}

FunBuildBtnsView* UIComponent::getFunBuildBtnview()
{
    return m_funBuildBtnsView;
}

SpeBuildBtnsView* UIComponent::getSpeBuildBtnView()
{
    return m_speBuildBtnsView;
}

void UIComponent::onShowHelperView()
{
    // An open popup refuses the call before anything changes, so the guide does not move on
    // either.
    if (PopupViewController::getInstance()->getCurrentPopupView())
        return;
    if (m_helperBtnView)
        m_helperBtnView->onShow();
    onHideNpcBuild();
    onHideSpeNpcBuild();
    // Opening the helper counts as doing what the current step asked for.
    if (GuideController::share()->isInTutorial())
        GuideController::share()->next();
}

void UIComponent::onHideHelperView()
{
    if (m_helperBtnView)
        m_helperBtnView->onHide();
}

int UIComponent::getHelperNum()
{
    return m_helperBtnView ? m_helperBtnView->getFreeNum() : 0;
}

void UIComponent::updateHelper()
{
    if (m_helperBtnView)
        m_helperBtnView->updateHasFree();
}

void UIComponent::updateHelperNum() {}

void UIComponent::updateHelperGuide(float /*seconds*/)
{
    // Stays scheduled while a popup is open and tries again at the next tick. Once the step is
    // set, it unschedules itself.
    if (PopupViewController::getInstance()->getCurrentPopupView())
        return;
    GuideController::share()->setGuide("3401000");
    unschedule(&UIComponent::updateHelperGuide);
}

Point UIComponent::getHelperItemPosWorld()
{
    // The empty point is the node's own origin, so the answer is the place of its lower left
    // corner on the screen.
    return m_helperNode->convertToWorldSpace({});
}

void UIComponent::setHelperFristGuide(bool first)
{
    // A static flag, so it can be set before the helper's view exists.
    HelperBtnView::m_bGuideHelper = first;
}

// The free buff of new players

void UIComponent::updateFreeBuff(float seconds)
{
    FreeBuffController* buff = FreeBuffController::getInstance();
    if (buff->getShowFreeBuff())
    {
        // The seconds lose their fraction, so 59.8 shows as 59. The time passed is taken off
        // afterwards and shows at the next call.
        m_freeBuffLabel->setString(CC_SECTOA(static_cast<int>(buff->m_freeBuffTime)));
        buff->m_freeBuffTime -= seconds;
        m_freeBuffNode->setVisible(true);
    }
    else if (m_freeBuffNode->isVisible())
    {
        // The visible node remembers that the buff was running. It is hidden just below, so the
        // offer comes once, at the first call after the buff has ended, and not at each later one.
        if (GoldExchangeController::getInstance()->hasrapid_growthGoldExchange())
            openPopup(BuyBuffCCB::create());
        m_freeBuffNode->setVisible(false);
    }
}
