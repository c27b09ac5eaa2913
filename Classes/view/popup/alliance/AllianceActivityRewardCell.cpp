/*
 * Builds reward rows with larger, recoloured labels on top of the base cell, and stacks a list of
 * them on a page over one shared ground. addList creates the rows itself and hands back the next
 * free height, so that callers can chain blocks downward.
 */
#include "view/popup/alliance/AllianceActivityRewardCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"

AllianceActivityRewardCell* AllianceActivityRewardCell::create(ValueDict* reward)
{
    return createWith<AllianceActivityRewardCell>(&AllianceActivityRewardCell::init, reward);
}

bool AllianceActivityRewardCell::init(ValueDict* reward)
{
    constexpr float farther = 60;
    // Goes first, as the lines below restyle the labels and shift the number from where the base
    // left it.
    ActivityRankRewardCell::init(reward);
    const float fontSize = byScreen(20, 40); // there the labels are scaled by half
    for (CCLabelQJ* label : {m_nameTxt.getObject(), m_numTxt.getObject()})
    {
        if (!label)
            continue;
        label->setFontSize(fontSize);
        label->setColor({255, 198, 66});
    }
    m_numTxt->moveBy(farther, 0);
    return true;
}

int AllianceActivityRewardCell::addList(Node* page, const ValueArray* rewards, int y, const char* ground,
                                        int heightOfEach)
{
    constexpr float width = 543;
    constexpr int rowHeight = 83;
    if (!rewards || rewards->count() == 0)
        return y;
    // One ground serves the whole list. From y = 60 with 2 rewards at 88 each, its top is at 140
    // and it is 176 high; the rows sit at 60 and -23, and the result is -106 + 30 = -76.
    NineSprite* back = CCLoadSprite::createScale9Sprite(ground);
    back->setAnchorPoint({0, 1});
    back->setContentSize({width, static_cast<float>(rewards->count() * heightOfEach)});
    back->setPosition(0, static_cast<float>(y + 80));
    page->addChild(back);
    for (ValueDict* reward : recordsOf(rewards))
    {
        AllianceActivityRewardCell* row = create(reward);
        row->setPosition(10, static_cast<float>(y));
        page->addChild(row);
        y -= rowHeight;
    }
    return y + 30;
}
