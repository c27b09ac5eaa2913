/*
 * Declares the popup for entering a code; the layout has to bind its nodes before the input box
 * can be put into m_editNode.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class EditBox;
class NineSprite;
class ValueDict;

/** Takes a gift code. What it holds comes from the server by itself. */
class CDkeyPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CDkeyPopUpView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void checkCanUse(float seconds);
    // Reached from ccTouchEnded, not from a control handler of the button.
    void onBtnOkClick();
    void getRewardCallBack(ValueDict* params);

    Bound<NineSprite> m_background;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Button> m_btnOk;
    Bound<Node> m_editNode;
    // The pointer does not own the box, so it is good only while m_editNode keeps it.
    EditBox* m_codeBox = nullptr; // a child of m_editNode
};
