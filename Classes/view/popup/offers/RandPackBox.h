#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class CCLabelQJ;

/** The random gift pack on the display. Null while nothing else is on sale. */
class RandPackBox : public CCAniNode, public LayoutOwner
{
public:
    static RandPackBox* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_mianfeiLabel;
};
