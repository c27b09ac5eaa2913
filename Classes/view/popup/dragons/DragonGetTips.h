#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class Sprite;

/** The first dragon egg on the display. It lights up when it can be fetched. */
class DragonGetTips : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static DragonGetTips* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    /** Each behind the one before. */
    void addEffect(const char* layout);
    void onEnterFrame(float seconds);
    void showDragonCdView(float delay);

    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_touchNode;
    Bound<Sprite> m_textBg;
    int m_nextZ = 0;
    bool m_isReady = false;
};
