#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/input/TouchDelegate.h"

class Node;
class PopupBaseView;

/** In `TouchDelegate`'s place among the bases of a popup that a tap beside its panel closes. */
class TapBeside : public TouchDelegate
{
public:
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    /** Say it in `init`, once the layout is there: `closeBeside(this, m_touchNode)`. */
    void closeBeside(PopupBaseView* popup, Node* panel, int priority = 1);

    CCSafeObject<Node> m_panel;

private:
    PopupBaseView* m_popup = nullptr;
};

/** For a popup that a tap beside its panel closes, but not a finger that slides out of it. */
class TapBegunBeside : public TapBeside
{
public:
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
};
