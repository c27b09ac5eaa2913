/*
 * Closes a popup when a touch ends outside its panel; the derived class also wants the touch to
 * begin there.
 */
#include "view/shapes/TapBeside.h"

#include "Ext/GUI/TouchInside.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/OnStage.h"

void TapBeside::closeBeside(PopupBaseView* popup, Node* panel, int priority)
{
    m_popup = popup;
    m_panel = panel;
    touchesOnStage(popup, this, priority, Swallow::no);
}

void TapBeside::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Until closeBeside has set the popup, a touch does nothing.
    if (m_popup && !isTouchInside(m_panel, touch))
        m_popup->closeSelf();
}

bool TapBegunBeside::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !isTouchInside(m_panel, touch);
}
