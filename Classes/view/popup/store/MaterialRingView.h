#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class CCLabelQJ;
class QueueInfo;
class Sprite;

/**
 * Up to twelve materials in a ring. The player drags one into the middle, where the workshop of the city
 * makes it; a tap there offers to finish the job for gold.
 */
class MaterialRingView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    MaterialRingView();
    ~MaterialRingView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

protected:
    static constexpr int slotCount = 12;

    /** Between the base's `init` and its own. */
    void load(const char* layout);
    /** Goes down in a higher window. */
    virtual Node* getLowerPart() const { return m_makeNode; }

    // Where there is more than one job
    virtual bool isOverQueue(Touch* touch) const;
    virtual void showWaiting(const QueueInfo& /*queue*/) {}
    virtual void previewBehindJob(bool /*over*/) {}
    virtual void orderBehindJob(int itemId);
    /** Whether the tap meant something; else it closes the popup. */
    virtual bool tappedBeside(Touch* /*touch*/) { return false; }

    virtual void onDataRenewed(RefObject* object);
    bool hasJob() const;
    void showJob();
    void clearJob();
    void onEnterFrame(float seconds);
    void playClose();
    static Sprite* createPicture(int itemId);
    static void replaceContent(Node* holder, Sprite* picture);

    Bound<Node> m_makeNode, m_make2Node;
    int m_buildKey = 0;     // of the workshop; 0 without one
    std::string m_dragIcon; // while something is held

private:
    void updateCrtRet(RefObject* object);
    void refreshFlyNode(int slot);
    void putBack();
    void onShowWillMate(bool over);
    void onOKCreateMate();
    void tapped(Touch* touch);
    void askToFinish();
    void finishFor(int gold);
    void AnimationClose();
    void closeView(RefObject* /*object*/) { closeSelf(); }

    Bound<Node> m_particleNode, m_touchNode, m_curIconNode, m_tipNode, m_flyNode;
    Bound<CCLabelQJ> m_lastTime, m_tipName, m_tipTime;
    Bound<Sprite> m_spdIcon, m_tipBg;
    Bound<Node> m_toolNodes[slotCount];

    std::vector<int> m_mateIds;
    int m_dragIndex = -1; // of the slot
    int m_qid = 0;
    int m_totalTime = 0; // seconds
    int m_leftTime = 0;
    int m_spdGold = 0;
    int m_fullGold = 99999; // for a whole job
    int m_makeTime = 1;     // seconds of one
    WaitSign m_waitInterface;
};
