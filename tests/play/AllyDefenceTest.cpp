/*
 * Sends enemies against an ally's city or the player's own and checks what the war list,
 * watchtower, chat, reports and map tell him. Server::happens() starts an attack, wait() moves
 * time on, and the helpers read the client's state. attackOnUs() opens the war list afresh and
 * detail() goes on from the row it finds, so both close whatever was open. The tests cover
 * reinforcing an ally, a rally on the player, a cart that is no help, a war in another kingdom,
 * and the times at which an ally may be in need.
 */
#include "kit/Ask.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/ChatController.h"
#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "model/AllianceInfo.h"
#include "model/ArmyInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/YuanJunTipView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailBattleDetailView.h"
#include "view/shapes/ListView.h"

using testing::HasSubstr;

namespace
{
/** Enemies come for the cities of the player's alliance, and the war list tells. */
class AllyDefence : public Rings
{
protected:
    void begin() override
    {
        // The letters are emptied after the common start, so reports() counts from zero.
        Rings::begin();
        Server::changesPlayer(R"({"mails": []})");
    }

    static const std::vector<EnemyInfo>& tower() { return EnemyInfoController::getInstance()->m_enemyInfos; }
    static auto reports()
    {
        return std::ranges::count(storedMails(), MailType::battleReport, &MailInfo::type);
    }
    // Soldiers who stay in the ally's city still count as marching here. The sum therefore falls
    // by the losses of a battle and reaches 0 when they are home.
    static int soldiersOnMarch()
    {
        int sum = 0;
        for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
            sum += soldiers.march;
        return sum;
    }
    // Gives the first own march, or null when there is none. The pointer leads into the world's
    // map, so the tests ask anew after time has passed instead of keeping it.
    MarchInfo* ownMarch() const
    {
        const auto own =
            std::ranges::find_if(world->marchInfo, [](const auto& entry) { return entry.second.isOwn(); });
        return own == world->marchInfo.end() ? nullptr : &own->second;
    }
    void waitUntil(double milliseconds)
    {
        // The moment is given in the world's milliseconds and turned into a span from now: at
        // 5,000 a call with 65,000 waits one minute.
        wait(std::chrono::duration<double, std::milli>(milliseconds - world->getTime()));
        pass(1s);
    }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name) { picture("ally-" + std::to_string(++m_pictures) + '-' + name); }

    /** Somebody's on the alliance, in the war list; null without one. */
    AllianceWarCell* attackOnUs()
    {
        closeAll();
        openPanel<AllianceWarView>(AllianceWarView::ofPlayers);
        pass(1s);
        // A row is known by a localized text, not by its place. It belongs to the list just opened
        // and is of use only until that is closed; the list stays open even when null is returned.
        for (AllianceWarCell* row : findDownwards<AllianceWarCell>(top()))
            if (shownTexts(row).find(localText("115221")) != std::string::npos)
                return row;
        return nullptr;
    }
    // Null when no attack is listed, so callers assert on it before they tap.
    AllianceWarDetailView* detail()
    {
        AllianceWarCell* row = attackOnUs();
        if (!row)
            return nullptr;
        touch(row->convertToWorldSpace({450, 120}));
        pass(1s);
        return top<AllianceWarDetailView>();
    }

    void touchText(Node* view, const std::string& text)
    {
        // Takes the first visible label with exactly this text. If there is none the test fails
        // but goes on, and the message tells what was there instead.
        for (CCLabelQJ* label : findAll<CCLabelQJ>(view))
            if (label->isVisibleInTree() && label->getString() == text)
            {
                touch(label);
                return pass(1s);
            }
        ADD_FAILURE() << text << " is not among " << shownTexts(view);
    }

private:
    int m_pictures = 0;
};

