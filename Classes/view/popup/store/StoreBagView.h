#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"

#include <string>
#include <vector>

class StoreBagCell;

/** The store's page with the player's items. The row of the selected one opens to its description. */
class StoreBagView : public Node, public LayoutOwner, public TouchDelegate, public TableViewDataSource
{
public:
    static StoreBagView* create();
    bool init() override;
    /** What a step of the tutorial points at, or null. */
    Node* getGuideNode(const std::string& name);
    /** Lists the items anew, from the top. */
    void refreshView();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    int numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;

private:
    void generateData();
    /** -1 when it is not listed. */
    int rowOf(int itemId) const;
    /** Null when the row is out of view. */
    StoreBagCell* cellAt(int row) const;
    /** Hears that items have changed, and that a description opens or closes. */
    void refreashData(RefObject* object);
    void makeRoomBelow(const std::string& row);
    void rebuildInPlace();

    // The icon of a used item leaves its slot
    bool startEffect(int itemId);
    void playUseAllEffect();
    void finishEffect();
    void removeEffect();

    Bound<Node> m_infoList;
    CCSafeObject<TableView> m_table;
    std::vector<int> m_items;        // in the order in which they show
    std::vector<std::string> m_rows; // as the rows take them
    int m_dragonRow = 0;
    CCSafeObject<Node> m_effect;
    CCSafeObject<Node> m_effectIcon;
};
