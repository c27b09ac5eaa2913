/*
 * Plays races and fights for resource fields between the player's march and foreign ones that the
 * test server starts on request. Both sides are read from world->marchInfo: a story sends the
 * player's troops with gatherAt, calls up the opponent with happen, and moves the clock with
 * waitUntil to the endTime of one of the marches. What came of it is then read from the march's
 * state, the owner of the tile, the battle reports and the free soldiers. The order matters, since
 * a march gets a new endTime when it turns for home and is gone once it has arrived there.
 */
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/EnemyInfoController.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/world/TroopInfoPanel.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/items/ItemRow.h"
#include "view/popup/items/UseCDToolView.h"

using testing::HasSubstr;

namespace
{
/** Others want the fields that the player's gatherers are on their way to, or already in. */
class Rival : public Rings
{
protected:
    void begin() override
    {
        // Names OnMap's begin directly, so nothing that Rings might add to it is run. The empty
        // mail list lets letters() count from zero.
        OnMap::begin();
        Server::changesPlayer(R"({"mails": []})");
    }

    // What there is to see

    MarchInfo* marchOf(WorldRelation whose) const
    {
        // With several marches of one relation, the first in the container's order is found, not
        // the earliest to arrive. The pointer leads into marchInfo and is good only while that
        // march is there, which is why the tests call own() again after time has passed.
        const auto found = std::ranges::find_if(world->marchInfo, [whose](const auto& entry)
                                                { return entry.second.ownerType == whose; });
        return found == world->marchInfo.end() ? nullptr : &found->second;
    }
    MarchInfo* own() const { return marchOf(WorldRelation::own); }
    MarchInfo* rival() const { return marchOf(WorldRelation::other); }
    static const std::vector<EnemyInfo>& tower() { return EnemyInfoController::getInstance()->m_enemyInfos; }
    static auto letters(int type) { return std::ranges::count(storedMails(), type, &MailInfo::type); }
    /** The farthest that the map shows, so that there is time for a race. */
    Point farField() const
    {
        // The own city stands for "nothing found": its distance is zero, so the first free field
        // replaces it, and it is returned itself if there is none. Equally distant fields leave
        // the earlier one in place. Fields with an owner are passed over, so a second call after a
        // lost race gives another field.
        Point farthest = ownCity;
        for (const auto& [index, tile] : world->cityInfo)
            if (const Point place = WorldController::getPointByIndex(static_cast<int>(index));
                tile.cityType == WorldCityType::resource && tile.ownerName.empty() &&
                place.distance(ownCity) > farthest.distance(ownCity))
                farthest = place;
        return farthest;
    }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name) { picture("rival-" + std::to_string(++m_pictures) + '-' + name); }

    // What a finger does

    void gatherAt(const Point& field)
    {
        tapTile(field);
        choose(TileButtonOccupy);
        pass(1s);
        tap(top<BattleView>(), "m_marchBtn");
        // A failed ASSERT leaves only this function, so callers wrap it in ASSERT_NO_FATAL_FAILURE
        // to stop the story as well.
        ASSERT_TRUE(own());
        lookAt(ownCity);
    }
    void hastenWithOneItem()
    {
        // Needs a march of the player's on its way, because own() is used unchecked.
        map()->showTroopInfo(own()->uuid);
        pass(500ms);
        touch(findIn<TroopInfoPanel>(scene())->getButton(3));
        pass(1s);
        show("items");
        ItemRow* item = findDownwards<ItemRow>(top<UseCDToolView>()).at(0);
        // An item in stock is used, one that is not is bought; a question that follows is agreed
        // to.
        tap(item, shows(item, "m_useBtn") ? "m_useBtn" : "m_buyBtn");
        if (dynamic_cast<YesNoDialog*>(top()))
            sayYes();
        closeAll(1s);
    }

    // What happens meanwhile

    void happen(const std::string& what, const std::string& params = "")
    {
        // The parameters come without their braces: "defType": 3 is sent as {"defType": 3}, and
        // nothing as {}.
        Server::happens(what, "{" + params + "}");
        // HasFailure also counts earlier EXPECTs of the same test, so a story that has already
        // gone wrong ends at its next event.
        ASSERT_FALSE(HasFailure());
        pass(1s);
    }
    void waitUntil(double time)
    {
        // World times are in milliseconds: with the clock at 5000 and a time of 65000 this waits
        // 60 seconds. A time already past gives zero instead of a negative wait.
        wait(std::chrono::duration<double, std::milli>(std::max(time - world->getTime(), 0.)));
        pass(1s);
    }
    void loseTheLine()
    {
        Server::dropsLine();
        // Returns only after the client has noticed the loss, so that a later wait for the
        // connection cannot be met by the old one.
        await([] { return !NetController::shared()->isConnected(); });
    }

private:
    int m_pictures = 0;
};

