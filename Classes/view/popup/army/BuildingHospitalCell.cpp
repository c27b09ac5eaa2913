/*
 * Lets the player set how many wounded of one kind are to be healed, by slider, edit box or
 * buttons. All of them work on one CountPicker, whose callback refreshNum() writes the number into
 * the kind's TreatInfo and posts treatNumChange. The cell keeps only the army's id and looks the
 * record up on each use, so it copes with a record that has disappeared. When a cell is given
 * another kind, setData() loads the number back from the record.
 */
#include "view/popup/army/BuildingHospitalCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountPicker.h"
#include "controller/ArmyController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/TreatInfo.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"

BuildingHospitalCell* BuildingHospitalCell::create(TreatInfo* wounded, int buildKey)
{
    return createWith<BuildingHospitalCell>(&BuildingHospitalCell::init, wounded, buildKey);
}

bool BuildingHospitalCell::init(TreatInfo* wounded, int buildKey)
{
    // The order matters: the layout binds the containers that addPicker() fills, and setData()
    // needs the picker to exist.
    loadLayout(this, "BuildingHospitalCellView");
    addPicker();
    setData(wounded, buildKey);
    return true;
}

void BuildingHospitalCell::addPicker()
{
    // Passed as a function instead of a number, because the cell can change to another kind and
    // the record's count can change too. Without a record the maximum is 0.
    const auto maximum = [this]
    {
        const TreatInfo* wounded = record();
        return wounded ? wounded->dead : 0;
    };
    m_picker = CountPicker::create({.minimum = 0, .digits = CountPicker::Digits::asTyped}, maximum,
                                   [this] { refreshNum(); });
    m_picker
        ->addSlider(m_sliderContainer,
                    {.trackCentre = {174, 31}, .trackSize = {354, 25}, .progressWidth = 350})
        ->setTouchPriority(3);
    m_picker->addEditBox(m_editBoxNode, {.size = m_editBoxNode->getContentSize(), .inset = {1, 1}})
        ->setTouchPriority(3);
}

bool BuildingHospitalCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_armyIconContainer, m_levelNode, m_nameText, m_sliderContainer, m_editBoxNode,
                 m_numText, m_numMaxText);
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
    // Expects a record that is not null. The id is stored before refreshView(), so that record()
    // and the picker's callback already refer to the new kind.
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
    // Without soldiers of this id the name is empty and no icon is added, but the rest of the cell
    // is still filled.
    const ArmyInfo* soldiers = ArmyController::findSoldiers(m_armyId);
    m_nameText->setString(soldiers ? soldiers->getName() : "");
    if (soldiers)
    {
        Sprite* head = CCLoadSprite::createSprite(soldiers->getHeadIcon());
        head->setScale(0.55f);
        m_armyIconContainer->addChild(head);
    }
    // Takes up the choice made earlier, which outlives the cell because it is kept in the record.
    if (const TreatInfo* wounded = record())
        m_picker->setCount(wounded->toHeal);
    m_levelNode->removeAllChildren();
    // The last two digits of the id count from 0 and the numerals from 1: an id ending in 03 shows
    // the numeral for 4.
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(wholeOf(m_armyId) % 100 + 1));
}

void BuildingHospitalCell::refreshNum()
{
    // When the record is gone, the texts stay as they are and no notice goes out.
    TreatInfo* wounded = record();
    if (!wounded)
        return;
    // The record is written before the notice is posted, so whoever listens and adds up the
    // records finds the new number.
    wounded->toHeal = m_picker->getCount();
    m_numText->setString(std::to_string(wounded->toHeal));
    m_numMaxText->setString("/" + std::to_string(wounded->dead));
    post(treatNumChange);
}

// What the player does

void BuildingHospitalCell::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Goes through the picker instead of changing the record, so the buttons share their limits
    // with the slider and the edit box.
    m_picker->add(1);
}

void BuildingHospitalCell::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

void BuildingHospitalCell::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(BuildMoreInfoView::create(m_buildKey, false, -1));
}

void BuildingHospitalCell::onFireClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFireClick");
    // The record is looked up at the moment of the click; if it is gone, no popup opens.
    if (TreatInfo* wounded = record())
        PopupViewController::getInstance()->addPopupView(FireSoldierView::create(wounded), false, false);
}
