/*
 * Lets the player pick one of the held stamina items and a count, and uses them to fill the bar.
 * refreshTools is the centre: it rebuilds the row of items, keeps or moves the selection, sets the
 * picker and closes the popup when the bar is full or no item is left. It runs at the start and
 * after each refreshToolData notice, which also ends the wait after a use. A tap on an item
 * changes the selection, and refreshEditBox then works out the largest sensible count. If the
 * chosen count would waste stamina, a dialog asks first.
 */
#include "view/popup/items/UseEneryToolsPopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CountPicker.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/StaminaItems.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int staminaItems[] = {ItemId::smallStamina, ItemId::stamina, ItemId::largeStamina};
constexpr float slotWidth = 150;

Point middleOfSlot(int index)
{
    // The middles lie at 75, 225 and 375 for the slots 0, 1 and 2. ccTouchBegan reverses this with
    // the same width.
    return {(static_cast<float>(index) + 0.5f) * slotWidth, 155};
}

int heldOf(int itemId)
{
    return toolOf(itemId).getCNT();
}
} // namespace

UseEneryToolsPopView* UseEneryToolsPopView::create()
{
    return createWith<UseEneryToolsPopView>(&UseEneryToolsPopView::init);
}

bool UseEneryToolsPopView::init()
{
    PopupBaseView::init();
    initUI();
    // Needs the strip, the picker and the highlight, which initUI creates.
    refreshTools(nullptr);
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &UseEneryToolsPopView::refreshEneryProgress);
    observeOnStage(this, ToolController::refreshToolData, &UseEneryToolsPopView::refreshTools);
    return true;
}

void UseEneryToolsPopView::initUI()
{
    CCBLoadFile("PropSpeedupView.ccbi", this, this);
    playTimeline("stop");
    m_lblTitle->setString(localText("E100120"));
    m_lblInfo->setString(localText("7100358"));
    m_leftArrow->setVisible(false);
    m_rightArrow->setVisible(false);
    setContentSize(Director::shared()->getWinSize());
    initScrollView();
    initSliderBar();

    m_highlight = Node::create();
    // Hangs beside the strip, not in it, so clearAllCell leaves it alone; the order of -1 puts it
    // behind the items.
    m_nodeProp1->addChild(m_highlight, -1);
    CCBLoadFile("daojutexiao.ccbi", m_highlight, nullptr);
    refreshEneryProgress(0);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_sprBG, touch))
                closeSelf();
        });
}

void UseEneryToolsPopView::initScrollView()
{
    m_strip = ScrollView::create(m_nodeProp1->getContentSize());
    m_strip->setDirection(ScrollDirection::horizontal);
    // The strip only holds the cells. Choosing one is done by the touch methods of this view.
    m_strip->setTouchEnabled(false);
    m_nodeProp1->addChild(m_strip);
}

void UseEneryToolsPopView::initSliderBar()
{
    // The picker asks for the limit through the function, so m_maxCount must be set before a new
    // count is given to it.
    m_picker = PropSpeedupView::createPicker(
        m_sliderContainer, m_editBoxNode, [this] { return m_maxCount; },
        [this] { CCCommonUtils::setSpriteGray(m_sprBtn, m_maxCount < 1); });
    setButtonTitle(m_useBtn, localText("102137").c_str(), 0.9f, 0.75f, false);
}

bool UseEneryToolsPopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_lblTitle, m_progressTxt, m_lblTimeTip, m_progressTime, m_subBtn, m_addBtn, m_useBtn,
                 m_nodeProp1, m_lblInfo, m_sprBG, m_leftArrow, m_rightArrow, m_nodeProp, m_sliderContainer,
                 m_editBoxNode, m_sprBtn);
}

ControlHandler UseEneryToolsPopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &UseEneryToolsPopView::onUseClick)
        .does("onAddClick", &UseEneryToolsPopView::onAddClick)
        .does("onSubClick", &UseEneryToolsPopView::onSubClick);
}

void UseEneryToolsPopView::onExit()
{
    // Also drops a refreshEditBox that playAnimation has scheduled and that has not run yet.
    unscheduleAllSelectors();
    PopupBaseView::onExit();
}

void UseEneryToolsPopView::refreshEneryProgress(float /*seconds*/)
{
    const int stamina = WorldController::getInstance()->currentStamina;
    const int most = GlobalData::shared()->worldConfig.staminaMax;
    // The divisor is at least 1, in case the maximum is 0. Stamina above the maximum, such as 130
    // of 100, fills the bar just to 1, while the text shows 130/100.
    const float share = static_cast<float>(stamina) / static_cast<float>(std::max(most, 1));
    m_progressTime->setScaleX(std::clamp(share, 0.f, 1.f));
    m_progressTxt->setString(CCCommonUtils::format("%d/%d", stamina, most));
}

// Which item

