#pragma once

#include "Ext/Bindings.h"
#include "engine/action/CallActions.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class CountPicker;
class Sprite;
class WaitInterface;

/**
 * Offers pieces of one item at a price, and tells the player what he lacks. The opener buys: its callback
 * gets the count as a boxed int, and the dialog waits under a mask for one of the notices below. When the
 * item controller ends a purchase without any of them, that has failed and the dialog closes.
 */
class StoreBuyConfirmDialog : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // What the opener posts; with an item's id, it ends only the purchase of that
    static constexpr const char* bought = "buy.confirm.ok";
    static constexpr const char* boughtQuietly = "buy.confirm.ok.without.tween";
    static constexpr const char* allianceBuyFailed = "msg.alliance.buy.fail"; // the player may try again

    // Price types: those between are the other resources, those above the id of an item that is paid with.
    static constexpr int alliancePoints = -1;
    static constexpr int gold = 5;
    static constexpr int crystal = 8;

    /**
     * The icon flies in from the start point, in world coordinates. A colour below 0 leaves the ground of the
     * quality out; an amount above 0 is printed on the icon. Null when the dialog can't be built.
     */
    static StoreBuyConfirmDialog* show(const std::string& icon, const std::string& name,
                                       const std::string& description, int price, int colour,
                                       ObjectCallback* onBuy, const Point& startPoint, int priceType,
                                       long amount);
    StoreBuyConfirmDialog();
    ~StoreBuyConfirmDialog() override;
    /** What is bought. The dialog then waits for that, whichever purchases end meanwhile. */
    void setItemId(int itemId) { m_itemId = itemId; }
    /** Without it the count is 1. */
    void showSliderBar(int maxCount);
    /** Where what was bought flies to: the middle and the size, in world coordinates. */
    void setEffNodeRect(const Rect& rect);

    virtual ObjectCallback* getYesCallback() { return m_yesCallback; }
    virtual void setYesCallback(ObjectCallback* callback) { m_yesCallback = callback; }
    /** Runs once, however the dialog is closed. */
    virtual VoidCallback* getCloseCallback() { return m_closeCallback; }
    virtual void setCloseCallback(VoidCallback* callback) { m_closeCallback = callback; }
    virtual Point getStartPos() { return m_startPos; }
    virtual void setStartPos(const Point& point) { m_startPos = point; }

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void onRemoveAnimationPlayBack(bool cleanup) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    /** Without the members of the effect, what was bought flies nowhere. */
    struct Form
    {
        const char* layout;
        int groundOpacity;
        float padFontSize; // of the description
    };
    virtual Form getForm() const { return {"StoreBuyConfirmDialog.ccbi", 220, 40}; }
    bool init(const std::string& icon, const std::string& name, const std::string& description, int price,
              int colour, int priceType, long amount);
    void open(ObjectCallback* onBuy, const Point& startPoint);

private:
    void addDescription(const std::string& description);
    void addToIconBox(Sprite* sprite);
    void addBadge(long amount, int colour);
    void addCurrency();
    void showDialog();
    void showBG();

    // How many
    int getCount() const;
    bool canPay() const;
    void setCostString();
    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);

    // Buying
    void keypressedBtnOk(RefObject* sender, unsigned event);
    void tellShortage();
    void onOkBuyResource();
    void onOKBuy();
    bool isOfAnother(RefObject* itemId) const;
    void onPurchaseEnd(RefObject* itemId);
    void removeWaitInter(RefObject* object);
    void stopWaiting();

    // What was bought flies away
    bool hasEffectTarget() const;
    void playBuyEffect(RefObject* itemId);
    void playBuyWithoutEffect(RefObject* object);
    void showEffect();
    void flyIcon();
    void flyIcon1();
    void hideEffect();
    void closeDialog();

    CCSafeObject<ObjectCallback> m_yesCallback;
    CCSafeObject<VoidCallback> m_closeCallback;
    Point m_startPos;
    Point m_effNodePos;
    Size m_effNodeSize;
    CCSafeObject<CountPicker> m_picker;
    int m_price = 0;
    int m_priceType = gold;
    int m_itemId = 0; // 0: any
    WeakRef<WaitInterface> m_waitInterface;

    Bound<Button> m_btnOk;
    Bound<CCLabelQJ> m_costNum, m_buyLabel, m_lblDesc, m_lblTitle, m_lblEffect;
    Bound<Node> m_costNode, m_nodeIcon, m_subNode, m_sprBG, m_numNode, m_editNode, m_barNode, m_touchNode;
    Bound<Sprite> m_sprIconBG, m_sprEffect, m_sprEffect1;
};
