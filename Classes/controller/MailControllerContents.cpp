/*
 * Fills mails that are already stored with the content that the server sends for them.
 * refreshNoticeContent picks the operation by the mail's type, while battle and world boss reports
 * are called for directly by the code that adds mails. The operations look the mail up by its uid
 * and copy values from the content dictionary into its fields; an unknown uid leaves the store as
 * it is. calculateKillandLoss works the other way round and condenses the battle fields of a mail
 * into a short text. None of these methods posts a notice, so telling the views is left to the
 * caller.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GeneralInfo.h"
#include "model/MailInfo.h"
#include "model/MonsterSearchResultInfo.h"
#include "model/NameAndPortrait.h"
#include "model/StoredMails.h"

namespace
{
// Shared by invitations and by both kinds of rejection. The keys are looked up exactly as spelled,
// "learderName" and "alliancename" included, so a tidied spelling would miss the value.
void readAlliance(MailInfo& mail, const ValueDict* content)
{
    mail.deal = content->getInt("deal");
    mail.curMember = content->getInt("curMember");
    mail.maxMember = content->getInt("maxMember");
    mail.fightPower = content->getInt("fightpower");
    mail.leaderName = content->getText("learderName");
    mail.allianceName = content->getText("alliancename");
    mail.iconAlliance = content->getText("iconAlliance");
    mail.allianceId = content->getText("allianceId");
    mail.allianceLang = content->getText("allianceLang");
}

/** An alliance that doesn't want the player. Its title is a plain text, or "text id|anything". */
void readRejection(MailInfo& mail, const ValueDict* content, const std::string& allianceInTitle)
{
    mail.title = content->getText("contents");
    // With "115|x" the parts are "115" and "x", and the title becomes text 115 with the alliance's
    // name put in. A title without "|" gives one part and stays as it came.
    if (const auto parts = CCCommonUtils::splitString(mail.title, "|"); parts.size() >= 2)
        mail.title = localText(parts[0], {allianceInTitle});
    readAlliance(mail, content);
    mail.fromName = content->getText("kickerName");
    mail.pic = portraitOrDefault(content->getText("kickerPic"));
    mail.picVer = content->getInt("kickerPicVer");
    // Has to follow the line that sets fromName, because the kicker's name is put into this text.
    mail.contents = localText(content->getText("dialog"), {mail.fromName});
}

MonsterSearchResultInfo* readSearchResult(const ValueDict* data)
{
    MonsterSearchResultInfo* result = MonsterSearchResultInfo::create();
    result->t = data->getInt("t");
    result->time = static_cast<int>(integerOf(data->getDouble("time")));
    data->read("fr", result->fr);
    data->read("exp", result->exp);
    data->read("itemId", result->itemId);
    data->read("npcId", result->npcId);
    data->read("fid", result->fid);
    data->read("resType", result->resType);
    data->read("resValue", result->resValue);
    result->dead = data->getDict("dead");
    return result;
}

// Adds up one number over the rows of a report: kills of 5 and 7 give 12. The sum is wider than
// the single values, so a long report doesn't overflow an int.
long long sumOf(const ValueArray* rows, const char* key)
{
    long long sum = 0;
    for (const ValueDict* row : recordsOf(rows))
        sum += row->getInt(key);
    return sum;
}

long long sumOfTexts(const ValueArray* numbers)
{
    long long sum = 0;
    // A missing list counts as 0. Entries that are no texts are passed over, so "3", a dictionary
    // and "4" give 7.
    for (int i = 0; numbers && i < numbers->count(); ++i)
        if (dynamic_cast<BoxedText*>(numbers->get(i)))
            sum += numbers->getInt(i);
    return sum;
}
} // namespace

bool MailController::refreshNoticeContent(int type, const std::string& uid, ValueDict* content)
{
    // One row for each type with an operation of its own; a new kind needs its row here. A type
    // without one gets false, on which addMailToList falls back to the plain text.
    static constexpr struct
    {
        int type;
        void (MailController::*refresh)(const std::string&, ValueDict*);
    } kinds[] = {
        {MailType::generalTraining, &MailController::refreshGeneralTrainConten},
        {MailType::scoutReport, &MailController::refreshDetectContent},
        {MailType::occupation, &MailController::refreshOcupyContnet},
        {MailType::monsterResearch, &MailController::refreshDiGongContnet},
        {MailType::exploration, &MailController::refreshExploreContnet},
        {MailType::allianceInvitation, &MailController::refreshAllianceInviteContnet},
        {MailType::allianceApplication, &MailController::refreshAllianceApplyContnet},
        {MailType::teleportInvitation, &MailController::refreshInviteTeleportContent},
        {MailType::allianceKickOut, &MailController::refreshAllianceKickOutContent},
        {MailType::applicationRefused, &MailController::refreshRefuseAllApplyContent},
        {MailType::heldZone, &MailController::refreshHoldZone},
        {MailType::dragonAction, &MailController::refreshDragonAction},
    };
    for (const auto& kind : kinds)
    {
        if (kind.type != type)
            continue;
        (this->*kind.refresh)(uid, content);
        // True says that the type is known, not that a mail was found: the operation may have
        // ended at once because nothing is stored under the uid.
        return true;
    }
    return false;
}

