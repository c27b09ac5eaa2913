/*
 * Lists the wounded soldiers, lets the player choose how many of each kind to heal, and orders the
 * healing, either over time for resources or at once for gold. The choice isn't kept in the popup
 * but in the toHeal counts of GlobalData's treatMap, which the bill and the commands read. A
 * change in the army or the queues gathers the soldier ids again, while a change in the counts or
 * the resources only renews the bill. Time and instant price are kept from the last bill, so
 * refreshTreatNum has to run before treat uses them. The choice is cleared after an order and when
 * the popup leaves the stage.
 */
#include "view/popup/army/BuildingHospitalPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/HealingCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/TreatInfo.h"
#include "view/popup/army/BuildingHospitalCell.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <climits>

namespace
{
using enum RewardController::RewardType;
// These values also serve as indexes into Bill::resources and m_bars, so each has to lie between 0
// and 3.
constexpr int resourceTypes[] = {wood, stone, iron, food};

/** In a fight between kingdoms, healing takes only time. */
bool isFree()
{
    return GlobalData::shared()->crossKingdomFight;
}

// Adds in 64 bits and cuts at INT_MAX, so that a huge army can't turn a total negative:
// 2,147,483,000 plus 1,000 gives 2,147,483,647. There is no lower limit, so amounts are expected
// to be zero or more.
void addSaturating(int& sum, int amount)
{
    sum = static_cast<int>(std::min<long long>(static_cast<long long>(sum) + amount, INT_MAX));
}

/** What it takes to heal the chosen. */
struct Bill
{
    int soldiers = 0;
    // The times of all kinds are added up, as if one kind were healed after the other.
    int seconds = 0;
    // Indexed by resource type. Stays at zero in a fight between kingdoms.
    int resources[4] = {};

    // Compares before it subtracts, so a surplus counts as 0: a need of 500 with 300 held gives
    // 200, with 800 held it gives 0. The held amount is read on each call, so the answer can
    // change although the bill doesn't.
    int missing(int type) const
    {
        const int held = CCCommonUtils::getCurResourceByType(type);
        return resources[type] > held ? resources[type] - held : 0;
    }
    bool isCovered() const
    {
        return std::ranges::none_of(resourceTypes, [this](int type) { return missing(type) > 0; });
    }
    // Prices each shortfall by itself and adds the prices up; plenty of one resource doesn't make
    // up for the lack of another. The result is 0 when everything is covered.
    int goldForMissing() const
    {
        int gold = 0;
        for (const int type : resourceTypes)
            if (missing(type) > 0)
                addSaturating(gold, CCCommonUtils::getResGlodByType(type, missing(type)));
        return gold;
    }
};

// Built anew from the toHeal counts on each call, so a dialog that stays open for a while still
// gets the choice as it stands now. After resetTreatNum the bill is empty, so whoever needs the
// old figures has to take them first.
Bill billOfChoice()
{
    ArmyController* army = ArmyController::getInstance();
    Bill bill;
    for (const auto& [id, wounded] : GlobalData::shared()->treatMap)
    {
        addSaturating(bill.soldiers, wounded.toHeal);
        addSaturating(bill.seconds, army->getTreatTime(wounded.toHeal, wounded));
        // Soldiers and time are counted by now; only the resources are left out.
        if (isFree())
            continue;
        addSaturating(bill.resources[wood], army->getTreatWood(wounded.toHeal, wounded));
        addSaturating(bill.resources[stone], army->getTreatStone(wounded.toHeal, wounded));
        addSaturating(bill.resources[iron], army->getTreatIron(wounded.toHeal, wounded));
        addSaturating(bill.resources[food], army->getTreatFood(wounded.toHeal, wounded));
    }
    return bill;
}

/** By soldier id; null when nobody is chosen. */
ValueDict* chosenCounts()
{
    ValueDict* counts = ValueDict::create();
    // Kinds of which nobody is chosen are left out, so an order holds only positive counts.
    for (const auto& [id, wounded] : GlobalData::shared()->treatMap)
        if (wounded.toHeal > 0)
            counts->set(id, wounded.toHeal);
    return counts->count() > 0 ? counts : nullptr;
}

// The field dead holds the wounded who can be healed, and is the upper limit of toHeal. Takes all
// of them, whether or not the resources suffice; the bill shows what is missing.
void chooseEverybody()
{
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        if (wounded.dead > 0)
            wounded.toHeal = wounded.dead;
}
} // namespace

