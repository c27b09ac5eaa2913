/*
 * Puts controls on a test stage, touches them as a finger would and checks which events reach
 * their targets. The fixture makes buttons and sliders that report to one shared Listener, and
 * take() empties its record, so a check sees what happened since the one before. Touches go
 * through stage.down, move, up and tap, while stage.pass lets time run for lists that glide.
 * Opener and title factory are set for the whole class and not for one object, so tests that set
 * them put them back.
 */
#include "kit/Stage.h"

#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/Menu.h"
#include "engine/control/ScrollView.h"
#include "engine/control/Slider.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
// Events are bits of a mask, and this one has the nine lowest set, 1 to 256.
constexpr unsigned allEvents = 0x1ff;

/** Hears of everything, and does what the test wants in it. */
class Listener : public RefObject
{
public:
    // The event is recorded before the function runs, since handlers in the tests look at the
    // latest event to decide what to do.
    void hear(RefObject* /*sender*/, unsigned event)
    {
        events.push_back(event);
        if (then)
            then();
    }
    void activated(RefObject* sender) { items.push_back(sender); }
    std::vector<unsigned> take() { return std::exchange(events, {}); }

    std::vector<unsigned> events;
    std::vector<RefObject*> items;
    std::function<void()> then;
};

class ControlTest : public testing::Test
{
protected:
    // The position is the middle: at (100, 100) a button covers x 50 to 150 and y 75 to 125.
    // Without a parent it goes straight into the scene.
    Button* button(const Point& at, Node* parent = nullptr)
    {
        Button* made = Button::create();
        made->setPreferredSize({100, 50});
        made->setPosition(at);
        made->addTargetWithActionForControlEvents(&listener, &Listener::hear, allEvents);
        (parent ? parent : stage.scene)->addChild(made);
        return made;
    }
    Slider* slider(float width = 200, Node* parent = nullptr)
    {
        Sprite* track = Sprite::create();
        track->setContentSize({width, 20});
        Slider* made = Slider::create(track, Sprite::create(), Sprite::create());
        // This places the lower left corner at the parent's origin, so that the x of a touch is
        // also the distance along the track.
        made->setPosition(Point(width / 2, 10));
        made->addTargetWithActionForControlEvents(&listener, &Listener::hear, allEvents);
        (parent ? parent : stage.scene)->addChild(made);
        return made;
    }

    // Declared ahead of the stage and thus destroyed after it, so the controls on the stage go
    // first and their target outlives them.
    Listener listener;
    Stage stage;
};
using ButtonTest = ControlTest;
using SliderTest = ControlTest;
} // namespace

TEST_F(ButtonTest, TellsWhatTheFingerDoes)
{
    Button* pressed = button({100, 100});
    EXPECT_EQ(pressed->getContentSize(), Size(100, 50));
    const Point inside(140, 120);
    const Point outside(300, 100);
    // Going out gives 16 and then 4, coming back 8 and then 2, so a single move can raise two
    // events. A touch that begins outside is not taken and raises nothing, even when it moves onto
    // the button later.
    const struct
    {
        std::vector<Point> way;
        std::vector<unsigned> events;
    } cases[] = {
        {{inside}, {1, 32}},
        {{outside}, {}},
        {{outside, inside}, {}},
        {{inside, outside}, {1, 16, 4, 64}},
        {{inside, outside, inside}, {1, 16, 4, 8, 2, 32}},
    };
    for (const auto& [way, events] : cases)
    {
        stage.down(way.front());
        for (size_t i = 1; i < way.size(); ++i)
            stage.move(way[i]);
        stage.up();
        EXPECT_EQ(listener.take(), events);
        EXPECT_EQ(pressed->getState(), ControlState::normal);
    }
}

