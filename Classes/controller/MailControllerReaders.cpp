#include "controller/MailController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/DetectMailPopUpView.h"
#include "view/popup/mail/ExplorePopUpView.h"
#include "view/popup/mail/MailAnnouncePopUp.h"
#include "view/popup/mail/MailGiftReadPopUpView.h"
#include "view/popup/mail/MailMonsterListView.h"
#include "view/popup/mail/MailReadPopUpView.h"
#include "view/popup/mail/MailResourceHelpView.h"
#include "view/popup/mail/MailResourcePopUpView.h"
#include "view/popup/mail/MonsterAttackPopUpView.h"
#include "view/popup/mail/OccupyMailPopUpView.h"
#include "view/popup/mail/ResourceMailPopUpView.h"
#include "view/popup/mail/WorldBossMailView.h"
#include "view/popup/mail/WorldBossRewardMailView.h"

namespace
{
/** For the kinds that are read alike in every folder. */
PopupBaseView* createCommonReader(MailInfo* mail)
{
    switch (mail->type)
    {
    case MailType::battleReport:
        return BattleReportMailPopUpView::create(mail);
    case MailType::scoutReport:
        if (mail->pointType != MailInfo::scoutingFailed)
            return DetectMailPopUpView::create(mail);
        break;
    case MailType::scouted:
        if (mail->itemIdFlag != 1)
            return DetectMailPopUpView::create(mail);
        break;
    case MailType::occupation:
        return OccupyMailPopUpView::create(mail);
    case MailType::exploration:
        return ExplorePopUpView::create(mail);
    case MailType::announcement:
        return MailAnnouncePopUp::create(mail);
    }
    return MailReadPopUpView::create(mail);
}

PopupBaseView* createSystemReader(MailInfo* mail)
{
    if (auto* gathered = dynamic_cast<MailResourceCellInfo*>(mail))
        return MailResourcePopUpView::create(gathered);
    if (auto* sent = dynamic_cast<MailResourceHelpCellInfo*>(mail))
        return MailResourceHelpView::create(sent);
    if (auto* hunts = dynamic_cast<MailMonsterCellInfo*>(mail))
        return MailMonsterListView::create(hunts);
    if (mail->type == MailType::gift)
        return MailGiftReadPopUpView::create(mail);
    if (mail->type == MailType::worldBoss)
        return WorldBossRewardMailView::create(mail);
    return createCommonReader(mail);
}

PopupBaseView* createReaderOfOtherFolder(MailInfo* mail)
{
    switch (mail->type)
    {
    case MailType::gathering:
        return ResourceMailPopUpView::create(mail);
    case MailType::monsterHunt:
        return MonsterAttackPopUpView::create(mail);
    case MailType::worldBoss:
        return WorldBossMailView::create(mail);
    default:
        return createCommonReader(mail);
    }
}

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
    const bool isNewlyRead = mail->status == 0;
    const bool isSystemMail = mail->tabType == MailFolder::system;
    if (!isSystemMail || !isCountedElsewhere(mail->type))
        updateMailStatusByInfo(mail);
    else if (isNewlyRead)
        mail->status = 1;

    UIComponent::getInstance()->loadMailResource();
    if (!isSystemMail && MailType::isModerator(mail->type))
    {
        const int gmFlag = GlobalData::shared()->playerInfo.gmFlag;
        const int type = gmFlag == 2 || gmFlag == 5 ? MailType::moderatorReceived : MailType::moderatorSent;
        openMailDialogViewFirst(mail->fromName, mail->fromUid, "", type);
    }
    else
    {
        PopupBaseView* reader = isSystemMail ? createSystemReader(mail) : createReaderOfOtherFolder(mail);
        PopupViewController::getInstance()->addPopupInViewWithAnim(reader, true);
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

    const bool isBoss = mail->type == MailType::worldBoss;
    if (isBoss && mail->isWorldBossKillRewardMail)
        LOG_INFO("isWorldBossKillRewardMail");
    PopupBaseView* reader = isBoss && !mail->isWorldBossKillRewardMail ? WorldBossMailView::create(mail)
                                                                       : createSystemReader(mail);
    if (!reader)
        return;
    reader->setHDPanelFlag(true);
    reader->setIsSystemMail(true);
    PopupViewController::getInstance()->addPopupInView(reader, true, false, true, true);
}
