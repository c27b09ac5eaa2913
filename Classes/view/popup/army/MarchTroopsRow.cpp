#include "view/popup/army/MarchTroopsRow.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ArmyController.h"
#include "controller/SoundController.h"
#include "controller/TroopsController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "view/popup/army/MarchChoice.h"

#include <algorithm>
#include <cmath>

void MarchTroopsRow::build(const CountSliderLook& look)
{
    CCBLoadFile("March2", this, this);
    m_subBtn->setTouchPriority(2);
    m_addBtn->setTouchPriority(2);
    addSlider(look);
    addEditBox();
}

void MarchTroopsRow::addSlider(const CountSliderLook& look)
{
    m_slider = createCountSlider(look);
    m_slider->setTouchPriority(3);
    m_slider->addTargetWithActionForControlEvents(this, &MarchTroopsRow::valueChange,
                                                  ControlEvent::valueChanged);
    m_sliderNode->addChild(m_slider, 1);
}

void MarchTroopsRow::addEditBox()
{
    m_editBox = createCountBox({.size = m_editNode->getContentSize()}, this);
    m_editBox->setTouchPriority(3);
    m_editNode->addChild(m_editBox);
}

bool MarchTroopsRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_nameLabel", m_nameLabel)
        .as("m_picNode", m_picNode)
        .as("m_levelNode", m_levelNode)
        .as("m_sliderNode", m_sliderNode)
        .as("m_editNode", m_editNode)
        .as("m_headTouchNode", m_headTouchNode)
        .as("m_subBtn", m_subBtn)
        .as("m_addBtn", m_addBtn);
}

ControlHandler MarchTroopsRow::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSubClick", &MarchTroopsRow::onSubClick)
        .does("onAddClick", &MarchTroopsRow::onAddClick);
}

Sprite* MarchTroopsRow::showSoldier(const std::string& soldierId)
{
    m_soldierId = soldierId;
    const ArmyInfo* soldiers = ArmyController::findSoldiers(soldierId);
    m_iconName = soldiers ? soldiers->getHeadIcon() : "";
    m_maxNum = TroopsController::getInstance()->freeAtStart[soldierId];
    m_slider->setEnabled(true);
    m_nameLabel->setString(CCCommonUtils::getNameById(soldierId));

    Sprite* head = CCLoadSprite::createSprite(m_iconName);
    head->setPositionY(-10);
    m_picNode->removeAllChildren();
    m_picNode->addChild(head);
    m_levelNode->removeAllChildren();
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(wholeOf(soldierId) % 100 + 1));
    return head;
}

void MarchTroopsRow::setCount(int count)
{
    m_num = MarchChoice::choose(m_soldierId, count, getDrillUuid());
    m_editBox->setText(std::to_string(m_num));
    // The slider reports this too, but its float can't tell large counts apart.
    m_isSettingSlider = true;
    m_slider->setValue(m_maxNum > 0 ? static_cast<float>(m_num) / static_cast<float>(m_maxNum) : 0);
    m_isSettingSlider = false;
}

void MarchTroopsRow::changeCount(long long wanted)
{
    if (m_maxNum < 1)
        return setCount(0);
    SoundController::sharedSound()->playEffects("ui_confirm");
    const int before = MarchChoice::getChosen(m_soldierId);
    setCount(static_cast<int>(std::clamp<long long>(wanted, 0, m_maxNum)));
    if (const int excess = MarchChoice::getTotal() - getCapacity(); excess > 0 && m_num > 0)
        setCount(std::max(m_num - excess, 0));
    TroopsController::getInstance()->changeArrTime();
    if (MarchChoice::getChosen(m_soldierId) != before)
        onCountChanged();
}

void MarchTroopsRow::valueChange(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isSettingSlider)
        changeCount(std::llround(static_cast<double>(m_slider->getValue()) * m_maxNum));
}

void MarchTroopsRow::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    changeCount(m_num - 1LL);
}

void MarchTroopsRow::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    changeCount(m_num + 1LL);
}

void MarchTroopsRow::editBoxTextChanged(EditBox* /*box*/, const std::string& text)
{
    changeCount(integerOf(text));
}
