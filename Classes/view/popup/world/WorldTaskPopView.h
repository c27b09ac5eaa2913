#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class Sprite;
class SystemLabel;
class ValueArray;
class WolrdTaskItemInfo;
class WorldTaskCell;

/**
 * The tasks on the world map: those on offer on the left tab, the accepted ones on the right, and the chosen
 * one in detail below. `WorldTaskController` has the lists.
 */
class WorldTaskPopView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static WorldTaskPopView* create();
    ~WorldTaskPopView() override;
    /** Shows the offered tasks. */
    void setLeftTabData();
    /** Shows the accepted tasks. */
    void setRightTabData();
    Node* getGuideNode(const std::string& name) override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    // An item shows its tip while a finger is on it.
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum class Tab
    {
        offered,
        accepted
    };

    // What the button of the right tab does
    static constexpr int giveUpTag = 1;
    static constexpr int collectTag = 2;

    // The tabs and the requests: WorldTaskPopView.cpp
    bool init() override;
    void adjustTopWhenIPad();
    void createScrollView();
    void setSelectedBtb(Tab tab);
    void setSelectedCellByIndex(int index);
    void refreshCells(const ValueArray* tasks);
    void showPrices();
    /** Null when the list has none at the selected place. */
    const WolrdTaskItemInfo* selectedIn(const ValueArray* tasks) const;

    void listCame(RefObject* = nullptr);
    void refreshTask();
    void taskGot(RefObject* = nullptr);
    void taskGiveUp(RefObject*);
    void taskClickCell(RefObject* index);
    void playGetTaskAct(RefObject*);
    /** Takes the selected cell out of its list and onto the panel; null without one. */
    Node* detachSelectedCell();
    Point placeOf(const Node* node) const;

    void onLeftBtnClick(RefObject* sender, unsigned event);
    void onRightBtnClick(RefObject* sender, unsigned event);
    void onRefreshBtnClick(RefObject* sender, unsigned event);
    void onGetTaskBtnClick(RefObject* sender, unsigned event);
    void onGetRewardBtnClick(RefObject* sender, unsigned event);
    /** Goes ahead, but asks first until the player has said yes to a payment under that name today. */
    void payThen(int (*priceNow)(), const char* markName, const char* questionId, const char* buttonId,
                 Handler<> deed);
    void doRefreshClick();
    void doAcceptClick();
    void doGiveUpClick();

    // The chosen task: WorldTaskDetail.cpp
    void refreshTaskInfo(int index, const ValueArray* tasks);
    /** Tells the height at which the next line may begin. */
    float showGoal(const WolrdTaskItemInfo& task);
    Node* showTreasureLinkNode(const WolrdTaskItemInfo& task, const Point& position);
    /** Null for a treasure that no march digs for. */
    Node* addProgressBar(const WolrdTaskItemInfo& task, float y);
    void addActionButton(const WolrdTaskItemInfo& task, const Node* bar);
    Button* createActionButton(ControlHandler handler);
    /** Tells the height of the resources' rows. */
    float showRewards(const WolrdTaskItemInfo& task);
    void addReward(int type, int amount, float y);
    void addItemReward(int itemId, int count, const Point& position);
    void adjustScrollOff(float height);
    void showRewardButton(const WolrdTaskItemInfo& task);
    void showItemTips(const Node* frame, int itemId, const Touch* touch);

    void onTreasureBtnClick(RefObject* sender, unsigned event);
    void goToTreasurePt();
    void onAttackMonsterBtnClick(RefObject* sender, unsigned event);
    /** Whether a march starts or ends on that tile. */
    static bool hasMarchArmy(int index);
    /** It keeps its actions and timers. */
    static void moveInto(Node* parent, Node* node);

    Bound<NineSprite> m_backGround;
    // The tabs and their cells
    Bound<Node> m_topNode;
    Bound<NineSprite> m_topBackGround;
    Bound<Button> m_leftBtn;
    Bound<Button> m_rightBtn;
    Bound<Node> m_cellNode;
    Bound<CCLabelQJ> m_noTaskInfo;
    Bound<CCLabelQJ> m_noTaskITips;
    Bound<CCLabelQJ> m_gotTaskLab;
    std::vector<CCSafeObject<WorldTaskCell>> m_cells;
    // The chosen task, which hangs down from the middle of its upper edge
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_middleNode;
    Bound<NineSprite> m_backSprite1;
    Bound<NineSprite> m_backSprite2;
    Bound<SystemLabel> m_taskType;
    Bound<SystemLabel> m_taskInfo;
    Bound<SystemLabel> m_taskGoal;
    Bound<SystemLabel> m_rewardLab;
    Bound<Node> m_rewardNode;
    std::vector<CCSafeObject<Node>> m_rewardFrames; // of the items, whose ids are their tags
    // The buttons below it
    Bound<Node> m_bottomNode;
    Bound<Node> m_leftShowNode;
    Bound<Button> m_refreshBtn;
    Bound<CCLabelQJ> m_refreshBtnLab;
    Bound<Node> m_refreshCostNode;
    Bound<SystemLabel> m_refreshTxt;
    Bound<Sprite> m_freshGoldIcon;
    Bound<CCLabelQJ> m_refreshCost;
    Bound<Node> m_bottomNode1;
    Bound<Button> m_acceptBtn;
    Bound<CCLabelQJ> m_gotTaskBtnLab;
    Bound<Node> m_gotCostNode;
    Bound<SystemLabel> m_gotCostTxt;
    Bound<Sprite> m_getGoldIcon;
    Bound<CCLabelQJ> m_gotCost;
    Bound<Node> m_bottomNode2;
    Bound<Button> m_gotRewardBtn;
    Bound<CCLabelQJ> m_gotRewardBtnLab;
    // An item's tip
    Bound<Node> m_itemTipsNode;
    Bound<NineSprite> m_itemTipsBack;
    Bound<SystemLabel> m_itemName;
    Bound<SystemLabel> m_itemDes;

    WaitSign m_wait; // until either tab is shown anew
    Tab m_tab = Tab::offered;
    bool m_awaitsOffers = false; // the player has asked for them, and is led there
    int m_selectedIndex = 0;
};
