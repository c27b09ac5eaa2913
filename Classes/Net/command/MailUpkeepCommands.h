#pragma once

#include "Net/command/MailReadCommands.h"

// Deleting, saving and claiming. The senders change the mails at once, except for rewards and selections.

/** The uids are joined by ","; `num` is how many mails their folder held. */
class MailDeleteCommand : public CommandBase
{
public:
    MailDeleteCommand(const std::string& uids, int num);
};

class MailDeleteAllCommand : public CommandBase
{
public:
    MailDeleteAllCommand();
};

/** What is asked for the ticked mails and folders, each joined by ",". */
class MailSelectionCommand : public CommandBase
{
protected:
    MailSelectionCommand(const std::string& key, const std::string& uids, const std::string& types);
    /** What was ticked when it was sent; by now the player may have ticked others. */
    std::vector<std::string> askedMails();
    std::vector<int> askedFolders();
};

class MailBatchDelCommand : public MailSelectionCommand
{
public:
    MailBatchDelCommand(const std::string& uids, const std::string& types);

private:
    void take(ValueDict* params) override;
};

class MailBatchRewardCommand : public MailSelectionCommand
{
public:
    MailBatchRewardCommand(const std::string& uids, const std::string& types);

private:
    void take(ValueDict* params) override;
};

/** What is asked for one mail. */
class OneMailCommand : public CommandBase
{
protected:
    OneMailCommand(const std::string& key, const std::string& uid, int type);

    std::string m_uid;
    int m_type;
};

/** Into the saved box, or out of it. The sender marks the mail himself; a refusal takes the mark back. */
class MailMarkCommand : public OneMailCommand
{
protected:
    MailMarkCommand(const std::string& key, const std::string& uid, int type, int saved);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const int m_saved;
};

class MailSaveCommand : public MailMarkCommand
{
public:
    MailSaveCommand(const std::string& uid, int type);
};

class MailCancelSaveCommand : public MailMarkCommand
{
public:
    MailCancelSaveCommand(const std::string& uid, int type);
};

/** Claims what is attached. */
class MailGetRewardCommand : public OneMailCommand
{
public:
    MailGetRewardCommand(const std::string& uid, int type);

private:
    void take(ValueDict* params) override;
};

/** The flag 1 saves a conversation or a list of reports, 0 takes it out of the saved box. */
class MailDialogSaveCommand : public MailThreadCommand
{
public:
    MailDialogSaveCommand(const std::string& partnerUid, int flag, int type, const std::string& threadUid);
};

class MailDialogDeleteCommand : public MailThreadCommand
{
public:
    MailDialogDeleteCommand(const std::string& partnerUid, int type, const std::string& threadUid);

private:
    void take(ValueDict* params) override;

    int m_type;
    std::string m_threadUid;
};