TEST_F(ButtonTest, PressedByCodeAndByTheFingerFiresOnce)
{
    Button* pressed = button({100, 100});
    Touch touch(0, {100, 100});
    // The button gets the same touch twice, as if code and the stage had both passed it on. The
    // second beginning is accepted but raises no event, and the second end finds nothing pressed.
    EXPECT_TRUE(pressed->ccTouchBegan(&touch, nullptr));
    EXPECT_TRUE(pressed->ccTouchBegan(&touch, nullptr));
    pressed->ccTouchEnded(&touch, nullptr);
    pressed->ccTouchEnded(&touch, nullptr);
    EXPECT_THAT(listener.take(), ElementsAre(1, 32));

    // Off stage, as a view does that hands on its own touches.
    pressed->retain();
    pressed->removeFromParent();
    EXPECT_TRUE(pressed->ccTouchBegan(&touch, nullptr));
    pressed->ccTouchEnded(&touch, nullptr);
    EXPECT_THAT(listener.take(), ElementsAre(1, 32));
    pressed->release();
}

TEST_F(ButtonTest, ThatCannotBePressedLeavesTheTouchToWhatLiesBelow)
{
    Listener below;
    Button* lower = button({100, 100});
    // Null for target and action removes whatever is registered, here the shared listener, so that
    // the two buttons report to different ones.
    lower->removeTargetWithActionForControlEvents(nullptr, nullptr, allEvents);
    lower->addTargetWithActionForControlEvents(&below, &Listener::hear, ControlEvent::touchUpInside);
    Node* group = Node::create();
    stage.scene->addChild(group);
    Button* upper = button({100, 100}, group);
    // The rows build on one another: a change stays in force until a later row takes it back, so
    // their order matters. Of the two buttons in the same place exactly one must hear the tap.
    // Full transparency does not count as hidden, whereas a scale of 0 leaves no area to hit.
    const struct
    {
        const char* what;
        std::function<void()> change;
        bool upperHears;
    } cases[] = {
        {"as made", [] {}, true},
        {"disabled", [&] { upper->setEnabled(false); }, false},
        {"enabled again", [&] { upper->setEnabled(true); }, true},
        {"hidden", [&] { upper->setVisible(false); }, false},
        {"shown again", [&] { upper->setVisible(true); }, true},
        {"parent hidden", [&] { group->setVisible(false); }, false},
        {"parent shown, transparent",
         [&]
         {
             group->setVisible(true);
             upper->setOpacity(0);
         },
         true},
        {"scaled to nothing", [&] { upper->setScale(0); }, false},
    };
    for (const auto& [what, change, upperHears] : cases)
    {
        change();
        stage.tap({100, 100});
        EXPECT_EQ(!listener.take().empty(), upperHears) << what;
        EXPECT_EQ(!below.take().empty(), !upperHears) << what;
    }
}

TEST_F(ButtonTest, ChangedInMidPressFiresNothing)
{
    Button* pressed = button({100, 100});
    const std::function<void()> changes[] = {
        [&] { pressed->setEnabled(false); },
        [&] { pressed->setVisible(false); },
        [&] { pressed->setTouchEnabled(false); },
    };
    for (const auto& change : changes)
    {
        stage.down({100, 100});
        change();
        stage.up();
        // The press ends silently, with neither 32 nor another event after the 1. The tap that
        // follows shows that no half-finished touch is left to block the button.
        EXPECT_THAT(listener.take(), ElementsAre(1));
        pressed->setEnabled(true);
        pressed->setVisible(true);
        pressed->setTouchEnabled(true);
        stage.tap({100, 100});
        EXPECT_THAT(listener.take(), ElementsAre(1, 32));
    }
}

// Three targets are told in the order they were added: listener, later, removed. On 32 the first
// one takes the third off the list and removes the view, which held the button. The button must
// survive until the round is done: later still hears 32, removed hears nothing.
TEST_F(ButtonTest, HandlersMayCloseTheViewAndChangeTheList)
{
    Node* view = Node::create();
    stage.scene->addChild(view);
    Button* pressed = button({100, 100}, view);
    auto* later = new Listener;
    pressed->addTargetWithActionForControlEvents(later, &Listener::hear, ControlEvent::touchUpInside);
    Listener removed;
    pressed->addTargetWithActionForControlEvents(&removed, &Listener::hear, ControlEvent::touchUpInside);
    listener.then = [&]
    {
        // The shared listener also hears the 1 of the touch going down, and closing the view then
        // would end the press before it fires.
        if (listener.events.back() != ControlEvent::touchUpInside)
            return;
        pressed->removeTargetWithActionForControlEvents(&removed, nullptr, allEvents);
        view->removeFromParent();
    };
    stage.tap({100, 100});
    EXPECT_THAT(listener.take(), ElementsAre(1, 32));
    EXPECT_THAT(later->take(), ElementsAre(32));
    EXPECT_THAT(removed.events, IsEmpty());
    later->release();
}

