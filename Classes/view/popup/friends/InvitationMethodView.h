#pragma once

#include "view/popup/friends/InvitationDialog.h"

#include <string>

class Button;
class CCLabelQJ;

/** Shows what the game has copied for the player to send to his friends. */
class InvitationMethodView : public InvitationDialog
{
public:
    static InvitationMethodView* create(const std::string& text);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& text);
    void onGoTwitterClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_infoLabel1;
    Bound<CCLabelQJ> m_infoLabel2;
    Bound<Button> m_goTwitterBtn;
    Bound<Node> m_twitterIcon;
};
