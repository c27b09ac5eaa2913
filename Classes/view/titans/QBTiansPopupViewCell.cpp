/*
 * Draws one row of the titan's helpers and answers taps on it. The row number travels as the
 * node's tag: init and setData only store it, and onEnter reads it to choose picture and text. The
 * touch methods read the same tag to choose between a hint and the invitation panel.
 */
#include "view/titans/QBTiansPopupViewCell.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansPopupView.h"

QBTiansPopupViewCell* QBTiansPopupViewCell::create(int row)
{
    return createWith<QBTiansPopupViewCell>(&QBTiansPopupViewCell::init, row);
}

bool QBTiansPopupViewCell::init(int row)
{
    useSheets(this, {11, 513, 7});
    loadLayout(this, "titans/QBTitanViewCell");
    touchesOnStage(this, 1, Swallow::no);
    setData(row);
    return true;
}

bool QBTiansPopupViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_pNodeTouch, m_pLblAttack, m_pSprLvBg);
}

void QBTiansPopupViewCell::onEnter()
{
    TableViewCell::onEnter();
    loadSheets({7});
    m_pSprLvBg->setVisible(getTag() >= firstFriend);
    m_pLblAttack->setString("");
    // Looked up at each entry. A row beyond the present friends matches no branch below, so it has
    // no text and keeps the picture it had.
    const auto& friends = QBTitansModel::shared()->getFriends();
    // Negative for the two fixed rows; row 2 is friend 0.
    const int index = getTag() - firstFriend;
    const auto show = [this](const std::string& picture, bool inOwnSize)
    {
        // The cell can enter the stage more than once, and pictures would pile up.
        m_iconNode->removeAllChildren();
        addTitansPicture(m_iconNode, picture, inOwnSize);
    };
    if (getTag() == autoKill)
    {
        const bool isReady = QBTitansModel::shared()->getIsAutoKill();
        show(isReady ? "titans_fd_auto.png" : "titans_fd.png", true);
    }
    else if (getTag() == invite)
    {
        show("com07_jiahao.png", false);
    }
    else if (index >= 0 && index < std::ssize(friends))
    {
        show(friends[index].pic, false);
        m_pLblAttack->setString(CC_ITOA(friends[index].getAttack()));
    }
}

bool QBTiansPopupViewCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second test turns down a touch on a part of the row that the list clips away.
    return isTouchInside(m_pNodeTouch, touch) && isTouchUnclipped(this, touch);
}

void QBTiansPopupViewCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved on, as in scrolling, is no tap.
    if (!isTap(touch, 10))
        return;
    // A friend's row matches neither case, so a tap on it does nothing.
    if (getTag() == autoKill)
        hint(QBTitansModel::shared()->getIsAutoKill() ? "10017002" : "10017001");
    else if (getTag() == invite)
        openPanel(InviteForGiftView::create());
}
