/*
 * Plays the start of the game from the loading scene to the city against a test server, and
 * disturbs it on the way. The base fixture sets the server's behaviour before the game begins;
 * derived ones choose a slow, closed, full or otherwise troubled server, or an answer that offers
 * a new version. The tests then let time pass, wait for a condition, press dialogs, and count the
 * log-ins the server has received. That count is the main measure: too few means that the start
 * got stuck, too many that the game logged in twice.
 */
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/InitCommand.h"
#include "Net/command/LogoutCommand.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/draw/PictureLoad.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Protocols.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "scene/LastScreen.h"
#include "scene/LoadingScene.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <functional>
#include <semaphore>

/** The game as a player starts it: the loading scene does everything by itself. */
class Start : public Game
{
protected:
    bool beginsWithLogIn() const override { return true; }
    void begin() override
    {
        // Has to come before Game::begin(), or the first contact would meet the server in another
        // mode. firstMode() is virtual and asked here rather than in a constructor, so the derived
        // fixtures' answers count.
        Server::behaves(firstMode());
        Game::begin();
    }
    /** How the server is when the game starts. */
    virtual const char* firstMode() const { return ""; }

    static void setChannel(const char* name) { setProperty("shell.publishChannel", name); }

    // Looks at the direct children of the scene level only; a loading scene added elsewhere is not
    // found.
    bool isLoading() const
    {
        const auto& layers =
            SceneController::getInstance()->getLevelNode(SceneController::levelScene)->getChildren();
        return std::ranges::any_of(layers, [](Node* layer) { return dynamic_cast<LoadingScene*>(layer); });
    }
    /** Whether any text that is shown has this in it. */
    bool says(const std::string& text) const { return says(scene(), text); }
    static bool says(Node* node, const std::string& text)
    {
        // An invisible node hides its children too, so the search stops here for the whole branch.
        if (!node->isVisible())
            return false;
        const auto* label = dynamic_cast<LabelProtocol*>(node);
        // The text must lie within a single label. Words spread over two labels are not found.
        return (label && std::string(label->getString()).find(text) != std::string::npos) ||
               std::ranges::any_of(node->getChildren(), [&](Node* child) { return says(child, text); });
    }
    // Null when nothing is open, and also when the topmost popup is of another kind.
    static YesNoDialog* dialog() { return dynamic_cast<YesNoDialog*>(top()); }
    // Waits until the log-in has reached the server, not until it is answered. It returns at once
    // if there was one before, so tests that expect a further log-in compare counts instead.
    void awaitLogIn()
    {
        await([this] { return !server.sent("login").empty(); });
    }
};

TEST_F(Start, LeadsANewPlayerIntoTheGame)
{
    awaitLogIn();
    EXPECT_EQ(server.sent("login")[0]["gameUid"], "1000001");
    pass(400ms);
    EXPECT_TRUE(says("82.5%"));
    picture("Start");
    pass(5s);
    await([this] { return !isLoading(); });
    EXPECT_EQ(server.sent("login.init").size(), 1u);
    EXPECT_TRUE(GlobalData::shared()->initFinished);
    EXPECT_FALSE(dialog());

    // Neither the player's uid nor the device's may appear in a log line, after a complete start.
    for (const std::string& secret : {std::string("1000001"), CCDevice::getDeviceUid()})
    {
        for (const std::string& line : logged())
            EXPECT_EQ(line.find(secret), std::string::npos) << line;
    }
}

TEST_F(Start, TellsDevelopersWhichBuildItIs)
{
    // A reference into the shared configuration. It is true only while the second loading scene is
    // made, and is set back before the check so that later tests don't see it.
    bool& isTold = LocalController::shared()->getDebugConfig()->show_other_version;
    isTold = true;
    scene()->addChild(LoadingScene::create());
    isTold = false;
    EXPECT_TRUE(says("SVN Revision: 6668\n"));
    picture("Start-developers");
}

