#pragma once

#include "Net/command/QueryCommand.h"

// The government. A refusal reaches the fail callback with the code 0 and without data, so these don't take
// one callback for both ends.

/** Who holds the offices. The sender may add the "serverId" of another kingdom. */
class KingdomOfficersCommand : public CommandBase
{
public:
    KingdomOfficersCommand() : CommandBase("kingdom.officers", {.failure = bare, .success = withParams}) {}
};

/** An order of the king. The sender adds its "type" and what that needs. */
class KingdomExecCommand : public CommandBase
{
public:
    enum Type
    {
        appoint = 0,      // "uid", and the office as the text "posId"
        dismiss = 1,      // the same
        changeBanner = 2, // "banner"
        rename = 3,       // "name"
        changeOutput = 4, // "resType"
        changePalace = 5  // "palace"
    };

    KingdomExecCommand()
        : CommandBase("kingdom.king.exec", {.error = textDialog, .failure = bare, .success = withParams})
    {
    }
};

/** The leader of the alliance that won the throne hands a member the crown. */
class KingdomKingChooseCommand : public CommandBase
{
public:
    explicit KingdomKingChooseCommand(const std::string& uid);
};

/** Whether the kingdom may have that name. The answer bears it, too: there may be a later one. */
class KingdomCheckNameCommand : public CommandBase
{
public:
    explicit KingdomCheckNameCommand(const std::string& name);

private:
    void take(ValueDict* params) override;

    std::string m_name;
};

/** The "banner" in use. */
class KingdomBannerCommand : public CommandBase
{
public:
    KingdomBannerCommand() : CommandBase("kingdom.banner", {.failure = bare, .success = withParams}) {}
};

// The king's gifts. A refusal is a hint, and calls nobody back.

/** The gifts, and how many of each are left. */
class KingsGiftGetInfoCommand : public QueryCommand
{
public:
    KingsGiftGetInfoCommand();
};

/** Gives one away. */
class KingsGiftPostCommand : public CommandBase
{
public:
    KingsGiftPostCommand(const std::string& toUserId, const std::string& presentId, std::string toUserName,
                         std::string presentName);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    std::string m_toUserName;
    std::string m_presentName;
};

/** Who has got which. */
class GetKingsGiftHistoryCommand : public QueryCommand
{
public:
    GetKingsGiftHistoryCommand();
};

/** A page of past kings. A refusal reaches the fail callback with the code 0 and the reply's data. */
class GetFightOfKingRecord : public CommandBase
{
public:
    GetFightOfKingRecord(int serverId, int page);
};
