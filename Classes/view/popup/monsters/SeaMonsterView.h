#pragma once

#include "Ext/Bindings.h"
#include "controller/SeaMonsterController.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class SeaMonsterView;
class Sprite;
class SystemLabel;

/** A monster of the alliance: who hunts it, what it brings, and the button to join. */
class SeaMonsterCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A row of the list. */
    static SeaMonsterCell* create(int index, SeaMonsterView* view);
    /** The panel above the list; empty until `updateCell`. */
    static SeaMonsterCell* create2(SeaMonsterView* view);
    void setData(int index, SeaMonsterView* /*view*/) { updateCell(index); }
    /** Nothing when the list has no such entry. */
    void updateCell(int index);
    void updateTime(float seconds);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int slotCount = 5;

    bool init(bool isPanel, SeaMonsterView* view);
    void showState(const SeaMonsterInfo& monster);
    void showGlow();
    void showHunters(const SeaMonsterInfo& monster);
    void addHunter(Node* slot, const SeaMonsterUser& hunter);
    void showRewards(const SeaMonsterInfo& monster);
    void onBtnControl(RefObject* sender, unsigned event);

    std::string m_uid;
    bool m_isPanel = false;
    SeaMonsterView* m_view = nullptr; // holds this
    std::vector<SeaMonsterGoods> m_rewardList;
    float m_leftTime = 0;

    Bound<Node> m_bgNode, m_iconNode, m_rewardNode;
    Bound<CCLabelQJ> m_timeLabel, m_stateLabel, m_nameLabel, m_levelLabel;
    CCSafeObject<CCLabelQJ> m_tuijianLabel; // only the panel has it
    Bound<Button> m_btnControl;
    Bound<Sprite> m_rewardBox;
    struct Slot
    {
        Bound<Node> node;
        Bound<Sprite> emptyMark;
    };
    Slot m_slots[slotCount];
    struct Reward
    {
        Bound<Node> node, item;
        Bound<SystemLabel> number;
    };
    Reward m_rewards[3];
};

/** The alliance's sea monsters: the one in the port above, the others in a list. */
class SeaMonsterView : public PopupBaseView, public LayoutOwner
{
public:
    static SeaMonsterView* create();
    bool init() override;
    /** The controller calls it when the monsters have changed. */
    void updateInfo();
    /** Describes a reward for two seconds. */
    void showTipItem(const std::string& text);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    TableViewCell* cellOf(int index);
    void hideTip() { m_nameNode->setVisible(false); }

    Bound<Node> m_listNode, m_downNode, m_showCurNode, m_nameNode;
    Bound<CCLabelQJ> m_timesLabel, m_waitLabel, m_nameLabel;
    ListView* m_tabView = nullptr;
    CCSafeObject<SeaMonsterCell> m_curCell;
    size_t m_cellCount = 0;
    int m_curIndex = -1; // its row has no height
};