/** The parameter is the server's "k3": the sheets are loaded a frame before the scene. */
class FirstCity : public Start, public testing::WithParamInterface<int>
{
protected:
    static double blackShare()
    {
        // One 32-bit number for each pixel. The multiplication is done in size_t, and rows of
        // four-byte pixels need no padding for OpenGL's default alignment.
        std::vector<uint32_t> pixels(size_t(width) * height);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        // Red, green and blue 0 with alpha 255 read as 0xff000000 on a little-endian machine. The
        // result lies between 0 and 1, so the 0.1 in the test is a tenth of the screen.
        return static_cast<double>(std::ranges::count(pixels, 0xff000000u)) /
               static_cast<double>(pixels.size());
    }
    static bool holdsLoadingSheet()
    {
        return std::ranges::any_of(TextureCache::shared()->getTextures(), [](const Texture* texture)
                                   { return texture->getFileName().find("Loading/") != std::string::npos; });
    }
};

TEST_P(FirstCity, TheLoadingScreenStaysUntilTheCityHasItsPictures)
{
    awaitLogIn();
    // A slow telephone's workers are still busy when the city is there.
    Texture::setAlwaysAwaited(false);
    // Both loads wait on this until release(2) below, which keeps two workers busy for as long as
    // the test wants. It is a local, so the test must not return before that. This is why the
    // checks in between are EXPECT and not ASSERT, which would leave at once.
    std::counting_semaphore<> done(0);
    for (int worker = 0; worker < 2; ++worker)
        PictureLoad::begin("loading.png", [&](const auto&) { done.acquire(); });
    for (Texture* texture : TextureCache::shared()->getTextures())
    {
        // Without its name a sheet can't be found in the cache, so the city has to load it and
        // really has something to wait for.
        if (texture->getFileName().find("Imperial/") != std::string::npos)
            texture->forgetName(); // the kit holds it ready
    }
    EXPECT_TRUE(holdsLoadingSheet());
    for (int i = 0; i < 3000 && isLoading(); ++i)
    {
        // Written before each frame, so that a value set in between, as by the server's data,
        // doesn't last.
        GlobalData::shared()->asyncSceneLoading = GetParam();
        frame(); // each is drawn
    }
    // The loading scene is gone and the workers are still blocked: these are the frames that would
    // be black if nothing covered the city.
    for (int i = 0; i < 60; ++i)
    {
        EXPECT_LT(blackShare(), 0.1) << i;
        frame();
    }
    EXPECT_TRUE(findIn<LastScreen>(scene()));
    done.release(2);
    // The workers are real threads and need real time, which frame() alone doesn't give them. At
    // 10 ms a round this waits a minute or more before it gives up.
    for (int i = 0; i < 6000 && findIn<LastScreen>(scene()); ++i)
    {
        std::this_thread::sleep_for(10ms);
        frame();
    }
    EXPECT_FALSE(findIn<LastScreen>(scene()));
    EXPECT_FALSE(holdsLoadingSheet());
    // One more frame, drawn without the covering screen, must show the city and not black.
    frame();
    EXPECT_LT(blackShare(), 0.1);
    Texture::setAlwaysAwaited(true);
}

INSTANTIATE_TEST_SUITE_P(Sheets, FirstCity, testing::Values(0, 1));

TEST_F(Start, WhoIsThrownOutAsHeArrivesOrWaitsCanLeave)
{
    await([this] { return !isLoading(); });
    // The same scene is played twice, once for each way out, so whatever the first round changes
    // has to be put back at its end.
    for (const bool byKey : {false, true})
    {
        SCOPED_TRACE(byKey ? "back key" : "button");
        GameController::getInstance()->showWaitInterface();
        pass(100ms);
        // Both things that can lie over the game, the waiting sign and the kept screen, are there
        // when the message comes.
        LastScreen::keep();
        server.pushes("user.same", "{}");
        YesNoDialog* goodbye = dialog();
        ASSERT_TRUE(goodbye);
        pass(1s);
        picture("ThrownOut");
        // The callbacks would end the game. Without them the dialog merely closes, which is what
        // the check below looks for.
        goodbye->setYesCallback(nullptr); // the second way is still to come
        goodbye->setCloseCallback(nullptr);
        EXPECT_TRUE(goodbye->getNoCallback()) << "the back key leaves a paused game";
        goodbye->setNoCallback(nullptr);
        if (byKey)
            KeyDispatcher::shared()->backClicked();
        else
            touch(node(goodbye, "m_btnOk"));
        EXPECT_FALSE(top());
        closeAll();
        // The message has paused the game, and the second round needs it running.
        Director::shared()->resume();
    }
}

