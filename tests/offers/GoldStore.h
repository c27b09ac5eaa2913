/*
 * Gives the store tests a game whose pack list holds just what a test puts there. SetUp empties
 * the shared list and marks it as refreshed now, has() and hasFull() fill it, and sellsOnce()
 * checks the way from a view's button to the shell. The packs lie in GlobalData, so a test can
 * change them while a view is open.
 */
#pragma once

#include "Ext/Everyday.h"
#include "controller/GoldExchangeController.h"
#include "controller/PayController.h"
#include "engine/control/ScrollView.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

/** The store's views alone, with packs of the test's own. */
class GoldStore : public Game
{
protected:
    static constexpr int soon = 100;

    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->publishChannel = "market_global";
        /* With a refresh time of an earlier day, the store would ask the server for packs and stay
           empty until the answer. */
        GlobalData::shared()->goldExchangeRefreshTime = worldTime();
        GlobalData::shared()->goldExchangeItems.clear();
        PayController::takeStorePrices("");
    }
    static GoldExchangeItem& has(const char* id, const char* type, const char* dollar, int popup = 0,
                                 const char* image = "1")
    {
        /* An id used again gets the same entry: the fields below are overwritten, while others
           such as bought keep their value. The reference ends when the list is cleared. */
        GoldExchangeItem& pack = GlobalData::shared()->goldExchangeItems[id];
        pack.id = id;
        pack.type = type;
        pack.dollar = dollar;
        pack.popup = popup;
        pack.popup_image = image;
        pack.name = "101203";
        pack.gold_doller = "1300";
        pack.percent = "300";
        pack.product_id = "gold_3";
        pack.price = "9.99";
        pack.end = worldTime() + soon;
        return pack;
    }
    static GoldExchangeItem& hasFull(const char* image)
    {
        GoldExchangeItem& pack = has("7", "3", "4.99", 1, image);
        /* Two of the six entries are malformed: one has no count, the other a part too many. A
           view that skips them shows four. */
        pack.item = "200201;5|broken|200202;1;2|3;1000|200301;2|200203;4";
        return pack;
    }
    /** Where the banner's content lies, and which marks it has. */
    static float offsetOf(Node* banner) { return findIn<ScrollView>(banner)->getContentOffset().x; }
    template <class View>
    void sellsOnce(View* view)
    {
        /* The purchase stays open in this mode, so the second press meets one that is still
           running. Setting the state to idle afterwards makes room for the next purchase. */
        setProperty("shell.store", "wait");
        const size_t before = asked("callBuyGold").size();
        press(view, "onClickCostBtn");
        press(view, "onClickCostBtn");
        EXPECT_THAT(asked("callBuyGold"), testing::SizeIs(before + 1));
        PayController::getInstance()->setPayState(PayController::idle);
        pass(2s);
    }
};
