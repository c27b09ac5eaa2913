/*
 * Lets the player pick amounts to bring from the city into an alliance warehouse, or to fetch
 * back, and sends the march for them. Entering the stage asks the server for the warehouse's
 * detail; the answer sets the player's stored amounts in the shared resource data, and then the
 * rows are built from them. A moved slider posts a notice, on which the popup adds up the loads
 * and hands the sum back to the rows, since they share one room when storing. The direction is
 * fixed at creation and decides which limits hold and which column shows the city.
 */
#include "view/popup/alliance/TerritoryWarehouseView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
GlobalData* global()
{
    return GlobalData::shared();
}

int ownLevel()
{
    return FunBuildController::getInstance()->getMainCityLv();
}

int inCity(int type)
{
    return CCCommonUtils::getCurResourceByType(type);
}

// The order of the array is the rule: type 0 is wood, 1 stone, 2 iron and 3 food. It is indexed
// without a check, so no other type may be passed.
int inWarehouse(int type)
{
    const ResourceInfo& own = global()->resourceInfo;
    const int stored[] = {own.storedWood, own.storedStone, own.storedIron, own.storedFood};
    return stored[type];
}

// Gives the id of a text while the main city is below the level that opens this resource,
// otherwise an empty text.
const char* obstacleOf(int type)
{
    return ownLevel() < ResourceTransferRow::openLevel(type) ? "115088" : "";
}
} // namespace

// A resource

TerritoryWarehouseCell* TerritoryWarehouseCell::create(int storageLeft, int contentLeft, int row,
                                                       bool isStore)
{
    return createWith<TerritoryWarehouseCell>(&TerritoryWarehouseCell::init, storageLeft, contentLeft, row,
                                              isStore);
}

bool TerritoryWarehouseCell::init(int storageLeft, int contentLeft, int row, bool isStore)
{
    m_isStore = isStore;
    // The tighter limit counts: room for 3800 under one and 3000 under the other gives 3000.
    m_maxLoad = std::min(storageLeft, contentLeft);
    initRow(row, obstacleOf(kinds[row].type));
    return true;
}

long TerritoryWarehouseCell::getLoad() const
{
    // The cast stands before the product, so that the multiplication itself is done in long and
    // not in int.
    return static_cast<long>(getValue()) * CCCommonUtils::getResourceLoadByType(kind().type);
}

void TerritoryWarehouseCell::sliderMoved(float share)
{
    if (m_isStore)
        chooseToStore(share);
    else
    {
        // Taking out ignores weight, so the slider spans what is held: half of 800 is 400. A
        // negative amount counts as 0.
        const int held = std::max(inWarehouse(kind().type), 0);
        choose(share * static_cast<float>(held), held, held);
    }
    // Posted after the choice, because updateCurrentLoad reads the new amounts from the rows.
    post(changed, std::to_string(kind().type));
}

/** The right end is what the empty rows would leave room for. */
void TerritoryWarehouseCell::chooseToStore(float share)
{
    const int weight = CCCommonUtils::getResourceLoadByType(kind().type);
    const int stock = std::max(inCity(kind().type), 0);
    if (weight <= 0) // nothing but the stock limits what weighs nothing
        return choose(share * static_cast<float>(stock), stock, stock);
    // The weight is above 0 from here on, so both divisions are defined. The full slider stands
    // for this row filling the whole room alone.
    const int most = m_maxLoad / weight;
    // The total includes this row's own amount, which is therefore added back below. With a
    // maximum of 1000, a weight of 5, a total of 600, 40 chosen here and a stock of 100: most is
    // 200, room 80, left 60, and the amount can reach 60 + 40 = 100.
    const long room = std::max(m_maxLoad - m_totalLoad, 0L) / weight;
    const long left = std::max(stock - getValue(), 0);
    choose(share * static_cast<float>(most), most, static_cast<double>(std::min(room, left) + getValue()));
}

// The popup

TerritoryWarehouseView* TerritoryWarehouseView::create(int tileIndex, bool isStore)
{
    return createWith<TerritoryWarehouseView>(&TerritoryWarehouseView::init, tileIndex, isStore);
}

