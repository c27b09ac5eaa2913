/*
 * Shows a title, a message and an OK button, and stretches the ground around them. init fills the
 * texts, measures, and then moves the parts to fit the new height.
 */
#include "view/popup/dialogs/TipsVipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"

#include <cmath>

TipsVipView* TipsVipView::create(const std::string& title, const std::string& message)
{
    return createWith<TipsVipView>(&TipsVipView::init, title, message);
}

bool TipsVipView::init(const std::string& title, const std::string& message)
{
    if (!load("TipsVIPView"))
        return false;
    CCCommonUtils::setButtonTitle(m_btnOk, localText("confirm"));
    m_msgLabel->setString(message);
    m_msgLabelTitle->setString(title);

    const float button = m_btnOk->getContentSize().height * m_btnOk->getScaleY();
    const int ground =
        static_cast<int>(std::trunc(m_msgLabel->getShownSize().height) + button) + byScreen(160, 240);
    // Read before setGroundHeight, which overwrites the old height that the growth is counted
    // from.
    const int growth = static_cast<int>(static_cast<float>(ground) - m_buildBG->getContentSize().height);
    // Keeps the button a fixed margin above the lower edge: with a ground of 320, a button of 60
    // and a margin of 30 its middle is at 30 + 30 - 160 = -100, and its lower edge at -130.
    m_btnOk->setPositionY(button / 2 + static_cast<float>(byScreen(30, 60) - ground / 2));
    setGroundHeight(ground);
    // The ground grows to both sides of its middle, so its upper edge rises by half the growth and
    // the title with it.
    m_upNode->moveBy(0, static_cast<float>(growth / 2));
    m_msgLabel->setPositionY(m_upNode->getPositionY());
    return true;
}

bool TipsVipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return TipBase::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_btnOk, m_msgLabelTitle, m_upNode);
}

ControlHandler TipsVipView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCloseBtn", &TipsVipView::onClickCloseBtn);
}
