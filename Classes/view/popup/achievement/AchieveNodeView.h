#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class AchievementInfo;
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
struct ShownReward;

/** The achievements, one row a series. */
class AchieveNodeView : public Node
{
public:
    static AchieveNodeView* create();
    void getData();
    /** With an object it goes to the first reward that waits; without one the list keeps its place. */
    void refreshView(RefObject* goesToReward);

    CCSafeObject<Node> m_containerNode; // as large as what is seen of the list

private:
    bool init() override;

    std::vector<std::string> m_seriesKeys;
    CCSafeObject<ListView> m_tableView;
};

/** The level of a series that the player works on. */
class AchieveNodeViewCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AchieveNodeViewCell* create(const std::string& series);
    void setData(const std::string& series);
    void onRewardClick(RefObject* sender, unsigned event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& series);
    /** The controller's, which is filled anew now and then; an empty one when it is gone. */
    const AchievementInfo& info() const;
    void claimFailed(RefObject* result);
    void showRewards();
    void displayReward(const ShownReward& reward, Node* slot);
    void resetStarNode();
    void initSpeStarNode();
    void initNormalStarNode();
    void addGlow(Node* star, Node* holder);
    static Node* getParentTouchNode();

    Bound<NineSprite> m_progress;
    Bound<Node> m_top2Node;
    Bound<Node> m_starNode;
    Bound<Node> m_proNode;
    Bound<Node> m_speStarNode;
    Bound<CCLabelQJ> m_speStarTTF;
    Bound<CCLabelQJ> m_rdMsgLabel;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_progressTxt;
    Bound<Button> m_rewardbBtn;
    Bound<CCLabelQJ> m_comLabel;
    Bound<Node> m_rewardNode0;
    Bound<Node> m_rewardNode1;

    std::string m_series;
    bool m_touchInside = false; // the last finger landed where the list is seen
    WaitSign m_waitInterface;
};
