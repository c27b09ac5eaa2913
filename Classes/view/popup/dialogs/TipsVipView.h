#pragma once

#include "view/popup/dialogs/TipBase.h"

#include <string>

class Button;

/** A tip with a title and an OK button. */
class TipsVipView : public TipBase
{
public:
    static TipsVipView* create(const std::string& title, const std::string& message);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& title, const std::string& message);

    Bound<Button> m_btnOk;
    Bound<CCLabelQJ> m_msgLabelTitle;
    Bound<Node> m_upNode; // the title; the message hangs from its place
};
