/*
 * Plays two stories through the interface. In the first, soldiers are trained, sent to battle and
 * healed, and then a science is researched; in the second, battles are followed into the mail, the
 * player's details, the ranking and the achievements. The chapters share the running game, so they
 * need their order: the hospital has wounded to heal only because the battle came first. A chapter
 * reads its numbers before it acts and compares them afterwards, so it checks differences and not
 * fixed army sizes. Both stories end with a new log-in, after which the game must tell the same as
 * before.
 */
#include "Ext/Everyday.h"
#include "kit/Figure.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/MailController.h"
#include "controller/QueueController.h"
#include "engine/draw/NineSprite.h"
#include "model/ArmyInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/PlayerRankInfo.h"
#include "model/QueueInfo.h"
#include "model/StoredMails.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/achievement/AchieveNodeView.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/alliance/PlayerRankListView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/research/ScienceCell.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/world/WorldPopupOnceView.h"
#include "view/shapes/ListView.h"

using testing::HasSubstr;

namespace
{
constexpr int stable = 424000010;
constexpr int hospital = 411000031;
constexpr int academy = 403000003;
constexpr int logging = 730000;

/** Soldiers are trained, fight, are healed, and the academy works. Nothing is done but by a finger. */
class Campaign : public Rings
{
protected:
    // Calls Player's set-up directly, so a set-up that Rings might bring of its own is passed
    // over.
    void SetUp() override { Player::SetUp(); }
    bool beginsWithLogIn() const override { return true; }

    // What there is to see

    static UIComponent* hud() { return UIComponent::getInstance(); }
    static ArmyController* army() { return ArmyController::getInstance(); }
    static int atHome() { return army()->getTotalFree(); }
    // Worked out, not stored: with 500 soldiers in all and 380 of them free, 120 are away.
    static int away() { return army()->getTotalArmy() - atHome(); }
    static int wounded() { return army()->getTotalDead(); }
    // An unknown research makes at() throw, so a wrong number can't pass for level 0.
    static int levelOf(int research) { return GlobalData::shared()->scienceInfo.itemMap.at(research).level; }
    /** All that the player owns, and where the soldiers of each kind are. */
    static Belongings muster()
    {
        Belongings all = belongings();
        // Queue entries are left out of the comparison; what remains has to be the same before and
        // after a new log-in.
        std::erase_if(all, [](const auto& entry) { return entry.first.starts_with("queue"); });
        for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
            all["soldiers " + id] =
                std::to_string(soldiers.free) + " and " + std::to_string(soldiers.march) + " away";
        return all;
    }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name) { picture("campaign-" + std::to_string(++m_pictures) + '-' + name); }

    // What a finger does

    /** The first tap may only collect what the building has made. */
    template <class View>
    View* enter(int building)
    {
        tapPlace(building);
        // Asks only whether some ring is open, not whose it is, so no other building's ring may be
        // open when this is called.
        if (!city()->isListShow())
            tapPlace(building);
        // The third button leads to the panel of the stable, the hospital and the academy alike,
        // which is why one method serves them all.
        tap(hud()->getFunBuildBtnview(), "m_btn3");
        return top<View>();
    }
    void goToTheWorld()
    {
        touch(node(hud(), "m_worldBtn"));
        // A map that merely exists is not enough: it has to be the running scene before tiles are
        // tapped.
        await([] { return map() && map()->isRunning(); });
        ASSERT_TRUE(map());
        awaitArea();
        pass(2s);
        // This popup comes up over the map and has to go before a tile can be tapped.
        tap(top<WorldPopupOnceView>(), "m_closeBtn");
    }
    void goToTheCity()
    {
        touch(node(hud(), "m_worldBtn"));
        // The button that led to the world leads back, so this must be called from the world.
        await([] { return city(); });
        pass(3s);
    }

    // What happens meanwhile

    void waitForQueue(int type)
    {
        const int qid = QueueController::getInstance()->getMinTimeQidByType(type);
        // Stops before the lookup below when no queue of this type is at work.
        ASSERT_NE(qid, QueueController::noQueue);
        // Waits for just what is left: a queue that ends at 5000 when the world's time is 4400
        // takes 600 seconds. The short pass afterwards lets the game act on the end.
        wait(Seconds(GlobalData::shared()->queueMap.at(qid).updateTime - worldTime()));
        pass(3s);
    }
    void waitForEndOfWay()
    {
        // The wait below takes the first march it finds, so there must be exactly one. A second
        // would leave it open whose arrival is meant.
        ASSERT_EQ(world->marchInfo.size(), 1u);
        // The march's times are in milliseconds: an end that lies 45000 ahead gives 45 seconds.
        wait(Seconds((world->marchInfo.begin()->second.endTime - world->getTime()) / 1000));
        pass(1s);
    }

