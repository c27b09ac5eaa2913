#pragma once

#include "Ext/Bindings.h"

class CCClipNode;
class CCLabelQJ;
class Touch;

/** How likely a forging gives one colour: a diamond that fills from below. */
class EquipColorCell : public Node, public LayoutOwner
{
public:
    static EquipColorCell* create(int color);
    /** In percent. Only for its own colour. */
    void setData(int color, float probability);
    bool isTouchIn(Touch* touch) const;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int color);

    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_barNode;
    Bound<Node> m_touchNode;
    CCSafeObject<CCClipNode> m_clipNode;
    int m_colorIndex = 0;
    Size m_diamondSize;
};
