// What texts promise, beside what the tables and the local server make of it.

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/alliance/AllianceWarDetailView.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <set>

using testing::HasSubstr;

namespace
{
// Brings all separators to ";" so that one split is enough: "1|2@2;3" becomes {1, 2, 3}. The list
// is taken by value because it is changed here.
std::set<std::string> numbersIn(std::string list)
{
    std::ranges::replace_if(
        list, [](char c) { return c == '|' || c == '@'; }, ';');
    const std::vector<std::string> numbers = CCCommonUtils::splitString(list, ";");
    return {numbers.begin(), numbers.end()};
}

using Promises = Game;

/** Uses items of the server's player, whom the game does not know. */
class ItemPromises : public Player
{
protected:
    // Only the server's player is changed from here on, so the game's own copy falls behind it,
    // which `meansToDiffer` announces. The gold is there for the purchases in `use`.
    void SetUp() override
    {
        Player::SetUp();
        meansToDiffer();
        Server::changesPlayer(R"({"user": {"gold": 100000},
            "world": {"stamina": 0, "lastStaminaTime": "${now}"}})");
    }

    // Adds the braces itself, so callers pass bare members such as "num": 1.
    static JsonRoot ask(const std::string& command, const std::string& params)
    {
        return JsonItem::parse(askServer(command, '{' + params + '}'));
    }
    // Parses the server's player anew on each call, so calls before and after a command can be
    // compared.
    static long long owned(const char* object, const char* member)
    {
        const JsonRoot player = JsonItem::parse(Server::player());
        return JsonItem::getLong(JsonItem::getItem(player, object), member);
    }
    // Buys one piece and uses it at once. This relies on the server naming a bought item "item-"
    // plus its id. Only the answer to the use is returned; a purchase that failed shows in what
    // the use then brings.
    static JsonRoot use(const std::string& id)
    {
        ask("item.buy", json(R"("num": 1, "itemId": ...)", id));
        return ask("item.use", json(R"("num": 1, "uuid": ?)", "item-" + id));
    }
};
} // namespace

TEST_F(Promises, WhatIsToldInPercentIsNotCountedInPieces)
{
    std::set<std::string> pieces; // the effects that researches tell without "%"
    // A research with `show` 0 tells its effect as a plain number. The same effect must not be
    // given as a percentage by the tables below.
    for (const ValueDict* research : rowsOf("science"))
        if (research->getInt("show") == 0)
            pieces.insert(research->getText("para1"));
    // With an empty set, the checks below would pass without having compared anything.
    ASSERT_FALSE(pieces.empty());

    // `effects` may list several ids, and one that is counted in pieces is enough to fail the row.
    const auto check = [&](const ValueDict* row, const std::string& effects)
    {
        for (const std::string& effect : numbersIn(effects))
            EXPECT_FALSE(pieces.contains(effect)) << row->getText("id") << " gives " << effect;
    };
    for (const ValueDict* piece : rowsOf("equipment"))
        for (const char* property : {"para1", "para2", "para3", "para4"})
            check(piece, piece->getText(property));
    for (const ValueDict* office : rowsOf("office"))
        check(office, office->getText("para1"));
    // Only bonuses whose text speaks of percent are compared; the others may well count in pieces.
    for (const ValueDict* bonus : rowsOf("territory_effect"))
        if (localText(bonus->getText("description")).find('%') != std::string::npos)
            check(bonus, bonus->getText("k1"));
    // Here an entry is an effect followed by further parts, so "50;10|51;5" must check 50 and 51
    // only. Passing the whole column to `check` would take 10 and 5 for effects as well.
    for (const char* group : {"garrisonBuilding", "vip"})
        for (const ValueDict* row : rowsOf(group))
            for (const std::string& effect : CCCommonUtils::splitString(row->getText("effect"), "|"))
                check(row, CCCommonUtils::splitString(effect, ";").at(0));
}