/** Unless an item was used, the player's choice stays. */
void UseEneryToolsPopView::refreshTools(RefObject* usedItem)
{
    if (missingStamina() <= 0)
        return closeSelf();
    // Remembered by item and not by slot, because the slots are counted anew: when the item in
    // slot 0 is used up, the one in slot 1 moves there.
    const int chosenItem = isListed(m_selected) ? m_itemIds[m_selected] : 0;
    const int chosenCount = m_picker->getCount();
    clearAllCell();
    refreshEneryProgress(0);
    removeInterFace();
    for (const int id : staminaItems)
    {
        if (heldOf(id) <= 0)
            continue;
        PropSpeedupCell* cell = PropSpeedupCell::create(id);
        // The number of items listed so far is the slot of the new cell, so items that are not
        // held leave no gap.
        cell->setPosition(middleOfSlot(static_cast<int>(m_itemIds.size())));
        m_strip->addChild(cell);
        m_itemIds.push_back(id);
    }
    if (m_itemIds.empty())
        return closeSelf();
    const auto chosen = std::ranges::find(m_itemIds, chosenItem);
    // The chosen item is followed to its new slot. If it is gone, the same slot stays selected as
    // long as it exists, otherwise the first: with slot 1 of two used up, slot 0 is taken.
    if (chosen != m_itemIds.end())
        m_selected = static_cast<int>(chosen - m_itemIds.begin());
    else if (!isListed(m_selected))
        m_selected = 0;
    // Sets the picker to the largest count, so the player's own count has to be put back after it.
    refreshEditBox();
    if (!usedItem && chosen != m_itemIds.end())
        m_picker->setCount(chosenCount);
    setSelectSpritePosition();
}

void UseEneryToolsPopView::clearAllCell()
{
    m_strip->getContainer()->removeAllChildren();
    m_itemIds.clear();
}

void UseEneryToolsPopView::setSelectSpritePosition()
{
    m_highlight->setPosition(middleOfSlot(m_selected));
}

bool UseEneryToolsPopView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_sprBG, touch) || m_waitInterface.isShown())
        return false;
    // Stands for no change: a touch outside the item area ends without effect, since ccTouchEnded
    // ignores the selected slot.
    m_touched = m_selected;
    if (isTouchInside(m_nodeProp, touch))
    {
        const Point place = m_strip->getContainer()->convertTouchToNodeSpace(touch);
        // A place of 310 gives slot 2. Rounding down turns -10 into -1, where a plain cast would
        // give 0 and pick the first item.
        m_touched = static_cast<int>(std::floor(place.x / slotWidth));
    }
    return true;
}

void UseEneryToolsPopView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (!isListed(m_touched) || m_touched == m_selected)
        return;
    m_selected = m_touched;
    setSelectSpritePosition();
    playAnimation();
}

void UseEneryToolsPopView::playAnimation()
{
    playTimeline("change", &UseEneryToolsPopView::animationCallback);
    scheduleOnce(&UseEneryToolsPopView::refreshEditBox, 0.1f);
}

void UseEneryToolsPopView::animationCallback()
{
    playTimeline("stop", nullptr);
}

// How many

void UseEneryToolsPopView::refreshEditBox(float /*seconds*/)
{
    // Checked again because the call may come 0.1 seconds after the tap, when the list may have
    // changed.
    if (!isListed(m_selected))
        return;
    const int id = m_itemIds[m_selected];
    // With 5 held, 120 stamina missing and 50 per item, the limit is the smaller of 5 and 2, so 2.
    m_maxCount = std::min(heldOf(id), usefulStaminaItems(id));
    m_picker->setCount(m_maxCount);
}

void UseEneryToolsPopView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(1);
}

void UseEneryToolsPopView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

// Using

void UseEneryToolsPopView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    useTool();
}

void UseEneryToolsPopView::useTool()
{
    if (m_maxCount < 1 || !isListed(m_selected))
        return;
    // Two items of 50 fit into 120 missing and are used at once; one of 50 with 30 missing would
    // lose 20, so the player is asked.
    if (m_picker->getCount() * staminaOf(m_itemIds[m_selected]) <= missingStamina())
        sureToUseTool();
    else
        YesNoDialog::show(localText("7100361"),
                          VoidCallback::create(this, &UseEneryToolsPopView::sureToUseTool));
}

void UseEneryToolsPopView::sureToUseTool()
{
    // Repeated here because the answer to the dialog comes later: a use may be under way by then,
    // or the list may have become shorter.
    if (m_isBusy || !isListed(m_selected))
        return;
    // Set before the order is sent. It is taken back below if useTool gives false, otherwise by
    // the next refreshTools.
    showInterFace();
    if (!ToolController::getInstance()->useTool(m_itemIds[m_selected], m_picker->getCount(), true, false,
                                                false))
        removeInterFace();
}

void UseEneryToolsPopView::showInterFace()
{
    // The flag stops a second use in sureToUseTool, and the shown sign makes ccTouchBegan refuse a
    // change of item.
    m_isBusy = true;
    m_waitInterface.showOn(m_sprBG);
}

void UseEneryToolsPopView::removeInterFace()
{
    m_isBusy = false;
    m_waitInterface.remove();
}