TEST_F(Rival, WhoComesTooLateTurnsBackUnlessAnItemHastensHim)
{
    const int soldiers = ArmyController::getInstance()->getTotalFree();
    const Point field = farField();
    ASSERT_NO_FATAL_FAILURE(gatherAt(field));
    ASSERT_NO_FATAL_FAILURE(happen("rival"));
    ASSERT_TRUE(rival());
    ASSERT_EQ(rival()->endPointIndex, static_cast<int>(at(field)));
    show("race");
    // Copied now, because the rival's march changes or ends while the clock moves on.
    const std::string winner = rival()->ownerName;
    waitUntil(rival()->endTime);
    show("overtaken");
    EXPECT_TRUE(asks(localText(
        "137475", {winner, " (X:" + std::string(CC_ITOA(field.x)) + " Y:" + CC_ITOA(field.y) + ") "})));
    closeAll();
    waitUntil(own()->endTime);
    EXPECT_EQ(own()->stateType, MarchState::returning);
    lookAt(field);
    EXPECT_EQ(tile(field).ownerName, winner);
    show("taken");
    // The march turned back and now carries the time of its homecoming; the same expression gave
    // the arrival at the field before.
    waitUntil(own()->endTime);
    EXPECT_FALSE(own());
    EXPECT_EQ(ArmyController::getInstance()->getTotalFree(), soldiers);

    lookAt(ownCity);
    const Point other = farField();
    ASSERT_NO_FATAL_FAILURE(gatherAt(other));
    ASSERT_NO_FATAL_FAILURE(happen("rival"));
    ASSERT_NO_FATAL_FAILURE(loseTheLine());
    await([] { return NetController::shared()->isConnected(); });
    pass(6s);
    // The march has to be known again after the new connection before an item can be spent on it.
    ASSERT_TRUE(own());
    hastenWithOneItem();
    ASSERT_TRUE(own());
    waitUntil(own()->endTime);
    EXPECT_EQ(own()->stateType, MarchState::staying);
    wait(30s);
    pass(1s);
    EXPECT_EQ(popups(), 0) << "nobody was there before him";
    lookAt(other);
    EXPECT_EQ(tile(other).ownerName, player().name);
    EXPECT_EQ(own()->stateType, MarchState::staying);
    show("first");
}

TEST_F(Rival, GatherersAreWarnedOfRidersWhoTakeHalfOfTheirLoad)
{
    ASSERT_NO_FATAL_FAILURE(gatherAt(farm));
    waitUntil(own()->endTime);
    ASSERT_EQ(own()->stateType, MarchState::staying);
    wait(30s);

    // With a power of 2 the riders lose and the gatherers stay; the 90000 further down are enough
    // to drive them off. Both fights leave one report.
    ASSERT_NO_FATAL_FAILURE(happen("attack", R"("defType": 3, "power": 2, "seconds": 60)"));
    waitUntil(world->findMarch(tower().front().uuid)->endTime);
    EXPECT_EQ(own()->stateType, MarchState::staying);
    EXPECT_EQ(letters(MailType::battleReport), 1);

    // Those who are called home meet nobody.
    ASSERT_NO_FATAL_FAILURE(happen("attack", R"("defType": 3, "power": 90000, "seconds": 60)"));
    ASSERT_EQ(tower().size(), 1u);
    openPanel<NewEnemyInfoMoreView>(tower().front().uuid, 417000005, 0);
    EXPECT_THAT(shownTexts(top()), HasSubstr("your gatherers"));
    show("riders");
    closeAll();
    openRing(farm);
    choose(TileButtonRecall);
    pass(2s);
    EXPECT_TRUE(tower().empty());
    waitUntil(own()->endTime);
    // The riders were 60 seconds away, so their arrival falls into this wait. The count of reports
    // staying at one shows that there was no battle.
    wait(60s);
    pass(1s);
    EXPECT_EQ(letters(MailType::battleReport), 1);

    const int soldiers = ArmyController::getInstance()->getTotalFree();
    ASSERT_NO_FATAL_FAILURE(gatherAt(farm));
    // The number sent is what is missing from the free soldiers, since the view chose it and not
    // the test.
    const int sent = soldiers - ArmyController::getInstance()->getTotalFree();
    waitUntil(own()->endTime);
    const int food = GlobalData::shared()->resourceInfo.food;
    ASSERT_NO_FATAL_FAILURE(happen("attack", R"("defType": 3, "power": 90000, "seconds": 60)"));
    ASSERT_EQ(tower().size(), 1u);
    waitUntil(world->findMarch(tower().front().uuid)->endTime);
    show("driven-off");
    ASSERT_TRUE(own());
    EXPECT_EQ(own()->stateType, MarchState::returning);
    EXPECT_EQ(letters(MailType::battleReport), 2);
    EXPECT_NE(tile(farm).ownerName, player().name);
    EXPECT_FALSE(tile(farm).ownerName.empty());
    openRing(farm);
    EXPECT_THAT(buttons(), HasSubstr(std::to_string(TileButtonAttack)));
    show("held-by-the-enemy");
    waitUntil(own()->endTime);
    EXPECT_FALSE(own());
    const int back = ArmyController::getInstance()->getTotalFree();
    // At most a fifth of those sent, and four more for rounding, may be lost: of 500 soldiers with
    // 100 sent, at least 500 - 20 - 4 = 476 must be back, and fewer than 500.
    EXPECT_GE(back, soldiers - sent / 5 - 4);
    EXPECT_LT(back, soldiers);
    // The load counts only when the march is home, so food is compared from before the attack to
    // after the return.
    const int gathered = GlobalData::shared()->resourceInfo.food - food;
    EXPECT_GT(gathered, 500);
    EXPECT_LT(gathered, 700);
}

