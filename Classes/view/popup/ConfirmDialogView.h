#pragma once

#include "engine/base/Handler.h"
#include "engine/input/TouchDelegate.h"
#include "engine/layout/LayoutOwner.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Asks whether to pay missing resources with gold. The opener's action, called on OK, does the paying. */
class ConfirmDialogView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Missing amounts and their price in gold. Texts that are not empty replace the usual ones. */
    static ConfirmDialogView* create(int food, int wood, int iron, int stone, int money, int gold,
                                     RefObject* target, Handler<> selector, const std::string& tipText = "",
                                     const std::string& buttonText = "");
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    void onEnter() override;
    void onExit() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void keyPressedBtnOk(RefObject* sender, unsigned event);
    void keyPressedBtnGo(RefObject* sender, unsigned event);
    void keyPressedBtnCancel(RefObject* sender, unsigned event);
    void onMoveBtnGo(float seconds);

private:
    CCSafeObject<CCLabelQJ> m_tipTxt;
    CCSafeObject<CCLabelQJ> m_needTip;
    CCSafeObject<CCLabelQJ> m_btnTxt;
    CCSafeObject<CCLabelQJ> m_useGoldTxt;
    CCSafeObject<Node> m_resNode;
    CCSafeObject<Node> m_bg;
    CCSafeObject<Button> m_btnOk;
    CCSafeObject<Button> m_btnGo;
    RefObject* m_target = nullptr; // the popup below, which opened this one
    Handler<> m_selector;
    int m_food = 0;
    int m_wood = 0;
    int m_iron = 0;
    int m_stone = 0;
    int m_money = 0;
    int m_gold = 0;
    std::string m_tipText;
    std::string m_buttonText;
};
