/*
 * Shows a quest's progress as text and bar, with its rewards or, once it is complete, the button
 * that claims them. ActivityTargetCell makes a TargetRewardCell for each reward and hands on the
 * list's area, outside which neither takes touches. A tap on the button disables it and sends the
 * claim through QuestController; a notice of failure may enable it again. Holding a reward opens a
 * tip in the notice layer, which goes away on release or when the cell leaves the stage.
 */
#include "view/popup/CrossServiceActivity/ActivityTargetCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "model/QuestInfo.h"
#include "model/ToolInfo.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>

namespace
{
constexpr int claimed = 2; // as the server might say

NineSprite* addGround(Node* holder, const char* frame, const Size& size, float y)
{
    NineSprite* ground = CCLoadSprite::createScale9Sprite(frame);
    ground->setContentSize(size);
    ground->setPositionY(y);
    holder->addChild(ground);
    return ground;
}

void addText(Node* holder, CCLabelQJ* label, const Point& place, const Point& anchor)
{
    label->setColor({234, 207, 164});
    label->setAnchorPoint(anchor);
    label->setPosition(place);
    holder->addChild(label);
}

// A missing area refuses the touch. Only the area's own visible flag is read, not that of its
// parents.
bool takesTouch(Node* area, Touch* touch)
{
    return area && area->isVisible() && isTouchInside(area, touch);
}
} // namespace

// A reward

TargetRewardCell* TargetRewardCell::create(ValueDict* reward, Node* touchArea)
{
    return createWith<TargetRewardCell>(&TargetRewardCell::init, reward, touchArea);
}

bool TargetRewardCell::init(ValueDict* reward, Node* touchArea)
{
    constexpr int frameSize = 81;
    constexpr int iconSize = 62;
    m_touchArea = touchArea;
    m_frameSprite =
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("Items_icon_kuang.png"), frameSize, true);
    m_frameSprite->setPosition(0, -3.5f);
    addChild(m_frameSprite);

    const ShownReward shown = ShownReward::read(reward);
    // 0 is also what getPicByType and, later, setLeft receive for a reward that is no item.
    m_itemId = shown.isItem() ? shown.id : 0;
    const std::string picture = RewardController::getInstance()->getPicByType(shown.type, m_itemId);
    Sprite* icon = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), iconSize, true);
    icon->setPosition(0, 3);
    addChild(icon);
    addAmount(CC_ITOA(shown.amount));
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void TargetRewardCell::addAmount(const std::string& amount)
{
    addGround(this, "technology_11.png", {85, 22}, -32)->setInsets({5, 5, 5, 5});
    CCLabelQJ* label = CCLabelQJ::create(amount, 20);
    label->setAlignment(HorizontalAlignment::right);
    label->setAnchorPoint({1, 0});
    label->setPosition(40, -41);
    addChild(label);
}

// The tip hangs in the notice layer and not under this cell, so it would stay on screen if the
// cell left without removing it.
void TargetRewardCell::onExit()
{
    removeTip();
    Node::onExit();
}

bool TargetRewardCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!takesTouch(m_touchArea, touch))
        return false;
    m_pressStart = touch->getStartLocation();
    if (isTouchInside(m_frameSprite, touch))
    {
        // Drops a wait that still runs, so that the time counts from this press.
        unschedule(&TargetRewardCell::setLeft);
        scheduleOnce(&TargetRewardCell::setLeft, 0.2f);
    }
    return true;
}

void TargetRewardCell::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    unschedule(&TargetRewardCell::setLeft);
    removeTip();
}

// Clears the reference as well, so that release and onExit can both call it and the second call
// does nothing.
void TargetRewardCell::removeTip()
{
    if (m_tip)
        m_tip->removeFromParent();
    m_tip = nullptr;
}

/** The item's name and description, beside the finger. */
void TargetRewardCell::setLeft(float /*seconds*/)
{
    ToolInfo& item = toolOf(m_itemId);
    const std::string title = item.getName();
    Layer* notices = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    // No tip opens while the notice layer holds anything, nor for an item without a name.
    if (!notices || notices->getChildrenCount() > 0 || title.empty())
        return;
    // The tip goes towards the middle of the screen: a press at 400 puts it at 220, one at 100
    // puts it at 280.
    const bool isRight = m_pressStart.x > 320;
    m_tip = Node::create();
    m_tip->setPosition(m_pressStart.x + (isRight ? -180.f : 180.f), m_pressStart.y - 70);
    notices->addChild(m_tip);
    addGround(m_tip, "Items_tips2.png", {295, 149}, 0);
    addGround(m_tip, "Items_tips3.png", {278, 2}, 35);
    CCLabelQJ* name = CCLabelQJ::create(title, 20);
    name->setAlignment(HorizontalAlignment::right);
    addText(m_tip, name, {0, 56}, {0.5f, 0.5f});
    addText(m_tip,
            CCLabelQJ::create(localText(item.des), 20, {270, 80}, HorizontalAlignment::left,
                              VerticalAlignment::top),
            {-133.6f, 22}, {0, 1});
}