TEST_F(Rival, AShieldTurnsTheRidersRoundAndTheGatherersStay)
{
    ASSERT_NO_FATAL_FAILURE(gatherAt(farm));
    waitUntil(own()->endTime);
    ASSERT_NO_FATAL_FAILURE(happen("attack", R"("defType": 3, "power": 90000, "seconds": 60)"));
    ASSERT_EQ(tower().size(), 1u);
    shieldCity();
    EXPECT_TRUE(tower().empty());
    // Outlasts the 60 seconds of the ride, to show that the riders do not arrive after all.
    wait(60s);
    pass(1s);
    ASSERT_TRUE(own());
    EXPECT_EQ(own()->stateType, MarchState::staying);
    EXPECT_EQ(letters(MailType::battleReport), 0);
}

TEST_F(Rival, WhoWantsToGatherWhereSomebodyWasQuickerIsSparedTheFight)
{
    ASSERT_NO_FATAL_FAILURE(happen("outing"));
    // A copy, because its endTime and owner are still needed after the forager has arrived.
    const MarchInfo forager = *rival();
    ASSERT_EQ(forager.targetType, WorldCityType::resource);
    const Point field = WorldController::getPointByIndex(forager.endPointIndex);
    lookAt(field);
    tapTile(field);
    choose(TileButtonOccupy);
    pass(1s);
    // The battle view was opened while the field was still free, and the forager arrives behind
    // it. The march button must then send nobody and open nothing.
    waitUntil(forager.endTime);
    tap(top<BattleView>(), "m_marchBtn");
    EXPECT_FALSE(own());
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(tile(field).ownerName, forager.ownerName);
}

TEST_F(Rival, WhoGathersInAFieldIsDrivenOffByAnAttack)
{
    // Two foragers set out, and the search below takes one that is bound for a resource field.
    for (int outing = 0; outing < 2; ++outing)
        ASSERT_NO_FATAL_FAILURE(happen("outing"));
    const auto forager = std::ranges::find_if(world->marchInfo, [](const auto& entry)
                                              { return entry.second.targetType == WorldCityType::resource; });
    ASSERT_NE(forager, world->marchInfo.end());
    // The march is looked up by its uuid from here on, as the iterator may not outlive the
    // waiting.
    const std::string uuid = forager->first;
    const Point field = WorldController::getPointByIndex(forager->second.endPointIndex);
    waitUntil(forager->second.endTime);
    lookAt(field);
    ASSERT_EQ(tile(field).ownerName, world->findMarch(uuid)->ownerName);

    tapTile(field);
    show("held");
    choose(TileButtonAttack);
    pass(1s);
    tap(top<BattleView>(), "m_marchBtn");
    ASSERT_TRUE(own());
    waitUntil(own()->endTime);
    show("won");
    EXPECT_EQ(own()->stateType, MarchState::staying);
    EXPECT_EQ(world->findMarch(uuid)->stateType, MarchState::returning);
    EXPECT_EQ(tile(field).ownerName, player().name);
    EXPECT_EQ(letters(MailType::battleReport), 1);
    openRing(field);
    EXPECT_THAT(buttons(), HasSubstr(std::to_string(TileButtonRecall)));
}
} // namespace
