/*
 * Declares the profile popup, which is at once the owner of its layout, a touch listener and the
 * data source of a table. Whether it shows the own player or another one is decided once, in init,
 * and kept only in m_info, from which player() and isOwn() derive their answers. The head and the
 * list are filled separately: the head at once, the list from startInitPlayerStats, which may be
 * run again after new data arrived. Views are made through create; setMedals is an optional step
 * after it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/PlayerInfo.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/lord/RoleCell.h"

#include <string>
#include <vector>

class AttributeInfo;
class Button;
class CCLabelQJ;
class Sprite;
class SystemLabel;
class ValueArray;
class ZVHeadImgNode;

/** A player in numbers: the own one in six groups, another one with his battles. */
class RoleInfoView : public PopupBaseView,
                     public LayoutOwner,
                     public TouchDelegate,
                     public TableViewDataSource,
                     public DefaultTableViewDelegate,
                     public RoleCellDelegate
{
public:
    /** The texts are another player's; the own ones are known. */
    static RoleInfoView* create(PlayerInfo* player, int unused, const std::string& achievePercent,
                                const std::string& medalCount, const std::string& medalId);
    /** Opens that player's profile. */
    static void createInfoByUid(const std::string& uid);
    /** All that another player has, as the server tells them. */
    void setMedals(ValueArray* medals);

    // Called by the layout's loader for each named node and handler while init is running.
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    // Part of RoleCellDelegate, through which the cells reach the tip of this view.
    void showTipNode(const std::string& name, const std::string& description, Touch* touch) override;
    void hideTipNode() override;

    // For a table of whole areas
    Size tableCellSizeForIndex(TableView* table, int index) override;
    Size cellSizeForTable(TableView* table) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    int numberOfCellsInTableView(TableView* table) override;

private:
    // Runs once from create. A player with the own uid makes this the own profile, whatever object
    // was passed.
    bool init(PlayerInfo* player, const std::string& achievePercent, const std::string& medalCount,
              const std::string& medalId);
    // Never null: falls back on the record in GlobalData when m_info is empty.
    PlayerInfo& player() const;
    bool isOwn() const { return !m_info; }

    // The head
    void placeParts();
    void showPlayer();
    void showMedal();
    void addMedalParticle(const std::string& medalId);
    void showNumbers();
    // A double, which showNumbers turns into a whole number before it is written.
    double totalPower() const;
    void layOutName();
    void showPortrait();
    void showAllianceButton();
    void showBadges();
    // Takes the answer to the power request, good or bad, and starts the list in both cases.
    void updatePlayerInfo(RefObject* result);
    void onChangePic(RefObject* unused);
    void updatePlayerName(RefObject* unused);
    void onDataRenewed(RefObject* unused);
    void enableScroll(RefObject* unused);
    // Ignores texts that this view didn't ask for.
    void onShowSuperManTip(RefObject* text);

    // The list
    void startInitPlayerStats(float seconds);
    void initPlayerStats();
    void addTitle(const AttributeInfo& area);
    void addStat(const AttributeInfo& stat, int place);
    int valueOf(const AttributeInfo& stat) const;
    // Index of the last row, counted from 0; placeParts adds 1 to get the number of rows for the
    // content's height.
    int lastRow() const;

    bool canInvite() const;
    // Keeps another player's record alive for as long as the panel needs the alliance inside it.
    void openAlliance(PopupBaseView* panel);
    void inviteFunc(ValueDict* params);
    void onAllianceClick(RefObject* sender, unsigned event);
    void onMessageClick(RefObject* sender, unsigned event);
    void onBattle(RefObject* sender, unsigned event);
    void onClickPicBtn(RefObject* sender, unsigned event);
    void onFlgBtnPressed(RefObject* sender, unsigned event);

    CCSafeObject<PlayerInfo> m_info; // empty for the own profile
    // Created in placeParts within m_infoList, so it doesn't exist before the layout is loaded.
    CCSafeObject<ScrollView> m_scrollView;
    // Created at the first portrait and kept, so that later changes of the picture use the same
    // one.
    CCSafeObject<ZVHeadImgNode> m_headImgNode;
    std::string m_achievePercent;
    std::string m_medalCount;
    // Empty unless setMedals was called; handed to AchievementController when another player's
    // medal is tapped.
    CCSafeObject<ValueArray> m_medals;
    // For the own profile taken from GlobalData and read again in onEnter; for another one it
    // stays as given to create.
    std::string m_shownMedalId;
    // Empty when there is no medal to show, which hides m_medalNode.
    std::string m_medalIconName;
    // Zero until placeParts chooses it by the screen; rows can't be placed earlier.
    float m_cellHeight = 0;
    int m_rowIndex = 0;
    // True while the description behind m_renzhengSp is awaited; prevents a second request and
    // marks the answer as this view's.
    bool m_isAskingDes = false;
    // Areas shown as one cell each, in this order; the index of a cell is the index here.
    std::vector<int> m_areas; // of the table

    // The nodes from here on are owned by the layout and set through onAssignCCBMemberVariable, so
    // code that runs before init has loaded it must not use them.
    Bound<Node> m_infoList;
    Bound<Node> m_viewNode;
    Bound<Node> m_head;
    Bound<Node> m_otherNode;
    Bound<SystemLabel> m_nameTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_killTxt;
    Bound<CCLabelQJ> m_serverTxt;
    Bound<Node> m_midNode;
    Bound<CCLabelQJ> m_levelTxt;
    Bound<Button> m_btnAlliance;
    Bound<Button> m_msgBtn;
    Bound<Button> m_heroBtn;
    Bound<Button> m_btnBattle;
    Bound<Button> m_picBtn;
    Bound<Node> m_nameTouchNode;
    Bound<Sprite> m_nameSpr;
    Bound<Sprite> m_changPicSpr;
    Bound<CCLabelQJ> m_achieveTTF;
    Bound<CCLabelQJ> m_medalTTF;
    Bound<Sprite> m_medalIcon;
    Bound<Node> m_medalNode;
    Bound<CCLabelQJ> m_medalTitleTTF;
    Bound<Node> m_particleNode;
    Bound<Node> m_starNode;
    Bound<Node> m_speStarNode;
    Bound<CCLabelQJ> m_speStarTTF;
    Bound<Sprite> m_renzhengSp;
    Bound<Node> m_tipNode;
    Bound<CCLabelQJ> m_desName;
    Bound<CCLabelQJ> m_desLabel;
    Bound<Node> m_medalUpNode;
    Bound<Node> m_flgNode;
    Bound<Button> m_flgBtn;
    Bound<Node> m_superManTipNode;
    Bound<Node> m_container;
};
