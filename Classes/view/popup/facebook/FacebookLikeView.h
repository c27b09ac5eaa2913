/*
 * Declares a popup whose widgets and button handler are tied to its layout by name.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Asks the player to like the game's page on the social network. */
class FacebookLikeView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static FacebookLikeView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onGoClick(RefObject* sender, unsigned event);

    /* These are filled while init loads the layout, so they can't be used before that. */
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Button> m_goBtn;
    Bound<Node> m_touchNode;
};
