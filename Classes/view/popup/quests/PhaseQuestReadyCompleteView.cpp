/*
 * Shows a quest phase that is still waiting or has been reached, and takes the player to its
 * building. initPanel does the common setup, then init picks the texts by the phase's state. The
 * button either moves the shown city to the target or, without a city, goes there first.
 */
#include "view/popup/quests/PhaseQuestReadyCompleteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/PhasedQuestInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"

PhaseQuestReadyCompleteView* PhaseQuestReadyCompleteView::create(PhasedQuestInfo* phase)
{
    return createWith<PhaseQuestReadyCompleteView>(&PhaseQuestReadyCompleteView::init, phase);
}

bool PhaseQuestReadyCompleteView::init(PhasedQuestInfo* phase)
{
    if (!initPanel(phase, "PhaseQuestReadyCompleteView", {101, 200, 201, 202, 203, 502}))
        return false;
    // In other states the panel still opens, but keeps the texts and the button as the layout has
    // them.
    if (phase->state == PhasedQuestInfo::waiting || phase->state == PhasedQuestInfo::reached)
    {
        showState(phase->state);
        // There is only somewhere to go once the phase has been reached; while it waits, the
        // button is hidden.
        m_gotoBtn->setVisible(phase->state == PhasedQuestInfo::reached);
        CCCommonUtils::setButtonTitle(m_gotoBtn, localText("108531"));
    }
    return true;
}

bool PhaseQuestReadyCompleteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPanel(target, name, node).MEMBERS(m_gotoBtn);
}

ControlHandler PhaseQuestReadyCompleteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGotoBtn", &PhaseQuestReadyCompleteView::onGotoBtn)
        .does("onCloseBtnClick", &PhaseQuestReadyCompleteView::onCloseBtnClick);
}

void PhaseQuestReadyCompleteView::onGotoBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    ImperialScene* city = shownCity();
    if (!city)
        return goInCity(m_phase->targetType);
    city->onMoveToBuildAndPlay(city->findCanBuildTile(m_phase->targetPos), false, 0, 0);
    city->setEndMoveSavePos(true);
    closeSelf();
}
