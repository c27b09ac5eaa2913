/*
 * Opens the popups that chat messages lead to: shared battle reports, shared scout reports, a
 * player's alliance and the alliance finder. The first three take a server reply, pick the needed
 * dictionary out of it and return without opening anything if it is missing. Reports are wrapped
 * in a MailInfo, so that the mail readers can show them like the player's own mail.
 */
#include "view/popup/chat/ChatLinks.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/NetResult.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/ServerTime.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/DetectMailPopUpView.h"

namespace
{
PopupViewController* popups()
{
    return PopupViewController::getInstance();
}

ValueDict* paramsOf(RefObject* result)
{
    // Null, or a result of another class, counts as one without data.
    auto* outcome = dynamic_cast<NetResult*>(result);
    return CCCommonUtils::castDict(outcome ? outcome->getData() : nullptr);
}

/** Null, and a hint, when the server has it no more. */
ValueDict* reportIn(RefObject* result, const char* hintId)
{
    const std::vector<ValueDict*> reports = paramsOf(result)->records("result");
    // Only the first record is used, however many come.
    if (!reports.empty())
        return reports.front();
    hint(hintId);
    return nullptr;
}

MailInfo* sharedMail(int type, const std::string& reportUid, const std::string& ownerUid)
{
    MailInfo* mail = MailInfo::create();
    // Both uids are set or neither, so a mail never names a report without its owner.
    if (!reportUid.empty() && !ownerUid.empty())
    {
        mail->uid = reportUid;
        mail->reportOwnerUid = ownerUid;
    }
    mail->type = type;
    mail->isReadContent = true;
    return mail;
}

void show(PopupBaseView* reader, bool slidesIn)
{
    if (slidesIn)
        popups()->addPopupInViewWithAnim(reader);
    else
        openPanel(reader);
}
} // namespace

void openSharedBattle(RefObject* result, const std::string& reportUid, const std::string& ownerUid,
                      bool slidesIn)
{
    ValueDict* report = reportIn(result, "115282");
    if (!report)
        return;
    MailInfo* mail = sharedMail(MailType::battleReport, reportUid, ownerUid);
    mail->parseBattleMail(report);
    show(BattleReportMailPopUpView::create(mail), slidesIn);
}

void openSharedScouting(RefObject* result, const std::string& reportUid, const std::string& ownerUid,
                        bool slidesIn)
{
    ValueDict* report = reportIn(result, "115299");
    if (!report)
        return;
    MailInfo* mail = sharedMail(MailType::scoutReport, reportUid, ownerUid);
    // A scout report shows the same text as its title and as its sender.
    mail->title = mail->fromName = localText("105522");
    // Unlike a battle, the report is not parsed here; the mail gets the dictionary itself.
    mail->detectReport = report;
    report->read("pointType", mail->pointType);
    mail->isFromChat = true;
    mail->createTime = serverTimeIn(report, "createTime");
    show(DetectMailPopUpView::create(mail), slidesIn);
}

void openAllianceOf(RefObject* result, bool closesOthers)
{
    // The data lies two levels deep, as alliance inside alliance.
    const ValueDict* outer = paramsOf(result)->getDict("alliance");
    ValueDict* data = outer ? outer->getDict("alliance") : nullptr;
    // Tested before any popup is closed, so a player without an alliance leaves the screen as it
    // was.
    if (!data)
        return;
    auto* alliance = new AllianceInfo();
    // Nothing here releases the object later, so it is handed to the autorelease pool.
    alliance->autorelease();
    alliance->updateAllianceInfo(data);
    // Has to come before the page is opened, which would otherwise be removed with the rest.
    if (closesOthers)
        popups()->removeAllPopupView();
    openPanel(CheckAllianceInfoView::create(alliance));
}

void openAllianceFinder()
{
    constexpr int anyMark = 11;
    bool& isInvited = player().joinAllianceRequested;
    // The flag is up only while the finder is created and opened. It ends as false, whatever it
    // was before.
    isInvited = true;
    popups()->removeAllPopupView();
    openPanel(JoinAllianceView::create(anyMark));
    isInvited = false;
}
