/*
 * Checks what a request does around its command: it shows the waiting sign, disables buttons, sets
 * a flag, and undoes this when the reply, a refusal or the time-out comes. Apply stands for the
 * commands and can treat a refusal in three ways; Applicant starts the request and writes the
 * outcome into a string owned by the test. The tests let the scripted server answer and then
 * compare that string, the signs and the buttons. Handlers given to thenHere() are held to a
 * further condition: the player must still be where he asked.
 */
#include "view/shapes/Request.h"
#include "Net/command/CommandBase.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
/** The ways in which the game's commands treat a refusal. */
enum class Refusal
{
    callsFail,
    callsNobody,
    callsSuccess
};

class Apply : public CommandBase
{
public:
    // With sameKey a second command is not sent while one of the same key is under way, which the
    // test of the double relies on.
    explicit Apply(Refusal refusal) : CommandBase("test.apply", silent), m_refusal(refusal)
    {
        setCheckType(CheckType::sameKey);
    }
    // A refusal reaches the fail callback, the success callback or neither, depending on
    // m_refusal. In the last case the request has to notice the end without being called.
    // Successful replies take the same path, so only callsFail is used with them.
    bool handleRecieve(ValueDict* reply) override
    {
        if (m_refusal == Refusal::callsFail)
            return CommandBase::handleRecieve(reply);
        if (m_refusal == Refusal::callsSuccess)
            callSuccess(NetResult::createWithSuccess(paramsOf(reply)));
        return true;
    }

private:
    Refusal m_refusal;
};

// The two buttons are made by their initialisers, which run before the constructor's body adds
// them as children.
class Applicant : public Node
{
public:
    explicit Applicant(std::string& told) : m_told(told)
    {
        addChild(button);
        addChild(lockedButton);
    }
    // The button under disables() comes back after any failure, the one under locks() only after a
    // time-out, since a refusal would be the same next time. The chain ends with then(), and no
    // send() is needed after it.
    void apply(Refusal refusal = Refusal::callsFail)
    {
        request(this, new Apply(refusal))
            .waitOn(button)
            .disables(button)
            .locks(lockedButton)
            .sets(isWaiting)
            .orElse(&Applicant::failed)
            .then(&Applicant::applied);
    }

    // Names no handler for failure and uses thenHere(), so that applied() is skipped once the
    // player has moved on.
    void applyHere()
    {
        request(this, new Apply(Refusal::callsFail)).sets(isWaiting).thenHere(&Applicant::applied);
    }

    Button* button = Button::create();
    Button* lockedButton = Button::create();
    bool isWaiting = false;

private:
    void applied(ValueDict* params) { m_told += "joined " + params->getText("name"); }
    void failed(RefObject*) { m_told += "failed"; }

    std::string& m_told;
};
} // namespace

class RequestTest : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        view = new Applicant(told);
        scene()->addChild(view);
        // Gives up the reference that came with new; the scene's own keeps the view alive until it
        // is removed.
        view->release();
    }
    size_t signs() const { return findAll<WaitInterface>(scene()).size(); }

    Applicant* view = nullptr;
    std::string told;
};

// Runs all cases on one view, so each begins with the buttons as the last one left them. A refusal
// must end in failed() in whichever way the command treats it.
TEST_F(RequestTest, TheSignGoesHoweverItEndsAndARefusalLeavesLocked)
{
    const char* const refused = R"({"errorCode": "E100008"})";
    const struct
    {
        const char* name;
        Refusal command;
        // Null means that the server stays silent; the test then lets 70 seconds go by, enough for
        // the time-out.
        const char* reply;
        std::string told;
        bool staysLocked;
    } cases[] = {
        {"success", Refusal::callsFail, R"({"name": "Wolves"})", "joined Wolves", false},
        {"refusal", Refusal::callsFail, refused, "failed", true},
        {"silent refusal", Refusal::callsNobody, refused, "failed", true},
        {"refusal told as a success", Refusal::callsSuccess, refused, "failed", true},
        {"time-out", Refusal::callsFail, nullptr, "failed", false},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.name);
        told.clear();
        view->apply(each.command);
        pass(100ms);
        EXPECT_EQ(signs(), 1u);
        EXPECT_TRUE(view->isWaiting);
        for (const Button* button : {view->button, view->lockedButton})
            EXPECT_FALSE(button->isEnabled());

        if (each.reply)
            server.replies("test.apply", each.reply);
        pass(each.reply ? 100ms : 70s);
        EXPECT_EQ(told, each.told);
        EXPECT_EQ(signs(), 0u);
        EXPECT_FALSE(view->isWaiting);
        // After a success the buttons are the handler's business.
        const bool isSuccess = each.told != "failed";
        EXPECT_EQ(view->button->isEnabled(), !isSuccess);
        EXPECT_EQ(view->lockedButton->isEnabled(), !isSuccess && !each.staysLocked);
    }
}