bool TerritoryWarehouseView::init(int tileIndex, bool isStore)
{
    m_tileIndex = tileIndex;
    m_isStore = isStore;
    useSheets(this, {504});
    if (!initFrame())
        return false;
    setTitleName(localText(isStore ? "115452" : "115456"));
    showDirection();
    // Only storing takes its limits from the player's level; for taking out, addRows sets them.
    if (isStore)
        getPlayerStorageLimit();
    showOpenKinds(ownLevel());

    WorldController* world = WorldController::getInstance();
    const double way = world->getMarchTime(WorldController::getIndexByPoint(world->selfCityPoint), tileIndex,
                                           WorldCityType::warehouse, MarchMethodType::warehouse, true, false);
    // There and back. The time is cut to whole thousands before it is doubled: 95500 gives 95 and
    // then 190, not 191.
    m_timeTxt->setString(CC_SECTOA(2 * (static_cast<int>(way) / 1000)));
    updateInfo();
    observeOnStage(this, TerritoryWarehouseCell::changed, &TerritoryWarehouseView::updateCurrentLoad);
    return true;
}

bool TerritoryWarehouseView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The parent tries the name first; the icons are looked up only if it did not take it.
    return ResourceTransferView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_cityIcon, m_cityIcon1, m_warehouseIcon, m_warehouseIcon1, m_warehouseIcon2);
}

void TerritoryWarehouseView::onEnter()
{
    PopupBaseView::onEnter();
    requestStored();
}

void TerritoryWarehouseView::requestStored()
{
    request(this, new AllianceTerritoryDetailCommand(m_tileIndex))
        .spinIn(m_infoList)
        .then(&TerritoryWarehouseView::onDetailCallback);
}

/** The log-in data leave out what lies in the warehouse, and its answer may be lost as well. */
void TerritoryWarehouseView::chooseAnew()
{
    // Rows that exist are rebuilt at once from the amounts already known, and again when the
    // answer comes. Without rows there is nothing to refresh yet.
    if (!m_cells.empty())
        showStock();
    requestStored();
}

/** What the goods leave stands above what they reach. */
void TerritoryWarehouseView::showDirection()
{
    m_cityNameTxt->setString(localText(m_isStore ? "115458" : "115364"));
    m_tradePlayerTxt->setString(localText(m_isStore ? "115453" : "115458"));
    m_infoTxt->setString(localText(m_isStore ? "115454" : "115457"));
    for (const auto& line : {m_rateTxt, m_loadTxt})
    {
        line->setVisible(m_isStore);
        line->setFontSize(byScreen(20, 40));
    }
    CCCommonUtils::setNodeShow(m_isStore, 2, m_cityIcon, m_warehouseIcon2);
    CCCommonUtils::setNodeShow(!m_isStore, 2, m_cityIcon1, m_warehouseIcon1);
    m_warehouseIcon->setVisible(false);
}

void TerritoryWarehouseView::getPlayerStorageLimit()
{
    // The record's id follows from the level: level 10 reads "100110". Without a record both
    // limits stay 0, which leaves no room to store what has weight.
    const std::string id = std::to_string(100100 + ownLevel());
    const ValueDict* level = LocalController::shared()->DBXMLManager()->findObject(id);
    if (!level)
        return;
    m_storageLimit = level->getInt("storage");
    // The bonus is added as an amount, not as a percentage, and raises the storage limit alone:
    // 100000 with an effect of 2500 gives 102500. The content limit stays as the record has it.
    if (global()->playerInfo.isInAlliance())
        m_storageLimit = static_cast<int>(static_cast<float>(m_storageLimit) +
                                          CCCommonUtils::getEffectValueByNum(EffectId::warehouseRoom));
    m_contentLimit = level->getInt("content");
}

// What lies in the warehouse

void TerritoryWarehouseView::onDetailCallback(ValueDict* params)
{
    readStored(params);
    showStock();
}

void TerritoryWarehouseView::showStock()
{
    showAmounts();
    addRows();
    updateTradeData(false);
}

void TerritoryWarehouseView::readStored(const ValueDict* params)
{
    ResourceInfo& own = global()->resourceInfo;
    // Cleared first, because a player without an entry in the list has nothing stored, and older
    // amounts must not remain.
    own.storedWood = own.storedFood = own.storedStone = own.storedIron = 0;
    for (const ValueDict* member : params->records("resourceList"))
    {
        if (member->getText("uid") != global()->playerInfo.uid)
            continue;
        member->read("wood", own.storedWood);
        member->read("food", own.storedFood);
        member->read("stone", own.storedStone);
        member->read("iron", own.storedIron);
        return;
    }
}

