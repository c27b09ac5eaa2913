/*
 * Declares the popup for the benefits of a VIP level and the rows of its list. The view turns the
 * level into a vector of VipBenefitStruct, and a row is given one entry to show its name, value
 * and icon. An entry's index matters beyond its order, because the first row sets the position
 * that the following ones share.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class Sprite;
struct VipEffect;

/** What the next VIP level gives, or all of it to a player without one. */
struct VipBenefitStruct
{
    // Points into vipEffects and is not owned.
    const VipEffect* effect = nullptr;
    int value = 0;
    int index = 0; // in the list
};

/** Offers VIP time again when it has run out. */
class VipActiveView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static VipActiveView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void findBenefits(int level);
    void onActiveBtnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    // Filled once in init; the list's callbacks read it by row.
    std::vector<VipBenefitStruct> m_benefits;
    CCSafeObject<ListView> m_table;
    Bound<Button> m_activeBtn, m_cancelBtn;
    Bound<CCLabelQJ> m_titleLabel1, m_titleLabel2, m_desLabel;
    Bound<Node> m_nodeList, m_nodeTouch;
};

/** A benefit. */
class VipActiveCell : public TableViewCell, public LayoutOwner
{
public:
    static VipActiveCell* create(const VipBenefitStruct& benefit);
    void setData(const VipBenefitStruct& benefit);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const VipBenefitStruct& benefit);

    Bound<Node> m_sprPic;
    Bound<CCLabelQJ> m_lblName, m_lblNum;
    Bound<Sprite> m_sprAdd;
};
