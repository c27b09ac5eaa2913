/*
 * Turns reward records into a list of gains and draws a gain as a picture with a green amount
 * below it. gainsOf has to run before the rewards are granted, since an item's amount may be
 * worked out from the count that the player holds at that moment. The cover goes into the same
 * scene as a dark layer beneath the gains.
 */
#include "view/popup/items/Gain.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/ActivityController.h"
#include "controller/RewardController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"

namespace
{
constexpr float iconSize = 130;

bool isContribution(int type)
{
    return type == RewardController::alliancePoint || type == RewardController::honor;
}

/** Servers tell what is added, or the new total. */
int addedItems(const ValueDict* item)
{
    if (item->has("rewardAdd"))
        return item->getInt("rewardAdd");
    const int held = toolOf(item->getInt("itemId")).getCNT();
    // A total becomes what it adds: with 12 held, a count of 15 gives 3. After the grant the
    // difference would be 0. countString is read only where count is missing.
    for (const char* total : {"count", "countString"})
        if (item->has(total))
            return item->getInt(total) - held;
    return 0;
}
} // namespace

std::vector<Gain> gainsOf(const ValueArray* rewards)
{
    std::vector<Gain> gains;
    for (const ValueDict* reward : recordsOf(rewards))
    {
        const int type = reward->getInt("type");
        if (isContribution(type))
        {
            // Here "value" is the amount itself, while for an item it is a record.
            gains.push_back({type, "", reward->getInt("value")});
            continue;
        }
        const ValueDict* item = reward->getDict("value");
        const int amount = item ? addedItems(item) : 0;
        // Ends the whole list instead of skipping one entry. A reward without an item record has
        // amount 0 and ends it too.
        if (amount <= 0)
            break;
        gains.push_back({type, item->getText("itemId"), amount});
    }
    return gains;
}

Node* createGain(const Gain& gain)
{
    Node* picture = Node::create();
    if (isContribution(gain.type))
    {
        Sprite* sprite = CCLoadSprite::createSprite(
            gain.type == RewardController::honor ? "Contribution_icon.png" : "Contribution_icon1.png");
        // Brings the width to 130, whatever the height; the lower bound of 1 prevents a division
        // by zero.
        sprite->setScale(iconSize / std::max(sprite->getContentSize().width, 1.0f));
        picture->addChild(sprite);
    }
    else
    {
        ActivityController::getInstance()->createGoodsIcon(picture, gain.itemId, iconSize);
    }
    return createGain(picture, gain.amount);
}

Node* createGain(Node* picture, int amount)
{
    Node* gain = Node::create();
    picture->setPosition(0, gainPictureY);
    gain->addChild(picture);
    CCLabelQJ* label = CCLabelQJ::create("+ " + std::to_string(amount), byScreen(24, 48));
    label->setColor({0, 255, 0});
    label->setAnchorPoint({0.5f, 0});
    label->setPosition(0, -34);
    if (isHD())
        label->setScale(0.5f);
    gain->addChild(label);
    return gain;
}

Node* addGainCover(Node* parent, uint8_t opacity)
{
    CCModelLayerColor* cover = CCModelLayerColor::create();
    cover->setColor({0, 0, 0});
    cover->setOpacity(opacity);
    cover->setContentSize(Director::shared()->getWinSize());
    cover->setAnchorPoint({0.5f, 0.5f});
    parent->addChild(cover, 100);
    return cover;
}
