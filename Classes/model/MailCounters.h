#pragma once

class MailInfo;

/** One folder's pair of the counters in `GlobalData`. They can fall below 0 until the next log-in. */
struct MailCounters
{
    /** The dragons' folder shares the system's. */
    static MailCounters ofFolder(int folder);
    static MailCounters of(const MailInfo& mail) { return ofFolder(folderOf(mail)); }
    /** The folder in which a mail is counted. */
    static int folderOf(const MailInfo& mail);
    /** One, or as many as a conversation or a list of reports has. */
    static int unreadIn(const MailInfo& mail);
    /** A conversation or a list, which is read as a whole by a command of its own. */
    static bool isReadWhole(const MailInfo& mail);
    /** A mail has become an unread one (1), or is none any more (-1). */
    static void addUnread(const MailInfo& mail, int change);
    /** For a mail that leaves the box. */
    static void subtract(const MailInfo& mail);

    int& unread;
    int& total;
};
