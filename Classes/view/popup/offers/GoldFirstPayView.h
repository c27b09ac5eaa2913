#pragma once

#include "view/popup/offers/PackContents.h"

/** A row of the rewards for the first purchase. */
class GoldFirstPayRewardCell : public PackRow
{
public:
    static GoldFirstPayRewardCell* create(int value, int num, int kind);
};

/** A panel with the rewards for the first purchase. */
class GoldFirstPayView : public Node, public LayoutOwner
{
public:
    static GoldFirstPayView* create(int value);
    /** The list that the panel stands in; it does not need it. */
    void setParentScrollView(ScrollView* scrollView) { m_parentScrollView = scrollView; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int value);

    int m_value = 0;
    ScrollView* m_parentScrollView = nullptr;
    Bound<CCLabelQJ> m_titleLabel, m_moreLabel;
    Bound<Node> m_listNode, m_touchMoreNode;
};
