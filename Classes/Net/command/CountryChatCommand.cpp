#include "Net/command/CountryChatCommand.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

CountryChatCommand::CountryChatCommand(const std::string& cmd, const std::string& msg, int post,
                                       const std::string& sendLocalTime, const std::string& dialog,
                                       ValueArray* msgarr)
    : CommandBase(cmd)
{
    putParam("msg", msg);
    putParam("lang", CCCommonUtils::getLanguage());
    putParam("post", post);
    putParam("sendLocalTime", sendLocalTime);
    if (!dialog.empty())
        putParam("dialog", dialog);
    if (msgarr)
        putParam("msgarr", msgarr);
}

bool CountryChatCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
