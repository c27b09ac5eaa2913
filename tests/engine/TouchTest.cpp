/*
 * Sends touches, back clicks, keyboard events and sensor values through the shared dispatchers and
 * checks who hears them and in what order. In most touch tests a finger enters through the View in
 * pixels, goes on to the TouchDispatcher, and the delegates write what they hear into one list,
 * which heard() returns and empties. As dispatchers and view outlive each test, the tests have to
 * undo what they registered or set.
 */
#include "engine/input/Accelerometer.h"
#include "engine/input/KeyboardDispatcher.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Node.h"
#include "engine/platform/View.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
using Calls = std::vector<std::string>;

/** Writes what it hears, such as "a began 0", and does what the test wants in it. */
class Finger : public RefObject, public TouchDelegate
{
public:
    Finger(std::string name, Calls& calls, bool claims = true)
        : claims(claims), m_name(std::move(name)), m_calls(calls)
    {
    }

    bool ccTouchBegan(Touch* touch, TouchEvent*) override
    {
        // The callback runs before claims is read, so it can still change the answer or the
        // dispatcher's list.
        hear("began", touch, onBegan);
        return claims;
    }
    void ccTouchMoved(Touch* touch, TouchEvent*) override { hear("moved", touch, onMoved); }
    void ccTouchEnded(Touch* touch, TouchEvent*) override { hear("ended", touch, onEnded); }
    void ccTouchCancelled(Touch* touch, TouchEvent*) override { hear("cancelled", touch, nullptr); }
    void ccTouchesBegan(const TouchSet& touches, TouchEvent*) override { hearAll("all began", touches); }
    void ccTouchesMoved(const TouchSet& touches, TouchEvent*) override { hearAll("all moved", touches); }
    void ccTouchesEnded(const TouchSet& touches, TouchEvent*) override { hearAll("all ended", touches); }
    void ccTouchesCancelled(const TouchSet& touches, TouchEvent*) override
    {
        hearAll("all cancelled", touches);
    }

    bool claims;
    std::function<void()> onBegan;
    std::function<void()> onMoved;
    std::function<void()> onEnded;

private:
    void hear(const char* what, const Touch* touch, const std::function<void()>& then)
    {
        // Written before the callback runs, so whatever the callback sets off comes later in the
        // list.
        m_calls.push_back(m_name + ' ' + what + ' ' + std::to_string(touch->getID()));
        if (then)
            then();
    }
    void hearAll(const char* what, const TouchSet& touches)
    {
        // A whole set makes one entry, such as "all all began 1 7", so the tests also see which
        // touches came together.
        std::string text = m_name + ' ' + what;
        for (const Touch* touch : touches)
            text += ' ' + std::to_string(touch->getID());
        m_calls.push_back(text);
    }

    std::string m_name;
    Calls& m_calls;
};

/** Has a place on the screen, and lets every touch go on. */
class Part : public Node, public TouchDelegate
{
public:
    Part(std::string name, Calls& calls, bool covers = false)
        : m_name(std::move(name)), m_calls(calls), m_covers(covers)
    {
    }
    bool ccTouchBegan(Touch*, TouchEvent*) override
    {
        m_calls.push_back(m_name);
        if (onBegan)
            onBegan();
        return false;
    }
    // Tells the dispatcher whether this part hides the parts below it from a touch.
    bool covers(Touch*) override { return m_covers; }

    std::function<void()> onBegan;

private:
    std::string m_name;
    Calls& m_calls;
    bool m_covers;
};

class TouchTest : public testing::Test
{
protected:
    // The frame is twice the design size of 640 x 1136, so two pixels make one design unit.
    void SetUp() override { view.setFrameSize(1280, 2272); }
    void TearDown() override
    {
        // Runs before the fingers of the fixture are destroyed, while the dispatcher can still
        // reach them.
        dispatcher.removeAllDelegates();
        dispatcher.setDispatchEvents(true);
        view.setFrameSize(0, 0);
    }

