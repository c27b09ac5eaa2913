/*
 * Declares a popup that offers two destinations for a city move, each with its own button and
 * click handler. The label, the buttons and the touch node are bound by name through the two
 * resolver overrides, so they can be used only after the layout is loaded.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Asks where the alliance's item moves the city: into the territory, or to the leader. */
class AllianceMoveCityConfirmView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static AllianceMoveCityConfirmView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void find(int place);
    void onClickTerMoveBtn(RefObject* sender, unsigned event);
    void onClickHeadMoveBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_desLabel;
    Bound<Button> m_terMoveBtn;
    Bound<Button> m_headMoveBtn;
    Bound<Node> m_touchNode;
};
