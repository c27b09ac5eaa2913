#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

class CCLabelQJ;
class NineSprite;

/** A bubble at the board of the world's tasks that shows itself from time to time. */
class WorldTaskTalkNotice : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static WorldTaskTalkNotice* create();
    bool init() override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void playTalkAct();
    void show() { setVisible(true); }
    void hide() { setVisible(false); }

    Bound<NineSprite> m_bg9Spr;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_touchNode;
};