    // The positions are pixels from the top left. Each of the three defaults to another place, so
    // a move is a real change of position.
    void begin(int id = 0, float x = 100, float y = 100) { view.touchesBegin(1, &id, &x, &y); }
    void move(int id = 0, float x = 200, float y = 200) { view.touchesMove(1, &id, &x, &y); }
    void end(int id = 0, float x = 300, float y = 300) { view.touchesEnd(1, &id, &x, &y); }
    /** What was heard since the last question. */
    Calls heard() { return std::exchange(calls, {}); }

    TouchDispatcher& dispatcher = *TouchDispatcher::shared();
    View& view = *View::shared();
    // Stands before the fingers, which keep a reference to it, so it is made before them and
    // destroyed after them.
    Calls calls;
    Finger a{"a", calls};
    Finger b{"b", calls};
    Finger c{"c", calls};
};
} // namespace

TEST_F(TouchTest, LowerNumbersComeFirstAndAmongEqualsTheLatest)
{
    dispatcher.addTargetedDelegate(&a, 1, false);
    dispatcher.addTargetedDelegate(&b, 1, false);
    dispatcher.addTargetedDelegate(&c, 0, false);
    // Adding a delegate twice does not even change its number, so a stays at 1 and comes last.
    dispatcher.addTargetedDelegate(&a, 0, false); // again: changes nothing
    begin();
    EXPECT_THAT(heard(), ElementsAre("c began 0", "b began 0", "a began 0"));
    end();
    heard();

    dispatcher.setPriority(1, &a); // equal: changes nothing
    // A new number counts as a new registration. At 1, c is now the latest of three equals and so
    // still comes first.
    dispatcher.setPriority(1, &c); // registered anew
    begin();
    EXPECT_THAT(heard(), ElementsAre("c began 0", "b began 0", "a began 0"));
    end();
    heard();
    dispatcher.setPriority(0, &a);
    begin();
    EXPECT_THAT(heard(), ElementsAre("a began 0", "c began 0", "b began 0"));
    end();
}

TEST_F(TouchTest, OnlyASwallowersClaimHidesATouchFromLaterOnes)
{
    Finger all{"all", calls};
    dispatcher.addTargetedDelegate(&a, 0, false);
    dispatcher.addTargetedDelegate(&b, 1, true);
    dispatcher.addTargetedDelegate(&c, 2, false);
    // Even with -5 this one does not come before the others: standard delegates hear a touch after
    // the targeted ones, if none of them has swallowed it.
    dispatcher.addStandardDelegate(&all, -5);
    a.claims = false;
    begin();
    move();
    end();
    // Only b claimed the touch, so a is not told of the move or the end, and c and the standard
    // delegate never learn of it.
    EXPECT_THAT(heard(), ElementsAre("a began 0", "b began 0", "b moved 0", "b ended 0"));

    a.claims = true;
    // Swallowing needs a claim. As b refuses now, the touch passes on to c and the standard
    // delegate, and b hears no more of it.
    b.claims = false;
    begin();
    move();
    end();
    EXPECT_THAT(heard(),
                ElementsAre("a began 0", "b began 0", "c began 0", "all all began 0", "a moved 0",
                            "c moved 0", "all all moved 0", "a ended 0", "c ended 0", "all all ended 0"));
    dispatcher.removeDelegate(&all);
}

