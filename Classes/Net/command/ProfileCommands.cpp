#include "Net/command/ProfileCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/FlagSettingView.h"

CheckNickNameCommand::CheckNickNameCommand(const std::string& nickName) : CommandBase("user.check.nickName")
{
    putParam("nickName", nickName);
}

/** A refusal calls nobody: the view keeps what it shows. */
bool CheckNickNameCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
        CCCommonUtils::flyText(code);
    else
        callSuccess(NetResult::createWithSuccess(params));
    return true;
}

ChangeNickNameCommand::ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid)
    : CommandBase("user.modify.nickName"), m_nickName(nickName)
{
    putParam("nickName", nickName);
    putParam("goodsUid", goodsUid);
}

bool ChangeNickNameCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    post(answered);
    return takeReply(reply,
                     [this](ValueDict* params)
                     {
                         if (params->read("gold", player().gold))
                             post("city_resources_update");
                         if (AllianceInfo& alliance = AllianceInfo::own(); alliance.leaderUid == player().uid)
                             alliance.leaderName = m_nickName;
                         player().nickName = m_nickName;
                         player().name = m_nickName;
                         showNewName();
                     });
}

void ChangeNickNameCommand::handleNoReply()
{
    post(answered);
    CommandBase::handleNoReply();
}

void ChangeNickNameCommand::showNewName()
{
    auto* popups = PopupViewController::getInstance();
    if (dynamic_cast<ChangeNickNameView*>(popups->getCurrentPopupView()))
        popups->removeLastPopupView();
    ChatServiceGlintbox::setPlayerInfo();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->refreshChatInfo(0);
    if (WorldMapView* map = WorldMapView::instance())
        map->updateSelfName();
    hint("105227");
    post(renamed);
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
    ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        CCCommonUtils::flyText(code);
        callFail(NetResult::createWithFail(params)); // the portrait item comes back
        return true;
    }
    player().pic = m_pic;
    player().picVer = params->getInt("picVer", player().picVer + setAside);
    if (params->read("gold", player().gold))
        post("city_resources_update");
    post("msg_change_player_pic");
    return true;
}

bool UpdatePicCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply,
                     [](ValueDict* params)
                     {
                         params->read("nextUpdateTime", player().nextPicChangeTime);
                         if (!params->read("picVer", player().picVer))
                             return;
                         hint("105771");
                         post("MSG_UPLOADIMAGE_BACK");
                         post("msg_change_player_pic");
                     });
}

FlagSettingCommand::FlagSettingCommand(int flag) : CommandBase("user.update.flag"), m_former(player().flag)
{
    putParam("flag", flag);
}

bool FlagSettingCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        CCCommonUtils::flyText(code);
        if (player().flag == getData()->getInt("flag"))
            player().flag = m_former;
        if (WorldMapView* map = WorldMapView::instance())
            map->updateSelfFlag();
        post(FlagSettingView::confirmed); // the lord's page shows it, too
    }
    else
        params->read("flag", player().flag);
    return true;
}

SetUserEquipShowCommand::SetUserEquipShowCommand(int show) : CommandBase("equip.show")
{
    putParam("show", show);
}

daltoncmd::daltoncmd(int set) : CommandBase("colorblind.set")
{
    putParam("set", set);
}

bool daltoncmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    if (!params->getText("errorCode").empty())
        return true;
    player().colorblind = params->getInt("show") != 0;
    for (auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        march.needRedraw = true; // its line has the other colour
    return true;
}

HelperCommand::HelperCommand(int flag) : CommandBase("user.update.secretary")
{
    putParam("flag", flag);
}

GetUserInfoCommand::GetUserInfoCommand(const std::string& uid) : CommandBase("get.user.info")
{
    putParam("uid", uid);
}

bool GetUserInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply);
}

GetPowerInfoCommand::GetPowerInfoCommand() : CommandBase("get.power.info") {}

bool GetPowerInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params) { player().updateInfo(params); }, noNotice);
}

supermanDesGetCommand::supermanDesGetCommand(const std::string& uid, int serverId)
    : CommandBase("celebrity.desc.get")
{
    putParam("uid", uid);
    putParam("serverId", serverId);
}

bool supermanDesGetCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply);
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
