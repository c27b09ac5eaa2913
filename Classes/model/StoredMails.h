#pragma once

#include "Ext/CCSafeObject.h"

#include <map>
#include <string>
#include <vector>

class MailInfo;
class MailMonsterInfo;

// Look-ups among the mails that `GlobalData` holds. Each gives the first by its key, or null.

/** The key is a mail's uid, or a chat room's id. */
MailInfo* storedMail(const std::string& key);
MailInfo* storedMailOfType(int type);
/** One partner can have two conversations: an ordinary one, and one as or with a moderator. */
MailInfo* storedConversation(const std::string& partnerUid, bool isModerator);
bool isStoredModeratorMail(const std::string& key);
/** By its uid; the newest when it has gone. */
MailMonsterInfo* storedHunt(const std::string& uid);
/** A chat room's; a new one where there was none. */
MailInfo* storedRoom(const std::string& id);
/** All of them, in the order of their keys. */
std::vector<MailInfo*> storedMails();

// Neither of these touches a counter or tells anybody.

/** In place of the one that had the key. */
void storeMail(const std::string& key, MailInfo* mail);
/**
 * Under its uid, by which the server knows it. The record of a conversation that is there already goes on, as
 * views may hold it, and takes over what is told. Gives the one that is stored.
 */
MailInfo* storeTold(MailInfo* told);
/** Also for a mail that is in no store. */
void renameStoredMail(MailInfo& mail, const std::string& uid);
/** Gives the mail that has left the store, or null. */
CCSafeObject<MailInfo> takeStoredMail(const std::string& key);
/**
 * Behind new log-in data, with the mails of before: views may hold their records, so these go on, and take
 * over what the new ones tell. The data never tell of chat rooms; they stay, too.
 */
void keepStoredMails(const std::map<std::string, CCSafeObject<MailInfo>>& former);