TEST_F(ButtonTest, ForgetsTargetsThatDied)
{
    Button* pressed = button({100, 100});
    auto* gone = new Listener;
    pressed->addTargetWithActionForControlEvents(gone, &Listener::hear, allEvents);
    // The target ends while it is still registered. The tap must pass over it and go on to the
    // living one.
    gone->release();
    stage.tap({100, 100});
    EXPECT_THAT(listener.take(), ElementsAre(1, 32));
}

TEST_F(ButtonTest, InAListIsPressedOnlyWhereItIsSeenAndNotByADrag)
{
    ScrollView* list = ScrollView::create({200, 200});
    list->setContentSize({200, 1000});
    stage.scene->addChild(list);
    button({100, 180}, list);

    stage.tap({100, 180});
    EXPECT_THAT(listener.take(), ElementsAre(1, 32));
    // The finger goes 30 down and the list takes the touch over, so the button gets 128 instead of
    // 32.
    stage.down({100, 180});
    stage.move({100, 150});
    stage.up();
    EXPECT_THAT(listener.take(), ElementsAre(1, 128));
    // The list moves up by 20, so the button now covers y 175 to 225. The touch at 210 hits the
    // button but lies above the 200 high view, where the button is cut off.
    list->setContentOffset({0, 20});
    stage.tap({100, 210});
    EXPECT_THAT(listener.take(), IsEmpty());
}

TEST_F(ButtonTest, InAListThatMovesByItselfTheFingerOnlyStopsTheList)
{
    // The list is asked before the button, or after it.
    for (const int priority : {0, 2})
    {
        ScrollView* list = ScrollView::create({200, 200});
        list->setDirection(ScrollDirection::vertical);
        list->setContentSize({200, 1000});
        list->setTouchPriority(priority);
        stage.scene->addChild(list);
        // The button fills the left half over the whole 1000 of the content, so wherever the list
        // stands, a touch at x = 50 is over it and one at x = 150 is not.
        button({50, 500}, list)->setPreferredSize({100, 1000});
        // Lets go of the list while it is moving. The frame between touch and move gives the
        // movement a duration, 40 points in one frame, and the two frames afterwards let the list
        // run on by itself. Offsets reach from -800 to 0, so a throw from -600 glides within the
        // content and one from 0 goes past the end and springs back.
        const auto throwFrom = [&](float offset)
        {
            list->setContentOffset({0, offset});
            stage.down({150, 50}); // beside the button
            stage.pass(Stage::frame);
            stage.move({150, 90});
            stage.up();
            stage.pass(2 * Stage::frame);
        };
        // What counts is whether the list moves on its own from a throw. A new offset set by the
        // game ends the glide, and an animated move of the game is no glide, so in both cases the
        // finger reaches the button.
        const struct
        {
            const char* what;
            std::function<void()> move;
            bool presses;
        } cases[] = {
            {"gliding", [&] { throwFrom(-600); }, false},
            {"on its way back from beyond the end", [&] { throwFrom(0); }, false},
            {"placed by the game in mid-glide",
             [&]
             {
                 throwFrom(-600);
                 list->setContentOffset({0, -300});
             },
             true},
            {"moved by the game",
             [&]
             {
                 throwFrom(-600);
                 list->setContentOffsetInDuration({0, -300}, 1);
                 stage.pass(0.5f);
             },
             true},
        };
        for (const auto& [what, move, presses] : cases)
        {
            SCOPED_TRACE(what + std::string(", ") + std::to_string(priority));
            move();
            // Read before the finger comes down: a list that was caught must still be at this
            // place a tenth of a second later, with the finger resting on it.
            const Point caught = list->getContentOffset();
            stage.down({50, 150});
            if (!presses)
            {
                stage.pass(0.1f);
                EXPECT_EQ(list->getContentOffset(), caught);
            }
            stage.up();
            EXPECT_EQ(listener.take().size(), presses ? 2u : 0u);
            // After a second the motion is over, and the same tap must press the button again in
            // all four cases.
            stage.pass(1);
            stage.tap({50, 150});
            EXPECT_THAT(listener.take(), ElementsAre(1, 32));
        }

        // What lies on the list, not in it, is pressed as ever.
        throwFrom(-600);
        Button* fixed = button({50, 150});
        stage.tap({50, 150});
        EXPECT_THAT(listener.take(), ElementsAre(1, 32)) << priority;
        fixed->removeFromParent();
        list->removeFromParent();
    }
}

