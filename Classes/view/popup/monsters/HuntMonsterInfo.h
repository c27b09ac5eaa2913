#pragma once

#include <string>
#include <vector>

/** One step of the ladder of monsters that the player hunts. */
class HuntMonsterInfo
{
public:
    /** From the tables, in their order. Also starts the wait for the city's next call to the hunt. */
    static std::vector<HuntMonsterInfo> readLadder();

    int id = 0;
    int level = 0;
    std::string name;
    int arms = 0; // the power that a march should have
    std::string icon;
    std::vector<int> rewards; // item ids
    std::vector<std::string> needArmy;
    int needNum = 0;
};

/** Appends the pieces between commas, empty ones too. */
void cutStrStr(const std::string& text, std::vector<std::string>& out);
/** Appends those that are numbers other than 0. */
void cutStrInt(const std::string& text, std::vector<int>& out);
