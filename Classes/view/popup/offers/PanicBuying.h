#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <string>

class CCLabelQJ;

/** The flash sale on the display. Null while there is none. */
class PanicBuying : public CCAniNode, public LayoutOwner
{
public:
    static PanicBuying* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init() override;
    void limitNumChange(RefObject* object);
    void onEnterFrame(float seconds);
    void requestLimitNum(float seconds);

    std::string m_packId;
    Bound<CCLabelQJ> m_numLabel;
};