TEST_F(ButtonTest, ShowsTitleAndColourOfItsState)
{
    // Without a factory the title is a SystemLabel, which the cast below relies on.
    Button::setTitleFactory(nullptr); // the game sets one
    Button* titled = button({100, 100});
    titled->setTitleForState("Build", ControlState::normal);
    titled->setTitleForState("Busy", ControlState::disabled);
    titled->setTitleColorForState({255, 0, 0}, ControlState::disabled);
    auto* label = dynamic_cast<SystemLabel*>(titled->getTitleLabel());
    ASSERT_TRUE(label);
    EXPECT_STREQ(label->getString(), "Build");
    EXPECT_EQ(label->getPosition(), Point(50, 25));

    // What views do to a title lasts through every state.
    label->setFontSize(17);
    label->setPosition(30, 20);
    titled->setEnabled(false);
    EXPECT_EQ(titled->getTitleLabel(), label);
    EXPECT_STREQ(label->getString(), "Busy");
    EXPECT_EQ(label->getColor(), (Color3B{255, 0, 0}));
    titled->setEnabled(true);
    EXPECT_STREQ(label->getString(), "Build");
    EXPECT_EQ(label->getColor(), Color3B());
    EXPECT_EQ(label->getFontSize(), 17);
    EXPECT_EQ(label->getPosition(), Point(30, 20));
    EXPECT_EQ(titled->getTitleForState(ControlState::highlighted), "Build");

    // The label is the one the button already holds. Handing it over again must neither lose it
    // nor put it back in the middle.
    titled->setTitleLabelForState(label, ControlState::normal);
    EXPECT_EQ(label->getPosition(), Point(30, 20));
    EXPECT_EQ(titled->getTitleLabelForState(ControlState::normal), label);
}

TEST_F(ButtonTest, StretchesTheBackgroundOfItsState)
{
    Button* stretched = Button::create(NineSprite::create());
    stage.scene->addChild(stretched);
    NineSprite* pressedLook = NineSprite::create();
    stretched->setBackgroundSpriteForState(pressedLook, ControlState::highlighted);
    // The size has to reach both backgrounds, also the one that is not shown until the button is
    // highlighted.
    stretched->setPreferredSize({230, 70});
    EXPECT_EQ(stretched->getContentSize(), Size(230, 70));
    EXPECT_EQ(stretched->getBackgroundSprite()->getContentSize(), Size(230, 70));
    stretched->setHighlighted(true);
    EXPECT_EQ(stretched->getBackgroundSprite(), pressedLook);
    EXPECT_EQ(pressedLook->getContentSize(), Size(230, 70));

    // Colour and opacity reach background and title, never other children.
    Sprite* icon = Sprite::create();
    stretched->addChild(icon);
    stretched->setTitleForState("Go", ControlState::normal);
    stretched->setOpacity(2);
    EXPECT_EQ(pressedLook->getDisplayedOpacity(), 2);
    EXPECT_EQ(dynamic_cast<ColorProtocol*>(stretched->getTitleLabel())->getDisplayedOpacity(), 2);
    EXPECT_EQ(icon->getDisplayedOpacity(), 255);
    // The normal background was not on show when the opacity was set, yet it has to appear with 2.
    stretched->setHighlighted(false);
    EXPECT_EQ(stretched->getBackgroundSprite()->getDisplayedOpacity(), 2);
}

