/*
 * Makes the messages of conversations and chat rooms from dictionaries. Times arrive in
 * milliseconds and are kept in seconds, and fields taken with `read` keep their value when the
 * data lack them.
 */
#include "model/MailDialogInfo.h"

#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/MailType.h"
#include "model/ServerTime.h"

MailDialogInfo* MailDialogInfo::create()
{
    auto* dialog = new MailDialogInfo();
    dialog->autorelease();
    return dialog;
}

std::string MailDialogInfo::createTimeOfNow()
{
    // The long long factor matters: 1700000000 seconds become 1700000000000, too much for 32 bits.
    return std::to_string(serverTime() * 1000LL);
}

void MailDialogInfo::parse(ValueDict* data)
{
    type = data->getInt("type");
    // In a chat room the sender is under "fromUid", so `uid` and `fromUid` are the same there.
    uid = data->getText(type == MailType::chatRoom ? "fromUid" : "uid");
    fromUid = data->getText("fromUid");
    toUid = data->getText("toUid");
    contents = data->getText("contents");
    // The prefix becomes part of the contents, so whoever shows the message must not add it again.
    if (type == MailType::toAlliance)
        contents = localText("105589") + contents;
    createTime = serverTimeIn(data, "createTime");
    pic = data->getText("pic");
    picVer = data->getInt("picVer");
    data->read("translationMsg", translationMsg);
    data->read("originalLang", originalLang);
    sendLocalTime = data->getText("sendLocalTime");
    data->read("title", title);
    data->read("seqId", seqId);
    data->read("lastUpdateTime", lastUpdateTime);
    // The mail controller's own mark; what the server sends is always a text.
    if (const auto* flag = dynamic_cast<BoxedInt*>(data->get("tipFlag")))
        tipFlag = flag->getValue();
    data->read("fromName", fromName);
    data->read("vip", vip);
    data->read("vipEndTime", vipEndTime);
    data->read("asn", asn);
    data->read("allianceId", allianceId);
    data->read("status", status);
}
