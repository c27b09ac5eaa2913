/*
 * Keeps the state of the alliance's sciences and carries the player's donations to them. The
 * entries are made once from the configuration rows; server lists, pushes and replies then only
 * fill in entries that exist, found by science id. The start functions send a command and leave
 * the local state alone, and the matching end functions take the reply over and post notices.
 * Replies also change the player's alliance info, gold and resources, which is why the notices
 * come after the data.
 */
#include "controller/ScienceController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/ScienceCommands.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/shapes/Request.h"

// The alliance's sciences, and the player's donations to them.

void ScienceController::loadAllianceSciences()
{
    for (ValueDict* row : rowsOf("alliancescience"))
    {
        const AllianceScienceInfo science(row);
        // Hidden sciences get no entry, so findAllianceScience returns null for them and whatever
        // the server later sends about them is skipped.
        if (science.hide != 0)
            continue;
        m_allianceSciences[science.id] = science;
        m_floorSciences[science.floor].push_back(science.id);
    }
}

AllianceScienceInfo* ScienceController::findAllianceScience(int scienceId)
{
    const auto science = m_allianceSciences.find(scienceId);
    return science == m_allianceSciences.end() ? nullptr : &science->second;
}

void ScienceController::initAllianceScienceData(ValueArray* list)
{
    if (!list)
        return;
    for (ValueDict* state : recordsOf(list))
    {
        AllianceScienceInfo* science = findAllianceScience(state->getInt("scienceId"));
        if (!science)
            continue;
        science->SetInfoFromServer(state, false);
        // The effects are counted again after the new state is in, since they are to follow from
        // it. The notice goes out once, after the whole list.
        science->recountEffects();
    }
    post(allianceDataUpdate);
}

void ScienceController::pushUpdateAllInfo(ValueDict* params)
{
    const int scienceId = params->getInt("scienceId");
    if (AllianceScienceInfo* science = findAllianceScience(scienceId))
        science->UpdatePushInfo(params);
    // Posted for an unknown science too, so an observer must not take the id as proof of an entry.
    post(alliancePush, scienceId);
}

void ScienceController::onQuitAlliance()
{
    m_allianceEffects.clear();
    // The entries stay and only their state is reset. The configuration is loaded in the
    // constructor alone, so erasing them would leave the next alliance without sciences.
    for (auto& [id, science] : m_allianceSciences)
        science.reset();
}

int ScienceController::getTotalAllScPoints()
{
    int points = 0;
    for (const auto& [id, science] : m_allianceSciences)
        points += science.level;
    return points;
}

int ScienceController::findResearchingAlSc()
{
    const int now = worldTime();
    // A finish time that equals the present counts as finished. 0 means that none is running, and
    // startResearchAllSc relies on this by testing for an id above 0.
    for (const auto& [id, science] : m_allianceSciences)
        if (science.finishTime > now)
            return id;
    return 0;
}

bool ScienceController::startResearchAllSc(int scienceId)
{
    // One research at a time: while another runs, a hint is shown, nothing is sent and the caller
    // gets false. True means only that the command went out, not that the server agreed.
    if (findResearchingAlSc() > 0)
    {
        hint("115807", {""});
        return false;
    }
    (new AllScienceResearchCommand(scienceId))->sendAndRelease();
    return true;
}

// Donations

static void takeCoolDown(const ValueDict* params)
{
    // The whole-number division makes 999 into 0 and 1000 into 1. A value below 1000 therefore
    // leaves the old time standing, and a caller who wants it gone must clear it first.
    if (params->getLong("donateCDTime") / 1000 > 0)
        player().allianceInfo.donateCDTime = worldTimeIn(params, "donateCDTime");
}

bool ScienceController::startDonate(int scienceId, int option)
{
    request(this, new AllScienceDonateCommand(scienceId, option)).waitOnScreen().send();
    return true;
}

void ScienceController::endDonate(ValueDict* params)
{
    // A refusal leaves offers, points and costs as they were. donateChange is posted all the same,
    // so that observers learn that the request has ended.
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        CCCommonUtils::flyText(localText(error));
        return post(donateChange);
    }
    // Each donation voids all offers; only those of the same science come with the reply.
    for (auto& [id, science] : m_allianceSciences)
        science.withdrawOffers();

    AllianceInfo& alliance = player().allianceInfo;
    params->read("point", alliance.point);
    if (params->read("accPoint", alliance.accPoint))
        post(alliancePoint);
    params->read("donateAvailable", alliance.donateAvailable);
    takeCoolDown(params);
    takeGold(params, "gold");
    if (params->has("resource"))
        GlobalData::shared()->resourceInfo.setResourceData(params->dict("resource"));

    const int scienceId = params->getInt("scienceId");
    if (AllianceScienceInfo* science = findAllianceScience(scienceId))
    {
        // The new offers must be read after the withdrawal above, which would otherwise take them
        // away again.
        if (params->has("options"))
            science->SetInfoFromServer(params->dict("options"), true);
        science->UpdatePushInfo(params);
        // A contribution of zero or less does not overwrite the known one, while the number of
        // rewards below is replaced each time.
        if (const int contribution = params->getInt("allianceCurrentContribution"); contribution > 0)
            alliance.allianceCurrentContribution = contribution;
        alliance.allianceContributionRewardNum = params->getInt("allianceContributionRewardNum");
        post("activity_daily_progress_refresh_data");
        post("msg_alliance_help_num_change");
    }
    post(donateChange);
    post(alliancePush, scienceId);
}

bool ScienceController::startDonateRefresh(int scienceId)
{
    (new AllScienceDonateRefreshCommand(scienceId))->sendAndRelease();
    return true;
}

void ScienceController::endDonateRefresh(ValueDict* params)
{
    // Here the reply itself holds the science's new offers, whereas after a donation they lie
    // under "options".
    if (AllianceScienceInfo* science = findAllianceScience(params->getInt("scienceId")))
        science->SetInfoFromServer(params, true);
    post(donateChange);
}

bool ScienceController::costCDDonate()
{
    (new AllScienceDonateCDCommand)->sendAndRelease();
    return true;
}

void ScienceController::endCDDonate(ValueDict* params)
{
    // Nothing was paid for a refusal, so the wait goes on.
    if (params->getText("errorCode").empty())
    {
        AllianceInfo& alliance = player().allianceInfo;
        takeGold(params, "gold");
        // Cleared first because takeCoolDown writes only a time that is above zero; without this
        // the old wait would outlast the payment. A new wait in the reply then replaces the zero.
        alliance.donateCDTime = 0;
        takeCoolDown(params);
        alliance.donateAvailable = 1;
    }
    post(donateChange);
}
