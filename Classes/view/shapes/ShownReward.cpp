#include "view/shapes/ShownReward.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"

namespace
{
int firstOf(const ValueDict* values, std::initializer_list<const char*> keys)
{
    for (const char* key : keys)
    {
        if (values->has(key))
            return values->getInt(key);
    }
    return 0;
}

void addFitted(Node* holder, const std::string& frame, int size)
{
    Sprite* sprite = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), size, true);
    if (holder->getContentSize() != Size())
        sprite->setPosition(static_cast<float>(size) / 2, static_cast<float>(size) / 2);
    holder->addChild(sprite);
}
} // namespace

ShownReward ShownReward::read(RefObject* entry)
{
    const ValueDict* fields = CCCommonUtils::castDict(entry);
    const int type = firstOf(fields, {"type", "t"});
    const char* valueKey = fields->has("value") ? "value" : "v";
    if (const ValueDict* item = fields->getDict(valueKey))
        return {type, firstOf(item, {"id", "itemId"}), firstOf(item, {"num", "rewardAdd", "count"})};
    const int value = fields->getInt(valueKey);
    return {type, value, type == RewardController::goods ? 0 : value};
}

bool ShownReward::isItem() const
{
    return type == RewardController::goods;
}

std::string ShownReward::name() const
{
    return RewardController::getInstance()->getNameByType(type, id);
}

std::string ShownReward::picture() const
{
    return RewardController::getInstance()->getPicByType(type, id);
}

void addRewardIcon(Node* holder, const ShownReward& reward, const RewardLook& look)
{
    if (!holder)
        return;
    if (reward.isItem())
    {
        const auto side = static_cast<float>(look.size);
        CCCommonUtils::createGoodsIcon(reward.id, holder, {side, side});
        return;
    }
    if (look.quality != RewardLook::bare)
        addFitted(holder, CCCommonUtils::getToolBgByColor(look.quality), look.size);
    if (const std::string picture = reward.picture(); !picture.empty())
        addFitted(holder, picture, look.size);
}
