#include "Ext/NumberLists.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(NumberLists, AreReadWhateverStandsBetweenTheNumbers)
{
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
    EXPECT_THAT(pairsOf("12;3|14;5||7|1;2;3|0;0"), ElementsAre(Pair(12, 3), Pair(14, 5), Pair(0, 0)));
}
