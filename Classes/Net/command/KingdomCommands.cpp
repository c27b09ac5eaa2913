/*
 * Builds the requests about the government, the king's gifts and past kings. What happens to an
 * answer is mostly set by the options given to the base class, which say how an error is shown and
 * what the callbacks get. Checking a name and giving a gift add steps of their own.
 */
#include "Net/command/KingdomCommands.h"

#include "Ext/Everyday.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

// The government

KingdomKingChooseCommand::KingdomKingChooseCommand(const std::string& uid)
    : CommandBase("kingdom.king.choose", {.failure = bare, .success = withParams})
{
    putParam("uid", uid);
}

KingdomCheckNameCommand::KingdomCheckNameCommand(const std::string& name)
    : CommandBase("kingdom.check.name", {.failure = bare, .success = withParams}), m_name(name)
{
    putParam("name", name);
}

void KingdomCheckNameCommand::take(ValueDict* params)
{
    // Written into the params that the success callback gets, so the receiver can compare it with
    // the name that is wanted by then.
    params->set("name", m_name);
}

// The king's gifts

KingsGiftGetInfoCommand::KingsGiftGetInfoCommand() : QueryCommand("Get.King.Present.Info", textHint)
{
    putParam("uid", player().uid);
}

KingsGiftPostCommand::KingsGiftPostCommand(const std::string& toUserId, const std::string& presentId,
                                           std::string toUserName, std::string presentName)
    : CommandBase("Send.King.Present", {.error = textHint, .success = withParams}),
      m_toUserName(std::move(toUserName)), m_presentName(std::move(presentName))
{
    putParam("toUserId", toUserId);
    putParam("presentId", wholeOf(presentId));
}

void KingsGiftPostCommand::take(ValueDict* /*params*/)
{
    hint("110131");
}

void KingsGiftPostCommand::refuse(const std::string& code, ValueDict* params)
{
    constexpr const char* hasGiftAlready = "110117";
    // The text of this code has a place for the receiver's name, which only this command knows, so
    // it is shown here. Other codes go the usual way of the base class.
    if (code == hasGiftAlready)
        hint(code, {m_toUserName});
    else
        CommandBase::refuse(code, params);
}

GetKingsGiftHistoryCommand::GetKingsGiftHistoryCommand() : QueryCommand("Get.King.Present.Record", textHint)
{
    putParam("page", 1);
}

// Past kings

GetFightOfKingRecord::GetFightOfKingRecord(int serverId, int page)
    : CommandBase("Get.FightOfKing.Record",
                  {.error = textDialog, .failure = withParams, .success = withParams})
{
    putParam("page", page);
    putParam("serverId", serverId);
}
