/*
 * Turns the chosen count of one kind into costs, a time and an order to the server. `setKind`
 * comes before anything that shows or orders, since `getCurArmy` looks up the record by its id
 * each time. The counter takes its limit from `getTrainMax`, and `refreshTrainNumText` draws the
 * costs and stores time and price before it tells the view. A queued order runs from
 * `onTrainBtnClick` through `train` to `orderQueued`, an instant one from `train` to
 * `orderInstant`. `noteOrder` remembers what was sent, because the reply may come when the view
 * shows another kind or has died.
 */
#include "view/popup/army/TrainingForm.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountPicker.h"
#include "Net/command/ArmyCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <climits>

namespace
{
constexpr int trapBatchHours = 10;
/** The server is told when the tutorial's own batch is ordered. */
constexpr const char* guideTrainingStep = "3073500";
constexpr const char* guideTrained = "SO_train";
constexpr const char* orderSound = "city_train";

// Bounded before the cast, because casting a double that is too large for an int is undefined.
// 3,000,000,000 becomes 2,147,483,647.
int saturated(double number)
{
    return static_cast<int>(std::min<double>(number, INT_MAX));
}

int instantPrice(int seconds, int resourceGold)
{
    // One operand is a double, so the sum cannot overflow before `saturated` bounds it.
    return saturated(static_cast<double>(CCCommonUtils::getGoldByTime(seconds)) + resourceGold);
}
} // namespace

// The callbacks hold a plain `this`. The form holds the counter, and a counted reference back
// would keep both alive for good.
TrainingForm::TrainingForm(const Rules& rules, const std::function<void()>& onCount)
    : m_rules(rules), m_onCount(onCount),
      m_counter(CountPicker::create(
          {}, [this] { return getTrainMax(); }, [this] { refreshTrainNumText(); }))
{
}

TrainingForm::~TrainingForm() = default;

void TrainingForm::detach()
{
    // An order under way may keep the form alive after its view, and this function belongs to the
    // view. `refreshTrainNumText` tests for the empty function.
    m_onCount = nullptr;
    m_waitInterface.remove();
}

// Setting up

MemberBindings& TrainingForm::bind(MemberBindings& bindings)
{
    // The labels of stocks and costs lie in arrays indexed by `Resource`, so their layout names
    // are given one by one.
    return bindings.MEMBERS(m_resNode, m_makeResNode, m_numTxt, m_numValueTxt)
        .as("m_woodTxt", m_stockTxt[wood])
        .as("m_stoneTxt", m_stockTxt[stone])
        .as("m_ironTxt", m_stockTxt[iron])
        .as("m_foodTxt", m_stockTxt[food])
        .as("m_useWoodTxt", m_costTxt[wood])
        .as("m_useStoneTxt", m_costTxt[stone])
        .as("m_useIronTxt", m_costTxt[iron])
        .as("m_useFoodTxt", m_costTxt[food])
        .MEMBERS(m_useMoneyTxt, m_woodNode, m_stoneNode, m_ironNode, m_foodNode, m_useEditNode, m_sliderNode,
                 m_soldierNode, m_soldierIconNode, m_soldierBg, m_particleNode, m_lockTxt);
}

CCSliderBar* TrainingForm::addControls(float sliderWidth)
{
    CCSliderBar* slider = m_counter->addSlider(m_sliderNode, {.trackCentre = {sliderWidth / 2 - 3, 31},
                                                              .trackSize = {sliderWidth, 25},
                                                              .progressWidth = sliderWidth,
                                                              .thumbMargin = 20,
                                                              .padThumbScaleX = 0.77f});
    if (isHD())
    {
        slider->setPosition(-137, -56);
        slider->setScale(2.6f, 2);
    }
    const Size box = isHD() ? m_useEditNode->getContentSize() : Size(120, 30);
    m_counter->addEditBox(m_useEditNode, {.size = box, .ground = "frame_text2.png", .inset = {10, 10}})
        ->setTouchPriority(3);
    // The very low order puts the background behind its siblings in `m_soldierNode`.
    if (m_soldierBg)
        m_soldierNode->reorderChild(m_soldierBg, -10000);
    return slider;
}

void TrainingForm::placeOwnedCount(float captionWidths)
{
    m_numTxt->setString(localText("104907", {""}));
    // Measured after the text is set, since its width depends on the language. A caption at 10
    // that is 80 wide, with `captionWidths` of 1, puts the number at 95.
    const float caption = m_numTxt->getShownSize().width;
    m_numValueTxt->setPositionX(m_numTxt->getPositionX() + caption * captionWidths + 5);
}

