/*
 * Declares a popup that stands on one of three pages at a time, with m_page naming the current one
 * and the information page coming first. The fights and the past kings are kept in two separate
 * lists with paging fields of their own, so each list can grow without touching the other. Both
 * lists hold the same row type, and rows() picks between them by the page. The tile and the
 * layout's nodes are members too, shared by the code that fills the pages.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "engine/input/TouchDelegate.h"
#include "model/WorldActivityInfo.h"
#include "scene/world/FightInfoCell.h"
#include "scene/world/HeldTile.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class JsonItem;
class ListView;
class ValueDict;

/** The throne or one of its trebuchets: who holds it, the fights for it, and the kings of the past. */
class WarBuildInfoPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static WarBuildInfoPopUpView* create(WorldCityInfo& tile);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void update(float seconds) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum Page
    {
        information = 1,
        fights = 2,
        kings = 3
    };
    using Rows = std::vector<CCSafeObject<FightInfo>>;

    // This and init are private, so from outside a view comes into being only through create.
    explicit WarBuildInfoPopUpView(const WorldCityInfo& tile);
    bool init() override;
    void addTable();
    Size sizeOfRow(int index) const;
    // Only the kings page selects m_kings; the information page gets m_fights just as the fights
    // page does. The result refers to the member itself, so a reference taken to one of its
    // elements doesn't outlast the growth of the vector.
    const Rows& rows() const { return m_page == kings ? m_kings : m_fights; }
    bool isThrone() const;
    void showTab();
    void turnTo(Page page);

    // Who holds it
    void getData();
    void dataBack(RefObject* data);
    void showState(const ValueDict* data);
    void showHolder(const ValueDict* data);
    void showCrown();
    void showGarrison(const ValueDict* data);

    // The lists
    void getHistoryData();
    void historyDataBack(ValueDict* reply);
    void addFight(const JsonItem* fight);
    void getKingRecordData();
    void kingRecordFailed(RefObject* result);
    void kingRecordCallBack(ValueDict* reply);
    void addKing(const ValueDict* king);

    void onInfoClick(RefObject* sender, unsigned event);
    void onHistoryClick(RefObject* sender, unsigned event);
    void onKingRecordClick(RefObject* sender, unsigned event);

    HeldTile m_tile;
    Page m_page = information;
    bool m_hasData = false; // else the countdown waits
    // Milliseconds since a distant start outgrow a 32-bit int, while a double holds whole numbers
    // exactly up to 2^53.
    double m_target = 0;    // of the countdown, in milliseconds of the map's clock; 0 for none
    WorldActivityState m_state = WorldActivityState::none;

    Rows m_fights;
    bool m_hasMoreFights = true;
    bool m_isAskingFights = false;
    int m_firstFight = 0; // of the next page
    Rows m_kings;
    std::string m_seenKings; // when they were crowned
    int m_kingPages = 1;
    int m_nextKingPage = 1;

    // Created along with the view, before init can run, and never exchanged afterwards, since the
    // member is const.
    const CCSafeObject<ZVHeadImgNode> m_head = ZVHeadImgNode::create();
    CCSafeObject<CCLabelQJTTF> m_measure;
    CCSafeObject<ListView> m_table;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_timeTitle;
    Bound<CCLabelQJ> m_occupyTitle;
    Bound<CCLabelQJ> m_soldierText;
    Bound<CCLabelQJTTF> m_allianceName;
    Bound<CCLabelQJTTF> m_occupyName;
    Bound<Button> m_infoBtn;
    Bound<Button> m_historyBtn;
    Bound<Button> m_kingRecordBtn;
    Bound<Node> m_iconContainer;
    Bound<Node> m_picNode;
    Bound<Node> m_allianceNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_soldierNode;
    Bound<Node> m_historyNode;
    Bound<Node> m_infoNode;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_noRecordText;
};
