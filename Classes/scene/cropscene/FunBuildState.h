#pragma once

#include "engine/input/TouchDelegate.h"
#include "scene/cropscene/BuildBubble.h"

class FunBuildInfo;
class ProgressTimer;

/** The bubble over a building: a job's time, or what the player can collect, finish or get help with. */
class FunBuildState : public BuildBubble, public TouchDelegate
{
public:
    /** Null for a building that has nothing to tell. */
    static FunBuildState* create(int buildKey);
    bool init(int buildKey);

    /** Whether it tells of work on the building itself. */
    bool isOfWork() const { return m_isOfWork; }
    void showUpNode(bool show) { m_upNode->setVisible(show); }

    void onCheckAllianceHelp();
    /** Finished troops or goods wait. */
    void onShowRecState();
    void onHideBtn(int offer);
    bool isPressed() const { return !m_isTouchEnd; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/) override { m_isTouchEnd = true; }
    void ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/) override { m_isTouchEnd = true; }

private:
    int type() const { return m_buildingKey / 1000; }
    bool isTroopBuilding() const;
    int findQueue() const;
    bool readTimes();
    void showJob(const QueueInfo& queue);
    void showJobName(const QueueInfo& queue, bool onlyRemaining);
    void addTrainingRing(const QueueInfo& queue);
    void placeButtons();

    void onEnterFrame(float seconds);
    void refreshTraining();
    void refreshFreeFinish();
    void onJobOver();
    void onCheckTime(RefObject* key);
    void reSetTrainTotalNum(RefObject* type);
    void onGetResAction(RefObject* touch);

    void onFreeBtnClick(RefObject* sender, unsigned event) override;
    void onRecBtnClick(RefObject* sender, unsigned event) override;
    void onHelpBtnClick(RefObject* sender, unsigned event) override;
    void onGetBtnClick(RefObject* sender, unsigned event) override;
    void receiveGoods();
    void receiveTroops(int qid);
    void collectSoldier(bool isLast);

    FunBuildInfo* m_info = nullptr;
    bool m_isOfWork = false;
    bool m_isTouchEnd = true;
    bool m_canRefreshGetIcon = true;
    bool m_hasAskedHelp = false; // his alliance, for the job on show
    int m_perTime = 0;           // of one soldier in training
    CCSafeObject<ProgressTimer> m_trainingRing;
};
