#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJTTF;

/** What an applicant has written. */
class AllianceApplyMessageView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceApplyMessageView* create(const std::string& message);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& message);

    Bound<Node> m_bgNode;
    Bound<CCLabelQJTTF> m_messageLabel;
};
