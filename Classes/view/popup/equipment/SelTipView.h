#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>

class Button;
class CCLabelQJ;
class Sprite;

/** Chooses by site and material what the `EquipmentListView` shows. */
class SelTipView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** What is chosen at first: the last one with -1, else the one whose key is greater by 1. */
    static SelTipView* create(int weap, int mate);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** The layout numbers its choices; their numbers are the keys. */
    using Choices = std::map<int, Node*>;

    bool init(int weap, int mate);
    static void choose(const Choices& choices, int key, int& chosen, Node* tick);
    static bool chooseTouched(const Choices& choices, Touch* touch, int& chosen, Node* tick);
    void onClickOKBtn(RefObject* sender, unsigned event);
    void onClickCancelBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<Button> m_okBtn;
    Bound<Button> m_cancelBtn;
    Bound<Sprite> m_weapOk;
    Bound<Sprite> m_mateOK;
    Choices m_weapNodes;
    Choices m_mateNodes;
    int m_weapId = 0;
    int m_mateId = 0;
};
