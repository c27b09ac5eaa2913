/*
 * Passes mails between the game's store and the shell's window, in both directions. A record from
 * the window becomes a MailInfo, goes into the store and, when it came with its content, has its
 * details parsed by mail type and handed to the matching refresh function. Deletions and update
 * requests from the window go out as server commands. Towards the window, a list is put into a
 * dictionary of batches under a running index, and the window is told that index rather than given
 * the list.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/MailSyncCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/ChatMailInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

// The shell's chat and mail window. It lists the mails from a store of its own, and the game shows them.

namespace
{
/** Empty without both. */
std::string insideBraces(const std::string& text)
{
    // Reaches from the first opening brace to the last closing one, so inner braces stay:
    // "{a{b}c}" gives "a{b}c".
    const size_t open = text.find('{');
    const size_t close = text.rfind('}');
    // The order counts too. For "}{a" the unsigned length would wrap round, and substr would
    // return "a" instead of nothing.
    if (open == std::string::npos || close == std::string::npos || close < open)
        return "";
    return text.substr(open + 1, close - open - 1);
}

/** From `"key":value`; anything else adds nothing. */
void addPair(ValueArray* pairs, const std::string& text)
{
    // A text with a second colon, for instance inside the value, splits into more than two parts
    // and is dropped.
    const std::vector<std::string> parts = CCCommonUtils::splitString(text, ":");
    if (parts.size() != 2)
        return;
    const std::string& key = parts[0];
    // The size test keeps a lone quote from passing as both the opening and the closing one, which
    // would make the length size - 2 wrap round. Quotes are taken off the key, while the value
    // keeps its own.
    const bool isQuoted = key.size() > 1 && key.front() == '"' && key.back() == '"';
    ValueDict* pair = ValueDict::create();
    pair->set(isQuoted ? key.substr(1, key.size() - 2) : key, parts[1]);
    pairs->add(pair);
}

/** From "{trap|count,trap|count}". */
ValueDict* parseTraps(const std::string& text)
{
    // The result is a dictionary even for an empty text, so the caller can put it into the detail
    // without a check.
    ValueDict* traps = ValueDict::create();
    if (text.empty())
        return traps;
    const std::string list = insideBraces(text);
    LOG_INFO("trapStr:%s", text.c_str());
    LOG_INFO("trapStr2:%s", list.c_str());
    // "{a|5,b|2}" sets a to "5" and b to "2". An item that doesn't split into two parts is skipped
    // without spoiling the rest.
    for (const std::string& trap : CCCommonUtils::splitString(list, ","))
        if (const auto parts = CCCommonUtils::splitString(trap, "|"); parts.size() == 2)
            traps->set(parts[0], parts[1]);
    return traps;
}
} // namespace

// From the window

