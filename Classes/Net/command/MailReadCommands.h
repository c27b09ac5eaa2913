#pragma once

#include "Net/command/CommandBase.h"

class MailInfo;

/** Fetches the contents of one mail, or of several: then each uid and each type is followed by "|". */
class MailReadCommand : public CommandBase
{
public:
    MailReadCommand(const std::string& uids, const std::string& types);
    /** For another's report, linked in the chat: only the callback gets it. */
    void setFromChat();

private:
    void take(ValueDict* params) override;

    bool m_fromChat = false;
};

/** Tells the server that a mail has been read. */
class MailReadStatusCommand : public CommandBase
{
public:
    MailReadStatusCommand(const std::string& uid, int type);
};

/** The next page of a list. As the server names them, `num` are held already and `offset` are wanted. */
class MailReadBatchCommand : public CommandBase
{
public:
    /** Those that are no folder's. */
    enum Category
    {
        gatheringReports = 5,
        monsterReports = 7,
        resourceHelpReports = 8,
        fogReports = 12,
        wholeBox = 1000
    };

    MailReadBatchCommand(int category, int num, int offset);

private:
    void takeAnswer(ValueDict* params) override;
    void addEntry(ValueDict* entry, MailInfo* list) const;

    int m_category;
};

/** Older messages of a conversation; `num` and `offset` as for a list. */
class MailDialogReadBatchCommand : public CommandBase
{
public:
    MailDialogReadBatchCommand(const std::string& partnerUid, const std::string& threadUid, int num,
                               int offset);

private:
    void take(ValueDict* params) override;

    std::string m_threadUid;
};

/** What is asked for a whole conversation, or for a whole list of reports. */
class MailThreadCommand : public CommandBase
{
public:
    /** In place of a list's type. */
    static constexpr int conversation = -1;

protected:
    MailThreadCommand(const std::string& key, const std::string& partnerUid, int type,
                      const std::string& threadUid);
};

/** Tells the server that it has been read. */
class MailDialogReadCommand : public MailThreadCommand
{
public:
    MailDialogReadCommand(const std::string& partnerUid, int type, const std::string& threadUid,
                          bool isModerator);
};

/** Has messages of conversations translated. Both lists are joined by ",". */
class MailDialogTranslateCommand : public CommandBase
{
public:
    MailDialogTranslateCommand(const std::string& messageUids, const std::string& threadUids);

private:
    void take(ValueDict* params) override;

    std::string m_threadUids;
};

/** The course of a battle. */
class MailFightReportCommand : public CommandBase
{
public:
    explicit MailFightReportCommand(const std::string& reportUid);

private:
    void take(ValueDict* params) override;
};
