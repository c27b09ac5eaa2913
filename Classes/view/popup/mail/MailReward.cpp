/*
 * Reads a mail's rewards out of its reward text and draws each as a framed icon. attachedTo()
 * makes the records, whose type and id then lead name() and addIcon() to the text and the
 * pictures. Goods get their picture from createGoodsIcon(); the rest go through qualityOf() for a
 * coloured ground and createIcon() for the picture.
 */
#include "view/popup/mail/MailReward.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/EquipmentController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/MailInfo.h"

namespace
{
constexpr int noQuality = -1;

// Generals have their colour in the tool table, equipment in its own kinds. Other types, and a
// general missing from the table, get noQuality, for which addIcon() leaves out the ground.
int qualityOf(const MailReward& reward)
{
    const auto& items = ToolController::getInstance()->m_toolInfos;
    if (reward.type == RewardController::equip)
        return EquipmentController::getInstance()->getKind(reward.id).color;
    const auto item = items.find(reward.id);
    return reward.type == RewardController::general && item != items.end() ? item->second.color : noQuality;
}

void fade(Sprite* picture)
{
    if (!picture)
        return;
    picture->setColor(takenRewardColor);
    picture->setOpacity(takenRewardOpacity);
}

Sprite* createIcon(const MailReward& reward)
{
    const bool hasId = reward.type == RewardController::general || reward.type == RewardController::equip;
    const std::string frame = hasId ? CCCommonUtils::getIcon(std::to_string(reward.id))
                                    : RewardController::getInstance()->getPicByType(reward.type, reward.id);
    const bool isMissing = frame.empty() || frame == ".png";
    Sprite* icon =
        CCLoadSprite::createSprite(isMissing ? "no_iconFlag.png" : frame, true, CCLoadSpriteType::equipment);
    const bool isResource =
        !hasId && reward.type != RewardController::honor && reward.type != RewardController::alliancePoint;
    // Fitted by width alone: a resource picture 160 wide gets 80 / 160 = 0.5. The larger 94 still
    // stays inside the frame of 98.
    icon->setScale((isResource ? 80 : 94) / icon->getContentSize().width);
    return icon;
}
} // namespace

std::vector<MailReward> MailReward::attachedTo(const MailInfo* mail)
{
    std::vector<MailReward> all;
    for (const std::string& entry : CCCommonUtils::splitString(mail->rewardId, "|"))
    {
        // Added before the fields are checked, so an entry with fewer than three keeps its place
        // in the list, with type, id and count 0.
        MailReward& reward = all.emplace_back();
        if (const auto fields = CCCommonUtils::splitString(entry, ","); fields.size() >= 3)
            reward = {RewardController::getInstance()->getTypeByName(fields[0]), wholeOf(fields[1]),
                      wholeOf(fields[2])};
    }
    return all;
}

std::string MailReward::name() const
{
    const bool hasId = type == RewardController::general || type == RewardController::equip;
    return hasId ? CCCommonUtils::getNameById(std::to_string(id))
                 : RewardController::getInstance()->getNameByType(type, id);
}

void MailReward::addIcon(Node* row, const Point& place, bool isTaken) const
{
    constexpr int pictureTag = 99;
    const bool isItem = type == RewardController::goods;
    Sprite* frame = CCLoadSprite::createSprite("icon_kuang.png");
    frame->setScale(98 / frame->getContentSize().width);
    frame->setPosition(isItem ? Point() : place);
    row->addChild(frame);
    if (isItem)
    {
        CCCommonUtils::createGoodsIcon(id, row, {90, 90});
        // Without a child of that tag, or if it is no Sprite, the cast gives null and fade() does
        // nothing.
        if (isTaken)
            fade(dynamic_cast<Sprite*>(row->getChildByTag(pictureTag)));
        return;
    }
    // Equipment whose kind has id 0 is left with an empty frame.
    if (type == RewardController::equip && EquipmentController::getInstance()->getKind(id).id == 0)
        return;
    if (const int quality = qualityOf(*this); quality != noQuality)
    {
        Sprite* ground = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(quality));
        CCCommonUtils::setSpriteMaxSize(ground, 85);
        ground->setPosition(place);
        row->addChild(ground);
    }
    Sprite* icon = createIcon(*this);
    icon->setPosition(place);
    if (isTaken)
        fade(icon);
    // The frame and the ground have order 0, so 1 keeps the icon above both.
    row->addChild(icon, 1);
}
