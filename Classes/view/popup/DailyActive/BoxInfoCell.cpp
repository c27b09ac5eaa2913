/*
 * Fills one row of a reward list with a name, an amount, an icon and a background coloured by
 * quality. ShownReward reads the raw record, so items and resources take the same path except
 * where the quality is chosen.
 */
#include "view/popup/DailyActive/BoxInfoCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/popup/DailyActive/Parchment.h"
#include "view/shapes/ShownReward.h"

BoxInfoCell* BoxInfoCell::create(ValueDict* reward, int index)
{
    return createWith<BoxInfoCell>(&BoxInfoCell::init, reward, index);
}

bool BoxInfoCell::init(ValueDict* reward, int index)
{
    loadLayout(this, "BoxInfoCell");
    // Needs the layout loaded first, because it writes straight into the bound nodes.
    setData(reward, index);
    return true;
}

bool BoxInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoTTF, m_numTTF, m_icon, m_colorBg, m_bgSprite);
}

void BoxInfoCell::setData(ValueDict* reward, int index)
{
    constexpr int qualityOfResources = 4;
    const ShownReward shown = ShownReward::read(reward);
    // Stripes the list: rows 0, 2 and 4 have the background, rows 1 and 3 don't. It is set either
    // way, so a cell given another index is right again.
    m_bgSprite->setVisible(index % 2 == 0);
    m_infoTTF->setString(shown.name());
    m_infoTTF->setColor(parchment);
    m_numTTF->setString("X" + CC_CMDITOA(shown.amount));
    m_numTTF->setColor(parchment);

    // Only items have an entry with a colour to look up; everything else gets the fixed quality.
    const int quality = shown.isItem() ? toolOf(shown.id).color : qualityOfResources;
    m_colorBg->setDisplayFrame(CCLoadSprite::loadResource(CCCommonUtils::getToolBgByColor(quality)));
    m_icon->setDisplayFrame(CCLoadSprite::loadResource(shown.picture()));
}