void MailController::addMailFromAndroidToList(ValueDict* record, bool withContent)
{
    // Has to come before createMail, so that the mail is built from the replaced contents.
    if (record->getInt("type") == MailType::battleReport && record->has("attualContent"))
    {
        LOG_INFO("attualContent replaces contents");
        record->set("contents", record->dict("attualContent"));
    }
    MailInfo* mail = createMail(record);
    if (record->getInt("type") == MailType::announcement)
        mail->version = record->getText("fromUid"); // the window has no other place for it
    mail->isReadContent = withContent;
    const std::string& uid = mail->uid;
    LOG_INFO("UID %s", uid.c_str());
    // The refresh functions below name the mail by its uid alone, so it's stored before any of
    // them runs.
    storeMail(uid, mail);
    if (!withContent)
        return;

    LOG_INFO("type : %d", mail->type);
    const std::string text = record->getText("contents");
    ValueDict* detail = record->getDict("detail");
    LOG_INFO("%s", detail ? "params!=NULL" : "params==NULL");
    // Without a detail there is nothing to parse, and the plain text becomes the content whatever
    // the type.
    if (!detail)
        return refreshMailContent(uid, text);
    switch (mail->type)
    {
    case MailType::battleReport:
        // The texts of both sides are exchanged for parsed pairs under the same keys, so
        // refreshMailContent finds lists of pairs there. A missing key becomes an empty list.
        for (const char* key : {"dfWarEffect", "atkWarEffect"})
        {
            ValueArray* effects = parseWarEffect(detail->getArray(key));
            LOG_INFO("%sArr size :%d", key, effects->count());
            detail->set(key, effects);
        }
        // This changes the generals inside the detail itself, so it must be done before the detail
        // is handed on.
        parseBattleContentAbility(detail->getArray("defGen"));
        parseBattleContentAbility(detail->getArray("atkGen"));
        return refreshMailContent(uid, detail);
    case MailType::allianceApplication:
        return refreshAllianceApplyContnet(uid, detail);
    case MailType::scoutReport:
        // In a scout report the abilities hang on the detail itself, not on a list of generals as
        // in a battle report.
        parseAbility(detail);
        return refreshDetectContent(uid, detail);
    case MailType::exploration:
        // The traps lie beside the detail in the record, as one text. They are moved into it in
        // parsed form because the refresh function is given only the detail.
        detail->set("trap", parseTraps(record->getText("trap")));
        return refreshExploreContnet(uid, detail);
    case MailType::worldBoss:
        refreshWorldBossConten(uid, detail);
        return refreshMailContent(uid, text);
    default:
        // False means that the type isn't one of the notices handled there; the plain text then
        // serves as content.
        if (!refreshNoticeContent(mail->type, uid, detail))
            refreshMailContent(uid, text);
    }
}

// Each text holds a single pair: `{"k":5}` gives a dictionary with k set to "5". A null list gives
// an empty one, so callers may use the result at once.
ValueArray* MailController::parseWarEffect(const ValueArray* texts)
{
    ValueArray* effects = ValueArray::create();
    for (int i = 0; texts && i < texts->count(); ++i)
        addPair(effects, insideBraces(texts->getText(i)));
    return effects;
}

// Unlike a war effect, one text may hold several pairs: "{a:1,b:2}" adds two dictionaries. The
// parsed list takes the place of the texts under "ability", so a second run on the same owner
// would no longer find texts to parse.
void MailController::parseAbility(ValueDict* owner)
{
    if (!owner)
        return;
    const ValueArray* texts = owner->getArray("ability");
    ValueArray* abilities = ValueArray::create();
    for (int i = 0; texts && i < texts->count(); ++i)
        for (const std::string& pair : CCCommonUtils::splitString(insideBraces(texts->getText(i)), ","))
            addPair(abilities, pair);
    owner->set("ability", abilities);
}

void MailController::parseBattleContentAbility(const ValueArray* generals)
{
    LOG_INFO("genArr count: %d", generals ? generals->count() : 0);
    for (ValueDict* general : recordsOf(generals))
        parseAbility(general);
}

void MailController::deleteMailFromAndroid(int folder, int type, const std::string& mailUid,
                                           const std::string& fromUid)
{
    // The window's own screens show each help of an ally as a mail.
    const bool isList = type == MailType::gathering || type == MailType::monsterHunt ||
                        (type == MailType::resourceHelp && !getIsNewMailUIEnable());
    // A conversation with a person is deleted as a whole by the partner's uid, and the list kinds
    // by their type without any uid. Chat rooms in the persons folder are kept out of the first
    // case and fall through to the deletion of a single mail.
    if (folder == MailFolder::persons && type != MailType::chatRoom)
        (new MailDialogDeleteCommand(fromUid, MailThreadCommand::conversation, mailUid))->sendAndRelease();
    else if (isList)
        (new MailDialogDeleteCommand("", type, ""))->sendAndRelease();
    else
        removeMailFromServer(mailUid, 1);
    // The game's own copy goes in all three cases, without a look at the server's answer.
    takeStoredMail(mailUid);
}

