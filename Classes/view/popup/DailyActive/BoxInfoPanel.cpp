/*
 * Builds the common part of a popup that lists a box's rewards, and closes it on a tap outside. A
 * subclass calls initPanel, fills m_rewards, reloads m_table and supplies onOkClick for the
 * button.
 */
#include "view/popup/DailyActive/BoxInfoPanel.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/DailyActive/BoxInfoCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

bool BoxInfoPanel::initPanel(float rowHeight)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "DailyActiveBoxInfoView", Director::shared()->getWinSize());
    // Moves the content up by half the extra height, cut to a whole number: 101 gives 50.
    if (!isHD())
        m_mainNode->moveBy(0, static_cast<float>(static_cast<int>(getExtendHeight()) / 2));
    // Must exist before the table, whose lambdas read it without a null check. They look at the
    // field each time, so a subclass may also put another array there.
    m_rewards = ValueArray::create();
    m_table = ListView::in(
        m_listNode, {480, rowHeight}, [this] { return m_rewards->count(); },
        [this](int i) { return m_table->cell<BoxInfoCell>(CCCommonUtils::castDict(m_rewards->get(i)), i); });
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool BoxInfoPanel::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_listNode, m_touchNode, m_congratureNode, m_particleNode1, m_particleNode2,
                 m_titleTTF, m_congratuTTF, m_okBtn);
}

ControlHandler BoxInfoPanel::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The handler is virtual, so the button ends up in the subclass's version.
    return bindHandlers<ControlHandler>(this, target, name).does("onOkClick", &BoxInfoPanel::onOkClick);
}

// Accepts every touch, so that its end is reported and can be judged there.
bool BoxInfoPanel::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// The limit is strict: with the default of 20, a movement of exactly 20 is a drag and leaves the
// panel open.
void BoxInfoPanel::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch) && movedDistance(touch) < m_dragDistance)
        closeSelf();
}
