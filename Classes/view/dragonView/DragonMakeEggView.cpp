#include "view/dragonView/DragonMakeEggView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"

DragonMakeEggView* DragonMakeEggView::create()
{
    return createWith<DragonMakeEggView>(&DragonMakeEggView::init);
}

bool DragonMakeEggView::init()
{
    PopupBaseView::init();
    loadLayout(this, "DragonMakeEggView");
    setTitleName(localText("119008"));
    return true;
}

bool DragonMakeEggView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_buildBG, m_OKBtn);
}

ControlHandler DragonMakeEggView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOKClick", &DragonMakeEggView::onOKClick);
}

void DragonMakeEggView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO(" OOOOOOOOOO ok");
}
