/*
 * Declares a dialog that just shows text: twenty labels from the layout, and no button handlers of
 * its own.
 */
#pragma once

#include "view/popup/friends/InvitationDialog.h"

class CCLabelQJ;

/** What invitations bring. */
class InviteRewardInfoView : public InvitationDialog
{
public:
    static InviteRewardInfoView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_infoLabel[20];
};