void TrainingForm::setKind(const TrainingBuilding& building, const std::string& armyId)
{
    // Draws nothing and leaves the count as it was; the caller shows the new kind afterwards. The
    // building is a copy, with the level it had when it was made.
    m_building = building;
    m_curArmyId = armyId;
}

// Showing

void TrainingForm::clear()
{
    m_soldierIconNode->removeAllChildren();
    m_particleNode->removeAllChildren();
    FunBuildController* city = FunBuildController::getInstance();
    m_stoneNode->setVisible(city->getMainCityLv() >= city->m_stoneOpenLv);
    m_ironNode->setVisible(city->getMainCityLv() >= city->m_ironOpenLv);
}

void TrainingForm::showLocked()
{
    m_lockTxt->setString(
        localText("102119", {localText(m_building.name), std::to_string(getCurArmy()->unlockLevel)}));
    m_makeResNode->setVisible(false);
    m_sliderNode->setVisible(false);
    showOwnedCount(); // rewards may have brought some
}

void TrainingForm::showUnlocked()
{
    m_lockTxt->setString("");
    m_makeResNode->setVisible(true);
    m_sliderNode->setVisible(true);
}

void TrainingForm::showStock()
{
    for (const Resource resource : {wood, stone, iron, food})
        m_stockTxt[resource]->setString(
            CC_ITOA_K(static_cast<long>(CCCommonUtils::getCurResourceByType(resource))));
}

void TrainingForm::showOwnedCount()
{
    const ArmyInfo* kind = getCurArmy();
    // Soldiers on the march are still owned, so they are added to the free ones.
    m_numValueTxt->setString(CC_CMDITOA(kind->free + kind->march));
}

void TrainingForm::refreshTrainNumText()
{
    const int count = m_counter->getCount();
    const Bill bill = billFor(count);
    for (const Resource resource : {wood, stone, iron, food})
    {
        m_costTxt[resource]->setString(CC_ITOA_K(bill.cost[resource]));
        // Red marks a resource whose stock does not cover the count.
        m_costTxt[resource]->setColor(bill.missing[resource] > 0 ? Color3B{255, 0, 0} : Color3B{254, 251, 0});
    }
    showOwnedCount();
    m_trainTime = ArmyController::getInstance()->getTrainTime(count, *getCurArmy());
    // The time has to be worked out first, as the price contains it. `m_onCount` comes last, so
    // that the view reads the new figures from `getTrainTime` and `getImeGold`.
    m_imeGold = instantPrice(m_trainTime, bill.gold);
    if (m_onCount)
        m_onCount();
}

// The count

int TrainingForm::getTrainMax() const
{
    const ArmyInfo* kind = getCurArmy();
    if (kind->isArmy || !m_rules.boundsTrapBatch)
        return TrainingBuilding::getBatchMax();
    // The wall may be full or over-full, but the result stays at least 1. With 200 traps in ten
    // hours and room for 30 the limit is 30; with no room it is 1. That is why `canTrain` asks
    // `isWallFull` as well.
    const int room = TrainingBuilding::getMaxFort() - TrainingBuilding::getStandingForts();
    return std::max(1, std::min(TrainingBuilding::getFortCountByHour(*kind, trapBatchHours), room));
}

void TrainingForm::presetCount()
{
    if (getCurArmy()->isArmy)
        return m_counter->setCount(getTrainMax());
    // 0 means that no purchase has been noted for this kind of trap.
    const int bought = getLastGoldBuyCount(0);
    m_counter->setCount(bought > 0 ? bought : TrainingBuilding::getFortResourceTrainMax(*getCurArmy()));
}

/** All kinds of traps share its places. */
bool TrainingForm::isWallFull() const
{
    return m_building.isFort() && TrainingBuilding::getStandingForts() >= TrainingBuilding::getMaxFort();
}

bool TrainingForm::canTrain() const
{
    return getTrainMax() > 0 && !m_building.isLocked(*getCurArmy()) && !isWallFull();
}

