/*
 * Takes the merchant's offers from the server, keeps them in a lasting order and books what is
 * bought. retMerchantItems rebuilds the list, then either restores the order kept in UserDefaults
 * or sorts afresh and saves that. A purchase leaves through buyMerchantTool; its reply passes
 * through takeMerchantPurchase, which books the money left, into retBuyMerchantTool, which hands
 * over the goods and fills the same slot with the next offer. m_merchantBuyIndex ties the two
 * halves together: it counts from 1, and at 0 nothing is chosen and buyMerchantTool sends nothing.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Net/command/MerchantCommands.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>

// The travelling merchant. His offers keep their places on the screen, also when the game starts anew.

static constexpr const char* savedOrder = "tool.merchante.save.index";
// Ids up to and including this one name resources, not items of the bag.
static constexpr int lastResource = 8;

/** What names an offer. */
static std::string nameOf(const MerchantToolInfo& offer)
{
    // Item 200 in a pile of 5 becomes "200:5". The same item in another amount is therefore
    // another offer, while a changed price alone doesn't make it one.
    return std::to_string(offer.itemId) + ":" + std::to_string(offer.itemNum);
}

// His state

void ToolController::initMerchanteInfo(ValueDict* info)
{
    constexpr int isGone = 2;
    if (!info)
        return;
    // A 1 leads to the state 2; with any other value the state stays as it was.
    if (info->getInt("isOpen") == 1)
        m_merchantState = isGone;
    info->read("k8", m_merchantCostTip);
}

bool ToolController::getMerchante_animation()
{
    return m_merchantAnimation;
}

void ToolController::setMerchante_animation(bool playing)
{
    m_merchantAnimation = playing;
}

int ToolController::getMerchante_state()
{
    return m_merchantState;
}

void ToolController::setMerchante_state(int state)
{
    m_merchantState = state;
}

int ToolController::getMerchanteCostTip()
{
    return m_merchantCostTip;
}

// The offers

static void readBestOffer(const ValueDict* data, MerchantToolInfo& offer)
{
    const std::vector<int> goods = numbersOf(data->getText("goodsId"));
    // The id and the amount come in one text. With fewer than two numbers both become 0, so
    // nothing is read past the end of the list.
    const bool isComplete = goods.size() >= 2;
    offer.itemId = isComplete ? goods[0] : 0;
    offer.itemNum = isComplete ? goods[1] : 0;
    offer.type = data->getInt("type", 1);
    offer.priceType = data->getInt("priceType");
    offer.price = data->getInt("price");
    offer.color = data->getInt("color");
    offer.price_hot = data->getInt("price_hot");
}

/** Items come as in the bag, then wood, food, iron and stone. */
static int orderOfResource(int type)
{
    // The types 0, 1, 2, 3 get 400, 403, 402, 401 and thus sort as 0, 3, 2, 1. Any other type gets
    // 404 and comes after these four.
    constexpr int orders[] = {400, 403, 402, 401};
    return type >= 0 && type < 4 ? orders[type] : 404;
}

void ToolController::retMerchantItems(ValueDict* params)
{
    // The chosen slot belongs to the old list. It is dropped together with that list, so that a
    // late purchase reply can't reach into a slot that is gone.
    m_merchantBuyIndex = 0;
    m_merchantItems.clear();
    if (params->has("errorCode"))
        return;
    params->read("refreshTime", m_merchantRefreshTime);
    params->read("goldCost", m_merchantGoldCost);
    if (const ValueDict* best = params->getDict("bestItem"))
        readBestOffer(best, m_merchantBestItem);
    for (ValueDict* data : params->records("hotItem"))
    {
        // This reference is good only within one round, as the next emplace_back may move the
        // whole list in memory.
        MerchantToolInfo& offer = m_merchantItems.emplace_back(data);
        const auto tool = m_toolInfos.find(offer.itemId);
        // An item that m_toolInfos doesn't hold gets 0 and sorts before the resources, whose
        // orders begin at 400. Looking it up with find adds no empty entry for it.
        if (offer.itemId > lastResource)
            offer.order = tool == m_toolInfos.end() ? 0 : tool->second.orderNum;
        else
        {
            offer.order = orderOfResource(offer.itemId);
            offer.type = MerchantToolInfo::resource;
        }
    }
    // A saved order wins over the sorting as long as it names exactly these offers.
    if (restoreMerchantOrder())
        return;
    // Offers with equal orders stay as the server sent them.
    std::ranges::stable_sort(m_merchantItems, sortMerchantItemsByOder);
    saveMerchanteIndex();
}

void ToolController::takeMerchantList(ValueDict* params)
{
    retMerchantItems(params);
    if (!params->has("remainGold"))
        return;
    player().gold = static_cast<int>(params->getDouble("remainGold"));
    post(ResourceInfo::resourcesUpdate);
}

