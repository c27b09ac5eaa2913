#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

/** The medals of the player whose profile is shown. */
class MedalNewView : public PopupBaseView, public LayoutOwner
{
public:
    static MedalNewView* create();
    void getData(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<Node> m_listNode;
    Bound<Node> m_viewNode;
};
