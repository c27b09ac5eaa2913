/*
 * Plays one sitting in the city: looking round, building, upgrading, hurrying, collecting, using
 * the bag and shopping. The chapters hand their state on: the castle's upgrade keeps a builder
 * busy, a second one is rented for the academy, and the academy's work runs on until the last
 * chapter. Stocks, gold and items are read before an action and compared with what it should cost
 * or bring. A new log-in at the end compares the game's own count with the server's.
 */
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "kit/Player.h"
#include "kit/WithBag.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/flyAddExp.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/items/ComposeView.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/StoreMallView.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/store/ToolNumSelectView.h"

namespace
{
constexpr int freePlace = 40;
// The key ends in the place: 413000 and place 40 make 413000040, so it goes with freePlace.
constexpr int newMill = 413000040;
constexpr int castle = 400000000;
constexpr int academy = 403000003;
constexpr int farm = 415000033;

constexpr int fiveMinutes = 200201;
constexpr int anHour = 200202;
constexpr int woodPile = 200301;
constexpr int chest = 200501;
constexpr int shard = 200801;
constexpr int goldenChest = 200803;

// A point near the left edge, where a touch falls beside the popup and closes it.
constexpr Point besidePopups{4, 500};

/** One sitting, in chapters. Nothing is done but by a finger. */
class FirstMinutes : public WithBag<Player>
{
protected:
    static UIComponent* hud() { return UIComponent::getInstance(); }
    static Node* ring() { return hud()->getFunBuildBtnview(); }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
    static const ResourceInfo& stock() { return GlobalData::shared()->resourceInfo; }
    // The building has to be under work for this to mean anything; once the end has passed, the
    // result is below zero.
    static int secondsLeft(int key) { return static_cast<int>(record(key).updateTime) - worldTime(); }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name) { picture("minutes-" + std::to_string(++m_pictures) + '-' + name); }
    /** The first tap on a building under work may go to its bubble. */
    void openRing(int key)
    {
        // Taps again when no ring is open or when it belongs to another building. Whether the
        // second tap has helped is not checked here.
        tapPlace(key);
        if (!city()->isListShow() || city()->getShowListBuildId() != key)
            tapPlace(key);
    }

    void looksRound()
    {
        show("city");
        const float scale = city()->getTouchLayerScale();
        // A fixed point of the city, asked for its place on the screen. The drag goes 200 to the
        // right, and the point has to follow by more than 150.
        const Point place = city()->onGetSceenPt(2000, 2000);
        drag({200, 500}, {400, 500}, 300ms);
        pass(1s);
        EXPECT_GT(city()->onGetSceenPt(2000, 2000).x, place.x + 150);
        // Two fingers draw together, from 300 apart in each direction to 200. That is two thirds,
        // so a scale below 0.8 of the former one leaves some room.
        land({{170, 420}, {470, 720}});
        slide({{220, 470}, {420, 670}}, 300ms);
        lift();
        pass(1s);
        EXPECT_LT(city()->getTouchLayerScale(), scale * 0.8f);
        show("far");
    }

    void buildsAMill()
    {
        const int wood = stock().wood;
        tapPlace(freePlace);
        show("choice");
        tap(top<BuildCreateView>(), "m_buildBtn");
        pass(3s);
        ASSERT_EQ(record(newMill).state, FunBuildInfo::constructing);
        EXPECT_EQ(stock().wood, wood - 100);
        show("site");

        const auto* countdown = node<CCLabelQJ>(city(), "m_timeLabel");
        // Copied, because the label's own text changes as time passes.
        const std::string before = countdown->getString();
        pass(1100ms);
        // Compared as text, letter by letter: "00:09" comes before "00:10". This tells the shorter
        // time as long as both have the same number of digits.
        EXPECT_LT(std::string(countdown->getString()), before);

        // Read while the mill is still being built, so that the rise below can only come after
        // this point.
        const auto power = GlobalData::shared()->playerInfo.getTotalPower();
        await([] { return record(newMill).state == FunBuildInfo::idle; });
        pass(1s);
        show("built");
        EXPECT_EQ(record(newMill).level, 1);
        EXPECT_TRUE(shown<FlyAddExp>());
        // The power is checked only after the flying reward has had time to arrive.
        pass(4s);
        EXPECT_GT(GlobalData::shared()->playerInfo.getTotalPower(), power);
        // The end of the work must be reported to the server exactly once.
        EXPECT_EQ(server.sent("queue.finish").size(), 1u);
    }

    void upgrades(int key, int cost)
    {
        // The cost is counted in food. The method returns while the work is still going on, and
        // later chapters rely on that.
        const int food = stock().food;
        openRing(key);
        show("ring");
        tap(ring(), "m_btn1");
        show("upgrade");
        tap(top<BuildUpgradeView>(), "m_upBtn");
        pass(1s);
        ASSERT_EQ(record(key).state, FunBuildInfo::upgrading);
        EXPECT_EQ(stock().food, food - cost);
    }

    void rentsASecondBuilder()
    {
        // Needed before the academy's upgrade, since the castle still occupies the first builder.
        const int before = gold();
        tap(hud(), "m_buildNode2");
        show("rent");
        sayYes();
        EXPECT_EQ(gold(), before - 250);
    }

