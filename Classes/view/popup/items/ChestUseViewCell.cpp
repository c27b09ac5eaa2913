/*
 * Draws one reward as a picture, a name and an amount. The type decides where the picture comes
 * from and whether it lies on a ground in the colour of its quality. Everything is set anew in
 * setData, because the table hands used rows out again.
 */
#include "view/popup/items/ChestUseViewCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/shapes/QualityGround.h"

ChestUseViewCell* ChestUseViewCell::create()
{
    return createWith<ChestUseViewCell>(&ChestUseViewCell::init);
}

bool ChestUseViewCell::init()
{
    CCBLoadFile("ChestUseViewCell", this, this);
    return true;
}

bool ChestUseViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_spr9Bg, m_sprChestBg, m_nodeChest, m_labCount, m_labDes);
}

void ChestUseViewCell::setData(int id, const std::string& name, int count, int type)
{
    const std::string key = std::to_string(id);
    const auto show = [this](const std::string& icon, CCLoadSpriteType pack, int quality)
    {
        constexpr int noQuality = -1;
        // Without an icon the place stays empty, while name and amount still show.
        if (icon.empty())
            return;
        Sprite* picture = CCLoadSprite::createSprite(icon, true, pack);
        if (quality != noQuality)
            addOnGround(m_nodeChest, quality, 40, picture);
        else
            m_nodeChest->addChild(CCCommonUtils::setSpriteMaxSize(picture, 40, true));
    };
    // Removes the picture of the reward that the row showed before.
    m_nodeChest->removeAllChildren();
    m_labDes->setString(name);
    if (type == RewardController::goods)
    {
        // Only goods and equipment have a quality; the other types pass -1 and get the bare
        // picture, also fitted to 40.
        show(CCCommonUtils::getIcon(key), CCLoadSpriteType::goods, toolOf(id).color);
    }
    else if (type == RewardController::equip)
    {
        show(CCCommonUtils::getIcon(key), CCLoadSpriteType::icon, rowOf(key)->getInt("color"));
        // Replaces the name that was passed in, so for equipment the caller's name has no effect.
        m_labDes->setString(localText(CCCommonUtils::getPropById(key, "name")));
    }
    else
    {
        show(RewardController::getInstance()->getPicByType(type, id), CCLoadSpriteType::icon, -1);
    }
    m_labCount->setString(" +" + CC_CMDITOA(count));
}