TEST_F(Start, WhatIsAskedBeforeTheLogInDataGoesOutWithThem)
{
    awaitLogIn();
    (new PhoneDeviceCommand("held"))->sendAndRelease();
    // The command is held back, as the log-in data are not there yet. Later it must go out exactly
    // once.
    EXPECT_TRUE(server.sent("save.phone.device").empty());
    await([this] { return !isLoading(); });
    pass(1s);
    EXPECT_EQ(server.sent("save.phone.device").size(), 1u);
    EXPECT_FALSE(NetController::shared()->isProcessing());
}

TEST_F(Start, ShowsThePlayersResourcesAsTheyChange)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    EXPECT_TRUE(says("48.0K") && says("52.0K") && says("1,500"));
    // Only food and wood are pushed. The new amounts must appear and the old ones go: 61000 is
    // shown as "61.0K".
    server.pushes("push.city.refresh", R"({"food": 61000, "wood": 73000})");
    pass(3s);
    EXPECT_TRUE(says("61.0K") && says("73.0K"));
    EXPECT_FALSE(says("48.0K") || says("52.0K"));
}

TEST_F(Start, ALostConnectionIsFoundAgainAndHeldBackCommandsGoOut)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    Server::dropsLine();
    await([] { return !NetController::shared()->isConnected(); });
    (new RequestPicVerCommand)->sendAndRelease();
    // Counted after the command was given to the dead line, so only what goes out over the new one
    // adds to it. One more is right; two would mean that it was sent twice.
    const size_t before = server.sent("user.request.picVer").size();
    await([&]
          { return server.sent("login").size() == 2 && server.sent("user.request.picVer").size() > before; });
    EXPECT_EQ(server.sent("user.request.picVer").size(), before + 1);
    EXPECT_FALSE(dialog());
}

TEST_F(Start, AfterALongAbsenceThePlayerLogsInAnewOverADeadLineToo)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    const size_t logIns = server.sent("login").size();
    // The answer to the log-out is kept back, so the way to the new log-in can't depend on it.
    Server::holds("logout");
    JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", "nativeOnPause", "()V"});
    // An hour, against the 20 that visitAnotherApp() lets pass: long enough that coming back
    // starts with a log-out.
    Clock::pass(3600);
    JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", "nativeOnResume", "()V"});
    await([this] { return !server.sent("logout").empty(); });
    Server::dropsLine(); // the shell notices only now
    await([&] { return server.sent("login").size() > logIns; });
    EXPECT_TRUE(isLoading());
    await([this] { return !isLoading(); });
}

/** What he orders there is lost. */
TEST_F(Start, AfterALongAbsenceNobodyIsKeptInTheCityOfBefore)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    const size_t logIns = server.sent("login").size();
    Server::holds("logout"); // the line is dead, and nobody notices
    JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", "nativeOnPause", "()V"});
    Clock::pass(3600);
    JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", "nativeOnResume", "()V"});
    // Nothing here tells the client that the line is dead, so it has to go on by itself within
    // this time.
    pass(10s);
    EXPECT_EQ(server.sent("login").size(), logIns + 1);
    pass(10s);
    EXPECT_EQ(server.sent("login").size(), logIns + 1) << "one log-out is enough";
}

TEST_F(Start, ALogOutWithoutAnAnswerLeadsToTheNextLogInToo)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    const size_t logIns = server.sent("login").size();
    Server::holds("logout");
    (new LogoutCommand)->sendAndRelease();
    giveUp();
    await([&] { return server.sent("login").size() > logIns; });
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    // The late answer belongs to a log-out that is over. It must not throw the player back to the
    // loading screen or cause a further log-in.
    Server::releases("logout"); // by now it means nobody
    pass(2s);
    EXPECT_FALSE(isLoading());
    EXPECT_EQ(server.sent("login").size(), logIns + 1);
}

TEST_F(Start, ALogInThatBreaksOffAfterALogOutIsMadeAgain)
{
    await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
    pass(2s);
    const size_t logIns = server.sent("login").size();
    // In this mode the log-in stays unanswered, so the line can be dropped in the middle of it.
    // The server is set back to normal right after, for the next attempt.
    Server::behaves("told");
    LogoutCommand::resetClient();
    await([&] { return server.sent("login").size() > logIns; });
    Server::dropsLine();
    Server::behaves();
    for (int second = 0; second < 40 && isLoading(); ++second)
        pass(1s);
    await([this] { return !isLoading(); });
    // One log-in was broken off and one succeeded.
    EXPECT_EQ(server.sent("login").size(), logIns + 2);
}