TrainingForm::Bill TrainingForm::billFor(int count) const
{
    const ArmyInfo* kind = getCurArmy();
    // In the order of `Resource`, which serves as the index below.
    const int prices[] = {kind->wood, kind->stone, kind->iron, kind->food};
    Bill bill;
    for (const Resource resource : {wood, stone, iron, food})
    {
        // Made a double before it is multiplied, so that a high price times a large count does not
        // overflow an int.
        bill.cost[resource] = static_cast<double>(prices[resource]) * count;
        // At a price of 200, a count of 100 costs 20,000; a stock of 15,000 leaves 5,000 to buy
        // with gold. A resource with enough in stock is skipped, so its surplus does not lower the
        // price of another.
        const double missing = bill.cost[resource] - CCCommonUtils::getCurResourceByType(resource);
        if (missing <= 0)
            continue;
        bill.isShort = true;
        bill.missing[resource] = saturated(missing);
        const double gold = CCCommonUtils::getResGlodByType(resource, bill.missing[resource]);
        bill.gold = saturated(bill.gold + gold);
    }
    return bill;
}

/** Without room for a batch one is shown, and none ordered. */
int TrainingForm::getOrderCount() const
{
    return std::min(m_counter->getCount(), getTrainMax());
}

int TrainingForm::getLastGoldBuyCount(int fallback) const
{
    // Soldiers have no stored count, so they give 0 whatever the fallback is.
    return getCurArmy()->isArmy ? 0 : UserDefaults::shared()->getInt("trap_" + m_curArmyId, fallback);
}

void TrainingForm::writeLastGoldBuyCount(int count)
{
    if (getCurArmy()->isArmy)
        return;
    UserDefaults::shared()->setInt("trap_" + m_curArmyId, count);
    UserDefaults::shared()->flush();
}

// Orders

void TrainingForm::onTrainBtnClick()
{
    // A second press while an order awaits its reply does nothing.
    if (m_isTraining)
        return;
    // Asked before the bill, so that nobody is offered a purchase for an order that the queue
    // cannot take.
    if (!m_building.checkEmptyQuene())
        return showBusyDialog();
    const Bill bill = billFor(getOrderCount());
    if (!bill.isShort)
        return confirmCallBack();
    const bool areTraps = !getCurArmy()->isArmy;
    // The dialog takes food, wood, iron, stone, which is not the order of `Resource`. It also gets
    // functions: one works out the gold again from the stocks of that moment, the other goes
    // through the whole click anew.
    openPopup(ConfirmDialogView::create(bill.missing[food], bill.missing[wood], bill.missing[iron],
                                        bill.missing[stone], 0, bill.gold, this,
                                        &TrainingForm::confirmCallBack, areTraps ? localText("102180") : "",
                                        areTraps ? localText("102126") : "")
                  ->costs([this] { return billFor(getOrderCount()).gold; }, [this] { onTrainBtnClick(); }));
}

void TrainingForm::confirmCallBack()
{
    train(Mode::queued);
}

void TrainingForm::train(Mode mode)
{
    if (checkFortLimit())
        return;
    // Tested again although `onTrainBtnClick` has done so: a confirmation may come after its
    // dialog has stood open for a while, and views can call `train` directly. Instant orders need
    // no queue and pass.
    if (mode == Mode::queued && !m_building.checkEmptyQuene())
        return showBusyDialog();
    // An unknown id yields the blank record, whose own id is empty, so nothing is sent for it.
    if (getCurArmy()->armyId.empty())
        return;
    if (mode == Mode::instantMax)
        return maxInstantCallBack();
    const int count = getOrderCount();
    if (count <= 0)
        return;
    if (mode == Mode::instant)
        orderInstant(count);
    else
        orderQueued(count);
}

bool TrainingForm::checkFortLimit()
{
    // Without the rule a full wall does not stop the order at this point.
    if (!m_rules.hintsAtFullWall || !isWallFull())
        return false;
    hint("7000060");
    return true;
}

void TrainingForm::showBusyDialog()
{
    VoidCallback* toBuilding = VoidCallback::create(this, &TrainingForm::gotoCDPanel);
    if (YesNoDialog* dialog = YesNoDialog::show(localText("102106"), toBuilding))
        dialog->setYesButtonTitle(localText("101507"));
}

void TrainingForm::orderQueued(int count)
{
    // Worked out anew, since the stocks may have changed since the bill was shown.
    const int gold = billFor(count).gold;
    if (!hasGold(gold))
        return;
    // Before the request, because `noteAccepted` reads these two fields when the reply comes.
    noteOrder(count);
    // Only a count that cost gold is remembered. `presetCount` offers it again for the same kind
    // of trap.
    if (gold > 0)
        writeLastGoldBuyCount(count);
    m_normalSent = true;

    CommandBase* command = nullptr;
    if (getCurArmy()->isArmy)
    {
        // The last argument says that gold pays for what the stocks lack.
        command = new TrainSoldierCommand(m_curArmyId, count, gold > 0);
        if (GuideController::share()->getCurGuideID() == guideTrainingStep)
            command->putParam("guideStep", guideTrainingStep);
    }
    else
    {
        command = new FortStartCommand(m_curArmyId, count, gold > 0);
    }
    request(this, command)
        .sets(m_isTraining)
        .orElse(&TrainingForm::orderFailed)
        .then(&TrainingForm::queuedAccepted);
    SoundController::sharedSound()->playEffects(orderSound);
}

