#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class Sprite;

/** One research in the tree. It keeps itself up to date, and a tap opens its popup. */
class ScienceCell : public CCAniNode, public TouchDelegate, public LayoutOwner
{
public:
    /** The batches are the tree's; the cell empties them when it leaves. */
    static ScienceCell* create(int researchId, Node* frameBatch, Node* iconBatch);

    /** The visible part of the tree. Without it the cell takes no touch. */
    void setTouchNode(Node* area) { m_touchArea = area; }
    int getResearchId() const { return m_researchId; }
    /** It has a level, or the researches that come first have theirs. */
    bool isUnlocked() const { return m_isUnlocked; }
    /** Blinks five times. */
    void setAttention();
    /** Whether the researches and buildings that the next level needs are there. */
    bool iscanupfun() const;
    /** For the end of a timeline: "LockOut" leads to the popup. */
    void animationFunc();
    /** The icon goes up in sparks. */
    void addBoomb();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int researchId, Node* frameBatch, Node* iconBatch);
    /** With the id of a research that has a new level, or with null. */
    void refreash(RefObject* finished);
    void refreashState(RefObject* /*object*/) {}
    void onEnterFrame(float seconds);
    void showIcon(bool gray);
    void showTimer(bool shown);
    void setResearching(bool researching);
    void addBurst();
    void openResearch() const;

    Bound<Node> m_picNode;
    Bound<Node> m_mainNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<Sprite> m_bg;
    Bound<Sprite> m_lockSpr;
    Bound<Node> m_particleNode;
    Bound<Node> m_completePar;
    Bound<Sprite> m_newIcon;
    Bound<CCLabelQJ> m_timecntslabel;
    Bound<Sprite> m_timershow;

    int m_researchId = 0;
    bool m_isUnlocked = false;
    bool m_isResearching = false;
    WeakNode m_glow;
    WeakNode m_touchArea;
    WeakNode m_frameBatch;
    WeakNode m_iconBatch;
};
