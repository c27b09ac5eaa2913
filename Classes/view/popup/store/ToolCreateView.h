#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/QueueInfo.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class Sprite;

/**
 * The workshop for materials. The player drags one of those that lie in an arc round the building onto it.
 * One is made at a time, up to five wait, each on a place of its own that may have to be opened first.
 *
 * A screen that needs a material opens it and posts one of the notices below: then the material can be
 * bought, and closing the workshop leads back there.
 */
class ToolCreateView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The material's id, boxed. */
    static constexpr const char* wantedForMaterial = "setViewByMate";
    /** A dictionary with "itemId" and "equipId". */
    static constexpr const char* wantedForForge = "setViewByEquip";

    /** Null without a workshop. */
    static ToolCreateView* create();
    using ArcPopupBaseView::init;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int slotCount = 12;
    static constexpr int placeCount = 5;
    enum Opener
    {
        city = 0,
        materials = 1,
        forge = 2
    };

    // The job, and those that wait
    void showJob();
    void clearJob();
    void updateWaitCells(const std::string& allId);
    void updateCrtRet(RefObject* object);
    void onEnterFrame(float seconds);
    int capacity() const;

    // Drag and drop
    void refreshFlyNode(int slot);
    void onShowWillMate(bool over);
    void onOKCreateMate();
    bool isOverQueue(Touch* touch) const;
    void tapped(Touch* touch);

    // The buttons
    void askToFinish();
    void onCostGoldBack();
    template <int place>
    void onCancelBtnClick(RefObject* sender, unsigned event);
    void onBoxBtnClick(RefObject* sender, unsigned event);
    void playClose();
    void AnimationClose();
    void closeView(RefObject* /*object*/) { closeSelf(); }

    // Opening a place
    int firstClosedPlace() const; // from 1; 0 when all are open
    void openCell();
    void showOpenCell(const std::string& price);
    void onCostResBack();
    void updateLockCell(RefObject* reply);

    // Buying what another screen needs
    void setViewByMate(RefObject* itemId);
    void setViewByEquip(RefObject* data);
    void showBuyPanel();
    void onBuyBtnClick(RefObject* sender, unsigned event);
    void onBuy(RefObject* count);
    void onRetBuy();
    void returnToOpener(RefObject* object);

    std::vector<int> m_mateIds;
    int m_dragIndex = -1;   // of the slot
    std::string m_dragIcon; // while something is held
    int m_qid = 0;
    int m_totalTime = 0; // seconds
    int m_leftTime = 0;
    int m_spdGold = 0;
    int m_fullGold = 0; // for a whole job
    int m_makeTime = 1; // seconds of one
    int m_unlockType = 0;
    int m_unlockCost = 0;
    int m_makingItemId = 0;
    int m_buildKey = 0;
    int m_buyItemId = 0;
    int m_buyPrice = 0;
    Opener m_openFrom = city;
    int m_equipId = 0;
    WaitSign m_waitInterface;

    Bound<Node> m_particleNode, m_touchNode, m_makeNode, m_make2Node, m_curIconNode, m_tipNode, m_flyNode,
        m_queueNode;
    Bound<CCLabelQJ> m_lastTime, m_tipName, m_tipTime, m_price;
    Bound<Sprite> m_spdIcon, m_tipBg;
    Bound<Node> m_buyTouchNode, m_buyBg, m_buySprNode;
    Bound<Button> m_buyBtn, m_boxBtn;
    Bound<Node> m_toolNodes[slotCount];
    struct Place
    {
        Bound<Node> node, content;
        Bound<Button> cancelBtn; // visible when a job waits there
        bool isOpen = true;
    };
    Place m_places[placeCount];
};
