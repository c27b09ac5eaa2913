#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** The door to the trial: it starts a new one, or leads back to the board of the one that goes on. */
class Training1View : public PopupBaseView, public LayoutOwner
{
public:
    static Training1View* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    void placeParts();
    void refreshInterface();
    void setMyType();
    void setButtonTitle();
    /** No trial goes on. */
    bool canStart() const;

    void onOKClick(RefObject* sender, unsigned event);
    void onGetMsgTrialStartSuc(RefObject* object);
    void onGetMsgTrialFininshSuc(RefObject* object);

    void showCountDown();
    void setCountLabel(RefObject* digit);
    void openTraining2View();

    Bound<NineSprite> m_bg;
    Bound<Sprite> m_buildBg;
    Bound<Node> m_middleNode;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Node> m_bottomNode;
    Bound<Button> m_OKBtn;
    Bound<Node> m_countNode;
    Bound<Sprite> m_woman;
    int m_state = 0; // an ActivityController::TrialState
};
