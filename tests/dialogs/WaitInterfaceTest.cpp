/*
 * Checks that the waiting sign keeps touches from what lies under it, and only while and where it
 * should. `isFree` tries a place by putting a button there and tapping it, so the same place can
 * be asked before, during and after the sign.
 */
#include "view/popup/dialogs/WaitInterface.h"
#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"

namespace
{
class Presses : public RefObject
{
public:
    void add(RefObject*, unsigned) { ++count; }
    int count = 0;
};
} // namespace

class WaitInterfaceTest : public Game
{
protected:
    /** Whether a button there can be pressed. */
    bool isFree(const Point& place)
    {
        // The button is taken away again before `presses` goes out of scope, since it holds this
        // local object as its target.
        Presses presses;
        Button* button = Button::create();
        button->setPreferredSize({100, 100});
        button->setPosition(place);
        button->addTargetWithActionForControlEvents(&presses, &Presses::add, ControlEvent::touchUpInside);
        scene()->addChild(button);
        touch(place);
        button->removeFromParent();
        return presses.count == 1;
    }
};

TEST_F(WaitInterfaceTest, BlocksItsAreaFromWhenItShowsUntilItLeaves)
{
    const Point inside(200, 500);
    const Point outside(500, 500);
    WaitInterface* sign = WaitInterface::show(scene(), inside, {200, 200}, 64, 1);
    // The last argument delays the sign by a second, and until then the area must stay usable.
    EXPECT_TRUE(isFree(inside));
    pass(1s);
    EXPECT_FALSE(isFree(inside));
    EXPECT_TRUE(isFree(outside));
    sign->remove();
    // No time passes after `remove`, so the area has to be free at once.
    EXPECT_TRUE(isFree(inside));

    sign = WaitInterface::show(scene(), inside, {200, 200}, -1, 0);
    pass(100ms);
    EXPECT_TRUE(isFree(inside)) << "without a mask";
    sign->remove();
    // Without a parent there is nothing to show the sign on, and the result is null.
    EXPECT_FALSE(WaitInterface::show(nullptr, inside, {200, 200}, 64, 0));
}
