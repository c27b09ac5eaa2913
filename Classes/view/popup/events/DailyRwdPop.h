#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class CCLabelQJ;

/** The one thing that a day of the daily sign-in brings. */
class DailyRwdPop : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** Null for a day without rewards. */
    static DailyRwdPop* create(int day);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int day);

    Bound<Node> m_touchNode;
    Bound<Node> m_bgNode;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
};
