/*
 * Turns the configuration tables into the ladder of monsters: one row lists the ids, and each id
 * leads to a row of its own. The two cutters split the comma lists in these rows and append to
 * what the caller passes in.
 */
#include "view/popup/monsters/HuntMonsterInfo.h"

#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "view/popup/monsters/HuntMonsterView.h"

#include <algorithm>

namespace
{
constexpr const char* ladderRow = "810000";
constexpr float usualReminderTime = 1200; // seconds
constexpr size_t longestPiece = 255;

HuntMonsterInfo readStep(int id, const ValueDict* row)
{
    HuntMonsterInfo step;
    step.id = id;
    step.level = row->getInt("level");
    if (row->has("name"))
        step.name = localText(row->getText("name"));
    // The controller's figure goes in first, so it stands unless the row brings its own.
    step.arms = WorldController::getInstance()->getMonsterUsePower(id);
    row->read("arms", step.arms);
    step.icon = row->getText("monster") + "_bust.png";
    cutStrInt(row->getText("reward"), step.rewards);
    if (row->has("needArmy"))
        cutStrStr(row->getText("needArmy"), step.needArmy);
    step.needNum = row->getInt("needNum");
    return step;
}
} // namespace

std::vector<HuntMonsterInfo> HuntMonsterInfo::readLadder()
{
    const ValueDict* hunt = rowOf(ladderRow);
    if (hunt->has("cd"))
        HuntMonsterView::s_cdShowView = static_cast<float>(hunt->getInt("cd"));
    // A wait of 0 or less counts as not set and is replaced by the usual one.
    if (HuntMonsterView::s_cdShowView <= 0)
        HuntMonsterView::s_cdShowView = usualReminderTime;

    std::vector<int> ids;
    cutStrInt(hunt->getText("list"), ids);
    std::vector<HuntMonsterInfo> ladder;
    for (const int id : ids)
        ladder.push_back(readStep(id, rowOf(id)));
    return ladder;
}

void cutStrStr(const std::string& text, std::vector<std::string>& out)
{
    for (size_t start = 0; start <= text.size();)
    {
        // The last piece has no comma after it, so its end is the end of the text. "a,,b" gives
        // "a", "" and "b", and an empty text gives one empty piece.
        const size_t end = std::min(text.find(',', start), text.size());
        out.push_back(text.substr(start, std::min(end - start, longestPiece)));
        start = end + 1;
    }
}

void cutStrInt(const std::string& text, std::vector<int>& out)
{
    std::vector<std::string> pieces;
    cutStrStr(text, pieces);
    for (const std::string& piece : pieces)
    {
        // Pieces that come out as 0 are dropped, so "5,,7" gives just 5 and 7.
        if (const int number = wholeOf(piece))
            out.push_back(number);
    }
}
