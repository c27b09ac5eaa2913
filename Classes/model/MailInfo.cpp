/*
 * Turns a mail's data into what the mail box shows: folder, sender, title and summary in the
 * player's language, and the messages of a conversation. `parse` takes the entry of the list: it
 * empties the content, copies the plain fields and then words the mail by its type, where later
 * steps may replace names and titles that earlier ones have set. The details of a battle come
 * separately through `parseBattleMail`, which fills fields that `parse` has emptied. The other
 * methods change or query a mail that is already filled.
 */
#include "model/MailInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"

#include <cstdlib>

namespace
{
constexpr const char* systemSender = "105305";
constexpr const char* scoutSender = "105522";

// The kinds of tiles whose reports have texts of their own
constexpr int throneTile = 10;
constexpr int trebuchetTile = 12;

int folderOf(int type)
{
    switch (type)
    {
    case MailType::toAlliance:
    case MailType::chatRoom:
        return MailFolder::persons;
    case MailType::moderatorSent:
    case MailType::moderatorReceived:
    {
        // The same mail can thus lie in different folders for different players, so `tabType`
        // alone does not tell whether it is a conversation.
        const int gmFlag = player().gmFlag;
        return gmFlag == 2 || gmFlag == 5 ? MailFolder::moderator : MailFolder::persons;
    }
    case MailType::notice:
    case MailType::systemNotice:
    case MailType::announcement:
        return MailFolder::notices;
    case MailType::studio:
        return MailFolder::studio;
    case MailType::battleReport:
    case MailType::scouted:
    case MailType::scoutReport:
    case MailType::occupation:
    case MailType::worldBoss:
    case MailType::heldZone:
        return MailFolder::reports;
    case MailType::dragonAction:
        return MailFolder::dragons;
    default:
        // Types without a case go by their number: up to `received` they are personal, above it
        // the system's. A new type lands here unless it gets a case.
        return type <= MailType::received ? MailFolder::persons : MailFolder::system;
    }
}

ValueArray* buildGeneralList(const ValueArray* generals)
{
    ValueArray* list = ValueArray::create();
    for (ValueDict* data : recordsOf(generals))
    {
        auto* general = new GeneralInfo(data);
        list->add(general);
        // The list keeps a reference of its own, so the one from `new` is given up; otherwise the
        // general would never be freed.
        general->release();
    }
    return list;
}

/** An absent key leaves the field alone; a value of another kind empties it. */
template <class Container>
void keep(const ValueDict* report, const char* key, CCSafeObject<Container>& field)
{
    if (RefObject* value = report->get(key))
        field = dynamic_cast<Container*>(value);
}
} // namespace

std::string joinTexts(const ValueArray* pieces)
{
    // Joins without a separator and skips what is not a text. `pieces` must not be null.
    std::string whole;
    for (RefObject* piece : *pieces)
        if (const auto* text = dynamic_cast<BoxedText*>(piece))
            whole += text->getValue();
    return whole;
}

MailInfo* MailInfo::create()
{
    auto* mail = new MailInfo();
    mail->autorelease();
    return mail;
}

// The entry of the list

void MailInfo::parse(ValueDict* mail)
{
    // An object may be parsed more than once, so the content of the last time goes first.
    clearContent();
    readEntry(mail);
    // Needs `type` and `tabType` from `readEntry`. Moderators' mails are conversations in
    // whichever folder they lie.
    const bool isConversation = tabType == MailFolder::persons || MailType::isModerator(type);
    if (!isConversation)
        describe(mail);
    // Comes after `describe`, which compares titles and summaries while they are still codes, and
    // may clear the flag for a text that is already worded.
    if (itemIdFlag == 1)
        translateTextIds();
    // Has to follow the translation, which can put another sender here.
    if (type == MailType::notice)
        fromName = localText("3000001");
    if (isConversation)
        readConversation(mail);
    else
        dialogs = nullptr;
    // Comes last, because `describe` has given these types the system as their sender.
    describeAllianceMail(mail);
}

