/*
 * Opens the popup that shows a mail and marks the mail as read on the way. A mail opened by its
 * uid goes to a reader chosen by its folder, except that a moderator's mail outside the system
 * folder leads on to the conversation view. A mail handed over directly is shown as a system mail,
 * without a look into the store.
 */
#include "controller/MailController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailReaders.h"
#include "view/popup/mail/WorldBossMailView.h"

namespace
{
/** In the system's folder these are not counted as one mail, and the server is not told of them here. */
bool isCountedElsewhere(int type)
{
    return type == MailType::gathering || type == MailType::monsterHunt || type == MailType::resourceHelp ||
           MailType::isNotice(type) || MailType::isModerator(type);
}
} // namespace

void MailController::openMailReadPop(const std::string& uid)
{
    const CCSafeObject<MailInfo> mail = storedMail(uid);
    if (!mail)
        return;
    // Noted before the status changes below, as it decides at the end whether the saved list is
    // told.
    const bool isNewlyRead = mail->status == 0;
    const bool isSystemMail = mail->tabType == MailFolder::system;
    if (!isSystemMail || !isCountedElsewhere(mail->type))
        updateMailStatusByInfo(mail);
    else if (isNewlyRead)
        mail->status = 1;

    UIComponent::getInstance()->loadMailResource();
    if (!isSystemMail && MailType::isModerator(mail->type))
    {
        // The player's own role picks the side: with a gmFlag of 2 or 5 the conversation opens as
        // received, otherwise as sent.
        const int gmFlag = player().gmFlag;
        const int type = gmFlag == 2 || gmFlag == 5 ? MailType::moderatorReceived : MailType::moderatorSent;
        openMailDialogViewFirst(mail->fromName, mail->fromUid, "", type);
    }
    else
    {
        PopupBaseView* reader = isSystemMail ? createSystemReader(mail) : createReaderOfOtherFolder(mail);
        PopupViewController::getInstance()->addPopupInViewWithAnim(reader);
    }
    if (isNewlyRead)
        post(savedMailListChange);
}

void MailController::showMailPopupFromAnroid(MailInfo* mail)
{
    if (!mail)
        return;
    LOG_INFO("type:%d  tabType:%d", mail->type, mail->tabType); // the title may be a private message
    mail->status = 1;
    UIComponent::getInstance()->loadMailResource();

    // A boss mail has its own view unless it brings the kill reward; that one goes to the system
    // reader like the other types.
    const bool isBoss = mail->type == MailType::worldBoss;
    if (isBoss && mail->isWorldBossKillRewardMail)
        LOG_INFO("isWorldBossKillRewardMail");
    PopupBaseView* reader = isBoss && !mail->isWorldBossKillRewardMail ? WorldBossMailView::create(mail)
                                                                       : createSystemReader(mail);
    if (!reader)
        return;
    reader->setHDPanelFlag(true);
    reader->setIsSystemMail(true);
    openPanel(reader);
}