void MailController::deleteMailBySelectFromAndroid(const std::string& mailUids, const std::string& types)
{
    LOG_INFO("mailUidStr %s  types:%s", mailUids.c_str(), types.c_str());
    (new MailBatchDelCommand(mailUids, types))->sendAndRelease();
    // The server gets the two lists as they came, in one command; the store knows single uids, so
    // here the list is taken apart.
    for (const std::string& uid : CCCommonUtils::splitString(mailUids, ","))
        takeStoredMail(uid);
}

void MailController::getUpdateMail(const std::string& time)
{
    LOG_INFO("getUpdateMail : %s", time.c_str());
    (new GetUpdateMailCommand(time))->sendAndRelease();
}

std::string MailController::getPointByOccupyIdx(int index)
{
    const Point tile = WorldController::getPointByIndex(index);
    // Without decimals, as the coordinates are floats: tile (12, 34) gives "12_34".
    return CCCommonUtils::format("%.0f_%.0f", tile.x, tile.y);
}

// To the window

void MailController::handleMailMessage(MailInfo* thread, MailDialogInfo* message, bool isNew, int channel)
{
    // A single message takes the same road as a page of them, as a batch of one. A chat room is
    // addressed by its room id and never marked as a moderator's; other threads go by the
    // partner's uid.
    ChatMailInfo* record = ChatMailInfo::create(thread, message, isNew, channel);
    ValueArray* records = ValueArray::create();
    records->add(record);
    if (thread->type == MailType::chatRoom)
        notifyMailMsgToAndroid(records, thread->chatRoomId, thread->fromName, false);
    else
        notifyMailMsgToAndroid(records, thread->fromUid, thread->fromName,
                               record->post == ChatMailInfo::moderatorMessage);
}

void MailController::handleMailMessageForOpen(MailInfo* thread)
{
    ChatServiceGlintbox::setMailInfo(thread->fromUid, thread->uid, thread->fromName, thread->type);
    const std::vector<MailDialogInfo*> messages = thread->messages();
    // Sends the thread in pages of at most pageSize messages, each a batch with its own index; the
    // last page takes the rest. A thread without messages sends no page, but the window still
    // opens.
    for (size_t first = 0; first < messages.size(); first += pageSize)
    {
        ValueArray* page = ValueArray::create();
        for (size_t i = first; i < messages.size() && i < first + pageSize; ++i)
            page->add(ChatMailInfo::create(thread, messages[i], true, WindowChannel::persons));
        notifyMailMsgToAndroid(page, thread->fromUid, thread->fromName, MailType::isModerator(thread->type));
    }
    ChatServiceGlintbox::m_channelType = WindowChannel::persons;
    ChatServiceGlintbox::m_isNoticItemUsed = false;
    setOldOpenMailInfo(thread);
    if (!ChatServiceGlintbox::isChatShowing)
        ChatServiceGlintbox::showChatActivityFrom2dx();
}

void MailController::notifyMailMsgToAndroid(ValueArray* messages, const std::string& channelId,
                                            const std::string& customName, bool isModerator)
{
    LOG_INFO("fromUid %s", channelId.c_str());
    const int index = ChatServiceGlintbox::m_curSendMailIndex;
    // The batch must be in place before its index is announced, since the index is all that the
    // window has to find it by. Counting up afterwards gives the next batch a place of its own.
    mailMsgBatches->set(index, messages);
    ChatServiceGlintbox::notifyMessageIndex(index, channelId, customName, isModerator);
    ++ChatServiceGlintbox::m_curSendMailIndex;
}

// The same handover as for messages, but with a separate dictionary and counter, so an index means
// nothing without knowing which of the two kinds it belongs to.
void MailController::stageMailData(ValueArray* mails, bool isFromSync)
{
    const int index = getCurNotifyMailDataIndex();
    mailDataBatches->set(index, mails);
    ChatServiceGlintbox::notifyMailDataIndex(index, isFromSync);
    setCurNotifyMailDataIndex(index + 1);
}
