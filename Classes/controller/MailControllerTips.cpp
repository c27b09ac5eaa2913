/*
 * Builds the notice shown after a fight and hands it the mail to which it belongs. showMailTips
 * sends monster hunts to showHunt and treats other ids as stored battle reports;
 * showClearDenseTips serves the fog. All three ways end in showNotice, and a report that is not
 * stored produces no notice.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "model/MailMonsterInfo.h"
#include "model/StoredMails.h"
#include "view/guiExt/FightVictory.h"
#include "view/popup/mail/BattleSummary.h"

// The notice that flies in when a fight has ended.

namespace
{
void showNotice(const std::string& tip, bool isVictory, const std::string& mailId,
                const std::string& reportUid = "")
{
    FightVictory* notice = FightVictory::create(tip, 3, 0, false, isVictory);
    notice->setMailId(mailId);
    notice->setData(reportUid);
    // Centred across and at 70% of the height: a window of 640 by 960 gives the point 320, 672.
    const Size window = Director::shared()->getWinSize();
    notice->setPosition({window.width / 2, window.height * 0.7f});
}

void showHunt(const std::string& mailId, const std::string& reportUid)
{
    const MailMonsterInfo* hunt = storedHunt(reportUid);
    if (!hunt)
        return;
    // The text for kinds of result not listed below; these count as victories too.
    const char* outcome = "105117";
    if (hunt->resultKind == MailMonsterInfo::killedFirst)
        outcome = "103758";
    else if (hunt->resultKind == MailMonsterInfo::monsterSurvived)
        outcome = "105118";
    else if (hunt->resultKind == MailMonsterInfo::missed)
        outcome = "103786";
    const bool isVictory =
        hunt->resultKind != MailMonsterInfo::monsterSurvived && hunt->resultKind != MailMonsterInfo::missed;

    // These are 21 blanks and not a newline character, so the monster and the outcome remain one
    // string.
    const std::string lineBreak(21, ' ');
    const std::string monster = CCCommonUtils::getNameById(hunt->monsterId) + " Lv." +
                                CCCommonUtils::getPropById(hunt->monsterId, "level");
    showNotice(monster + lineBreak + localText(outcome), isVictory, mailId, reportUid);
}
} // namespace

void MailController::showMailTips(const std::string& mailId, const std::string& reportUid)
{
    // For a hunt the mail id is the number of the mail type, and the report is found by its own
    // uid instead.
    if (mailId == std::to_string(MailType::monsterHunt))
        return showHunt(mailId, reportUid);
    MailInfo* report = storedMail(mailId);
    if (!report)
        return;
    const bool isVictory = isBattleWon(*report);
    // Written to the stored report itself, so the new title outlasts the notice.
    report->title = battleTitle(*report);
    showNotice(battleOutcome(*report), isVictory, mailId);
}

void MailController::showClearDenseTips(ValueDict* params)
{
    const ValueArray* reports = params->getArray("misty_open");
    if (!reports || reports->count() == 0)
        return;
    // Just the first report is searched for an award. The notice appears with or without one.
    if (ValueArray* award = CCCommonUtils::castDict(reports->first())->getArray("award"))
        GCMRewardController::getInstance()->retReward2(award, false);
    showNotice(localText("10005036"), true, std::to_string(MailType::clearedFog));
}
