/*
 * Fills a chat message from the server's dictionary. The usual keys are read first, then their
 * other names, which replace the earlier value where they are present. The attachment comes after
 * both, because it is chosen by `post` and may replace the text.
 */
#include "model/ChatInfo.h"

#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"

static constexpr const char* systemUid = "3000002"; // also the id of its name

ChatInfo::ChatInfo(ValueDict* data)
{
    if (data->read("sendLocalTime", sendLocalTime))
        LOG_INFO("ChatInfo sendLocalTime %s", sendLocalTime.c_str());
    senderUid = data->getText("senderUid");
    type = data->getInt("type");
    senderName = data->getText("senderName");
    msg = data->getText("msg");
    time = serverTimeIn(data, "time");
    senderPic = data->getText("senderPic");
    asn = data->getText("asn");
    vip = data->getInt("vip");
    translationMsg = data->getText("translationMsg");
    originalLang = data->getText("originalLang");
    post = data->getInt("post");
    gmFlag = data->getInt("gmFlag");
    banTime = worldTimeIn(data, "banTime");
    banGmName = data->getText("banGmName");
    officer = data->getText("officer");
    allianceId = data->getText("allianceId");

    // Some replies have other names for the same.
    data->read("message", msg);
    data->read("abbr", asn);
    data->read("icon", senderPic);
    data->read("translate", translationMsg);
    data->read("name", senderName);
    data->read("lang", originalLang);

    data->read("senderAllianceId", senderAllianceId);
    data->read("type", chatType);
    data->read("senderPicVer", senderPicVer);
    data->read("seqId", seqId);
    data->read("lastUpdateTime", lastUpdateTime);
    readAttachment(data);
    // Done after "name" has been read, so that no sent name replaces the translated one.
    if (senderUid == systemUid)
        senderName = localText(senderUid);
    itemId = data->getInt("itemId");
    // The key's presence alone counts, whatever its value.
    leaveFlag = data->has("leave_flag");
}

void ChatInfo::setTranslation(const std::string& text)
{
    translationMsg = text;
    // The old height belonged to the old text; 0 marks the new one as not yet measured.
    translationHeight = 0;
}

void ChatInfo::readAttachment(const ValueDict* data)
{
    reportAtt = data->getText("reportAtt");
    reportDef = data->getText("reportDef");
    reportLang = data->getText("reportLang");
    reportUid = data->getText("reportUid");
    reportAttAbbr = data->getText("reportAttAbbr");
    reportDefAbbr = data->getText("reportDefAbbr");

    if (post == battleReportShare)
    {
        // These three ids name the defender as the enemy, any other id the attacker: "115277"
        // takes the name from reportDef, while an unlisted id takes it from reportAtt.
        const bool hasAttacked = reportLang == "115277" || reportLang == "115278" || reportLang == "115283";
        const std::string enemy = hasAttacked ? nameWithAlliance(reportDefAbbr, reportDef)
                                              : nameWithAlliance(reportAttAbbr, reportAtt);
        // Whatever text came with the message is lost here; the row shows the announcement with
        // the enemy's name in it.
        msg = localText(reportLang, {enemy});
    }
    else if (post == scoutReportShare)
        detectReportUid = reportUid;
    else if (post == equipmentShare)
    {
        LOG_INFO("equip msg:%s", msg.c_str());
        if (data->read("equipId", equipId))
            LOG_INFO("equipId:%d", equipId);
    }
}