// The target

ActivityTargetCell* ActivityTargetCell::create(QuestInfo* quest, Node* touchArea)
{
    return createWith<ActivityTargetCell>(&ActivityTargetCell::init, quest, touchArea);
}

bool ActivityTargetCell::init(QuestInfo* quest, Node* touchArea)
{
    m_questInfo = quest;
    m_touchArea = touchArea;
    // Binds the button, texts and nodes, so it must come before the lines that fill them.
    Node* root = loadLayout(this, "ActivityTargetCell");
    m_rwdBtn->setTouchPriority(3); // behind the row, which looks where the finger was
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("101313"));
    m_nameTxt->setString(localText(
        "138028", {std::to_string(quest->currPhase), std::to_string(quest->maxPhase), quest->name}));
    // The count is capped at the target: 120 of 100 reads "100/100".
    m_perTxt->setString(std::to_string(std::min(quest->num, quest->para2)) + "/" +
                        std::to_string(quest->para2));
    // A count of 30 out of 120 gives 0.25 and a bar 125 wide. The cast keeps the fraction, and the
    // first case gives a full bar, without dividing, when both numbers are 0.
    const float share =
        quest->num >= quest->para2 ? 1 : static_cast<float>(quest->num) / static_cast<float>(quest->para2);
    m_perSpr->setContentSize({share * 500, 26});
    addRewards();

    m_gray->setVisible(false);
    m_okSpr->setVisible(quest->state == claimed);
    // A complete quest shows the button in place of the rewards; a claimed one shows the rewards
    // and m_okSpr.
    m_rwdBtn->setVisible(quest->state == QuestInfo::complete);
    m_rewardNode->setVisible(quest->state != QuestInfo::complete);
    // States outside the known range turn the row grey. This comes after addRewards, so that the
    // rewards' pictures can be reached too.
    if (quest->state < QuestInfo::inProgress || quest->state > claimed)
        setSpriteGray(root);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, QuestController::questRewardFailed, &ActivityTargetCell::claimFailed);
    return true;
}

void ActivityTargetCell::addRewards()
{
    constexpr int distance = 115;
    int count = 0;
    for (ValueDict* reward : recordsOf(m_questInfo->reward))
    {
        Node* cell = TargetRewardCell::create(reward, m_touchArea);
        cell->setPosition(static_cast<float>(count++ * distance), -1);
        m_rewardNode->addChild(cell);
    }
    // Keeps the middle of the row near 324 for any count. Three rewards give -345 / 2 + 381 = 209,
    // so they stand at 209, 324 and 439; the whole-number division drops the half.
    m_rewardNode->setPositionX(static_cast<float>(count * -distance / 2 + 381));
}

bool ActivityTargetCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_gray, m_rewardNode, m_perSpr, m_rwdBtn, m_perTxt, m_nameTxt, m_okSpr);
}

/** Down to groups of one, which keep their colours. */
void ActivityTargetCell::setSpriteGray(Node* root)
{
    if (!root)
        return;
    for (Node* child : root->getChildren())
    {
        if (auto* sprite = dynamic_cast<Sprite*>(child))
            CCCommonUtils::setSpriteGray(sprite, true);
        if (child->getChildrenCount() > 1)
            setSpriteGray(child);
    }
}

// ccTouchEnded has disabled the button. A lost answer lets the player try again, while any other
// failure leaves it disabled.
void ActivityTargetCell::claimFailed(RefObject* result)
{
    if (isLostAnswer(result))
        m_rwdBtn->setEnabled(true);
}

bool ActivityTargetCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return takesTouch(m_touchArea, touch);
}

// ccTouchBegan takes touches from the whole area, so the button is checked here. A move of more
// than 30 counts as scrolling, and a hidden or disabled button ignores the tap.
void ActivityTargetCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 30;
    if (movedDistance(touch) > tapDistance || !m_rwdBtn->isVisible() || !m_rwdBtn->isEnabled() ||
        !isTouchInside(m_rwdBtn, touch))
        return;
    // Comes before the request, so that a second tap sends no second claim while the answer is
    // awaited.
    m_rwdBtn->setEnabled(false);
    QuestController::getInstance()->getReward(m_questInfo->id);
}
