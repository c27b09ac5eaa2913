#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <functional>
#include <vector>

class Button;
class CCLabelQJ;
class Sprite;

/** Asks whether to pay missing resources with gold. The opener's action, called on OK, does the paying. */
class ConfirmDialogView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Missing amounts and their price in gold. Texts that are not empty replace the usual ones. */
    static ConfirmDialogView* create(int food, int wood, int iron, int stone, int money, int gold,
                                     RefObject* target, Handler<> selector, const std::string& tipText = "",
                                     const std::string& buttonText = "");
    /**
     * An OK never pays more than the dialog shows: when the price has risen meanwhile, the opener asks again.
     * Neither is called after the opener's end.
     */
    ConfirmDialogView* costs(const std::function<int()>& priceNow, const std::function<void()>& askAgain);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    /** What all dialogs of this kind have in common. */
    bool load(int gold, RefObject* target, Handler<> selector, const std::string& tipText,
              const std::string& buttonText);
    void addMissing(Sprite* icon, float x, int amount);
    /** Where the tutorial takes a player who wants to collect resources for the first time. */
    virtual const char* firstCollectStep() const { return "3400119"; }

private:
    struct Missing
    {
        const char* icon;
        int amount;
    };
    bool init(const std::vector<Missing>& missing, int gold, RefObject* target, Handler<> selector,
              const std::string& tipText, const std::string& buttonText);

    void keyPressedBtnOk(RefObject* sender, unsigned event);
    void keyPressedBtnCancel(RefObject* sender, unsigned event);
    void keyPressedBtnGo(RefObject* sender, unsigned event);
    void onMoveBtnGo(float seconds);

    Bound<CCLabelQJ> m_tipTxt;
    Bound<CCLabelQJ> m_needTip;
    Bound<CCLabelQJ> m_btnTxt;
    Bound<CCLabelQJ> m_useGoldTxt;
    Bound<Node> m_resNode;
    Bound<Node> m_bg;
    Bound<Button> m_btnOk;
    Bound<Button> m_btnCancel;
    Bound<Button> m_btnGo;
    WeakRef<RefObject> m_target;
    Handler<> m_selector;
    int m_price = 0;
    std::function<int()> m_priceNow;
    std::function<void()> m_askAgain;
};
