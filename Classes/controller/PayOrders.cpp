/*
 * Takes the orders that a store reports as paid, sends their proof to the server and deals with
 * the answer. A report first settles who paid; for some stores the order is then written to a list
 * on the device, and only the payer's own order goes out. The answer ends the payment, and a good
 * one is handed to the shell where the store is reached over the Java bridge. Listed orders go out
 * again one at a time through checkPurchaseInfoList. The lists and the notes on payers and packs
 * live in UserDefaults, so they outlive a restart.
 */
#include "Ext/CCCommonUtils.h"
#include "Net/NetController.h"
#include "Net/command/PaymentCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>
#include <optional>
#include <set>

// From the store's confirmation to the server's answer. Receipts and tokens are kept out of the log.

namespace
{
constexpr const char* openOrdersKey = "VRHPurchaseInfoList";            // the newest first
constexpr const char* finishedOrdersKey = "VRH_PURCHASE_SUCCESSED_KEY"; // their ids, the oldest first
// Records are cut out of the list at this mark and their fields at the next one, so the two must
// differ and neither may occur inside an id, a receipt or a token.
constexpr std::string_view betweenOrders = "|*|";
constexpr std::string_view betweenFields = "|#|";
constexpr size_t fieldCount = 10; // the last three are spare

using Texts = std::vector<std::string>;

/** Keeps empty pieces, but an empty text has none. */
Texts split(const std::string& text, std::string_view separator)
{
    // The start may equal the size, so that a text ending in a separator yields a last empty
    // piece. The spare fields of an order are empty, and without this its record would come out
    // one field short.
    Texts pieces;
    for (size_t start = 0; !text.empty() && start <= text.size();)
    {
        // After the last separator find gives npos; min turns that into the end of the text, and
        // the next start then lies behind it, which ends the loop.
        const size_t end = std::min(text.find(separator, start), text.size());
        pieces.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    return pieces;
}

// The reverse of split, except that a list of one empty piece comes back as no piece at all.
std::string join(const Texts& pieces, std::string_view separator)
{
    std::string text;
    for (size_t i = 0; i < pieces.size(); ++i)
        text.append(i > 0 ? separator : "").append(pieces[i]);
    return text;
}

Texts loadList(const std::string& key)
{
    return split(UserDefaults::shared()->getText(key), betweenOrders);
}

void saveList(const std::string& key, const Texts& entries)
{
    UserDefaults::shared()->setText(key, join(entries, betweenOrders));
    // Written out at once, because the game may be closed before the server has answered.
    UserDefaults::shared()->flush();
}

struct Item
{
    std::string packId;
    std::string receiver; // of a gift
};

// The underscore alone marks a gift, so a pack's own id must not contain one: "9006" is for the
// player himself, "9006_77001" is pack 9006 for player 77001.
bool isGift(const std::string& itemId)
{
    return itemId.find('_') != std::string::npos;
}

/** None for a gift that lacks its pack or its receiver. */
std::optional<Item> readItem(const std::string& itemId)
{
    if (!isGift(itemId))
        return Item{itemId, ""};
    const Texts parts = split(itemId, "_");
    // An underscore was found, so split gave at least two pieces and parts[1] exists, even for "_"
    // alone.
    if (parts[0].empty() || parts[1].empty())
        return std::nullopt;
    return Item{parts[0], parts[1]};
}

/** What a store sells is a pack, whoever gets it. */
std::string productOf(const std::string& itemId)
{
    return itemId.substr(0, itemId.find('_'));
}

/** Shows the text of a failure. Null then, else what the server said of the order. */
const ValueDict* outcomeOf(RefObject* object)
{
    // No result, or an object of another type, becomes null here and is handled like a refusal,
    // only with a general text.
    auto* result = dynamic_cast<NetResult*>(object);
    if (result && result->getErrorCode() == NetResult::success)
        return CCCommonUtils::castDict(result->getData());
    const auto* code = result ? dynamic_cast<BoxedText*>(result->getData()) : nullptr;
    YesNoDialog::showYesDialog(localText(code ? code->toText() : "Unknow Error!"));
    return nullptr;
}
} // namespace

/** An order as it is stored. */
struct PayController::Order
{
    /** None for a damaged record. */
    static std::optional<Order> read(const std::string& record)
    {
        const Texts fields = split(record, betweenFields);
        // Empty fields count too, so a whole record always has ten. Any other number means that a
        // mark was lost or a value contained one, and the fields can no longer be told apart.
        if (fields.size() != fieldCount)
            return std::nullopt;
        return Order{fields[0], fields[1], fields[2], fields[3], fields[4], fields[5], fields[6]};
    }