    // The chapters

    /** The barracks are at work from the start: the rest of their batch comes too. */
    void trains()
    {
        // Taken before anything is ordered. With 100 at home, 20 still to come and 30 ordered
        // below, 150 must be at home in the end.
        const int soldiers = atHome() + ArmyController::findSoldiers("107000")->remain;
        auto* view = enter<ProductionSoldiersView_New>(stable);
        ASSERT_TRUE(view);
        drag({200, 302}, {260, 302});
        show("training");
        tap(view, "m_trainBtn");
        ASSERT_EQ(popups(), 0);
        // How many the drag has chosen is read from the message that was sent, so the test doesn't
        // depend on the exact scale of the slider.
        const int riders = std::stoi(server.sent("army.add").at(0)["num"]);
        EXPECT_GT(riders, 1);

        wait(3h);
        pass(3s);
        show("trained");
        ASSERT_EQ(atHome(), soldiers + riders);
    }

    void fights()
    {
        const int soldiers = atHome();
        const int woundedBefore = wounded();
        ASSERT_NO_FATAL_FAILURE(goToTheWorld());
        tapTile(enemyCity);
        choose(TileButtonAttack);
        pass(1s);
        auto* view = top<BattleView>();
        ASSERT_TRUE(view);
        show("march");
        // Read while the panel is still open, since the march button takes it away. The same
        // number must then be missing at home.
        const int sent = figureIn(text(view, "m_msg1Label"));
        tap(view, "m_marchBtn");
        ASSERT_EQ(away(), sent);
        EXPECT_EQ(atHome(), soldiers - sent);

        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        show("battle");
        // Between the two waits the battle is fought and the way home begins. Without this pause
        // the second wait could still find the first way, or none.
        pass(7s);
        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        pass(1s);
        EXPECT_TRUE(world->marchInfo.empty());
        EXPECT_EQ(away(), 0);

        // Some of the missing lie in the hospital, and the others have fallen.
        const int hurt = wounded() - woundedBefore;
        // Together the two checks ask for wounded and fallen: if 1000 were at home before and 900
        // are now, between 1 and 99 must be newly wounded.
        EXPECT_GT(hurt, 0);
        EXPECT_LT(hurt, soldiers - atHome());
        goToTheCity();
    }

    void heals()
    {
        // Healing moves soldiers from the wounded to those in treatment and then to the free, so
        // this sum has to hold at each stage.
        const int soldiers = atHome() + wounded();
        auto* view = enter<BuildingHospitalPopUpView>(hospital);
        ASSERT_TRUE(view);
        show("hospital");
        tap(view, "m_healthBtn");
        ASSERT_EQ(popups(), 0);
        EXPECT_EQ(wounded(), 0);
        EXPECT_EQ(atHome() + army()->getTotalTreat(), soldiers);

        ASSERT_NO_FATAL_FAILURE(waitForQueue(QueueInfo::healing));
        show("healed");
        // The healed are counted as free only after this tap on the building, though their queue
        // has already ended.
        tapPlace(hospital);
        EXPECT_EQ(army()->getTotalTreat(), 0);
        EXPECT_EQ(atHome(), soldiers);
    }

    void researches()
    {
        auto* tree = enter<ScienceView>(academy);
        ASSERT_TRUE(tree);
        tap(tree->getGuideNode(logging), "m_mainNode");
        tap(top<SciencePopupView>(), "m_upBtn");
        show("research");
        // The level must not rise when the work is ordered, only when its queue ends.
        EXPECT_EQ(levelOf(logging), 0);
        ASSERT_NO_FATAL_FAILURE(waitForQueue(QueueInfo::research));
        EXPECT_EQ(levelOf(logging), 1);
        tap(hud(), "m_popupReturnBtn");
        EXPECT_EQ(popups(), 0);
    }

private:
    // Counted up before use, so the first picture is number 10. With two digits throughout, names
    // sorted as text keep the order of the story.
    int m_pictures = 9;
};

TEST_F(Campaign, APlayerTrainsFightsHealsAndResearches)
{
    // A failed ASSERT leaves only the method it stands in. The wrapper ends the test too, so that
    // no chapter goes on from a broken state.
    ASSERT_NO_FATAL_FAILURE(trains());
    ASSERT_NO_FATAL_FAILURE(fights());
    ASSERT_NO_FATAL_FAILURE(heals());
    ASSERT_NO_FATAL_FAILURE(researches());

    // Nothing is left waiting, and the server has counted as the game has.
    EXPECT_FALSE(isWaiting());
    Belongings counted = muster();
    logInAgain();
    // An entry that wasn't there before the log-in is compared with an empty text, and so shows up
    // as a difference.
    for (const auto& [name, told] : muster())
        EXPECT_EQ(counted[name], told) << name;
}

