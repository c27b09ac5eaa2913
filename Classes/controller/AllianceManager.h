#pragma once

#include "Ext/CCSafeObject.h"
#include "model/RankType.h"

#include <map>
#include <set>
#include <string>
#include <vector>

class AllianceEventInfo;
class AllianceGiftInfo;
class AllianceInfo;
class PlayerInfo;
class ValueDict;

/** What the player does with alliances, and what he knows of them beyond his own one's record. */
class AllianceManager : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* helpNumChange =
        "msg_alliance_help_num_change";                                      // any badge has to count anew
    static constexpr const char* newHelp = "msg_alliance_new_help";          // the push's data
    static constexpr const char* helpAnswered = "msg_alliance_help_one_num"; // the push's data
    static constexpr const char* applyNumChange = "msg_change_alliance_apply_num";
    static constexpr const char* militaryNumChange = "msg_change_alliance_military_num";
    static constexpr const char* arrivalChange = "msg_change_alliance_team_arrive_time"; // "uuid" and "et"
    /** The player has come into an alliance or out of one; the record is the new one's. */
    static constexpr const char* membershipChange = "msg_alliance_membership";
    static constexpr const char* markLineChange = "msg_mark_line_al";
    static constexpr const char* eventAdded = "msg_add_alliance_event";
    static constexpr const char* memberChange =
        "msg_alliance_data_change"; // "playerId" and "rank", or who left
    static constexpr const char* leaderChange = "msg_alliance_Leader_change"; // the same of the former leader
    static constexpr const char* applicantAccepted = "msg_alliance_accept_one_player"; // his uid
    static constexpr const char* iconChange = "msg_change_alliance_icon";
    static constexpr const char* announceChange = "msg_change_alliance_announce"; // the player has written it
    static constexpr const char* viewClosed = "msg_alert_alliance_view_close";
    static constexpr const char* dailyProgress = "activity_daily_progress_refresh_data";
    static constexpr const char* teleportInvited = "msg.invite.teleport.send.success";
    static constexpr const char* headUpdate = "msg.alliance.head.update"; // an address or a picture's name
    static constexpr const char* addShip = "msg_add_alliance_ship";
    static constexpr const char* removeShip = "msg_remove_alliance_ship";
    static constexpr const char* zonesRefresh = "ALLIANCEZONEPOPVIEW_REFRESH";

    static constexpr const char* announcementKey = "notice_0123456789";

    /** The move that the world map offers once it is there; from `ItemId::randomMove` on, the item for it. */
    enum MoveType
    {
        noMove = 0,
        moveByInvitation = 1,
        moveToLeader = 2,
        moveToTerritory = 3
    };

    static AllianceManager* getInstance();
    static void purgeData();
    virtual bool init();

    /** Ranks go from 1 to 5; any other may nothing. */
    bool checkRight(RankType right, int rank) const;

    // Becoming a member
    /** The player is in the alliance that the server describes. */
    void enterAlliance(ValueDict* alliance);
    /** The shell's chat window learns the player's alliance and rank. */
    void tellChatWindow();
    /** Tells the chat window, and fetches what it lacks of the alliance's chat. */
    void enterAllianceChat();
    /** The push "push.newplayer.addal": a newcomer waits for his greeting. */
    void handleResponse(ValueDict* message);

    // The news
    /** Adds an event of the server's, or renews the one of that time. */
    void mergeEvent(ValueDict* event);
    void addAnnounceEvent();
    void clearEvents();
    /** All but the announcement; the server is asked for them anew. */
    void forgetNews();

    // Help
    /** Members who ask for stamina. Those who have queues to shorten are the alliance's "helpcount". */
    int staminaRequests = 0;
    /** Asks the members to help one of the player's queues. */
    void callHelp(int qid);
    /** Helps all members who have asked. */
    void sendHelpAllToServer();
    /** A member's request has come, which the player has to answer. */
    void addHelpRequest(const std::string& helpId);
    /** The player has answered it; "helpcount" is the caller's. */
    void noteHelpAnswered(const std::string& helpId);
    /** Others have done all that it needed: one less waits, unless the player has answered it before. */
    void endHelpRequest(const std::string& helpId);
    void forgetHelpRequests();
    /** The server has counted them anew; some may have ended unheard. */
    void forgetWaitingHelps() { m_waitingHelps.clear(); }

    // Inviting a member to move his city
    /** A tile of -1 is none. From rank 3 on. */
    void startInviteTeleport(const std::string& targetUid, const std::string& allianceId, int tileIndex);
    void endInviteTeleport();
    /** The player has moved as that mail invited him to. */
    void endTeleport(const std::string& mailUid);

    // Alliances for a player who has none
    /** Asks for alliances to recommend, when it is time to. */
    void starGetRecAlliance();
    void endGetRecAlliance(RefObject* result);
    /** Recommends an alliance when it is time to. */
    void showRecAlliance();
    /** Open ones first, and among them the strong. */
    static bool sortItem(const AllianceInfo* a, const AllianceInfo* b);
    /**
     * The alliance has taken the player in, who sees its page and greets its members; or it only has his
     * application by now, and he is told so.
     */
    static void joinAllianceSuccess(const std::string& allianceName);
    static void tellOfApplication(const std::string& allianceName);
    /** A leader's portrait. */
    void startGetAllianceUrl(const std::string& uid);
    void endGetAllianceUrl(ValueDict* params);

    // Views that others open. Where a building or a free march is lacking, the player is told instead.
    void openYuanYunView(int tileIndex);
    void openMarketView();
    void openAllianceTradeView(const std::string& uid, int castleLevel, int tileIndex);
    void openAllianceMassView(int tileIndex);
    void onAttackView(int tileIndex);

    bool getisOpenInMainUI() const { return isOpenInMainUI; }
    void setisOpenInMainUI(bool open) { isOpenInMainUI = open; }

    // Lists as last received, by the ids of their records
    template <class Record>
    using ById = std::map<std::string, CCSafeObject<Record>>;
    ById<AllianceInfo> appliedAllianceMap;
    ById<AllianceInfo> invitingAllianceMap;
    ById<PlayerInfo> applicantMap;
    ById<PlayerInfo> invitedPlayerMap;
    ById<PlayerInfo> rankMemberMap; // the members of the alliance that was asked for last
    ById<AllianceGiftInfo> giftMap;
    ById<AllianceEventInfo> eventMap;
    int pageCount = 0;
    bool joinListDirty = false; // the list of alliances no longer shows where the player has applied

    std::vector<CCSafeObject<AllianceInfo>> recAllianceList;
    int recAllianceIndex = 0; // the next to be shown
    std::map<std::string, std::string> headUrlMap;
    std::map<std::string, std::string> headNameMap;

    // The load while resources are chosen for a member, by weight
    int tradeTotal = 0;
    int tradeOtherTotal = 0;
    int tradeLimit = 0;

    // What the member list, the mail and the world map hand each other for a move
    int invitePointIndex = 0;
    int alMoveType = noMove;
    std::string inviteMailUid;
    int inviteMoveFlag = 0; // 1 while the map scrolls there

private:
    AllianceManager();
    ~AllianceManager() override;
    void loadRights();

    std::map<int, std::vector<int>> m_rights; // by rank, then by RankType
    // The server tells how many requests wait at the log-in, but not which.
    std::set<std::string> m_waitingHelps;
    std::set<std::string> m_answeredHelps;
    bool isOpenInMainUI = false;
};