TEST_F(TouchTest, WhatLiesBelowACoverIsNotAskedWhateverItsNumber)
{
    Node root;
    Part page("page", calls);
    Part row("row", calls);
    Part popup("popup", calls);
    Part ground("ground", calls, true);
    Part button("button", calls);
    Part notice("notice", calls);
    Part lowerGround("lower ground", calls, true);
    Finger scene("scene", calls);
    // From the bottom up the parts lie as lower ground, page, row, ground, popup, button, notice.
    // So ground covers the first three, though page has the lowest number of all.
    root.addChild(&notice, 1);
    root.addChild(&page);
    page.addChild(&row, 5);
    page.addChild(&lowerGround, -1);
    root.addChild(&popup);
    popup.addChild(&button);
    popup.addChild(&ground, -1);
    dispatcher.addTargetedDelegate(&notice, 10, true);
    dispatcher.addTargetedDelegate(&button, 1, true);
    dispatcher.addTargetedDelegate(&ground, 2, true);
    dispatcher.addTargetedDelegate(&lowerGround, 0, true);
    dispatcher.addTargetedDelegate(&popup, 1, true);
    dispatcher.addTargetedDelegate(&page, -99, true);
    dispatcher.addTargetedDelegate(&row, 1, true);
    dispatcher.addTargetedDelegate(&a, 5, false); // which has no place
    dispatcher.addStandardDelegate(&scene, 0);
    a.claims = false;

    // Not even when the popup closes at the first call.
    popup.onBegan = [&]
    {
        // Takes the cover away in the middle of the round. It is not called itself any more, yet
        // what lay below it stays hidden for this touch.
        root.removeChild(&popup);
        dispatcher.removeDelegate(&ground);
    };
    begin();
    move();
    end();
    // Popup and button share number 1 and the popup was added later, so it comes first. a has no
    // place and cannot be covered. The standard delegate hears nothing as long as a cover is
    // there.
    EXPECT_THAT(heard(), ElementsAre("popup", "button", "a began 0", "notice"));
    begin();
    end();
    // The popup has left the tree but is still registered, so the check leaves open whether it is
    // asked too.
    EXPECT_THAT(heard(), testing::IsSupersetOf({"page", "row", "lower ground", "notice"}));
    dispatcher.removeDelegate(&lowerGround);
    begin();
    end();
    // With the last cover gone, the standard delegate hears the touch as well.
    EXPECT_THAT(heard(), testing::IsSupersetOf({"page", "scene all began 0", "scene all ended 0"}));
    // The parts live on the stack, so the tree is taken apart before they go.
    root.removeAllChildren();
    page.removeAllChildren();
    popup.removeAllChildren();
}

TEST_F(TouchTest, EachFingerGoesItsOwnWayAndStandardDelegatesSeeTheRest)
{
    Finger all{"all", calls};
    dispatcher.addTargetedDelegate(&a, 0, true);
    dispatcher.addStandardDelegate(&all, 0);
    begin(0);
    a.claims = false;
    // The negative number is no finger, and nobody hears of it. The places serve as both x and y.
    const int ids[] = {1, 7, -3};
    float places[] = {10, 20, 30};
    view.touchesBegin(3, ids, places, places);
    EXPECT_THAT(heard(), ElementsAre("a began 0", "a began 1", "a began 7", "all all began 1 7"));

    // The shell reports all fingers when one moves.
    const int down[] = {0, 1, 7};
    // Finger 1 is still at 10, so it is left out of the moved touches. Finger 0 went from 100 to
    // 50, and finger 7 from 20 to 25.
    const float moved[] = {50, 10, 25};
    view.touchesMove(3, down, moved, moved);
    EXPECT_THAT(heard(), ElementsAre("a moved 0", "all all moved 7"));
    view.touchesCancel(3, down, moved, moved);
    EXPECT_THAT(heard(), ElementsAre("a cancelled 0", "all all cancelled 1 7"));
    // After the cancel the view no longer knows these fingers, so moving or lifting them tells
    // nobody.
    move(0);
    end(1);
    EXPECT_THAT(heard(), IsEmpty());
    dispatcher.removeDelegate(&all);
}

TEST_F(TouchTest, ADelegateMayLeaveInItsOwnBeganAndStillClaim)
{
    Finger all{"all", calls};
    dispatcher.addTargetedDelegate(&a, 0, true);
    dispatcher.addTargetedDelegate(&b, 1, false);
    dispatcher.addStandardDelegate(&all, 0);
    a.onBegan = [&] { dispatcher.removeDelegate(&a); };
    begin();
    move();
    end();
    // The claim of a delegate that has left still swallows the touch, so neither b nor the
    // standard delegate gets it. The move and the end go to nobody.
    EXPECT_THAT(heard(), ElementsAre("a began 0"));

    // Leaving to come back at once keeps the touch.
    dispatcher.addTargetedDelegate(&a, 0, true);
    a.onBegan = [&]
    {
        // The new registration at 3 takes over the touch that the old one at 0 is just claiming.
        dispatcher.removeDelegate(&a);
        dispatcher.addTargetedDelegate(&a, 3, true);
    };
    begin();
    move();
    end();
    EXPECT_THAT(heard(), ElementsAre("a began 0", "a moved 0", "a ended 0"));
    dispatcher.removeDelegate(&all);
}

