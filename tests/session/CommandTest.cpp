/*
 * Checks the life of a command to the server: it is sent at once or queued until the log-in data
 * is there, then waits for its reply, and ends by an answer, a time-out, a lost connection or a
 * cancellation. CommandBase holds the key, parameters and callbacks, and NetController the
 * commands that wait. Each command belongs to the network once sendAndRelease is called, so
 * ItemCommand counts its living objects to show that none is leaked. CommandOutcome gathers what
 * the asker hears. The last test mixes all these events at random and expects nothing to remain.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "Net/NetController.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/BookmarkCommands.h"
#include "Net/command/CommandBase.h"
#include "Net/command/ContactCommands.h"
#include "Net/command/CountryChatCommand.h"
#include "Net/command/ExchangeEventCommands.h"
#include "Net/command/InitCommand.h"
#include "Net/command/LoginCommand.h"
#include "Net/command/MailReadCommands.h"
#include "Net/command/MailSendCommands.h"
#include "Net/command/QueueCommands.h"
#include "Net/command/TerritoryMapCommands.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/director/Scheduler.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "kit/Told.h"
#include "model/ChatInfo.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

#include <random>

using testing::HasSubstr;

namespace
{
/** As most features have them: a key, a parameter or two, and the common way to take the reply. */
class ItemCommand : public CommandBase
{
public:
    explicit ItemCommand(const std::string& key = "item.use", const std::string& itemId = "200",
                         CheckType type = CheckType::never, ValueDict* check = nullptr)
        : CommandBase(key, type, check)
    {
        ++alive;
        putParam("itemId", itemId);
    }
    ~ItemCommand() override { --alive; }

    // Raised by the constructor and lowered by the destructor. Back at zero, it proves that every
    // reference to such a command has been given up.
    static int alive;
};
int ItemCommand::alive = 0;

ValueDict* message(const std::string& key)
{
    ValueDict* made = ValueDict::create();
    made->set("cmd", key);
    return made;
}
} // namespace

class CommandTest : public Game
{
protected:
    // Every 100 seconds the map asks for its fights, in whichever test of the process that falls. Without a
    // connection the question would make one by itself.
    void SetUp() override
    {
        Game::SetUp();
        Scheduler::shared()->pauseTarget(WorldController::getInstance());
    }
    void TearDown() override
    {
        // The map's controller outlives the test, so its timers have to run again for whichever
        // test comes next in the process.
        Scheduler::shared()->resumeTarget(WorldController::getInstance());
        Game::TearDown();
    }

    // The command is not kept here: sendAndRelease gives up the reference that new made, and it
    // may already be gone when the call returns, as after a log-out.
    void ask(const std::string& key = "item.use", const std::string& itemId = "200")
    {
        listener.listenTo(new ItemCommand(key, itemId))->sendAndRelease();
    }

    NetController* const net = NetController::shared();
    // Its heard joins the outcomes with commas, such as "success, failure 4", and codes gets one
    // entry for each of them.
    CommandOutcome listener;
};

TEST_F(CommandTest, TheServersAnswerReachesWhoeverAsked)
{
    madeUp({"115825"});
    ask();
    ask("item.use", "201");
    ASSERT_EQ(server.sent("item.use").size(), 2u);
    EXPECT_EQ(server.sent("item.use")[1]["itemId"], "201");
    EXPECT_EQ(server.sent("item.use")[0]["cmdBaseTime"], std::to_string(worldTime()));
    // Two commands with the same key wait, but one reply ends just one of them. The next reply,
    // which carries an error code, goes to the other and reaches the asker as a failure.
    server.replies("item.use", R"({"left": 7})");
    EXPECT_EQ(listener.heard, "success with data");
    EXPECT_EQ(static_cast<ValueDict*>(listener.data.getObject())->getText("left"), "7");
    server.replies("item.use", R"({"errorCode": "115825"})");
    EXPECT_EQ(listener.heard, "success with data, failure 4 with data");
    EXPECT_EQ(textIn(listener.data), "115825");
    EXPECT_EQ(ItemCommand::alive, 0);
}