void MailInfo::clearContent()
{
    // Only the content is emptied here. `summary` and `dialogs` stay, and the steps after this one
    // decide about them.
    for (CCSafeObject<ValueDict>* dictionary :
         {&worldBossInfo, &atkUser, &defUser, &atkAlliance, &defAlliance, &atkArmyTotal, &defArmyTotal,
          &atkDragon, &detectReport, &exploreTrap, &ckfWarInfo})
        *dictionary = nullptr;
    for (CCSafeObject<ValueArray>* list :
         {&atkGen, &defGen, &atkWarEffect, &dfWarEffect, &atkReport, &defReport, &atkHelpReport,
          &defHelpReport, &atkHelper, &defHelper, &reward, &trainGeneral, &trainExpAdd, &arms, &exploreReward,
          &exploreList})
        *list = nullptr;
    for (std::string* text :
         {&contents, &sourceContents, &unsentText, &allianceLang, &rType, &num, &winner, &reportOwnerUid})
        text->clear();
    for (bool* flag : {&isReadContent, &isBattleContentParsed, &isFromChat, &defProtectActivate, &add,
                       &isWorldBossKillRewardMail, &selectedForDelete})
        *flag = false;
    for (int* number : {&ckf, &opType, &level, &shareTime})
        *number = 0;
    deal = -1;
}

void MailInfo::readEntry(const ValueDict* mail)
{
    pic = mail->getText("pic");
    picVer = mail->getInt("picVer");
    type = mail->getInt("type");
    tabType = folderOf(type);
    uid = mail->getText("uid");
    createTime = serverTimeIn(mail, "createTime");
    LOG_INFO("createTime: %ld", static_cast<long>(createTime));
    rewardId = mail->getText("rewardId");
    status = mail->getInt("status");
    // The old name is preferred for display, while `senderName` always keeps "fromName" for the
    // steps that need the real sender.
    fromName = mail->getText("oldName");
    senderName = mail->getText("fromName");
    modLanguage = mail->getText("modLanguage");
    if (fromName.empty())
        fromName = senderName;
    // The sender's uid has two possible keys; "fromUid" wins even if it is empty.
    fromUid = mail->getText(mail->has("fromUid") ? "fromUid" : "fromUser");
    share = mail->getBool("share");
    mail->read("donate", donate);
    reply = mail->getInt("reply");
    alliance = mail->getText("alliance");
    version = mail->getText("version");
    rewardStatus = mail->getInt("rewardStatus");
    battleType = mail->getInt("battleType");
    title = mail->getText("title");
    itemIdFlag = mail->getInt("itemIdFlag");
    unreadDialogNum = mail->getInt("unread");
    totalNum = mail->getInt("totalNum");
    userKill = mail->getInt("userKill");
    allKill = mail->getInt("allKill");
    msReport = mail->getInt("msReport");
    failTimes = mail->getInt("failTimes");
    winPercent = mail->getInt("winPercent");
    killRound = mail->getInt("killRound");
    userScore = mail->getInt("userScore");
    monsterLevel = mail->getInt("monsterLevel");
    like = mail->getInt("like");
    // An entry without contents leaves the summary that is already known.
    if (mail->has("contents"))
        summary = mail->getText("contents");
    save = mail->getInt("save");
}

// Sender, title and summary, in the player's language

void MailInfo::describe(const ValueDict* mail)
{
    switch (type)
    {
    case MailType::resourceHelp:
        fromName = localText("114121");
        break;
    case MailType::gathering:
        describeGathering();
        break;
    case MailType::scouted:
        describeScouted();
        break;
    case MailType::scoutReport:
        describeScoutReport(mail);
        break;
    case MailType::occupation:
        describeOccupation();
        break;
    case MailType::system:
        fromName = localText(systemSender);
        title = localText("105550");
        break;
    case MailType::battleReport:
        // For a battle the contents are a dictionary, not a text. If there is none, sender and
        // title stay as they came.
        if (const ValueDict* battle = mail->getDict("contents"))
            describeBattle(battle);
        break;
    case MailType::monsterResearch:
    case MailType::exploration:
        title = localText("108675");
        break;
    case MailType::monsterHunt:
        fromName = localText("103715");
        break;
    // Has a case only to keep its sender, whom the default would replace with the system.
    case MailType::gift:
        break;
    case MailType::textWithArguments:
        describeWithArguments(mail->getText("contents"));
        break;
    case MailType::heldZone:
        readHeldZone(mail->getText("contents"));
        break;
    default:
        fromName = localText(systemSender);
    }
}