void TerritoryWarehouseView::showAmounts()
{
    for (int row = 0; row < kinds; ++row)
    {
        // The stocks column shows where the goods leave and the received column where they arrive,
        // so city and warehouse swap columns with the direction.
        const int type = ResourceTransferRow::kinds[row].type;
        (m_isStore ? m_stocks : m_received)[row]->setString(CC_CMDITOA(inCity(type)));
        (m_isStore ? m_received : m_stocks)[row]->setString(CC_ITOA(inWarehouse(type)));
    }
}

void TerritoryWarehouseView::addRows()
{
    // For taking out, both limits are the whole stored total, and nothing is subtracted from them
    // below.
    if (!m_isStore)
        m_storageLimit = m_contentLimit = global()->territoryStorageTotal;
    // What is already stored uses up the limit: 5000 with 1200 stored leaves 3800. If more is
    // stored than the limit allows, the room is 0 and not negative.
    const int storageLeft =
        m_isStore ? std::max(m_storageLimit - global()->territoryStorage, 0) : m_storageLimit;
    const int contentLeft =
        m_isStore ? std::max(m_contentLimit - global()->territoryStorageTotal, 0) : m_contentLimit;
    m_currentLoad = 0;
    setRows([=, this](int row)
            { return TerritoryWarehouseCell::create(storageLeft, contentLeft, row, m_isStore); });
}

// While the player chooses

void TerritoryWarehouseView::updateCurrentLoad(RefObject* /*type*/)
{
    holdList();
    // Summed anew from the rows on each notice, so the total cannot drift from what they show.
    m_currentLoad = 0;
    for (size_t row = 0; row < m_cells.size(); ++row)
    {
        const auto* cell = static_cast<TerritoryWarehouseCell*>(m_cells[row]);
        const int type = cell->kind().type;
        // Shows the amount at the destination and what would be added to it, such as "1200+300".
        std::string there = CC_ITOA(m_isStore ? inWarehouse(type) : inCity(type));
        if (cell->getLoad() != 0)
            there += "+" + std::to_string(cell->getValue());
        m_received[row]->setString(there);
        m_currentLoad += cell->getLoad();
    }
    // Needs a second pass: a row may get the total only once the loads of all rows are in it. The
    // cast holds because addRows creates no other kind of cell.
    for (ResourceTransferRow* cell : m_cells)
        static_cast<TerritoryWarehouseCell*>(cell)->setData(m_currentLoad);
    updateTradeData(false);
}

void TerritoryWarehouseView::updateTradeData(bool flash)
{
    const std::tuple<const Bound<CCLabelQJ>&, const char*, long, long> lines[] = {
        {m_rateTxt, "115451", m_currentLoad + global()->territoryStorage, m_storageLimit},
        {m_loadTxt, "115450", m_currentLoad + global()->territoryStorageTotal, m_contentLimit}};
    for (const auto& [line, textId, load, limit] : lines)
    {
        line->setString(localText(textId) + CC_ITOA_K(load) + "/" + CC_ITOA_K(limit));
        // A full limit flashes as well as an exceeded one, but only when the caller asks for it.
        if (flash && load >= limit)
            flashLine(line);
    }
    m_btnTrade->setEnabled(m_currentLoad != 0);
}

void TerritoryWarehouseView::updateInfo()
{
    updateTradeData(false);
    // Comes after updateTradeData, which sets the button by the chosen load, so that it ends up
    // disabled here in any case.
    m_btnTrade->setEnabled(false);
}

void TerritoryWarehouseView::showStocks()
{
    // Only storing shows the city in the stocks column. For taking out, the loop ends before its
    // first step and the warehouse's amounts stay.
    for (int row = 0; m_isStore && row < kinds; ++row)
        m_stocks[row]->setString(CC_CMDITOA(inCity(ResourceTransferRow::kinds[row].type)));
}

void TerritoryWarehouseView::onBtnTradeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    sendMarch(m_tileIndex, MarchMethodType::warehouse,
              m_isStore ? WorldMarchCommand::deliver : WorldMarchCommand::withdraw);
}
