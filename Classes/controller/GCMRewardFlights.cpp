/*
 * Builds small nodes of an icon and a green gain, puts them on the popup layer and lets them move
 * over the screen. Resource pairs start in a column below the middle and rise, while items pop out
 * of the middle into a grid, wait and drop off the lower edge. Both kinds of flight end in
 * aniComplete, which takes the node away. Nothing here changes what the player owns; the amounts
 * come from the lists passed in and, for items, from gainOf.
 */
#include "controller/GCMRewardController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/RewardController.h"
#include "controller/RewardKinds.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"

// Rewards that fly over the screen.

namespace
{
constexpr int iconSize = 80;
constexpr int itemsInRow = 4;

/** On a pad all is twice as large. */
int zoom()
{
    return byScreen(1, 2);
}

Node* stage()
{
    return SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
}

CCLabelQJ* createGain(const std::string& text, const Point& anchor)
{
    CCLabelQJ* label = CCLabelQJ::create(text);
    label->setColor({0, 255, 0});
    label->setAnchorPoint(anchor);
    if (isHD())
    {
        // Size 40 at half scale takes the room of size 20, but with finer glyphs.
        label->setFontSize(40);
        label->setScale(0.5f);
    }
    return label;
}

std::string gainText(const std::string& name, int value)
{
    // The value beside "general" or "equip" is an id and no amount, so a general shows no number
    // and a piece of equipment counts as one. "wood" with 150 gives " + 150".
    if (name == "general")
        return "";
    return " + " + std::to_string(name == "equip" ? 1 : value);
}

Node* createPair(const std::string& picture, const std::string& text)
{
    Node* node = Node::create();
    Sprite* icon = CCLoadSprite::createSprite(picture);
    // Each axis is scaled by itself, so the icon fills the square whatever its shape: 160 by 40
    // gets the factors 0.5 and 2.
    icon->setScaleX(iconSize / icon->getContentSize().width);
    icon->setScaleY(iconSize / icon->getContentSize().height);
    node->addChild(icon);
    CCLabelQJ* label = createGain(text, {0, 0.5f});
    label->setPositionX(iconSize / 2 + 20);
    node->addChild(label);
    return node;
}

Node* createItem(const std::string& itemId, int gain)
{
    Node* node = Node::create();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(itemId), true, CCLoadSpriteType::goods);
    // Icon and gain are both anchored at their lower edge, so the number lies over the foot of the
    // icon.
    icon->setAnchorPoint({0.5f, 0});
    CCCommonUtils::setSpriteMaxSize(icon, iconSize);
    node->addChild(icon);
    node->addChild(createGain("+ " + std::to_string(gain), {0.5f, 0}));
    return node;
}

/** From the middle of the screen, in cells. Full rows stand above the middle, the first one highest. */
Point cellOf(int index, int count)
{
    // Whole division gives the row. With 10 items, index 5 has row 2 - 1 = 1 and stands at -0.5
    // across; indexes 8 and 9 are left for row 0, at -0.5 and 0.5.
    const int row = count / itemsInRow - index / itemsInRow;
    if (row >= 1)
        return Point(index % itemsInRow - 1.5f, row);
    switch (count % itemsInRow)
    {
    case 2:
        return Point(index % 2 - 0.5f, 0);
    case 3:
        return Point(index % 3 - 2, 0);
    default:
        return {};
    }
}

// The same easing wraps both actions, and both last half a second, so size and place arrive
// together.
template <class Easing>
FiniteTimeAction* growAndMove(float scale, const Point& place)
{
    return Spawn::create(Easing::create(ScaleTo::create(0.5f, scale)),
                         Easing::create(MoveTo::create(0.5f, place)));
}
} // namespace

std::string GCMRewardController::getPicByType(const std::string& type, int value)
{
    const RewardKind* kind = RewardKind::findByEventName(type);
    // A name without a kind gives an empty picture name. For equipment the value is the piece's
    // id, from which its icon is found.
    if (!kind)
        return "";
    if (kind->type == RewardController::equip)
        return CCCommonUtils::getIcon(std::to_string(value));
    return RewardController::getInstance()->getPicByType(kind->type, value);
}

void GCMRewardController::flyReward(ValueArray* shown)
{
    if (!shown || shown->count() == 0 || !stage())
        return;
    const Size window = Director::shared()->getWinSize();
    // The index stands on the amounts, each with its name just before it; a last name without an
    // amount is passed over.
    for (int i = 1; i < shown->count(); i += 2)
    {
        const std::string name = shown->getText(i - 1);
        const int value = shown->getInt(i);
        Node* node = createPair(getPicByType(name, value), gainText(name, value));
        // As the index grows by 2, the pairs stand 60 apart: 30 below the middle, then 90, then
        // 150, and twice that on a pad.
        const Point start(window.width / 2, window.height / 2 - 30 * zoom() * i);
        node->setPosition(start);
        node->setScale(zoom());
        stage()->addChild(node);

        const Point end(static_cast<int>(start.x), static_cast<int>(start.y + 150 * zoom()));
        node->runAction(Sequence::create(
            MoveTo::create(1, end), ObjectCallback::create(this, &GCMRewardController::aniComplete, node)));
    }
}

void GCMRewardController::flyToolReward(ValueArray* items)
{
    if (!items || items->count() == 0 || !stage())
        return;
    const Size window = Director::shared()->getWinSize();
    const Point middle(static_cast<int>(window.width / 2), static_cast<int>(window.height / 2));
    const float cellSize = 90 * zoom();
    const std::vector<ValueDict*> goods = recordsOf(items);
    const int count = static_cast<int>(goods.size());
    for (int i = 0; i < count; ++i)
    {
        Node* node = createItem(goods[i]->getText("itemId"), gainOf(goods[i]));
        node->setScale(0);
        node->setPosition(middle);
        stage()->addChild(node);
        // Half a second out to the cell, one second of rest, then half a second of shrinking on
        // the way to a point below the lower edge. The node is removed last, as it would otherwise
        // stay on the layer at scale 0.
        node->runAction(
            Sequence::create(growAndMove<EaseBackOut>(zoom(), middle + cellOf(i, count) * cellSize),
                             DelayTime::create(1), growAndMove<EaseBackIn>(0, Point(middle.x, -iconSize)),
                             ObjectCallback::create(this, &GCMRewardController::aniComplete, node)));
    }

    // Plain values among the items are names and amounts; kept in their order, they form the pairs
    // that flyReward expects. An empty list ends there at once.
    ValueArray* pairs = ValueArray::create();
    for (RefObject* element : *items)
        if (element && element->asScalar())
            pairs->add(element);
    flyReward(pairs);
}

void GCMRewardController::aniComplete(RefObject* node)
{
    // The node may have left its layer by other means, so it is removed only while it has a
    // parent.
    if (auto* flown = dynamic_cast<Node*>(node); flown && flown->getParent())
        flown->removeFromParent();
}
