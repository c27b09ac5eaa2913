#include "model/StoredMails.h"

#include "model/GlobalData.h"
#include "model/MailInfo.h"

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

CCSafeObject<MailInfo> takeStoredMail(const std::string& key)
{
    const auto entry = GlobalData::shared()->mailMap.extract(key);
    return entry ? entry.mapped() : nullptr;
}
