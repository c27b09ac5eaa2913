#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

class Button;
class CCLabelQJ;
class ValueDict;

/** The player's city was destroyed. It covers the scene, and rebuilding is the only way on. */
class CityCrashView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static CityCrashView* create();
    /** Puts one over the running scene, unless one is there: a city is rebuilt only once. */
    static void show();
    /** At a log-out. */
    static void dismiss();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    bool init() override;
    void onClickButtonRebuild(RefObject* sender, unsigned event);
    void onRebuildCallback(RefObject* result);
    void rebuilt(const ValueDict* city);
    /** The answer was lost, but the log-in data know of the new place. */
    void onDataRenewed(RefObject* nothing);
    void showNewCity();

    Bound<Button> m_buttonRebuild;
    Bound<CCLabelQJ> m_info;
};
