/*
 * Draws a list of rewards as a grid of pictures and labels below a holder's origin. For each
 * entry, fill reads a ShownReward, works out column and row, and adds frame, picture, name and
 * amount in this order, so that the picture lies on the frame. The helpers choose the picture by
 * the kind of reward and fit it to its size. The grid's own measures are only read, so one
 * RewardGrid can fill several holders.
 */
#include "view/shapes/RewardGrid.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/RewardController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ToolInfo.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>

namespace
{
constexpr int pictureSize = 96;
constexpr int itemSize = 88;
constexpr int plainGroundSize = 80;
// Handed to getPicByType in place of the reward's id when experience is to be shown as a potion.
constexpr int potion = -1;

void addFitted(Node* holder, Sprite* sprite, int size, const Point& place)
{
    CCCommonUtils::setSpriteMaxSize(sprite, size);
    sprite->setPosition(place);
    holder->addChild(sprite);
}

void addFitted(Node* holder, const std::string& frame, int size, const Point& place)
{
    addFitted(holder, CCLoadSprite::createSprite(frame), size, place);
}

void addPlainItem(Node* holder, const ShownReward& reward, const Point& place)
{
    // An item that is not found, or whose colour is negative, gets no ground, but its picture is
    // still added.
    if (const ToolInfo* item = findTool(reward.id); item && item->color >= 0)
        addFitted(holder, CCCommonUtils::getToolBgByColor(item->color), plainGroundSize, place);
    addFitted(holder, CCLoadSprite::createSprite(reward.picture(), true, CCLoadSpriteType::goods),
              pictureSize, place);
}

void addPicture(Node* holder, const ShownReward& reward, const RewardGrid& look, const Point& place)
{
    if (reward.isItem() && !look.hasItemBadge)
        return addPlainItem(holder, reward, place);
    if (reward.isItem())
    {
        // createGoodsIcon is given a node to fill and no position, so a node of its own carries
        // the place.
        Node* icon = Node::create();
        icon->setPosition(place);
        holder->addChild(icon);
        CCCommonUtils::createGoodsIcon(reward.id, icon, Size(itemSize, itemSize));
        return;
    }
    // Added before the picture, so that it lies beneath it.
    if (reward.type == RewardController::soldiers && look.captivesQuality != RewardGrid::noGround)
        addFitted(holder, CCCommonUtils::getToolBgByColor(look.captivesQuality), itemSize, place);
    const bool isPotion = reward.type == RewardController::experience && look.hasPotion;
    addFitted(holder,
              RewardController::getInstance()->getPicByType(reward.type, isPotion ? potion : reward.id),
              pictureSize, place);
}

/** Made narrower where it is wider than that. */
void addLabel(Node* holder, const std::string& text, int fontSize, const Color3B& color, const Point& place,
              float widest)
{
    // Where this is 2, a font of 21 is made at 42 and scaled by 0.5: the same size with finer
    // letters.
    const int sharpness = byScreen(1, 2);
    CCLabelQJ* label = CCLabelQJ::create(text, static_cast<float>(fontSize * sharpness));
    const float scale = 1.0f / static_cast<float>(sharpness);
    label->setScale(scale);
    const float width = label->getShownSize().width;
    // The width is measured with the scale applied, so the scale is part of the result: at 0.5, a
    // shown width of 200 and a limit of 134 give 0.5 * 134 / 200 = 0.335. The height stays.
    if (width > widest)
        label->setScaleX(scale * widest / width);
    label->setColor(color);
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition(place);
    holder->addChild(label);
}
} // namespace

int RewardGrid::rowsOf(int rewards)
{
    // Four rewards give 3 / 4 + 1 = 1 row and five give 2; the lower bound of 0 lets an empty list
    // have one row, too.
    return std::max(rewards - 1, 0) / columns + 1;
}

float RewardGrid::usualStep()
{
    return byScreen(140, 160);
}

float RewardGrid::firstX(int rewards) const
{
    // Centres the first row: with a step of 140, three rewards start at -70 * 2 = -140 and end at
    // 140. More than four count as four, so a shorter last row begins at the left column and is
    // not centred.
    return step / -2 * static_cast<float>(std::clamp(rewards, 1, columns) - 1);
}

int RewardGrid::fill(Node* holder, const ValueArray* rewards) const
{
    // Comes before the list is looked at, so a null or empty one leaves the holder empty.
    holder->removeAllChildren();
    const int count = rewards ? rewards->count() : 0;
    for (int i = 0; i < count; ++i)
    {
        if (!dynamic_cast<ValueDict*>(rewards->get(i)))
            return 1;
        const ShownReward reward = ShownReward::read(rewards->get(i));
        // Reward 5, counted from 0, lies in column 5 % 4 = 1 and row 5 / 4 = 1, which is 160
        // further down.
        const float x = firstX(count) + step * static_cast<float>(i % columns);
        const auto down = static_cast<float>(rowHeight * (i / columns));
        addFitted(holder, "icon_kuang.png", frameSize, {x, iconY - down});
        addPicture(holder, reward, *this, {x, iconY - down});
        const Color3B color = reward.type == RewardController::soldiers ? captivesColor : nameColor;
        // The 6 keep neighbouring texts apart: a step of 140 leaves 134 for each.
        addLabel(holder, reward.name(), fontSize, color, {x, nameY - down}, step - 6);
        addLabel(holder, "+" + CC_CMDITOA(reward.amount), fontSize, amountColor, {x, amountY - down},
                 step - 6);
    }
    return rowsOf(count);
}