TEST_F(TouchTest, DelegatesMayLeaveJoinAndEndInsideAnyCall)
{
    int ends = 0;
    // Counts its own destruction, which shows when the last reference has gone.
    struct Mortal : Finger
    {
        using Finger::Finger;
        ~Mortal() override { ++*ends; }
        int* ends = nullptr;
    };
    // Hides the fixture's view of the same name, but begin() and end() still use that one.
    auto* view = new Mortal("view", calls);
    view->ends = &ends;
    dispatcher.addTargetedDelegate(view, 0, false);
    // From here on the dispatcher holds the only reference.
    view->release();
    dispatcher.addTargetedDelegate(&b, 1, false);
    view->onEnded = [&]
    {
        // Every popup closes: the view's last reference goes, yet it lives until it returns.
        dispatcher.removeAllDelegates();
        // Joining during a round is too late for its touch: c hears nothing until the next one
        // begins. b claimed this touch but was removed, so it does not hear the end either.
        dispatcher.addTargetedDelegate(&c, 2, false);
        EXPECT_EQ(ends, 0);
    };
    begin();
    end();
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(heard(), ElementsAre("view began 0", "b began 0", "view ended 0"));
    begin();
    end();
    EXPECT_THAT(heard(), ElementsAre("c began 0", "c ended 0"));

    {
        Finger byValue{"by value", calls};
        // Goes out of scope while still registered. At -1 and swallowing, it would come first and
        // hide the next touch from c if the dispatcher still had it.
        dispatcher.addTargetedDelegate(&byValue, -1, true);
    }
    begin();
    EXPECT_THAT(heard(), ElementsAre("c began 0"));
    end();
}

TEST_F(TouchTest, ATouchCanBeTakenFromAllOthers)
{
    Finger all{"all", calls};
    dispatcher.addTargetedDelegate(&a, 0, false);
    dispatcher.addTargetedDelegate(&b, 1, false);
    dispatcher.addStandardDelegate(&all, 0);
    // Goes straight to the dispatcher without the view, so the test decides itself when the touch
    // ends.
    Touch touch(5);
    dispatcher.touchesBegan({&touch});
    heard();
    // By hand, from inside a move: cancelled for everybody, then claimed again.
    a.onMoved = [&]
    {
        a.onMoved = nullptr;
        dispatcher.touchesCancelled({&touch});
        // The claim is added after the cancel, because that clears the claims of all. From then on
        // a alone hears this touch.
        dispatcher.findHandler(&a)->claimed.push_back(&touch);
    };
    dispatcher.touchesMoved({&touch});
    // The cancel also ends the round it came from, so b is cancelled without hearing of the move.
    EXPECT_THAT(heard(), ElementsAre("a moved 5", "a cancelled 5", "b cancelled 5", "all all cancelled 5"));
    dispatcher.touchesMoved({&touch});
    dispatcher.touchesEnded({&touch});
    EXPECT_THAT(heard(), ElementsAre("a moved 5", "a ended 5"));

    dispatcher.touchesBegan({&touch});
    heard();
    // Everybody who follows the touch is told that it is cancelled except b, which keeps it to the
    // end.
    dispatcher.cancelTouchExcept(&touch, &b);
    dispatcher.touchesEnded({&touch});
    EXPECT_THAT(heard(), ElementsAre("a cancelled 5", "all all cancelled 5", "b ended 5"));
    dispatcher.removeDelegate(&all);
}

