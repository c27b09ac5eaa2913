/*
 * Builds the rows that show the event's levels, and a small touchable node for each reward in a
 * row. A row is given an index, looks the level up in RepayController and lays out title, grid and
 * button from it; sizeOf works out its size from the same rewards before a cell exists. A reward
 * picks its icon and texts by type when it is made. A tap on it sends those texts and its screen
 * position as a notice, which RepayView turns into a tip.
 */
#include "view/popup/offers/RepayCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/RepayController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/RepayView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"

namespace
{
constexpr int columns = 6;
constexpr float lineHeight = 100;
constexpr float titleHeight = 50;

/** Null beyond the last one. */
const RepayRewardStruct* levelAt(int level)
{
    // The pointer leads into the controller's own levels, so look it up again after a refresh
    // instead of keeping it.
    const auto& levels = RepayController::getInstance()->m_repayLevels;
    return level >= 0 && level < static_cast<int>(levels.size()) ? &levels[level] : nullptr;
}

float rewardsHeight(const RepayRewardStruct& level)
{
    // Rounds up to whole lines: 6 rewards give 11 / 6 = 1 line, 7 give 12 / 6 = 2 lines and a
    // height of 200, none gives 0.
    const int count = static_cast<int>(level.rewards.size());
    return lineHeight * static_cast<float>((count + columns - 1) / columns);
}

constexpr int groundSize = 62;
} // namespace

// A level

RepayCell* RepayCell::create(int level)
{
    return createWith<RepayCell>(&RepayCell::init, level);
}

bool RepayCell::init(int level)
{
    CCBLoadFile("RepayCell", this, this);
    // Measured after the layout has bound the node and before setData resizes it; taken later, a
    // refilled row would grow from an already grown size.
    m_baseSize = m_nodeReward->getContentSize();
    setData(level);
    return true;
}

Size RepayCell::sizeOf(int level)
{
    const RepayRewardStruct* shown = levelAt(level);
    return shown ? Size(640, rewardsHeight(*shown) + titleHeight) : Size();
}

void RepayCell::setData(int level)
{
    m_nodeReward->removeAllChildren();
    const RepayRewardStruct* shown = levelAt(level);
    if (!shown)
        return;
    // The layout's height already includes one line, which is taken off before the real ones go
    // on: 13 rewards need three lines, so 200 is added.
    const float height = m_baseSize.height - lineHeight + rewardsHeight(*shown);
    m_nodeReward->setContentSize({m_baseSize.width, height});
    setContentSize({Director::shared()->getWinSize().width, height + titleHeight});
    m_sprBG->setPreferredSize({m_sprBG->getPreferredSize().width, height + titleHeight - 6});
    m_lblTitle->setPosition(m_sprBG->getPositionX() + 15, m_nodeReward->getPositionY() + height);
    m_nodeReward->setPositionX(m_lblTitle->getPositionX());

    const auto top = static_cast<float>(static_cast<int>(height - lineHeight + 4));
    int place = 0;
    for (const RepayRewardStruct1& reward : shown->rewards)
    {
        RepayItemCell* cell = RepayItemCell::create(reward);
        cell->setPosition(static_cast<float>(place % columns) * 90,
                          top - lineHeight * static_cast<float>(place / columns));
        m_nodeReward->addChild(cell);
        ++place;
    }

    const std::string title = localText("10006014", {CC_CMDITOA(shown->point)});
    m_lblTitle->setString(title.empty() ? "reward " + std::to_string(level) : title);
    // Points equal to the level's own count as reached, and the button that leads to buying gold
    // goes away.
    const bool isReached = RepayController::getInstance()->getNewPayPoint() >= shown->point;
    m_gotoTxt->setString(localText(isReached ? "10005012" : "10006013"));
    m_gotoBtn->setVisible(!isReached);
}

void RepayCell::onGoToPay(RefObject* /*sender*/, unsigned /*event*/)
{
    UIComponent::getInstance()->showGoldBuyPanel();
}

bool RepayCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sprBG, m_lblTitle, m_nodeReward, m_gotoTxt, m_gotoBtn);
}

ControlHandler RepayCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRepayBtn", &RepayCell::onGoToPay)
        .does("onGoToPay", &RepayCell::onGoToPay);
}

// A reward

RepayItemCell* RepayItemCell::create(const RepayRewardStruct1& reward)
{
    return createWith<RepayItemCell>(&RepayItemCell::init, reward);
}

bool RepayItemCell::init(const RepayRewardStruct1& reward)
{
    loadLayout(this, "RepayItemCell");
    m_lblNum->setString(CC_CMDITOA(reward.num));
    const int id = wholeOf(reward.id);
    // Types other than goods and equip end in showResource, which goes by the type alone and needs
    // no id.
    if (reward.type == RewardController::goods)
    {
        ToolInfo& item = toolOf(id);
        m_name = item.getName();
        m_description = localText(item.des);
        CCCommonUtils::createGoodsIcon(id, m_nodeIcon, {62, 62});
    }
    else if (reward.type == RewardController::equip)
        showEquipment(id);
    else
        showResource(reward.type);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

void RepayItemCell::showEquipment(int id)
{
    const EquipmentInfo& kind = EquipmentController::getInstance()->getKind(id);
    addOnGround(m_nodeIcon, kind.color, groundSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(id)), true,
                                           CCLoadSpriteType::equipment),
                56);
    m_name = localText(kind.name) + "   " + localText("102203") + " " + std::to_string(kind.level);
    m_description = localText(kind.description);
}

void RepayItemCell::showResource(int type)
{
    // A type without a picture keeps its name and gets no icon. m_description stays empty here,
    // yet the notice sent on a tap still has the four entries that showDes demands.
    const std::string picture = CCCommonUtils::getResourceIconByType(type);
    if (!picture.empty())
        addOnGround(m_nodeIcon, type == RewardController::gold ? 2 : 0, groundSize,
                    CCLoadSprite::createSprite(picture), 54);
    m_name = CCCommonUtils::getResourceNameByType(type);
}

bool RepayItemCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The row scrolls inside a list, so a hit on the picture counts only while that spot is not
    // clipped away.
    return isTouchInside(m_sprBG, touch) && isTouchUnclipped(this, touch);
}

void RepayItemCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved 20 or more was dragging, so no tip appears.
    if (!isTouchInside(m_sprBG, touch) || movedDistance(touch) >= 20)
        return;
    // The tip has another parent, so the place travels in world coordinates.
    const Point place = m_sprBG->getParent()->convertToWorldSpace(m_sprBG->getPosition());
    // RepayView::showDes reads these by position: name, description, x, y. A new order has to be
    // made in both places.
    ValueArray* told = ValueArray::create();
    told->add(m_name);
    told->add(m_description);
    told->add(std::to_string(static_cast<int>(place.x)));
    told->add(std::to_string(static_cast<int>(place.y)));
    post(RepayView::showReward, told);
}

bool RepayItemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_lblNum, m_nodeIcon, m_sprBG);
}
