#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/MailType.h"

#include <string>
#include <vector>

class MailDialogInfo;

/**
 * A mail of any kind: a conversation, a notice, a report. What the lists show is there after `parse`; the
 * content comes when the mail is read, and the mail controller fills it in.
 */
class MailInfo : public RefObject
{
public:
    /** The `pointType` of a scout report whose scouts saw nothing: it is read as a plain mail. */
    static constexpr int scoutingFailed = 10000;

    static MailInfo* create();
    /** Leaves the content unread. A conversation keeps the messages that it has. */
    void parse(ValueDict* mail);
    /** A battle report that somebody shared in the chat. Both users and `reward` are there afterwards. */
    void parseBattleMail(ValueDict* report);
    /** What own and shared reports have in common. `reward` is there afterwards. */
    void readBattle(const ValueDict* report);
    void readPointType(const ValueDict* report);
    /** As the attacker, or as one who has reinforced him. */
    bool isPlayerAttacking() const;

    /**
     * A conversation that was opened from elsewhere, and that the box hasn't told of: it is kept under the
     * partner's uid until its next message, and is no row of the box.
     */
    bool isBegunHere() const
    {
        return dialogs && type != MailType::chatRoom && !uid.empty() && uid == fromUid;
    }
    /** The oldest first. A mail that is no conversation has none, and takes none. */
    std::vector<MailDialogInfo*> messages() const;
    void addNewerMessage(MailDialogInfo* message);
    void addOlderMessage(MailDialogInfo* message);
    /** The lists show a conversation by its latest message. */
    void showAsLatest(const MailDialogInfo& latest);

    // The entry of the list
    std::string uid;
    int type = 0;       // a MailType
    int tabType = 0;    // a MailFolder
    int createTime = 0; // in seconds of the server's clock
    int status = 0;     // 1 read
    int save = 0;
    std::string title;
    std::string summary;
    int itemIdFlag = 0;   // 1: title, summary and sender came as text ids
    std::string rewardId; // what is attached
    int rewardStatus = 0; // 1 taken
    std::string version;
    int reply = 0;
    int donate = 0;
    int like = 0;
    bool share = false;
    bool selectedForDelete = false;

    // The sender
    std::string fromName;   // as it is shown, and answered
    std::string senderName; // as the server gave it
    std::string fromUid;
    std::string alliance; // its abbreviation
    std::string pic;
    int picVer = 0;
    std::string modLanguage;

    // The content of any mail
    bool isReadContent = false;
    std::string contents;
    std::string sourceContents;      // before it was made readable, for the few kinds that need it again
    CCSafeObject<ValueArray> reward; // of a report

    // A conversation
    CCSafeObject<ValueArray> dialogs; // of MailDialogInfo, the oldest first
    int totalNum = 0;                 // of its messages on the server
    int unreadDialogNum = 0;
    std::string chatRoomId;
    std::string unsentText;

    // Any report
    int pointId = 0;
    int pointType = 0; // the kind of the tile
    int level = 0;
    int ckf = 0; // from a fight between kingdoms
    CCSafeObject<ValueDict> ckfWarInfo;
    int shareTime = 0;          // the world time until which it can't be shared again
    std::string reportOwnerUid; // of one that was opened from the chat

    // A battle
    bool isBattleContentParsed = false; // by `parseBattleMail`: it is a shared one
    std::string reportUid;
    int battleType = 0;
    std::string winner;
    Point warPoint;
    CCSafeObject<ValueDict> atkUser;
    CCSafeObject<ValueDict> defUser;
    CCSafeObject<ValueDict> atkAlliance;
    CCSafeObject<ValueDict> defAlliance;
    CCSafeObject<ValueDict> atkArmyTotal;
    CCSafeObject<ValueDict> defArmyTotal;
    CCSafeObject<ValueDict> atkDragon;
    CCSafeObject<ValueArray> atkReport;
    CCSafeObject<ValueArray> defReport;
    CCSafeObject<ValueArray> atkHelper;
    CCSafeObject<ValueArray> defHelper;
    CCSafeObject<ValueArray> atkHelpReport;
    CCSafeObject<ValueArray> defHelpReport;
    CCSafeObject<ValueArray> atkGen; // of GeneralInfo, as the next
    CCSafeObject<ValueArray> defGen;
    CCSafeObject<ValueArray> atkGenKill;
    CCSafeObject<ValueArray> defGenKill;
    CCSafeObject<ValueArray> atkWarEffect;
    CCSafeObject<ValueArray> dfWarEffect;
    CCSafeObject<ValueArray> defFortLost;
    CCSafeObject<ValueArray> defTowerKill;
    int atkPowerLost = 0;
    int defPowerLost = 0;
    bool isResourceShieldState = false;
    bool defProtectActivate = false;

    // A battle of the monsters' siege
    int msReport = 0;
    int userKill = 0;
    int allKill = 0;
    int failTimes = 0;
    int winPercent = 0;
    int killRound = 0;
    int userScore = 0;
    int monsterLevel = 0;

    // Scouting
    CCSafeObject<ValueDict> detectReport;
    bool isFromChat = false;

    // An occupation
    CCSafeObject<ValueArray> arms;
    CCSafeObject<ValueDict> occupyUser;
    int occupyPointId = 0;
    bool isTreasureMap = false;

    // An exploration
    CCSafeObject<ValueArray> exploreList; // of MonsterSearchResultInfo
    CCSafeObject<ValueArray> exploreReward;
    CCSafeObject<ValueDict> exploreTrap;
    int exploredTime = 0;
    int explorePoint = 0;

    // A general's training
    CCSafeObject<ValueArray> trainGeneral; // of GeneralInfo
    CCSafeObject<ValueArray> trainExpAdd;  // of integers

    // Monsters
    int monsterExp = 0; // of the newest hunt
    CCSafeObject<ValueDict> worldBossInfo;
    bool isWorldBossKillRewardMail = false;

    // An alliance that invites, refuses or kicks out, and a player who applies
    int deal = 0; // what has become of it
    std::string allianceId;
    std::string allianceName;
    std::string allianceLang;
    std::string iconAlliance;
    std::string leaderName;
    int curMember = 0;
    int maxMember = 0;
    int fightPower = 0;
    std::string applicantId;
    std::string applicantName;
    std::string applicantPic;
    int applicantPower = 0;

    // An invitation to teleport
    int teleportDeal = 0;
    std::string inviterUid;
    std::string inviterName;
    std::string inviteeUid;
    std::string inviteeName;
    std::string message;
    int targetPoint = 0;

    // A dragon's action
    std::string rType;
    std::string num;
    int numDec = 0;
    std::string dragonType;
    int dragonLevel = 0;
    std::string armyId;
    std::string itemId;
    int opType = 0;
    bool add = false;

    // A held zone; all values are texts
    CCSafeObject<ValueDict> holdInfo = ValueDict::create();

private:
    void readEntry(const ValueDict* mail);
    void describe(const ValueDict* mail);
    void describeGathering();
    void describeScouted();
    void describeScoutReport(const ValueDict* mail);
    void describeOccupation();
    void describeBattle(const ValueDict* battle);
    void describeWithArguments(const std::string& text);
    void readHeldZone(const std::string& json);
    void translateTextIds();
    void readConversation(const ValueDict* mail);
    void describeAllianceMail(const ValueDict* mail);
    void clearContent();
};

/** A new mail, message or report of the mail box, read from the server's data. */
template <class Record>
Record* parsed(ValueDict* data)
{
    Record* record = Record::create();
    record->parse(data);
    return record;
}

/** A long text that the server has sent in pieces. */
std::string joinTexts(const ValueArray* pieces);
