/*
 * Checks the popups that tiles with monsters, bosses and camps open, and what they do when the
 * world changes under them. MonsterPopups builds tile records by hand in the world's cityInfo,
 * opens a popup on one and then alters the record, the stamina or the alliance, or answers as the
 * server would. Results are read from the texts, the hints, the popup on top and the events a
 * Listener hears. MonstersOnMap opens the same popups by taps on the map and also tries the ring
 * of buttons around a camp.
 */
#include "kit/Listener.h"
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ActivityController.h"
#include "controller/GuideController.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/ActivityEventObj.h"
#include "scene/world/ActBossPopUp.h"
#include "scene/world/MonsterDetailView.h"
#include "scene/world/MonsterTile.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/dialogs/TipsWithPicView.h"
#include "view/popup/monsters/FieldMonsterView.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{

class MonsterPopups : public World
{
protected:
    void SetUp() override
    {
        World::SetUp();
        GlobalData::shared()->setWorldTime(static_cast<long>(epoch / 1000), 0);
        GlobalData::shared()->worldConfig.bossStaminaCost = 20;
        GlobalData::shared()->worldConfig.monsterStaminaCost = 10;
        GlobalData::shared()->worldConfig.monsterTimes = {30, 60, 240, 480};
        // Just enough for one monster at 10, and half of what a boss costs.
        world->currentStamina = 10;
    }
    // Writes the record straight into cityInfo and returns a reference to it, so that a test can
    // change the tile while its popup is open. A second call for the same index overwrites these
    // fields and leaves the others as they were. mainIndex names the main tile when the record is
    // for another tile of a larger thing.
    WorldCityInfo& place(int index, WorldCityType kind, const std::string& monsterId, int mainIndex = -1)
    {
        WorldCityInfo& record = world->cityInfo[index];
        record.cityIndex = index;
        record.parentCityIndex = mainIndex;
        record.serverId = 1;
        record.cityType = kind;
        record.fieldMonsterInfo.monsterId = monsterId;
        record.fieldMonsterInfo.currentHp = 1;
        return record;
    }
    // The record lies at (4, 5) and its main tile at (5, 5), so a popup that mixes up the two asks
    // or looks in the wrong place.
    WorldCityInfo& boss() { return place(at(4, 5), WorldCityType::boss, "700301", at(5, 5)); }
    WorldCityInfo& camp(int secondsLeft)
    {
        WorldCityInfo& record = place(at(4, 5), WorldCityType::monsterCamp, "", at(5, 5));
        // The end is in milliseconds of the world's clock; negative seconds make a camp whose time
        // is already over.
        record.timedEndTime = world->getTime() + secondsLeft * 1000;
        return record;
    }
};
} // namespace

TEST_F(MonsterPopups, TheNextLevelCanBeAttackedWhileThereIsStamina)
{
    Listener guide({GuideController::guideIndexChange});
    world->maxMonsterLevelKilled = 2;
    auto* card = open<WildMonsterPopUp>(place(at(5, 5), WorldCityType::monster, "700203"));
    EXPECT_EQ(shownTexts(node(card, "m_nameAndLvText")), "Stone Giant LV.3");
    EXPECT_EQ(shownTexts(node(card, "m_itemText3")), CCCommonUtils::getNameById("200311"));
    touch(node(card, "m_itemTouchNode4"));
    ASSERT_EQ(top(), card);
    // The tile's record is gone while the card is open; the attack must go ahead without it.
    world->cityInfo.clear();
    touch(card->getGuideNode("attack"));
    EXPECT_THAT(guide.heard, ElementsAre("WM_attack"));
    EXPECT_FALSE(dynamic_cast<WildMonsterPopUp*>(top()));

    // One point short: the hint comes, no second event is posted, and the card closes all the
    // same.
    world->currentStamina = 9;
    card = open<WildMonsterPopUp>(place(at(5, 5), WorldCityType::monster, "700203"));
    touch(node(card, "m_btn"));
    EXPECT_EQ(takeHints(), "You don't have enough stamina.");
    EXPECT_EQ(guide.heard.size(), 1u);
    EXPECT_FALSE(dynamic_cast<WildMonsterPopUp*>(top()));
}

