#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

/** Coins leap from the gold mine's box, the more the higher the multiplier. It plays once and is gone. */
class FBOpenBoxAni : public CCAniNode, public LayoutOwner
{
public:
    static FBOpenBoxAni* create(int multiple);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool initFBOpenBoxAni(int multiple);
    void onDelete();

    int m_multiple = 1;
    Bound<Node> m_oneNode;
    Bound<Node> m_twoNode;
    Bound<Node> m_fiveNode;
    Bound<Node> m_tenNode;
    Bound<Node> m_mutiNode;
};