TEST_F(Start, AnotherAccountOfThePlatformTakesOver)
{
    awaitLogIn();
    const int port = NetController::shared()->getPort();
    // The counts include the log-in of the start itself: it was the first, so the two changes make
    // 2 and 3. The port must stay the same through both.
    for (const size_t logIns : {2, 3}) // while the game starts, and from within it
    {
        post("xiaomiChangeAccount");
        EXPECT_TRUE(isLoading());
        await([this] { return !isLoading() && GlobalData::shared()->initFinished; });
        EXPECT_EQ(server.sent("login").size(), logIns);
        EXPECT_EQ(NetController::shared()->getPort(), port);
        EXPECT_FALSE(dialog());
    }
}

TEST_F(Start, ARefusedQuestionForTheLogInDataDoesNotHoldUpTheNext)
{
    // Told before the log-in, so that the very first question is refused.
    Server::tell(R"({"do": "reply", "cmd": "login.init", "params": {"errorCode": "E100000"}})");
    awaitLogIn();
    pass(11s);
    // The second question came by itself within the 11 seconds, and was refused as well. The third
    // gets the data, and the loading ends.
    EXPECT_EQ(server.sent("login.init").size(), 2u);
    Server::tell(R"({"do": "reply", "cmd": "login.init"})");
    await([this] { return !isLoading(); });
    EXPECT_EQ(server.sent("login.init").size(), 3u);
}

// The server leaves the log-in without an answer until the test gives one or changes the mode.
class SlowStart : public Start
{
    const char* firstMode() const override { return "told"; }
};

TEST_F(SlowStart, SaysNothingWhileTheServerIsWell)
{
    awaitLogIn();
    pass(3s);
    EXPECT_FALSE(dialog());
    server.replies("login", R"({"serverVersion": "1.0.0"})");
    // The test has answered the log-in itself. What the client asks next needs a server that
    // answers by itself again.
    Server::behaves();
    pass(5100ms);
    await([this] { return !isLoading(); });
    EXPECT_EQ(server.sent("login").size(), 1u);
}

TEST_F(SlowStart, ConnectsAgainWhenTheConnectionBreaksDuringTheLogIn)
{
    awaitLogIn();
    Server::dropsLine();
    Server::behaves();
    // The first attempt goes to the other port.
    for (int second = 0; second < 70 && isLoading(); ++second)
        pass(1s);
    await([this] { return !isLoading(); });
}

TEST_F(SlowStart, ConnectsAgainAlsoWhenTheLogInHasTakenLong)
{
    awaitLogIn();
    // One second more than the 45 after which the player is asked whether to try again.
    pass(46s);
    // The question is closed without an answer, so neither of its buttons can start the new
    // attempt. The break of the line alone has to do it.
    closeAll(); // as a moment in another app does
    Server::dropsLine();
    Server::behaves();
    for (int second = 0; second < 70 && isLoading(); ++second)
        pass(1s);
    await([this] { return !isLoading(); });
}

TEST_F(SlowStart, AsksOnceWhetherToTryAgainWithoutANetwork)
{
    awaitLogIn();
    setProperty("shell.offline", "true");
    Server::dropsLine();
    await([] { return dialog(); });
    pass(1s);
    // However often the missing network is noticed, a single question may be open.
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    press(dialog(), "keyPressedBtnOk");
    // Pressed again before the network is back.
    NetController::shared()->checkNetWork("");
    press(dialog(), "keyPressedBtnOk");
    // A property of the shell and not of this test, so it is set back as well as needed for the
    // log-in to succeed.
    setProperty("shell.offline", "false");
    Server::behaves();
    for (int second = 0; second < 70 && isLoading(); ++second)
        pass(1s);
    await([this] { return !isLoading(); });
    pass(3s);
    // The first log-in and one more: pressing the button twice must not lead to two.
    EXPECT_EQ(server.sent("login").size(), 2u);
}

TEST_F(SlowStart, OffersAgainToTryAgain)
{
    awaitLogIn();
    // Refusing doesn't end the matter: after another 46 seconds the question must be back. The
    // ASSERT guards the press, which needs a dialog.
    for (int time = 0; time < 3; ++time) // once also as the log-in has failed
    {
        pass(46s);
        ASSERT_TRUE(dialog());
        press(dialog(), "keyPressedBtnCancel");
        EXPECT_FALSE(dialog());
    }
}

