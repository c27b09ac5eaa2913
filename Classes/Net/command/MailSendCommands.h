#pragma once

#include "Net/command/CommandBase.h"

/** A mail to a player, or of a moderator. What was sent joins the conversation with him. */
class MailSendCommand : public CommandBase
{
public:
    /** The thread's uid is empty for a new conversation, the uid to thank for any but a mail of thanks. */
    MailSendCommand(const std::string& toName, const std::string& title, const std::string& contents,
                    const std::string& allianceId, const std::string& threadUid, bool getUnread, int type,
                    const std::string& thanksUid, bool showHint, const std::string& sendLocalTime,
                    const std::string& targetUid);
    /** Else the player is told what is missing. */
    static bool isComplete(const std::string& toName, const std::string& contents);
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void tellSent() const;

    std::string m_toName;
    std::string m_title;
    std::string m_contents;
    std::string m_threadUid;
    std::string m_thanksUid;
    bool m_showHint;
    int m_type;
};

/** Spends one item to give another away. */
class MailGiftSendCommand : public CommandBase
{
public:
    MailGiftSendCommand(const std::string& toName, int spentItemId, int giftItemId,
                        const std::string& contents, const std::string& uids, int giftCount);
    void handleDouble() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
    void takeItems(const ValueDict* params) const;
    void addToConversation(ValueDict* params) const;

    std::string m_toName;
    int m_spentItemId;
    int m_giftItemId;
    std::string m_contents;
    std::string m_uids;
    int m_giftCount;
};

/** Reminds members of the alliance to sign in. It joins no conversation. */
class MailUnSignSendCommand : public CommandBase
{
public:
    MailUnSignSendCommand(const std::string& toName, const std::string& title, const std::string& contents,
                          const std::string& allianceId, const std::string& unused, int type, bool showHint);

private:
    void take(ValueDict* params) override;

    bool m_showHint;
};
