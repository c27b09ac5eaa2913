/*
 * Declares an offer that is a plain node, so that it can be embedded in another view as well as
 * fill a popup. The mode given at creation is stored and then governs the listing, the touches and
 * the closing.
 */
#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/offers/PackContents.h"

class BitmapLabel;
class Button;
class GoldExchangeItem;
class Sprite;

/** A row of a sale pack's contents. */
class GoldExchangeSaleCell : public PackRow
{
public:
    static GoldExchangeSaleCell* create(int id, int count, const std::string& popupImage, int kind);
};

/** Sells a pack at full size, in the look of its season. */
class GoldExchangeSaleView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    enum Mode
    {
        embedded = 0, // shows the last few contents; a tap opens them all
        popup = 1     // fills a popup, and closes it
    };

    // The pack is only read during creation and afterwards found by its id, so the caller may let
    // go of it.
    static GoldExchangeSaleView* create(GoldExchangeItem* pack, int mode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const GoldExchangeItem* pack, int mode);
    void showPrices(const GoldExchangeItem& pack);
    void listContents(const GoldExchangeItem& pack);
    void addPetals();
    void onEnterFrame(float seconds);
    // Runs once during setup and then on every frame, so it must stay cheap and bear repetition.
    void showTime(const GoldExchangeItem& pack);
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onMoreBtnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onClickGivePackageBtn(RefObject* sender, unsigned event);

    std::string m_packId;
    int m_mode = popup;
    // May stay empty, so test it before use.
    CCSafeObject<CCLabelQJ> m_titleLabel;
    Bound<BitmapLabel> m_percentLabel, m_getGoldNumText;
    Bound<CCLabelQJ> m_timeLabel, m_oldPriceLabel, m_newPriceLabel, m_getLabel, m_getLabel1, m_moreLabel;
    Bound<Node> m_listNode, m_touchNode, m_touchMoreNode, m_moreNode;
    Bound<Button> m_costBtn, m_moreBtn;
    Bound<Sprite> m_soleOutSpr, m_moreSpr;
    // Optional like the gift button below; the prices code moves this node only when both are
    // there.
    CCSafeObject<Node> m_nodeBuy;
    CCSafeObject<Button> m_btnGivePackage;
};
