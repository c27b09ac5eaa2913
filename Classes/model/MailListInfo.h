#pragma once

#include "model/MailInfo.h"

/** One mail that gathers all reports of a kind, the newest first. */
class MailListInfo : public MailInfo
{
public:
    // Of the reports on the server; `totalNum` and `unreadDialogNum` count a conversation's messages.
    int listTotalNum = 0;
    int listUnreadNum = 0;

protected:
    /** Reads the mail, and appends the reports under its key to the list. The first of them, or null. */
    template <class Report>
    Report* parseList(ValueDict* mail, const char* key, CCSafeObject<ValueArray>& list)
    {
        MailInfo::parse(mail);
        if (!list)
            list = ValueArray::create();
        listUnreadNum = mail->getInt("unread");
        listTotalNum = mail->getInt("totalNum");
        const int first = list->count();
        for (ValueDict* data : mail->records(key))
            list->add(parsed<Report>(data));
        return static_cast<Report*>(list->get(first));
    }
};
