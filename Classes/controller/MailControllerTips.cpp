#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "model/MailMonsterInfo.h"
#include "model/StoredMails.h"
#include "view/guiExt/FightVictory.h"

#include <cstdlib>

// The notice that flies in when a fight has ended.

namespace
{
// The kinds of battles that have a text of their own
constexpr int cityBattle = 3;
constexpr int siegeBattle = 6;
constexpr int territoryBattle = 7;

void showNotice(const std::string& tip, bool isVictory, const std::string& mailId)
{
    FightVictory* notice = FightVictory::create(tip, 3, 0, false, isVictory);
    notice->setMailId(mailId);
    notice->setData();
    const Size window = Director::shared()->getWinSize();
    notice->setPosition({window.width / 2, window.height * 0.7f});
}

void showHunt(const std::string& mailId)
{
    const auto* list = dynamic_cast<MailMonsterCellInfo*>(storedMailOfType(MailType::monsterHunt));
    const auto* hunt =
        list && list->monsterList ? dynamic_cast<MailMonsterInfo*>(list->monsterList->first()) : nullptr;
    if (!hunt)
        return;
    const char* outcome = "105117";
    if (hunt->resultKind == MailMonsterInfo::killedFirst)
        outcome = "103758";
    else if (hunt->resultKind == MailMonsterInfo::monsterSurvived)
        outcome = "105118";
    else if (hunt->resultKind == MailMonsterInfo::missed)
        outcome = "103786";
    const bool isVictory =
        hunt->resultKind != MailMonsterInfo::monsterSurvived && hunt->resultKind != MailMonsterInfo::missed;

    const std::string lineBreak(21, ' ');
    const std::string monster = CCCommonUtils::getNameById(hunt->monsterId) + " Lv." +
                                CCCommonUtils::getPropById(hunt->monsterId, "level");
    showNotice(monster + lineBreak + localText(outcome), isVictory, mailId);
}

std::string battleTitle(const MailInfo& report)
{
    const std::string ownTroops = localText("102187");
    if (report.isPlayerAttacking())
        return localText("105547", {ownTroops, CCCommonUtils::castDict(report.defUser)->getText("name")});
    const std::string attacker = CCCommonUtils::castDict(report.atkUser)->getText("name");
    return localText("105547", {attacker, report.battleType == cityBattle ? localText("108678") : ownTroops});
}

std::string battleTip(const MailInfo& report, bool isVictory)
{
    // A report without generals tells of an army of which nobody has come back.
    const auto counts = CCCommonUtils::splitString(
        report.atkGen ? MailController::getInstance()->calculateKillandLoss(&report) : "", "_");
    const long kills = counts.size() > 1 ? std::atol(counts[0].c_str()) : 0;
    const long losses = counts.size() > 1 ? std::atol(counts[1].c_str()) : 0;
    switch (report.battleType)
    {
    case cityBattle:
        if (!isVictory && !report.atkGen)
            return localText("105535");
        return localText("108554") + CC_CMDITOAL(kills) + " " + localText("105019") + CC_CMDITOAL(losses) +
               " ...";
    case siegeBattle:
        return localText(isVictory ? "105579" : "105580");
    case territoryBattle:
        return localText("115341", {std::to_string(kills), std::to_string(losses)});
    default:
        return report.msReport == 1 ? localText("133083") : "";
    }
}
} // namespace

void MailController::showMailTips(const std::string& mailId)
{
    if (mailId == std::to_string(MailType::monsterHunt))
        return showHunt(mailId);
    MailInfo* report = storedMail(mailId);
    if (!report)
        return;
    const bool attackerWins = report->winner == CCCommonUtils::castDict(report->atkUser)->getText("uid");
    const bool isVictory = attackerWins == report->isPlayerAttacking();
    report->title = battleTitle(*report);
    showNotice(battleTip(*report, isVictory), isVictory, mailId);
}

void MailController::showClearDenseTips(ValueDict* params)
{
    const ValueArray* reports = params->getArray("misty_open");
    if (!reports || reports->count() == 0)
        return;
    if (ValueArray* award = CCCommonUtils::castDict(reports->first())->getArray("award"))
        GCMRewardController::getInstance()->retReward2(award, false);
    showNotice(localText("10005036"), true, std::to_string(MailType::clearedFog));
}
