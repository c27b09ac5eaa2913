/*
 * Lets the player pick a number and hands it on in one of three ways, chosen by the mode: as a
 * notice for a gift, as a pay count for a gold pack, or as a direct use of the item. The mode also
 * sets the upper limit and the texts, so it is stored before the layout is filled. A touch outside
 * the panel closes it without a choice.
 */
#include "view/popup/store/ToolNumSelectView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CountPicker.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/items/StaminaItems.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr int mostGifts = 15;
constexpr int mostGoldPacks = 10;
} // namespace

ToolNumSelectView* ToolNumSelectView::create(int itemId, int mode)
{
    return createWith<ToolNumSelectView>(&ToolNumSelectView::init, itemId, mode);
}

// Defined here, where CountPicker is a complete type; the header only declares it, and destroying
// m_picker needs more than that.
ToolNumSelectView::~ToolNumSelectView() = default;

bool ToolNumSelectView::init(int itemId, int mode)
{
    PopupBaseView::init();
    m_itemId = itemId;
    m_mode = mode;
    setIsHDPanel(true);
    // The layout must be loaded before the texts and the picker, which use the labels and nodes
    // bound from it.
    loadLayout(this, "ToolNumSelect", Director::shared()->getWinSize());
    showTexts();
    m_picker = CountPicker::create(m_barNode, m_editNode, maximum(), CountPicker::Digits::plain);
    // Gold packs start at the count confirmed last time, which onUseClick stores for that pack.
    if (m_picker && mode == goldPack)
        m_picker->setCount(UserDefaults::shared()->getInt(storedCountKey()));
    touchesOnStage(this, 1, Swallow::no);
    // Without a picker the creation fails, so the button handlers can use m_picker unchecked.
    return m_picker;
}

// Bindings

bool ToolNumSelectView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoLabel, m_numMaxText, m_useBtn, m_subBtn, m_addBtn, m_touchNode, m_infoNode, m_editNode,
                 m_barNode);
}

ControlHandler ToolNumSelectView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &ToolNumSelectView::onUseClick)
        .does("onAddClick", &ToolNumSelectView::onAddClick)
        .does("onSubClick", &ToolNumSelectView::onSubClick);
}

// Data

int ToolNumSelectView::maximum() const
{
    // For a gold pack the id names a pack, not an item, so this returns before anything is looked
    // up as a tool.
    if (m_mode == goldPack)
        return mostGoldPacks;
    const int owned = toolOf(m_itemId).getCNT();
    // Owning 40 gives a limit of 15 for a gift, owning 7 a limit of 7. In the use mode, stamina
    // items are also limited to the number that is still useful.
    if (m_mode == gift)
        return std::min(owned, mostGifts);
    return isStaminaItem(m_itemId) ? std::min(owned, usefulStaminaItems(m_itemId)) : owned;
}

void ToolNumSelectView::showTexts()
{
    const auto show = [this](const std::string& explanation, const char* title)
    {
        m_infoLabel->setString(explanation);
        CCCommonUtils::setButtonTitle(m_useBtn, localText(title));
    };
    m_numMaxText->setString("/" + std::to_string(maximum()));
    if (m_mode == gift)
        show(localText("104958"), "confirm");
    else if (m_mode != goldPack)
        show(localText(wastesStamina(m_itemId) ? "7100361" : "104955", {toolOf(m_itemId).getName()}),
             "102137");
    else if (GlobalData::shared()->goldExchangeItems.contains(std::to_string(m_itemId)))
        show(localText("101032"), "confirm");
}

std::string ToolNumSelectView::storedCountKey() const
{
    // The id is part of the key, so pack 12 has its count under "gold_buy_more_12" and does not
    // share it with another pack.
    return "gold_buy_more_" + std::to_string(m_itemId);
}

// Handlers

void ToolNumSelectView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(1);
}

void ToolNumSelectView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

void ToolNumSelectView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Holds the view until the end of the handler, since closing it may drop the last other
    // reference.
    const CCSafeObject<ToolNumSelectView> alive = this;
    const int count = m_picker->getCount();
    bool goesAhead = true;
    if (m_mode == gift)
    {
        ValueArray* choice = ValueArray::create();
        choice->add(BoxedInt::create(m_itemId));
        choice->add(BoxedInt::create(count));
        post(giftChosen, choice);
    }
    else if (m_mode == goldPack)
    {
        UserDefaults::shared()->setInt(storedCountKey(), count);
        PayController::getInstance()->setPayNumber(m_itemId, count);
    }
    else
        goesAhead = ToolController::getInstance()->useTool(m_itemId, count, true, false, false);
    closeSelf();
    if (goesAhead) // else no reply would end the wait
        post(addWaitInterface);
}

bool ToolNumSelectView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // A touch has to be claimed here for ccTouchEnded to be called for it.
    return true;
}

void ToolNumSelectView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_touchNode, touch))
        return;
    // Leaving without a choice abandons the payment, so its state is reset; the other modes have
    // nothing to undo.
    if (m_mode == goldPack)
        PayController::getInstance()->resetPayState();
    closeSelf();
}
