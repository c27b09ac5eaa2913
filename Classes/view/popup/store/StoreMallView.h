#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/store/StoreMallRow.h"

#include <vector>

class Button;
class CCLabelQJ;

/** The store's page with what gold can buy, in five sections. */
class StoreMallView : public Node,
                      public LayoutOwner,
                      public TouchDelegate,
                      public TableViewDataSource,
                      public DefaultTableViewDelegate
{
public:
    static StoreMallView* create();
    bool init() override;
    void refreshView(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    int numberOfCellsInTableView(TableView* table) override;
    Size cellSizeForTable(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    void scrollViewDidScroll(ScrollView* view) override;

private:
    /** The first three are the numbers of the catalogue's "pages". */
    enum Section
    {
        war = 1,
        buff,
        resources,
        others,
        hotSale
    };
    const Bound<Button>& buttonOf(Section section) const;
    void generateData();
    void chooseSection(Section section);
    void onClickWarBtn(RefObject* /*sender*/, unsigned /*event*/) { chooseSection(war); }
    void onClickBuffBtn(RefObject* /*sender*/, unsigned /*event*/) { chooseSection(buff); }
    void onClickResBtn(RefObject* /*sender*/, unsigned /*event*/) { chooseSection(resources); }
    void onClickOthBtn(RefObject* /*sender*/, unsigned /*event*/) { chooseSection(others); }
    void onClickHotBtn(RefObject* /*sender*/, unsigned /*event*/) { chooseSection(hotSale); }

    Bound<Button> m_warBtn, m_buffBtn, m_resBtn, m_othBtn, m_hotBtn;
    Bound<Node> m_leftNode, m_rightNode, m_btnPartNode, m_infoList, m_bgNode;
    TableView* m_table = nullptr;
    std::vector<int> m_itemIds; // two to a row
    Section m_section = hotSale;
    int m_mainCityLv = 0;
};

/** Two items side by side. A hold on a picture describes the item, a tap on a button offers it. */
class StoreMallCell : public StoreMallRow, public TouchDelegate
{
public:
    /** Takes only touches that begin in the list area. */
    static StoreMallCell* create(int leftId, int rightId, Node* listArea);
    void setData(int leftId, int rightId);
    void setLeftHot(bool hot, int count) { setHot(m_left, hot, count); }
    void setRightHot(bool hot, int count) { setHot(m_right, hot, count); }

    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    bool init(int leftId, int rightId, Node* listArea);
    void showItem(Half& half, int itemId);

    // Describing
    void setLeft(float /*seconds*/) { setDesNode(m_left); }
    void setRight(float /*seconds*/) { setDesNode(m_right); }
    void setDesNode(const Half& half);
    void fitBubble();
    void endHold();

    // Buying
    void onClickBuyBtn(const Half& half);
    void onBuyTool(RefObject* count);
    void onRetBuyTool();
    void onCloseConfirm();

    WeakNode m_listArea;
    WeakNode m_tip;
    Point m_touchStart;
    int m_offeredId = noItem; // from the tap on: the list may give the row other items under the dialog
    bool m_isBuying = false;
};
