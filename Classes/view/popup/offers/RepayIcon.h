#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Node.h"

class CCLabelQJ;

/** That event on the display. */
class RepayIcon : public Node, public LayoutOwner
{
public:
    static RepayIcon* create();
    /** A new level has been reached. */
    void showPartical(bool on);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void onTimer(float seconds);

    Bound<CCLabelQJ> m_lblTime;
    Bound<Node> m_aniNode;
};
