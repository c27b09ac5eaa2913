/*
 * Small chat requests besides messages. Player details go on to ChatController, the report and the
 * test expect no answer, and a translation is left to the callback of whoever sends it.
 */
#include "Net/command/ChatLookupCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ChatController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

GetMultiUserInfoCommand::GetMultiUserInfoCommand(const std::vector<std::string>& uids)
    : CommandBase("get.user.info.multi")
{
    // Uids go out in the caller's order, doubles included; an empty vector sends an empty list.
    ValueArray* list = ValueArray::create();
    for (const std::string& uid : uids)
    {
        LOG_INFO("para: %s", uid.c_str());
        list->add(uid);
    }
    putParam("uids", list);
    putParam("allservers", "1");
}

void GetMultiUserInfoCommand::take(ValueDict* params)
{
    ChatController::getInstance()->getMultiUserInfoCallback(params);
}

ReportCustomHeadPicCommand::ReportCustomHeadPicCommand(const std::string& uid)
    : OneWayCommand("report.picVer")
{
    putParam("uid", uid);
}

ChatTestCommand::ChatTestCommand() : OneWayCommand("chat.test")
{
    putParam("testsysmail", 1);
}

TranslateCommand::TranslateCommand(const std::string& msg) : CommandBase("translate")
{
    putParam("msg", msg);
    putParam("toLang", CCCommonUtils::getLanguage());
}
