/*
 * Declares the panel that offers the building types for a free slot as pages of a table, each page
 * a BuildCreateViewCell. The class is at once the table's data source, its delegate and a touch
 * delegate, so the page state lies here beside the table: the page number, the start of a touch,
 * the drag flag and the lock on the arrows. The boxed types in m_buildTypes set the number of
 * pages. Starting a construction rests on BuildStartView, which this class adjusts through its
 * overrides.
 */
#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/buildings/BuildStartView.h"

class BuildCreateViewCell;
class Button;
class CCLabelQJ;

/** What can be built on a free slot: a page for each type, and the start. */
class BuildCreateView : public BuildStartView,
                        public TouchDelegate,
                        public TableViewDataSource,
                        public DefaultTableViewDelegate
{
public:
    static BuildCreateView* create(int slot);
    ~BuildCreateView() override;
    /** "build" is the build button; a building type turns to its page and gives null. */
    Node* getGuideNode(const std::string& name) override;

    int numberOfCellsInTableView(TableView* table) override;
    Size cellSizeForTable(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    // Fixed answers to BuildStartView's virtual calls; they depend neither on the slot nor on the
    // page.
    std::string instantStartKey() const override { return "imeBuildLogic"; }
    bool passesRentOn() const override { return true; }

private:
    bool init(int slot) override;
    void initData();
    void initUI();
    void adjustScreen();
    void addFunctionTips();

    // Pages
    int pageCount() const { return m_buildTypes.count(); }
    BuildCreateViewCell* shownCell() const;
    void showArrow();
    void hideLeftRightBtns();
    void initPageNode();
    void countPageByTouchDis(int distance);
    void refeash(int index);
    void scrollEndCallBack(float seconds);
    void updateInfo();
    void refreshPage();

    void buildLogic();
    void imeBuildLogic();
    void onLeftOrRightBtnClick(RefObject* sender, unsigned event);
    void onBuildBtnClick(RefObject* sender, unsigned event);

    // Nodes of the layout, handed over by name through onAssignCCBMemberVariable while the layout
    // loads, so use them only after that.
    Bound<Button> m_leftBtn;
    Bound<Button> m_rightBtn;
    Bound<Button> m_imeBuildBtn;
    Bound<Button> m_buildBtn;
    Bound<CCLabelQJ> m_costGold;
    Bound<CCLabelQJ> m_cdTime;
    Bound<CCLabelQJ> m_imeBuildLab;
    Bound<CCLabelQJ> m_buildLab;
    Bound<Node> m_cdNode;
    Bound<Node> m_listNode;
    Bound<Node> m_container;
    Bound<Node> m_bottomNode;
    Bound<Node> m_pageNode;

    // An entry fits BuildCreateViewCell::create as it is, since the cell unboxes the type itself.
    ValueArray m_buildTypes; // boxed, in the order of the pages
    Size m_cellSize;
    int m_page = 0;
    bool m_canClickArrow = true;
    int m_touchStartOffset = 0;
    bool m_isDragging = false;
    CCSafeObject<TableView> m_tableView;
};
