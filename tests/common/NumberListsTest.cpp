/*
 * Checks how numbers and pairs of numbers are read from separated text.
 */
#include "Ext/NumberLists.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(NumberLists, AreReadWhateverStandsBetweenTheNumbers)
{
    // In ";;7;x;3.9" the empty fields are skipped, "x" reads as 0 and 3.9 is cut to 3.
    const struct
    {
        std::vector<int> read;
        std::vector<int> numbers;
    } cases[] = {
        {numbersOf("4;8;15"), {4, 8, 15}},
        {numbersOf("4|-8;1|", "|"), {4, -8}},
        {numbersOf(";;7;x;3.9"), {7, 0, 3}},
        {numbersOf(""), {}},
    };
    for (const auto& [read, numbers] : cases)
        EXPECT_EQ(read, numbers);
    // "7" lacks a number and "1;2;3" has one too many: the loose reading pads or cuts them, the
    // exact one drops them.
    const std::string pairs = "12;3||7|1;2;3|0;0";
    EXPECT_THAT(pairsOf(pairs), ElementsAre(Pair(12, 3), Pair(7, 0), Pair(1, 2), Pair(0, 0)));
    EXPECT_THAT(exactPairsOf(pairs), ElementsAre(Pair(12, 3), Pair(0, 0)));
}
