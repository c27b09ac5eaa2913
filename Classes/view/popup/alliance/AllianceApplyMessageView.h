/*
 * Declares a popup that only displays a message handed to create; it has no buttons of its own and
 * relies on TapBeside for closing.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/BoundLabel.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

/** What an applicant has written. */
class AllianceApplyMessageView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static AllianceApplyMessageView* create(const std::string& message);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& message);

    Bound<Node> m_bgNode;
    BoundLabel m_messageLabel;
};