TEST_F(MonsterPopups, OneThatIsTooHighOrAbroadCannotBeAttacked)
{
    Listener guide({GuideController::guideIndexChange});
    auto* card = open<WildMonsterPopUp>(place(at(5, 5), WorldCityType::monster, "700202"));
    EXPECT_THAT(shownTexts(node(card, "m_descriptionText")),
                testing::StartsWith("Beat a monster of level 1 first.\n"));
    touch(node(card, "m_btn")); // where it would be
    EXPECT_FALSE(top());

    WorldCityInfo& abroad = place(at(5, 5), WorldCityType::monster, "700201");
    // place() has just set server 1, so this has to follow it. The button then neither closes the
    // card nor posts the attack.
    abroad.serverId = 2;
    card = open<WildMonsterPopUp>(abroad);
    touch(node(card, "m_btn"));
    EXPECT_EQ(top(), card);
    EXPECT_THAT(guide.heard, IsEmpty());
}

TEST_F(MonsterPopups, TheCardStaysAsItOpenedWhenOthersBeatTheMonster)
{
    Listener guide({GuideController::guideIndexChange});
    WorldCityInfo& tile = place(at(5, 5), WorldCityType::monster, "700201");
    auto* card = open<WildMonsterPopUp>(tile);
    tile.fieldMonsterInfo.currentHp = 0;
    // Time enough for the card to notice the change, if it looked at the tile again.
    pass(2s);
    touch(node(card, "m_btn"));
    EXPECT_THAT(guide.heard, ElementsAre("WM_attack"));
}

TEST_F(MonsterPopups, ABossShowsTheHitPointsOfItsMainTileAsTheServerTellsThem)
{
    // Current points, full points and the text expected. 50 of 200 is 25.0%; 300 of 200 stops at
    // 100.0% and -1 at 0.0%. With a maximum of 0 there is nothing to divide by, so 5 shows as full
    // and 0 as empty. The tile's record takes the current value as sent, even 300 or -1.
    const std::tuple<int, int, const char*> cases[] = {
        {50, 200, "25.0%"}, {5, 0, "100.0%"}, {0, 0, "0.0%"}, {300, 200, "100.0%"}, {-1, 200, "0.0%"}};
    for (const auto& [current, most, shown] : cases)
    {
        auto* card = open<ActBossPopUp>(boss());
        EXPECT_EQ(server.sent("world.get.detail").back()["point"], std::to_string(at(5, 5)));
        reply("world.get.detail", json(R"({"point": ?, "mchp": ?, "mmhp": ?})", at(5, 5), current, most));
        EXPECT_EQ(shownTexts(node(card, "m_hpLabel")), shown);
        EXPECT_EQ(world->findTile(at(4, 5))->fieldMonsterInfo.currentHp, current);
        card->closeSelf();
    }

    auto* card = open<ActBossPopUp>(boss());
    // The answer finds no record for the tile. The bar must still show 1 of 2 as half, and the map
    // must not gain an entry through the lookup.
    world->cityInfo.clear();
    reply("world.get.detail", json(R"({"mchp": 1, "mmhp": 2, "point": ?})", at(5, 5)));
    EXPECT_FLOAT_EQ(node(card, "m_bar")->getScaleX(), 0.5f);
    EXPECT_THAT(world->cityInfo, IsEmpty());
}

TEST_F(MonsterPopups, ARallyOnABossTakesAnAllianceAndStamina)
{
    auto* card = open<ActBossPopUp>(boss());
    touch(node(card, "m_btn"));
    EXPECT_EQ(takeHints(), "You don't have enough stamina.");
    ASSERT_EQ(top(), card);
    // Exactly the price of a boss, so the card lets the player go on and closes.
    world->currentStamina = 20;
    touch(node(card, "m_btn"));
    EXPECT_FALSE(top());
    takeHints(); // she has no hall for rallies

    // Without an alliance the button offers to join one, which must not depend on stamina.
    world->currentStamina = 0;
    GlobalData::shared()->playerInfo.setAllianceId("");
    card = open<ActBossPopUp>(boss());
    EXPECT_EQ(shownTexts(node(card, "m_btn")), "Join");
    touch(node(card, "m_btn"));
    EXPECT_EQ(takeHints(), "");
    EXPECT_FALSE(dynamic_cast<ActBossPopUp*>(top()));
}