    // These members stand in the order of the stored fields, and f2 to f6 of addOrderCache fill
    // proof to purchaseTime. Moving one would misread the orders already on the device and upset
    // the initializers that give no names.
    std::string store;
    std::string id;
    std::string proof; // a receipt, a nonce, signed data, or who has paid
    std::string productId;
    std::string itemId;
    std::string productType;
    std::string purchaseTime;
};

// Whose order it is

static std::string successorKey(const std::string& uid)
{
    return "plays_as_" + uid;
}

void PayController::followPlayer(const std::string& newUid)
{
    // This has to run while player() still has the old uid, since that names the key.
    if (newUid != player().uid)
        UserDefaults::shared()->setText(successorKey(player().uid), newUid);
}

/** Perhaps under the uid with which he went on, or came back. */
static bool isPlaying(std::string payer)
{
    // Walks the links from the payer on: with A to B and B to C stored, an order that A paid is
    // found to be C's. The set ends the walk where he came back, as A to B and B to A would
    // otherwise go round for ever.
    for (std::set<std::string> uids; !payer.empty() && uids.insert(payer).second;
         payer = UserDefaults::shared()->getText(successorKey(payer)))
    {
        if (payer == player().uid)
            return true;
    }
    return false;
}

/** The first report settles it: who opened the store for this product. */
bool PayController::isOwnOrder(const std::string& orderId, const std::string& product)
{
    UserDefaults* saved = UserDefaults::shared();
    std::string payer = saved->getText(payerKey(orderId));
    if (payer.empty())
    {
        // Without a note on the order itself, the one for the product decides, and failing that
        // the current player.
        payer = saved->getText(payerKey(product), player().uid);
        // The product's note serves one order. Left in place, it would give a later order of the
        // same product to the same payer.
        saved->remove(payerKey(product));
        if (!orderId.empty())
            saved->setText(payerKey(orderId), payer);
        saved->flush();
    }
    if (isPlaying(payer))
        return true;
    LOG_INFO("order %s waits for another player", orderId.c_str());
    // Nothing is sent for this order, so no answer will come to reset the state.
    m_payState = idle;
    return false;
}

// What the stores confirm

/** The pack that was tapped last, unless the order is an older one, for another product. */
std::string PayController::getPackOfProduct(const std::string& productId) const
{
    // A report may come after a restart, when m_itemId is empty and only the stored id is left.
    const std::string tapped = m_itemId.empty() ? UserDefaults::shared()->getText(itemIdKey) : m_itemId;
    const GoldExchangeItem& randomGift = GoldExchangeController::getInstance()->m_offer;
    const GoldExchangeItem* tappedPack =
        tapped == randomGift.id ? &randomGift : GoldExchangeController::findPack(tapped);
    // Of a pack that has been withdrawn meanwhile only the server knows the product.
    if (tappedPack ? tappedPack->product_id == productId : !tapped.empty())
        return tapped;
    // The tapped pack sells another product, or nothing was tapped, so the first pack of this
    // product that is not yet bought is taken. If there is none, the last tap is returned after
    // all, and it may be empty.
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
    {
        if (pack.product_id == productId && !pack.bought)
            return id;
    }
    return tapped;
}

static std::string packKey(const std::string& orderId)
{
    return "pack_of_" + orderId;
}

/** The first report since the packs are known settles it, whatever the player taps before the next. */
std::string PayController::getPackOfOrder(const std::string& orderId, const std::string& productId)
{
    UserDefaults* saved = UserDefaults::shared();
    std::string packId = saved->getText(packKey(orderId));
    if (packId.empty())
    {
        packId = getPackOfProduct(productId);
        // Such a guess is returned but not kept. Before the packs are loaded it can't be compared
        // with the product, and once stored it would stick to the order at every later report.
        if (orderId.empty() || GlobalData::shared()->goldExchangeItems.empty())
            return packId;
        saved->setText(packKey(orderId), packId);
        saved->flush();
    }
    return packId;
}

void PayController::callPaymentCheck(const std::string& orderId, const std::string& purchaseTime,
                                     const std::string& productId, const std::string& signData,
                                     const std::string& signature)
{
    const bool isOwn = isOwnOrder(orderId, productId);
    // Asked before the return, so that another player's order also gets its pack noted now and not
    // after further taps.
    const std::string packId = getPackOfOrder(orderId, productId);
    if (!isOwn)
        return;
    setGoldExchangeSaleBoughtFlag(packId, true);
    verify(new PaymentCommand(orderId, purchaseTime, productId, signData, signature, packId),
           &PayController::onCallPaymentCheckCallback);
}

void PayController::callPaymentTstoreSendGoods(const std::string& txid, const std::string& receipt,
                                               const std::string& itemId)
{
    // Settled before the order is stored, and for another player's order as well, because
    // checkPurchaseInfoList reads this note to decide who may send it.
    const bool isOwn = isOwnOrder(txid, productOf(itemId));
    addOrderCache("tstore", txid, receipt, "", itemId, "", "");
    if (!isOwn)
        return;
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("tstore_txid_cache", txid);
    saved->setText("tstore_receipt_cache", receipt);
    saved->setText(itemIdKey, itemId);
    setGoldExchangeSaleBoughtFlag(itemId, true);
    // Without a connection the order stays in the list and goes out with a later
    // checkPurchaseInfoList.
    if (NetController::shared()->isConnected())
        sendOrder({.store = "tstore", .id = txid, .proof = receipt, .itemId = itemId});
}

void PayController::callPaymentNstoreSendGoods(const std::string& paymentSeq, const std::string& nonce,
                                               const std::string& itemId)
{
    const bool isOwn = isOwnOrder(paymentSeq, productOf(itemId));
    addOrderCache("nstore", paymentSeq, nonce, "", itemId, "", "");
    if (!isOwn)
        return;
    setGoldExchangeSaleBoughtFlag(itemId, true);
    sendOrder({.store = "nstore", .id = paymentSeq, .proof = nonce, .itemId = itemId});
}

void PayController::callPaymentCafebazaarSendGoods(const std::string& orderId,
                                                   const std::string& purchaseToken, const std::string& sku,
                                                   const std::string& itemId)
{
    // Neither this order nor that of the next method is put in the list, so another player's is
    // dropped here until the store reports it again.
    if (!isOwnOrder(orderId, productOf(itemId)))
        return;
    setGoldExchangeSaleBoughtFlag(itemId, true);
    auto* command = new PaymentAndroidCommand(orderId, itemId);
    command->putParam("purchaseToken", purchaseToken);
    command->putParam("sku", sku);
    command->putParam("pf", "cafebazaar");
    verify(command, &PayController::onCallPaymentAndroidCallback);
}

void PayController::callPaymentTencentSendGoods(const std::string& orderid, const std::string& openid,
                                                const std::string& itemId)
{
    if (!isOwnOrder(orderid, productOf(itemId)))
        return;
    setGoldExchangeSaleBoughtFlag(itemId, true);
    auto* command = new PaymentAndroidCommand(orderid, itemId);
    command->putParam("openid", openid);
    command->putParam("pf", "tencent");
    verify(command, &PayController::onCallPaymentAndroidCallback);
}

void PayController::callPaymentAmazonSendGoods(const std::string& productType,
                                               const std::string& purchaseTime, const std::string& sku,
                                               const std::string& amazonUserId, const std::string& orderId,
                                               std::string itemId)
{
    if (itemId.empty())
        itemId = UserDefaults::shared()->getText(itemIdKey);
    const bool isOwn = isOwnOrder(orderId, productOf(itemId));
    addOrderCache("amazon", orderId, amazonUserId, sku, itemId, productType, purchaseTime);
    if (!isOwn)
        return;
    // A gift goes to someone else, so the giver's own offer stays open.
    if (!isGift(itemId))
        setGoldExchangeSaleBoughtFlag(itemId, true);
    // The same values as in addOrderCache, so that the first try and a later one from the list
    // send the same.
    sendOrder({"amazon", orderId, amazonUserId, sku, itemId, productType, purchaseTime});
}

void PayController::callPaymentIOSSendGoods(const std::string& orderId, const std::string& signedData,
                                            const std::string& productId, std::string itemId)
{
    if (itemId.empty())
        itemId = UserDefaults::shared()->getText(itemIdKey);
    // Pack 9006 for player 77001 becomes "9006_77001". An id that already names a receiver keeps
    // it, whatever m_donateUid holds by now.
    if (!isGift(itemId) && !m_donateUid.empty())
        itemId += "_" + m_donateUid; // so that it is still a gift when it is sent again

    const bool isOwn = isOwnOrder(orderId, productOf(itemId));
    addOrderCache("AppStore", orderId, signedData, productId, itemId, "", "");
    if (!isOwn)
        return;
    if (isGift(itemId))
        m_donateUid = split(itemId, "_")[1];
    else
        setGoldExchangeSaleBoughtFlag(itemId, true);
    sendOrder(
        {.store = "AppStore", .id = orderId, .proof = signedData, .productId = productId, .itemId = itemId});
}

bool PayController::sendOrder(const Order& order)
{
    // Two of the commands take pack and receiver apart and go out only if the item could be read;
    // the other two pass the item id on whole.
    const std::optional<Item> item = readItem(order.itemId);
    if (order.store == "AppStore")
    {
        if (item)
            verify(
                new PaymentIOSCommand(order.id, order.proof, order.productId, item->packId, item->receiver),
                &PayController::onCallPaymentServerCallback);
    }
    else if (order.store == "nstore")
    {
        auto* command = new PaymentAndroidCommand(order.id, order.itemId);
        command->putParam("nonce", order.proof);
        command->putParam("paymentSeq", order.id);
        command->putParam("pf", "nstore");
        verify(command, &PayController::onCallPaymentAndroidCallback);
    }
    else if (order.store == "tstore")
    {
        verify(new PaymentTstoreCommand(order.id, order.proof, order.itemId),
               &PayController::onCallPaymentAndroidCallback);
    }
    else if (order.store == "amazon")
    {
        if (item)
            verify(new PaymentAmazonCommand(order.productType, order.purchaseTime, order.productId,
                                            order.proof, order.id, item->packId, item->receiver),
                   &PayController::onCallPaymentAndroidCallback);
    }
    else
    {
        // Tells checkPurchaseInfoList to try the next order, since no answer will come for this
        // one.
        return false;
    }
    return true;
}

void PayController::verify(CommandBase* command, void (PayController::*onAnswer)(RefObject*))
{
    // Callers make the command with new and give it up here, so it must not be touched after
    // sending, and the callback has to be set before.
    command->setCallback(ObjectCallback::create(this, onAnswer));
    command->sendAndRelease();
}

// What the server answers

/** After a failure the store keeps the order open, and tells of it again. */
void PayController::finishOrder(const char* store, RefObject* result)
{
    // Reset before the outcome is known, so that a failed payment does not block the next one.
    m_payState = idle;
    const ValueDict* outcome = outcomeOf(result);
    if (!outcome)
        return;
    // Reached only after success, so the shell is not told to finish an order that the server
    // refused. The two values must match the signature: the order id as text, the status as an
    // integer.
    if (!JavaBridge::tryRun({store, "onConsumeCallback", "(Ljava/lang/String;I)V"},
                            outcome->getText("orderId"), outcome->getInt("status")))
        LOG_WARN("JNI: pay google method onConsumeCallback not found!");
}

void PayController::onCallPaymentCheckCallback(RefObject* result)
{
    finishOrder(googleStore, result);
}

void PayController::onCallPaymentAndroidCallback(RefObject* result)
{
    finishOrder(otherStores, result);
}

// The outcome is wanted only for its error dialog. The receiver is cleared, after a failure too,
// so that callPaymentIOSSendGoods does not turn the next purchase into a gift; a gift that is sent
// again has its receiver in the stored item id.
void PayController::onCallPaymentServerCallback(RefObject* result)
{
    UserDefaults::shared()->setText(itemIdKey, "");
    m_donateUid.clear();
    m_payState = idle;
    outcomeOf(result);
}

// Open orders

void PayController::addOrderCache(const std::string& store, const std::string& orderId, const std::string& f2,
                                  const std::string& f3, const std::string& f4, const std::string& f5,
                                  const std::string& f6)
{
    LOG_INFO("---------------add order cache---------------");
    // A store may report an order again after it was finished; back in the list, it would be sent
    // once more.
    if (checkPurchaseSuccessed(orderId))
    {
        LOG_INFO("---------------order already fulfilled---------------");
        return;
    }
    Texts records = loadList(openOrdersKey);
    for (const std::string& record : records)
    {
        // The first record stays as it is, even if the new report brings another proof.
        if (const auto order = Order::read(record); order && order->id == orderId)
        {
            LOG_INFO("info already exist");
            return;
        }
    }
    Texts fields = {store, orderId, f2, f3, f4, f5, f6};
    // The padding is what lets read accept the record. Order T1 with receipt R for pack 9006 is
    // stored as tstore|#|T1|#|R|#||#|9006|#||#||#||#||#|
    fields.resize(fieldCount);
    records.insert(records.begin(), join(fields, betweenFields));
    saveList(openOrdersKey, records);
    LOG_INFO("------after add order %s", orderId.c_str());
}

void PayController::removeOrderCache(const std::string& orderId)
{
    LOG_INFO("---------------remove order cache---------------");
    LOG_INFO("------remove key %s", orderId.c_str());
    // Done before the look at the list, because orders that were never in it have these notes too.
    for (const std::string& key : {payerKey(orderId), packKey(orderId)})
        UserDefaults::shared()->remove(key);
    Texts records = loadList(openOrdersKey);
    if (records.empty())
        return;
    std::erase_if(records,
                  [&](const std::string& record)
                  {
                      const auto order = Order::read(record);
                      // Damaged records go as well; they can't be sent and would otherwise stay
                      // for good.
                      return !order || order->id == orderId;
                  });
    saveList(openOrdersKey, records);
}

bool PayController::checkPurchaseSuccessed(const std::string& orderId)
{
    // Whole entries are compared, so the id 12 is not found in 123.
    return std::ranges::count(loadList(finishedOrdersKey), orderId) > 0;
}

void PayController::addToPurchaseIdList(const std::string& orderId)
{
    if (orderId.empty())
        return;
    // This must come before the check at the end: an order sent straight from a report is not
    // marked as tried, and if it were still listed it would be sent again.
    removeOrderCache(orderId);
    if (!checkPurchaseSuccessed(orderId))
    {
        Texts finished = loadList(finishedOrdersKey);
        finished.push_back(orderId);
        LOG_INFO("orderId list:%s", join(finished, betweenOrders).c_str());
        saveList(finishedOrdersKey, finished);
    }
    checkPurchaseInfoList();
}

void PayController::checkPurchaseInfoList()
{
    LOG_INFO("---------------purchase history redo---------------");
    LOG_INFO("check-key---->%s", openOrdersKey);
    auto& triedAgain = GlobalData::shared()->purchaseInfo;
    bool foundAny = false;
    for (const std::string& record : loadList(openOrdersKey))
    {
        const auto order = Order::read(record);
        if (!order)
            continue;
        // Without a note of its payer it is for whoever plays.
        const std::string payer = UserDefaults::shared()->getText(payerKey(order->id));
        // The payer is tested first, because emplace marks the order as tried and another player's
        // must stay unmarked until he plays. With C, B and A listed and C already tried, B goes
        // out now, A at the next call, and after that the store is asked.
        if ((!payer.empty() && !isPlaying(payer)) || !triedAgain.emplace(order->id, order->id).second)
            continue;
        foundAny = true;
        LOG_INFO("---------------VRH purchase cache redo--------------- %s", order->id.c_str());
        if (sendOrder(*order))
            break; // its result sends the next
    }
    if (foundAny)
        return;
    LOG_INFO("---------------VRH purchase checkHistoryPurchase---------------");
    checkHistoryPurchase();
}

void PayController::checkHistoryPurchase()
{
    // Sets the flag and reads its old value in one step, so a second call ends here even if the
    // shell lacked the method.
    if (std::exchange(GlobalData::shared()->purchaseHistoryChecked, true))
        return;
    if (!JavaBridge::tryRun({otherStores, "queryHistoryPurchase", "()V"}))
        LOG_WARN("JNI: jni method queryHistoryPurchase not found!");
}
