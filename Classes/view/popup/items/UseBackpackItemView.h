#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Uses an item, or buys and uses it. */
class UseBackpackItemView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static UseBackpackItemView* create(int itemId);
    /**
     * A new name, a new portrait and a move of the city use their item up themselves: this starts them.
     * False for any other item.
     */
    static bool handOver(int itemId, bool useAnimation);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int itemId);
    void onUseClick(RefObject* sender, unsigned event);
    void onUseAndBuyClick(RefObject* sender, unsigned event);
    void onUseTool();

    Bound<Button> m_useBtn, m_useAnBuyBtn;
    Bound<CCLabelQJ> m_titleText, m_desc, m_numTxt, m_btnMsgLabel, m_inBtnGoldNum;
    Bound<Node> m_goldNode, m_itemNode, m_iconNode, m_bg;
    int m_itemId = 0;
};
