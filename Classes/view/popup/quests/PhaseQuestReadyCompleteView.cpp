#include "view/popup/quests/PhaseQuestReadyCompleteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/PhasedQuestInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/shapes/Sheets.h"

PhaseQuestReadyCompleteView* PhaseQuestReadyCompleteView::create(PhasedQuestInfo* phase)
{
    return createWith<PhaseQuestReadyCompleteView>(&PhaseQuestReadyCompleteView::init, phase);
}

bool PhaseQuestReadyCompleteView::init(PhasedQuestInfo* phase)
{
    if (!phase || !PopupBaseView::init())
        return false;
    m_phase = phase;
    setIsHDPanel(true);
    setModelLayerOpacity(180);
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {101, 200, 201, 202, 203, 502});
    CCBLoadFile("PhaseQuestReadyCompleteView", this, this);
    m_picSpr->setDisplayFrame(CCLoadSprite::loadResource(phase->pic));
    CCCommonUtils::setSpriteMaxSize(m_picSpr, 350);
    if (phase->state == PhasedQuestInfo::waiting || phase->state == PhasedQuestInfo::reached)
    {
        m_titleLabel->setString(localText(phase->titles[phase->state]));
        m_descLabel->setString(localText(phase->descriptions[phase->state]));
        m_iconSpr->setDisplayFrame(CCLoadSprite::loadResource(phase->icons[phase->state]));
        m_gotoBtn->setVisible(phase->state == PhasedQuestInfo::reached);
        CCCommonUtils::setButtonTitle(m_gotoBtn, localText("108531"));
    }
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_touchNode, touch))
                closeSelf();
        });
    return true;
}

bool PhaseQuestReadyCompleteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_picSpr", m_picSpr)
        .as("m_iconSpr", m_iconSpr)
        .as("m_titleLabel", m_titleLabel)
        .as("m_descLabel", m_descLabel)
        .as("m_gotoBtn", m_gotoBtn)
        .as("m_touchNode", m_touchNode);
}

ControlHandler PhaseQuestReadyCompleteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGotoBtn", &PhaseQuestReadyCompleteView::onGotoBtn)
        .does("onCloseBtnClick", &PhaseQuestReadyCompleteView::onCloseBtnClick);
}

void PhaseQuestReadyCompleteView::onGotoBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (ImperialScene* city = shownCity())
    {
        city->onMoveToBuildAndPlay(city->findCanBuildTile(m_phase->targetPos), false, 0, 0);
        city->setEndMoveSavePos(true);
    }
    closeSelf();
}

void PhaseQuestReadyCompleteView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
