/*
 * Starts payments in the stores by calls to the Java side and takes in their answers. Packs go
 * through callPayment or callPaymentToFriend to openStore, which picks the store by channel; other
 * products go through pay and doPay, and their answer arrives in onPayCallback. Both ways share
 * m_payState: beginPayment moves it from idle to paying, an answer to answered, and a new payment
 * can begin once it is idle again. Payer and item are written to the user defaults before a pack's
 * store opens.
 */
#include "controller/PayController.h"

#include "AppLibHelper.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/OnlyOne.h"
#include "Ext/OuterPage.h"
#include "Net/command/RecordCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/offers/RechargePopupView.h"
#include "view/popup/store/ToolNumSelectView.h"

namespace
{
// JNI signatures, with one Ljava/lang/String; per argument and V for no result. Their number has
// to match the texts passed in the call, or the method isn't found.
constexpr const char* threeTexts = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";
constexpr const char* fourTexts =
    "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";
constexpr const char* fiveTexts =
    "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";

/** The product of `payForGold`. */
constexpr const char* plainGold = "todo";

OnlyOne<PayController> instance;

const std::string& channel()
{
    return GlobalData::shared()->publishChannel;
}

// No pack counts as 0, which callPayment relies on when it is called without one.
int numberOf(const GoldExchangeItem* pack)
{
    return pack ? wholeOf(pack->id) : 0;
}

void recordClick(const GoldExchangeItem& pack)
{
    // Sets the flag and looks at its former value in one go, so further clicks send nothing until
    // the flag is cleared elsewhere.
    if (!std::exchange(PayRecordCommand::isSendRecord, true))
        (new PayRecordCommand(pack.id))->sendAndRelease();
}

void recordStatistics(int packNumber)
{
    constexpr int goldStore = 2;
    constexpr int packBase = 8889; // the statistics count the packs from here
    ValueArray* param = ValueArray::create();
    param->add(BoxedInt::create(goldStore));
    ValueArray* data = ValueArray::create();
    // Pack 9000 is sent as 9000 - 8889 = 111.
    data->add(BoxedInt::create(packNumber - packBase));
    (new DataRecordCommand(goldStore, param, data))->sendAndRelease();
}

void reportEntrance(const std::string& entrance, const GoldExchangeItem& pack)
{
    FBUtilies::appEventGiftPackage(entrance, pack.id, numberOf(&pack),
                                   FunBuildController::getInstance()->getMainCityLv(), player().level);
}
} // namespace

PayController::PayController()
{
    initLocalPrices();
}

PayController::~PayController() = default;

PayController* PayController::getInstance()
{
    return instance.get([] { return new PayController; });
}

void PayController::purgeData()
{
    instance.end();
}

// Buying a pack

void PayController::callPayment(GoldExchangeItem* pack, const std::string& entrance)
{
    const int number = numberOf(pack);
    if (number > 0)
        recordClick(*pack);

    // A pack numbered 0 is opened but its click isn't recorded above. A negative number is treated
    // like a missing pack and can only go on to the two channels below.
    if (pack && number >= 0)
    {
        openStore(*pack, "");
        recordStatistics(number);
        reportEntrance(entrance, *pack);
    }
    else if (channel() == "mycard" || channel() == "gash")
    {
        // These stores also sell without a pack.
        m_donateUid.clear();
        // The number has to do for id, price and gold alike; without a pack that is "0".
        const std::string id = std::to_string(number);
        setPayer(id);
        setItemId(id);
        payAndroid(id, id, id, player().uid);
    }
}

void PayController::callPaymentToFriend(GoldExchangeItem* pack, const std::string& friendUid)
{
    if (!pack)
        return;
    recordClick(*pack);
    openStore(*pack, friendUid);
    reportEntrance("GoldExchangePopupView", *pack);
}

void PayController::openStore(GoldExchangeItem& pack, const std::string& friendUid)
{
    // The answer of an open store is for the pack that it was opened with.
    if (m_payState != idle)
    {
        LOG_INFO("the store is open, %s has to wait", pack.id.c_str());
        return;
    }
    const std::string uid = player().uid;
    // Kept in a member because payGoogle takes the receiver from there. An empty uid also wipes
    // out the friend of an earlier purchase.
    m_donateUid = friendUid;
    // The payer is filed under the very id that the store is opened with: the product id for
    // Google, the pack's own id elsewhere.
    setPayer(GlobalData::isGoogle() ? pack.product_id : pack.id);
    // Must precede payGoogle, which passes m_itemId on to the store.
    setItemId(pack.id);
    if (GlobalData::isGoogle())
    {
        payGoogle(pack.product_id, nullptr);
    }
    else if (channel() == "norq337")
    {
        // No store is called yet: the recharge popup takes over, alone on the screen, and
        // m_payState stays idle.
        PopupViewController* popups = PopupViewController::getInstance();
        popups->removeAllPopupView();
        popups->addPopupInView(RechargePopupView::create(&pack, uid));
    }
    else if (!friendUid.empty())
    {
        payAndroidToUid(pack.id, pack.dollar, pack.gold_doller, uid, m_donateUid);
    }
    else
    {
        payAndroid(pack.id, pack.dollar, pack.gold_doller, uid);
    }
}

