#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;
class ProgressTimer;
class QueueInfo;
class Sprite;

/**
 * The cell of a build queue in the head-up display: idle, busy, ready to end for nothing, or locked since its
 * rental ran out. A tap leads to the building or the next quest, or does what is offered.
 */
class BuildQueueCell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static BuildQueueCell* create(int qid);
    bool initBuildQueueCell(int qid);
    /** Shows the building that the queue works on. */
    void setQid(int qid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    void onEnterFrame(float seconds);
    void flyHint();
    void onYesOpen();
    void runTouchScale();

private:
    enum State
    {
        unknown = -1,
        idle = 0,
        busy = 1,
        locked = 2
    };

    void showIdle(int rentLeft);
    void showBusy(const QueueInfo& queue);
    void showFree(bool isFree);
    void addHammer();
    void setProgressPicture(const char* frame);
    void endFlyHint(float seconds);
    void goToWork(const QueueInfo& queue);

    int m_qid = 0;
    State m_state = unknown;
    int m_timeLeft = 0; // seconds
    bool m_isFree = false;
    bool m_isHinting = false;
    ProgressTimer* m_progress = nullptr; // a child

    Bound<Node> m_iconNode, m_proNode, m_infoNode, m_touchNode, m_hammerNode, m_info2Node;
    Bound<CCLabelQJ> m_freeLabel, m_timeLabel, m_handLabel, m_hand2Label, m_hand3Label;
    Bound<NineSprite> m_handBG1, m_hand2BG1;
    Bound<Sprite> m_handBG2, m_handBG3, m_hand2BG3;
};
