/*
 * Declares a popup that keeps just two nodes of its layout: the container for the VIP page and the
 * background that is stretched.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class NineSprite;

/** The VIP screen within a panel's frame. */
class VipMainView : public PopupBaseView, public LayoutOwner
{
public:
    static VipMainView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init() override;

    Bound<Node> m_listContainer;
    Bound<NineSprite> m_buildBG;
};