TEST_F(SlowStart, BeginsAnewWhenThePlayerTriesAgain)
{
    awaitLogIn();
    pass(45s);
    await([] { return dialog(); });
    // Set before the press, so that the log-in it starts is answered.
    Server::behaves();
    press(dialog(), "keyPressedBtnOk");
    await([this] { return server.sent("login").size() == 2; });
    pass(5100ms);
    await([this] { return !isLoading(); });
}

class ClosedStart : public Start
{
    const char* firstMode() const override { return "closed"; }
};

TEST_F(ClosedStart, AsksAgainForTheServers)
{
    // The question comes before any log-in was awaited: in this mode the start already fails on
    // the way there.
    await([] { return dialog(); });
    EXPECT_TRUE(says("Please try again"));
    Server::behaves();
    press(dialog(), "keyPressedBtnOk");
    awaitLogIn();
    EXPECT_FALSE(dialog());
}

TEST_F(Start, WaitsForTheConsentAndTakesASavedAccount)
{
    setChannel("tstore");
    UserDefaults::shared()->setText("game_uid", "7");
    // Begins the loading again, so that the channel and the uid set just above are the ones it
    // finds.
    SceneController::getInstance()->gotoLoading(true);
    pass(2s);
    EXPECT_FALSE(says("82.5%"));
    EXPECT_TRUE(server.sent("login").empty());
    // Closing the question is not consent. It must come back by itself, and just once.
    closeAll(600ms); // as a moment in another app does
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    UserDefaults::shared()->setText("service_terms_check", "ok");
    pass(600ms);
    // Set back before the ASSERT, which would leave the test at once if it failed.
    setChannel("market_global");
    ASSERT_EQ(server.sent("login").size(), 1u);
    EXPECT_EQ(server.sent("login")[0]["gameUid"], "7");
}

TEST_F(Start, TellsOnceThatTheServerIsOutOfReach)
{
    // The first failure is passed over in silence, the second is told, and the third is silent
    // again. closeAll() takes the message away, so that the third round can't find the old one.
    for (const bool told : {false, true, false})
    {
        post("sfs_connect_error");
        EXPECT_EQ(says("can't be reached"), told);
        closeAll(300ms);
    }
}

TEST_F(Start, FollowsOnALogOut)
{
    awaitLogIn();
    pass(100ms);
    // Comes while the first log-in is still being worked on, so the loading has to begin anew
    // instead of going on with two at a time.
    LogoutCommand::resetClient();
    EXPECT_TRUE(isLoading());
    pass(1s);
    EXPECT_EQ(server.sent("login").size(), 2u);
    EXPECT_FALSE(dialog());
}

TEST_F(Start, EndsForAPlayerWhoIsThrownOut)
{
    awaitLogIn();
    Server::tell(R"({"do": "kick"})");
    await([] { return dialog(); });
    picture("Start-kick");
    press(dialog(), "keyPressedBtnOk");
    EXPECT_EQ(asked("finishGame").size(), 1u);
}

/** Else he would throw out the device that he now plays on. */
TEST_F(Start, DoesNotLogInAgainForWhoQuitsWithAWindowOpen)
{
    await([this] { return GlobalData::shared()->initFinished && !isLoading(); });
    pass(5s);
    // Closing this window sends a command. On a connection that is closed for good, that must not
    // open a new one and log in again.
    openPanel<AllianceInfoView>(&AllianceInfo::own()); // asks for the zones' fights as it leaves
    pass(1s);
    Server::tell(R"({"do": "kick"})");
    await([] { return dialog(); });
    press(dialog(), "keyPressedBtnOk");
    pass(2s);
    // With the scene gone, the game has really ended, and the window has been taken down with it.
    EXPECT_FALSE(scene());
    EXPECT_FALSE(NetController::shared()->isConnected());
    EXPECT_EQ(server.sent("login").size(), 1u);
}

namespace
{
// A short visit, after which the session is meant to go on: the shell pauses the game, the clock
// moves on, and the shell resumes it.
void visitAnotherApp()
{
    constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
    JavaBridge::run({renderer, "nativeOnPause", "()V"});
    Clock::pass(20);
    JavaBridge::run({renderer, "nativeOnResume", "()V"});
}
} // namespace

