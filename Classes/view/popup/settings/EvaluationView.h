#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;

/** Asks whether the player wants to rate the game: never, not now, or now. */
class EvaluationView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static EvaluationView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum Choice
    {
        never,
        close,
        rate
    };

    bool init() override;
    void onBtnClick(int choice);
    static void sendCmd();

    Bound<CCLabelQJ> m_titileTTF;
    Bound<CCLabelQJ> m_infoTTF;
    Bound<CCLabelQJ> m_btnTTF[3];
    Bound<Node> m_touchNode;
    Bound<Node> m_choiceNodes[3];
    Bound<Node> m_infoNode;
};
