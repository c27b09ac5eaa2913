/*
 * Declares a popup that lists skills in a table, and the cell that stands for one of them. The two
 * hold no pointer to each other: a notice named by cellClick carries the skill's id between them.
 * Both are layout owners, and their Bound members are matched by name in
 * onAssignCCBMemberVariable, so those members have no node until the layout is loaded.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class CCLabelQJ;
class ListView;
class ScrollView;
class Sprite;
class ValueDict;

/** A skill that costs win points, or the item that stands for it. */
class UseCKFSkillCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* cellClick = "ckf_cell_click"; // a notice with the skill's id

    static UseCKFSkillCell* create(const std::string& skillId);
    bool init(const std::string& skillId);
    // Takes the id separately from init, so a cell that already has its layout can be given
    // another skill.
    void setData(const std::string& skillId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void sureToUsePoint();
    void successCallBack(ValueDict* data);

    std::string m_skillId;
    Bound<Node> m_icon, m_clickNode;
    Bound<CCLabelQJ> m_numTxt;
};

/** The skills of a fight between kingdoms. One of them lists the player's marches to speed them up. */
class UseCKFSkillView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static UseCKFSkillView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    // Claims each touch, because the engine reports the end of a touch only to a delegate that
    // returned true at its beginning. With false here, ccTouchEnded would not run.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void cellClick(RefObject* object);
    void refreshData(RefObject* object);
    void refreshQueue(RefObject* object);
    void initQueueData();
    void updateArrows();
    void onCloseBtnClick(RefObject* sender, unsigned event);

    std::vector<std::string> m_skillIds;
    CCSafeObject<ListView> m_tableView;
    CCSafeObject<ScrollView> m_queueScroll;
    Bound<Node> m_listContainer, m_clickArea, m_speedNode, m_speedArea, m_list;
    Bound<CCLabelQJ> m_skillTitle, m_numTxt, m_speedTxt;
    Bound<Sprite> m_sprL, m_sprR;
};
