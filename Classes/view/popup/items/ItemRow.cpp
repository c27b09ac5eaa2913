#include "view/popup/items/ItemRow.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"

int ItemRow::heldOf(int itemId)
{
    return toolOf(itemId).getCNT();
}

void ItemRow::loadLayout(const char* name)
{
    CCBLoadFile(name, this, this);
    observeOnStage(this, ToolController::toolChange, &ItemRow::endWait);
    // A use that is refused or lost changes no count.
    observeOnStage(this, ToolController::refreshToolData, &ItemRow::endWait);
    observeOnStage(this, ToolController::purchaseEnd, &ItemRow::purchaseEnded);
}

bool ItemRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_useBtn, m_nameLabel, m_desLabel, m_des2Label, m_numLabel, m_picNode, m_lockNode, m_buyNode,
                 m_buyBtn, m_btnMsgLabel, m_inBtnGoldNum);
}

/** A row that has left hears of no end, and its sign may lie over the whole list. */
void ItemRow::onExit()
{
    m_waitInterface.remove();
    TableViewCell::onExit();
}

// What it shows

void ItemRow::reset(int itemId)
{
    m_waitInterface.remove();
    m_itemId = itemId;
    m_picNode->removeAllChildren();
    m_lockNode->removeAllChildren();
    m_des2Label->setString("");
}

void ItemRow::showItem(float iconSize)
{
    ToolInfo& tool = toolOf(m_itemId);
    m_price = tool.price;
    m_nameLabel->setString(tool.getName());
    m_desLabel->setString(localText(tool.des));
    m_numLabel->setString(CC_ITOA(tool.getCNT()));
    CCCommonUtils::createGoodsIcon(m_itemId, m_picNode, {iconSize, iconSize});
    m_inBtnGoldNum->setString(CC_CMDITOA(getPrice()));
    CCCommonUtils::setButtonTitle(m_useBtn, localText("102137"));
    m_btnMsgLabel->setString(localText("104906"));
    showBuyArea(tool.getCNT() < 1);
    showUseButton(tool.getCNT() >= 1);
}

void ItemRow::showBuyArea(bool shown)
{
    m_buyNode->setVisible(shown);
    m_buyBtn->setEnabled(shown);
}

void ItemRow::showUseButton(bool shown)
{
    m_useBtn->setVisible(shown);
    m_useBtn->setEnabled(shown);
}

void ItemRow::offerWhenUsedUp()
{
    if (m_itemId < 1 || heldOf(m_itemId) >= 1)
        return;
    // First: the new list may give this row another item.
    showUseButton(false);
    if (m_price > 0)
        showBuyArea(true);
    else
        post(ToolController::refreshToolData);
}

// Buying and using

void ItemRow::askToBuy(VoidCallback* onYes)
{
    // The list goes when there is nothing left to use the item on; the row may also go when others run out.
    YesNoDialog::showButtonAndGold(localText("104919"), onYes, localText("104906"), getPrice(), "")
        ->about([list = CCSafeObject<Node>(getParent())] { return list && list->isRunning(); });
}

void ItemRow::buyToUse(int count, const char* source)
{
    auto* tools = ToolController::getInstance();
    // Speed-ups go to their job, which takes them from everybody.
    if (toolOf(m_chosenId).type != ToolInfo::speedUp && !tools->canUseNow(m_chosenId))
        return m_waitInterface.remove();
    m_orderedId = m_chosenId;
    m_orderedCount = count;
    m_isBuying = tools->buyTool(m_chosenId, count, VoidCallback::create(this, &ItemRow::purchaseSucceeded), 0,
                                true, false, source);
}

void ItemRow::purchaseSucceeded()
{
    m_isBuying = false;
    onBought(m_orderedId, m_orderedCount);
}

/** After a success the sign is that of the use, and stays. */
void ItemRow::purchaseEnded(RefObject* itemId)
{
    if (!m_isBuying || (itemId && numberIn(itemId) != m_orderedId))
        return;
    m_isBuying = false;
    m_waitInterface.remove();
}

void ItemRow::waitOver(Node* list)
{
    // A dialog may say Yes to a row whose list is gone.
    if (!isRunning())
        return;
    if (Node* sign = m_waitInterface.showOn(list))
        sign->setPosition(list->getContentSize().width / 2, list->getContentSize().height / 2);
}

void ItemRow::useAndWait(int itemId, int count, Node* list)
{
    waitOver(list);
    if (!ToolController::getInstance()->useTool(itemId, count, true, false, false))
        m_waitInterface.remove();
}

void ItemRow::endWait(RefObject* /*object*/)
{
    m_waitInterface.remove();
}
