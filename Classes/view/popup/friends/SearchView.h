/*
 * Declares a search popup with one tab for players and one for alliances, and the cell that shows
 * a single entry of its lists. Each tab has its own Results with the found objects, the key they
 * answer and the numbers for paging, and current() picks the one that m_kind names. A cell is
 * given either a found object or null with a status, and it keeps a pointer to the view, which can
 * tell it through takesTap() whether a tap counts.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class AllianceInfo;
class Button;
class CCLabelQJ;
class CommandBase;
class EditBox;
class ListView;
class NineSprite;
class PlayerSearchInfo;
class SearchView;
class Sprite;
class ValueDict;

/** A player or an alliance that was found, or what is to be said below them. */
class SearchCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    // The same numbers serve as SearchView::m_kind and Results::kind, so a tab, its results and
    // its cells agree without any conversion. SearchView::current() takes each value but player
    // for the alliances.
    enum Kind
    {
        player = 1,
        alliance = 2
    };
    enum Status
    {
        unknown = 0,
        more = 1,
        limitReached = 2,
        complete = 3,
        nothingFound = 4,
        keyTooShort = 5
    };

    /** What was found is of the kind; null shows the status. */
    static SearchCell* create(SearchView* view, RefObject* found, int status, int kind);
    // Takes the same four values as create(), so a cell that exists already can be given another
    // object or a status instead of being made anew.
    void setData(SearchView* view, RefObject* found, int status, int kind);
    static std::string getStatusText(int status, int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    bool init(SearchView* view, RefObject* found, int status, int kind);
    void showPlayer();
    void showAlliance();
    bool isHit(Touch* touch) const;
    void tint(const Color3B& color);

    // Not counted, unlike the two objects below: the view holds its lists through Results, and a
    // counted pointer back from their cells could keep all of them alive.
    SearchView* m_view = nullptr; // holds the list
    CCSafeObject<PlayerSearchInfo> m_player;
    CCSafeObject<AllianceInfo> m_alliance;

    // The names bound from here on cover each look of the cell, a tip, a player and an alliance,
    // because one class serves both kinds and the status.
    Bound<CCLabelQJ> m_tipLabel;
    Bound<Node> m_playerNode;
    Bound<Node> m_clickNode1;
    Bound<Node> m_clickNode2;
    Bound<Node> m_playerIconNode;
    Bound<Sprite> m_flagBg;
    Bound<CCLabelQJ> m_myAlliLabel;
    Bound<CCLabelQJ> m_myAlliNameLabel;
    Bound<CCLabelQJ> m_kingdomLabel;
    Bound<CCLabelQJ> m_playerNameLabel;
    Bound<Node> m_allianceNode;
    Bound<CCLabelQJ> m_alliNameLabel;
    Bound<CCLabelQJ> m_leaderLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<CCLabelQJ> m_forceLabel;
    Bound<CCLabelQJ> m_alliLanLabel;
    Bound<Node> m_allianceIconNode;
    Bound<Node> m_clickNode;
    Bound<NineSprite> m_bg;
};

/** Looks for players and alliances by name. Each tab keeps what it has found. */
class SearchView : public PopupBaseView, public LayoutOwner
{
public:
    static SearchView* create();
    bool init() override;
    /** Not while a page is under way. */
    bool takesTap(Touch* touch) const;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    struct Results
    {
        Results(int cellKind, size_t cellsInRow);
        bool hasMore() const;
        int getStatus() const;
        /** Of its row, which begins a new line. */
        int getStatusIndex() const { return static_cast<int>(found.size() + found.size() % columns); }

        int kind;
        // Cells side by side, 2 for players and 1 for alliances. getStatusIndex() fills up the
        // last row with it: 5 players give 5 + 5 % 2 = 6, the start of the fourth row, while 4
        // players give 4 and 3 alliances give 3. The sum ends on a whole row only for one or two
        // columns; with three, 4 objects would give 5.
        size_t columns;
        // Counted references, so the objects outlive the answer they came in and stay while the
        // other tab is shown. The common base lets one struct hold players as well as alliances.
        std::vector<CCSafeObject<RefObject>> found;
        std::string key;     // of the last answer, or a text that was too short
        bool isLost = false; // a search for another key was not answered
        unsigned total = 0;
        unsigned pageSize = 0; // 0: not known yet
        unsigned maximum = 0;
        CCSafeObject<ListView> list;
    };

    void addSearchField();
    void addList(Results& results);
    // Follows m_kind at the moment of the call. Code that has to stay with one tab takes a
    // Results& instead, as take() and add() do.
    Results& current() { return m_kind == SearchCell::player ? m_players : m_alliances; }
    void showTab(int kind);
    void clear(Results& results);
    void ask(const std::string& key, int page);
    void askMore();
    void getPlayerData(ValueDict* params);
    void getAllianceData(ValueDict* params);
    void take(Results& results, const ValueDict* params);
    void takeFirst(Results& results, const ValueDict* params);
    void add(Results& results, const ValueDict* params);
    void onFailure(RefObject* result);
    void addLoadingAni();
    void removeLoadingAni();

    void onClickPlayerBtn(RefObject* sender, unsigned event);
    void onClickAllianceBtn(RefObject* sender, unsigned event);
    void onClickSearchBtn(RefObject* sender, unsigned event);

    int m_kind = SearchCell::player;
    Results m_players{SearchCell::player, 2};
    Results m_alliances{SearchCell::alliance, 1};
    WaitSign m_loading; // over the list
    CCSafeObject<EditBox> m_editBox;
    Bound<Button> m_playerBtn;
    Bound<Button> m_allianceBtn;
    Bound<Button> m_searchBtn;
    Bound<Node> m_editNode;
    Bound<Node> m_listNode;
    Bound<Node> m_bgNode;
};
