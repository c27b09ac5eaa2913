#pragma once

#include "view/popup/store/MaterialRingView.h"

class Button;

/**
 * The workshop for materials. The player drags one of those that lie in an arc round the building onto it.
 * One is made at a time, up to five wait, each on a place of its own that may have to be opened first.
 *
 * A screen that needs a material opens it and posts one of the notices below: then the material can be
 * bought, and closing the workshop leads back there.
 */
class ToolCreateView : public MaterialRingView
{
public:
    /** The material's id, boxed. */
    static constexpr const char* wantedForMaterial = "setViewByMate";

    /** Null without a workshop. */
    static ToolCreateView* create();
    using ArcPopupBaseView::init;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    static constexpr int placeCount = 5;
    enum Opener
    {
        city = 0,
        materials = 1,
        forge = 2
    };

    // The jobs that wait
    Node* getLowerPart() const override { return m_queueNode; }
    bool isOverQueue(Touch* touch) const override;
    void showWaiting(const QueueInfo& queue) override;
    void previewBehindJob(bool over) override;
    void orderBehindJob(int itemId) override;
    bool tappedBeside(Touch* touch) override;
    int capacity() const;

    template <int place>
    void onCancelBtnClick(RefObject* sender, unsigned event);
    void onBoxBtnClick(RefObject* sender, unsigned event);

    // Opening a place
    int firstClosedPlace() const; // from 1; 0 when all are open
    void openCell();
    void showOpenCell(const std::string& price);
    void onCostResBack();
    void updateLockCell(RefObject* reply);
    void openPlace(int number);
    void onDataRenewed(RefObject* object) override;

    // Buying what another screen needs
    void setViewByMate(RefObject* itemId);
    void setViewByEquip(RefObject* data);
    void showBuyPanel();
    void onBuyBtnClick(RefObject* sender, unsigned event);
    void onBuy(RefObject* count);
    void onRetBuy();
    void returnToOpener(RefObject* object);

    int m_unlockType = 0;
    int m_unlockCost = 0;
    int m_buyItemId = 0;
    int m_buyPrice = 0;
    Opener m_openFrom = city;
    int m_equipId = 0;

    Bound<Node> m_queueNode;
    Bound<CCLabelQJ> m_price;
    Bound<Node> m_buyTouchNode, m_buyBg, m_buySprNode;
    Bound<Button> m_buyBtn, m_boxBtn;
    struct Place
    {
        Bound<Node> node, content;
        Bound<Button> cancelBtn; // visible when a job waits there
        bool isOpen = true;
    };
    Place m_places[placeCount];
};