TEST_F(CommandTest, EachCallbackRunsOnceAndACancelledCommandStillTakesItsReply)
{
    CCSafeObject<ItemCommand> command = new ItemCommand;
    // Gives up the reference from new; the safe object keeps the command alive, as it is called
    // here without ever being sent.
    command->release();
    listener.listenTo(command);
    // The success callback is used up by the first call, so the second is silent. The failure
    // callback is a separate one and can still run once.
    command->callSuccess(NetResult::createWithSuccess());
    command->callSuccess(NetResult::createWithSuccess());
    command->callFail(NetResult::createWithFail(nullptr));
    EXPECT_EQ(listener.heard, "success, failure 4");

    listener.listenTo(command);
    // Cancelling silences the listener but does not unbind the command from its key. It still
    // claims the reply to "item.use", which would otherwise pass on to another, and leaves
    // "item.buy" alone.
    command->cancel();
    EXPECT_TRUE(command->handleRecieve(message("item.use")));
    EXPECT_FALSE(command->handleRecieve(message("item.buy")));
    EXPECT_EQ(listener.codes.size(), 2u);
}

TEST_F(CommandTest, ACommandIsDroppedWhileALikeOneWaits)
{
    struct Case
    {
        const char* what;
        CheckType type;
        RefObject* checked; // under "itemId"; null: no check dictionary
        size_t sent;
    };
    const Case cases[] = {
        {"always", CheckType::never, BoxedText::create("200"), 2},
        {"key", CheckType::sameKey, nullptr, 1},
        {"equal", CheckType::sameValues, BoxedText::create("200"), 1},
        {"other", CheckType::sameValues, BoxedText::create("201"), 2},
        {"kind", CheckType::sameValues, BoxedInt::create(200), 2},
        {"unchecked", CheckType::sameValues, nullptr, 2},
    };
    // Each case has its own key, so commands left waiting by one case cannot count in the next.
    for (const Case& each : cases)
    {
        ask(each.what);
        ValueDict* check = each.checked ? ValueDict::create() : nullptr;
        if (check)
        {
            // This differs from the time that the waiting command was sent with. The case "equal"
            // is dropped nevertheless, so the comparison has to leave this entry out.
            check->set("cmdBaseTime", "1");
            check->set("itemId", each.checked);
        }
        (new ItemCommand(each.what, "200", each.type, check))->sendAndRelease();
        // One means that the second command was dropped, two that both went out. A boxed number
        // 200 does not equal the text "200", and without a dictionary sameValues has nothing to
        // compare and lets the command go.
        EXPECT_EQ(server.sent(each.what).size(), each.sent) << each.what;
    }
    // All these commands still wait for replies, so isProcessing speaks of the queue before
    // sending and not of unanswered commands.
    EXPECT_FALSE(net->isProcessing());
}

TEST_F(CommandTest, OneTapIsOneOrderAlsoWithoutALine)
{
    // Without a name, once compares all the parameters; with one, that parameter alone. The frame
    // at the end is needed because a refused order is told to its asker later and not within the
    // call.
    const auto order = [this](const std::string& itemId, bool isUrgent, const std::string& by = "")
    {
        auto* command = new ItemCommand("item.use", itemId);
        command->putParam("isUrgent", isUrgent);
        by.empty() ? command->once() : command->once(by);
        listener.listenTo(command)->sendAndRelease();
        frame();
    };
    for (const bool hasLine : {true, false})
    {
        SCOPED_TRACE(hasLine);
        // In the second round the orders stay in the queue, so the search for a like one has to
        // look there as well as among those already sent.
        GlobalData::shared()->initFinished = hasLine;
        const size_t before = server.sent("item.use").size();
        listener.heard.clear();
        order("200", true);
        order("200", false); // another order
        order("201", true);  // another one
        EXPECT_EQ(listener.heard, "");
        order("200", true);
        // Item 201 is waiting with isUrgent true, so by all parameters this would be a new order.
        // Compared by itemId alone it is the same one and is refused.
        order("201", false, "itemId");
        EXPECT_EQ(listener.heard, "failure 4, failure 4") << "they end as refused ones do";
        GlobalData::shared()->initFinished = true;
        post("LoginInit");
        // Long enough for the queue of the second round, which lets its three orders out one after
        // another.
        pass(3s);
        EXPECT_EQ(server.sent("item.use").size(), before + 3);
        // Answers the three orders, so that none of them is still waiting and refuses its like in
        // the next round or in the order after the loop.
        for (int i = 0; i < 3; ++i)
            server.replies("item.use", "{}");
    }
    order("200", true);
    // Three orders from each of the two rounds and this one make seven.
    EXPECT_EQ(server.sent("item.use").size(), 7u) << "the first has been answered";
}

