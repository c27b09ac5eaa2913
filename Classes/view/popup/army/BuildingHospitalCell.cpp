#include "view/popup/army/BuildingHospitalCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountWidgets.h"
#include "controller/ArmyController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/TreatInfo.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"

#include <algorithm>

BuildingHospitalCell* BuildingHospitalCell::create(TreatInfo* wounded, int buildKey)
{
    return createWith<BuildingHospitalCell>(&BuildingHospitalCell::init, wounded, buildKey);
}

bool BuildingHospitalCell::init(TreatInfo* wounded, int buildKey)
{
    loadLayout(this, "BuildingHospitalCellView");
    addSlider();
    addEditBox();
    setData(wounded, buildKey);
    return true;
}

void BuildingHospitalCell::addSlider()
{
    m_slider = createCountSlider({.trackCentre = {174, 31}, .trackSize = {354, 25}, .progressWidth = 350});
    m_slider->setTouchPriority(3);
    m_slider->addTargetWithActionForControlEvents(this, &BuildingHospitalCell::sliderCallBack,
                                                  ControlEvent::valueChanged);
    m_sliderContainer->addChild(m_slider, 1);
}

void BuildingHospitalCell::addEditBox()
{
    m_editBox = createCountBox({.size = m_editBoxNode->getContentSize(), .inset = {1, 1}}, this);
    m_editBox->setTouchPriority(3);
    m_editBoxNode->addChild(m_editBox);
}

bool BuildingHospitalCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_bg", m_bg)
        .as("m_armyIconContainer", m_armyIconContainer)
        .as("m_levelNode", m_levelNode)
        .as("m_nameText", m_nameText)
        .as("m_sliderContainer", m_sliderContainer)
        .as("m_editBoxNode", m_editBoxNode)
        .as("m_numText", m_numText)
        .as("m_numMaxText", m_numMaxText);
}

ControlHandler BuildingHospitalCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAddClick", &BuildingHospitalCell::onAddClick)
        .does("onSubClick", &BuildingHospitalCell::onSubClick)
        .does("onInfoClick", &BuildingHospitalCell::onInfoClick)
        .does("onFireClick", &BuildingHospitalCell::onFireClick);
}

// What it shows

void BuildingHospitalCell::setData(TreatInfo* wounded, int buildKey)
{
    m_armyId = wounded->armyId;
    m_buildKey = buildKey;
    refreshView();
}

TreatInfo* BuildingHospitalCell::record() const
{
    return ArmyController::findWounded(m_armyId);
}

void BuildingHospitalCell::refreshView()
{
    m_armyIconContainer->removeAllChildren();
    m_bg->setVisible(true);
    const ArmyInfo* soldiers = ArmyController::findSoldiers(m_armyId);
    m_nameText->setString(soldiers ? soldiers->getName() : "");
    if (soldiers)
    {
        Sprite* head = CCLoadSprite::createSprite(soldiers->getHeadIcon());
        head->setScale(0.55f);
        m_armyIconContainer->addChild(head);
    }
    m_slider->setEnabled(true);
    step(0);
    m_levelNode->removeAllChildren();
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(wholeOf(m_armyId) % 100 + 1));
}

void BuildingHospitalCell::choose(long long count)
{
    TreatInfo* wounded = record();
    if (!wounded)
        return;
    wounded->toHeal = static_cast<int>(std::clamp<long long>(count, 0, std::max(wounded->dead, 0)));
    // Read back from the slider's float, the count could be one less.
    m_isSettingSlider = true;
    m_slider->setValue(static_cast<float>(static_cast<double>(wounded->toHeal) / std::max(wounded->dead, 1)));
    m_isSettingSlider = false;
    refreshNum(*wounded);
}

void BuildingHospitalCell::step(int soldiers)
{
    if (const TreatInfo* wounded = record())
        choose(static_cast<long long>(wounded->toHeal) + soldiers);
}

void BuildingHospitalCell::refreshNum(const TreatInfo& wounded)
{
    const std::string chosen = std::to_string(wounded.toHeal);
    m_numText->setString(chosen);
    m_editBox->setText(chosen);
    m_numMaxText->setString("/" + std::to_string(wounded.dead));
    post(treatNumChange);
}

// What the player does

void BuildingHospitalCell::sliderCallBack(RefObject* /*sender*/, unsigned /*event*/)
{
    TreatInfo* wounded = record();
    if (m_isSettingSlider || !wounded)
        return;
    wounded->toHeal = static_cast<int>(static_cast<double>(m_slider->getValue()) * wounded->dead);
    refreshNum(*wounded);
}

void BuildingHospitalCell::editBoxTextChanged(EditBox* /*box*/, const std::string& text)
{
    choose(integerOf(text));
}

void BuildingHospitalCell::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    step(1);
}

void BuildingHospitalCell::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    step(-1);
}

void BuildingHospitalCell::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(BuildMoreInfoView::create(m_buildKey, false, -1));
}

void BuildingHospitalCell::onFireClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFireClick");
    if (TreatInfo* wounded = record())
        PopupViewController::getInstance()->addPopupView(FireSoldierView::create(wounded), false, false);
}