    void hurriesTheCastle()
    {
        const int left = secondsLeft(castle);
        openRing(castle);
        show("two-builders");
        tap(ring(), "m_btn5");
        auto* items = top<PropSpeedupView>();
        ASSERT_TRUE(items);
        // The point lies within the first item's own node, here turned into a place on the screen.
        touch(node(items, "m_nodeProp1")->convertToWorldSpace({225, 155}));
        pass(500ms);
        tap(items, "m_subBtn");
        show("speed-up");
        tap(items, "m_useBtn");
        EXPECT_EQ(owned(anHour), 5);
        // One item of an hour is used: with 20000 seconds left before, about 16400 remain. The 30
        // allow for the time that the taps take.
        EXPECT_NEAR(secondsLeft(castle), left - 3600, 30);
        touch(besidePopups);
        pass(1s);
        ASSERT_EQ(popups(), 0);

        const int before = gold();
        openRing(castle);
        // The button that opened the upgrade before now offers to finish the running work for
        // gold, which is why a question follows.
        tap(ring(), "m_btn1");
        show("gold");
        sayYes();
        pass(1s);
        show("castle");
        EXPECT_EQ(record(castle).level, 9);
        EXPECT_EQ(text(shown<FlyCBuildTitleView>(), "m_title"), "Castle Lv9 is finished!");
        EXPECT_LT(gold(), before);
        pass(4s);
    }

    void collects()
    {
        const int food = stock().food;
        // What the farm holds is asked for before the tap, because collecting empties it.
        const int grown = FunBuildController::getInstance()->getOutPut(farm);
        tapPlace(farm);
        show("collected");
        EXPECT_NEAR(stock().food, food + grown, 10); // it grows on while the finger moves
    }

    void usesTheBag()
    {
        const int wood = stock().wood;
        enterBag();
        ASSERT_TRUE(shown<StoreBagView>());
        select(woodPile);
        show("bag");
        pressUse(woodPile);
        // Raises the number to be used by one, and the wood below has to grow by 2000 for the
        // whole choice.
        touchIn<ToolNumSelectView>("m_addBtn");
        show("how-many");
        touchIn<ToolNumSelectView>("m_useBtn");
        pass(2s);
        EXPECT_EQ(stock().wood, wood + 2000);

        // Counted before the chest is opened, since its contents include three of these.
        const int speedUps = owned(fiveMinutes);
        pressUse(chest);
        sayYes();
        pass(1s);
        show("chest");
        ASSERT_TRUE(top<ChestUseView>());
        touch(besidePopups);
        pass(2s);
        EXPECT_EQ(owned(chest), 2);
        EXPECT_EQ(owned(fiveMinutes), speedUps + 3);

        pressUse(shard);
        show("compose");
        touchIn<ComposeView>("m_cancelBtn");
        pass(2s);
        touch(besidePopups);
        pass(1s);
        EXPECT_EQ(owned(shard), 5);
        EXPECT_EQ(owned(goldenChest), 1);
    }

    void buys()
    {
        const int before = gold();
        const int speedUps = owned(fiveMinutes);
        // Starts from the bag, which the chapter before has left open; it can't be played on its
        // own.
        tap(top<StoreView>(), "m_storeBtn");
        show("shop");
        tap(findDownwards<StoreMallCell>(scene()).at(0), "m_buyBtnSpr1");
        show("buy");
        tap(top<StoreBuyConfirmDialog>(), "m_btnOk");
        pass(5s);
        // The first article of the shop is the speed-up of five minutes, and it costs 5 gold.
        EXPECT_EQ(owned(fiveMinutes), speedUps + 1);
        EXPECT_EQ(gold(), before - 5);
        tap(hud(), "m_popupReturnBtn");
        ASSERT_EQ(popups(), 0);
    }

    void waitsForTheAcademy()
    {
        // This upgrade was begun several chapters ago, and must not have ended or been hurried in
        // between.
        ASSERT_EQ(record(academy).state, FunBuildInfo::upgrading);
        wait(Seconds(secondsLeft(academy)));
        pass(2s);
        show("academy");
        EXPECT_EQ(record(academy).level, 6);
    }

private:
    // Starts at 9 so that the numbers in the pictures' names begin at 10 and have two digits.
    int m_pictures = 9;
};

TEST_F(FirstMinutes, APlayerBuildsHurriesCollectsAndShops)
{
    ASSERT_NO_FATAL_FAILURE(looksRound());
    ASSERT_NO_FATAL_FAILURE(buildsAMill());
    // The castle must come before the rented builder and the academy after him, or the second
    // upgrade would find nobody free.
    ASSERT_NO_FATAL_FAILURE(upgrades(castle, 9600));
    ASSERT_NO_FATAL_FAILURE(rentsASecondBuilder());
    ASSERT_NO_FATAL_FAILURE(upgrades(academy, 7500));
    ASSERT_NO_FATAL_FAILURE(hurriesTheCastle());
    ASSERT_NO_FATAL_FAILURE(collects());
    ASSERT_NO_FATAL_FAILURE(usesTheBag());
    ASSERT_NO_FATAL_FAILURE(buys());
    ASSERT_NO_FATAL_FAILURE(waitsForTheAcademy());

    // Nothing was ever in doubt, and the server has counted as the game has.
    EXPECT_TRUE(server.sent("build.info").empty());
    EXPECT_FALSE(isWaiting());
    Belongings counted = belongings();
    logInAgain();
    for (const auto& [name, told] : belongings())
    {
        // Entries of queues aren't compared, the others have to be equal.
        if (!name.starts_with("queue"))
            EXPECT_EQ(counted[name], told) << name;
    }
}
} // namespace