TEST_F(TouchTest, DispatchSwitchedOffTellsNobodyAndLeavesNoClaimBehind)
{
    dispatcher.addTargetedDelegate(&a, 0, false);
    begin();
    heard();
    dispatcher.setDispatchEvents(false);
    move();
    end();
    begin();
    EXPECT_THAT(heard(), IsEmpty());
    // Nobody was told of the end, but the claim must be gone, or the next finger with number 0
    // would seem to be claimed already.
    EXPECT_THAT(dispatcher.findHandler(&a)->claimed, IsEmpty());
    dispatcher.setDispatchEvents(true);
    dispatcher.addStandardDelegate(&b, 0);
    // This finger landed while dispatch was off, so its end means nothing to b, even though b is
    // listening now.
    end();
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(TouchTest, PixelsFromTheTopLeftBecomeDesignUnitsFromTheLowerLeft)
{
    struct Reader : Finger
    {
        using Finger::Finger;
        bool ccTouchBegan(Touch* touch, TouchEvent*) override
        {
            start = touch->getLocation();
            return true;
        }
        void ccTouchEnded(Touch* touch, TouchEvent*) override
        {
            EXPECT_EQ(touch->getStartLocation(), start);
            end = touch->getLocation();
            delta = touch->getDelta();
        }
        Point start, end, delta;
    };
    Reader reader("reader", calls);
    dispatcher.addTargetedDelegate(&reader, 0, false);
    begin(3, 640, 2272);
    end(3, 1280, 0);
    // 640 of 1280 pixels is half of 640 units, so x is 320. Pixel 2272 is the lower edge, so y is
    // 0.
    EXPECT_EQ(reader.start, Point(320, 0));
    EXPECT_EQ(reader.end, Point(640, 1136));
    // No move came between, so the delta runs from where the finger landed: 640 - 320 and 1136 -
    // 0.
    EXPECT_EQ(reader.delta, Point(320, 1136));

    // The width always fills the frame, whatever its shape; the resolution may change at run time.
    view.setFrameSize(1536, 2048);
    // The design keeps its width of 640 and takes its height from the frame: 640 * 2048 / 1536 is
    // about 853.3.
    EXPECT_FLOAT_EQ(view.getDesignSize().height, 640 * 4.0f / 3);
    view.setDesignResolution(1536, 2048);
    EXPECT_EQ(view.getDesignSize(), Size(1536, 2048));
    begin(0, 100, 48);
    // Now one pixel is one unit, and y is 2048 - 48 = 2000.
    EXPECT_EQ(reader.start, Point(100, 2000));
    end();
    // The fixture does not reset the resolution, and other tests count on this one.
    view.setDesignResolution(640, 1136);
}

TEST_F(TouchTest, AFingerThatLandsTwiceWasCancelledBetween)
{
    dispatcher.addTargetedDelegate(&a, 0, false);
    begin();
    // The same number lands again without having been lifted. The view ends the first touch with a
    // cancel, so no delegate is left with a began that has no end.
    begin();
    end();
    EXPECT_THAT(heard(), ElementsAre("a began 0", "a cancelled 0", "a began 0", "a ended 0"));
}

TEST(KeyDispatcherTest, TheFirstThatSwallowsTheClickEndsItsRound)
{
    struct Key : RefObject, KeyDelegate
    {
        Key(int priority, bool swallows, std::vector<int>& heard)
            : priority(priority), swallows(swallows), heard(heard)
        {
        }
        void keyBackClicked() override
        {
            heard.push_back(priority);
            if (leaves)
                KeyDispatcher::shared()->removeDelegate(this);
        }
        bool isClickSwallowed() override { return swallows; }
        int getPriority() override { return priority; }
        int priority;
        bool swallows;
        bool leaves = false;
        std::vector<int>& heard;
    };
    auto& keys = *KeyDispatcher::shared();
    std::vector<int> heard;
    EXPECT_FALSE(keys.backClicked());
    Key scene(1, false, heard);
    Key guide(0, true, heard);
    Key popup(-1, false, heard);
    // Makes the popup remove itself while the round is running, which must not skip the guide
    // behind it.
    popup.leaves = true;
    for (Key* key : {&scene, &guide, &popup})
        keys.addDelegate(key);
    EXPECT_TRUE(keys.backClicked());
    // The numbers decide, not the order of adding: the popup came last but hears first. The guide
    // swallows the click, so the scene at 1 hears nothing.
    EXPECT_THAT(heard, ElementsAre(-1, 0));
    guide.swallows = false;
    keys.backClicked();
    // The second round adds 0 and 1 only, as the popup has left.
    EXPECT_THAT(heard, ElementsAre(-1, 0, 0, 1));
    keys.removeDelegate(&scene);
    keys.removeDelegate(&guide);
}

TEST(KeyboardDispatcherTest, EveryLiveDelegateHearsTheKeyboardAndTheAttachedOneTheText)
{
    struct Field : KeyboardDelegate
    {
        explicit Field(Calls& calls) : calls(calls) {}
        void keyboardWillShow(const Rect& keyboard) override
        {
            calls.push_back("will show");
            place = keyboard;
        }
        void keyboardDidShow(const Rect&) override { calls.push_back("did show"); }
        void keyboardWillHide(const Rect&) override { calls.push_back("will hide"); }
        void keyboardDidHide(const Rect&) override { calls.push_back("did hide"); }
        void insertText(const std::string& text) override { calls.push_back(text); }
        bool canDetach() override { return yields; }
        Calls& calls;
        Rect place;
        bool yields = true;
    };
    // Static, so the lambda can set it without a capture.
    static bool open;
    auto& view = *View::shared();
    auto& keyboard = *KeyboardDispatcher::shared();
    view.setKeyboardSwitch([](bool now) { open = now; });
    view.setFrameSize(1280, 2272);
    Calls calls;
    // Never attached, yet it hears of the keyboard, because being alive is enough for that.
    Field idle(calls);
    {
        Field field(calls);
        EXPECT_TRUE(keyboard.attach(&field));
        EXPECT_TRUE(open);
        view.keyboardShown({0, 1472, 1280, 800}, true);
        // In pixels the keyboard ends at 1472 + 800 = 2272, the lower edge, so y is 0. Width and
        // height are halved.
        EXPECT_EQ(idle.place, Rect(0, 0, 640, 400));
        // Both fields hear the first message before either hears the second.
        EXPECT_THAT(calls, ElementsAre("will show", "will show", "did show", "did show"));
        keyboard.insertText("x");
        EXPECT_EQ(calls.back(), "x");

        // As long as the attached field does not yield, neither another field nor detach() can
        // part it from the keyboard.
        field.yields = false;
        EXPECT_FALSE(keyboard.attach(&idle));
        EXPECT_FALSE(keyboard.detach(&field));
        EXPECT_FALSE(keyboard.detach(&idle));
        EXPECT_EQ(keyboard.getAttached(), &field);
        calls.clear();
    }
    // Destruction does not ask canDetach(): the field is gone, so the keyboard closes and nobody
    // is attached.
    EXPECT_FALSE(open);
    EXPECT_EQ(keyboard.getAttached(), nullptr);
    view.keyboardShown({}, false);
    // One entry of each kind, as only idle is left to hear it.
    EXPECT_THAT(calls, ElementsAre("will hide", "did hide"));
    view.setKeyboardSwitch(nullptr);
    view.setFrameSize(0, 0);
}

TEST(AccelerometerTest, PassesTheSensorToOneDelegateAsLongAsItLives)
{
    struct Shaken : AccelerometerDelegate
    {
        void didAccelerate(const Acceleration& acceleration) override { x = acceleration.x; }
        double x = 0;
    };
    static bool on;
    static float interval;
    auto& meter = *Accelerometer::shared();
    // Kept to be put back at the end, because the meter is shared.
    const Accelerometer::Sensor shells = meter.getSensor();
    meter.setSensor(
        [](bool now, float every)
        {
            on = now;
            interval = every;
        });
    {
        Shaken shaken;
        meter.setDelegate(&shaken);
        meter.setInterval(0.5f);
        EXPECT_TRUE(on);
        // The interval was set after the delegate, so the running sensor has to be told of it
        // again.
        EXPECT_EQ(interval, 0.5f);
        meter.accelerated({1.5, 0, 0, 0});
        EXPECT_EQ(shaken.x, 1.5);
    }
    // The delegate's end switches the sensor off. A value that still arrives after that must reach
    // nobody.
    EXPECT_FALSE(on);
    meter.accelerated({});
    meter.setSensor(shells);
}