TEST_F(ButtonTest, TakesItsTitlesFromTheFactory)
{
    // The angle brackets and the doubled size, 20 to 40, are marks that prove the label came from
    // here. Having no background, the button takes the size of its title.
    Button::setTitleFactory([](const std::string& text, const std::string&, float size) -> Node*
                            { return SystemLabel::create("<" + text + ">", "", size * 2); });
    Button* made = Button::create("Go", "Arial", 20);
    Button::setTitleFactory(nullptr);
    auto* label = dynamic_cast<SystemLabel*>(made->getTitleLabel());
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getFontSize(), 40);
    EXPECT_STREQ(label->getString(), "<Go>");
    EXPECT_EQ(made->getContentSize(), label->getContentSize());
}

TEST_F(SliderTest, RaisesOneEventForEverySetting)
{
    Slider* set = slider();
    set->setLimitMoveValue(10);
    // The rows run on the same slider and in order. Values are held within the range, and a
    // setting raises one event even if the value stays the same. Raising the minimum to 0.25 lifts
    // the value from 0, and with the maximum there too nothing but 0.25 is left, whatever is set.
    const struct
    {
        const char* what;
        std::function<void()> change;
        float value;
    } cases[] = {
        {"in range", [&] { set->setValue(0.5f); }, 0.5f},
        {"to the same", [&] { set->setValue(0.5f); }, 0.5f},
        {"too much", [&] { set->setValue(7); }, 1},
        {"too little", [&] { set->setValue(-7); }, 0},
        {"no number", [&] { set->setValue(std::nanf("")); }, 0},
        {"minimum", [&] { set->setMinimumValue(0.25f); }, 0.25f},
        {"maximum", [&] { set->setMaximumValue(0.25f); }, 0.25f},
        {"in an empty range", [&] { set->setValue(1); }, 0.25f},
    };
    for (const auto& [what, change, value] : cases)
    {
        change();
        EXPECT_EQ(set->getValue(), value) << what;
        EXPECT_THAT(listener.take(), ElementsAre(ControlEvent::valueChanged)) << what;
    }

    // A handler that corrects the value hears of that too.
    set->setMaximumValue(1);
    // Drops the event that the new maximum has just raised.
    listener.take();
    // Setting 0.9 calls the handler, which sets 0.5 and is thereby called again from within. That
    // second call finds nothing above 0.5 and ends the chain, so there are two events.
    listener.then = [&]
    {
        if (set->getValue() > 0.5f)
            set->setValue(0.5f);
    };
    set->setValue(0.9f);
    EXPECT_EQ(set->getValue(), 0.5f);
    EXPECT_EQ(listener.take().size(), 2u);
}

TEST_F(SliderTest, FollowsTheFinger)
{
    Slider* slid = slider();
    slid->setLimitMoveValue(10);
    stage.down({100, 10});
    // With a margin of 10 at both ends the thumb has 200 - 20 = 180 to travel: (100 - 10) / 180 =
    // 0.5.
    EXPECT_EQ(slid->getValue(), 0.5f);
    stage.move({500, 300});
    EXPECT_EQ(slid->getValue(), 1);
    stage.up();
    // One event came from the touch and one from the move, which was held at the end of the track.
    // Lifting the finger adds none.
    EXPECT_EQ(listener.take().size(), 2u);
    slid->setEnabled(false);
    stage.tap({100, 10});
    EXPECT_EQ(slid->getValue(), 1);
}

