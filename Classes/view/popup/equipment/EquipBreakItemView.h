/*
 * Declares the popup that lists what a breakdown yielded and the row it is built from. The popup
 * keeps the parsed gains and the list that reads them, while a row keeps only its bound nodes and
 * gets item and count passed in.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>
#include <utility>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;

/** What the player got for a piece that was broken down. */
class EquipBreakItemView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** "item|count;item|count" */
    static EquipBreakItemView* create(const std::string& gains);
    // Replaces the former gains as a whole and needs the list that init makes.
    void setData(const std::string& gains);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& gains);
    void onClickOKBtn(RefObject* sender, unsigned event);

    Bound<Button> m_okBtn;
    Bound<Node> m_touchNode, m_infoList;
    Bound<CCLabelQJ> m_nameLabel, m_msg1Label, m_msg2Label;
    CCSafeObject<ListView> m_tableView;
    // The position of a pair is its row in the list, in the order of the text.
    std::vector<std::pair<int, int>> m_gains; // item ids and counts
};

class EquipMateCell : public TableViewCell, public LayoutOwner
{
public:
    static EquipMateCell* create(int itemId, int count);
    void setData(int itemId, int count);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int itemId, int count);

    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel, m_levelLabel;
};