/** The title comes as "level,resource". */
void MailInfo::describeGathering()
{
    fromName = localText("105516");
    // The title "3,1" gives "Lv.3" and the name of resource 1. An empty title counts as "1,1", and
    // one with a single number gives 0 for both.
    const std::vector<int> parts = numbersOf(title.empty() ? "1,1" : title, ",");
    const int fieldLevel = parts.size() >= 2 ? parts[0] : 0;
    const int resource = parts.size() >= 2 ? parts[1] : 0;
    title = "Lv." + std::to_string(fieldLevel) + " " + CCCommonUtils::getResourceProductByType(resource);
    // The summary has the finished title as its argument, so the title must be built first.
    summary = localText("105517", {title});
}

void MailInfo::describeScouted()
{
    constexpr size_t textIdLength = 6;
    if (itemIdFlag != 1)
    {
        fromName = localText(scoutSender);
        title = localText(title == "1" ? "105523" : "105567");
    }
    else if (summary.size() > textIdLength && summary.substr(textIdLength) == "105554")
    {
        fromName = localText("105523");
        title = summary;
    }
}

void MailInfo::describeScoutReport(const ValueDict* mail)
{
    constexpr const char* nothingSeen = "114005";
    fromName = localText(scoutSender);
    // Looks at the entry itself, since `summary` may still be that of an earlier one.
    if (mail->getText("contents") == nothingSeen)
    {
        // The failure is noted in place of the kind of tile.
        pointType = scoutingFailed;
        title = localText("114102");
        summary = localText(nothingSeen);
    }
    else if (pointType == throneTile)
        summary = localText("105708");
    else if (pointType == trebuchetTile)
        summary = localText("105709");
    else
        summary = localText("105527");
}

void MailInfo::describeOccupation()
{
    // The kind of tile goes before the treasure map, which replaces the sender as well as the
    // title.
    fromName = localText("105536");
    if (pointType == throneTile)
        title = localText("105710");
    else if (pointType == trebuchetTile)
        title = localText("105711");
    else if (isTreasureMap)
        fromName = title = localText("111504");
    else
        title = localText("105537");
}

void MailInfo::describeBattle(const ValueDict* battle)
{
    const std::string npcId = battle->getText("npcId");
    // A monster comes with an id instead of a name, so its name is looked up.
    const std::string defender =
        npcId.empty() ? battle->getText("defName") : CCCommonUtils::getNameById(npcId);
    const std::string attacker = battle->getText("atkName");
    // A fixed text stands for the player himself. If he attacks Blue, it comes first and Blue
    // second; if Red attacks Blue and he only helped, both names show; if Red attacks him, it
    // comes second. An empty defender counts as the player.
    if (attacker == player().name)
        title = localText("105547", {localText("102187"), defender});
    else if (!defender.empty() && defender != player().name) // an ally, whom he has helped
        title = localText("105547", {attacker, defender});
    else
        title = localText("105547", {attacker, localText("108678")});

    constexpr int victory = 0;
    constexpr int defeat = 1;
    // "win" is no flag: 0 is a victory and 1 a defeat, and any other number gets a third text.
    const int outcome = battle->getInt("win");
    fromName = localText(outcome == victory ? "105117" : outcome == defeat ? "105118" : "105549");
    // For a battle `fromName` holds the outcome rather than a person, and the summary repeats it.
    summary = localText("105548", {fromName});
}

/** "text id|name|alliance|argument|argument"; who has no alliance has nothing or a blank in its place. */
void MailInfo::describeWithArguments(const std::string& text)
{
    fromName = localText(systemSender);
    // The texts below are already worded, so `translateTextIds` must not take them for ids.
    itemIdFlag = 0;
    const ValueArray* parts = CCCommonUtils::split(text, "|");
    // At least five pieces are needed. "107|Red|ABC|5|12" words text 107 with Red of ABC, 5 and
    // 12; with four pieces only the sender changes.
    if (parts->count() <= 4)
        return;
    const std::string abbr = parts->getText(2);
    const std::string name = nameWithAlliance(abbr == " " ? "" : abbr, parts->getText(1));
    title = localText("101007", {name});
    contents = localText(parts->getText(0), {name, parts->getText(3), parts->getText(4)});
    summary = contents;
}

