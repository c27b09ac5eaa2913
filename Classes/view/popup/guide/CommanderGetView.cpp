/*
 * Shows a guide popup with one button, which moves the guide on, plays a sound and closes the
 * popup. init() has to load the layout before it touches the button or the effect node, because
 * loading fills both through the binding methods at the end. The guide gets the button from
 * getGuideNode() whatever name it asks for.
 */
#include "view/popup/guide/CommanderGetView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

CommanderGetView* CommanderGetView::create()
{
    return createWith<CommanderGetView>(&CommanderGetView::init);
}

bool CommanderGetView::init()
{
    PopupBaseView::init();
    setModelLayerOpacity(0);
    loadLayout(this, "Get_Commander");
    addParticles(m_effNode, "MallBag_", 3);
    CCCommonUtils::setButtonTitle(m_getBtn, localText("7100183"));
    // Lower numbers are asked first, as in cocos2d-x, so the button gets a touch before the popup
    // itself with its 1.
    m_getBtn->setTouchPriority(-100);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

Node* CommanderGetView::getGuideNode(const std::string& /*name*/)
{
    return m_getBtn;
}

void CommanderGetView::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GuideController::share()->next(0);
    SoundController::sharedSound()->playEffects("city_barrack");
    // Comes last, since the popup may be gone afterwards.
    closeSelf();
}

bool CommanderGetView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_getBtn, m_effNode);
}

ControlHandler CommanderGetView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetBtnClick", &CommanderGetView::onGetBtnClick);
}
