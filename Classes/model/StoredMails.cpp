/*
 * Finds, stores, renames and merges the mails of `GlobalData::mailMap`. Views may hold these
 * records, so news of a known mail is copied into the old object by `renew` rather than put in its
 * place: `storeTold` does so for one conversation, `keepStoredMails` for the whole map after a
 * log-in. A mail's key has to follow its uid, so a record leaves the map before its uid changes
 * and is stored again afterwards.
 */
#include "model/StoredMails.h"

#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"

#include <algorithm>

namespace
{
// Copies only when both mails are of the type `Record`. Assigning them as plain `MailInfo` would
// leave out the fields of the derived type.
template <class Record>
bool takeOver(MailInfo& known, const MailInfo& told)
{
    auto* record = dynamic_cast<Record*>(&known);
    const auto* news = dynamic_cast<const Record*>(&told);
    if (!record || !news)
        return false;
    *record = *news;
    return true;
}

/** Translations come once, on request. */
void keepTranslations(const MailInfo& known, const MailInfo& told)
{
    // The translations go into the new messages, because `renew` copies the new record over the
    // old one next; after that the former messages could no longer be asked.
    const std::vector<MailDialogInfo*> former = known.messages();
    for (MailDialogInfo* message : told.messages())
    {
        const auto same = std::ranges::find(former, message->uid, &MailDialogInfo::uid);
        if (same == former.end())
            continue;
        message->translationMsg = (*same)->translationMsg;
        message->originalLang = (*same)->originalLang;
    }
}

void renew(MailInfo& known, const MailInfo& told)
{
    // Conversations and lists go on to the full copy even when they have been read, since they can
    // have gained entries.
    if (known.isReadContent && !known.dialogs && !dynamic_cast<MailListInfo*>(&known))
    {
        // Only its mark can have changed, and what has been read of it stays.
        known.status = told.status;
        known.save = told.save;
        known.rewardStatus = told.rewardStatus;
        return;
    }
    keepTranslations(known, told);
    // Saved because the copy below overwrites it with the new record's text.
    const std::string unsentText = known.unsentText;
    // The first type that fits both mails ends the chain. `MailInfo` must stay last: it fits every
    // mail, and would cut a derived record down to its base part. It also serves when the two
    // kinds differ.
    takeOver<MailResourceCellInfo>(known, told) || takeOver<MailResourceHelpCellInfo>(known, told) ||
        takeOver<MailMonsterCellInfo>(known, told) || takeOver<MailClearDenseCellFogInfo>(known, told) ||
        takeOver<MailInfo>(known, told);
    known.unsentText = unsentText;
}

bool isConversation(const MailInfo& mail)
{
    // Rooms are excluded because they are stored under their own id, not looked up by partner.
    return mail.type != MailType::chatRoom && mail.dialogs;
}

/** A conversation and a list are named after their newest entry, so their keys change. */
MailInfo* storedLike(const MailInfo& mail, const std::string& key)
{
    if (isConversation(mail))
        return storedConversation(mail.fromUid, MailType::isModerator(mail.type));
    return dynamic_cast<const MailListInfo*>(&mail) ? storedMailOfType(mail.type) : storedMail(key);
}
} // namespace

MailInfo* storedMail(const std::string& key)
{
    const auto& mails = GlobalData::shared()->mailMap;
    const auto found = mails.find(key);
    return found == mails.end() ? nullptr : found->second.getObject();
}

MailInfo* storedMailOfType(int type)
{
    for (const auto& [key, mail] : GlobalData::shared()->mailMap)
        if (mail && mail->type == type)
            return mail;
    return nullptr;
}

MailInfo* storedConversation(const std::string& partnerUid, bool isModerator)
{
    for (const auto& [key, mail] : GlobalData::shared()->mailMap)
    {
        // A room's record bears the uid of the player who wrote there first.
        if (!mail || mail->type == MailType::chatRoom || mail->fromUid != partnerUid ||
            MailType::isModerator(mail->type) != isModerator)
            continue;
        // With a moderator any folder will do. Otherwise the mail must lie among `persons`, so
        // that another mail with the same sender isn't taken for the conversation.
        if (isModerator || mail->tabType == MailFolder::persons)
            return mail;
    }
    return nullptr;
}

bool isStoredModeratorMail(const std::string& key)
{
    const MailInfo* mail = key.empty() ? nullptr : storedMail(key);
    return mail && MailType::isModerator(mail->type);
}

MailInfo* storedRoom(const std::string& id)
{
    if (MailInfo* known = id.empty() ? nullptr : storedMail(id))
        return known;
    MailInfo* room = MailInfo::create();
    room->chatRoomId = id;
    storeMail(id, room);
    return room;
}

MailMonsterInfo* storedHunt(const std::string& uid)
{
    const auto* list = dynamic_cast<MailMonsterCellInfo*>(storedMailOfType(MailType::monsterHunt));
    if (!list || !list->monsterList)
        return nullptr;
    // An empty uid matches no hunt, and so leads to the first entry as well.
    for (RefObject* entry : *list->monsterList)
        if (auto* hunt = dynamic_cast<MailMonsterInfo*>(entry); hunt && !uid.empty() && hunt->uid == uid)
            return hunt;
    return dynamic_cast<MailMonsterInfo*>(list->monsterList->first());
}

std::vector<MailInfo*> storedMails()
{
    std::vector<MailInfo*> mails;
    for (const auto& [key, mail] : GlobalData::shared()->mailMap)
        if (mail)
            mails.push_back(mail);
    return mails;
}

void storeMail(const std::string& key, MailInfo* mail)
{
    GlobalData::shared()->mailMap[key] = mail;
}

MailInfo* storeTold(MailInfo* told)
{
    // Held by a safe pointer, since `takeStoredMail` gives up the map's hold before the record
    // goes back in. Anything but a conversation gets null here and replaces what was under its
    // uid.
    const CCSafeObject<MailInfo> known = isConversation(*told) ? storedLike(*told, told->uid) : nullptr;
    if (!known)
    {
        storeMail(told->uid, told);
        return told;
    }
    // Has to happen under the old uid, before `renew` overwrites it. A conversation stored as "a"
    // and told as "b" thus moves to "b" and leaves no second entry behind.
    takeStoredMail(known->uid);
    renew(*known, *told);
    storeMail(known->uid, known);
    return known;
}

void renameStoredMail(MailInfo& mail, const std::string& uid)
{
    const CCSafeObject<MailInfo> stored = takeStoredMail(mail.uid);
    mail.uid = uid;
    if (stored)
        storeMail(uid, stored);
}

CCSafeObject<MailInfo> takeStoredMail(const std::string& key)
{
    const auto entry = GlobalData::shared()->mailMap.extract(key);
    return entry ? entry.mapped() : nullptr;
}

void keepStoredMails(const std::map<std::string, CCSafeObject<MailInfo>>& former)
{
    auto& mails = GlobalData::shared()->mailMap;
    for (const auto& [key, mail] : former)
    {
        if (!mail)
            continue;
        // The map holds the new log-in's mails by now. A former record with its like among them is
        // renewed and takes that one's place, under the new key. Without one, only chat rooms and
        // conversations begun here stay; other mails are dropped, as the server no longer tells of
        // them.
        if (const CCSafeObject<MailInfo> told = storedLike(*mail, key))
        {
            renew(*mail, *told);
            mails[told->uid] = mail;
        }
        else if (mail->type == MailType::chatRoom || mail->isBegunHere())
            mails[key] = mail;
    }
}
