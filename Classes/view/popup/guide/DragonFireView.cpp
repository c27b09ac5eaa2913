/*
 * Shows a guide popup whose button plays a timeline, moves the guide on and sets off a firework at
 * each of four nodes. init() asks for two sprite sheets, loads the layout, and only then fills the
 * text and the button that the layout has bound. A clean function left with the popup gives the
 * sheets back.
 */
#include "view/popup/guide/DragonFireView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

DragonFireView* DragonFireView::create()
{
    return createWith<DragonFireView>(&DragonFireView::init);
}

bool DragonFireView::init()
{
    PopupBaseView::init();
    setModelLayerOpacity(0);
    // Each sheet asked for here has its counterpart with false in the clean function below; an
    // index changed in one place has to change in the other.
    CCLoadSprite::doResourceByCommonIndex(8, true);
    CCLoadSprite::doResourceByGeneralIndex(1, true);
    // Captures nothing, so it does not depend on the popup's members still being there when it
    // runs.
    setCleanFunction(
        []
        {
            CCLoadSprite::doResourceByCommonIndex(8, false);
            CCLoadSprite::doResourceByGeneralIndex(1, false);
        });
    loadLayout(this, "GuideShow/GuideShowButton");
    m_contentText->setString(localText("7000003"));
    CCCommonUtils::setButtonTitle(m_costBtn, localText("7100174"));
    m_costBtn->setTouchPriority(-100);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

Node* DragonFireView::getGuideNode(const std::string& /*name*/)
{
    return m_costBtn;
}

/** It may be pressed again; whoever opened the popup closes it. */
void DragonFireView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    playTimeline("king");
    GuideController::share()->next(0);
    // Built at each press, because the nodes are known only once the layout is bound. Each node
    // gets a list with one full name, so m_yanhua3 shows "yanhuo_3" and no other.
    const std::pair<const char*, Node*> fireworks[] = {
        {"yanhuo_1", m_yanhua1}, {"yanhuo_2", m_yanhua2}, {"yanhuo_3", m_yanhua3}, {"yanhuo_4", m_yanhua4}};
    for (const auto& [name, place] : fireworks)
        addParticles(place, {name});
}

bool DragonFireView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_costBtn, m_contentText, m_yanhua1, m_yanhua2, m_yanhua3, m_yanhua4);
}

ControlHandler DragonFireView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &DragonFireView::onClickCostBtn);
}
