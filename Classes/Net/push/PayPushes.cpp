/*
 * Brings the results of purchases into the game: a bought pack or a new amount of gold, the count
 * of limited gifts, and new exchange packs. The handlers store the data first and then post a
 * notice, except for a bought pack, which goes through payParseData and closes the web view.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/GoldExchangeController.h"
#include "controller/PayController.h"
#include "model/GlobalData.h"

namespace
{
struct PayPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // A push with "buy_gold_pack" leaves its "gold" unread here, since the two branches
        // exclude each other.
        if (params->has("buy_gold_pack"))
        {
            CCCommonUtils::payParseData(params);
            PayController::getInstance()->removeWebView();
        }
        else if (params->read("gold", player().gold))
        {
            post(ResourceInfo::resourcesUpdate);
        }
    }

    static void handleLimitNumResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // The count is filled in through a reference, and the notice goes out only if the read
        // reports success.
        if (params && params->read("cur_limitbuy_gift_num", GlobalData::shared()->limitGiftCount))
            post(GoldExchangeController::limitNumChange);
    }
};

struct GoldExchangePush
{
    static void handleResponse(ValueDict* message)
    {
        if (!message)
            return;
        GoldExchangeController::takePacks(message->dict("params")->getArray("exchange"));
        post(GoldExchangeController::exchangeChange);
    }
};

const PushRoutes routes = {
    {"push.pay", PayPush::handleResponse},
    {"push.limitgift", PayPush::handleLimitNumResponse},
    {"exchange.new", GoldExchangePush::handleResponse},
};
} // namespace
