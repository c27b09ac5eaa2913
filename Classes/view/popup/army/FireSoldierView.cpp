/*
 * Lets the player choose how many soldiers, traps or wounded of one kind to dismiss, asks for
 * confirmation and sends the command. The two create methods reduce a record to its id, a command
 * key and a question; from then on the key decides where the available number is looked up and
 * what is sent. The buttons, the slider and the edit box all act on m_counter, which holds the
 * chosen number and reports back through refreshNum. The fire button leads to the dialog, and only
 * its confirmation reaches goToDismissAction.
 */
#include "view/popup/army/FireSoldierView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/ArmyCommands.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "model/ArmyInfo.h"
#include "model/TreatInfo.h"
#include "view/popup/army/TroopLooks.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"

// A null record gives an empty id and is treated as soldiers; the lookup then decides what is
// available.
FireSoldierView* FireSoldierView::create(ArmyInfo* info)
{
    const bool areTraps = info && !info->isArmy;
    return createWith<FireSoldierView>(&FireSoldierView::init, info ? info->armyId : "",
                                       areTraps ? fireandcomman::traps : fireandcomman::soldiers,
                                       areTraps ? "102318" : "102317");
}

FireSoldierView* FireSoldierView::create(TreatInfo* info)
{
    return createWith<FireSoldierView>(&FireSoldierView::init, info ? info->armyId : "",
                                       fireandcomman::wounded, "102376");
}

// Constructor and destructor are kept out of the header, where CountPicker is only declared.
FireSoldierView::FireSoldierView() = default;

FireSoldierView::~FireSoldierView() = default;

bool FireSoldierView::init(const std::string& armyId, const char* cmdKey, const char* question)
{
    PopupBaseView::init();
    m_armyId = armyId;
    m_cmdKey = cmdKey;
    m_question = question;
    setIsHDPanel(true);
    // Without the layout the bound members used below would not be there, so init gives up and
    // reports it.
    if (!CCBLoadFile("FireSoldierView.ccbi", this, this))
        return false;
    const std::string title = localText("102135");
    m_titleLabel->setString(title);
    m_fireBtn->setTitleForState(title, ControlState::normal);

    // The upper limit is passed as a function and not as a number, since the troops can change
    // while the view is open. The minimum of 0 allows an empty choice, for which refreshNum turns
    // the button off.
    m_counter = CountPicker::create(
        {.minimum = 0}, [this] { return getTotalNum(); }, [this] { refreshNum(); });
    m_counter->addSlider(m_sliderContainer, dismissalSlider)->setTouchPriority(1);
    const CountBoxLook box{.size = m_editBoxNode->getContentSize(), .inset = {1, 1}, .maxLength = 7};
    m_counter->addEditBox(m_editBoxNode, box)->setTouchPriority(1);
    // Comes after the slider and the edit box have been added, so that they too start from 0.
    m_counter->setCount(0);
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, ArmyController::armyNumChange, &FireSoldierView::followArmy);
    return true;
}

// Bindings

bool FireSoldierView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_editBoxNode, m_sliderContainer, m_sprBG, m_subNode, m_addBtn, m_subBtn, m_numMaxText,
                 m_fireBtn, m_titleLabel, m_fireLabel);
}

ControlHandler FireSoldierView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAddClick", &FireSoldierView::onAddClick)
        .does("onSubClick", &FireSoldierView::onSubClick)
        .does("onFireBtnClick", &FireSoldierView::onFireBtnClick);
}

// Data

int FireSoldierView::getTotalNum() const
{
    // Wounded keep their number in the field dead. Of soldiers and traps only the free ones count.
    // The record is looked up on each call, and a kind that is gone counts as 0.
    if (m_cmdKey == fireandcomman::wounded)
    {
        const TreatInfo* wounded = ArmyController::findWounded(m_armyId);
        return wounded ? wounded->dead : 0;
    }
    const ArmyInfo* kind = m_cmdKey == fireandcomman::traps ? ArmyController::findTraps(m_armyId)
                                                            : ArmyController::findSoldiers(m_armyId);
    return kind ? kind->free : 0;
}

void FireSoldierView::followArmy(RefObject* /*unused*/)
{
    // Adding nothing leaves the choice to the picker, which can then hold its count against the
    // new total and refresh what is shown.
    m_counter->add(0);
}

void FireSoldierView::refreshNum()
{
    m_fireBtn->setEnabled(m_counter->getCount() >= 1);
    m_numMaxText->setString("/" + CC_CMDITOA(getTotalNum()));
}

// Handlers

bool FireSoldierView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch on the panel is refused here. One outside closes the view and is claimed, and since
    // the view swallows touches it goes no further.
    if (isTouchInside(m_sprBG, touch))
        return false;
    closeSelf();
    return true;
}

void FireSoldierView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_counter->add(1);
}

void FireSoldierView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_counter->add(-1);
}

void FireSoldierView::onFireBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The count is not fixed at this point: it is read again after the answer, so a change of the
    // army in the meantime is taken into account.
    YesNoDialog::show(localText(m_question), VoidCallback::create(this, &FireSoldierView::goToDismissAction));
}

void FireSoldierView::goToDismissAction()
{
    // Sent even if no command follows, so the hospital forgets its choice in either case.
    post(resetTreatNum);
    // They may all have left while the question was open.
    if (m_counter->getCount() > 0)
        (new fireandcomman(m_armyId, m_counter->getCount(), m_cmdKey))->sendAndRelease();
    // The choice is cleared only after the command has been built from it.
    m_counter->setCount(0);
    closeSelf();
}