// The hospital is only read during init, and of it just the itemId is kept.
BuildingHospitalPopUpView* BuildingHospitalPopUpView::create(FunBuildInfo& hospital)
{
    return createWith<BuildingHospitalPopUpView>(&BuildingHospitalPopUpView::init, &hospital);
}

// The layout has to be loaded before any bound member is used, since loading is what fills them.
// fitWindow comes before the list is made, so that the container has its final height by then.
bool BuildingHospitalPopUpView::init(const FunBuildInfo* hospital)
{
    PopupBaseView::init();
    m_buildKey = hospital->itemId;
    useSheets(this, {204});
    loadSheets({1000});
    setIsHDPanel(true);
    loadLayout(this, "BuildingHospital");
    setTitleName(buildingTitle(*hospital));
    // Its visibility is also the state of the switch that chooses everybody, which onSelectClick
    // reads back.
    m_yesSprite->setVisible(false);
    fitWindow();
    showCaptions();

    // The list asks these two functions for the number of rows and for each row, so m_soldierIds
    // has to be up to date before a reload.
    m_table = ListView::in(
        m_listContainer, byScreen(Size(610, 140), Size(1410, 245)), [this] { return m_soldierIds.size(); },
        [this](int i) { return rowAt(i); });
    m_table->setTouchPriority(3);
    arrangeResourceBars();
    // Where healing costs no resources, the tip takes the place of the costs.
    m_tipTxt->setVisible(isFree());
    m_needNode->setVisible(!isFree());

    // These can bring in or remove kinds of soldiers, so the ids have to be gathered again.
    for (const char* notice :
         {ArmyController::armyNumChange, QueueController::queueAdd, QueueController::queueRemove})
        observeOnStage(this, notice, &BuildingHospitalPopUpView::refreshView);
    // Here the rows stay the same and only the bill has to be renewed.
    for (const char* notice : {BuildingHospitalCell::treatNumChange, ResourceInfo::resourcesUpdate})
        observeOnStage(this, notice, &BuildingHospitalPopUpView::refreshTreatNum);
    observeOnStage(this, FireSoldierView::resetTreatNum, &BuildingHospitalPopUpView::resetTreatNum);
    observeOnStage(this, ArmyController::healingChange, &BuildingHospitalPopUpView::healthCallBack,
                   Missed::forget);
    // Can't be called directly here: it gives up when m_soldierIds is empty, and that is filled
    // only once refreshView has run.
    scheduleOnce(&BuildingHospitalPopUpView::selectAllOne, 0.1f);
    return true;
}

// The list gets all the extra height: container and background grow by it and the lower part moves
// down as far. The backgrounds move by half, which keeps the top edge of one that grows around its
// middle. The half is taken between whole numbers, so 101 gives 50.
void BuildingHospitalPopUpView::fitWindow()
{
    changeBGMaxHeight(m_buildBG);
    const int extra = static_cast<int>(getExtendHeight());
    const auto growth = static_cast<float>(extra);
    const auto half = static_cast<float>(extra / 2);
    m_listContainer->growBy(0, growth);
    m_downNode->moveBy(0, -growth);
    m_renderBG->growBy(0, growth);
    m_renderBG->moveBy(0, -half);
    m_buildBG->moveBy(0, -half);
}

void BuildingHospitalPopUpView::showCaptions()
{
    m_healthLabel->setString(localText("102147"));
    m_healInstantBtnText->setString(localText("102146"));
    m_healInstantBtnText->setMaxScaleXByWidth(240);
    m_selText->setString(localText("102145"));
    m_selectLabel->setString(localText("102145"));
    m_goldText->setString("0");
    m_tipTxt->setString(localText("138081"));
    m_noJnjureTxt->setString(localText("102284"));
}

// Switches the icon off as well, so that it can't open the tool panel for a resource that the city
// hasn't opened yet.
void BuildingHospitalPopUpView::ResourceBar::hide()
{
    node->setVisible(false);
    icon->setEnabled(false);
}

