/*
 * Puts the player's own city under attack: one test tells a story in five chapters, the other lets
 * the city burn down near the throne. The chapters build on each other and have to run in order:
 * falls() notes where the enemy lives, recovers() leaves a shield standing, and takesRevenge()
 * needs the one and ends the other. Figures taken before and after a battle are compared with what
 * its report says. A fatal failure leaves only the method it happens in, so the calls are wrapped
 * to stop the whole story.
 */
#include "Ext/Everyday.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "model/ArmyInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/EnemyInfoCell.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ItemRow.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/world/CityCrashView.h"
#include "view/popup/world/WorldPopupOnceView.h"

using testing::HasSubstr;

namespace
{
constexpr int shieldLetter = 2; // a letter of the realm

/** Others want the player's city. He only has fingers, and his line breaks. */
class Attack : public Rings
{
protected:
    // A snapshot, to be compared with a later one. Soldiers and traps are those free at home and
    // fall with losses; wounded, dead and killed rise. So some differences are taken as before
    // minus after and others the other way round.
    struct Figures
    {
        int soldiers, wounded, dead, killed, traps;
    };

    // Goes straight to Player, past Rings, just as begin() goes straight to Game.
    void SetUp() override { Player::SetUp(); }
    bool beginsWithLogIn() const override { return true; }
    void begin() override
    {
        Game::begin();
        Server::changesPlayer(R"({"mails": []})");
    }

    // What there is to see

    static UIComponent* hud() { return UIComponent::getInstance(); }
    static const std::vector<EnemyInfo>& tower() { return EnemyInfoController::getInstance()->m_enemyInfos; }
    static const ResourceInfo& stock() { return GlobalData::shared()->resourceInfo; }
    static Figures figures()
    {
        const GlobalData* global = GlobalData::shared();
        // The values stand in the order of the fields; soldiers and traps start at 0 and are
        // summed up below.
        Figures all{0, ArmyController::getInstance()->getTotalDead(), player().armyDead, player().armyKill,
                    0};
        for (const auto& [id, soldiers] : global->armyMap)
            if (id != "107000") // the barracks go on making them
                all.soldiers += soldiers.free;
        for (const auto& [id, traps] : global->fortMap)
            all.traps += traps.free;
        return all;
    }
    // The newest letter of the type, or null without one. Of two with the same time the first
    // found is kept.
    static MailInfo* latest(int type)
    {
        MailInfo* found = nullptr;
        for (MailInfo* mail : storedMails())
            if (mail->type == type && (!found || mail->createTime > found->createTime))
                found = mail;
        return found;
    }
    static auto letters(int type) { return std::ranges::count(storedMails(), type, &MailInfo::type); }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name) { picture("attack-" + std::to_string(++m_pictures) + '-' + name); }

    // What a finger does

    void read(int type)
    {
        // Ends just this method when there is no such letter, which is why callers wrap it in
        // ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(latest(type));
        MailController::getInstance()->showMailPopupFromAnroid(latest(type));
        pass(1s);
    }
    void touchText(const std::string& text)
    {
        for (CCLabelQJ* label : findAll<CCLabelQJ>(top()))
            if (label->getString() == text)
            {
                touch(label);
                return pass(1s);
            }
        ADD_FAILURE() << text << " is not among " << shownTexts(top());
    }

    // What happens meanwhile

    void send(const std::string& params)
    {
        // The braces are added here, so callers pass the bare fields, such as "seconds": 60 with
        // its quotes.
        Server::happens("attack", "{" + params + "}");
        pass(1s);
    }
    void waitForEnemy()
    {
        // The time is taken from the first threat, so there has to be exactly one. Two seconds
        // more are left for the outcome to reach the client.
        ASSERT_EQ(tower().size(), 1u);
        wait(Seconds(tower().front().arrivalTime - worldTime()));
        pass(2s);
    }

    // The chapters

    void isWarned()
    {
        Server::happens("feud");
        pass(2s);
        show("alarm");
        tap(hud(), "m_watchNode");
        show("scouts");
        EXPECT_THAT(shownTexts(top<WatchtowerView>()), HasSubstr("(WLF)Grumble|Scouts|"));
        ASSERT_NO_FATAL_FAILURE(waitForEnemy());
        EXPECT_EQ(letters(MailType::scouted), 1);

        wait(1min);
        pass(2s);
        ASSERT_EQ(tower().size(), 1u);
        // The army follows a minute after the scouts and has about five minutes to go. The text
        // below fits from 4:50 to 4:59, in line with more than 290 seconds.
        EXPECT_GT(tower().front().arrivalTime - worldTime(), 290);
        EXPECT_TRUE(shows(top(), "m_ignoreBtn"));
        touch(findDownwards<EnemyInfoCell>(top()).at(0));
        pass(1s);
        show("army");
        EXPECT_THAT(shownTexts(top<NewEnemyInfoMoreView>()), HasSubstr("Attacks your city in 00:04:5"))
            << "the tower tells of its arrival";
        closeAll(6s); // what has flown in is gone
    }

