/*
 * Changes and fetches what a player shows of himself: name, portrait, flag, description and power.
 * Most commands wait for the server's consent before they write to the shared player record, and
 * then post notices or refresh the map and the HUD. The flag goes the other way: it is already
 * changed when the command is sent, so the command remembers the former one and restores it on a
 * refusal. A new value is kept in the command where the reply is not relied on to repeat it.
 */
#include "Net/command/ProfileCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/FlagSettingView.h"

/** A refusal calls nobody: the view keeps what it shows. */
CheckNickNameCommand::CheckNickNameCommand(const std::string& nickName)
    : CommandBase("user.check.nickName", {.error = codeDialog, .success = withParams})
{
    putParam("nickName", nickName);
}

ChangeNickNameCommand::ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid)
    : CommandBase("user.modify.nickName"), m_nickName(nickName)
{
    putParam("nickName", nickName);
    putParam("goodsUid", goodsUid);
}

// Posts the end of the wait before the base deals with the answer, so it reaches the view for a
// refusal as well as for a success.
void ChangeNickNameCommand::takeAnswer(ValueDict* params)
{
    post(answered);
    CommandBase::takeAnswer(params);
}

void ChangeNickNameCommand::take(ValueDict* params)
{
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    // The alliance keeps its own copy of the leader's name, which would go stale if the player
    // leads it.
    if (AllianceInfo& alliance = AllianceInfo::own(); alliance.leaderUid == player().uid)
        alliance.leaderName = m_nickName;
    player().nickName = m_nickName;
    player().name = m_nickName;
    showNewName();
}

void ChangeNickNameCommand::handleNoReply()
{
    post(answered);
    CommandBase::handleNoReply();
}

// Runs after the record has the new name, as the chat and the map are refreshed here.
void ChangeNickNameCommand::showNewName()
{
    auto* popups = PopupViewController::getInstance();
    // Closes the top popup only if it is the rename view; the player may have closed it or opened
    // another while waiting.
    if (dynamic_cast<ChangeNickNameView*>(popups->getCurrentPopupView()))
        popups->removeLastPopupView();
    ChatServiceGlintbox::setPlayerInfo();
    // The HUD and the map can each be absent, so both are tested before use.
    if (UIComponent* hud = UIComponent::getInstance())
        hud->refreshChatInfo(0);
    if (WorldMapView* map = WorldMapView::instance())
        map->updateSelfName();
    hint("105227");
    post(renamed);
}

/** The sender hears of a refusal, and the portrait item comes back. */
ChangePicCommand::ChangePicCommand(const std::string& pic)
    : CommandBase("pic.change", {.error = codeDialog, .failure = withError}), m_pic(pic)
{
    putParam("pic", pic);
}

void ChangePicCommand::take(ValueDict* params)
{
    constexpr int setAside = 1000000; // for the version of the own picture, which stays known
    player().pic = m_pic;
    // The server's version wins. Without one, the old version is moved up by the constant: 7
    // becomes 1000007, from which 7 can still be told.
    player().picVer = params->getInt("picVer", player().picVer + setAside);
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    post("msg_change_player_pic");
}

// The time of the next change is stored even if no version came. The hint and the notices need a
// new "picVer".
void UpdatePicCommand::take(ValueDict* params)
{
    params->read("nextUpdateTime", player().nextPicChangeTime);
    if (!params->read("picVer", player().picVer))
        return;
    hint("105771");
    post("MSG_UPLOADIMAGE_BACK");
    post("msg_change_player_pic");
}

// Reads the former flag while the command is built, so it must be built before the sender writes
// the new flag into the player record; otherwise a refusal would restore the refused one.
FlagSettingCommand::FlagSettingCommand(int flag) : CommandBase("user.update.flag"), m_former(player().flag)
{
    putParam("flag", flag);
}

void FlagSettingCommand::takeAnswer(ValueDict* params)
{
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        showError(code, codeDialog);
        // Goes back only if the flag is still the one asked for. If 3 was changed to 5 and
        // meanwhile to 8, the refusal of 5 leaves 8 in place.
        if (player().flag == getData()->getInt("flag"))
            player().flag = m_former;
        if (WorldMapView* map = WorldMapView::instance())
            map->updateSelfFlag();
        post(FlagSettingView::confirmed); // the lord's page shows it, too
    }
    else
        params->read("flag", player().flag);
}

SetUserEquipShowCommand::SetUserEquipShowCommand(int show) : OneWayCommand("equip.show")
{
    putParam("show", show);
}

daltoncmd::daltoncmd(int set) : CommandBase("colorblind.set")
{
    putParam("set", set);
}

void daltoncmd::takeAnswer(ValueDict* params)
{
    // A refusal is dropped without a message and the colours stay as they are.
    if (!params->getText("errorCode").empty())
        return;
    // The setting follows the "show" of the reply, not the value that was sent; anything but 0
    // turns it on.
    player().colorblind = params->getInt("show") != 0;
    for (auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        march.needRedraw = true; // its line has the other colour
}

HelperCommand::HelperCommand(int flag) : CommandBase("user.update.secretary")
{
    putParam("flag", flag);
}

GetUserInfoCommand::GetUserInfoCommand(const std::string& uid) : CommandBase("get.user.info")
{
    putParam("uid", uid);
}

GetPowerInfoCommand::GetPowerInfoCommand() : CommandBase("get.power.info", silent) {}

void GetPowerInfoCommand::take(ValueDict* params)
{
    player().updateInfo(params);
}

supermanDesGetCommand::supermanDesGetCommand(const std::string& uid, int serverId)
    : CommandBase("celebrity.desc.get")
{
    putParam("uid", uid);
    putParam("serverId", serverId);
}

void supermanDesGetCommand::take(ValueDict* params)
{
    // The text is not stored; it travels with the notice to whoever listens.
    post(arrived, params->getText("description"));
}

supermanDesSaveCommand::supermanDesSaveCommand(const std::string& description)
    : CommandBase("celebrity.desc.save")
{
    putParam("description", description);
}