TEST_F(MonsterPopups, ACampOffersTheStaysThatFitUntilItMovesOn)
{
    // 3602 seconds leave room for the stay of 1 h with 2 seconds to spare, but not for 4 h. Three
    // seconds later 3599 are left, so the second button goes off too.
    auto* view = open<MonsterDetailView>(camp(3602).cityIndex);
    EXPECT_THAT(shownTexts(view), HasSubstr("30 min|1 h|4 h|8 h"));
    EXPECT_TRUE(isEnabled(view, "m_button2"));
    EXPECT_FALSE(isEnabled(view, "m_button3"));
    pass(3s);
    EXPECT_FALSE(isEnabled(view, "m_button2"));
    // Rewrites the record of the open view, which finds on its own that the time is over and
    // closes.
    camp(-1);
    pass(1s);
    EXPECT_FALSE(top());

    Listener guide({GuideController::guideIndexChange});
    touch(open<MonsterDetailView>(camp(3600).cityIndex)->getGuideNode("any"));
    EXPECT_THAT(guide.heard, ElementsAre("TX_15"));
}

TEST_F(MonsterPopups, AMarchThatArrivesAtTheCampBringsItsExploration)
{
    open<MonsterDetailView>(camp(3600).cityIndex);
    // The march is noted at the main tile, though the view was opened from the tile beside it. The
    // exploration takes the view's place instead of lying on top of it, hence the count of 1.
    world->selfMarchByTile[at(5, 5)] = "m";
    pass(1s);
    auto* exploration = top<MonsterAttackDetailView>();
    ASSERT_TRUE(exploration);
    EXPECT_EQ(exploration->getIndex(), static_cast<unsigned>(at(5, 5)));
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
}

TEST_F(MonsterPopups, TheNoticeNotesItsDayForThePlayer)
{
    open<FieldMonsterView>("700201");
    EXPECT_EQ(UserDefaults::shared()->getInt("showFieldMonsterViewada"), 20833);
}

using MonstersOnMap = OnMap;

TEST_F(MonstersOnMap, TapsOpenTheMonsterTheBossAndTheCamp)
{
    tapTile(monster);
    EXPECT_THAT(shownTexts(top<WildMonsterPopUp>()), HasSubstr("Centaur LV.1"));
    picture("WildMonster");
    touch({5, 600});

    // A tile beside the main one must open the boss as well.
    tapTile(boss - Point(1, 0));
    EXPECT_THAT(shownTexts(top<ActBossPopUp>()), HasSubstr("80.0%"));
    EXPECT_FALSE(map()->m_directionArrow->isVisible());
    picture("Boss");
    touch({5, 600});
    pass(1s);

    // With no siege among the events, the ring's first button has no state and the third just
    // gives a hint.
    ActivityController::getInstance()->m_eventList->clear();
    tapTile(monsterCamp);
    auto* ring = findIn<MonsterTile>(map());
    ASSERT_TRUE(ring);
    EXPECT_EQ(ring->getButtonState(1u), TileButtonNone);
    touch(ring->getButton(3));
    EXPECT_EQ(takeHints(), "There is nothing to find here.");
    touch(ring->getButton(2));
    top<TipsWithPicView>()->closeSelf();
    pass(1s);
    EXPECT_FALSE(findIn<MonsterTile>(map()));

    auto* siege = new ActivityEventObj;
    siege->type = ActivityEventObj::monsterSiege;
    ActivityController::getInstance()->m_eventList->add(siege);
    // The list keeps its own hold on the event, so the test gives up the one it got from new.
    siege->release();
    meansToDiffer(); // of the alliance
    GlobalData::shared()->playerInfo.setAllianceId("");
    tapTile(monsterCamp);
    picture("CampRing");
    touch(findIn<MonsterTile>(map())->getButton(1));
    pass(1s); // the question outlives the ring
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr("Only members of an alliance"));
    press(top(), "keyPressedBtnOk");
}
