/*
 * Keeps what the player knows of his alliance beyond its own record: the rights of the ranks, the
 * news, the requests for help and the invitations to move. Commands go to the server from here,
 * and what comes back is written into this object or into the shared AllianceInfo, mostly followed
 * by a notice for the views. The number of waiting requests lives in the alliance's record, while
 * two sets of ids kept here decide whether a request that ends may still lower it, so the number
 * and the sets have to change together. The rights are filled by init; until then checkRight
 * refuses all ranks.
 */
#include "controller/AllianceManager.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/AllianceHelpCommands.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/push/PushBase.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "model/AllianceEventInfo.h"
#include "model/AllianceGiftInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/QueueInfo.h"

#include <algorithm>

namespace
{
OnlyOne<AllianceManager> instance;

/** The columns of the table of ranks, in the order of RankType. */
constexpr const char* rightColumns[] = {"rankname",
                                        "flag",
                                        "briefname",
                                        "name",
                                        "dissolve",
                                        "transfer",
                                        "kick",
                                        "slogan",
                                        "recruitment",
                                        "invite",
                                        "announcement",
                                        "alliancelanguage",
                                        "allianceshop",
                                        "alliancescience",
                                        "allianceactivity",
                                        "comment",
                                        "rankdown",
                                        "rankup",
                                        "quit",
                                        "rankdetails",
                                        "help",
                                        "trade",
                                        "member",
                                        "allmail",
                                        "quest"};
// checkRight uses the number of a RankType as an index into a rank's row, so a right without its
// column would be read past the end. The assertion compares the counts alone: two names in the
// wrong order would still compile and swap two rights.
static_assert(std::size(rightColumns) == static_cast<size_t>(RankType::quests) + 1);

// A row's id less this number is the rank: row 7103 holds the rights of rank 3.
constexpr int rankRowBase = 7100;
constexpr int lowestRankToInvite = 3;
} // namespace

AllianceManager::AllianceManager() = default;

AllianceManager::~AllianceManager() = default;

AllianceManager* AllianceManager::getInstance()
{
    // The constructor is private. A lambda written inside a member function may call it, which
    // OnlyOne itself could not.
    return instance.get([] { return new AllianceManager; });
}

void AllianceManager::purgeData()
{
    instance.end();
}

bool AllianceManager::init()
{
    addAnnounceEvent();
    loadRights();
    return true;
}

// Rights

void AllianceManager::loadRights()
{
    for (const ValueDict* row : rowsOf("rank"))
    {
        const int rank = row->getInt("id") - rankRowBase;
        // Row 7100 would be rank 0 and is passed over, as is any row beyond the leader's.
        if (rank < 1 || rank > AllianceInfo::leaderRank)
            continue;
        // The values are appended in the order of the columns, which makes the position in the row
        // equal to the number of the RankType.
        for (const char* column : rightColumns)
            m_rights[rank].push_back(row->getInt(column));
    }
}

bool AllianceManager::checkRight(RankType right, int rank) const
{
    const auto rights = m_rights.find(rank);
    // A rank without a row is refused, and so is any value other than 1. The index is not checked,
    // because loadRights gives each rank it knows a value for all columns.
    return rights != m_rights.end() && rights->second[static_cast<size_t>(right)] == 1;
}

// Becoming a member

void AllianceManager::enterAlliance(ValueDict* alliance)
{
    // The record has to be filled first: the id is read from it, and whoever hears the notice
    // looks there for the new alliance.
    player().allianceInfo.updateAllianceInfo(alliance);
    player().setAllianceId(player().allianceInfo.uid);
    post(membershipChange);
}

void AllianceManager::tellChatWindow()
{
    ChatServiceGlintbox::setPlayerAllianceInfo(player().allianceInfo.abbr, player().getAllianceId(),
                                               player().allianceInfo.rank, player().isFirstJoinAlliance != 0);
}

void AllianceManager::enterAllianceChat()
{
    tellChatWindow();
    ChatController::getInstance()->getNewMsg(ChatServiceGlintbox::getChannelInfo());
}

void AllianceManager::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOrEmpty(message);
    if (const std::string error = params->getText("errorCode"); !error.empty())
        return CCCommonUtils::flyText(error);
    GlobalData* game = GlobalData::shared();
    // The player is not to greet himself.
    if (params->getText("uid") == game->playerInfo.uid)
        return;
    game->allianceNewPlayers.push({.uid = params->getText("uid"),
                                   .name = params->getText("name"),
                                   .pic = params->getText("pic"),
                                   .picVer = params->getText("picVer"),
                                   .msgType = params->getInt("msgType")});
}

