#include "scene/cropscene/CitySigns.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/WeakNode.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"

namespace
{
class SignButton : public Button
{
public:
    static SignButton* create(NineSprite* ground)
    {
        return createWith<SignButton>(&Button::initWithLabelAndBackground, nullptr, ground);
    }
    static bool hasTaken(const Touch* touch) { return touch && s_taken.get() == touch; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override
    {
        // Another sign may lie over this one, or the player is choosing a building to move.
        if (hasTaken(touch) || FunBuildController::getInstance()->m_moveMode ||
            !Button::ccTouchBegan(touch, event))
            return false;
        s_taken = touch;
        return true;
    }
    void ccTouchMoved(Touch* touch, TouchEvent* event) override
    {
        constexpr float tapSlop = 14.999f; // from there on the city moves
        if (isTap(touch, tapSlop))
            Button::ccTouchMoved(touch, event);
        else
            ccTouchCancelled(touch, event);
    }

private:
    static inline WeakRef<Touch> s_taken; // the last one
};
} // namespace

void wobbleForEver(Node* node, float rest)
{
    const auto turn = [](float degrees) { return RotateBy::create(0.1f, degrees); };
    node->runAction(RepeatForever::create(
        Sequence::create(turn(15), turn(-30), turn(22), turn(-14), turn(7), DelayTime::create(rest))));
}

Button* createSignButton()
{
    Button* button = SignButton::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    button->setSwallowsTouches(false);
    button->setPreferredSize(Size(88, 100));
    button->setAnchorPoint(Point(0.5f, 0));
    button->setPosition(0, 0);
    button->setTouchPriority(4);
    return button;
}

bool isSignTouched(const Touch* touch)
{
    return SignButton::hasTaken(touch);
}