TEST_F(SliderTest, InAListLeavesTheFingerThatScrolls)
{
    const Point start(50, 150);
    // The first clear movement decides who gets the finger. By (1, 20) it goes up, so the list
    // scrolls and the slider returns to 0. By (15, 3) it goes sideways, so the slider keeps it
    // even when it climbs later. No margin is set here, so x = 50 means 50 / 200 = 0.25 and x =
    // 150 means 0.75.
    const struct
    {
        const char* what;
        std::vector<Point> way;
        float value;
        bool scrolls;
    } cases[] = {
        {"a tap", {}, 0.25f, false},
        {"a tap that trembles", {{54, 155}}, 0.27f, false},
        {"a drag", {{51, 170}, {52, 200}, {150, 210}}, 0, true},
        {"a slide that strays", {{65, 153}, {100, 190}, {150, 200}}, 0.75f, false},
    };
    // The list is asked before the slider, or after it.
    for (const int priority : {0, 2})
    {
        auto* list = ScrollView::create({400, 300});
        list->setContentSize({400, 1000});
        list->setDirection(ScrollDirection::vertical);
        list->setTouchPriority(priority);
        stage.scene->addChild(list);
        Slider* slid = slider(200, list);
        slid->setPosition(Point(100, 500));
        for (const auto& [what, way, value, scrolls] : cases)
        {
            // Puts the middle of the slider at 500 - 350 = 150, the height of the starting point,
            // and undoes what the row before has moved.
            list->setContentOffset({0, -350});
            slid->setValue(0);
            stage.down(start);
            for (const Point& place : way)
                stage.move(place);
            stage.up();
            EXPECT_FLOAT_EQ(slid->getValue(), value) << what << ", " << priority;
            EXPECT_EQ(list->getContentOffset().y != -350, scrolls) << what << ", " << priority;
        }

        // A finger that stops the list means nothing else.
        slid->setValue(0);
        // The list is thrown beside the slider, which ends at x = 200. The first tap then stops
        // the glide and leaves the value at 0, the second sets 0.5.
        stage.down({300, 100});
        stage.pass(Stage::frame);
        stage.move({300, 112});
        stage.up();
        for (const float value : {0.f, 0.5f})
        {
            stage.pass(0.1f);
            // The list has glided to a place the test does not know, so the middle of the track is
            // converted to stage coordinates at the moment of the tap.
            stage.tap(slid->convertToWorldSpace({100, 10}));
            EXPECT_FLOAT_EQ(slid->getValue(), value) << priority;
        }
        list->removeFromParent();
    }
}

namespace
{
// A slider that places its thumb by itself, from the fraction of the value and a width that the
// test sets. Both counters are open so that the test can see whether the base class calls the
// layout.
class BarSlider : public Slider
{
public:
    int layouts = 0;
    float width = 0;

protected:
    void layoutSubviews() override
    {
        // Counted ahead of the check, so a call that comes while parts or width are still missing
        // counts as well.
        ++layouts;
        // With width 300 and margin 10 the thumb travels 280: 0 gives 10, 0.5 gives 150 and 1
        // gives 290.
        if (m_thumb && m_progress && m_background && width > 0)
            m_thumb->setPositionX((width - 2 * m_limitMove) * getFraction() + m_limitMove);
    }

public:
    float thumb() const { return m_thumb->getPositionX(); }
};
} // namespace

TEST_F(SliderTest, CanBeLaidOutByASubclass)
{
    auto* bar = new BarSlider;
    ASSERT_TRUE(bar->initWithSprites(Sprite::create(), Sprite::create(), Sprite::create()));
    EXPECT_GT(bar->layouts, 0);
    bar->width = 300;
    bar->setLimitMoveValue(10);
    for (const auto& [value, x] : {std::pair(0.f, 10.f), {1.f, 290.f}, {0.5f, 150.f}})
    {
        bar->setValue(value);
        EXPECT_EQ(bar->thumb(), x);
    }
    bar->release();
}

