#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** The task to give the game five stars. */
class FiveStarTaskView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static FiveStarTaskView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onGoClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Button> m_goBtn;
    Bound<Node> m_touchNode;
};
