/*
 * Congratulates on a finished quest phase and leads to the panel of the building it was about.
 * initPanel of the base class does the common setup, and init adds the hints. A tap on the icon
 * finds the player's building of the target type, opens the panel that createPanelOf picks for it
 * and closes this view.
 */
#include "view/popup/quests/PhaseQuestCompleteView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/draw/Sprite.h"
#include "model/PhasedQuestInfo.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/research/ScienceView.h"

/** What the building is for; null when it has no panel of its own. */
static PopupBaseView* createPanelOf(int type, int buildKey)
{
    using enum FunBuildController::Type;
    constexpr int infantryResearch = 229991;
    switch (type)
    {
    case embassy:
        return AllianceHelpView::create();
    case academy:
        return ScienceView::create(buildKey, infantryResearch);
    case trapWorkshop:
    case barracks:
    case stable:
    case archeryRange:
    case siegeWorkshop:
        return ProductionSoldiersView_New::create(buildKey);
    case wishingWell:
        return SacrificePopUpView::create();
    default:
        return nullptr;
    }
}

PhaseQuestCompleteView* PhaseQuestCompleteView::create(PhasedQuestInfo* phase)
{
    return createWith<PhaseQuestCompleteView>(&PhaseQuestCompleteView::init, phase);
}

bool PhaseQuestCompleteView::init(PhasedQuestInfo* phase)
{
    // Without a phase this stops before phase->hint is read below.
    if (!initPanel(phase, "PhaseQuestCompleteView", {200, 201, 202, 203, 502}))
        return false;
    showState(PhasedQuestInfo::done);
    m_hintLabel1->setString(localText("7100139"));
    m_hintLabel2->setString(localText(phase->hint));
    return true;
}

bool PhaseQuestCompleteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPanel(target, name, node).MEMBERS(m_hintLabel1, m_hintLabel2);
}

ControlHandler PhaseQuestCompleteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The close handler is inherited and protected, so its address has to be taken through this
    // class; naming the base class wouldn't compile.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onIconBtnClick", &PhaseQuestCompleteView::onIconBtnClick)
        .does("onCloseBtnClick", &PhaseQuestCompleteView::onCloseBtnClick);
}

void PhaseQuestCompleteView::onIconBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Opening another panel may release this view, and closeSelf still needs it afterwards.
    const KeepAlive keepMe(this);
    // A key of 0 means that there is no such building; then, as for a type without a panel, the
    // view only closes.
    const int buildKey = FunBuildController::getInstance()->getMaxLvBuildByType(m_phase->targetType);
    if (PopupBaseView* panel = buildKey == 0 ? nullptr : createPanelOf(m_phase->targetType, buildKey))
        openPanel(panel);
    closeSelf();
}