bool PayController::beginPayment()
{
    // An answered payment blocks as well, not just a running one, until resetPayState or
    // onPayCancel brings back idle.
    if (m_payState != idle)
    {
        LOG_INFO("current payment is not finished!");
        return false;
    }
    m_payState = paying;
    return true;
}

/** No store has opened, so none will answer. */
void PayController::stayInGame()
{
    // Undoes both things done before the failed call: leaving for the store page and the state set
    // by beginPayment. Without the latter, later payments would be refused.
    OuterPage::stay();
    m_payState = idle;
}

void PayController::payGoogle(const std::string& productId, ObjectCallback* callback)
{
    if (!beginPayment())
        return;
    m_productType = productId;
    m_finishCallback = callback;
    // The page is marked as left before the Java call; when that call fails, stayInGame takes it
    // back.
    OuterPage::openStore();
    if (JavaBridge::tryRun({googleStore, "callBuyGold", threeTexts}, m_productType, m_itemId, m_donateUid))
        return;
    LOG_WARN("JNI: pay google method callBuyGold not found!");
    stayInGame();
}

// What payAndroid and payAndroidToUid share before their Java call. False means that a tstore
// payment isn't finished, and then nothing has been reported or opened.
bool PayController::leaveForOtherStore(const std::string& id, const std::string& dollar)
{
    // The others take several payments at a time.
    if (channel() == "tstore" && !beginPayment())
        return false;
    AppLibHelper::triggerEventPurchaseInit(dollar, id);
    OuterPage::openStore();
    return true;
}

void PayController::payAndroid(const std::string& id, const std::string& dollar, const std::string& gold,
                               const std::string& uid)
{
    if (!leaveForOtherStore(id, dollar))
        return;
    if (!JavaBridge::run({otherStores, "payClicked", fourTexts}, id, dollar, gold, uid))
        stayInGame();
}

void PayController::payAndroidToUid(const std::string& id, const std::string& dollar, const std::string& gold,
                                    const std::string& uid, const std::string& toUid)
{
    if (!leaveForOtherStore(id, dollar))
        return;
    if (!JavaBridge::run({otherStores, "payClickedToUser", fiveTexts}, id, dollar, gold, uid, toUid))
        stayInGame();
}

void PayController::pay337(const std::string& id, const std::string& dollar, const std::string& gold,
                           const std::string& uid, const std::string& channel)
{
    OuterPage::open();
    // The same Java method name as in payAndroid, but the signature with a fifth text selects
    // another overload. This way neither checks nor changes m_payState.
    JavaBridge::run({otherStores, "payClicked", fiveTexts}, id, dollar, gold, uid, channel);
}

std::string PayController::payerKey(const std::string& orderOrProduct)
{
    return "payer_" + orderOrProduct;
}

void PayController::setPayer(const std::string& product)
{
    // Remembered so that onPayCancel can find the key again. There is room for one product, so a
    // later call leaves the earlier payer's entry beyond the reach of a cancel.
    m_openProduct = product;
    UserDefaults::shared()->setText(payerKey(product), player().uid);
}

void PayController::onPayCancel()
{
    m_payState = idle;
    // Emptied in the same step as it is read, so a second cancel removes nothing.
    if (!m_openProduct.empty())
        UserDefaults::shared()->remove(payerKey(std::exchange(m_openProduct, "")));
}

void PayController::setItemId(const std::string& packId)
{
    m_itemId = packId;
    UserDefaults::shared()->setText(itemIdKey, packId);
    // The purchases here call setPayer just before this, so the flush writes out the payer as
    // well.
    UserDefaults::shared()->flush();
}

void PayController::setGoldExchangeSaleBoughtFlag(const std::string& packId, bool bought)
{
    GoldExchangeItem* pack = GoldExchangeController::findPack(packId);
    // Packs of other types are left untouched, and so is an id that no pack has.
    if (pack && pack->type == "3")
        pack->saleBought = bought;
}

void PayController::initGoogle()
{
    if (!JavaBridge::tryRun({googleStore, "callPayInit", "()V"}))
        LOG_WARN("JNI: pay google method callPayInit not found!");
}

