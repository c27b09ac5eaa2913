#pragma once

#include <string>

class MailInfo;

// Look-ups among the mails that `GlobalData` holds. Each gives the first by its key, or null.

/** The key is a mail's uid, or a chat room's id. */
MailInfo* storedMail(const std::string& key);
MailInfo* storedMailOfType(int type);
/** One partner can have two conversations: an ordinary one, and one as or with a moderator. */
MailInfo* storedConversation(const std::string& partnerUid, bool isModerator);
bool isStoredModeratorMail(const std::string& key);
