/*
 * Ties the nodes of a two-sided row layout to two equal structures, and switches one side between
 * its plain and its sale look. The layout has flat names for both sides, while the code that fills
 * a row works on one side at a time and needn't know which. The layout must be loaded before a
 * side is switched, since its nodes are used without a check.
 */
#include "view/popup/store/StoreMallRow.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

bool StoreMallRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Both sides have the same member names, so each layout name is paired by hand. The names
    // follow no single pattern: most end in 1 or 2, the particle holders in L or R, and
    // "m_hotNum1Text" has its number inside. A name that differs from the layout's leaves its
    // member unbound.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_desNode, m_desName, m_desLabel)
        .as("m_particleL", m_left.particle)
        .as("m_particleR", m_right.particle)
        .as("m_nameLabel1", m_left.nameLabel)
        .as("m_priceLabel1", m_left.priceLabel)
        .as("m_buyLabel1", m_left.buyLabel)
        .as("m_picNode1", m_left.picNode)
        .as("m_itemNode1", m_left.itemNode)
        .as("m_picBG1", m_left.picBG)
        .as("m_buyBtnSpr1", m_left.buyBtnSpr)
        .as("m_buyBtngraySpr1", m_left.buyBtngraySpr)
        .as("m_saleoutSpr1", m_left.saleoutSpr)
        .as("m_goldSpr1", m_left.goldSpr)
        .as("m_itemHotNode1", m_left.itemHotNode)
        .as("m_hotSpr1", m_left.hotSpr)
        .as("m_hotgraySpr1", m_left.hotgraySpr)
        .as("m_hotNumSpr1", m_left.hotNumSpr)
        .as("m_hotNumgraySpr1", m_left.hotNumgraySpr)
        .as("m_hotdesText1", m_left.hotdesText)
        .as("m_hotNum1Text", m_left.hotNumText)
        .as("m_hotLineSpr1", m_left.hotLineSpr)
        .as("m_hotpriceLabel1", m_left.hotpriceLabel)
        .as("m_nameLabel2", m_right.nameLabel)
        .as("m_priceLabel2", m_right.priceLabel)
        .as("m_buyLabel2", m_right.buyLabel)
        .as("m_picNode2", m_right.picNode)
        .as("m_itemNode2", m_right.itemNode)
        .as("m_picBG2", m_right.picBG)
        .as("m_buyBtnSpr2", m_right.buyBtnSpr)
        .as("m_buyBtngraySpr2", m_right.buyBtngraySpr)
        .as("m_saleoutSpr2", m_right.saleoutSpr)
        .as("m_goldSpr2", m_right.goldSpr)
        .as("m_itemHotNode2", m_right.itemHotNode)
        .as("m_hotSpr2", m_right.hotSpr)
        .as("m_hotgraySpr2", m_right.hotgraySpr)
        .as("m_hotNumSpr2", m_right.hotNumSpr)
        .as("m_hotNumgraySpr2", m_right.hotNumgraySpr)
        .as("m_hotdesText2", m_right.hotdesText)
        .as("m_hotNum2Text", m_right.hotNumText)
        .as("m_hotLineSpr2", m_right.hotLineSpr)
        .as("m_hotpriceLabel2", m_right.hotpriceLabel);
}

/** On sale, the usual price stands struck out above the one of the day. */
void StoreMallRow::setHot(Half& half, bool hot, int count)
{
    // The flag is passed on as it is, so a call with false also undoes an earlier sale look when a
    // side is filled anew.
    half.itemHotNode->setVisible(hot);
    half.hotpriceLabel->setVisible(hot);
    half.hotLineSpr->setVisible(hot);
    half.hotNumText->setString(CC_CMDITOA(count));
    half.hotdesText->setString(localText("101224"));
    // On sale the usual price moves to the height of the line that strikes it out. Otherwise it is
    // put back to 0, or it would keep the raised place from an earlier call.
    half.priceLabel->setPositionY(hot ? half.hotLineSpr->getPositionY() : 0);
}
