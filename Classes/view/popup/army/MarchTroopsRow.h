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
    /** A row that merely comes into view keeps its count, also in a march that has become too large. */
    void showCount(int count);

    virtual int getCapacity() const = 0;
    virtual std::string getDrillUuid() const = 0;
    /** By the player; not when a row only comes into view. */
    virtual void onCountChanged() {}

    std::string m_soldierId;
    std::string m_iconName;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_headTouchNode;

private:
    void setCount(int count);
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
