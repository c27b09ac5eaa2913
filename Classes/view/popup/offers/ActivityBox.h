#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <string>

class CCLabelQJ;

/** The offer of the day on the display. Null without one. */
class ActivityBox : public CCAniNode, public LayoutOwner
{
public:
    /** The display tells one box from the next by the tag; they look the same. */
    static ActivityBox* create(int tag);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void addLook(const std::string& popupImage);
    void onEnterFrame(float seconds);

    std::string m_packId;
    Bound<CCLabelQJ> m_timeLabel;
};