// Battles

void MailController::refreshMailContent(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    LOG_INFO("refreshMailContent TYPE:%d", mail->type);
    mail->readBattle(content);
    // The protection flag is taken over just when the content describes defending generals.
    // Without "defGen" the mail keeps the value it had.
    if (content->has("defGen"))
        mail->defProtectActivate = content->getBool("defProtectActivate");
    content->read("userKill", mail->userKill);
    content->read("allKill", mail->allKill);
    content->read("msReport", mail->msReport);
    content->read("failTimes", mail->failTimes);
    content->read("winPercent", mail->winPercent);
    content->read("userScore", mail->userScore);
    content->read("killRound", mail->killRound);
    content->read("monsterLevel", mail->monsterLevel);
}

std::string MailController::calculateKillandLoss(const MailInfo* report)
{
    // Without a report the result is an empty text and not "0_0", so a caller that splits it at
    // "_" must expect that.
    if (!report)
        return "";
    const bool attacks = report->isPlayerAttacking();
    const ValueDict* side = CCCommonUtils::castDict(attacks ? report->atkUser : report->defUser);
    // If the player's side carries an npcId, both numbers are summed from the rows of defReport,
    // whichever side attacked. Rows with 10 and 20 kills and 1 and 2 dead give "30_3".
    if (!side->getText("npcId").empty())
        return std::to_string(sumOf(report->defReport, "kill")) + "_" +
               std::to_string(sumOf(report->defReport, "dead"));

    const ValueDict* army = CCCommonUtils::castDict(attacks ? report->atkArmyTotal : report->defArmyTotal);
    // The kills of the generals come as a list of texts beside the army's total. For a defender
    // with 100 from the army, "5" and "7" from generals, 20 from towers and 8 from traps the sum
    // is 140, and with 30 dead the result is "140_30". An attacker with the same army and generals
    // gets 112 kills.
    long long kills = army->getInt("kill") + sumOfTexts(attacks ? report->atkGenKill : report->defGenKill);
    // Towers and traps kill too, but a lost trap is no dead soldier.
    if (!attacks)
        kills += sumOf(report->defTowerKill, "kill") + sumOf(report->defFortLost, "kill");
    return std::to_string(kills) + "_" + std::to_string(army->getInt("dead"));
}

// Other reports

void MailController::refreshGeneralTrainConten(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    // The experience and the general are kept in two lists of one entry each, which belong
    // together by their index. Both lists are new at each call, so a repeated refresh doesn't
    // append a second pair.
    mail->trainExpAdd = ValueArray::create();
    mail->trainExpAdd->add(BoxedInt::create(content->getInt("expAdd")));
    auto* general = new GeneralInfo(content->dict("genneral"));
    mail->trainGeneral = ValueArray::create();
    mail->trainGeneral->add(general);
    // The array holds a reference of its own since the line above. Releasing the one from new
    // leaves the array as the owner; without this the general would outlive the mail.
    general->release();
}

void MailController::refreshDetectContent(const std::string& uid, ValueDict* content)
{
    constexpr const char* nothingSeen = "114005";
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    mail->detectReport = content;
    mail->readPointType(content);
    // The content is a text id here, and this one marks a scouting that saw nothing. Any other
    // content ends the method with the report and the point type just read.
    if (content->getText("contents") != nothingSeen)
        return;
    // Must come after readPointType, as it replaces what that has read. The sender, title, summary
    // and text are then fixed texts instead of values from the report.
    mail->pointType = MailInfo::scoutingFailed;
    mail->fromName = mail->title = localText("114102");
    mail->summary = mail->contents = localText(nothingSeen);
}

// The arms, the point, the user and the treasure map flag are assigned without asking whether the
// content has them, so a refresh replaces what the mail held before.
void MailController::refreshOcupyContnet(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    mail->arms = content->getArray("arms");
    mail->occupyPointId = content->getInt("pointId");
    content->read("ckf", mail->ckf);
    mail->occupyUser = content->getDict("user");
    mail->readPointType(content);
    mail->isTreasureMap = content->getBool("isTreasureMap");
}

