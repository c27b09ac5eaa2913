#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Asks where the alliance's item moves the city: into the territory, or to the leader. */
class AllianceMoveCityConfirmView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceMoveCityConfirmView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void find(int place);
    void onClickTerMoveBtn(RefObject* sender, unsigned event);
    void onClickHeadMoveBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_desLabel;
    Bound<Button> m_terMoveBtn;
    Bound<Button> m_headMoveBtn;
    Bound<Node> m_touchNode;
};
