/*
 * Checks the ladder of monster levels, from choosing a card to sending the army. The HuntLadder
 * tests set the highest level beaten, open the panel, turn its row by touches and drags, and read
 * the card that comes to rest in the middle. The HuntOnMap test goes on from there: the search
 * leads to a monster's popup, then to the battle view and the march request. The level beaten has
 * to be set before the panel opens, as it decides the first card.
 */
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/WithRows.h"

#include "controller/ArmyController.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/monsters/HuntMonsterView.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace
{
class HuntLadder : public WithRows
{
protected:
    void openAfterLevel(int level)
    {
        // Earlier panels go first, so that view and the touches concern the new one alone.
        closeAll();
        WorldController::getInstance()->maxMonsterLevelKilled = level;
        view = openPanel<HuntMonsterView>();
    }
    /** What the card in the middle of the screen says, once the row is at rest. */
    std::string centred()
    {
        // The row may still be gliding after a touch. A card counts as centred when its main node
        // lies less than 2 points from x = 320; if none does, as with an empty ladder, the answer
        // is "none".
        pass(300ms);
        for (HuntMonsterItem* card : findAll<HuntMonsterItem>(view))
            if (card->isVisible() && std::abs(node(card, "m_mainNode")->convertToWorldSpace({}).x - 320) < 2)
                return shownTexts(card);
        return "none";
    }

    static constexpr float rowY = 800;
    HuntMonsterView* view = nullptr;
};
} // namespace

TEST_F(HuntLadder, ItOpensAtTheNextLevelAndTapsAtTheEdgesTurnIt)
{
    // Level 41 would be next, but the ladder ends at 6, so it opens at its last card, with no way
    // to the right.
    openAfterLevel(40);
    EXPECT_THAT(centred(), StartsWith("6|"));
    EXPECT_FALSE(node(view, "m_btnRight")->isVisible());

    openAfterLevel(1);
    EXPECT_EQ(centred(), "2|Centaur|200|Your troops at home are too weak");
    touch({600, rowY});
    EXPECT_EQ(centred(), "3|Stone Giant|450|Beat level 2 first");
    EXPECT_THAT(shownTexts(view), HasSubstr("180|120|120|30|Send at least 450 soldiers."));
    EXPECT_FALSE(isEnabled(view, "m_goto"));
    touch({320, rowY});
    touch({40, 200}); // below the row
    EXPECT_THAT(centred(), StartsWith("3|"));
    // From 3 the first two touches lead to 1; the third has nowhere to go and must change nothing.
    for (int i = 0; i < 3; ++i)
        touch({40, rowY});
    EXPECT_EQ(centred(), "1|Centaur|60|Beaten");
    EXPECT_FALSE(node(view, "m_btnLeft")->isVisible());
    EXPECT_TRUE(isEnabled(view, "m_goto"));
}

TEST_F(HuntLadder, ADragComesToRestOnACard)
{
    openAfterLevel(2);
    // Starting at 3, a drag of 8 points turns one card and one of 450 turns two. At the ends the
    // row stops: from 5 the next two steps would reach 7 but rest at 6, and from 2 they would
    // reach 0 but rest at 1.
    const std::pair<float, const char*> drags[] = {{-8, "4|"},  {8, "3|"},   {-450, "5|"}, {-450, "6|"},
                                                   {450, "4|"}, {450, "2|"}, {450, "1|"}};
    for (const auto& [way, level] : drags)
    {
        drag({320 - way / 2, rowY}, {320 + way / 2, rowY});
        EXPECT_THAT(centred(), StartsWith(level)) << way;
    }
    drag({500, 300}, {100, rowY}); // from outside the row
    EXPECT_THAT(centred(), StartsWith("1|"));
}

TEST_F(HuntLadder, OneSearchRunsAtATime)
{
    openAfterLevel(2);
    touch(node(view, "m_goto"));
    touch(node(view, "m_goto"));
    ASSERT_EQ(server.sent("find.nextlv.monster").size(), 1u);
    EXPECT_EQ(server.sent("find.nextlv.monster")[0]["level"], "3");
    // An answer without a target still ends the search, so the button works again.
    reply("find.nextlv.monster", "{}");
    touch(node(view, "m_goto"));
    EXPECT_EQ(server.sent("find.nextlv.monster").size(), 2u);

    giveUp();
    touch(node(view, "m_goto"));
    EXPECT_EQ(server.sent("find.nextlv.monster").size(), 3u) << "a lost answer ends the search";
}

TEST_F(HuntLadder, AnEmptyLadderDoesNothing)
{
    table("hunt", R"(<hunt id="810000" list=""/>)");
    openAfterLevel(0);
    drag({500, rowY}, {100, rowY});
    touch({600, rowY});
    touch(node(view, "m_goto"));
    EXPECT_EQ(centred(), "none");
    EXPECT_TRUE(server.sent("find.nextlv.monster").empty());
}

TEST_F(HuntLadder, TheNextMonsterMayCostMoreThanOthers)
{
    table("field_monster", R"(<monster id="700202" usePower="25"/>)");
    GlobalData::shared()->worldConfig.monsterStaminaCost = 10;
    WorldController* world = WorldController::getInstance();
    // With none beaten, level 1 comes next at the general price of 10; after level 1 it is 700202,
    // whose own row asks for 25. Each price is tried one point short and exactly met.
    for (const auto& [beaten, cost] : {std::pair(0, 10), {1, 25}})
    {
        world->maxMonsterLevelKilled = beaten;
        for (const int stamina : {cost - 1, cost})
        {
            world->currentStamina = stamina;
            EXPECT_EQ(ArmyController::getInstance()->hasStaminaForHunt(), stamina == cost) << stamina;
        }
    }
}

using HuntOnMap = OnMap;

TEST_F(HuntOnMap, TheSearchLeadsToAMonsterOfThatLevelWhateverOpensMeanwhile)
{
    auto* view = openPanel<HuntMonsterView>();
    picture("Hunt");
    // The answer is held back until another popup is open; the monster's popup must still come out
    // on top.
    server.holds("find.nextlv.monster");
    touch(node(view, "m_goto"));
    open<TipsView>("A letter", 0);
    server.releases("find.nextlv.monster");
    await([] { return dynamic_cast<WildMonsterPopUp*>(top()); });
    EXPECT_THAT(shownTexts(top<WildMonsterPopUp>()), HasSubstr("Centaur LV.2"));
    tap(top<WildMonsterPopUp>(), "m_btn");
    ASSERT_TRUE(top<BattleView>());
    pass(1s);

    // Another player is quicker: the army must not camp where the monster stood.
    for (auto& [index, tile] : world->cityInfo)
        if (tile.cityType == WorldCityType::monster)
            tile.cityType = WorldCityType::empty;
    // Both requests are held and the check alone is released, so the march is sent but stays
    // unanswered while its type is read.
    server.holds("world.march");
    server.holds("world.march.check");
    tap(top<BattleView>(), "m_marchBtn");
    server.releases("world.march.check");
    pass(500ms);
    EXPECT_EQ(server.sent("world.march").at(0)["type"], "6");
}