/** Only the resources that the city has opened. */
void BuildingHospitalPopUpView::arrangeResourceBars()
{
    FunBuildController* buildings = FunBuildController::getInstance();
    const bool hasIron = buildings->getMainCityLv() >= buildings->m_ironOpenLv;
    const bool hasStone = buildings->getMainCityLv() >= buildings->m_stoneOpenLv;
    if (!hasIron)
        m_bars[iron].hide();
    if (!hasStone)
        m_bars[stone].hide();
    // Wood and food stay in every case. If both others are gone, these two get a common height; if
    // only iron is gone, stone moves over. With stone closed and iron open, the places from the
    // layout are kept.
    if (!hasIron && !hasStone)
    {
        m_bars[wood].node->setPositionY(25);
        m_bars[food].node->setPositionY(25);
    }
    else if (!hasIron)
        m_bars[stone].node->setPositionX(-179);
}

// The names have to match those in the layout. The bars need their names spelled out, because
// their fields sit in an array and not in members of the same name.
bool BuildingHospitalPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_allBtn, m_selectBtn, m_yesSprite, m_selText, m_selectLabel, m_healthBtn, m_healthLabel,
                 m_instantBtn, m_healInstantBtnText, m_goldText, m_timeText, m_troopText, m_listContainer,
                 m_downNode, m_buildBG, m_renderBG)
        .as("m_woodNode", m_bars[wood].node)
        .as("m_woodIcon", m_bars[wood].icon)
        .as("m_woodText", m_bars[wood].cost)
        .as("m_woodLabel", m_bars[wood].held)
        .as("m_stoneNode", m_bars[stone].node)
        .as("m_stoneIcon", m_bars[stone].icon)
        .as("m_stoneText", m_bars[stone].cost)
        .as("m_stoneLabel", m_bars[stone].held)
        .as("m_ironNode", m_bars[iron].node)
        .as("m_ironIcon", m_bars[iron].icon)
        .as("m_ironText", m_bars[iron].cost)
        .as("m_ironLabel", m_bars[iron].held)
        .as("m_foodNode", m_bars[food].node)
        .as("m_foodIcon", m_bars[food].icon)
        .as("m_foodText", m_bars[food].cost)
        .as("m_foodLabel", m_bars[food].held)
        .MEMBERS(m_needNode, m_tipTxt, m_noJnjureTxt, m_totalText, m_bgNode);
}

// Two selectors lead to onSelectClick, so both buttons flip the same tick. The icons share one
// template with the resource type fixed at binding, as a handler gets only the sender and the
// event.
ControlHandler BuildingHospitalPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAllClick", &BuildingHospitalPopUpView::onSelectClick)
        .does("onSelectClick", &BuildingHospitalPopUpView::onSelectClick)
        .does("onHealthClick", &BuildingHospitalPopUpView::onHealthClick)
        .does("onInstantClick", &BuildingHospitalPopUpView::onInstantClick)
        .does("onTipBtnClick", &BuildingHospitalPopUpView::onTipBtnClick)
        .does("onClickWoodIcon", &BuildingHospitalPopUpView::onClickResourceIcon<RewardController::wood>)
        .does("onClickStoneIcon", &BuildingHospitalPopUpView::onClickResourceIcon<RewardController::stone>)
        .does("onClickIronIcon", &BuildingHospitalPopUpView::onClickResourceIcon<RewardController::iron>)
        .does("onClickFoodIcon", &BuildingHospitalPopUpView::onClickResourceIcon<RewardController::food>);
}

void BuildingHospitalPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    refreshView(nullptr);
}

// The counts outlive the popup in GlobalData. Without the reset, the old choice would still stand
// when it is opened again.
void BuildingHospitalPopUpView::onExit()
{
    resetTreatNum(nullptr);
    PopupBaseView::onExit();
}

// What it shows

void BuildingHospitalPopUpView::refreshView(RefObject* /*unused*/)
{
    // Comparing the ids before and after tells whether the same rows are still needed. generateArr
    // has to run ahead of refreshTreatNum, because it cuts the counts that the bill adds up.
    const std::vector<std::string> before = m_soldierIds;
    generateArr();
    setNumText();
    if (m_soldierIds == before)
        refreshRows(); // the player may be typing into one, or dragging its slider
    else
        m_table->reloadInPlace();
    refreshTreatNum(nullptr);
    m_noJnjureTxt->setVisible(m_soldierIds.empty());
}