    void holds()
    {
        const Figures before = figures();
        const int wood = stock().wood;
        // The same button leads to the map and back to the city. The scene changes meanwhile, so
        // map() may be null or not yet running and has to be awaited.
        touch(node(hud(), "m_worldBtn"));
        await([] { return map() && map()->isRunning(); });
        awaitArea();
        pass(2s);
        tap(top<WorldPopupOnceView>(), "m_closeBtn");
        show("way");
        ASSERT_NO_FATAL_FAILURE(waitForEnemy());
        show("battle");
        EXPECT_LT(figures().soldiers, before.soldiers);
        // Not compared as equal, because the stock may grow while time passes; a city that holds
        // is not plundered.
        EXPECT_GE(stock().wood, wood);
        touch(node(hud(), "m_worldBtn"));
        await([] { return city(); });
        pass(8s);
        EXPECT_FALSE(node(hud(), "m_fireNode")->isVisible());
        ASSERT_NO_FATAL_FAILURE(read(MailType::battleReport));
        show("held");
        EXPECT_THAT(shownTexts(top()), HasSubstr("Victory|(WLF)Grumble attacked My city"));
        closeAll(6s);
    }

    /** What the report counts is what he misses. */
    void falls()
    {
        const Figures before = figures();
        const int wood = stock().wood;
        send(R"("power": 9000, "seconds": 60)");
        ASSERT_EQ(tower().size(), 1u);
        // Noted now, because the threat is gone from the tower after the battle. takesRevenge()
        // goes to this place.
        m_enemy = WorldController::getPointByIndex(tower().front().attXy);
        Server::dropsLine();
        wait(1min);
        await([] { return !NetController::shared()->isConnected(); });
        // The battle takes place while the line is down, and this letter comes only with a fallen
        // city. Once it is here, the client has caught up.
        await([] { return latest(shieldLetter); });
        pass(8s);
        show("fallen");
        EXPECT_TRUE(tower().empty());
        EXPECT_TRUE(node(hud(), "m_fireNode")->isVisible());

        ASSERT_NO_FATAL_FAILURE(read(MailType::battleReport));
        show("defeat");
        const std::string report = shownTexts(top());
        const Figures after = figures();
        // Label and number have to be neighbours among the shown texts, as in "Dead|12", so a
        // number can't be taken for that of another line.
        const auto tells = [&](const char* what, int number)
        { EXPECT_THAT(report, HasSubstr(what + ("|" + CC_CMDITOA(number)))); };
        EXPECT_THAT(report, HasSubstr("Defeat|"));
        tells("Kills", after.killed - before.killed);
        tells("Dead", after.dead - before.dead);
        tells("Wounded", after.wounded - before.wounded);
        tells("Traps lost", before.traps - after.traps);
        // The difference is negative, as the report writes a loss: 8,400 left of 10,000 gives
        // -1,600.
        tells("Wood", stock().wood - wood);
        // More than three are wounded for each one who dies, and over 79 percent stay fit: of
        // 1,000 at least 791.
        EXPECT_GT(after.wounded - before.wounded, 3 * (after.dead - before.dead));
        EXPECT_GT(after.soldiers, before.soldiers * 0.79);
        // A fifth of what lies above the safe amount is taken. With 10,000 wood and 2,000 of it
        // safe, that is 8,000 / 5 = 1,600.
        EXPECT_EQ(stock().wood, wood - (wood - stock().safeWood) / 5);
    }

