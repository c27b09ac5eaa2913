#include "view/popup/friends/InvitationDialog.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/director/Director.h"
#include "view/shapes/OnStage.h"

bool InvitationDialog::load(const char* layout)
{
    if (!PopupBaseView::init())
        return false;
    setIsHDPanel(true);
    CCBLoadFile(layout, this, this);
    setContentSize(Director::shared()->getWinSize());
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void InvitationDialog::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch))
        onTouchedBeside();
}