TEST_F(CommandTest, CommandsWaitForTheLogInDataAndThenGoOutOneByOne)
{
    GlobalData::shared()->initFinished = false;
    ask("first");
    ask("second");
    EXPECT_TRUE(net->isProcessing());
    EXPECT_TRUE(server.sent("first").empty());
    GlobalData::shared()->initFinished = true;
    post("LoginInit");
    // By 600 ms the first has gone and the second has not; by 1.1 seconds the second has gone too.
    // The queue is let out in steps and not all at once.
    pass(600ms);
    EXPECT_EQ(server.sent("first").size(), 1u);
    EXPECT_TRUE(server.sent("second").empty());
    pass(500ms);
    EXPECT_EQ(server.sent("second").size(), 1u);
    EXPECT_FALSE(net->isProcessing());
}

TEST_F(CommandTest, WithoutAReplyACommandFailsAfterAMinute)
{
    ask();
    // After 59 seconds nothing has been heard, and after 66 the failure has. The margin leaves
    // room for the check, which does not run at each moment.
    pass(59s);
    EXPECT_TRUE(listener.heard.empty());
    pass(7s);
    EXPECT_EQ(listener.heard, "failure 24");
    EXPECT_EQ(server.sent("login.init").size(), 1u) << "only these tell what has become of it";
    server.replies("item.use", "{}"); // too late for anybody
    // The command has already ended, so the late reply must not produce a second outcome for it.
    EXPECT_EQ(listener.codes.size(), 1u);
}

TEST_F(CommandTest, WhoLeavesHearsNothingMore)
{
    ask();
    net->cancelForTarget(&listener);
    // The cancelled command stays until its reply has come, and is then freed without a word to
    // the listener.
    server.replies("item.use", "{}");
    EXPECT_EQ(ItemCommand::alive, 0);
    EXPECT_TRUE(listener.heard.empty());
}

TEST_F(CommandTest, AfterALogOutOnlyTheLogInGoesOut)
{
    net->setIsLogout(true);
    ask();
    // It is neither sent nor queued, but freed on the spot.
    EXPECT_EQ(ItemCommand::alive, 0);
    EXPECT_FALSE(net->isProcessing());
    const size_t logIns = server.sent("login").size();
    (new LoginCommand(5, false))->sendAndRelease();
    EXPECT_EQ(server.sent("login").size(), logIns + 1);
    // The answer to the log-in lifts the ban. The one "item.use" that the server sees is the order
    // after it; the one refused before is not sent later.
    server.replies("login", "{}");
    ask();
    EXPECT_EQ(server.sent("item.use").size(), 1u);
}

TEST_F(CommandTest, ALostConnectionFailsWhatWaitsAndIsMadeAgain)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    ask();
    ask("item.buy");
    Server::dropsLine();
    // The loss is reported from another thread, so the test has to wait for it. Both commands fail
    // at that moment, long before their minute is over.
    await([this] { return listener.codes.size() == 2; });
    EXPECT_EQ(listener.heard, "failure 24, failure 24");
    EXPECT_FALSE(net->isConnected());
    // Counted while the line is down, so the log-in that follows shows that the new connection was
    // made by the game itself.
    const size_t logIns = server.sent("login").size();
    pass(6s);
    EXPECT_TRUE(net->isConnected());
    EXPECT_EQ(server.sent("login").size(), logIns + 1);
}

TEST_F(CommandTest, AQuestionForTheLogInDataWithoutALineDoesNotHoldUpTheNext)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    ask();
    Server::dropsLine();
    await([this] { return listener.codes.size() == 1; });
    (new InitCommand)->sendAndRelease(); // as a repeated one does when the line breaks
    await([this] { return net->isConnected(); });
    pass(1s);
    server.replies("login", "{}");
    pass(6s);
    // The question asked while there was no line never reached the server, and it must not keep
    // the one after the new log-in from going out.
    EXPECT_EQ(server.sent("login.init").size(), 1u);
}

