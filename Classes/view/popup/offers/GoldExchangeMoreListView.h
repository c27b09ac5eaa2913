#pragma once

#include "view/popup/PopupBaseView.h"
#include "view/popup/offers/PackContents.h"

class BitmapLabel;
class Button;
class NineSprite;
class Sprite;

/** A row of a pack's contents. */
class GoldExchangeMoreListCell : public PackRow
{
public:
    static GoldExchangeMoreListCell* create(int id, int count, int kind);
};

/** All that a pack contains. A touch beside it closes it. */
class GoldExchangeMoreListView : public PopupBaseView, public LayoutOwner
{
public:
    /** Null for a pack that the store no longer has. */
    static GoldExchangeMoreListView* create(int packId);

    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int packId);
    void arrangePlainOffer();
    void closeBeside(Touch* touch);
    void onClickCostBtn(RefObject* sender, unsigned event);

    std::string m_packId;
    Bound<Node> m_infoList;
    Bound<BitmapLabel> m_goldNumText;
    Bound<CCLabelQJ> m_oldPriceLabel, m_newPriceLabel, m_getLabel;
    Bound<Button> m_costBtn;
    Bound<NineSprite> m_buildBG;
    Bound<Sprite> m_soleOutSpr, m_soleOutSpr1, m_arrowSpr;
};
