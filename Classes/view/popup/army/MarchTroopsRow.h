#pragma once

#include "Ext/Bindings.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountWidgets.h"
#include "engine/control/EditBox.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class Sprite;

/**
 * A kind of soldier and how many of them are chosen, by slider, minus, plus or number box. The count is
 * `TroopsController`'s: the row asks for one and shows what was accepted.
 */
class MarchTroopsRow : public TableViewCell, public LayoutOwner, public EditBoxDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void editBoxTextChanged(EditBox* box, const std::string& text) override;

protected:
    void build(const CountSliderLook& look);
    /** Name, head and tier; gives the head. */
    Sprite* showSoldier(const std::string& soldierId);
    /** As the player would: within what is offered, and cut back to the march's capacity. */
    void changeCount(long long wanted);
    /** Without regard to the capacity. */
    void setCount(int count);

    virtual int getCapacity() const = 0;
    virtual std::string getDrillUuid() const = 0;
    /** Not when a row only comes into view. */
    virtual void onCountChanged() {}

    std::string m_soldierId;
    std::string m_iconName;
    int m_num = 0;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_headTouchNode;

private:
    void addSlider(const CountSliderLook& look);
    void addEditBox();
    void valueChange(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);

    int m_maxNum = 0; // on offer
    bool m_isSettingSlider = false;
    Bound<Button> m_subBtn;
    Bound<Button> m_addBtn;
    Bound<Node> m_picNode;
    Bound<Node> m_levelNode;
    Bound<Node> m_sliderNode;
    Bound<Node> m_editNode;
    CCSafeObject<CCSliderBar> m_slider;
    CCSafeObject<EditBox> m_editBox;
};