// Rows that aren't on show are skipped; rowAt fills them from the current data when they come up.
// The cast also gives null for a null cell.
void BuildingHospitalPopUpView::refreshRows()
{
    for (int i = 0; i < static_cast<int>(m_soldierIds.size()); ++i)
        if (auto* row = dynamic_cast<BuildingHospitalCell*>(m_table->shownCell(i)))
            row->setData(ArmyController::findWounded(m_soldierIds[i]), m_buildKey);
}

void BuildingHospitalPopUpView::generateArr()
{
    m_soldierIds.clear();
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
    {
        // With 50 chosen and only 30 left, 30 stay chosen. This is done for entries without
        // wounded too, so that their count drops to 0 although they get no row.
        wounded.toHeal = std::min(wounded.toHeal, wounded.dead); // others are healed meanwhile
        if (wounded.dead > 0)
            m_soldierIds.push_back(id);
    }
}

// Looks the soldier up by id, as the entry may have gone from the map since the ids were gathered;
// in that case there is no row.
TableViewCell* BuildingHospitalPopUpView::rowAt(int index)
{
    TreatInfo* wounded = ArmyController::findWounded(m_soldierIds[index]);
    if (!wounded)
        return nullptr;
    BuildingHospitalCell* row = m_table->cell<BuildingHospitalCell>(wounded, m_buildKey);
    row->setTag(100);
    return row;
}

void BuildingHospitalPopUpView::setNumText()
{
    ArmyController* army = ArmyController::getInstance();
    const int wounded = army->getTotalDead();
    const int beds = army->getMaxNumByType(ArmyController::woundedRoom, false);
    m_troopText->setString(isFree() ? localText("138097", {CC_ITOA(wounded)})
                                    : localText("102144", {CC_ITOA(wounded), CC_ITOA(beds)}));
    // The smaller number is 0 if nobody is wounded or if there are no beds. With 40 wounded and
    // 100 beds it is 40, and the buttons stay as they are.
    if (std::min(wounded, beds) != 0)
        return;
    m_allBtn->setEnabled(false); // until the popup is opened again
    m_selectBtn->setEnabled(false);
    enableHealing(false);
    m_goldText->setString("0");
}

// Works out one bill and spreads it over buttons, texts and bars, so that they agree. The time and
// the price are stored as well, for checkEmptyQuene and treat.
void BuildingHospitalPopUpView::refreshTreatNum(RefObject* /*unused*/)
{
    const Bill bill = billOfChoice();
    enableHealing(bill.soldiers > 0);
    m_totalTime = bill.seconds;
    m_timeText->setString(CCCommonUtils::timeLeftToCountDown(bill.seconds));
    // Healing at once costs the gold for what is missing plus the gold for the whole time. If the
    // first is 30 and the second 50, the price is 80; resources that are held lower it.
    m_instantPrice = bill.goldForMissing();
    addSaturating(m_instantPrice, CCCommonUtils::getGoldByTime(bill.seconds));
    m_goldText->setString(CC_ITOA(m_instantPrice));
    for (const int type : resourceTypes)
    {
        ResourceBar& bar = m_bars[type];
        const long held = CCCommonUtils::getCurResourceByType(type);
        // Red marks a resource that falls short; an exact match stays white.
        bar.cost->setColor(bill.missing(type) > 0 ? Color3B(255, 0, 0) : Color3B(255, 255, 255));
        bar.cost->setString(CC_ITOA_K(static_cast<long>(bill.resources[type])));
        bar.held->setString(std::string("/") + CC_ITOA_K(held));
    }
}

void BuildingHospitalPopUpView::enableHealing(bool enabled)
{
    m_instantBtn->setEnabled(enabled);
    m_healthBtn->setEnabled(enabled);
}

// The choice. Rows that are filled again report their counts, and the bill follows.

