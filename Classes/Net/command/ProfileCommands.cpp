#include "Net/command/ProfileCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

ChangeNickNameCommand::ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid)
    : CommandBase("user.modify.nickName"), m_nickName(nickName)
{
    putParam("nickName", nickName);
    putParam("goodsUid", goodsUid);
}

bool ChangeNickNameCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

ChangePicCommand::ChangePicCommand(const std::string& pic) : CommandBase("pic.change"), m_pic(pic)
{
    putParam("pic", pic);
}

bool ChangePicCommand::handleRecieve(ValueDict* reply)
{
    constexpr int setAside = 1000000; // for the version of the own picture, which stays known
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        CCCommonUtils::flyText(code);
        return true;
    }
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    player.pic = m_pic;
    player.picVer = params->getInt("picVer", player.picVer + setAside);
    if (params->read("gold", player.gold))
        post("city_resources_update");
    post("msg_change_player_pic");
    return true;
}

GetUserInfoCommand::GetUserInfoCommand(const std::string& uid) : CommandBase("get.user.info")
{
    putParam("uid", uid);
}

bool GetUserInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply);
}

GetPowerInfoCommand::GetPowerInfoCommand() : CommandBase("get.power.info")
{
}

bool GetPowerInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params) { GlobalData::shared()->playerInfo.updateInfo(params); }, noNotice);
}

supermanDesGetCommand::supermanDesGetCommand(const std::string& uid, int serverId)
    : CommandBase("celebrity.desc.get")
{
    putParam("uid", uid);
    putParam("serverId", serverId);
}

bool supermanDesGetCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply, [](ValueDict* params)
                     { post(answered, BoxedText::create(params->getText("description"))); });
}

supermanDesSaveCommand::supermanDesSaveCommand(const std::string& description)
    : CommandBase("celebrity.desc.save")
{
    putParam("description", description);
}

bool supermanDesSaveCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply);
}
