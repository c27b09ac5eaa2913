/*
 * Declares a popup that lets a player choose an amount of one item, given by its id, and buy it.
 * As LayoutOwner it receives the layout's nodes and names the handlers for its buttons.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class CountPicker;
class Sprite;

/** How many pieces of a good a member buys from the alliance's stock. */
class AllToolNumSelectView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static AllToolNumSelectView* create(int itemId);
    ~AllToolNumSelectView() override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    /* The id is the only input from the caller. */
    bool init(int itemId);
    void addDescription(const std::string& text);
    /** What the player can pay, and the stock has. */
    int maximum() const;
    void showPrice();
    void onUseClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    void sureBuy();

    /* Stays 0 until an item is set. */
    int m_itemId = 0;
    CCSafeObject<CountPicker> m_picker;
    /* The Bound members are matched to the layout's nodes by name, in onAssignCCBMemberVariable. */
    Bound<CCLabelQJ> m_titleLabel, m_tipLabel, m_btnLabel, m_numLabel;
    Bound<Node> m_subNode, m_sprNode, m_editNode, m_barNode, m_iconNode, m_touchNode;
    Bound<Button> m_useBtn, m_subBtn, m_addBtn;
    Bound<Sprite> m_iconBg;
};
