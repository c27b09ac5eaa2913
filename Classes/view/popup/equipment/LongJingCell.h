#pragma once

#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/store/StoreMallRow.h"

/** Who describes what a row offers. */
class LongJingCellDelegate
{
public:
    virtual ~LongJingCellDelegate() = default;
    /** Beside the place where the touch began. */
    virtual void showTipNode(int itemId, Touch* touch) = 0;
    virtual void hideTipNode() = 0;
};

/** Two pieces of crystal gear side by side, for crystal. */
class LongJingCell : public StoreMallRow, public TouchDelegate
{
public:
    /** Takes only touches that begin in the list area. */
    static LongJingCell* create(int leftId, int rightId, Node* listArea);
    void setData(int leftId, int rightId, Node* listArea);
    void setDelegate(LongJingCellDelegate* delegate) { m_delegate = delegate; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    bool init(int leftId, int rightId, Node* listArea);
    static void showCrystalIcon(const Half& half);
    void showItem(Half& half, int itemId);
    void releaseButtons();

    void onClickBuyBtn(const Half& half);
    void onBuyTool(RefObject* count);
    void onRetBuyTool();
    void onCloseConfirm();

    LongJingCellDelegate* m_delegate = nullptr;
    WeakNode m_listArea;
    int m_offeredId = noItem; // from the tap on: the list may give the row other items under the dialog
    bool m_isBuying = false;
};
