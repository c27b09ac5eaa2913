/*
 * Runs one row for a kind of soldier, in which slider, edit box and the two buttons all work on a
 * single CountPicker. A change there reaches valueChange, which passes the count to the shared
 * choice, shows what was accepted and cuts off whatever exceeds the capacity given by the
 * subclass. A subclass calls build once, then showSoldier, then showCount, since each step uses
 * what the one before has set.
 */
#include "view/popup/army/MarchTroopsRow.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "controller/ArmyController.h"
#include "controller/SoundController.h"
#include "controller/TroopsController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "view/popup/army/MarchChoice.h"

#include <algorithm>

void MarchTroopsRow::build(const CountSliderLook& look)
{
    CCBLoadFile("March2", this, this);
    m_subBtn->setTouchPriority(2);
    m_addBtn->setTouchPriority(2);
    // The maximum is asked for through a function, so the same picker follows when showSoldier
    // sets another m_maxNum.
    m_picker = CountPicker::create(
        {.minimum = 0, .roundsDrags = true, .digits = CountPicker::Digits::asTyped},
        [this] { return m_maxNum; }, [this] { valueChange(); });
    m_picker->addSlider(m_sliderNode, look)->setTouchPriority(3);
    m_picker->addEditBox(m_editNode, {.size = m_editNode->getContentSize()})->setTouchPriority(3);
}

bool MarchTroopsRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_picNode, m_levelNode, m_sliderNode, m_editNode, m_headTouchNode, m_subBtn,
                 m_addBtn);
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
    // Taken from the whole offer, not from the unchosen remainder, so the slider's range includes
    // those already chosen in this row.
    m_maxNum = TroopsController::getInstance()->freeAtStart[soldierId];
    m_nameLabel->setString(CCCommonUtils::getNameById(soldierId));

    Sprite* head = CCLoadSprite::createSprite(m_iconName);
    head->setPositionY(-10);
    m_picNode->removeAllChildren();
    m_picNode->addChild(head);
    m_levelNode->removeAllChildren();
    // The level is the last two digits of the id plus one: an id ending in 03 shows a four.
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(wholeOf(soldierId) % 100 + 1));
    return head;
}

void MarchTroopsRow::setCount(int count)
{
    // The picker shows the accepted number, which may be lower than the one asked for.
    m_picker->showCount(MarchChoice::choose(m_soldierId, count, getDrillUuid()));
}

void MarchTroopsRow::showCount(int count)
{
    // With nobody on offer the row is set to 0 without the sound and without a new arrival time.
    if (m_maxNum < 1)
        return setCount(0);
    SoundController::sharedSound()->playEffects("ui_confirm");
    setCount(count);
    TroopsController::getInstance()->changeArrTime();
}

void MarchTroopsRow::valueChange()
{
    // Must be read before showCount overwrites it.
    const int before = MarchChoice::getChosen(m_soldierId);
    showCount(m_picker->getCount());
    // With a capacity of 1000, 700 chosen in other rows and this one moved to 450, the total is
    // 1150 and the row falls back by 150 to 300. It gives up only its own soldiers, down to 0 at
    // the lowest.
    const int excess = MarchChoice::getTotal() - getCapacity();
    if (excess > 0 && m_picker->getCount() > 0)
        showCount(std::max(m_picker->getCount() - excess, 0));
    // A drag that is cut back to the old number is no change and is not reported.
    if (MarchChoice::getChosen(m_soldierId) != before)
        onCountChanged();
}

void MarchTroopsRow::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

void MarchTroopsRow::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(1);
}
