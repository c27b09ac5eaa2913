/*
 * Holds the part of ActivityController that reads the trial's settings, sets its gold prices and
 * keeps the dragon battle's data. The two parse methods fill price lists from the log-in
 * configuration, and the price getters pick from them by the number of purchases made.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "model/ServerTime.h"

#include <algorithm>

namespace
{
/** "10;20;30"; the list stays when the key is absent. */
void readList(const ValueDict* config, const char* key, std::vector<int>& list)
{
    if (config->has(key))
        list = numbersOf(config->getText(key));
}

/** The last price holds for all further purchases. */
int priceAfter(int purchases, const std::vector<int>& prices)
{
    // With prices 10, 20 and 30, no purchase yet gives 10, and five purchases give index min(5, 2)
    // = 2, so 30. Without a list the price is 0.
    return prices.empty() ? 0 : prices[std::min<size_t>(purchases, prices.size() - 1)];
}
} // namespace

void ActivityController::parseActConfig(ValueDict* config)
{
    readList(config, "k4", m_trialAtkHurts);
    config->read("k8", m_trialBuyAtkNum);
    config->read("k9", m_eventPopTimes);
    config->read("k11", m_bigStrengthMultiple);
    readList(config, "k12", m_trialRewardBands);
}

// Keys such as "k8" and "k9" mean other settings here than in parseActConfig(), so the two
// dictionaries must not be swapped.
void ActivityController::parseActConfig2(ValueDict* config)
{
    readList(config, "k8", m_newTrialGolds);
    readList(config, "k9", m_moreAtkGolds);
    readList(config, "k10", m_bigStrengthGolds);
    if (config->has("k11"))
        m_trialOpen = CCCommonUtils::checkVersion(config->getText("k11"));
}

int ActivityController::getNewTrialGold()
{
    // The purchases count for one day: when the trial was last read on an earlier day, the count
    // restarts and the first price holds again. This getter therefore changes state.
    if (!checkIsToday(m_trialStamp))
        m_buyTrial = 0;
    return priceAfter(m_buyTrial, m_newTrialGolds);
}

int ActivityController::getMoredAtkGold()
{
    return priceAfter(m_buyAtk, m_moreAtkGolds);
}

int ActivityController::getBigStrengthGold()
{
    return priceAfter(m_chargeAtkTimes, m_bigStrengthGolds);
}

// The dragon battle

void ActivityController::initCatalog()
{
    for (const ValueDict* row : rowsOf("wa_rank"))
        m_dragonRankInfos[row->getText("rank") + "_" + row->getText("level")] = DragonRankInfo(row);
}

void ActivityController::parssDragonData(ValueDict* data)
{
    if (!data)
        return;
    data->read("state", m_dragonBattleState);
    data->read("teamApplyState", m_teamApplyState);
    readWorldTime(data, "fightBeginTime", m_fightBeginTime);
    readWorldTime(data, "applyEndTime", m_applyEndTime);
    // An update without "enemy" keeps the opponent known so far.
    if (data->has("enemy"))
        m_dragonEnemy = data->dict("enemy");
}

bool ActivityController::checkOpenDragonBattle()
{
    // Both the switch and the version check must agree.
    return m_dragonBattleOpen != 0 && CCCommonUtils::checkVersion(m_dragonBattleVersion);
}
