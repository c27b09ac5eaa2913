#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCClipNode;
class CCLabelQJ;
class CCLabelQJBMFont;
class ListView;
class NineSprite;
class QuestInfo;

/** The quests: the next one of the main line, the first of the side list, and the box of the current stage.
 */
class AchievementNewPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A row is claiming. Its object is the kind of a `DropRdCCB`. */
    static constexpr const char* playDropNotice = "msg.play.drop.rd";

    static AchievementNewPopUpView* create();
    ~AchievementNewPopUpView() override;
    Node* getGuideNode(const std::string& name) override;

    void pressReturn() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void refreshView(RefObject* unused);
    void claimFailed(RefObject* result);
    void onPlayDropRD(RefObject* type);
    void autoGuideNext(float unused);

    // The recommended quest
    void setRecommendTaskInfo();
    void updateRecommendTask();
    void showRewardedResource();
    void onGoInfoBtnClick(RefObject* sender, unsigned event);
    void onRewardBtnClick(RefObject* sender, unsigned event);

    // The stage
    void clipStageBar();
    void onStageRdUpdate(RefObject* unused);
    void showBox(const std::string& icon, bool isReached);
    void onClickStageBtn(RefObject* sender, unsigned event);
    void onRetRewardInfo(RefObject* unused);
    void getStageRd();

    Bound<Node> m_listContainer;
    Bound<NineSprite> m_viewBg;
    Bound<NineSprite> m_progress;
    Bound<CCLabelQJ> m_progressTxt;
    Bound<CCLabelQJ> m_noQuestText;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Button> m_goInfoBtn;
    Bound<Button> m_btnReward;
    Bound<Node> m_headNode;
    Bound<Node> m_recommandBG;
    Bound<Node> m_rewardIcon;
    Bound<CCLabelQJBMFont> m_rewardNum;
    Bound<Node> m_dropNode;
    Bound<Node> m_stageNode;
    Bound<CCLabelQJ> m_stageStartLabel;
    Bound<CCLabelQJBMFont> m_stageCurLabel;
    Bound<CCLabelQJ> m_stageEndLabel;
    Bound<NineSprite> m_stagePro;
    Bound<Node> m_stageMoveNode;
    Bound<Button> m_stageBtn;
    Bound<Node> m_boxIconNode;
    Bound<Node> m_particleNode;

    std::vector<CCSafeObject<QuestInfo>> m_questList;
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<CCClipNode> m_stageClipNode; // as wide as the stage's bar is full
    CCSafeObject<QuestInfo> m_recommendQuest;
    WaitSign m_rewardWait;
    WaitSign m_stageWait;
    int m_dropRewardType = -1;
    bool m_isChanging = false;  // the next quest comes in
    bool m_isAutoGuide = false; // the tutorial was told to go on without the reward
};