void PayController::removeWebView()
{
    const auto activity =
        JavaBridge::tryCall<JavaObject>({"org/tqz/QJ/QJ", "getInstance", "()Lorg/tqz/QJ/QJ;"});
    // Two tests: whether the call worked at all, and whether it gave an object.
    if (activity && *activity)
        activity->call("removeWebView", "()V");
}

void PayController::showErrorDialog()
{
    const std::string store = GlobalData::isGoogle() ? "Google" : channel();
    // Outside Google the channel is the store's name, and without a name the message would have a
    // gap.
    if (store.empty())
        return;
    if (const std::string text = localText("101296", {store}); !text.empty())
        YesNoDialog::showYesDialog(text);
}

// A payment for any product

void PayController::pay(const std::string& productId, const std::string& amount, const std::string& gross,
                        const std::string& currency, const std::string& description, ObjectCallback* callback,
                        bool askCount)
{
    // Comes before the fields are filled, so a refused call can't overwrite the data of the
    // payment under way.
    if (!beginPayment())
        return;
    m_productId = productId;
    m_amount = amount;
    m_gross = gross;
    m_currency = currency;
    m_description = description;
    m_finishCallback = callback;
    m_payResult = 0;
    if (askCount)
    {
        // The payment already counts as running while the player chooses. Nothing is sent until
        // setPayNumber brings the count and goes on with doPay.
        openPopup(ToolNumSelectView::create(wholeOf(productId), ToolNumSelectView::goldPack));
        return;
    }
    m_payNumber = 1;
    doPay();
}

void PayController::payForGold(int gold, const std::string& gross, const std::string& currency,
                               ObjectCallback* callback)
{
    // For 100 gold the amount is "100" and the description "100 Gold". The product plainGold is
    // what onPayCallback recognises this payment by.
    const std::string amount = std::to_string(gold);
    pay(plainGold, amount, gross, currency, amount + " Gold", callback, false);
}

void PayController::setPayNumber(int productId, int count)
{
    // A count chosen for another product than the current one is ignored and sends nothing.
    if (std::to_string(productId) != m_productId)
        return;
    m_payNumber = count;
    doPay();
}

// Needed after an answer from onPayCallback, which leaves the state at answered. It also drops the
// callback, so one that hasn't run yet will not run any more.
void PayController::resetPayState()
{
    m_payState = idle;
    m_payNumber = 1;
    for (std::string* text : {&m_productId, &m_amount, &m_gross, &m_currency, &m_description})
        text->clear();
    m_finishCallback = nullptr;
    m_payResult = 0;
}

void PayController::doPay()
{
    // Here the gross price comes before the amount, the other way round than in the parameters of
    // pay. As all five are texts, a swap would compile without complaint.
    if (!JavaBridge::tryRun({"org/tqz/QJ/Pay", "doPay", fiveTexts}, m_productId, m_gross, m_amount,
                            m_currency, m_description))
        LOG_WARN("JNI: pay method not found!");
}

void PayController::onPayCallback(int type, const std::string& message)
{
    // Takes one answer for a payment. A second one, or one that comes when nothing is being paid,
    // finds another state and is dropped.
    if (m_payState != paying)
    {
        LOG_INFO("pay callback state error: %d state can't callback!", m_payState);
        return;
    }
    m_payState = answered;
    // Stored before the callback is run, as payForGoldFinished hands this number to it.
    m_payResult = type;
    switch (type)
    {
    case 1:
        LOG_INFO("pay callback : not init");
        break;
    case 2:
        LOG_INFO("pay callback : pay failed! with error:%s", message.c_str());
        break;
    case 3:
        LOG_INFO("pay callback : pay canceled!");
        break;
    case 4:
        LOG_INFO("pay callback : pay finished!");
        break;
    // An unknown type still ends the payment as answered, but the callback isn't run.
    default:
        LOG_INFO("pay callback type error!");
        return;
    }
    // Reached for failed and cancelled payments too, not just finished ones. For other products
    // the outcome is merely kept in m_payState and m_payResult.
    if (m_productId == plainGold)
        payForGoldFinished();
}

void PayController::payForGoldFinished()
{
    // Taken out of the member before it runs, so a callback that resets the state and pays again
    // can store a new one without losing it here. The local holder keeps the object alive
    // meanwhile.
    const CCSafeObject<ObjectCallback> callback = std::exchange(m_finishCallback, nullptr);
    if (!callback)
        return;
    // The callback gets the type from 1 to 4 and has to tell success, which is 4, from the rest by
    // itself.
    callback->setObject(BoxedInt::create(m_payResult));
    callback->execute();
}