/** A few battles short of an achievement, and without older reports. */
class Renown : public Campaign
{
protected:
    // The same number stands in the player's data below; the two must be changed together.
    static constexpr int formerKills = 4800;

    void begin() override
    {
        // The base goes first, and the changes are then laid over the player it has prepared.
        Campaign::begin();
        Server::changesPlayer(R"({"mails": [], "playerInfo": {"armyKill": 4800}})");
    }
    void attack()
    {
        tapTile(enemyCity);
        choose(TileButtonAttack);
        if (asks(localText("101438"))) // his shield ends with the first attack
            sayYesTo(localText("101438"));
        pass(1s);
        ASSERT_TRUE(top<BattleView>());
        tap(top<BattleView>(), "m_marchBtn");
        ASSERT_GT(away(), 0);
    }
    /** As his details list it. */
    std::string record()
    {
        // Starts from a bare screen, so it can be called whatever is open.
        closeAll();
        hud()->showRoleInfo();
        pass(1s);
        tap(top<GeneralsPopupView>(), "m_clickNode4");
        pass(2s);
        show("record");
        const std::string all = shownTexts(top<RoleInfoView>());
        // Cuts out one section of the joined texts, from "Battles|" up to "|Power|":
        // "Lord|Battles|Wars won|16|Power|9" gives "Battles|Wars won|16". Without "Battles|"
        // substr throws.
        const size_t begin = all.find("Battles|");
        return all.substr(begin, all.find("|Power|") - begin);
    }
    /** The achievement that counts defeated soldiers. */
    AchieveNodeViewCell* warlord()
    {
        // Opens the panel anew, so the row shows the present count. The row belongs to that panel
        // and must be used before the next closeAll.
        closeAll();
        openPanel<AchievementNewView>(0);
        pass(1s);
        show("warlord");
        for (AchieveNodeViewCell* row : findDownwards<AchieveNodeViewCell>(top()))
            if (shownTexts(row).starts_with("Warlord"))
                return row;
        return nullptr;
    }
};

TEST_F(Renown, ABattleCountsEverywhereThoughTheLineWasCutWhenItEnded)
{
    ASSERT_NO_FATAL_FAILURE(goToTheWorld());
    ASSERT_NO_FATAL_FAILURE(attack());
    ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
    // He began with 4800, so a total of 4950 means 150 from this battle. Together they must stay
    // below 5,000 for the check of the achievement further down.
    const int kills = player().armyKill - formerKills;
    ASSERT_GT(kills, 0);
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    show("report");
    EXPECT_THAT(shownTexts(top()), HasSubstr("Kills|" + std::to_string(kills)));
    EXPECT_THAT(shownTexts(warlord()), HasSubstr(CC_CMDITOA(formerKills + kills) + "/5,000"));
    // Gives the soldiers time to set out for home; their arrival is awaited next, so that the
    // second attack again finds a single march.
    closeAll(7s);
    ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());

    ASSERT_NO_FATAL_FAILURE(attack());
    Server::dropsLine();
    wait(Seconds((world->marchInfo.begin()->second.endTime - world->getTime()) / 1000));
    // First the game has to notice that the line is gone, then the higher count has to reach it.
    // Only after both do the views have the new total to show.
    await([] { return !NetController::shared()->isConnected(); });
    await([&] { return player().armyKill > formerKills + kills; });
    pass(2s);
    const std::string total = CC_CMDITOA(player().armyKill);
    // Kept as a whole, to be compared word for word after the new log-in.
    const std::string told = record();
    EXPECT_THAT(told, HasSubstr("Soldiers defeated|" + total));
    EXPECT_THAT(told, HasSubstr("Wars won|16|Wars lost|3"));
    openPanel<PlayerRankListView>(2);
    pass(1s);
    show("ranking");
    EXPECT_THAT(shownTexts(top()), HasSubstr(total));
    ASSERT_TRUE(warlord());
    drag({320, 100}, {320, 400}); // its button lies below the edge
    pass(1s);
    tap(findDownwards<AchieveNodeViewCell>(top()).back(), "m_rewardbBtn");
    pass(1s);
    // Taking the reward moves the goal from 5,000 to 50,000, while the count of the defeated goes
    // on from where it was.
    EXPECT_THAT(shownTexts(warlord()), HasSubstr(total + "/50,000"));

    logInAgain();
    EXPECT_EQ(record(), told);
}
} // namespace
