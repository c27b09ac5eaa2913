// What the buttons of a plain mail do.

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Net/command/ChatModerationCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/MailReadPopUpView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/Request.h"

static PopupViewController* popups()
{
    return PopupViewController::getInstance();
}

void MailReadPopUpView::onRewardClick(RefObject* sender, unsigned /*event*/)
{
    // A tap while the popup is still sliding in is ignored, as is a sender that isn't a button,
    // since the request needs one to wait on and to lock.
    auto* button = dynamic_cast<Button*>(sender);
    if (popups()->getPlayingInAnim() || !button)
        return;
    request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type)).waitOn(button).locks(button).send();
}

void MailReadPopUpView::onBlockClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Nothing is blocked yet; blockAction runs when the player confirms the question.
    if (!popups()->getPlayingInAnim())
        YesNoDialog::show(textWithNames("105313", {plainLine(m_mail->fromName)}),
                          VoidCallback::create(this, &MailReadPopUpView::blockAction));
}

void MailReadPopUpView::blockAction()
{
    (new ChatLockCommand(m_mail->fromUid))->sendAndRelease();
    // Posted right after sending, without waiting for the server's answer, so that the lists
    // behind this view refresh before it closes.
    post(MailController::mailListChange);
    popups()->goBackPopupView();
}

void MailReadPopUpView::onReplyClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (popups()->getPlayingInAnim())
        return;
    // A studio mail has no player to write back to, so its reply opens a talk with customer
    // service.
    if (m_mail->type == MailType::studio)
        return askCustomerService();
    // Removing all popups can destroy this view and its m_mail. The local reference keeps the mail
    // alive for the call after it, and no member may be used from there on.
    const CCSafeObject<MailInfo> mail = m_mail;
    popups()->removeAllPopupView();
    MailController::getInstance()->openMailDialogViewFirst(mail->fromName, mail->fromUid, "", MailType::sent);
}

void MailReadPopUpView::askCustomerService()
{
    GlobalData* global = GlobalData::shared();
    const PlayerInfo& player = global->playerInfo;
    GameController::getInstance()->platformCollectUserInfo(player.uid, player.name, CC_ITOA(player.level));
    const std::string server = UserDefaults::shared()->getText("server_id");

    // The tags sort the request for the support staff: the day of the mail, the channel unless it
    // is market_global, and the server if one is stored. Channel cn1 on server 12 gives the day,
    // "cn1" and "12".
    ValueArray* tags = ValueArray::create();
    tags->add(CCCommonUtils::timeStampToYMD(m_mail->createTime));
    if (global->publishChannel != "market_global")
        tags->add(global->publishChannel);
    if (!server.empty())
        tags->add(server);
    ValueDict* details = ValueDict::create();
    details->set("GM",
                 CCCommonUtils::format("%s?mod=user&act=userinfo&action=view&Gserver=s%s&useruid=%s",
                                       BuildSettings::adminPageUrl, server.c_str(), player.uid.c_str()));
    details->set("hs-tags", tags);
    ValueDict* configuration = ValueDict::create();
    // Helpshift expects the tags inside the metadata, so the dictionaries are nested:
    // configuration, then details, then tags.
    configuration->set("hs-custom-metadata", details);
    HelpshiftGlintbox::showConversation(configuration);
}

void MailReadPopUpView::onFbLikeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GlobalData* global = GlobalData::shared();
    // On these channels the button leads to the device's update call instead of Facebook.
    if (global->isXiaoMiPlatForm() || global->publishChannel == "cn1")
        return CCDevice::updateVersion("");
    FBUtilies::fbLike();
}

void MailReadPopUpView::onDonateClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (popups()->getPlayingInAnim())
        return;
    // The popups go first; the other way round the new panel would be removed with them.
    popups()->removeAllPopupView();
    openPanel(AllianceScienceView::create());
}

void MailReadPopUpView::onShareBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GlobalData* global = GlobalData::shared();
    const PlayerInfo& player = global->playerInfo;
    // One draw picks both title and description, so they always match: 7 gives 110147 with 110158,
    // and 8 gives 110146 with 110157, which names the player and the server.
    const bool isOdd = global->getRand(0, 10000) % 2 != 0;
    const std::string description =
        isOdd ? localText("110158") : textWithNames("110157", {player.name, std::to_string(player.serverId)});
    FBUtilies::fbPublishFeedDialog("Varnhold", localText(isOdd ? "110147" : "110146"), description, "",
                                   "King_Feed_1.png", 1, "");
}
