/*
 * Declares a popup whose table holds one page for each entry of m_soldierIds, with m_curPage
 * telling which of them counts as shown. A page is created with a pointer to the popup and
 * compares its own index with getCurPage() before it redraws. There is one bar and one fort line
 * for all pages, so the current page writes its time, gold and button state into them through
 * bar() and setFortLimit().
 */
#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/army/TrainingBar.h"
#include "view/popup/army/TrainingBuilding.h"

#include <optional>

class ProductionSoldiersView_NewCell;

/** Trains soldiers or builds traps: a page for each kind. Its buttons act on the page that is shown. */
class ProductionSoldiersView_New : public PopupBaseView,
                                   public LayoutOwner,
                                   public TouchDelegate,
                                   public TableViewDataSource,
                                   public DefaultTableViewDelegate
{
public:
    static ProductionSoldiersView_New* create(int buildKey);
    ~ProductionSoldiersView_New() override;

    Node* getGuideNode(const std::string& name) override;
    bool adjustPadScreen() override;

    // For the pages
    int getCurPage() const { return m_curPage; }
    /** Null while it is still to scroll in. */
    ProductionSoldiersView_NewCell* getCurShowCell() const;
    // Handed out by reference, so a page changes the popup's own bar and not a copy of it.
    TrainingBar& bar() { return m_bar; }
    // The page puts its wait indicator on this button once instant training has begun.
    Button* getImmediateBtn() const { return m_bar.m_immediateBtn; }
    void setFortLimit(const std::string& text);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

    int numberOfCellsInTableView(TableView* table) override;
    Size cellSizeForTable(TableView* table) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int buildKey);
    void initData();
    void checkShowPage();
    void initUI();
    void addFunctionTips();

    // Cast to int so that it compares with m_curPage without mixing signed and unsigned. With an
    // empty list this is 0, and then m_curPage = 0 names no page.
    int pageCount() const { return static_cast<int>(m_soldierIds.size()); }
    ProductionSoldiersView_NewCell* pageAt(int index) const;
    bool isTurning() const;
    Point offsetOfCurPage() const;
    bool turnPage(int step);
    void countPageByTouchDis(float distance);
    void scrollEndCallBack(float seconds);
    void scrollEndUpteInfo();
    void setCellsBtnEnabled();
    void initPageNode();
    void showArrow();
    void hideLeftRightBtns();

    void onLeftOrRightBtnClick(RefObject* sender, unsigned event);
    void onImmediateBtnClick(RefObject* sender, unsigned event);
    void onTrainBtnClick(RefObject* sender, unsigned event);
    void onClearCDClick(RefObject* sender, unsigned event);

    TrainingBuilding m_building;
    std::vector<std::string> m_soldierIds;
    // A page that is not current skips its refresh(), so after a change of this value the new
    // current page must be refreshed to catch up.
    int m_curPage = 0;
    Size m_pageSize;
    // Optional, so that "not following" stays distinct from an offset of 0.
    std::optional<int> m_dragStart; // the table's offset when the pages began to follow the finger
    bool m_isDragging = false;
    bool m_isSliderTouch = false;

    TrainingBar m_bar;
    CCSafeObject<TableView> m_table;
    Bound<Node> m_containerNode;
    Bound<Node> m_ScrollContainerNode;
    Bound<Node> m_listNode;
    Bound<Node> m_pageNode;
    Bound<Button> m_leftBtn;
    Bound<Button> m_rightBtn;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_trainTimeText;
    Bound<CCLabelQJ> m_maxFortNum;
};