class NewVersion : public Start
{
protected:
    void begin() override
    {
        // The answer has to be ready before the game begins, since the log-in follows by itself.
        // Start::begin() sets the server's mode after it, and the tests rely on the answer
        // outlasting that.
        answerLogIn(offered);
        Start::begin();
    }
    // The question mark takes the update type. The address has to be there too: without one the
    // client doesn't keep the type.
    static void answerLogIn(int updateType)
    {
        Server::tell(json(R"({"do": "reply", "cmd": "login", "params": {"serverVersion": "9.0.0",
            "updateType": ?, "downloadurl": "http://127.0.0.1/update"}})",
                          updateType));
    }
    static constexpr int offered = 1;
    static constexpr int needed = 2;
};

TEST_F(NewVersion, MayWaitWhateverThePlayerAnswers)
{
    const std::function<void()> answers[] = {
        [this] { press(dialog(), "keyPressedBtnCancel"); },
        [this] { press(dialog(), "keyPressedBtnOk"); }, // to the store, from which he comes back as he went
        [] { dialog()->closeSelf(); },
    };
    for (const auto& answer : answers)
    {
        // The distance from the start of the array is the row's index, which names the answer in a
        // failure.
        SCOPED_TRACE(&answer - answers);
        await([] { return dialog(); });
        EXPECT_TRUE(says("store (GOOGLE)"));
        answer();
        await([this] { return !isLoading(); });
        EXPECT_FALSE(dialog());
        // Logs in once more, so that the next answer meets a fresh question.
        LogoutCommand::resetClient();
    }
}

TEST_F(NewVersion, IsAskedForUntilThePlayerHasIt)
{
    // Replaces the mere offer that begin() has told the server. The reset then brings a log-in
    // that gets the new answer.
    answerLogIn(needed);
    LogoutCommand::resetClient();
    const std::function<void()> answers[] = {[this] { press(dialog(), "keyPressedBtnOk"); }, visitAnotherApp};
    for (const auto& answer : answers)
    {
        SCOPED_TRACE(&answer - answers);
        await([] { return dialog(); });
        answer();
        pass(3s);
        EXPECT_TRUE(isLoading());
        // Neither going to the store nor coming back from another app may leave the player without
        // the question, as the loading doesn't go on behind it.
        EXPECT_TRUE(dialog()) << "a loading bar for ever";
        // Asking for the log-in data again must not lay a second question over the first.
        LogInData::shared()->renew();
        pass(1s);
        EXPECT_EQ(popups(), 1);
    }
}

namespace
{
// One way in which the start can fail, with the time until the player is told and a part of the
// text he must see. A null in the last field means that nothing is checked about the shell.
struct Trouble
{
    const char* mode;
    int seconds; // after the log-in
    const char* text;
    const char* asked; // of the shell when the player agrees
};
// googletest finds this by the namespace of its argument, so it has to stand beside the struct.
// Without it a failure would print the bytes of the struct.
void PrintTo(const Trouble& trouble, std::ostream* out)
{
    *out << trouble.mode;
}
} // namespace

class InTrouble : public Start, public testing::WithParamInterface<Trouble>
{
    const char* firstMode() const override { return GetParam().mode; }
};

// The mode also becomes the last part of the test's name. The modes must therefore differ, and
// consist of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Start, InTrouble,
                         testing::Values(Trouble{"full", 1, "kingdom is full", nullptr},
                                         Trouble{"maintenance", 1, "is being maintained", "finishGame"},
                                         Trouble{"silent", 45, "takes longer than usual", nullptr},
                                         Trouble{"version", 6, "store (GOOGLE)", "gotoMarket"}),
                         [](const auto& test) { return test.param.mode; });

TEST_P(InTrouble, SaysWhatIsWrong)
{
    const Trouble& trouble = GetParam();
    awaitLogIn();
    pass(trouble.seconds * 1s);
    await([] { return dialog(); });
    EXPECT_TRUE(says(trouble.text));
    picture(std::string("Start-") + trouble.mode);
    press(dialog(), "keyPressedBtnOk");
    EXPECT_FALSE(dialog());
    // Agreeing closes the dialog but doesn't lead into the game, whatever the trouble was.
    EXPECT_TRUE(isLoading());
    if (trouble.asked)
    {
        // Once and no more: a single press must not ask the shell twice.
        EXPECT_EQ(asked(trouble.asked).size(), 1u);
    }
}
