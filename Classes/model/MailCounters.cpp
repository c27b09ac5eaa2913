/*
 * Keeps the mail counters in `GlobalData` in step with the box. A mail leads to its folder and the
 * folder to a pair of references, so a change to the pair changes the global counters themselves.
 */
#include "model/MailCounters.h"

#include "model/GlobalData.h"
#include "model/MailListInfo.h"

MailCounters MailCounters::ofFolder(int folder)
{
    MailCountObj& count = GlobalData::shared()->mailCount;
    switch (folder)
    {
    case MailFolder::persons:
        return {count.perR, count.perT};
    case MailFolder::notices:
        return {count.saveR, count.saveT};
    case MailFolder::studio:
        return {count.studioR, count.studioT};
    case MailFolder::reports:
        return {count.fightR, count.fightT};
    case MailFolder::moderator:
        return {count.modR, count.modT};
    default:
        return {count.sysR, count.sysT};
    }
}

int MailCounters::folderOf(const MailInfo& mail)
{
    const int folder = mail.tabType;
    if (folder == MailFolder::reports || folder == MailFolder::moderator || folder == MailFolder::studio)
        return folder;
    // Notices go by their type, whatever `tabType` says.
    if (MailType::isNotice(mail.type))
        return MailFolder::notices;
    // What is left, the dragons' mails included, counts as the system's.
    return folder == MailFolder::persons ? MailFolder::persons : MailFolder::system;
}

bool MailCounters::isReadWhole(const MailInfo& mail)
{
    return mail.dialogs || dynamic_cast<const MailListInfo*>(&mail);
}

int MailCounters::unreadIn(const MailInfo& mail)
{
    if (const auto* list = dynamic_cast<const MailListInfo*>(&mail))
        return list->listUnreadNum;
    if (mail.dialogs)
        return mail.unreadDialogNum;
    return mail.status == 0 ? 1 : 0;
}

void MailCounters::addUnread(const MailInfo& mail, int change)
{
    // An announcement is counted twice, in its folder and in `upR`, so both have to change
    // together.
    of(mail).unread += change;
    if (mail.type == MailType::announcement)
        GlobalData::shared()->mailCount.upR += change;
}

void MailCounters::subtract(const MailInfo& mail)
{
    // A list with 3 unread reports takes 3 off the unread count, but only 1 off the total.
    addUnread(mail, -unreadIn(mail));
    --of(mail).total;
}