TEST_F(AllyDefence, AnAllysCityHoldsWithThePlayersSoldiersAndFallsWithoutThem)
{
    const int wars = AllianceInfo::own().militaryNum;
    Server::happens("attackOnAlly", "{}");
    pass(1s);
    EXPECT_EQ(AllianceInfo::own().militaryNum, wars + 1);
    EXPECT_THAT(ChatController::getInstance()->m_allianceList.back().msg, HasSubstr("318 soldiers"));
    EXPECT_TRUE(tower().empty()) << "it isn't the player's city";
    ASSERT_TRUE(attackOnUs());
    show("war");

    auto* fight = detail();
    ASSERT_TRUE(fight);
    show("detail");
    tap(fight, "m_supportBtn");
    // Nobody has come to help yet: 0 of the 23,350 soldiers the city takes in. After the march the
    // first number has to be what was sent.
    EXPECT_THAT(shownTexts(top<YuanJunTipView>()), HasSubstr("|0/23,350|"));
    tap(top(), "m_sendBtn");
    tap(top<BattleView>(), "m_marchBtn");
    ASSERT_TRUE(ownMarch());
    EXPECT_EQ(ownMarch()->marchType, MarchMethodType::reinforce);
    // Read before the battle, as the measure for the losses further down.
    const int sent = soldiersOnMarch();
    fight = detail();
    ASSERT_TRUE(fight);
    EXPECT_TRUE(shows(fight, "m_goHomeBtn"));
    EXPECT_THAT(shownTexts(fight), HasSubstr(CC_CMDITOA(sent) + "/23,350"));
    show("reinforced");
    closeAll();
    waitUntil(ownMarch()->endTime);
    // Having arrived, the march isn't removed but stays in the map in another state, so ownMarch()
    // still finds it.
    EXPECT_EQ(ownMarch()->stateType, MarchState::staying);

    // The line breaks during the battle.
    const int wounded = ArmyController::getInstance()->getTotalDead();
    const int dead = player().armyDead;
    const int kills = player().armyKill;
    Server::dropsLine();
    wait(10min);
    await([] { return !NetController::shared()->isConnected(); });
    // The letters began empty, so the first report must be the one of this battle, brought after
    // the line is back.
    await([] { return reports() > 0; });
    pass(8s);
    show("battle");
    // Whoever is missing from the march must be either dead or wounded. If 500 were sent and 420
    // remain, 20 more dead and 60 more wounded make up the 80.
    EXPECT_EQ(sent - soldiersOnMarch(),
              player().armyDead - dead + ArmyController::getInstance()->getTotalDead() - wounded);
    // Without losses the sum above would hold as 0 = 0, so there must have been some.
    EXPECT_LT(soldiersOnMarch(), sent);
    EXPECT_GT(player().armyKill, kills);
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    show("report");
    EXPECT_THAT(shownTexts(top()),
                HasSubstr("Victory|(WLF)Grumble and allies attacked (OAK)Mirela and allies"));
    openPanel<MailBattleDetailView>(storedMailOfType(MailType::battleReport));
    findIn<ListView>(top())->setContentOffset({0, 0});
    pass(100ms);
    show("armies");
    // shownTexts() puts bars between the texts; with one on both sides the name has to be a text
    // of its own, not part of a longer one.
    EXPECT_THAT(shownTexts(top()), HasSubstr("|" + player().name + "|"));
    closeAll();

    // They go home, and the next time she is alone.
    touchText(UIComponent::getInstance(), localText("108725"));
    sayYes();
    // The end time is asked for again, because it is now that of the way home.
    waitUntil(ownMarch()->endTime);
    EXPECT_EQ(soldiersOnMarch(), 0);
    const auto read = reports();
    Server::happens("attackOnAlly", R"({"seconds": 60})");
    wait(1min);
    pass(3s);
    // With no soldiers of his in the battle, the player gets no report of it.
    EXPECT_EQ(reports(), read);
    EXPECT_FALSE(attackOnUs());
    // attackOnUs() found nothing but has left the war list open, and the past battles are reached
    // from there.
    tap(top(), "m_btnResult");
    show("battles");
    closeAll();
    lookAt(allyCity);
    pass(3s);
    show("fallen");
    // A city burns as long as its fireTime lies ahead of the world's time.
    EXPECT_GT(world->playerTileInfo["Mirela"].fireTime, world->getTime());
}

