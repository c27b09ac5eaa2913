/*
 * Turns replies with rankings into lists in `GlobalData`. A derived command supplies the request
 * key and, where they differ from the usual ones, the names under which the reply holds the rows
 * and the player's place. The base's `take` stores the rows with `replaceRows` and then posts a
 * notice. Listeners find the new list in `GlobalData`, so the notice has to come last.
 */
#include "Net/command/RankingCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceDonateInfo.h"
#include "model/AllianceRankInfo.h"
#include "model/GlobalData.h"
#include "model/PlayerRankInfo.h"

namespace
{
/** In the server's order. */
template <class Row, class... More>
void replaceRows(std::vector<CCSafeObject<Row>>& rows, const ValueArray* entries, More... more)
{
    // The old rows go first, so a reply with fewer entries leaves no stale rows behind.
    rows.clear();
    for (ValueDict* entry : recordsOf(entries))
        rows.emplace_back(Row::create())->update(entry, more...);
}
} // namespace

AllianceRankingCommand::AllianceRankingCommand(const char* key, const char* listKey)
    : AllianceCommand(key, {.error = codeDialog}), m_listKey(listKey)
{
}

void AllianceRankingCommand::take(ValueDict* params)
{
    RankListInfo& rankings = GlobalData::shared()->rankListInfo;
    params->read("selfRanking", rankings.selfAllianceRank);
    replaceRows(rankings.allianceRanks, params->getArray(m_listKey));
    post(received);
}

AllianceHoldtileRankCmd::AllianceHoldtileRankCmd() : AllianceRankingCommand("alliance.holdtile.rank", "rank")
{
}

void AllianceHoldtileRankCmd::take(ValueDict* params)
{
    // Has to be stored before the base's `take`, which posts the notice: listeners would otherwise
    // read the old number.
    params->read("selfTileNum", AllianceInfo::own().selfTileNum);
    AllianceRankingCommand::take(params);
}

PlayerRankingCommand::PlayerRankingCommand(const char* key, const char* listKey, const char* placeKey)
    : AllianceCommand(key, {.error = codeDialog}), m_listKey(listKey), m_placeKey(placeKey)
{
}

void PlayerRankingCommand::take(ValueDict* params)
{
    RankListInfo& rankings = GlobalData::shared()->rankListInfo;
    // The key is "selfRanking" unless a derived class names another, as the dragon ranking does
    // with "self".
    params->read(m_placeKey, rankings.selfPlayerRank);
    replaceRows(rankings.playerRanks, params->getArray(m_listKey));
    post(received);
}

DonationRankingCommand::DonationRankingCommand(const char* key, List list)
    : AllianceCommand(key, {.error = codeDialog}), m_list(list)
{
}

void DonationRankingCommand::take(ValueDict* params)
{
    // The same time goes to the update of each row, divided by 1000: 90000 arrives as 90.
    replaceRows(GlobalData::shared()->*m_list, params->getArray("donateRank"),
                params->getDouble("refreshTime") / 1000);
    post(getCommand());
}

AllianceDonateAllCommand::AllianceDonateAllCommand()
    : DonationRankingCommand("al.donate.rank.all", &GlobalData::allianceDonateAll)
{
}

AllianceDonateTodayCommand::AllianceDonateTodayCommand()
    : DonationRankingCommand("al.donate.rank.today", &GlobalData::allianceDonateToday)
{
}

AllianceDonateWeekCommand::AllianceDonateWeekCommand()
    : DonationRankingCommand("al.donate.rank.week", &GlobalData::allianceDonateWeek)
{
}
