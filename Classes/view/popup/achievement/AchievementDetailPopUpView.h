/*
 * Declares the popup for one quest and the row for one of its rewards. Both take their controls
 * from a layout by member name, so the bound members are usable only after init has loaded it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class QuestInfo;

/** All about one quest, with the rewards that it brings. */
class AchievementDetailPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static AchievementDetailPopUpView* create(QuestInfo* quest);
    /* The argument is ignored; it is there so that the method can serve as an observer. */
    void refreshView(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(QuestInfo* quest);
    void showButton();
    void onRewardBtnClick(RefObject* sender, unsigned event);

    /* Set in init and not null afterwards. The list's callbacks and the button keep reading it. */
    CCSafeObject<QuestInfo> m_quest;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_descTxt;
    Bound<CCLabelQJ> m_progressTxt;
    Bound<CCLabelQJ> m_rewardTitle;
    Bound<NineSprite> m_progress;
    Bound<Button> m_rewardBtn;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_downNode;
    Bound<Node> m_rewardListNode;
    Bound<NineSprite> m_rewardListBG;
    Bound<Node> m_headNode;
    Bound<Node> m_listNode;
    CCSafeObject<ListView> m_table;
};

/** One of its rewards. */
class AchievementDetailRewardCell : public TableViewCell, public LayoutOwner
{
public:
    static AchievementDetailRewardCell* create(QuestInfo* quest, int index);
    /* The quest must have rewards and the index must lie below their count. */
    void setData(QuestInfo* quest, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(QuestInfo* quest, int index);
    /* Takes the id of an equipment kind; an unknown one is shown with default values. */
    void showEquipment(int id);

    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_numText;
};