    void recovers()
    {
        closeAll(6s);
        tap(hud(), "m_fireNode");
        show("wall");
        const int defence = GlobalData::shared()->cityDefenceValue;
        const int gold = player().gold;
        tap(top<CityDefenseView>(), "m_defBtn");
        // This button mends the wall by 60 points; the other costs 50 gold and puts the fire out.
        EXPECT_EQ(GlobalData::shared()->cityDefenceValue, defence + 60);
        tap(top<CityDefenseView>(), "m_fufeiBtn");
        sayYes();
        EXPECT_EQ(player().gold, gold - 50);
        closeAll(6s);
        EXPECT_FALSE(node(hud(), "m_fireNode")->isVisible());

        ASSERT_NO_FATAL_FAILURE(read(shieldLetter));
        show("shield");
        touchText("Claim");
        closeAll(6s);
        const auto reports = letters(MailType::battleReport);
        // The army is already on its way when the shield goes up, so the shield has to turn away a
        // running attack, not just keep new ones from starting.
        send(R"("power": 9000, "seconds": 60)");
        EXPECT_EQ(tower().size(), 1u);
        openPanel<ItemStatusView>();
        touchText(localText("101400"));
        tap(findDownwards<ItemRow>(top()).at(0), "m_useBtn");
        show("protected");
        closeAll(6s);
        EXPECT_TRUE(tower().empty());
        // The full 60 seconds of the attack go by, so a battle would have left a report by now.
        wait(1min);
        pass(1s);
        EXPECT_EQ(letters(MailType::battleReport), reports) << "somebody has attacked under the shield";
    }

    /** The report leads to the enemy, who takes it amiss. */
    void takesRevenge()
    {
        ASSERT_NO_FATAL_FAILURE(read(MailType::battleReport));
        touchText(localText("105521", {CC_ITOA(m_enemy.x), CC_ITOA(m_enemy.y)}));
        await([] { return map() && map()->isRunning(); });
        awaitArea();
        pass(2s);
        tapTile(m_enemy);
        choose(TileButtonAttack);
        sayYesTo(localText("101438")); // it ends the shield
        pass(1s);
        tap(top<BattleView>(), "m_marchBtn");
        const auto own =
            std::ranges::find_if(world->marchInfo, [](const auto& entry) { return entry.second.isOwn(); });
        ASSERT_NE(own, world->marchInfo.end());
        // March times are in milliseconds and are divided by 1,000 here, unlike the arrival times
        // in the tower, which are in seconds.
        wait(Seconds((own->second.endTime - world->getTime()) / 1000));
        pass(2s);
        show("revenge");

        wait(10min); // sooner he refuses
        Server::happens("feud");
        pass(2s);
        ASSERT_EQ(tower().size(), 1u);
        // The new threat must come from the very city he attacked.
        EXPECT_EQ(tower().front().attXy, static_cast<int>(at(m_enemy)));
    }

private:
    Point m_enemy;
    // Starts at 9, so the first picture is number 10. With two digits throughout, the names also
    // sort in the order of the story.
    int m_pictures = 9;
};

TEST_F(Attack, AnArmyIsSeenComingAndHeldAndAStrongerOneSetsTheCityOnFire)
{
    ASSERT_NO_FATAL_FAILURE(isWarned());
    ASSERT_NO_FATAL_FAILURE(holds());
    ASSERT_NO_FATAL_FAILURE(falls());
    ASSERT_NO_FATAL_FAILURE(recovers());
    ASSERT_NO_FATAL_FAILURE(takesRevenge());
}

TEST_F(Attack, NearTheThroneTheFireEatsTheCityWhichIsBuiltAnewElsewhere)
{
    Server::changesPlayer(json(R"({"world": {"gridType": 0, "point": ?}})", at({590, 585})));
    // The city was moved on the server, and logging in again brings the client its new place.
    logInAgain();
    send(R"("power": 9000, "seconds": 60)");
    ASSERT_NO_FATAL_FAILURE(waitForEnemy());
    // The defence value serves as a number of seconds, since here the fire takes about one point a
    // second. With 500 points the first look comes after some 491 seconds, when the city must
    // still stand, and the second after some 512, when it must be a ruin.
    wait(Seconds(GlobalData::shared()->cityDefenceValue - 10));
    pass(1s);
    EXPECT_FALSE(findIn<CityCrashView>(scene()));
    wait(20s);
    pass(1s);
    auto* ruin = findIn<CityCrashView>(scene());
    ASSERT_TRUE(ruin);
    show("ruin");
    tap(ruin, "m_buttonRebuild");
    await([] { return map() && map()->isRunning(); });
    awaitArea();
    pass(8s);
    show("rebuilt");
    // The new city may not lie in the centre again, and it begins without a fire.
    EXPECT_FALSE(WorldController::isInCentreZone(world->selfCityPoint));
    EXPECT_LT(GlobalData::shared()->cityFireEndTime, world->getTime());
}
} // namespace
