/*
 * Gives signs two shared parts: an endless wobble run as an action on the node, and a blank button
 * for the sign to fill.
 */
#include "scene/cropscene/CitySigns.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"

void wobbleForEver(Node* node, float rest)
{
    const auto turn = [](float degrees) { return RotateBy::create(0.1f, degrees); };
    // The turns add up to zero (15 - 30 + 22 - 14 + 7), so repeating them doesn't tilt the node
    // further.
    node->runAction(RepeatForever::create(
        Sequence::create(turn(15), turn(-30), turn(22), turn(-14), turn(7), DelayTime::create(rest))));
}

Button* createSignButton()
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    button->setPreferredSize(Size(88, 100));
    button->setAnchorPoint(Point(0.5f, 0));
    button->setPosition(0, 0);
    button->setTouchPriority(4);
    return button;
}
