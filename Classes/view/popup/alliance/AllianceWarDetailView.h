#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class AllianceTeamInfo;
class Button;
class CCClipNode;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class Sprite;
class ValueArray;
class ValueDict;
class YuanJunInfo;

/** One rally or march: who goes or who defends, how long it takes, and what the player can do about it. */
class AllianceWarDetailView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // Notices
    static constexpr const char* rowTapped = "msg_alliance_war_detail_cell_click"; // the march's uuid
    static constexpr const char* sentHome = "MSG_ALLIANCE_QIANFAN";                // the member's uid

    /** What a row stands for. */
    enum RowKind
    {
        person = 0,
        freePlace = 2,
        target = 3
    };

    static AllianceWarDetailView* create(AllianceTeamInfo* team);
    ~AllianceWarDetailView() override;

    /** How many can go on a rally of the player's alliance. */
    static double getCapacity();
    /** The members that go along: all of them while the rally gathers, then the leader and who has come. */
    static ValueArray* arrivedOf(const AllianceTeamInfo& team);

    /** The rows are an attack's members, not a city's defenders. */
    bool getIsAttackPer() const { return m_isAttackPer; }
    /** The troops of somebody who has joined the player's rally. */
    void sendHome(const std::string& march, const std::string& team);

    // Of the view that was opened last, for its rows
    static int s_teamMemberCount;
    static int s_teamTargetType;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(AllianceTeamInfo* team);
    bool isKind(int battle) const;
    bool isOwnAttack() const;
    bool isOwnTarget() const;
    bool hasBottomBar() const;
    void fitToWindow(const Node* root);
    void addTable();
    Size sizeOfRow(int index) const;

    void showTarget();
    void showTargetName(Node* picture);
    void showSides();
    void showTroops(int soldiers, int most);
    void showArrived();
    void showActions();
    void showProgress(double left, double total, const char* text);

    void showPeople();
    YuanJunInfo* createPlace(RowKind kind, int tile) const;
    YuanJunInfo* findRow(const std::string& uid) const;
    void addFreePlaces();
    void setOut();

    void updateTime(float seconds);
    void updateArriveTime(RefObject* params);
    void askForTeam(RefObject* result);
    void updateTeam(ValueDict* params);
    void onCellClick(RefObject* uuid);
    void qianFanCallBack(RefObject* uid);

    void jieSanAlliacne(RefObject* sender, unsigned event);
    void okJieSan();
    void onAttackClick(RefObject* sender, unsigned event);
    void onSupportClick(RefObject* sender, unsigned event);
    void onGoHomeClick(RefObject* sender, unsigned event);
    void sendBackArmy(ValueDict* params);
    void goToWorld();

    std::vector<CCSafeObject<YuanJunInfo>> m_rows;
    CCSafeObject<AllianceTeamInfo> m_info;
    CCSafeObject<CCClipNode> m_progressClip;
    CCSafeObject<ListView> m_tableView;
    bool m_waitEndHandled = false;
    bool m_isLeader = false;
    bool m_isAttackPer = false;

    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_statusTxt;
    Bound<Node> m_bottomNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Button> m_jieSanBtn;
    Bound<Button> m_attackBtn;
    Bound<Button> m_supportBtn;
    Bound<Button> m_goHomeBtn;
    Bound<Node> m_clipperNode;
    Bound<CCLabelQJ> m_txtNum1;
    Bound<CCLabelQJ> m_armyNum;
    Bound<Node> m_posNode1;
    Bound<CCLabelQJ> m_battleTxt;
    Bound<CCLabelQJ> m_targetTitle;
    Bound<CCLabelQJ> m_targetPosTxt;
    Bound<CCLabelQJ> m_teamTargetTxt;
    Bound<CCLabelQJ> m_teamTitle;
    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<Node> m_cityIconNode;
    Bound<Node> m_defNode;
    Bound<Node> m_attNode;
    Bound<Sprite> m_renSpr;
};
