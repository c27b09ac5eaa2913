/*
 * Tests the list in which members ask for help, and the counters that go with it. Requests come
 * from two sides, the ordinary ones with al.showhelp and its pushes, those for stamina with a push
 * that brings their whole list; the view shows both together but they are counted apart. Answers
 * and pushes are played by the test, so that the state can be checked before the server has
 * confirmed anything. Taps take effect in the list at once.
 */
#include "view/popup/alliance/AllianceHelpView.h"

#include "Ally.h"
#include "controller/WorldController.h"
#include "engine/draw/NineSprite.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/QueueInfo.h"
#include "view/shapes/WaitSign.h"

namespace
{
/** The list of requests, with a server that the test plays. Other members' can be answered, own ones not. */
class AllianceHelpList : public Ally
{
protected:
    // For "A" the helpId is "hA" and the sender "uA". In the ordinary list stats 1 means that the
    // player can still help and 0 that he can't; further fields go in through more.
    static std::string requestOf(const std::string& name, int stats, const std::string& more = "")
    {
        return json(
            R"({"helpId": ?, "name": ?, "stats": ?, "nowcount": 1, "maxcount": 4, "senderId": ?, ...})",
            "h" + name, name, stats, "u" + name, more);
    }
    // The panel has to be open first, because it is what asks for the list that is answered here.
    void openWith(const std::string& requests)
    {
        view = openPanel<AllianceHelpView>();
        reply("al.showhelp", json(R"({"helps": [...]})", requests));
    }
    /** From the top down; in brackets who can't be helped. */
    std::string names()
    {
        std::string names;
        for (auto* cell : findDownwards<AllianceHelpViewCell>(view))
        {
            const std::string name = cell->getAllianceHelp().name;
            names += node(cell, "m_helpBtn")->isVisible() ? name : "(" + name + ")";
        }
        return names;
    }
    bool canHelpAll() { return isEnabled(view, "m_helpAll"); }

    AllianceHelpView* view = nullptr;
};
} // namespace

TEST_F(AllianceHelpList, WhatIsRefusedOrLostCanBeRepeated)
{
    madeUp({"E1"});
    QueueInfo& queue = data().queueMap[1];
    queue.uuid = "q1";
    queue.canHelp = true;
    own().helpcount = 4;
    // Both commands change the client's state before any answer: the queue can't ask again and
    // nobody is left to help. That is why a refusal or a missing answer has to put both back.
    const auto ask = [&]
    {
        manager()->callHelp(1);
        manager()->sendHelpAllToServer();
        frame();
        EXPECT_FALSE(queue.canHelp);
        EXPECT_EQ(own().helpcount, 0);
    };
    ask();
    for (const char* key : {"al.callhelp", "al.helpall"})
        server.replies(key, R"({"errorCode": "E1"})");
    EXPECT_TRUE(queue.canHelp);
    EXPECT_EQ(own().helpcount, 4);
    ask();
    giveUp();
    EXPECT_TRUE(queue.canHelp);
    EXPECT_EQ(own().helpcount, 4);
}

TEST_F(AllianceHelpList, RequestsComeGoAndAreAnswered)
{
    openWith(requestOf("A", 0) + "," + requestOf("B", 1) + "," + requestOf("C", 0) + "," + requestOf("D", 1));
    // Requests that can't be helped go in front, each before the last, so A and C appear as C, A.
    // The others keep their order behind them, and these two are what helpcount counts.
    EXPECT_EQ(names(), "(C)(A)BD");
    EXPECT_EQ(own().helpcount, 2);
    EXPECT_EQ(server.sent("al.stamina.showhelp").size(), 1u);

    push("push.al.help.new",
         R"({"helpId": "hE", "name": "E", "senderId": "uE", "mainLv": 9, "maxcount": 4})");
    // His own request, from "me", is put in front and isn't counted, so helpcount grows by E
    // alone.
    push("push.al.help.new",
         R"({"helpId": "hM", "name": "M", "senderId": "me", "mainLv": 9, "maxcount": 4})");
    EXPECT_EQ(names(), "(M)(C)(A)BDE");
    EXPECT_EQ(own().helpcount, 3);

    push("push.al.help.update", R"({"helpId": "hB", "nowCount": 3, "maxCount": 4, "senderId": "uB"})");
    // With 4 of 4 a member's request has what it needs and leaves the list. His own stays, even
    // when it is full.
    push("push.al.help.update", R"({"helpId": "hD", "nowCount": 4, "maxCount": 4, "senderId": "uD"})");
    push("push.al.help.update", R"({"helpId": "hM", "nowCount": 4, "maxCount": 4, "senderId": "me"})");
    EXPECT_EQ(names(), "(M)(C)(A)BE");
    // Behind M, C and A, the fourth row is B.
    auto* cell = findDownwards<AllianceHelpViewCell>(view).at(3);
    EXPECT_EQ(text(cell, "m_progressTxt"), localText("115078") + " 3/4");

    touch(node(cell, "m_helpBtn"));
    EXPECT_EQ(server.sent("al.renderhelp").at(0)["helpId"], "hB");
    EXPECT_EQ(names(), "(M)(C)(A)E");
    // D has gone by the push and B by the tap, which leaves E.
    EXPECT_EQ(own().helpcount, 1);

    // Empties the hints so far, so that the next check sees just what the tap brings.
    takeHints();
    touch(node(view, "m_helpAll"));
    EXPECT_EQ(server.sent("al.helpall").size(), 1u);
    EXPECT_EQ(names(), "(M)(C)(A)");
    EXPECT_EQ(own().helpcount, 0);
    EXPECT_EQ(takeHints(), "") << "nobody has been helped yet";
    reply("al.helpall", "{}");
    EXPECT_EQ(takeHints(), localText("115215"));
}