void TrainingForm::orderInstant(int count)
{
    // `m_trainTime` belongs to the count on display, while the count ordered may be lower because
    // of `getTrainMax`. So the time is worked out for the order itself.
    const int seconds = ArmyController::getInstance()->getTrainTime(count, *getCurArmy());
    if (!hasGold(instantPrice(seconds, billFor(count).gold)))
        return;
    // Written without a test of the bill, unlike in `orderQueued`: here gold pays for the time
    // too, not just for missing resources.
    writeLastGoldBuyCount(count);
    noteOrder(count);
    request(this, instantCommand(count))
        .sets(m_isTraining)
        .orElse(&TrainingForm::orderFailed)
        .then(&TrainingForm::immediatelyFinishHandle);
    SoundController::sharedSound()->playEffects(orderSound);
}

CommandBase* TrainingForm::instantCommand(int count) const
{
    if (getCurArmy()->isArmy)
        return new TrainSoldierWithCommand(m_curArmyId, count, 1);
    return new FortStartUseGoldCommand(m_curArmyId, count, 1);
}

void TrainingForm::maxInstantCallBack()
{
    if (getCurArmy()->armyId.empty())
        return;
    // Sent without a reply handler, as the popup is left right away.
    instantCommand(getTrainMax())->sendAndRelease();
    PopupViewController::getInstance()->goBackPopupView();
}

void TrainingForm::instantCallBack()
{
    if (getCurArmy()->armyId.empty())
        return;
    // The count has to be read before the counter is reset, or the order would be for the maximum.
    instantCommand(m_counter->getCount())->sendAndRelease();
    m_counter->setCount(getTrainMax());
}

// Their ends

void TrainingForm::noteOrder(int count)
{
    m_trainId = m_curArmyId;
    m_trainCount = count;
}

void TrainingForm::noteAccepted()
{
    // The record is looked up by the id of the order, not by the kind on display.
    m_building.record(m_trainId)->train = m_trainCount;
}

void TrainingForm::queuedAccepted(ValueDict* /*params*/)
{
    // With a restart asked the record stays as it is, and `gotoCDPanel` returns at once too.
    if (!m_restartAsked)
        noteAccepted();
    gotoCDPanel();
}

/** Back to the city, where the building shows its batch. */
void TrainingForm::gotoCDPanel()
{
    if (m_restartAsked)
        return;
    // Closing the popup can release the view and with it the last hold on this form, which still
    // has to tell the building afterwards.
    const KeepAlive keepAlive(this);
    m_normalSent = false;
    m_isTraining = false;
    tellGuide(guideTrained);
    if (isOnTop())
        PopupViewController::getInstance()->goBackPopupView();
    tellBuilding(false);
}

/** A player who has gone on is in another popup by now. */
bool TrainingForm::isOnTop() const
{
    const Node* top = PopupViewController::getInstance()->getCurrentPopupView();
    const Node* node = m_resNode;
    // Climbs from a node of the layout until it meets the top popup or runs out of parents.
    // Without an open popup the climb ends at null too, and the answer is false.
    while (node && node != top)
        node = node->getParent();
    return node != nullptr;
}

void TrainingForm::immediatelyFinishHandle(ValueDict* /*params*/)
{
    tellGuide(guideTrained);
    noteAccepted();
    // Unlike `gotoCDPanel`, this leaves the popup open and asks for the troops to be collected at
    // once.
    tellBuilding(true);
}

void TrainingForm::orderFailed(RefObject* /*result*/)
{
    // Takes back what `orderQueued` has set, and uncovers the instant button for another try.
    m_normalSent = false;
    m_waitInterface.remove();
}

void TrainingForm::tellBuilding(bool collectsAtOnce) const
{
    // Key and flag travel as one text: building 416000001 with collection at once gives
    // "416000001;1".
    post(QueueController::quickTroops,
         CCCommonUtils::format("%d;%d", m_building.key, collectsAtOnce ? 1 : 0));
}
