#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class AllianceTeamInfo;
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class ValueDict;

/** The rallies, marches and sieges that concern the player's alliance. While monsters come, they have a tab.
 */
class AllianceWarView : public PopupBaseView, public LayoutOwner
{
public:
    enum Tab
    {
        ofPlayers = 0,
        ofMonsters = 1
    };
    /** A notice without an object: the time of a listed team is over. */
    static constexpr const char* teamOver = "msg_update_alliance_war_cell_data";

    static AllianceWarView* create(int tab);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    using Teams = std::vector<CCSafeObject<AllianceTeamInfo>>;

    bool init(int tab);
    void useWarSheets();
    /** The list ends above the bottom bar, and begins that far below the title bar. */
    Size placeList(float below);
    void updateInfo(ValueDict* params);
    /** Drops the teams whose time is over. */
    void refresh(RefObject* object);
    void countTeams();
    void refreshTableView();
    void changeTableData();
    bool checkOpenMonster() const;
    void selectTab(int tab);

    void openJoinAlliance(RefObject* sender, unsigned event);
    void onClickResult(RefObject* sender, unsigned event);
    void onClickTab1(RefObject* sender, unsigned event);
    void onClickTab2(RefObject* sender, unsigned event);

    Teams m_allTeams; // rallies first
    Teams m_showTeams;
    int m_curTab = ofPlayers;
    bool m_waitingList = true; // nothing is known yet
    CCSafeObject<ListView> m_tableView;

    Bound<Node> m_infoList;
    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_infoTxt;
    Bound<Node> m_noAllianeNode;
    Bound<CCLabelQJ> m_noAllianceTip;
    Bound<Button> m_btnJoin;
    Bound<Button> m_btnResult;
    Bound<Node> m_bottomNode;
    Bound<Node> m_tabNode;
    Bound<Button> m_tabBtn1;
    Bound<Button> m_tabBtn2;
};