/** False, and nothing has changed, when the offers are others than those that were saved. */
bool ToolController::restoreMerchantOrder()
{
    const std::string saved = UserDefaults::shared()->getText(savedOrder);
    if (saved.empty())
        return false;
    // The matching works on copies, so m_merchantItems is untouched when it fails halfway.
    std::vector<MerchantToolInfo> left = m_merchantItems;
    std::vector<MerchantToolInfo> ordered;
    for (const std::string& name : CCCommonUtils::splitString(saved, ","))
    {
        // A match is taken out of the copy, so twins need two names. The saved "5:10,7:1,5:10"
        // fits the offers 5:10, 5:10, 7:1 and puts 7:1 in the middle.
        const auto offer = std::ranges::find(left, name, nameOf);
        if (offer == left.end())
            return false;
        ordered.push_back(*offer);
        left.erase(offer);
    }
    // Offers that no saved name claimed make it another set as well.
    if (!left.empty())
        return false;
    m_merchantItems = ordered;
    return true;
}

void ToolController::saveMerchanteIndex()
{
    // The text looks like "5:10,7:1". The comma must stay the one at which restoreMerchantOrder
    // splits, and an empty list gives an empty text, which counts there as nothing saved.
    std::string order;
    for (const MerchantToolInfo& offer : m_merchantItems)
        order += (order.empty() ? "" : ",") + nameOf(offer);
    UserDefaults::shared()->setText(savedOrder, order);
    UserDefaults::shared()->flush();
}

bool ToolController::sortMerchantItemsByOder(const MerchantToolInfo& a, const MerchantToolInfo& b)
{
    return a.order < b.order;
}

// Buying

void ToolController::buyMerchantTool(const std::string& itemId, int itemNum, int price, int priceType,
                                     VoidCallback* onDone, int num)
{
    if (m_merchantBuyIndex <= 0)
        return;
    if (priceType <= lastResource && !CCCommonUtils::isEnoughResourceByType(priceType, price))
    {
        endPurchase(wholeOf(itemId)); // no reply will end the dialog's wait
        YesNoDialog::gotoPayTips();
        return;
    }
    sendPurchase(new ToolMerchantBuyCommand(itemId, itemNum, price, priceType, num, onDone));
}

void ToolController::takeMerchantPurchase(ValueDict* params, VoidCallback* onDone)
{
    if (params->has("errorCode"))
        return;
    GlobalData* global = GlobalData::shared();
    // The reply tells what is left, not what was paid, so the amounts are set and not subtracted.
    if (params->has("remainGold"))
        global->playerInfo.gold = static_cast<int>(params->getDouble("remainGold"));
    if (params->has("remainCrystal"))
        global->playerInfo.crystal = static_cast<int>(params->getDouble("remainCrystal"));
    if (ValueDict* resources = params->getDict("resource"))
        global->resourceInfo.setResourceData(resources);
    post(ResourceInfo::resourcesUpdate);
    retBuyMerchantTool(params, onDone);
}

void ToolController::showMerchantGoods(const MerchantToolInfo& offer)
{
    const std::string id = std::to_string(offer.itemId);
    std::string name;
    std::string icon;
    if (offer.type == MerchantToolInfo::resource)
    {
        name = CCCommonUtils::getResourceNameByType(offer.itemId);
        icon = CCCommonUtils::getResourceIconByType(offer.itemId);
    }
    else if (offer.type == MerchantToolInfo::item)
    {
        name = getToolInfoById(offer.itemId).getName();
        icon = CCCommonUtils::getIcon(id);
    }
    else if (offer.type == MerchantToolInfo::equipment)
    {
        const EquipmentInfo& piece = EquipmentController::getInstance()->m_equipInfos[offer.itemId];
        name = localText(piece.name) + "   " + localText("102203") + " " + std::to_string(piece.level);
        icon = CCCommonUtils::getIcon(id);
    }
    else
        return;
    CCCommonUtils::flyHintWithDefault(icon, "",
                                      localText("104918", {name + " x" + std::to_string(offer.itemNum)}));
}

void ToolController::retBuyMerchantTool(ValueDict* params, VoidCallback* onDone)
{
    if (params->has("errorCode"))
        return;
    // The goods are handed over before the look at the next offer, so they arrive also when the
    // reply has none or no slot is chosen.
    if (ValueDict* item = params->getDict("item"))
        getToolInfoById(item->getInt("itemId")).SetInfoFromServer(item, false);
    if (ValueArray* pieces = params->getArray("equip"))
        EquipmentController::getInstance()->addEquip(pieces);
    ValueDict* next = params->getDict("hotItem"); // the same again, or another offer in its place
    if (!next || m_merchantBuyIndex <= 0)
        return;
    // Slot 3 is m_merchantItems[2]. The reference still shows the offer just bought until
    // SetInfoFromServer overwrites it, so the hint and the payment must come first.
    MerchantToolInfo& offer = m_merchantItems[m_merchantBuyIndex - 1];
    showMerchantGoods(offer);
    if (offer.priceType > 9)
    {
        ToolInfo& paid = getToolInfoById(offer.priceType);
        // A price in items is taken off the bag here: with 12 in the bag and a price of 5, 7 are
        // left.
        paid.setCNT(paid.getCNT() - offer.price);
    }
    if (next->getInt("itemId") != offer.itemId) // what the server leaves out is not the former offer's
    {
        offer.type = MerchantToolInfo::item;
        offer.price_hot = 0;
    }
    offer.SetInfoFromServer(next);
    if (offer.itemId <= lastResource)
        offer.type = MerchantToolInfo::resource;
    if (onDone)
        onDone->execute();
    // The new offer has another name. Without saving it, the next list from the server wouldn't
    // match the saved order and would be sorted anew.
    saveMerchanteIndex();
}
