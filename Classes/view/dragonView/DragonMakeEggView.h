#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class NineSprite;

/** The egg workshop. It has a title so far. */
class DragonMakeEggView : public PopupBaseView, public LayoutOwner
{
public:
    static DragonMakeEggView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onOKClick(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Button> m_OKBtn;
};
