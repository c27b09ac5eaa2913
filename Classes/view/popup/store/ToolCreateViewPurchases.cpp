/*
 * Handles two purchases that share the workshop's screen but not their state. For a place, the
 * price is read from a table row and kept while a dialog asks; the confirmed request goes to the
 * server side through the tool controller, and the place opens when the notice or renewed data
 * report a larger capacity. For a material, a notice stores the item and who asked, the panel
 * derives the gold price, and the same stored values later tell the closing workshop which screen
 * to reopen.
 */
#include "view/popup/store/ToolCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Net/NetController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/shapes/QualityGround.h"

#include <algorithm>

// What the workshop sells: places for jobs that wait, and the material that another screen needs.

// Opening a place

int ToolCreateView::firstClosedPlace() const
{
    // Searches by the isOpen field and turns the position into a number from 1, which leaves 0
    // free to mean that none is closed.
    const auto* closed = std::ranges::find(m_places, false, &Place::isOpen);
    return closed == std::end(m_places) ? 0 : static_cast<int>(closed - m_places) + 1;
}

void ToolCreateView::openCell()
{
    constexpr int before = 100100; // the row of the first place
    // Place 1 reads row 100101 and place 5 row 100105; with no closed place, no dialog appears.
    if (const int place = firstClosedPlace())
        showOpenCell(rowOf(before + place)->getText("queue_unlock"));
}

/** "type of resource|amount" */
void ToolCreateView::showOpenCell(const std::string& price)
{
    // "2|500" sets type 2 and cost 500. Text that does not give two numbers leaves the old values
    // and shows no dialog.
    const std::vector<int> parts = numbersOf(price, "|");
    if (parts.size() != 2)
        return;
    m_unlockType = parts[0];
    m_unlockCost = parts[1];
    YesNoDialog::showResCost(localText("135012"), VoidCallback::create(this, &ToolCreateView::onCostResBack),
                             localText(m_unlockCost > 0 ? "102148" : "103672"), false, m_unlockCost,
                             m_unlockType)
        ->about([this, place = firstClosedPlace()] { return firstClosedPlace() == place; });
}

void ToolCreateView::onCostResBack()
{
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    // The order matters, as the resource type is the index: 0 is wood, 1 stone, 2 iron and 3 food.
    // Types beyond these skip the stock test, and gold has its own test below.
    const int amounts[] = {stock.wood, stock.stone, stock.iron, stock.food};
    const bool isStocked = m_unlockType >= 0 && m_unlockType < static_cast<int>(std::size(amounts));
    if (isStocked && amounts[m_unlockType] < m_unlockCost)
    {
        CCCommonUtils::flyText(localText("102197"));
        return;
    }
    if (m_unlockType == StoreBuyConfirmDialog::gold && !hasGold(m_unlockCost))
        return;
    const int place = firstClosedPlace();
    // The request names the capacity wanted, not the place: opening place 3 sends 4, and a reply
    // of 4 opens place 3 in updateLockCell.
    ToolController::getInstance()->addMakeToolQueue(place == 0 ? 0 : place + 1);
}

void ToolCreateView::updateLockCell(RefObject* reply)
{
    const int capacity = CCCommonUtils::castDict(reply)->getInt("materialBackup");
    // Capacities 2 to 6 belong to places 1 to 5; others are ignored, which keeps the index in
    // openPlace within the array.
    if (capacity < 2 || capacity > placeCount + 1)
        return;
    openPlace(capacity - 1);
}

void ToolCreateView::openPlace(int number)
{
    Place& place = m_places[number - 1];
    place.content->removeAllChildren();
    place.cancelBtn->setVisible(false);
    place.isOpen = true;
}

void ToolCreateView::onDataRenewed(RefObject* object)
{
    // Opening a place moves firstClosedPlace on, so the loop ends. With places from 2 on closed
    // and a capacity of 4, it opens 2 and 3. It runs ahead of the base class because openPlace
    // empties the place, which would wipe a job drawn there before.
    for (int number = firstClosedPlace(); number > 0 && number < capacity(); number = firstClosedPlace())
        openPlace(number);
    MaterialRingView::onDataRenewed(object);
}

