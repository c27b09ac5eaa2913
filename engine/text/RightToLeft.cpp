/*
 * Prepares right-to-left text for a drawer that only sets characters from left to right. join
 * swaps Arabic letters for the shapes that fit their neighbours, and arranged puts one line into
 * the order in which it is seen. join needs the text in reading order, so it has to run before
 * arranged; the shapes that it writes still count as leftward there.
 */
#include "engine/text/RightToLeft.h"

#include <algorithm>
#include <vector>

namespace
{
// The shapes have consecutive codes: add 1 when joined to the letter before and 2 when joined to
// the one behind.
struct Letter
{
    char32_t code;
    char32_t forms; // alone, joined to the one before, to the one behind, to both
    int count;      // 2: never joins the one behind
};

/** By code. */
constexpr Letter letters[] = {
    {0x621, 0xfe80, 1}, {0x622, 0xfe81, 2}, {0x623, 0xfe83, 2}, {0x624, 0xfe85, 2}, {0x625, 0xfe87, 2},
    {0x626, 0xfe89, 4}, {0x627, 0xfe8d, 2}, {0x628, 0xfe8f, 4}, {0x629, 0xfe93, 2}, {0x62a, 0xfe95, 4},
    {0x62b, 0xfe99, 4}, {0x62c, 0xfe9d, 4}, {0x62d, 0xfea1, 4}, {0x62e, 0xfea5, 4}, {0x62f, 0xfea9, 2},
    {0x630, 0xfeab, 2}, {0x631, 0xfead, 2}, {0x632, 0xfeaf, 2}, {0x633, 0xfeb1, 4}, {0x634, 0xfeb5, 4},
    {0x635, 0xfeb9, 4}, {0x636, 0xfebd, 4}, {0x637, 0xfec1, 4}, {0x638, 0xfec5, 4}, {0x639, 0xfec9, 4},
    {0x63a, 0xfecd, 4}, {0x641, 0xfed1, 4}, {0x642, 0xfed5, 4}, {0x643, 0xfed9, 4}, {0x644, 0xfedd, 4},
    {0x645, 0xfee1, 4}, {0x646, 0xfee5, 4}, {0x647, 0xfee9, 4}, {0x648, 0xfeed, 2}, {0x649, 0xfeef, 2},
    {0x64a, 0xfef1, 4}, {0x67e, 0xfb56, 4}, {0x686, 0xfb7a, 4}, {0x698, 0xfb8a, 2}, {0x6a9, 0xfb8e, 4},
    {0x6af, 0xfb92, 4}, {0x6cc, 0xfbfc, 4},
};
// A stroke that joins on both sides and has a single shape, which is why it is not in the table.
constexpr char32_t tatweel = 0x640;
constexpr char32_t lam = 0x644;

const Letter* letterOf(char32_t code)
{
    // The binary search needs the table sorted by code; a letter added out of order might not be
    // found.
    const auto* found =
        std::lower_bound(std::begin(letters), std::end(letters), code,
                         [](const Letter& letter, char32_t wanted) { return letter.code < wanted; });
    return found != std::end(letters) && found->code == code ? found : nullptr;
}

/** Vowel signs stand over a letter and don't part it from the next. */
bool isMark(char32_t code)
{
    return (code >= 0x64b && code < 0x660) || code == 0x670;
}

/** Lam and alef are written as one; 0 for other letters. */
char32_t lamAlef(char32_t alef)
{
    switch (alef)
    {
    case 0x622:
        return 0xfef5;
    case 0x623:
        return 0xfef7;
    case 0x625:
        return 0xfef9;
    case 0x627:
        return 0xfefb;
    default:
        return 0;
    }
}

enum Direction
{
    neutral,
    leftward,
    rightward,
    digit
};

Direction directionOf(char32_t code)
{
    // Digits are tested first, because 0x660 to 0x669 also lie in the leftward range below.
    if ((code >= '0' && code <= '9') || (code >= 0x660 && code < 0x66a) || (code >= 0x6f0 && code < 0x6fa))
        return digit;
    if ((code >= 0x590 && code < 0x900) || (code >= 0xfb1d && code < 0xfe00) ||
        (code >= 0xfe70 && code < 0xfeff))
        return leftward;
    if ((code >= 'A' && code <= 'Z') || (code >= 'a' && code <= 'z') || (code >= 0xc0 && code < 0x2000) ||
        code >= 0x2e80)
        return rightward;
    return neutral;
}

char32_t mirrored(char32_t code)
{
    constexpr std::u32string_view pairs = U"()[]{}<>«»";
    // Partners stand side by side, so flipping the lowest bit of the index finds the other: 0 and
    // 1 for the round brackets.
    const size_t at = pairs.find(code);
    return at == std::u32string_view::npos ? code : pairs[at ^ 1];
}
} // namespace