TEST_F(AllyDefence, ARallyOnThePlayerIsSeenGatheringAndComing)
{
    Server::happens("attack", R"({"type": 4, "seconds": 300, "power": 9000})");
    pass(1s);
    ASSERT_EQ(tower().size(), 1u);
    EXPECT_TRUE(attackOnUs());
    shieldCity();
    EXPECT_TRUE(tower().empty());
    EXPECT_FALSE(attackOnUs()) << "nobody gathers against a shield";

    // Takes the shield away again, so that a second rally can gather.
    Server::changesPlayer(R"({"effectState": {"500000": "0"}})");
    Server::happens("attack", R"({"type": 4, "seconds": 300, "power": 9000})");
    pass(1s);
    ASSERT_EQ(tower().size(), 1u);
    const std::string uuid = tower().front().uuid;
    // While the rally gathers, the tower knows it but no march is on the map. The id is kept
    // because the march that sets out later bears the same one.
    EXPECT_FALSE(world->findMarch(uuid));
    show("rally-gathers");
    closeAll();
    openPanel<WatchtowerView>(417000005);
    show("rally-tower");
    wait(5min);
    pass(1s);
    ASSERT_TRUE(world->findMarch(uuid));
    // The 300 seconds of gathering are over and a way of the same length begins. After the one
    // second that has passed about 299,000 ms are left.
    EXPECT_NEAR(world->findMarch(uuid)->endTime - world->getTime(), 299'000, 3000);
    show("rally-tower-way");
    EXPECT_TRUE(attackOnUs());
    show("rally-way");
    closeAll();
    wait(5min);
    pass(3s);
    EXPECT_TRUE(tower().empty());
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    show("rally-report");
    EXPECT_THAT(shownTexts(top()), HasSubstr("Defeat|"));
    EXPECT_THAT(shownTexts(top()), HasSubstr("and allies attacked My city"));
}

// The cart gives the player a march of his own to that city, yet the button for sending soldiers
// must still be there: an own march alone may not count as support.
TEST_F(AllyDefence, ACartOnItsWayToTheAllyIsNoHelp)
{
    askServer("world.march", json(R"({"type": 3, "point": ?, "res": [{"t": 0, "v": 100}]})", at(allyCity)));
    pass(1s);
    ASSERT_TRUE(ownMarch());
    Server::happens("attackOnAlly", "{}");
    pass(1s);
    auto* fight = detail();
    ASSERT_TRUE(fight);
    EXPECT_TRUE(shows(fight, "m_supportBtn"));
}

TEST_F(AllyDefence, NoCityFallsWhileThePlayerIsAtWarElsewhere)
{
    Server::happens("attackOnAlly", R"({"seconds": 60})");
    Server::changesPlayer(R"({"user": {"crossFightSrcServerId": 1, "serverId": 2}})");
    // Two looks, 30 seconds apart, cover the 60 seconds of the attack: neither on the way nor at
    // its end may a march aim at the ally's city.
    for (int half = 0; half < 2; ++half)
    {
        wait(30s);
        pass(1s);
        EXPECT_TRUE(std::ranges::none_of(
            world->marchInfo, [&](const auto& entry)
            { return entry.second.getTargetIndex() == static_cast<int>(at(allyCity)); }));
    }
    Server::changesPlayer(R"({"user": {"crossFightSrcServerId": -1, "serverId": 1}})");
    lookAt(allyCity);
    EXPECT_LT(world->playerTileInfo["Mirela"].fireTime, world->getTime());
}

TEST_F(AllyDefence, AnAllyIsInNeedBetweenTheThreatsToThePlayer)
{
    // Minutes: at 11 scouts set out for the player, and their army has come by 19. Another threat may begin
    // at 49.
    for (const auto& [time, isExpected] : {std::pair(11min, false), {12min, false}, {4min, true}})
    {
        // The waits add up to 11, 23 and 27 minutes from the start, and the ally's need is
        // expected at the last of them.
        wait(time);
        Server::happens();
        pass(1s);
        EXPECT_EQ(attackOnUs() != nullptr, isExpected);
        closeAll();
    }
}

TEST_F(AllyDefence, NoThreatBeginsBesideAnAllysNeedWhenTheShieldEnds)
{
    wait(11min);
    shieldCity();
    for (const bool isAway : {true, false})
    {
        Server::changesPlayer(isAway ? R"({"user": {"crossFightSrcServerId": 1}})"
                                     : R"({"user": {"crossFightSrcServerId": -1}})");
        Server::happens();
        pass(1s);
        ASSERT_EQ(attackOnUs() != nullptr, !isAway) << "nobody asks who fights in another kingdom";
    }
    closeAll();
    Server::changesPlayer(R"({"effectState": {"500000": "0"}})");
    // The ally's war is still going on when the shield ends, so the first call brings the player
    // no threat. Ten minutes later the next call does.
    for (const size_t threats : {0, 1})
    {
        Server::happens();
        pass(1s);
        EXPECT_EQ(tower().size(), threats);
        wait(10min);
    }
}
} // namespace
