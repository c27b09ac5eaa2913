#pragma once

#include "view/popup/settings/ModeratorPanel.h"

/** What moderators do, and how one becomes one. */
class IntroPopUpView : public ModeratorPanel
{
public:
    static IntroPopUpView* create();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void addText();

    Bound<Node> m_container;
};