namespace
{
class Writer : public EditBoxDelegate
{
public:
    void editBoxEditingDidBegin(EditBox*) override { calls.push_back("begin"); }
    void editBoxEditingDidEnd(EditBox*) override { calls.push_back("end"); }
    void editBoxTextChanged(EditBox* box, const std::string& text) override
    {
        calls.push_back("changed " + text);
        // Changes the text from inside the notification. The box must not report this as another
        // change, or the calls would go on without end.
        box->setText(text + "!");
    }
    void editBoxReturn(EditBox*) override { calls.push_back("return"); }
    std::vector<std::string> take() { return std::exchange(calls, {}); }

    std::vector<std::string> calls;
};
} // namespace

TEST_F(ControlTest, EditBoxIsFilledByThePlatform)
{
    // Static, so that the opener can store the request without capturing anything.
    static EditBoxRequest asked;
    EditBox::setOpener([](const EditBoxRequest& request) { asked = request; });
    EditBox* box = EditBox::create({200, 40}, NineSprite::create());
    Writer writer;
    box->setDelegate(&writer);
    box->setPosition(Point(100, 100));
    box->setMaxLength(4);
    box->setInputMode(EditBox::modeDigits);
    box->setReturnType(EditBox::returnSend);
    box->setText("12");
    stage.scene->addChild(box);
    // Text set by code raises no call to the delegate.
    EXPECT_THAT(writer.take(), IsEmpty());

    stage.tap({100, 100});
    EXPECT_TRUE(box->isEditing());
    EXPECT_EQ(asked.text, "12");
    EXPECT_EQ(asked.inputMode, 2);
    EXPECT_EQ(asked.returnType, 2);
    EXPECT_EQ(asked.maxLength, 4);
    // The limit of 4 counts characters and not bytes: the four letters that stay take 8 bytes in
    // UTF-8. It applies to what was typed, since the exclamation mark set by the delegate remains
    // as a fifth character. True adds the call for return.
    EditBox::inputEnded("äöüßxyz", true);
    EXPECT_THAT(writer.take(), ElementsAre("begin", "changed äöüß", "end", "return"));
    EXPECT_EQ(box->getText(), "äöüß!");

    box->openInput();
    EditBox::inputEnded("äöüß!", false);
    // No box is being edited any more, so this answer is dropped.
    EditBox::inputEnded("late", true);
    EXPECT_THAT(writer.take(), ElementsAre("begin", "changed äöüß", "end"));

    // A box that closed with its view gets no answer.
    box->openInput();
    // Leaving the stage ends the editing without a word to the delegate, so begin is not followed
    // by end and the answer finds no box.
    box->removeFromParent();
    stage.pass(Stage::frame);
    EditBox::inputEnded("7", true);
    EXPECT_THAT(writer.take(), ElementsAre("begin"));
    EditBox::setOpener(nullptr);
}

TEST_F(ControlTest, MenuActivatesTheItemUnderTheFinger)
{
    MenuItem* items[2];
    for (int i = 0; i < 2; ++i)
    {
        items[i] = MenuItem::create(&listener, &Listener::activated);
        items[i]->setContentSize({50, 50});
        // The items cover x 0 to 50 and 100 to 150.
        items[i]->setPosition(Point(25 + 100 * i, 25));
    }
    Menu* menu = Menu::create({items[0], items[1]});
    stage.scene->addChild(menu);

    stage.down({25, 25});
    EXPECT_TRUE(items[0]->isSelected());
    // The selection follows the finger from item to item, and what fires is the item under it when
    // it lifts, not the one where it began.
    stage.move({125, 25});
    EXPECT_FALSE(items[0]->isSelected());
    EXPECT_TRUE(items[1]->isSelected());
    stage.up();
    // Emptied here, so that the check at the end concerns the three taps that follow.
    EXPECT_THAT(std::exchange(listener.items, {}), ElementsAre(items[1]));
    EXPECT_FALSE(items[1]->isSelected());

    items[1]->setEnabled(false);
    stage.tap({125, 25});
    menu->setEnabled(false);
    stage.tap({25, 25});
    // Enabled again first, so that hiding alone has to stop the last tap.
    menu->setEnabled(true);
    menu->setVisible(false);
    stage.tap({25, 25});
    EXPECT_THAT(listener.items, IsEmpty());
}
