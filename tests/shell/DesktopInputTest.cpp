/*
 * Plays the part of the desktop window: events go through the Java bridge to the input handler,
 * and the tests look at what they do to the city, the popups, the accelerometer and an edit box.
 * The wheel zooms, F2 leaves the game and returns to it, F3 shakes the device. After each event
 * time has to pass before the result is read, since the effects spread over several frames.
 */
#include "Ext/Everyday.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/input/Accelerometer.h"
#include "engine/platform/JavaBridge.h"
#include "engine/platform/desktop/DesktopSurface.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/MoveToView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

namespace
{
constexpr int keyF2 = 0xffbf;
constexpr int keyF3 = 0xffc0;

class Window : public Player
{
protected:
    // What the numbers mean depends on the kind: x, y and notches for the wheel, x and y for a
    // touch, the key and what it types for a key. A call that cannot be made fails the test.
    static void happens(DesktopEvent::Kind kind, int first, int second = 0, int third = 0)
    {
        EXPECT_TRUE(JavaBridge::run({"DesktopInput", "handle", "(IIII)V"}, static_cast<int>(kind), first,
                                    second, third));
    }
    float zoomAfterWheel(int notches)
    {
        happens(DesktopEvent::wheelTurned, width / 2, height / 2, notches);
        pass(500ms);
        return city()->getTouchLayerScale();
    }
    // Has the sensor sampled once before each frame at the time of Clock, so that a shake moves on
    // as the tests let time pass.
    void beforeFrame() override
    {
        Player::beforeFrame();
        JavaBridge::run({"org/glintbox/lib/MotionSensor", "sample", "(J)V"},
                        static_cast<jlong>(Clock::milliseconds()));
    }
};
} // namespace

TEST_F(Window, TheWheelZoomsTheCityButNotWhileTheGameIsLeft)
{
    const float start = city()->getTouchLayerScale();
    EXPECT_GT(zoomAfterWheel(1), start * 1.1f);
    EXPECT_NEAR(zoomAfterWheel(-1), start, 0.01f);
    EXPECT_EQ(popups(), 0);

    // The same key toggles: while inBackground is set the wheel must leave the scale alone, and
    // after the second press it works again.
    happens(DesktopEvent::keyPressed, keyF2);
    EXPECT_TRUE(GlobalData::shared()->inBackground);
    EXPECT_NEAR(zoomAfterWheel(1), start, 0.01f);
    happens(DesktopEvent::keyPressed, keyF2);
    EXPECT_FALSE(GlobalData::shared()->inBackground);
    EXPECT_GT(zoomAfterWheel(1), start * 1.1f);
}

// Tries the wheel on a building's button, on both sides of it and at another spot. The point under
// the mouse has to stay there while the scale changes, and no turn may count as a press.
TEST_F(Window, TheWheelZoomsWhereItPointsAndPressesNothing)
{
    BuildFree* archers = findAll<BuildFree>(city()).back();
    const Button* button = findIn<Button>(archers);
    const Size size = button->getContentSize();
    const Point sign = button->convertToWorldSpace({size.width / 2, size.height / 2});
    const Point besideHospital(285, 134); // and beside the quest's bar
    for (const Point& mouse : {sign, sign - Point(60, 0), sign + Point(60, 0), besideHospital})
    {
        const auto turn = [&](int notches)
        {
            // The window counts y from its top edge and the scene from the bottom, hence the
            // subtraction.
            happens(DesktopEvent::wheelTurned, static_cast<int>(mouse.x), height - static_cast<int>(mouse.y),
                    notches);
            pass(1s);
        };
        const float start = city()->getTouchLayerScale();
        // Kept in the building's own coordinates, which do not change with the zoom; turned back
        // into world coordinates afterwards it must lie within 1 of the mouse.
        const Point under = archers->convertToNodeSpace(mouse);
        turn(1);
        EXPECT_GT(city()->getTouchLayerScale(), start * 1.1f) << mouse.x;
        EXPECT_LT(archers->convertToWorldSpace(under).distance(mouse), 1) << mouse.x;
        EXPECT_FALSE(UIComponent::getInstance()->getFunBuildBtnview()->isVisible()) << mouse.x;
        EXPECT_EQ(popups(), 0) << mouse.x;
        // Brings the scale back, so that the next point does not start from a city that is already
        // enlarged.
        turn(-1);
    }

    const float start = city()->getTouchLayerScale();
    YesNoDialog::show("Stay?");
    pass(1s);
    // Beside the open dialog a turn must neither reach the city behind it nor close the dialog as
    // a touch outside might.
    happens(DesktopEvent::wheelTurned, 5, height / 2, 1);
    pass(1s);
    EXPECT_EQ(popups(), 1);
    EXPECT_FLOAT_EQ(city()->getTouchLayerScale(), start);
}

TEST_F(Window, AKeyShakesTheDeviceToAndFroAndLetsItRest)
{
    struct Hand : AccelerometerDelegate
    {
        void didAccelerate(const Acceleration& sample) override
        {
            // Writes each sample as one sign: beyond 2 to either side it is a swing, anything
            // between is rest.
            felt += sample.x > 2 ? '>' : sample.x < -2 ? '<' : '.';
        }
        std::string felt;
    } hand;

    // Nobody listens yet, so this shake must be lost and not be delivered to the delegate that is
    // set afterwards.
    happens(DesktopEvent::keyPressed, keyF3);
    Accelerometer::shared()->setDelegate(&hand);
    Accelerometer::shared()->setInterval(1.0f / 30);
    pass(1s);
    EXPECT_EQ(hand.felt, "") << "shaken before anybody listened";

    happens(DesktopEvent::keyPressed, keyF3);
    pass(2s);
    // At least three swings to and fro and then seven samples of rest, as in "><><><.......". The
    // whole string has to match, so a swing after the rest would fail.
    EXPECT_THAT(hand.felt, testing::MatchesRegex("(><){3,}[.]{7,}"));
}

TEST_F(Window, AFingerBesideAnOpenEditBoxEndsItWithWhatWasTyped)
{
    constexpr int keyEscape = 0xff1b;
    MoveToView* view = MoveToView::create();
    openPopup(view);
    pass(1s);
    const CCSafeObject<EditBox> box = findIn<EditBox>(view);
    touch(box);
    happens(DesktopEvent::keyPressed, '7', '7');
    pass(100ms);
    // A touch in the corner, away from the box, has to end the editing and keep the typed 7.
    happens(DesktopEvent::touchBegan, 2, 2);
    happens(DesktopEvent::touchEnded, 2, 2);
    pass(1s);
    // Only the last character is compared, as the box may hold text before the typing begins.
    EXPECT_EQ(box->getText().back(), '7');
    openPopup(MoveToView::create());
    pass(1s);
    const int before = popups();
    // If the box still took the keys, Escape would go to it and the popup opened last would stay.
    happens(DesktopEvent::keyPressed, keyEscape);
    pass(1s);
    EXPECT_LT(popups(), before) << "the box still had the key";
}