TEST_F(Promises, WhatACastleLevelOpensCanBeBuiltThen)
{
    std::set<std::string> placeable;
    for (const ValueDict* place : rowsOf("position"))
        placeable.merge(numbersIn(place->getText("building")));
    // An entry is a castle level followed by the buildings it opens: "5,401000,402000" opens two
    // at level 5. The inner loop therefore starts at 1, and each building must in turn name
    // "400000;5" as what it needs.
    for (const std::string& entry :
         CCCommonUtils::splitString(CCCommonUtils::getPropById("400000", "unlock_item"), "|"))
    {
        const std::vector<std::string> opened = CCCommonUtils::splitString(entry, ",");
        for (size_t i = 1; i < opened.size(); ++i)
        {
            EXPECT_TRUE(placeable.contains(opened[i])) << opened[i];
            if (opened[i] != "427000") // which stands there, and is unlocked
                EXPECT_EQ(CCCommonUtils::getPropById(opened[i], "building"), "400000;" + opened[0])
                    << opened[i];
        }
    }
}

TEST_F(Promises, TheStoreSellsWhatADragonEats)
{
    // A filled `pages` column is taken as the sign that the store offers the item.
    for (const ValueDict* feed : rowsOf("dragon_feed"))
        for (const std::string& item : CCCommonUtils::splitString(feed->getText("ids"), ","))
            EXPECT_NE(CCCommonUtils::getPropById(item, "pages"), "") << item;
}

TEST_F(Promises, AnAlliancesSciencesOpenMorePlacesForItsArmies)
{
    // The player joins before the first measurement, so the rise cannot come from joining.
    GlobalData::shared()->playerInfo.setAllianceId("oak");
    const double before = AllianceWarDetailView::getCapacity();
    // Each science arrives at level 1 with one `step` as its value. The final comparison needs
    // only one of them to add places.
    for (const ValueDict* science : rowsOf("alliancescience"))
        ScienceController::getInstance()->initAllianceScienceData(
            serverData(json(R"({"list": [{"level": 1, "scienceId": ..., "para1": ?, "para2": ...}]})",
                            science->getText("id"), science->getText("para1"), science->getText("step")))
                ->getArray("list"));
    EXPECT_GT(AllianceWarDetailView::getCapacity(), before);
}

TEST_F(ItemPromises, EachItemBringsAsMuchAsItsNameSays)
{
    constexpr long long day = 86400000;
    // Says for each `type2` where in the player's data the gain appears. The VIP time is kept in
    // milliseconds but named in days, hence its unit; the others count in ones.
    const struct
    {
        int kind;
        const char* object;
        const char* member;
        long long unit = 1;
    } places[] = {{0, "resource", "wood"},  {1, "resource", "stone"}, {2, "resource", "iron"},
                  {3, "resource", "food"},  {11, "vip", "score"},     {12, "vip", "vipEndTime", day},
                  {13, "world", "stamina"}, {15, "resource", "chip"}, {16, "resource", "diamond"}};
    // The VIP time starts at the present, so the first difference holds no time that had already
    // run out.
    Server::changesPlayer(R"({"vip": {"vipEndTime": "${now}"}})");
    int checked = 0;
    for (const ValueDict* row : rowsOf("goods"))
    {
        const auto* place =
            std::ranges::find(places, row->getInt("type2"), [](const auto& one) { return one.kind; });
        // `place` may be the end of the array, so this test has to come before anything reads
        // through it.
        if (row->getInt("type") != ToolInfo::resource || place == std::end(places))
            continue;
        const std::string id = row->getText("id");
        // Stamina is emptied before each such item, so that what earlier items gave does not add
        // up.
        if (place->kind == 13)
            Server::changesPlayer(R"({"world": {"stamina": 0}})");
        const long long before = owned(place->object, place->member);
        use(id);
        // Whole units only: 604800000 ms more of VIP time gives 7.
        const long long gained = (owned(place->object, place->member) - before) / place->unit;
        // The spaces on both sides make the number match as a whole, so 50 is not found in "500"
        // or "150". The one put before the name lets a number at its very start match too.
        EXPECT_THAT(' ' + toolOf(std::stoi(id)).getName(), HasSubstr(' ' + CC_CMDITOA(gained) + ' ')) << id;
        ++checked;
    }
    // If a column changed its meaning, the loop could skip every row and still pass; this count
    // prevents that.
    EXPECT_GT(checked, 15);
}

