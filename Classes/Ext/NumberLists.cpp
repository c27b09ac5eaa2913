/*
 * Splits packed texts into numbers or pairs. Both pair functions part the entries at "|" and leave
 * each entry to numbersOf with its default separator.
 */
#include "Ext/NumberLists.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/BoxedValue.h"

std::vector<int> numbersOf(const std::string& list, const std::string& separators)
{
    std::vector<int> numbers;
    for (const std::string& number : CCCommonUtils::splitString(list, separators))
        numbers.push_back(wholeOf(number));
    return numbers;
}

std::vector<std::pair<int, int>> pairsOf(const std::string& list)
{
    std::vector<std::pair<int, int>> pairs;
    for (const std::string& entry : CCCommonUtils::splitString(list, "|"))
    {
        std::vector<int> pair = numbersOf(entry);
        // Evens out the entry: "7" becomes (7, 0) and "1;2;3" becomes (1, 2).
        pair.resize(2);
        pairs.emplace_back(pair[0], pair[1]);
    }
    return pairs;
}

std::vector<std::pair<int, int>> exactPairsOf(const std::string& list)
{
    std::vector<std::pair<int, int>> pairs;
    // Only the count decides, so "a;b" still gives the pair (0, 0).
    for (const std::string& entry : CCCommonUtils::splitString(list, "|"))
        if (const std::vector<int> pair = numbersOf(entry); pair.size() == 2)
            pairs.emplace_back(pair[0], pair[1]);
    return pairs;
}