void MailInfo::readHeldZone(const std::string& json)
{
    // Text that cannot be parsed leaves `holdInfo` and the portrait as they were.
    const JsonRoot zone = JsonItem::parse(json);
    if (!zone)
        return;
    pic = JsonItem::getText(zone, "pic");
    picVer = JsonItem::getInt(zone, "picVer");
    // The flag may come as the text "true" or as a number other than 0; `holdInfo` gets "true" or
    // "false" in either case.
    const bool isHeld = JsonItem::getText(zone, "hold") == "true" || JsonItem::getInt(zone, "hold") != 0;
    // Numbers are stored as texts too, so readers of `holdInfo` find one kind of value throughout.
    holdInfo->set("picVer", std::to_string(picVer));
    holdInfo->set("id", std::to_string(JsonItem::getInt(zone, "id")));
    holdInfo->set("level", std::to_string(JsonItem::getInt(zone, "level", 1)));
    holdInfo->set("y", std::to_string(JsonItem::getInt(zone, "y")));
    holdInfo->set("x", std::to_string(JsonItem::getInt(zone, "x")));
    holdInfo->set("hold", isHeld ? "true" : "false");
    holdInfo->set("time", JsonItem::getText(zone, "time"));
    holdInfo->set("name", JsonItem::getText(zone, "name"));
    holdInfo->set("pic", pic);
    holdInfo->set("allianceName", JsonItem::getText(zone, "allianceName"));
}

void MailInfo::translateTextIds()
{
    // The reward for the boss's end comes as a system mail, and stays in that folder.
    if (title == "137460")
    {
        // `tabType` was worked out from the old type and is not worked out again, which is what
        // keeps the folder.
        type = MailType::worldBoss;
        isWorldBossKillRewardMail = true;
    }
    // From here on the title is no id any more, so the comparison above has to come first.
    title = localText(title);
    // A sender whose id has no text leaves `fromName` as it was.
    if (const std::string sender = senderName.empty() ? "" : localText(senderName); !sender.empty())
        fromName = sender;
    if (!summary.empty())
        summary = localText(summary);
}

/** The newest message stands for the title. */
void MailInfo::readConversation(const ValueDict* mail)
{
    // Messages that are already there stay, and those of the entry go behind them.
    if (!dialogs)
        dialogs = ValueArray::create();
    contents = summary;
    // Stands only if the entry brings no messages.
    title = contents;
    // The last one wins, so the title is the newest message only if they come oldest first. After
    // "hello" and "bye" it is "bye", while `contents` is still the summary.
    for (ValueDict* chat : mail->records("chats"))
    {
        MailDialogInfo* dialog = parsed<MailDialogInfo>(chat);
        dialogs->add(dialog);
        // Taken from the parsed message, because parsing adds the prefix of a mail to the
        // alliance.
        title = dialog->contents;
    }
}

/** These come from a player, not from the system. */
void MailInfo::describeAllianceMail(const ValueDict* mail)
{
    switch (type)
    {
    case MailType::allianceInvitation:
        fromName = senderName;
        title = localText("103739", {alliance});
        break;
    case MailType::allianceApplication:
        fromName = senderName;
        break;
    case MailType::teleportInvitation:
        fromName = senderName;
        pic = portraitOrDefault(pic);
        title = localText(title);
        break;
    case MailType::allianceKickOut:
    case MailType::applicationRefused:
        fromName = senderName;
        pic = portraitOrDefault(pic);
        // Starts from the entry's own title, since `title` may have been translated by now.
        title = localText(mail->getText("title"));
        break;
    }
}

// The messages of a conversation

std::vector<MailDialogInfo*> MailInfo::messages() const
{
    // The pointers are borrowed from `dialogs` and good only while it keeps the messages. A mail
    // without a conversation gives an empty list.
    std::vector<MailDialogInfo*> all;
    for (int i = 0; dialogs && i < dialogs->count(); ++i)
        if (auto* dialog = dynamic_cast<MailDialogInfo*>(dialogs->get(i)))
            all.push_back(dialog);
    return all;
}

void MailInfo::addNewerMessage(MailDialogInfo* dialog)
{
    // A mail that is no conversation ignores the message; no list is made for it.
    if (dialogs)
        dialogs->add(dialog);
}

