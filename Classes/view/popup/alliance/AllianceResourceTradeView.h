#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class AllianceResourceCell;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class PlayerInfo;
class ScrollView;
class ValueDict;

/** Sends resources to a member. The tax and the load follow from the player's market. */
class AllianceResourceTradeView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceResourceTradeView* create(PlayerInfo* receiver);
    /** Shows itself once the server has told about the member. */
    static void createResurceTradeByUid(const std::string& uid, int pointId, int cityLv);
    ~AllianceResourceTradeView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int kinds = 4;

    bool init(PlayerInfo* receiver);
    void getPlayerData(ValueDict* params);
    void addRows();
    void fillScrollView(int rows);
    void showOpenKinds();
    void readMarket();
    void updateInfo();
    void updateTradeData(bool flash);
    void updateTradeValue(RefObject* type);
    void updateChangeStatus(float seconds);
    void onBtnTradeClick(RefObject* sender, unsigned event);
    void tradeSuccess(ValueDict* params);

    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_rateTxt;
    Bound<CCLabelQJ> m_loadTxt;
    Bound<CCLabelQJ> m_infoTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_cityNameTxt;
    Bound<CCLabelQJTTF> m_tradePlayerTxt;
    Bound<Button> m_btnTrade;
    Bound<Node> m_ironNode;
    Bound<Node> m_stoneNode;
    Bound<Node> m_ironTradeNode;
    Bound<Node> m_stoneTradeNode;
    Bound<Node> m_coverNode1;
    Bound<Node> m_coverNode2;
    Bound<Node> m_funNode1;
    Bound<Node> m_funNode2;
    Bound<Node> m_buttomNode;
    Bound<Node> m_scrollNode;
    // By row
    std::array<Bound<CCLabelQJ>, kinds> m_stocks;
    std::array<Bound<CCLabelQJ>, kinds> m_received;

    CCSafeObject<PlayerInfo> m_info;
    CCSafeObject<ScrollView> m_scrollView;
    std::vector<AllianceResourceCell*> m_cells; // children
    int m_taxPercent = 0;
    int m_pointId = 0; // for the search, as the next
    int m_cityLv = 0;
};