// The news

void AllianceManager::mergeEvent(ValueDict* event)
{
    // The brackets make an empty entry for a time not seen before, and the reference lets the new
    // record be stored there. Two events with the same "ct" share one record, and the later one is
    // parsed over the earlier.
    CCSafeObject<AllianceEventInfo>& record = eventMap[event->getText("ct")];
    if (!record)
        record = AllianceEventInfo::create();
    record->parse(event);
}

// The announcement sits among the events under a fixed key instead of a time. The first call dates
// it by the alliance's own firstUpdateTime, later ones by the server's clock. After clearEvents
// the next call counts as the first again.
void AllianceManager::addAnnounceEvent()
{
    CCSafeObject<AllianceEventInfo>& record = eventMap[announcementKey];
    if (record)
    {
        record->time = serverTime();
    }
    else
    {
        record = AllianceEventInfo::create();
        record->type = AllianceEventInfo::announcement;
        record->time = AllianceInfo::own().firstUpdateTime;
    }
    record->content = AllianceInfo::own().announce;
}

void AllianceManager::clearEvents()
{
    eventMap.clear();
}

void AllianceManager::forgetNews()
{
    // The announcement is made from the alliance's record and does not come with the server's
    // events, so asking for those anew would not bring it back.
    std::erase_if(eventMap, [](const auto& event) { return event.first != announcementKey; });
}

// Help

void AllianceManager::callHelp(int qid)
{
    auto& queues = GlobalData::shared()->queueMap;
    const auto found = queues.find(qid);
    if (found == queues.end())
        return;
    QueueInfo& queue = found->second;
    // Cleared without waiting for the answer, so that the queue does not offer the same request
    // twice.
    queue.canHelp = false;
    (new AllianceCallHelpCommand(queue.uuid, queue.type, std::to_string(queue.itemId)))->sendAndRelease();
}

void AllianceManager::sendHelpAllToServer()
{
    (new AllianceHelpAllCommand)->sendAndRelease();
    AllianceInfo::own().helpcount = 0;
    // Kept as answered, so that word of their end does not lower the number later. An id that is
    // in both sets stays behind in a merge, which is why the waiting ones are cleared as well.
    m_answeredHelps.merge(m_waitingHelps);
    m_waitingHelps.clear();
    post(helpNumChange);
}

void AllianceManager::addHelpRequest(const std::string& helpId)
{
    ++AllianceInfo::own().helpcount;
    m_waitingHelps.insert(helpId);
}

void AllianceManager::noteHelpAnswered(const std::string& helpId)
{
    m_waitingHelps.erase(helpId);
    m_answeredHelps.insert(helpId);
}

// With a number of 3 and one known id waiting, two requests date from before the log-in. If an
// unknown id ends, 3 is more than 1 and the number falls to 2. Once it equals the known ones, a
// further unknown id changes nothing.
void AllianceManager::endHelpRequest(const std::string& helpId)
{
    int& count = AllianceInfo::own().helpcount;
    const bool isKnown = m_waitingHelps.erase(helpId) != 0;
    // An answered request has been taken off the number already, so it must not pass for one from
    // before the log-in.
    const bool isFromLogIn =
        !m_answeredHelps.contains(helpId) && count > static_cast<int>(m_waitingHelps.size());
    if (isKnown || isFromLogIn)
        count = std::max(count - 1, 0);
}

void AllianceManager::forgetHelpRequests()
{
    m_waitingHelps.clear();
    m_answeredHelps.clear();
}

// Inviting a member to move his city

void AllianceManager::startInviteTeleport(const std::string& targetUid, const std::string& allianceId,
                                          int tileIndex)
{
    const AllianceInfo& own = AllianceInfo::own();
    // Refused without a word to the player: an empty id, an alliance that is not his own, or a
    // rank below 3.
    if (targetUid.empty() || allianceId.empty() || allianceId != own.uid || own.rank < lowestRankToInvite)
        return;
    (new InviteTeleportCommand(targetUid, allianceId, tileIndex))->sendAndRelease();
}

void AllianceManager::endInviteTeleport()
{
    hint("115288");
    post(teleportInvited);
}

void AllianceManager::endTeleport(const std::string& mailUid)
{
    const auto& mails = GlobalData::shared()->mailMap;
    const auto found = mails.find(mailUid);
    // The mail may be gone from the map or of another type, in which case nothing is marked.
    if (found != mails.end() && found->second && found->second->type == MailType::teleportInvitation)
        found->second->teleportDeal = 1;
}