// Buying what another screen needs

void ToolCreateView::setViewByMate(RefObject* itemId)
{
    if (!itemId)
        return;
    m_openFrom = materials;
    m_buyItemId = numberIn(itemId);
    showBuyPanel();
}

void ToolCreateView::setViewByEquip(RefObject* data)
{
    const ValueDict* wanted = CCCommonUtils::castDict(data);
    m_openFrom = forge;
    m_buyItemId = wanted->getInt("itemId");
    m_equipId = wanted->getInt("equipId");
    showBuyPanel();
}

void ToolCreateView::showBuyPanel()
{
    constexpr int pictureSize = 80;
    const std::string id = std::to_string(m_buyItemId);
    const ToolInfo& tool = toolOf(m_buyItemId);
    m_boxBtn->setVisible(false);
    m_buyTouchNode->setVisible(true);
    // The button stays hidden and the price 0 until a usable price is found, so the early returns
    // below leave a picture that cannot be bought.
    m_buyBtn->setVisible(false);
    m_buyPrice = 0;
    m_buySprNode->removeAllChildren();
    addOnGround(m_buySprNode, tool.color, pictureSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::goods));
    const std::vector<std::string> make =
        CCCommonUtils::splitString(CCCommonUtils::getPropById(id, "make"), "|");
    // The price is the third part: "5|1|30" costs 30 gold apiece, while text with two or four
    // parts offers no purchase.
    if (make.size() != 3)
        return;
    m_buyPrice = wholeOf(make[2]);
    if (m_buyPrice <= 0)
        return;
    m_price->setString(make[2]);
    m_buyBtn->setVisible(true);
}

void ToolCreateView::onBuyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // This also protects the division below, which finds how many pieces the gold can pay for.
    if (m_buyPrice <= 0)
        return;
    ToolInfo& tool = toolOf(m_buyItemId);
    const long amount = tool.type == ToolInfo::resource ? integerOf(tool.getPara()) : 0;
    StoreBuyConfirmDialog* dialog = StoreBuyConfirmDialog::show(
        CCCommonUtils::getIcon(std::to_string(m_buyItemId)), tool.getName(), localText(tool.des), m_buyPrice,
        tool.color, ObjectCallback::create(this, &ToolCreateView::onBuy), m_buyBg->convertToWorldSpace({}),
        StoreBuyConfirmDialog::gold, amount);
    if (!dialog)
        return;
    dialog->setItemId(m_buyItemId);
    // With 250 gold and a price of 30 the slider reaches 8; with 20 gold it still offers 1.
    dialog->showSliderBar(std::max(1, player().gold / m_buyPrice));
}

void ToolCreateView::onBuy(RefObject* chosen)
{
    const int count = numberIn(chosen, 1);
    auto* tools = ToolController::getInstance();
    // The controller gets the price of the whole order, so 3 pieces at 30 are passed as 90.
    if (!tools->buyTool(m_buyItemId, count, VoidCallback::create(this, &ToolCreateView::onRetBuy),
                        static_cast<float>(count * m_buyPrice), false, true, "StoreMall"))
        tools->endPurchase(m_buyItemId); // no reply will end the dialog's wait
}

void ToolCreateView::onRetBuy()
{
    post(StoreBuyConfirmDialog::bought, m_buyItemId);
}

void ToolCreateView::returnToOpener(RefObject* /*object*/)
{
    // This runs after the closing is over, so a popup that is open now was opened on purpose and
    // must not be covered.
    const bool hasGoneElsewhere = PopupViewController::getInstance()->getCurrViewCount() > 0;
    if (NetController::shared()->getIsLogout() || hasGoneElsewhere)
        return;
    const auto open = [](PopupBaseView* panel) { openPanel(panel); };
    if (m_openFrom == materials)
    {
        open(EquipmentBagView::create(false));
        open(MateCreateView::create(m_buyItemId, 0, 0, 0));
    }
    else if (m_openFrom == forge && m_equipId >= 1)
        open(EquipmentCreateView::create(m_equipId));
}
