/*
 * Shows a friend's name with a check mark that can be switched on and off. The choice lives in the
 * FBFriendInfo: init reads it for the button and the mark, and each accepted press writes it back,
 * so a row made later for the same friend starts with the last choice.
 */
#include "view/popup/events/DailyFriendCell.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/FBFriendInfo.h"
#include "view/shapes/Sheets.h"

DailyFriendCell* DailyFriendCell::create(FBFriendInfo* friendInfo, Node* touchArea)
{
    return createWith<DailyFriendCell>(&DailyFriendCell::init, friendInfo, touchArea);
}

bool DailyFriendCell::init(FBFriendInfo* friendInfo, Node* touchArea)
{
    m_friendInfo = friendInfo;
    m_touchArea = touchArea;
    loadSheets({11});
    loadLayout(this, "DailyFriendCell");
    m_nameTxt->setString(friendInfo->name);
    m_selectBtn->setSelected(friendInfo->selected);
    m_selectSpr->setVisible(m_selectBtn->isSelected());
    return true;
}

bool DailyFriendCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_selectBtn, m_selectSpr);
}

ControlHandler DailyFriendCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSelectClick", &DailyFriendCell::onSelectClick);
}

void DailyFriendCell::onSelectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Without a visible area the press changes nothing, neither the row nor the friend.
    if (!m_touchArea || !m_touchArea->isVisible())
        return;
    // The button's state is turned first, and then the mark and the friend's entry follow it, so
    // that the three agree.
    m_selectBtn->setSelected(!m_selectBtn->isSelected());
    m_selectSpr->setVisible(m_selectBtn->isSelected());
    m_friendInfo->selected = m_selectSpr->isVisible();
}
