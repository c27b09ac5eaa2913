#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/shapes/WaitSign.h"

class Button;
class CCLabelQJ;
class NineSprite;
class QuestInfo;

/** A quest of the side list. A tap tells all about it, and its button claims the reward. */
class AchievementNewTaskCell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static AchievementNewTaskCell* create(QuestInfo* quest, int index);
    void setData(QuestInfo* quest, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(QuestInfo* quest, int index);
    void animationCallBack();
    void showButtons();
    void claimFailed(RefObject* result);
    void onRewardBtnClick(RefObject* sender, unsigned event);
    void onGoToBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Button> m_btnReward;
    Bound<Button> m_btnGoTo;
    Bound<Node> m_cellBG;
    Bound<Node> m_picHead;
    Bound<NineSprite> m_progress;
    Bound<CCLabelQJ> m_progressTxt;
    Bound<NineSprite> m_buttonSprite;

    CCSafeObject<QuestInfo> m_questInfo;
    WaitSign m_waitInterface;
    bool m_isGetting = false;
    bool m_playGetAnim = false; // the claimed quest leaves the row before the next one shows
};

/** The list's row around it. */
class AchievementNewTaskTableCell : public TableViewCell
{
public:
    static AchievementNewTaskTableCell* create(QuestInfo* quest, int index);
    void setData(QuestInfo* quest, int index);

private:
    AchievementNewTaskCell* m_taskCell = nullptr; // a child
};
