/*
 * Reads a pushed contest and picks out the part that fits the player's level. The steps of parse()
 * build on each other: the level selects a bracket, the bracket selects the score ranges and the
 * prize list, and each prize then takes its needed score from those ranges.
 */
#include "model/ActivityInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "controller/FunBuildController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/FunBuildInfo.h"
#include "model/ServerTime.h"

static constexpr int castleContest = 1;

// Gives 0 if no main city is found.
static int castleLevel()
{
    auto* buildings = FunBuildController::getInstance();
    const FunBuildInfo* highest =
        buildings->getFunbuildById_2(buildings->getMaxLvBuildByType(FunBuildController::mainCity));
    return highest ? highest->level : 0;
}

ActivityInfo* ActivityInfo::create()
{
    auto* activity = new ActivityInfo();
    activity->autorelease();
    return activity;
}

void ActivityInfo::parse(ValueDict* activity)
{
    startTime = worldTimeIn(activity, "st");
    endTime = worldTimeIn(activity, "et");
    id = activity->getText("id");
    kind = activity->getInt("t");
    rewardFlag = activity->getText("rewardFlag");
    // "3;5|4;2" gives actions[3] = 5 and actions[4] = 2. A part with fewer than two numbers is
    // passed over, and a repeated first number takes the later value.
    for (const std::string& action : CCCommonUtils::splitString(activity->getText("action"), "|"))
        if (const std::vector<int> parts = numbersOf(action); parts.size() >= 2)
            actions[parts[0]] = parts[1];
    // A level that the server sends wins over the castle's.
    if (!activity->read("level", level))
        level = kind == castleContest ? castleLevel() : 0;
    levels = activity->getText("lv");

    // Counts from 0, as do the keys "lv0", "lv1" of the prizes. The score ranges must be read
    // before the prizes, which look into them.
    const size_t bracket = getBracket();
    readScoreRanges(activity->getText("scoreRange"), bracket);
    readPrizes(activity->dict("prize")->getArray("lv" + std::to_string(bracket)));
    board = activity->dict("board")->getArray("1");
    if (!board)
        board = ValueArray::create();
    score = activity->getInt("score");
}

/** The first that ends above the level; the last takes all higher ones. */
size_t ActivityInfo::getBracket() const
{
    // With "5;10;20", level 4 gives 0, level 5 already gives 1, and level 20 or more gives 2. An
    // empty text gives 0.
    const std::vector<int> ends = numbersOf(levels);
    size_t bracket = 0;
    while (bracket + 1 < ends.size() && ends[bracket] <= level)
        ++bracket;
    return bracket;
}

void ActivityInfo::readScoreRanges(const std::string& ofAllBrackets, size_t bracket)
{
    scoreRanges = ValueArray::create();
    const std::vector<std::string> brackets = CCCommonUtils::splitString(ofAllBrackets, "|");
    // Without a part for this bracket the ranges stay an empty array, not null.
    if (bracket >= brackets.size())
        return;
    for (const int needed : numbersOf(brackets[bracket]))
        scoreRanges->add(BoxedInt::create(needed));
}

void ActivityInfo::readPrizes(const ValueArray* stages)
{
    prizes = ValueArray::create();
    for (int stage = 0; stages && stage < stages->count(); ++stage)
    {
        // A stage that is no array is skipped but still counted, so the later ones keep their own
        // score range.
        const auto* ofStage = dynamic_cast<ValueArray*>(stages->get(stage));
        if (!ofStage)
            continue;
        for (const ValueDict* sent : recordsOf(ofStage))
        {
            ValueDict* prize = ValueDict::create();
            prize->set("type", std::to_string(sent->getInt("type")));
            prize->set("value", std::to_string(sent->getInt("value")));
            // Prizes of one stage share its score: with ranges 100 and 300, two prizes in stage 0
            // both need 100.
            prize->set("need", std::to_string(scoreRanges->getInt(stage)));
            prizes->add(prize);
        }
    }
}
