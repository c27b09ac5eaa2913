#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;

/** Invites the player to shake the phone: once its picture has come, a banner slides open for a while. */
class QJShakeGuideLayer : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** Among the user defaults: the world time of its last showing, or -1 when it is due. */
    static constexpr const char* lastShownKey = "shakeTime";

    static QJShakeGuideLayer* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool initData();
    void loadPicture();
    bool isPicBack() { return m_head->getChildrenCount() > 0; }
    void monitorPic(float seconds);
    void onGameTick(float seconds);
    void removeOneself(float seconds);

    Bound<Node> m_head;
    Bound<Node> m_bgNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_hintText;
    Node* m_clipNode = nullptr; // a child
    int m_visibleWidth = 0;
    int m_startTime = 0; // seconds of the world clock
};
