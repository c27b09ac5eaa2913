/*
 * Checks the two overviews of the army: one with a cell for each kind at home, the other with rows
 * that also tell who is marching. Both are opened from the same small army, and the tests compare
 * texts and positions. Both show the army as it was when they opened, so a change becomes visible
 * only on opening them again. The layout is checked on a phone and, with the same fixture, on a
 * tablet.
 */
#include "kit/OnTablet.h"
#include "kit/Shown.h"
#include "kit/WithArmy.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/node/Scene.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/army/MarchFormationView.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/army/TroopsView.h"
#include "view/popup/army/TroopsViewCells.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{
class TroopOverviews : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        global()->playerInfo.pic = "g044";
        // One dictionary feeds both calls, soldiers and traps. Two kinds have nobody at home:
        // 107200 has 7 marching, 107910 has none at all, so the views can be seen to treat them
        // differently.
        ValueDict* more = serverData(R"({
            "army": [{"id": 107000, "free": 300, "march": 50, "upkeep": 0.5}, {"id": 107001, "free": 2},
                {"id": 107002, "free": 3}, {"id": 107003, "free": 4}, {"id": 107004, "free": 12345678},
                {"id": 107101, "free": 100}, {"id": 107200, "free": 0, "march": 7}],
            "fort": [{"id": 107900, "free": 40}, {"id": 107902, "free": 9}, {"id": 107910, "free": 0}]})");
        InitData::initArmy(more);
        InitData::initFort(more);
    }
    /** Each as "numeral|count x,y". */
    static std::vector<std::string> cellsOf(Node* view)
    {
        std::vector<std::string> cells;
        for (Node* cell : findAll<NewTroopsCell>(view))
            cells.push_back(shownTexts(cell) + " " + std::to_string(static_cast<int>(cell->getPositionX())) +
                            "," + std::to_string(static_cast<int>(cell->getPositionY())));
        return cells;
    }
};
using TroopOverviewsOnTablet = OnTablet<TroopOverviews>;
} // namespace

TEST_F(TroopOverviews, ThoseAtHomeStandByLineAndTierTheBestFirst)
{
    Node* view = openPanel<NewTroopsView>();
    // Four cells fill a row, 108 apart, so the fifth kind of the first line starts a new one.
    // 107000 shows 300, without its 50 marching, and 107200 is left out, as nobody of it is at
    // home.
    EXPECT_THAT(cellsOf(view),
                ElementsAre("V|12,345,678 4,-182", "IV|4 112,-182", "III|3 220,-182", "II|2 328,-182",
                            "I|300 4,-362", "II|100 4,-573", "III|9 4,-853", "I|40 4,-1064"));
    const auto* list = findIn<ScrollView>(view);
    const float top = list->getContentOffset().y;
    land({{320, 500}});
    slide({{320, 300}});
    EXPECT_EQ(list->getContentOffset().y, top) << "pulled beyond its first row";
    lift();
}

TEST_F(TroopOverviews, WhatIsOpenStaysAsItWasWhateverHappensToTheArmy)
{
    const std::function<Node*()> ways[] = {[this] { return openPanel<NewTroopsView>(); },
                                           [this] { return openPanel<TroopsView>(0); }};
    for (const auto& open : ways)
    {
        // The first round leaves 240 behind. Without this reset the push would change nothing in
        // the second round, and the last comparison would fail.
        soldiers("107000").free = 300;
        Node* view = open();
        const std::string before = shownTexts(view);
        push("army.info", R"({"soldiers": [{"id": "107000", "free": 240}]})");
        post(WorldController::troopsBack);
        EXPECT_EQ(shownTexts(view), before);
        closeAll();
        // Proves that the push did change the army; otherwise the equality above would mean
        // little.
        EXPECT_NE(shownTexts(open()), before);
        closeAll();
    }
}

TEST_F(TroopOverviewsOnTablet, FiveStandInARow)
{
    // The fifth cell is still in the first row: 4 + 4 x 307 = 1232.
    EXPECT_THAT(cellsOf(openPanel<NewTroopsView>()), IsSupersetOf({"I|300 1232,-289", "II|100 4,-903"}));
}

TEST_F(TroopOverviews, TheSummaryExplainsItsRowsAndOffersFormationsToABigCity)
{
    Node* view = openPanel<TroopsView>(0);
    EXPECT_FALSE(node(view, "m_formationBtn1")->isVisible());
    const auto rows = findDownwards<TroopTmpInfoCell>(view);
    // Seven kinds of soldiers and two of traps; the trap with a count of zero gets no row.
    ASSERT_EQ(rows.size(), 7u + 2u);
    // This is 107200: of its 7 soldiers 0 are at home and 7 are marching.
    EXPECT_THAT(textsShownIn(rows[0]), IsSupersetOf({"0/7", "7/7"}));

    touch(node(view, "m_btnTip"));
    // Each touch leads on: from the first tip to the second, then out. The list must not scroll
    // meanwhile and has to scroll again afterwards.
    for (const char* tip : {"102110", "102150"})
    {
        picture(std::string("TroopsTip") + tip);
        EXPECT_EQ(shownTexts(findIn<AllianceIntroTip>(view)), localText(tip));
        EXPECT_FALSE(findIn<ScrollView>(view)->isTouchEnabled());
        touch(Point(320, 200));
    }
    EXPECT_FALSE(findIn<AllianceIntroTip>(view));
    EXPECT_TRUE(findIn<ScrollView>(view)->isTouchEnabled());

    closeAll();
    // Level and switch are set before the panels open, and this time the way leads through a
    // button of the other overview.
    build(400000000, 0).level = 15;
    global()->troopSwitch = 2;
    touch(findIn<Button>(openPanel<NewTroopsView>()));
    ASSERT_TRUE(findIn<TroopsView>(scene()));
    pass(1s);
    touch(node(findIn<TroopsView>(scene()), "m_formationBtn2"));
    EXPECT_TRUE(findIn<MarchFormationView>(scene()));
}