void MailInfo::addOlderMessage(MailDialogInfo* dialog)
{
    // Goes to the front, which keeps the list in order from oldest to newest.
    if (dialogs)
        dialogs->insert(0, dialog);
}

void MailInfo::showAsLatest(const MailDialogInfo& latest)
{
    // The folder stays as it is, even if the type changes.
    createTime = latest.createTime;
    title = contents = latest.contents;
    type = latest.type;
    // An empty portrait or a version of 0 means that the message does not tell, so the mail keeps
    // its own.
    if (!latest.pic.empty())
        pic = latest.pic;
    if (latest.picVer != 0)
        picVer = latest.picVer;
}

// A battle

void MailInfo::parseBattleMail(ValueDict* report)
{
    isBattleContentParsed = true;
    readBattle(report);
    // Set outright after `readBattle`, which would keep the users of an earlier report if this one
    // named none.
    atkUser = report->dict("atkUser");
    defUser = report->dict("defUser");
    createTime = serverTimeIn(report, "createTime");
}

void MailInfo::readBattle(const ValueDict* report)
{
    isResourceShieldState = report->getBool("isResourceShieldState");
    keep(report, "atkArmyTotal", atkArmyTotal);
    keep(report, "atkDragon", atkDragon);
    keep(report, "defArmyTotal", defArmyTotal);
    keep(report, "atkAlliance", atkAlliance);
    keep(report, "defAlliance", defAlliance);
    keep(report, "atkHelpReport", atkHelpReport);
    keep(report, "defHelpReport", defHelpReport);
    keep(report, "atkHelper", atkHelper);
    keep(report, "defHelper", defHelper);
    // "defGen" stands for all four lists: without it none of them is touched, and with it the
    // other three are replaced unasked.
    if (report->has("defGen"))
    {
        defGen = buildGeneralList(report->getArray("defGen"));
        atkGen = buildGeneralList(report->getArray("atkGen"));
        atkReport = report->getArray("atkReport");
        defReport = report->getArray("defReport");
    }
    keep(report, "atkWarEffect", atkWarEffect);
    keep(report, "dfWarEffect", dfWarEffect);
    keep(report, "defFortLost", defFortLost);
    keep(report, "atkUser", atkUser);
    // The report gives the place as an index, which becomes a point of the map here.
    if (report->has("warPoint"))
        warPoint = WorldController::getPointByIndex(report->getInt("warPoint"));
    keep(report, "defUser", defUser);

    // The reward is either a list or a text. A text makes `keep` empty the field, and the reward
    // controller then builds the list from it.
    keep(report, "reward", reward);
    if (const std::string text = report->getText("reward"); !text.empty())
        reward = RewardController::getInstance()->getBossReward(text);
    // Readers can rely on a list, which is empty when there is no reward.
    if (!reward)
        reward = ValueArray::create();

    report->read("atkPowerLost", atkPowerLost);
    report->read("defPowerLost", defPowerLost);
    report->read("winner", winner);
    report->read("level", level);
    report->read("pointId", pointId);
    report->read("battleType", battleType);
    report->read("reportUid", reportUid);
    keep(report, "defTowerKill", defTowerKill);
    keep(report, "atkGenKill", atkGenKill);
    keep(report, "defGenKill", defGenKill);
    readPointType(report);
    keep(report, "ckfWarInfo", ckfWarInfo);
    report->read("ckf", ckf);
}

void MailInfo::readPointType(const ValueDict* report)
{
    // Only a text counts. If the key is missing or holds something else, the kind already known
    // stays.
    if (dynamic_cast<BoxedText*>(report->get("pointType")))
        pointType = report->getInt("pointType");
}

bool MailInfo::isPlayerAttacking() const
{
    // Whoever helps the attacker counts as attacking too. The helpers are listed by uid, and a
    // missing list means that there are none.
    const std::string& ownUid = player().uid;
    if (CCCommonUtils::castDict(atkUser)->getText("uid") == ownUid)
        return true;
    for (int i = 0; atkHelper && i < atkHelper->count(); ++i)
        if (const auto* uid = dynamic_cast<BoxedText*>(atkHelper->get(i)); uid && uid->getValue() == ownUid)
            return true;
    return false;
}
