/*
 * Compares two neighbouring VIP levels, one line per effect, with the lower level on the left and
 * the higher on the right. VipDetailCell reads both values of an effect, skips it if the higher
 * level lacks it, and stacks the lines, taking its own height from their number. VipEffectCell
 * then marks what changes: equal values lose the add flag, and an effect that is new at the higher
 * level is dimmed on the left.
 */
#include "view/popup/offers/VipDetailCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/draw/Sprite.h"
#include "view/popup/offers/VipEffect.h"
#include "view/popup/offers/VipUtil.h"

#include <algorithm>

VipDetailCell* VipDetailCell::create(int levelIndex)
{
    return createWith<VipDetailCell>(&VipDetailCell::init, levelIndex);
}

bool VipDetailCell::init(int levelIndex)
{
    const std::string left = std::to_string(VipConstants::VIP_DATA_ID_OFFSET + levelIndex);
    // Index 0 compares the record at the offset with the one after it.
    const std::string right = std::to_string(VipConstants::VIP_DATA_ID_OFFSET + levelIndex + 1);
    const Size row = byScreen(Size(614, 135), Size(1470, 276));
    Node* rows = Node::create();
    addChild(rows);
    int count = 0;
    for (const VipEffect& effect : vipEffects)
    {
        const int next = VipUtil::getVipItemValueByKey(right, effect.key);
        if (next < 1)
            continue;
        VipEffectCell* cell =
            VipEffectCell::create(effect, VipUtil::getVipItemValueByKey(left, effect.key), next);
        // Lines go down from the rows node, which is lifted by the total height at the end: 3
        // lines of 135 put it at 405. The cell's layout has to be as high as row, since the steps
        // use the one and the total the other.
        cell->setPositionY(-cell->getContentSize().height * static_cast<float>(count));
        rows->addChild(cell);
        ++count;
    }
    const float height = row.height * static_cast<float>(count);
    rows->setPositionY(height);
    setContentSize({row.width, height});
    return true;
}

VipEffectCell* VipEffectCell::create(const VipEffect& effect, int leftValue, int rightValue)
{
    return createWith<VipEffectCell>(&VipEffectCell::init, effect, leftValue, rightValue);
}

bool VipEffectCell::init(const VipEffect& effect, int leftValue, int rightValue)
{
    constexpr float iconWidth = 94;
    loadLayout(this, "VipEffectCell");
    m_leftText->setString(effect.name());
    m_rightText->setString(effect.name());
    m_leftValueText->setString(effect.valueText(leftValue));
    m_rightValueText->setString(effect.valueText(rightValue));
    if (leftValue == rightValue)
        m_rightAddFlag->setVisible(false);

    const bool isNew = leftValue == 0;
    for (const Bound<Node>& place : {m_leftPicNode, m_rightPicNode})
    {
        Sprite* icon = CCLoadSprite::createSprite(effect.icon);
        // Wide icons shrink to 94 and small ones keep their size: a width of 188 gives 0.5, one of
        // 47 gives 1. Stamina has a fixed scale.
        icon->setScale(effect.unit == VipEffect::stamina
                           ? 0.8f
                           : std::min(iconWidth / icon->getContentSize().width, 1.f));
        if (isNew && place == m_leftPicNode)
            icon->setColor({130, 130, 130});
        place->addChild(icon);
    }
    if (isNew)
    {
        m_leftText->setColor({99, 81, 58});
        m_leftValueText->setColor({245, 3, 3});
    }
    return true;
}

bool VipEffectCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_leftText, m_rightText, m_leftValueText, m_rightValueText, m_leftPicNode, m_rightPicNode,
                 m_rightAddFlag);
}
