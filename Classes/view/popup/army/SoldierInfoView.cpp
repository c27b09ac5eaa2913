/*
 * Shows the figures of one kind of soldier or trap and lets the player dismiss some of them.
 * load() keeps only the id and the isArmy flag, and later calls fetch the record anew through
 * record(), so the numbers follow the controller. freeCount() limits the count picker, whose
 * changes arrive in refreshNum(). A dismissal passes from onOkclick() through a yes-no question to
 * goToDismissAction(), which sends the command.
 */
#include "view/popup/army/SoldierInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/ArmyCommands.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/ArmyInfo.h"
#include "view/popup/army/TrainingBuilding.h"
#include "view/popup/army/TroopLooks.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <utility>

/** What the background of that number, from 1, is made of. */
static const char* backgroundFrame(int number)
{
    // Numbers 1 to 4 share the first frame, 5 to 14 the second, and 15 and up the third.
    if (number <= 4)
        return "Ranking_tiaomu_bg8.png";
    return number <= 14 ? "soldier_01.png" : "soldier_02.png";
}

SoldierInfoView* SoldierInfoView::create(ArmyInfo* info, int buildingKey)
{
    return createWith<SoldierInfoView>(&SoldierInfoView::load, info, buildingKey);
}

SoldierInfoView::SoldierInfoView() = default;

SoldierInfoView::~SoldierInfoView() = default;