// Both requests show a sign at once, one on the button and one on the screen. The second command
// is dropped as a double, and its sign has to go although no reply will ever come for it.
TEST_F(RequestTest, ADoubleThatIsNeverSentLeavesNoSign)
{
    view->apply();
    request(view, new Apply(Refusal::callsFail)).waitOnScreen().send();
    EXPECT_EQ(signs(), 2u);
    pass(100ms);
    EXPECT_EQ(server.sent("test.apply").size(), 1u);
    EXPECT_EQ(signs(), 1u);
    server.replies("test.apply", "{}");
}

// The pending request keeps the removed view alive, so its handler can still run; after the reply
// nothing may hold it any longer.
TEST_F(RequestTest, AClosedViewStillGetsItsReplyAndEndsThen)
{
    const WeakNode watched = view;
    view->apply();
    view->removeFromParent();
    pass(100ms);
    server.replies("test.apply", R"({"name": "Wolves"})");
    pass(100ms);
    EXPECT_EQ(told, "joined Wolves");
    EXPECT_FALSE(watched);
}

TEST_F(RequestTest, WhatLeadsElsewhereOnlyHappensWhereThePlayerAsked)
{
    // A reference, so that a case can pretend a change of scene by writing to it. The value is put
    // back after each case.
    int& shownScene = SceneController::getInstance()->currentSceneId;
    // Hides the fixture's method of the same name, which is why the loop has to write
    // this->scene().
    const int scene = shownScene;
    PopupBaseView* popup = nullptr;
    const struct
    {
        const char* name;
        bool isInPopup;
        // Runs between the request and its reply. The lambdas capture popup by reference, because
        // it is only set inside the loop.
        std::function<void()> meanwhile;
        std::string told;
    } cases[] = {
        {"he waits", true, [] {}, "joined Wolves"},
        {"he is asked something", true, [] { YesNoDialog::show("Sure?"); }, ""},
        {"he has closed it", true, [&] { popup->closeSelf(); }, ""},
        {"he has opened it anew", true,
         [&]
         {
             // The new popup has the same class as the closed one, so comparing classes would not
             // be enough to tell them apart.
             popup->closeSelf();
             open<TipsView>("Below", 1);
         },
         ""},
        {"he waits on the scene", false, [] {}, "joined Wolves"},
        {"he has opened a popup", false, [&] { open<TipsView>("Above", 1); }, ""},
        {"he has gone elsewhere", false, [&] { shownScene = SceneController::sceneWorld; }, ""},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.name);
        told.clear();
        const CCSafeObject<Applicant> asker = new Applicant(told);
        // The safe object holds its own reference, which lets the flag be read even after the
        // popup has been closed.
        asker->release();
        if (each.isInPopup)
            (popup = open<TipsView>("Apply?", 1))->addChild(asker);
        else
            this->scene()->addChild(asker);
        asker->applyHere();
        each.meanwhile();
        server.replies("test.apply", R"({"name": "Wolves"})");
        pass(100ms);
        EXPECT_EQ(told, each.told);
        // The flag must be cleared in each case, also where the handler was skipped.
        EXPECT_FALSE(asker->isWaiting);
        asker->removeFromParent();
        closeAll();
        shownScene = scene;
    }
}
