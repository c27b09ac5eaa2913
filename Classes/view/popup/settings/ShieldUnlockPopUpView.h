/*
 * Declares the popup with the blocked players and the row it is made of. The view's table hands a
 * ShieldInfo to a row, and the row keeps it to know whom its button unblocks.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class ShieldInfo;
class ZVHeadImgNode;

/** A blocked player. */
class ShieldUnlockCellView : public TableViewCell, public LayoutOwner
{
public:
    static ShieldUnlockCellView* create(ShieldInfo* info);
    void setData(ShieldInfo* info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(ShieldInfo* info);
    void onUnBlockClick(RefObject* sender, unsigned event);

    /* Set by setData and read again when the button is pressed, so it has to outlast the call that
       filled the row. */
    CCSafeObject<ShieldInfo> m_info;
    /* Made once in init and used again by later calls of setData. */
    CCSafeObject<ZVHeadImgNode> m_headImgNode;
    Bound<Button> m_unBlockBtn;
    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_picContainer;
    Bound<CCLabelQJ> m_power;
};

/** The players whom the player has blocked, and the way to hear them again. */
class ShieldUnlockPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static ShieldUnlockPopUpView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void refreshView(RefObject* object);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<Button> m_closeBtn;
    Bound<Node> m_container;
    Bound<Node> m_BG;
    /* Made in init after the layout is loaded; refreshView uses it without a check. */
    CCSafeObject<ListView> m_table;
};