TEST_F(AllianceHelpList, EachOfAQuickSeriesOfTapsHelpsAMember)
{
    openWith(requestOf("A", 1) + "," + requestOf("B", 1) + "," + requestOf("C", 1) + "," + requestOf("D", 1) +
             "," + requestOf("E", 1) + "," + requestOf("F", 1));
    // Measured once and used for five taps: every tap removes the first row, and the next one must
    // have moved under the finger 200 ms later. Six requests less five leave F.
    const Point spot = middleOf(node(findDownwards<AllianceHelpViewCell>(view).at(0), "m_helpBtn"));
    for (int i = 0; i < 5; ++i)
    {
        touch(spot);
        pass(200ms);
    }
    EXPECT_EQ(names(), "F");
    EXPECT_EQ(server.sent("al.renderhelp").size(), 5u);
}

TEST_F(AllianceHelpList, StaminaIsAskedForInTheSameList)
{
    openWith(requestOf("A", 1));
    const auto tellStamina = [this](const std::string& entries)
    { push("push.al.stamina.help", json(R"({"helps": [...]})", entries)); };
    const std::string open = R"("uuid": "s1", "record": ["u7"])";
    // For stamina the record decides, not stats: S can be helped with stats 0, while T is left out
    // because the player's own "me" is in its record.
    tellStamina(requestOf("S", 0, open) + "," + requestOf("T", 0, R"("record": ["u7", "me"])"));
    EXPECT_EQ(names(), "AS");
    EXPECT_EQ(own().helpcount, 1); // the embassy's "help all" is for these
    EXPECT_EQ(manager()->staminaRequests, 1);
    touch(node(findDownwards<AllianceHelpViewCell>(view).at(1), "m_helpBtn"));
    // A request for stamina is answered with a command of its own and by its uuid, not its helpId.
    EXPECT_EQ(server.sent("alliance.stamina.help").at(0)["uuid"], "s1");
    EXPECT_EQ(own().helpcount, 1);
    EXPECT_EQ(manager()->staminaRequests, 0);

    // Each push replaces the requests for stamina as a whole and leaves the ordinary ones, here A,
    // where they are.
    tellStamina(requestOf("V", 0));
    EXPECT_EQ(names(), "AV");
    WorldController::getInstance()->refreshAllianceZoneFightingCount(0);
    // An answer about the zones changes their number and must leave the requests alone.
    reply("alliance.tile.attack", R"({"num": 3})");
    EXPECT_EQ(own().holdingZoneNum, 3);
    EXPECT_EQ(names(), "AV");
    push("push.al.stamina.help", "{}"); // nobody asks any more
    EXPECT_EQ(names(), "A");
}

TEST_F(AllianceHelpList, ARequestTellsWhatItIsFor)
{
    // The bar is 262 wide when full: 1 of 4 gives 65.5, 9 of 4 stops at 262, and without a
    // maxcount it is 0 instead of a division by nothing. An unknown qType is told by its number.
    const struct
    {
        const char* request;
        std::string told;
        float bar;
    } cases[] = {
        {R"({"nowcount": 1, "maxcount": 4, "qType": 0, "level": 7, "itemId": "400000"})",
         "Needs help to build Castle level 7", 65.5f},
        {R"({"nowcount": 1, "maxcount": 4, "qType": 6, "itemId": "200201"})",
         "Needs help with Speed-up: 5 min", 65.5f},
        {R"({"nowcount": 9, "maxcount": 4, "qType": 3})", "Needs help to heal the wounded", 262},
        {R"({"nowcount": 1, "qType": 7, "pic": "0"})", "type7", 0},
    };
    std::string all;
    for (const auto& each : cases)
        all = each.request + (all.empty() ? "" : "," + all); // those that can't be answered go in front
    openWith(all);
    const auto cells = findDownwards<AllianceHelpViewCell>(view);
    ASSERT_EQ(cells.size(), std::size(cases));
    for (size_t i = 0; i < cells.size(); ++i)
    {
        EXPECT_EQ(text(cells[i], "m_descTxt"), cases[i].told);
        EXPECT_EQ(node(cells[i], "m_progress")->getContentSize().width, cases[i].bar) << i;
    }
    picture("AllianceHelpView-requests");
}

TEST_F(AllianceHelpList, WithoutListTheWaitEnds)
{
    // The sign for waiting is a second child beside the list itself.
    const auto isWaiting = [this] { return node(view, "m_infoList")->getChildren().size() > 1; };
    view = openPanel<AllianceHelpView>();
    EXPECT_TRUE(isWaiting());
    server.replies("al.showhelp", R"({"errorCode": "115426"})");
    pass(100ms);
    EXPECT_FALSE(isWaiting());
    readDialog();

    own().helpcount = 2;
    view = openPanel<AllianceHelpView>();
    // The list gets no answer, and the requests for stamina are asked for all the same. That
    // question needs a giving up of its own, after which the wait is over and the old count still
    // stands.
    giveUp();
    EXPECT_EQ(server.sent("al.stamina.showhelp").size(), 1u);
    giveUp();
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(own().helpcount, 2);
}

TEST_F(AllianceHelpList, WithoutAllianceThereIsAWayToOne)
{
    leave();
    view = openPanel<AllianceHelpView>();
    // A stranger has no requests to see, so the server isn't even asked.
    EXPECT_TRUE(server.sent("al.showhelp").empty());
    EXPECT_FALSE(node(view, "m_buttonNode")->isVisible());
    picture("AllianceHelpView-stranger");
    touch(node(view, "m_btnJoin"));
    EXPECT_NE(top(), view);
}
