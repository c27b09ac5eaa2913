/*
 * Runs the popup that sends resources to another player's city. It opens either with a receiver at
 * hand or by user id, in which case a request fetches the player first and getPlayerData then
 * calls init. The market's tax and load limit are read once in init. After that each slider move
 * posts a notice, and updateTradeValue sums the rows again and writes the totals to
 * AllianceManager, where the rows read them for their own limits.
 */
#include "view/popup/alliance/AllianceResourceTradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/ProfileCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/PlayerInfo.h"
#include "view/popup/alliance/AllianceResourceCell.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
AllianceManager* trade()
{
    return AllianceManager::getInstance();
}

std::string shortStock(int row)
{
    return CC_ITOA_K(
        static_cast<long>(CCCommonUtils::getCurResourceByType(ResourceTransferRow::kinds[row].type)));
}
} // namespace

AllianceResourceTradeView* AllianceResourceTradeView::create(PlayerInfo* receiver)
{
    return createWith<AllianceResourceTradeView>(&AllianceResourceTradeView::init, receiver);
}

AllianceResourceTradeView::~AllianceResourceTradeView() = default;

// The view exists before it has a receiver: point and city level are kept in it until the reply
// arrives, and init runs only then.
void AllianceResourceTradeView::createResurceTradeByUid(const std::string& uid, int pointId, int cityLv)
{
    auto* view = new AllianceResourceTradeView;
    view->m_pointId = pointId;
    view->m_cityLv = cityLv;
    request(view, new GetUserInfoCommand(uid)).waitOnScreen().then(&AllianceResourceTradeView::getPlayerData);
    view->release(); // the request keeps it
}

void AllianceResourceTradeView::getPlayerData(ValueDict* params)
{
    // A reply without the field counts as 1 and goes on. 0 tells the player why nothing opens, and
    // other values end here without a word.
    const int hasMarket = params->getInt("market", 1);
    if (hasMarket == 0)
        CCCommonUtils::flyText(localText("115500"));
    if (hasMarket != 1)
        return;
    const CCSafeObject<PlayerInfo> receiver = new PlayerInfo;
    // Gives up the reference from new; the CCSafeObject holds its own.
    receiver->release();
    receiver->updateInfo(params);
    // Point and level come from the caller and are set after updateInfo, so that they win over
    // what the reply may have filled in. Both must be there before init, which reads them for the
    // march time and the open kinds.
    receiver->pointId = m_pointId;
    receiver->mainCityLv = m_cityLv;
    if (init(receiver))
        openPanel(this);
}

bool AllianceResourceTradeView::init(PlayerInfo* receiver)
{
    if (!initFrame())
        return false;
    // Set before the rows are made, since the row builder passes m_info on.
    m_info = receiver;
    setTitleName(localText("108729"));
    m_cityNameTxt->setString(localText("115071"));
    m_tradePlayerTxt->setString(localText("115073", {receiver->name}));
    m_infoTxt->setString(localText("108729"));
    setRows([this](int row) { return AllianceResourceCell::create(m_info, row); });
    showOpenKinds(receiver->mainCityLv);

    WorldController* world = WorldController::getInstance();
    const double time =
        world->getMarchTime(WorldController::getIndexByPoint(world->selfCityPoint), receiver->pointId,
                            WorldCityType::city, MarchMethodType::trade, true, false);
    // From milliseconds to whole seconds: 90500 becomes 90.
    m_timeTxt->setString(CC_SECTOA(static_cast<int>(time / 1000)));
    // Has to precede updateInfo, which prints the tax and the limit.
    readMarket();
    updateInfo();
    observeOnStage(this, AllianceResourceCell::changed, &AllianceResourceTradeView::updateTradeValue);
    return true;
}

// Without a market the limit stays 1000 and the tax 22 percent. With one, effects raise the limit
// and lower the tax: a para1 of 5000 with an effect of 500 gives 5500, a para2 of 20 with an
// effect of 3 gives 17 percent. Fractions are cut off.
void AllianceResourceTradeView::readMarket()
{
    trade()->tradeLimit = 1000;
    m_taxPercent = 22;
    FunBuildController* buildings = FunBuildController::getInstance();
    const int key = buildings->getMaxLvBuildByType(FunBuildController::market);
    if (const FunBuildInfo* building = key > 0 ? buildings->getFunbuildById_2(key) : nullptr)
    {
        trade()->tradeLimit = static_cast<int>(static_cast<float>(building->para1) +
                                               CCCommonUtils::getEffectValueByNum(EffectId::tradeLoad));
        m_taxPercent = static_cast<int>(static_cast<float>(building->para2) -
                                        CCCommonUtils::getEffectValueByNum(EffectId::taxCut));
    }
    trade()->tradeOtherTotal = 0;
}

// What it shows

void AllianceResourceTradeView::updateInfo()
{
    showStocks();
    for (const auto& received : m_received)
        received->setString("0");
    // The total lives in the shared manager and may stem from an earlier popup. At 0 it also makes
    // updateTradeData disable the trade button.
    trade()->tradeTotal = 0;
    updateTradeData(false);
}

void AllianceResourceTradeView::updateTradeData(bool flash)
{
    const int total = trade()->tradeTotal;
    const int limit = trade()->tradeLimit;
    m_rateTxt->setString(localText("115072", {std::to_string(m_taxPercent) + "%"}));
    m_loadTxt->setString(localText("115074", {std::to_string(total) + "/" + std::to_string(limit)}));
    if (flash && total >= limit)
        flashLine(m_loadTxt);
    m_btnTrade->setEnabled(total > 0);
}

// Sums every row anew instead of adding differences. If the changed row loads 200 and another one
// 300, the total is 500 and the others' total 300.
void AllianceResourceTradeView::updateTradeValue(RefObject* type)
{
    holdList();
    const std::string changed = textIn(type);
    int total = 0;
    int others = 0;
    for (size_t row = 0; row < m_cells.size(); ++row)
    {
        // The cast holds because the builder given to setRows in init makes just this kind of
        // cell.
        const auto* cell = static_cast<AllianceResourceCell*>(m_cells[row]);
        // The tax reduces what arrives, not what is loaded: at 22 percent, 1000 sent shows 780
        // received, while getLoad still counts the full amount.
        const double received = cell->getValue() * (1 - m_taxPercent * 0.01);
        m_received[row]->setString(CC_ITOA(received));
        total += cell->getLoad();
        if (changed != std::to_string(cell->kind().type))
            others += cell->getLoad();
    }
    trade()->tradeTotal = total;
    trade()->tradeOtherTotal = others;
    updateTradeData(false);
}

void AllianceResourceTradeView::showStocks()
{
    for (int row = 0; row < kinds; ++row)
        m_stocks[row]->setString(shortStock(row));
}

// Sending

void AllianceResourceTradeView::onBtnTradeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Point 0 stands for no place on the map, so there is nowhere to march to.
    if (m_info->pointId == 0)
        return CCCommonUtils::flyText(localText("138063"));
    sendMarch(m_info->pointId, MarchMethodType::trade, WorldMarchCommand::deliver);
}

void AllianceResourceTradeView::tradeSuccess(ValueDict* params)
{
    CCCommonUtils::flyHint("", "", localText("115089"), 2);
    ResourceTransferView::tradeSuccess(params);
}
