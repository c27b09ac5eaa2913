/*
 * Loads a derived popup's layout at window size and reports touches that end outside
 * `m_touchNode`, which the derived class has to bind while the layout loads.
 */
#include "view/popup/friends/InvitationDialog.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/director/Director.h"
#include "view/shapes/OnStage.h"

bool InvitationDialog::load(const char* layout)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, layout, Director::shared()->getWinSize());
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void InvitationDialog::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch))
        onTouchedBeside();
}