bool SoldierInfoView::load(ArmyInfo* info, int buildingKey)
{
    // A null info is caught first, so the base class is not even initialised for it. Both failures
    // end in false.
    if (!info || !ArcPopupBaseView::init(0))
        return false;
    m_armyId = info->armyId;
    m_isArmy = info->isArmy;
    setIsHDPanel(true);
    CCBLoadFile("SoldierInfoView", this, this);
    fitToWindow();
    batchBackgrounds();
    for (const Bound<Button>& button : m_featureBtns)
        setDetailBtnSkin(button, *info);

    // Integer division cuts the last three digits off the key: 415007 / 1000 gives 415, which is
    // then compared with the trap workshop's type.
    const bool isFort = buildingKey / 1000 == TrainingBuilding::trapWorkshop;
    m_iconSp->setPosition(0, isFort ? -80 : 0);
    m_iconSp->setDisplayFrame(CCLoadSprite::loadResource(info->getBodyIcon()));
    showFigures(info);
    m_starNode->removeAllChildren();
    if (isFort)
    {
        addWorkshopFire(m_icon, {0, -95});
        keepTrapFigures();
    }

    CCCommonUtils::setButtonTitle(m_okBtn, localText(m_isArmy ? "102135" : "102121"));
    // Needs the loaded layout for the slider and the edit box, and must come before the observer
    // below, because followArmy() uses m_counter at once.
    addCounter();
    m_jieguNode->setVisible(false);
    observeOnStage(this, ArmyController::armyNumChange, &SoldierInfoView::followArmy);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void SoldierInfoView::fitToWindow()
{
    setContentSize(Director::shared()->getWinSize());
    // The fraction is cut off, and halving rounds down again: an extra height of 85.6 becomes 85,
    // which raises the main node by 42 and makes the colour layer 85 taller and 85 lower.
    const auto extra = static_cast<int>(getExtendHeight());
    const int raise = extra / 2;
    m_mainNode->moveBy(0, raise);
    m_bgColorLayer->growBy(0, extra);
    m_bgColorLayer->moveBy(0, -extra);
}

void SoldierInfoView::batchBackgrounds()
{
    int number = 0;
    // The frame is chosen by position, so the order of m_bgNodes must agree with the numbers in
    // backgroundFrame(). A sprite batch draws from one texture, so the pieces of one background
    // must share it.
    for (const Bound<Node>& background : m_bgNodes)
    {
        Texture* texture = CCLoadSprite::loadResource(backgroundFrame(++number))->getTexture();
        SpriteBatch* batch = SpriteBatch::createWithTexture(texture);
        while (background->getChildrenCount() > 0)
        {
            // Holds the piece between leaving its old parent and joining the batch; without it,
            // the removal could destroy the piece. Taking the front each time works because the
            // list shrinks with every removal.
            const CCSafeObject<Node> piece = background->getChildren().front();
            piece->removeFromParent(false);
            batch->addChild(piece);
        }
        // Added only after the loop, or the batch would itself be among the children being moved.
        background->addChild(batch);
    }
}

void SoldierInfoView::showFigures(ArmyInfo* info)
{
    const std::string language = LocalController::shared()->getLanguageFileName();
    const float drop = language == "en" || language == "ru" ? 1 : 0;
    const auto show = [drop](const Row& row, const char* caption, const std::string& value)
    {
        row.caption->setString(localText(caption) + ": ");
        row.value->setString(value);
        // The move is relative, so a second call of showFigures() would lower the values once
        // more. load() calls it once.
        row.value->moveBy(0, -drop);
    };
    const float load = ArmyController::getInstance()->getLoad(info, true, 1);
    m_nameTxt->setString(info->getName());
    show(m_fight, "105034", CCCommonUtils::format("%.1f", info->power));
    show(m_attack, "103600", CC_CMDITOA(info->attack));
    show(m_defense, "103601", CC_CMDITOA(info->defen));
    show(m_life, "103605", CC_CMDITOA(info->health));
    show(m_speed, "103602", CC_CMDITOA(info->speed));
    // The cast drops the fraction, so a load of 12.9 is shown as 12.
    show(m_weight, "103604", CC_CMDITOA(static_cast<int>(load)));
    // Integer division with a floor of 1: a range of 25 shows 2, and a range of 5 gives 0 and
    // shows 1.
    show(m_range, "103603", CC_CMDITOA(std::max(info->range / 10, 1)));
    show(m_upkeep, "103606", CCCommonUtils::format("%.2f", info->upkeep));
    m_num.caption->setString(localText("104907", {""}));
    m_num.caption->setMaxScaleXByWidth(byScreen(75, 170));
}

// Attack, range and fight remain for a trap. The last two move into the places that defense and
// life leave empty, so no gap stays in the list.
void SoldierInfoView::keepTrapFigures()
{
    for (const Row* row : {&m_defense, &m_life, &m_speed, &m_weight, &m_upkeep})
        row->node->setVisible(false);
    m_range.node->setPosition(m_defense.node->getPosition());
    m_fight.node->setPosition(m_life.node->getPosition());
}

void SoldierInfoView::addCounter()
{
    // The limit is passed as a function and not as a number, so the picker can ask for the current
    // free count instead of the one at opening.
    m_counter = CountPicker::create(
        {.minimum = 0}, [this] { return freeCount(); }, [this] { refreshNum(); });
    m_counter->addSlider(m_sliderContainer, dismissalSlider)->setTouchPriority(3);
    const CountBoxLook box{.size = m_editBoxNode->getContentSize(), .inset = {1, 1}};
    m_counter->addEditBox(m_editBoxNode, box)->setTouchPriority(3);
    m_counter->setCount(0);
}

// Bindings

bool SoldierInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The strings must match the layout's names letter for letter, "m_weihtTxt" included, while
    // the members they fill may be named otherwise.
    return bindMembers(this, target, name, node)
        .asFamily("m_bgNode", m_bgNodes)
        .MEMBERS(m_nameTxt)
        .as("m_fightNode", m_fight.node)
        .as("m_fightTxt", m_fight.caption)
        .as("m_fightValue", m_fight.value)
        .as("m_attackTxt", m_attack.caption)
        .as("m_attackValue", m_attack.value)
        .as("m_defenseNode", m_defense.node)
        .as("m_defTxt", m_defense.caption)
        .as("m_defValue", m_defense.value)
        .as("m_lifeNode", m_life.node)
        .as("m_lifeTxt", m_life.caption)
        .as("m_lifeValue", m_life.value)
        .as("m_rangeNode", m_range.node)
        .as("m_rangeTxt", m_range.caption)
        .as("m_rangeValue", m_range.value)
        .as("m_speedNode", m_speed.node)
        .as("m_speedTxt", m_speed.caption)
        .as("m_speedValue", m_speed.value)
        .as("m_weightNode", m_weight.node)
        .as("m_weihtTxt", m_weight.caption)
        .as("m_weihtValue", m_weight.value)
        .as("m_upkeepNode", m_upkeep.node)
        .as("m_upkeepTxt", m_upkeep.caption)
        .as("m_upkeepValue", m_upkeep.value)
        .as("m_numTxt", m_num.caption)
        .as("m_numValue", m_num.value)
        .MEMBERS(m_icon, m_iconSp, m_starNode)
        .asFamily("m_infoBtn0", m_featureBtns)
        .MEMBERS(m_mainNode, m_touchNode, m_bgColorLayer, m_buildBG, m_downNode, m_jieguSp, m_jieguNode,
                 m_bgColorLayerS, m_sliderContainer, m_editBoxNode, m_okBtn);
}

