/*
 * Declares the popup in which a player draws a random gift and may buy it. The window itself holds
 * only the bound parts of its layout and one flag; what it shows is read from the controller in
 * setData, which init calls once and the controller's notification calls again after each change.
 * Drawing, asking again after a lost answer and buying are separate handlers.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class BitmapLabel;
class Button;
class CCLabelQJ;
class Sprite;

/** The random gift pack: the server draws what it holds, as often as the player likes. */
class RandPackView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static RandPackView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    // Serves as the observer and is also called directly with null; the argument is not used.
    void setData(RefObject* object);
    void showReward(int slot);
    static void showEffect(Node* node, float delay);
    void showTipItem(const std::string& text);
    void setRandEnabledTrue(float seconds);
    void onRandClick(RefObject* sender, unsigned event);
    // Runs when a draw has failed, and acts only if the answer was lost.
    void askForGift(RefObject* result);
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onBtnInfoClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    // The slots form a grid of 4 by 4, counted row by row: slot 6 is in row 1, column 2, both from
    // 0. The two numbers have to fit the layout.
    static constexpr int slots = 16;
    static constexpr int columns = 4;
    // Belongs to the window, so one that is opened anew may ask once more if there is still no
    // gift.
    bool m_hasDrawn = false; // by itself
    Bound<Button> m_randBtn, m_costBtn;
    Bound<CCLabelQJ> m_oldPriceLabel, m_newPriceLabel, m_titleLabel, m_decLabel;
    Bound<BitmapLabel> m_percentLabel, m_getGoldNumText;
    Bound<Sprite> m_iconBg[slots];
    Bound<Node> m_touchNode, m_decNode;
};
