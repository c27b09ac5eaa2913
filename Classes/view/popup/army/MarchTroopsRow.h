#pragma once

#include "Ext/Bindings.h"
#include "Ext/GUI/CountPicker.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class Sprite;

/**
 * A kind of soldier and how many of them are chosen, by slider, minus, plus or number box. The count is
 * `TroopsController`'s: the row asks for one and shows what was accepted.
 */
class MarchTroopsRow : public TableViewCell, public LayoutOwner
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    void build(const CountSliderLook& look);
    /** Name, head and tier; gives the head. */
    Sprite* showSoldier(const std::string& soldierId);
    /** As the player would: within what is offered, and cut back to the march's capacity. */
    void changeCount(int wanted);
    /** Without regard to the capacity. */
    void setCount(int count);

    virtual int getCapacity() const = 0;
    virtual std::string getDrillUuid() const = 0;
    /** Also when a row comes into view. */
    virtual void onCountChanged() {}

    std::string m_soldierId;
    std::string m_iconName;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_headTouchNode;

private:
    void valueChange();
    void onSubClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);

    int m_maxNum = 0; // on offer
    Bound<Button> m_subBtn;
    Bound<Button> m_addBtn;
    Bound<Node> m_picNode;
    Bound<Node> m_levelNode;
    Bound<Node> m_sliderNode;
    Bound<Node> m_editNode;
    CCSafeObject<CountPicker> m_picker;
};