void BuildingHospitalPopUpView::selectAllOne(float /*delay*/)
{
    if (m_soldierIds.empty())
        return;
    // Only a fight between kingdoms has everybody chosen at the start. Otherwise the counts are
    // left alone, and the reload just has the rows filled again.
    if (isFree())
        chooseEverybody();
    else if (ArmyController::getInstance()->getTreatSolidierMaxNum() <= 0)
        return;
    m_table->reloadData();
}

// Leaves the rows and the stored time and price untouched. A caller that wants the list to show
// the zeros has to reload it, as onSelectClick and confirmCallBack do.
void BuildingHospitalPopUpView::resetTreatNum(RefObject* /*unused*/)
{
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        wounded.toHeal = 0;
    enableHealing(false);
}

void BuildingHospitalPopUpView::onSelectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_soldierIds.empty())
        return;
    // The tick flips first, and its new state decides: shown means everybody, hidden means nobody.
    m_yesSprite->setVisible(!m_yesSprite->isVisible());
    if (m_yesSprite->isVisible())
        chooseEverybody();
    else
        resetTreatNum(nullptr);
    m_table->reloadData();
}

// Healing

void BuildingHospitalPopUpView::treat(bool instant)
{
    // Healing at once has to pass the queue check too.
    if (!checkEmptyQuene())
        return;
    if (instant)
    {
        // Uses the price stored by the last refreshTreatNum, which is the one on the button, while
        // healing over time takes a new bill below.
        if (hasGold(m_instantPrice))
            sendCommand(true);
        return;
    }
    const Bill bill = billOfChoice();
    if (bill.isCovered() && bill.soldiers >= 1)
        return sendCommand(false);
    // Offers gold for the shortfall. The price is also given as a function, so that it can be
    // worked out again from the current choice. Going through treat once more sends a plain order
    // if the resources have come in meanwhile.
    openPopup(ConfirmDialogView::create(bill.missing(food), bill.missing(wood), bill.missing(iron),
                                        bill.missing(stone), 0, bill.goldForMissing(), this,
                                        &BuildingHospitalPopUpView::confirmCallBack, localText("102315"),
                                        localText("102147"))
                  ->costs([] { return billOfChoice().goldForMissing(); }, [this] { treat(false); }));
}

// Asks about a queue for the time stored by the last refreshTreatNum, and tells the player in red
// if there is none.
bool BuildingHospitalPopUpView::checkEmptyQuene()
{
    const int qid = QueueController::getInstance()->canMakeItemByType(QueueInfo::healing, m_totalTime);
    if (qid == QueueController::noQueue)
        CCCommonUtils::flyText(localText("102152"), {255, 0, 0});
    return qid != QueueController::noQueue;
}

void BuildingHospitalPopUpView::sendCommand(bool forGold)
{
    // The counts have to be copied into the order before the reset below, which would leave it
    // empty. With nobody chosen nothing is sent.
    if (ValueDict* counts = chosenCounts())
    {
        if (forGold)
            (new TreatStartUseGoldCommand(counts))->sendAndRelease();
        else
            (new TreatStartCommand(counts, 0))->sendAndRelease();
    }
    resetTreatNum(nullptr);
}

/** Gold pays for the resources that are missing. */
void BuildingHospitalPopUpView::confirmCallBack()
{
    // The price is worked out again, because the choice or the resources may have changed while
    // the dialog was open.
    if (!hasGold(billOfChoice().goldForMissing()))
        return;
    // The 1, against the 0 in sendCommand, marks an order in which gold covers the shortfall.
    if (ValueDict* counts = chosenCounts())
        (new TreatStartCommand(counts, 1))->sendAndRelease();
    resetTreatNum(nullptr);
    m_table->reloadData();
}

// The popup closes on the healing notice and not when the order is sent.
void BuildingHospitalPopUpView::healthCallBack(RefObject* /*unused*/)
{
    closeSelf();
}

void BuildingHospitalPopUpView::onHealthClick(RefObject* /*sender*/, unsigned /*event*/)
{
    treat(false);
}

void BuildingHospitalPopUpView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    treat(true);
}

void BuildingHospitalPopUpView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText(isFree() ? "138098" : "102316"),
                               static_cast<int>(HorizontalAlignment::center)));
}

template <int resourceType>
void BuildingHospitalPopUpView::onClickResourceIcon(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(UseResToolView::create(resourceType, "", ""));
}