TEST_F(ItemPromises, WhatTheWorkshopDoesNotMakeForTheForgeLiesInAGoldenChest)
{
    ask("item.buy", R"("num": 1, "itemId": 200803)");
    // One chest is opened once, and its whole answer is kept as text to be searched for material
    // ids.
    const std::string found = askServer("item.use", R"({"num": 1, "uuid": "item-200803"})");
    for (const ValueDict* piece : rowsOf("equipment"))
        for (const char* place : {"material1", "material2", "material3", "material4"})
        {
            // The first six characters are the material's id; what follows is cut off. An empty
            // column gives an empty id and is skipped.
            const std::string material = piece->getText(place).substr(0, 6);
            // Materials with a filled `make` column come from the workshop, so the chest need not
            // hold them.
            if (!material.empty() && CCCommonUtils::getPropById(material, "make").empty())
                EXPECT_THAT(found, HasSubstr(material)) << piece->getText("id");
        }
}

TEST_F(ItemPromises, EachEffectOfAnItemIsAsStrongAndLastsAsLongAsItsTextSays)
{
    constexpr double hour = 3600000;
    int checked = 0;
    for (const ValueDict* row : rowsOf("goods"))
    {
        if (row->getInt("type") != ToolInfo::status || row->getInt("type2") == 0) // those are for a field
            continue;
        const JsonRoot answer = use(row->getText("id"));
        const JsonItem* effects = JsonItem::getItem(JsonItem::getItem(answer, "reply"), "itemEffectObj");
        const JsonItem* times = JsonItem::getItem(effects, "effectState");
        // The end of the effect stands under the id in the item's `para`, and its start under
        // "startTime". A difference of 28800000 ms must read as " 8 hours", and the leading space
        // keeps 8 from matching "18 hours".
        const double lasts = JsonItem::getDouble(times, row->getText("para").c_str()) -
                             JsonItem::getDouble(times, "startTime");
        const std::string text = localText(row->getText("description"));
        EXPECT_THAT(text, HasSubstr(' ' + std::to_string(std::lround(lasts / hour)) + " hours"))
            << row->getText("id");
        // Not every answer has a status entry; without one only the duration is checked.
        if (const JsonItem* status = JsonItem::getItem(JsonItem::getItem(effects, "status"), 0))
            EXPECT_THAT(text, HasSubstr(' ' + JsonItem::getText(status, "effVal") + '%'))
                << row->getText("id");
        ++checked;
    }
    EXPECT_GE(checked, 5);
}

TEST_F(ItemPromises, TheForgeKeepsTheOddsThatItShows)
{
    constexpr int pieces = 150;
    constexpr int boots = 1001055;
    const std::vector<int> materials = {201022, 201081};
    // 500 of each material allow up to three per piece over all 150 rounds.
    Server::changesPlayer(R"({"resource": {"silver": 1000000}, "items": [
        {"itemId": 201022, "uuid": "a", "count": 500}, {"itemId": 201081, "uuid": "b", "count": 500}]})");
    std::array<int, 6> made{};
    for (int piece = 0; piece < pieces; ++piece)
    {
        const JsonRoot answer =
            ask("equipment.create", json(R"("itemId": ?, "uuid": "", "tools": [201022, 201081])", boots));
        const JsonItem* queue = JsonItem::getItem(JsonItem::getItem(answer, "reply"), "queue");
        // The default of -1 marks an answer without a piece, and the assertion stops there before
        // `made.at` is given a bad index.
        const int colour = JsonItem::getInt(JsonItem::getItem(queue, "itemObj"), "color", -1);
        ASSERT_GE(colour, 0);
        ++made.at(colour);
        Server::changesPlayer(R"({"queue": []})"); // the next smith is free
    }
    // The odds the game shows for the same materials, in percent and indexed by colour like
    // `made`.
    const std::vector<float> odds =
        EquipmentController::getInstance()->MakeEquipmentPro("", "", materials, true);
    for (size_t colour = 0; colour < made.size(); ++colour)
        EXPECT_NEAR(100.0 * made[colour] / pieces, odds.at(colour), 4) << colour;
}
