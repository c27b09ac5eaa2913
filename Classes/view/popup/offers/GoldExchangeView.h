#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class GoldExchangeItem;
class NineSprite;
class ScrollView;

/** The gold store: the gold packs, the cheapest first, below the banner with the offers. */
class GoldExchangeView : public PopupBaseView, public LayoutOwner
{
public:
    static GoldExchangeView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    void refresh(RefObject* object);
    void removeNotice();
    static bool isGetData();
    void getData();
    static void dataRecord();
    void initList();
    static std::vector<GoldExchangeItem> packsOnSale();
    static bool sortExchangeItem(const GoldExchangeItem& a, const GoldExchangeItem& b);
    void setGoldNum();
    void onCloseClick(RefObject* sender, unsigned event);

    ScrollView* m_scrollView = nullptr; // a child of the list's node
    Node* m_offers = nullptr;           // a child of its node
    Bound<Button> m_closeBtn;
    Bound<CCLabelQJ> m_title, m_goldText;
    Bound<Node> m_listNode, m_BGNode, m_advertisNode, m_topNode;
    Bound<NineSprite> m_bg;
};
