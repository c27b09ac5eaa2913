/*
 * Declares a popup that pages sideways through a list of names, and the table cell that shows one
 * of them. The popup is data source and delegate of its own table and takes touches as well, so
 * the page, the start of a drag and the list of names are kept as members between those callbacks.
 * Page positions start at 0 and run into negative offsets, down to the one that lastPage() works
 * out. The labels, buttons and containers come out of a layout through the binding overrides.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;

/** The portraits that a player may take, as pages to swipe, and the way to a picture of his own. */
class ChangePicPopupView : public PopupBaseView,
                           public LayoutOwner,
                           public TouchDelegate,
                           public TableViewDataSource,
                           public DefaultTableViewDelegate
{
public:
    /** A notice without an object: the popup has gone. */
    static constexpr const char* removed = "change.pic.remove";

    static ChangePicPopupView* create();
    /** Whether a picture of the player's waits to be looked at. */
    static bool haveUpload();

    Size tableCellSizeForIndex(TableView* table, int index) override;
    Size cellSizeForTable(TableView* table) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    int numberOfCellsInTableView(TableView* table) override;
    void scrollViewDidScroll(ScrollView* view) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void pressBack() override { close(); }
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void generateData();
    void refreshView();
    void setButtonState(int offset);
    int pageWidth() const;
    int margin() const;
    /** The position of the last page. */
    int lastPage() const { return pageWidth() * (1 - static_cast<int>(m_names.size())); }
    void close();

    void onResetPicClick(RefObject* sender, unsigned event);
    void onOKCostGold();
    void changePic();

    void onSetUserPicClick(RefObject* sender, unsigned event);
    void showUploadTitle();
    void onPicChanged(RefObject* unused);
    void onGetPicBack(RefObject* unused);
    void onGameTick(float seconds);

    CCSafeObject<TableView> m_tableView;
    /* One entry is one page. lastPage() turns the count into an int before it subtracts, because
       the unsigned size would wrap round: five names at a page width of 400 give -1600, and a
       single name gives 0. With an empty list the result is a positive page width, so it is a
       usable position only once there are names. */
    std::vector<std::string> m_names;
    int m_page = 0;
    int m_dragStart = 0;

    /* The bound members have no node until the layout has been read, so code that touches them has
       to run after that. */
    Bound<Node> m_scrollContainer;
    Bound<Button> m_resetPicBtn;
    Bound<Button> m_setUserPicBtn;
    Bound<CCLabelQJ> m_btnText;
    Bound<CCLabelQJ> m_goldNum;
    Bound<Node> m_goldIcon;
    Bound<CCLabelQJ> m_timeLb;
    Bound<Node> m_pageFlag;
    Bound<Node> m_bgColor;
};

/** One portrait. */
class GeneralPicCell : public TableViewCell, public LayoutOwner
{
public:
    static GeneralPicCell* create(const std::string& name);
    void setData(const std::string& name);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& name);

    Bound<Node> m_picNode;
};