void MailController::refreshDiGongContnet(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    const ValueArray* results = content->getArray("explore");
    // An empty or missing result list leaves an earlier exploreList untouched.
    if (!mail || !results || results->count() == 0)
        return;
    // Starts from a new list, so that refreshing the same mail twice doesn't show its results
    // twice.
    mail->exploreList = ValueArray::create();
    for (const ValueDict* result : recordsOf(results))
        mail->exploreList->add(readSearchResult(result));
}

void MailController::refreshExploreContnet(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    // These four values are replaced together. Content that lacks one of them doesn't leave the
    // earlier value standing.
    mail->explorePoint = content->getInt("point");
    mail->exploredTime = content->getInt("exploredTime");
    mail->exploreReward = content->getArray("reward");
    mail->exploreTrap = content->getDict("trap");
}

// Not in the table of refreshNoticeContent: addMailToList calls it first and then lets the same
// mail get its text from "contents". The sender is a fixed text and not taken from the report.
void MailController::refreshWorldBossConten(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    mail->worldBossInfo = content;
    mail->fromName = localText("137451");
}

void MailController::refreshHoldZone(const std::string& uid, ValueDict* content)
{
    if (MailInfo* mail = storedMail(uid))
        for (const ValueDict::Entry& entry : *content)
            mail->holdInfo->set(entry.key, entry.value);
}

void MailController::refreshDragonAction(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    // Unlike the other operations here, this one accepts a null content and then changes nothing.
    if (!mail || !content)
        return;
    content->read("rType", mail->rType);
    content->read("num", mail->num);
    // An empty award is treated like a missing one, so it doesn't wipe a reward that the mail
    // already has.
    if (ValueArray* award = content->getArray("award"); award && award->count() > 0)
        mail->reward = award;
    content->read("add", mail->add);
    content->read("opType", mail->opType);
    content->read("pic", mail->pic);
    content->read("picVer", mail->picVer);
    content->read("pointId", mail->pointId);
    // The content's "type" and "level" describe the dragon and go into fields of their own.
    // Written into the mail's type, the value would change how the mail is sorted and which
    // operation reads it.
    content->read("type", mail->dragonType);
    content->read("armyId", mail->armyId);
    content->read("level", mail->dragonLevel);
    content->read("itemId", mail->itemId);
    content->read("name", mail->fromName);
    content->read("num_dec", mail->numDec);
}

// Alliances

void MailController::refreshAllianceInviteContnet(const std::string& uid, ValueDict* content)
{
    // Sets the plain text through the overload that takes a string. That call returns nothing, so
    // the mail is looked up once more for the alliance's values.
    refreshMailContent(uid, content->getText("contents"));
    if (MailInfo* mail = storedMail(uid))
        readAlliance(*mail, content);
}

void MailController::refreshAllianceApplyContnet(const std::string& uid, ValueDict* content)
{
    refreshMailContent(uid, content->getText("contents"));
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    // The same field that invitations use for their "deal". The rest describes the player who
    // applies, where an invitation describes the alliance.
    mail->deal = content->getInt("deal");
    mail->applicantName = content->getText("applicantName");
    mail->applicantPic = content->getText("applicantPic");
    mail->applicantPower = content->getInt("applicantPower");
    mail->applicantId = content->getText("applicantId");
}

void MailController::refreshAllianceKickOutContent(const std::string& uid, ValueDict* content)
{
    if (MailInfo* mail = storedMail(uid))
        readRejection(*mail, content, mail->alliance);
}

void MailController::refreshRefuseAllApplyContent(const std::string& uid, ValueDict* content)
{
    if (MailInfo* mail = storedMail(uid))
        readRejection(*mail, content, content->getText("alliancename"));
}

void MailController::refreshInviteTeleportContent(const std::string& uid, ValueDict* content)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    // Kept apart from the deal of alliance mails, though the key in the content is the same.
    content->read("deal", mail->teleportDeal);
    content->read("inviteeUid", mail->inviteeUid);
    content->read("inviterUid", mail->inviterUid);
    content->read("inviteeName", mail->inviteeName);
    content->read("inviterName", mail->inviterName);
    content->read("message", mail->message);
    content->read("targetPoint", mail->targetPoint);
    // Asked first because portraitOrDefault stands in for an empty name: without the test, content
    // that has no "pic" would put the default over the portrait the mail already shows.
    if (content->has("pic"))
        mail->pic = portraitOrDefault(content->getText("pic"));
    content->read("picVer", mail->picVer);
}
