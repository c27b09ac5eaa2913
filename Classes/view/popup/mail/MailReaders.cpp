/*
 * Picks the popup for a mail by its class, its type and, for scouting, one more field. Each of the
 * two public functions first handles what its folder shows in its own way and leaves the rest to
 * createCommonReader, which ends in the plain MailReadPopUpView. All of them read the mail's type
 * without a null test, so the caller must pass a mail.
 */
#include "view/popup/mail/MailReaders.h"

#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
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
    // A case that breaks, like a type without a case, falls to the plain reader below: a failed
    // scouting, or a scouted mail whose itemIdFlag is 1.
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
} // namespace

PopupBaseView* createSystemReader(MailInfo* mail)
{
    // The class is tested before the type, because the list readers need the derived object that
    // holds their reports. A gathering or monster hunt mail of none of these classes ends in the
    // plain reader.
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
    // Here gathering and monster hunts are known by type alone, and a world boss mail opens
    // another view than in the system's folder.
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
