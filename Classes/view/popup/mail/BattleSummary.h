#pragma once

#include <string>

class MailInfo;

// What is told of a battle in a line: in the rows of the mail box, and in the notice when it has ended.

/** The kinds of battles that have texts of their own. */
struct BattleKind
{
    enum : int
    {
        city = 3,
        siege = 6,
        territory = 7
    };
};

bool isBattleWon(const MailInfo& report);
/** Who attacked whom. */
std::string battleTitle(const MailInfo& report);
/** "" where the title says it all. Dots behind a city's battle say that the report has more figures. */
std::string battleOutcome(const MailInfo& report, bool withDots = true);