bool RightToLeft::occursIn(const std::u32string& text)
{
    return std::any_of(text.begin(), text.end(),
                       [](char32_t code) { return code >= 0x590 && directionOf(code) == leftward; });
}

void RightToLeft::join(std::u32string& text)
{
    std::u32string joined;
    joined.reserve(text.size());
    bool fromBefore = false; // the letter before reaches out to this one
    for (size_t i = 0; i < text.size(); ++i)
    {
        const char32_t code = text[i];
        const Letter* letter = letterOf(code);
        if (!letter)
        {
            joined.push_back(code);
            // A mark leaves the connection as it was; any other character without shapes cuts it,
            // except the joining stroke.
            if (!isMark(code))
                fromBefore = code == tatweel;
            continue;
        }
        size_t next = i + 1;
        // Marks are only looked past here; later rounds of the loop copy them.
        while (next < text.size() && isMark(text[next]))
            ++next;
        const char32_t behind = next < text.size() ? text[next] : 0;
        // Written as one only when no mark stands between the two. The pair never joins what
        // follows, and the extra step skips the alef that it has used up.
        if (const char32_t both = code == lam && next == i + 1 ? lamAlef(behind) : 0)
        {
            joined.push_back(both + (fromBefore ? 1 : 0));
            fromBefore = false;
            ++i;
            continue;
        }
        const Letter* follower = letterOf(behind);
        // Both sides must be able to join. At the end of the text the code behind is 0, which is
        // no letter.
        const bool toBehind = letter->count == 4 && (behind == tatweel || (follower && follower->count > 1));
        const bool toBefore = fromBefore && letter->count > 1;
        // For three 0x628 in a row, the shapes are 0xfe91, 0xfe92 and 0xfe90: plus 2, plus 3 and
        // plus 1 from 0xfe8f.
        joined.push_back(letter->forms + (toBefore ? 1 : 0) + (toBehind ? 2 : 0));
        fromBefore = toBehind;
    }
    text = std::move(joined);
}

// Gives each character a level, lets those without direction take one from around them, and then
// reverses runs by level. Expects a single line that is already wrapped, as wrapping afterwards
// would put the wrong words on each line.
std::u32string RightToLeft::arranged(std::u32string line)
{
    // Even levels run to the right, odd ones to the left; the line runs as its first letter does.
    const auto first = std::find_if(
        line.begin(), line.end(),
        [](char32_t code) { return directionOf(code) == leftward || directionOf(code) == rightward; });
    // Digits don't decide, and a line without letters runs to the right.
    const int base = first != line.end() && directionOf(*first) == leftward ? 1 : 0;
    constexpr int open = -1;
    std::vector<int> levels(line.size());
    Direction last = base ? leftward : rightward;
    for (size_t i = 0; i < line.size(); ++i)
    {
        const Direction direction = directionOf(line[i]);
        if (direction == leftward)
            levels[i] = 1;
        else if (direction == rightward || direction == digit)
            levels[i] = base || (direction == digit && last == leftward) ? 2 : 0;
        else
            levels[i] = open;
        if (direction == leftward || direction == rightward)
            last = direction;
    }
    // What has no direction goes with its neighbours when they agree, else with the line.
    for (size_t i = 0; i < line.size(); ++i)
    {
        if (levels[i] != open)
            continue;
        size_t end = i;
        while (end < line.size() && levels[end] == open)
            ++end;
        // The edges of the line count as neighbours with the line's own level.
        const int before = i > 0 ? levels[i - 1] : base;
        const int behind = end < line.size() ? levels[end] : base;
        std::fill(levels.begin() + i, levels.begin() + end, before == behind ? before : base);
        // The loop's own step then goes on to the first character behind the run.
        i = end - 1;
    }
    for (size_t i = 0; i < line.size(); ++i)
    {
        // Has to happen before the reversal, while levels and characters still share their
        // indices. A bracket in leftward text opens to the other side.
        if (levels[i] == 1)
            line[i] = mirrored(line[i]);
    }
    // Level 2 is turned first and again with level 1, which restores its order. With leftward A
    // and B, "AB 12" becomes "AB 21" and then "12 BA".
    for (const int level : {2, 1})
    {
        for (size_t i = 0; i < line.size(); ++i)
        {
            size_t end = i;
            while (end < line.size() && levels[end] >= level)
                ++end;
            std::reverse(line.begin() + i, line.begin() + end);
            // The character at the end is below this level, so the loop may step over it; an empty
            // run just moves on by one.
            i = std::max(i, end);
        }
    }
    return line;
}