TEST_F(CommandTest, ThePlayerHearsOnceOfHisOwnOrdersThatWereLost)
{
    const std::string said = localText("orderNoAnswer");
    // Sends the commands, drops the line, waits until each has failed, and takes the hints shown
    // up to then. It then lets the connection come back and answers the log-in, so the next call
    // starts from a working line.
    const auto sayWhenLost = [this](const std::vector<std::string>& commands)
    {
        // The wait below compares the number of outcomes with the number of commands, so those of
        // the round before have to go.
        listener.codes.clear();
        for (const std::string& command : commands)
            ask(command);
        Server::dropsLine();
        await([&] { return listener.codes.size() == commands.size(); });
        const std::string hints = takeHints();
        pass(6s);
        EXPECT_TRUE(net->isConnected());
        server.replies("login", "{}");
        return hints;
    };
    int& scene = SceneController::getInstance()->currentSceneId;
    scene = SceneController::sceneCity;
    EXPECT_EQ(sayWhenLost({"al.shop.show", "mail.read"}), "") << "a list that a view loads by itself";
    // Two orders are lost along with the list, yet the text is expected once: the player is not
    // told for each command.
    EXPECT_EQ(sayWhenLost({"al.shop.show", "al.shop.buy.usr", "queue.ccd"}), said);

    const auto sayAfterSilence = [this]
    {
        ask("queue.ccd");
        // Beyond the minute after which an unanswered command fails; the hint is gathered in the
        // second that follows.
        wait(70s);
        return takeHintsMeanwhile([this] { pass(1s); });
    };
    EXPECT_EQ(sayAfterSilence(), said);
    GlobalData::shared()->initFinished = false; // orders wait for the log-in
    ask("queue.ccd");
    // The order was still in the queue, so it is dropped there and gets a different text from one
    // that was sent and not answered.
    net->clearRequestQueue();
    EXPECT_EQ(takeHintsMeanwhile([this] { pass(1s); }), localText("E100048")) << "it was never sent";
    GlobalData::shared()->initFinished = true;
    setProperty("shell.offline", "true");
    net->checkNetWork("");
    EXPECT_EQ(sayAfterSilence(), "") << "a dialog tells it already";
    EXPECT_FALSE(takeDialog().empty());
    setProperty("shell.offline", "false");
    scene = SceneController::sceneLoading;
    EXPECT_EQ(sayAfterSilence(), "") << "he has left the game";
}

TEST_F(CommandTest, ThePlayerHearsOfWhatHeHasOrderedInAnyFeature)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    const std::string lost = localText("orderNoAnswer");
    // Both helpers make the same kind of command for the player and for the game itself, so the
    // sender is all that decides whether a hint is due.
    const auto line = [](int post)
    { return new CountryChatCommand(CountryChatCommand::toAlliance, "Hail!", post, "", "", nullptr); };
    const auto letter = [](bool isPlayers)
    { return new MailSendCommand("Mirela", "", "Hail!", "", "", false, 0, "", isPlayers, "", ""); };
    constexpr int gamesOwnLine = 2;
    const struct
    {
        const char* what;
        CommandBase* command;
        // Empty where the player should hear nothing, because he has not ordered it or can do
        // without the answer.
        std::string said;
    } cases[] = {
        {"a building's work is given up", new QueueCancelCommand("1"), lost},
        {"soldiers are dismissed", new fireandcomman("107000", 5, fireandcomman::soldiers), lost},
        {"soldiers step out one by one", new TrainOneSoldierCommand("107000", "1", 423000, 0), ""},
        {"an event's offers are drawn anew", new Act6RefreshCommand("1", 0), lost},
        {"a letter", letter(true), lost},
        {"the game's letter with a gift", letter(false), ""},
        {"a letter is opened", new MailReadCommand("1", "0"), ""},
        {"a message", line(ChatInfo::ownWords), lost},
        {"the game tells the alliance of something", line(gamesOwnLine), ""},
        {"the game shows it what he has forged", line(ChatInfo::equipmentShare), ""},
        {"a friend is forgotten", new ContactDeleteCmd("2", false), lost},
        {"a bookmark goes", new WorldDelFavoriteCommand(5, 1), lost},
        {"a fortress is founded", new WorldAllianceAreaCreateCommand(5, "1"), lost},
    };
    for (const auto& order : cases)
    {
        SCOPED_TRACE(order.what);
        // The commands were all made with the table. Each is given away here, so it must not be
        // touched after this line, nor sent twice.
        order.command->sendAndRelease();
        wait(70s);
        EXPECT_EQ(takeHintsMeanwhile([this] { pass(1s); }), order.said);
    }
}

