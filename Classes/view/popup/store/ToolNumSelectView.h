#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class CountPicker;

/** Asks how many pieces of an item to use or to give away, or how many gold packs to buy. */
class ToolNumSelectView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Mode
    {
        use = 0, // and any other number
        gift = 1,
        goldPack = 10 // the item is the pack
    };
    /** An array of the item's id and the count. */
    static constexpr const char* giftChosen = "msg.mail.gift.choose";
    /** The count is confirmed: rows that wait for the reply show it. No object. */
    static constexpr const char* addWaitInterface = "addWaitInterface";

    static ToolNumSelectView* create(int itemId, int mode);
    ~ToolNumSelectView() override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int itemId, int mode);
    int maximum() const;
    void showTexts();
    std::string storedCountKey() const;
    void onUseClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_infoLabel, m_numMaxText;
    Bound<Button> m_useBtn, m_subBtn, m_addBtn;
    Bound<Node> m_touchNode, m_infoNode, m_editNode, m_barNode;
    CCSafeObject<CountPicker> m_picker;
    int m_itemId = 0;
    int m_mode = use;
};
