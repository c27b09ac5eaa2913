#pragma once

#include "Ext/Bindings.h"

#include <string>

class CCLabelQJ;
class GoldExchangeItem;

/** A row of the gold store: a gold pack, or in its place the best offer of the same price. */
class GoldExchangeItemView : public Node, public LayoutOwner
{
public:
    static GoldExchangeItemView* create(GoldExchangeItem* pack);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    /** One of the row's three looks. */
    struct Look
    {
        Bound<Node> cell, icon;
        Bound<CCLabelQJ> gold, price;
        // Only where there is a bonus
        Bound<CCLabelQJ> bonus, plus, description, sale;
    };

    bool init(GoldExchangeItem* pack);
    void refreshData(RefObject* object);
    void clear();
    void showStore();
    void showPack(const GoldExchangeItem& pack, const std::string& productId);
    static const GoldExchangeItem& bestOfPrice(const GoldExchangeItem& pack);
    void onClickBtnPay(RefObject* sender, unsigned event);

    std::string m_packId;
    std::string m_shownId;
    Look m_plain, m_withBonus, m_offer;
};