TEST_F(CommandTest, ALossThatIsToldLateHidesNeitherTimeOutsNorTheNextLoss)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    // No command waits yet, so this message fails none. If it left a mark behind, the time-out or
    // the real loss below might be taken as already dealt with.
    post("NConnectionLost"); // of the connection before this one
    ask();
    giveUp();
    EXPECT_EQ(listener.heard, "failure 24");
    ask();
    Server::dropsLine();
    await([this] { return listener.codes.size() == 2; }); // the shell tells it from another thread
    EXPECT_FALSE(net->isConnected());
    pass(6s);
    EXPECT_TRUE(net->isConnected());
}

TEST_F(CommandTest, NothingIsLeftOfThousandsOfLossesRepliesAndTimeOuts)
{
    // A fixed start gives the same sequence in each run, so a failure can be repeated.
    std::mt19937 random(7); // the same each time
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    const std::string keys[] = {"item.use", "item.buy", "mail.read", "login.init"};
    // Made at its full size and never enlarged: commands and cancelForTarget keep the addresses of
    // the elements, which would change if the vector grew.
    std::vector<CommandOutcome> askers(2000);
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    for (CommandOutcome& asker : askers)
    {
        const std::string& key = keys[pick(std::size(keys))];
        auto* command = new ItemCommand(key, std::to_string(pick(3)), static_cast<CheckType>(pick(3)));
        asker.listenTo(command)->sendAndRelease();
        // Eight of twelve numbers disturb the connection in some way; the other four bring a
        // reply, for a key on which perhaps nothing waits.
        switch (pick(12))
        {
        case 0:
            JavaBridge::run({"org/tqz/QJ/Net", "disconnect", "()V"});
            break;
        case 1:
            net->connect();
            break;
        case 2:
            // Moves the clock past the minute and calls the check directly, so time-outs happen
            // without 70 seconds of frames and of other timers.
            Clock::pass(70);
            net->checkSendTimeout(0);
            break;
        case 3:
            // Flips the state and posts the message either way, so it also arrives when the log-in
            // data is not there.
            GlobalData::shared()->initFinished = !GlobalData::shared()->initFinished;
            post("LoginInit");
            break;
        case 4:
            net->setIsLogout(pick(2));
            break;
        case 5:
            net->clearRequestQueue();
            break;
        case 6:
            net->cancelForTarget(&asker);
            break;
        case 7:
            pass(600ms);
            break;
        default:
            net->handleRecieve(message(keys[pick(std::size(keys))]));
            frame();
        }
    }
    // The loop may have stopped in any state. With log-in, line and permission restored, what is
    // still queued can go out and end.
    GlobalData::shared()->initFinished = true;
    net->setIsLogout(false);
    net->connect();
    post("LoginInit");
    // What is asked again and again would never end by itself.
    Server::tell(R"({"do": "reply", "cmd": "login.init", "params": {}})");
    // A second for each command still alive is more than the queue needs for its steps, and 130
    // more cover the minute's time-out twice.
    pass(std::chrono::seconds(ItemCommand::alive + 130));

    EXPECT_EQ(ItemCommand::alive, 0);
    EXPECT_FALSE(net->isProcessing());
    // At most one, not exactly one: commands that were cancelled or freed after a log-out tell
    // their asker nothing.
    for (const CommandOutcome& asker : askers)
        EXPECT_LE(asker.codes.size(), 1u);
    // A timer that stayed scheduled with an empty queue and a standing connection would go on
    // running for no command at all.
    for (const TimerHandler timer :
         {TimerHandler(&NetController::onSendPendRequest), TimerHandler(&NetController::checkReConnection),
          TimerHandler(&NetController::checkSFSConnectTimeout)})
        EXPECT_FALSE(Scheduler::shared()->isScheduled(timer, net));
}
