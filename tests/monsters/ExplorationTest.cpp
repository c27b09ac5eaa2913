/*
 * Checks the popup for an own march that stays at a camp, with the server's answers written by the
 * tests. The fixture notes march "m1" at the camp's tile and then opens the view; a test replies
 * to its request for details through answer() and reads back the flags, the popup on top or the
 * requests sent. The march entry is shared state: the end of the stay removes it, while a refused
 * request must leave it alone.
 */
#include "kit/Shown.h"
#include "kit/World.h"

#include "controller/MazeController.h"
#include "controller/PopupViewController.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"

using testing::HasSubstr;

namespace
{
class Exploration : public World
{
protected:
    void SetUp() override
    {
        World::SetUp();
        GlobalData::shared()->setWorldTime(static_cast<long>(epoch / 1000), 2);
        world->selfMarchByTile[camp] = "m1";
        view = MonsterAttackDetailView::create(camp);
        PopupViewController::getInstance()->addPopupInView(view, false);
        frame();
    }
    void answer(const std::string& members)
    {
        reply("world.get.detail", json(R"({"point": ?, ...})", camp, members));
    }
    void answer(int results, int secondsLeft)
    {
        std::string list;
        for (int i = 0; i < results; ++i)
            list += (i ? ", " : "") + std::string(found);
        // Start and end lie equally far from now, so the stay is half over for whatever
        // secondsLeft: 425 shows as 00:07:05 and 50%.
        answer(json(R"("erp": [...], "st": ?, "et": ?)", list, msIn(-secondsLeft), msIn(secondsLeft)));
    }
    std::string flags() { return shownTexts(node(view, "m_bgContainer")); }

    static constexpr const char* found = R"({"t": 1, "itemId": "200201"})";
    const int camp = at(5, 5);
    MonsterAttackDetailView* view = nullptr;
};
} // namespace

TEST_F(Exploration, EachResultMovesTheFlagAndEachFifthBringsANewIsland)
{
    server.pushes("push.world.explore", found); // before there is a list
    answer(3, 425);
    EXPECT_EQ(flags(), "1|2|3|4|00:01:05|5");
    EXPECT_EQ(shownTexts(node(view, "m_upNode")), "Time left: 00:07:05|50%");
    EXPECT_THAT(shownTexts(findDownwards<TextCell>(view).back()), HasSubstr("exploring."));

    push("push.world.explore", found);
    EXPECT_EQ(flags(), "1|2|3|4|5|00:01:05");
    // Three results put the countdown after 4, the fourth after 5. The fifth starts the next
    // island, so 6 to 10 replace 1 to 5.
    push("push.world.explore", found);
    EXPECT_EQ(flags(), "6|00:01:05|7|8|9|10");
    EXPECT_EQ(MazeController::getInstance()->m_mazeCycle, 2);
    pass(300ms);
    picture("Exploration");
}

TEST_F(Exploration, ItEndsWithTheStay)
{
    answer(0, 2);
    EXPECT_EQ(top(), view);
    pass(2500ms);
    EXPECT_FALSE(top());
    EXPECT_FALSE(world->selfMarchByTile.contains(camp));
}

TEST_F(Exploration, ARefusalDoesNotForgetTheMarch)
{
    answer(R"("errorCode": "E000000")");
    EXPECT_FALSE(top());
    EXPECT_TRUE(world->selfMarchByTile.contains(camp));
}

TEST_F(Exploration, OnlyAMarchThatStaysIsRecalled)
{
    answer(1, 600);
    // The empty id comes first: confirming then must send nothing and keep the view open, or the
    // second round would have nothing to tap.
    for (const char* march : {"", "m1"})
    {
        world->selfMarchByTile[camp] = march;
        pass(300ms);
        ASSERT_EQ(top(), view);
        tap(view, "m_returnBtn", 500ms);
        press(top(), "keyPressedBtnOk");
    }
    ASSERT_EQ(server.sent("world.march.retreat").size(), 1u);
    EXPECT_EQ(server.sent("world.march.retreat")[0]["uuid"], "m1");
    EXPECT_FALSE(top());
}
