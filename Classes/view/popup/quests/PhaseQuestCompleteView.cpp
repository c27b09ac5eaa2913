#include "view/popup/quests/PhaseQuestCompleteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/PhasedQuestInfo.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/research/ScienceView.h"
#include "view/shapes/Sheets.h"

/** What the building is for; null when it has no panel of its own. */
static PopupBaseView* createPanelOf(int type, int buildKey)
{
    constexpr int infantryResearch = 229991;
    switch (type)
    {
    case 402000:
        return AllianceHelpView::create();
    case 403000:
        return ScienceView::create(buildKey, infantryResearch);
    case 416000:
    case 423000:
    case 424000:
    case 425000:
    case 426000:
        return ProductionSoldiersView_New::create(buildKey);
    case 428000:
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
    if (!phase || !PopupBaseView::init())
        return false;
    m_phase = phase;
    setIsHDPanel(true);
    setModelLayerOpacity(180);
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {200, 201, 202, 203, 502});
    CCBLoadFile("PhaseQuestCompleteView", this, this);
    m_picSpr->setDisplayFrame(CCLoadSprite::loadResource(phase->pic));
    CCCommonUtils::setSpriteMaxSize(m_picSpr, 350);
    m_titleLabel->setString(localText(phase->titles[PhasedQuestInfo::done]));
    m_descLabel->setString(localText(phase->descriptions[PhasedQuestInfo::done]));
    m_hintLabel1->setString(localText("7100139"));
    m_hintLabel2->setString(localText(phase->hint));
    m_iconSpr->setDisplayFrame(CCLoadSprite::loadResource(phase->icons[PhasedQuestInfo::done]));
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_touchNode, touch))
                closeSelf();
        });
    return true;
}

bool PhaseQuestCompleteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_picSpr", m_picSpr)
        .as("m_iconSpr", m_iconSpr)
        .as("m_titleLabel", m_titleLabel)
        .as("m_descLabel", m_descLabel)
        .as("m_hintLabel1", m_hintLabel1)
        .as("m_hintLabel2", m_hintLabel2)
        .as("m_touchNode", m_touchNode);
}

ControlHandler PhaseQuestCompleteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onIconBtnClick", &PhaseQuestCompleteView::onIconBtnClick)
        .does("onCloseBtnClick", &PhaseQuestCompleteView::onCloseBtnClick);
}

void PhaseQuestCompleteView::onIconBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const KeepAlive keepMe(this);
    const int buildKey = FunBuildController::getInstance()->getMaxLvBuildByType(m_phase->targetType);
    if (PopupBaseView* panel = buildKey == 0 ? nullptr : createPanelOf(m_phase->targetType, buildKey))
        PopupViewController::getInstance()->addPopupInView(panel, true, false, false, true);
    closeSelf();
}

void PhaseQuestCompleteView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
