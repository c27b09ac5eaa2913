/*
 * Declares the popup for the alliance's zone. It keeps no tiles itself, only their places in the
 * list that the alliance owns, sorted by tab, along with the totals and the state of the request.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;

/** The tiles of the alliance's zone: those that somebody holds or gathers on, and the fields of each
 * resource. */
class AllianceZonePopView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceZonePopView* create();
    AllianceZonePopView();
    ~AllianceZonePopView() override;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    // Sizes m_rows and m_tabBtns and bounds the tags accepted by onBtnClick; a new tab also needs
    // an entry in Tab and in tabTitles.
    static constexpr int tabCount = 5;

    void requestDataFromSever();
    // Rebuilds rows and totals from scratch, so it may run any number of times.
    void getDataFromSever(RefObject* = nullptr);
    void clearInterWait(RefObject* = nullptr);
    void refreshUI();
    void onBtnClick(RefObject* sender, unsigned event);

    std::vector<int> m_rows[tabCount]; // places in the alliance's list
    size_t m_tileCount = 0;
    int m_holdingNum = 0;
    int m_idleNum = 0;
    // Starts on the busy tab and is kept when a new list arrives.
    int m_currentTab = 0;
    bool m_isLoading = false;
    WaitSign m_wait;
    CCSafeObject<ListView> m_tableView;

    Bound<Node> m_scrollNode;
    Bound<Node> m_topBarNode;
    Bound<Button> m_tabBtns[tabCount];
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_allTiles;
    Bound<CCLabelQJ> m_holdingTiles;
    Bound<CCLabelQJ> m_idleTiles;
};
