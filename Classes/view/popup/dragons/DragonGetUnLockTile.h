#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class VoidCallback;

/** Announces over the whole display that the player has got an egg, or a dragon, which then flies to its
 * place. */
class DragonGetUnLockTile : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** In the display: of the panel that announces the egg, and before it of the clock that brings it. */
    static constexpr int eggPanelTag = 30021;

    static DragonGetUnLockTile* create();
    /** The button, whatever the name. */
    Node* getGuideNode(const std::string& name);
    /** Until then the button moves. */
    bool hasSettled() const;
    /** Called after the flight; without it the buttons do nothing. */
    void setCallBack(VoidCallback* callback);
    VoidCallback* getCallBack() const { return m_callback; }
    void setFlyWorldPoint(const Point& point) { m_flyWorldPoint = point; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool covers(Touch* touch) override;
    void cleanup() override;

private:
    bool init() override;
    void setBClickTrue() { m_canClick = true; }
    /** The scene has played, or the player does not want to wait for it. */
    void moveDownToTop();
    void endShow();
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onGetBtnClick(RefObject* sender, unsigned event);
    void runGetAct();
    void closeSelf();

    Bound<CCLabelQJ> m_tips;
    Bound<Button> m_clostBtn;
    Bound<Button> m_getBtn;
    Bound<Node> m_flyNode;
    Bound<Node> m_hideNode;
    Bound<Node> m_effNode;
    Bound<Node> m_allContainer;
    Bound<Node> m_mask;
    CCSafeObject<VoidCallback> m_callback;
    Point m_flyWorldPoint;
    bool m_isSettling = false;
    bool m_canClick = false; // not in the first second
};
