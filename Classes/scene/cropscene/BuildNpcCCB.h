#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

/** Six buttons round a building, all of which lead to its upgrade. A touch on its text closes it. */
class BuildNpcCCB : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static BuildNpcCCB* create();
    bool init() override;
    /** Whoever shows the ring says first whose it is. */
    void onShowByBuild(int buildKey) { m_buildKey = buildKey; }
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void openUpgrade(RefObject* sender, unsigned event);

    int m_buildKey = 0;
    Bound<Node> m_txtNode;
    Bound<Node> m_mainNode;
};
