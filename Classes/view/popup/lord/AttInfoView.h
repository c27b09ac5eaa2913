#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class CCLabelQJ;
class Sprite;

/** What an attribute is. A touch beside the panel closes it. */
class AttInfoView : public PopupBaseView, public LayoutOwner, public TapBegunBeside
{
public:
    static AttInfoView* create(int attributeId);
    /** The attribute's picture, as large as fits. */
    static Sprite* createIcon(int attributeId, int size);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int attributeId);

    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Node> m_picNode;
};