ControlHandler SoldierInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkclick", &SoldierInfoView::onOkclick)
        .does("onSubClick", &SoldierInfoView::onSubClick)
        .does("onAddClick", &SoldierInfoView::onAddClick)
        .does("onInfoDetailClick", &SoldierInfoView::onInfoDetailClick);
}

void SoldierInfoView::onEnter()
{
    UIComponent::getInstance()->hideReturnBtn();
    ArcPopupBaseView::onEnter();
}

// Data

ArmyInfo* SoldierInfoView::record() const
{
    // Soldiers and traps are kept apart in the controller, so the flag picks where to look. The
    // result may be null, which both callers check, and it is not stored.
    return m_isArmy ? ArmyController::findSoldiers(m_armyId) : ArmyController::findTraps(m_armyId);
}

int SoldierInfoView::freeCount() const
{
    const ArmyInfo* kind = record();
    // A kind without a record counts as 0, which leaves nothing to choose.
    return kind ? kind->free : 0;
}

void SoldierInfoView::followArmy(RefObject* /*unused*/)
{
    // Adding 0 makes the picker apply its limit anew without altering a choice that still fits:
    // with 30 chosen and 20 left, the count drops to 20.
    m_counter->add(0);
}

void SoldierInfoView::refreshNum()
{
    // At 0 the button is off. The label below shows how many are free, not how many are chosen.
    m_okBtn->setEnabled(m_counter->getCount() >= 1);
    m_num.value->setString(CC_CMDITOA(freeCount()));
}

void SoldierInfoView::showDismissal(bool shown)
{
    m_jieguNode->setVisible(shown);
    // The feature buttons are off while the dismissal panel is open and come back when it closes.
    for (const Bound<Button>& button : m_featureBtns)
        button->setEnabled(!shown);
}

// Handlers

bool SoldierInfoView::isBesideDismissal(Touch* touch) const
{
    return m_jieguNode->isVisible() && !isTouchInside(m_bgColorLayerS, touch);
}

// True claims the touch for ccTouchEnded(). Beside the open panel the answer is the opposite of
// m_isEditing, which is cleared in the same step: while typing, the first tap gives false and the
// panel stays, and the next gives true and closes it.
bool SoldierInfoView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The first tap after typing only puts the keyboard away.
    if (isBesideDismissal(touch))
        return !std::exchange(m_counter->m_isEditing, false);
    if (isTouchInside(m_jieguSp, touch) || !isTouchInside(m_touchNode, touch))
        return true;
    // A touch elsewhere inside m_touchNode ends the typing but is not claimed, so it closes
    // nothing.
    m_counter->m_isEditing = false;
    return false;
}

void SoldierInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Tested first, so while the dismissal panel is open a tap outside it closes only that panel.
    // It takes another tap outside m_touchNode to leave the popup.
    if (isBesideDismissal(touch))
        showDismissal(false);
    else if (isTouchInside(m_jieguSp, touch))
        showDismissal(true);
    else if (!isTouchInside(m_touchNode, touch))
        onCloseclick();
}

void SoldierInfoView::onCloseclick()
{
    PopupViewController::getInstance()->goBackPopupView();
}

void SoldierInfoView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_counter->add(-1);
}

void SoldierInfoView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_counter->add(1);
}

void SoldierInfoView::onInfoDetailClick(RefObject* sender, unsigned /*event*/)
{
    if (const ArmyInfo* kind = record())
        explainFeature(sender, *kind);
}

void SoldierInfoView::onOkclick(RefObject* /*sender*/, unsigned /*event*/)
{
    // With a count of 0 no question is asked and the panel just closes. The panel also closes
    // without waiting for the answer, and the count is left alone so that goToDismissAction() can
    // still read it.
    if (m_counter->getCount() > 0)
        YesNoDialog::show(localText(m_isArmy ? "102317" : "102318"),
                          VoidCallback::create(this, &SoldierInfoView::goToDismissAction));
    showDismissal(false);
}

void SoldierInfoView::goToDismissAction()
{
    // They may all have left while the question was open.
    if (m_counter->getCount() > 0)
    {
        const char* key = m_isArmy ? fireandcomman::soldiers : fireandcomman::traps;
        (new fireandcomman(m_armyId, m_counter->getCount(), key))->sendAndRelease();
    }
    // Starts the choice over, so that the same number is not dismissed again by a further
    // confirmation.
    m_counter->setCount(0);
}
