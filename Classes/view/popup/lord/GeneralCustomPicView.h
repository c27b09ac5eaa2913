#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class LayerColor;

/** Asks whence the player's own picture comes. It goes when the shell has the photo. */
class GeneralCustomPicView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static GeneralCustomPicView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onGetCustomPicClick(RefObject* sender, unsigned event);
    void doGetPicAction();
    void onGetPicBack(RefObject* unused);

    int m_source = 0; // the tag of the button: 0 the camera, 1 the album
    Bound<Node> m_touchNode;
    Bound<Node> m_resetNode;
    Bound<Button> m_pictureBtn;
    Bound<Button> m_cemaraBtn;
    Bound<CCLabelQJ> m_alertTTF;
    Bound<LayerColor> m_bgColor;
};
