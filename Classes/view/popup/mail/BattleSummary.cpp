/*
 * Puts a battle report into a few words: who attacked whom, and how it ended for the player. Both
 * texts depend on whether the player was the attacker, and the outcome also on the kind of battle
 * and on whether the report has generals.
 */
#include "view/popup/mail/BattleSummary.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "model/MailInfo.h"
#include "view/popup/mail/ReportParts.h"

bool isBattleWon(const MailInfo& report)
{
    const bool attackerWins = report.winner == CCCommonUtils::castDict(report.atkUser)->getText("uid");
    // The player has won if both answers agree: he attacked and the attacker won, or he defended
    // and the attacker did not win.
    return attackerWins == report.isPlayerAttacking();
}

std::string battleTitle(const MailInfo& report)
{
    const std::string ownTroops = localText("102187");
    const auto nameOf = [](ValueDict* user)
    { return plainLine(CCCommonUtils::castDict(user)->getText("name")); };
    if (report.isPlayerAttacking())
        return textWithNames("105547", {ownTroops, nameOf(report.defUser)});
    // A defending player is named by his troops, except in a battle for his city.
    const bool isForCity = report.battleType == BattleKind::city;
    return textWithNames("105547", {nameOf(report.atkUser), isForCity ? localText("108678") : ownTroops});
}

std::string battleOutcome(const MailInfo& report, bool withDots)
{
    // A report without generals tells of an army of which nobody has come back.
    const auto counts = CCCommonUtils::splitString(
        report.atkGen ? MailController::getInstance()->calculateKillandLoss(&report) : "", "_");
    // The figures come as kills and losses joined by "_", so "12_3" gives 12 and 3. With fewer
    // than two pieces both stay 0.
    const long kills = counts.size() > 1 ? integerOf(counts[0]) : 0;
    const long losses = counts.size() > 1 ? integerOf(counts[1]) : 0;
    const bool isWon = isBattleWon(report);
    switch (report.battleType)
    {
    case BattleKind::city:
        // Without generals a lost battle has no figures worth telling, so a text of its own
        // replaces them.
        if (!isWon && !report.atkGen)
            return localText("105535");
        return localText("108554") + CC_CMDITOAL(kills) + " " + localText("105019") + CC_CMDITOAL(losses) +
               (withDots ? " ..." : "");
    case BattleKind::siege:
        return localText(isWon ? "105579" : "105580");
    case BattleKind::territory:
        return localText("115341", {std::to_string(kills), std::to_string(losses)});
    default:
        return report.msReport == 1 ? localText("133083") : "";
    }
}
