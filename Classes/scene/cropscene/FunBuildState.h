#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class ProgressTimer;
class QueueInfo;

/** The bubble over a building: a job's time, or what the player can collect, finish or get help with. */
class FunBuildState : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** What stands out. */
    enum Offer
    {
        finish = 1,
        receive = 2,
        help = 3,
        collect = 4
    };

    /** Null for a building that has nothing to tell. */
    static FunBuildState* create(int buildKey);
    bool init(int buildKey);

    /** Whether it tells of work on the building itself. */
    bool isOfWork() const { return m_isOfWork; }
    /** Whether a tap on the building presses the bubble. */
    bool isCanClick();
    void ClickState();
    void autoClickRecBtn() { onRecBtnClick(nullptr, 0); }
    Node* getGuideNode(const std::string& name);
    bool isRecNodeDisplay() { return m_recNode && m_recNode->isVisible(); }
    bool isFreeNodeDisplay() { return m_freeNode && m_freeNode->isVisible(); }
    bool isHlpNodeDisplay() { return m_helpNode && m_helpNode->isVisible(); }
    bool isGetNodeDisplay() { return m_getNode && m_getNode->isVisible(); }
    void showUpNode(bool show) { m_upNode->setVisible(show); }

    void onCheckAllianceHelp();
    /** Finished troops or goods wait. */
    void onShowRecState();
    void onHideBtn(int offer);
    /** Wiggles one of the buttons, and no other. */
    void onPlayCanRec(int offer);
    bool isPressed() const { return !m_isTouchEnd; }

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/) override { m_isTouchEnd = true; }
    void ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/) override { m_isTouchEnd = true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    int type() const { return m_buildingKey / 1000; }
    bool isTroopBuilding() const;
    QueueInfo* queue() const;
    int findQueue() const;
    bool readTimes();
    void showJob(const QueueInfo& queue);
    void showJobName(const QueueInfo& queue, bool onlyRemaining);
    void addTrainingRing(const QueueInfo& queue);
    void placeButtons();
    void setIcon(Node* holder, const std::string& frame);

    void onEnterFrame(float seconds);
    void refreshTraining();
    void refreshFreeFinish();
    void onJobOver();
    void onCheckTime(RefObject* key);
    void reSetTrainTotalNum(RefObject* type);
    void onGetResAction(RefObject* touch);

    void onFreeBtnClick(RefObject* sender, unsigned event);
    void onRecBtnClick(RefObject* sender, unsigned event);
    void onHelpBtnClick(RefObject* sender, unsigned event);
    void onGetBtnClick(RefObject* sender, unsigned event);
    void receiveGoods();
    void receiveTroops(int qid);
    void collectSoldier(bool isLast);

    FunBuildInfo* m_info = nullptr;
    int m_buildingKey = 0;
    bool m_isOfWork = false;
    int m_queueType = 0; // 0 for work on the building itself
    int m_qid = 0x7fff;
    int m_sumTime = 1;
    int m_leftTime = 0; // below 0 nothing is refreshed
    bool m_isTouchEnd = true;
    bool m_canRefreshGetIcon = true;
    int m_perTime = 0; // of one soldier in training
    CCSafeObject<ProgressTimer> m_trainingRing;

    Bound<Node> m_upNode;
    Bound<NineSprite> m_bar;
    Bound<NineSprite> m_bar2;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Node> m_msgNode;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_freeNode;
    CCSafeObject<Button> m_freeBtn;
    Bound<CCLabelQJ> m_freeLabel;
    Bound<Node> m_freeTouchNode;
    Bound<Node> m_helpNode;
    CCSafeObject<Button> m_helpBtn;
    Bound<Node> m_helpIconNode;
    Bound<Node> m_recNode;
    CCSafeObject<Button> m_recBtn;
    Bound<Node> m_recIcon;
    Bound<Node> m_getNode;
    CCSafeObject<Button> m_getBtn;
    Bound<Node> m_getIconNode;
};
