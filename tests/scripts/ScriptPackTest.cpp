/*
 * Runs a whole script pack from the server against the game's own panels: offers, store banners,
 * event rows, paid chat notices and the functions that scripts may call. The fixture logs in anew
 * once the server offers its packs and waits until the files of pack 9012 are there, so each test
 * starts with scripts that can draw. Tests reach into a scripted panel by the member names of its
 * ScriptLayout through touchIn, and run Lua expressions through value. The tablet tests use the
 * same fixture on a larger screen.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "engine/script/ScriptEngine.h"
#include "engine/script/ScriptLayout.h"
#include "engine/text/SystemLabel.h"
#include "kit/OnTablet.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Window.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/events/ActivityListCell.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/ActivityScriptedViews.h"
#include "view/popup/events/ActivityView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/RechargeACTVCell.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
/** A player whose server offers its scripts. */
class ScriptPack : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        Server::tell(R"({"do": "packs", "offered": true})");
        logInAnew();
        // Asking is also what sets the fetch going: checkLuaValid answers false until the pack's
        // files are in place, so it is asked again and again. The pack itself may be unknown until
        // the log-in data has come, hence the check for null.
        await(
            []
            {
                const GoldExchangeItem* feast = GoldExchangeController::findPack("9012");
                return feast && scripts()->checkLuaValid(feast->popup_image, feast->md5, feast->type);
            });
    }

    static LuaController* scripts() { return LuaController::getInstance(); }
    // Takes the first ScriptLayout under the view. A failed ASSERT leaves this helper but not the
    // test, which goes on and fails at its next expectation. The second that passes lets the panel
    // open, close or answer before the caller looks.
    void touchIn(Node* view, const std::string& member)
    {
        const auto* layout = findIn<ScriptLayout>(view);
        ASSERT_TRUE(layout) << member;
        touch(layout->getMember(member));
        pass(1s);
    }
    /** What the expression gives in a script; an error's text when it fails. */
    static std::string value(const std::string& expression)
    {
        ScriptEngine* engine = ScriptEngine::shared();
        // Under pcall the first result is either the value or the error's text. A second result
        // follows after a space, and a nil or false one adds nothing: getLang('7109012') returns
        // its text and its argument, which gives "Harvest feast 7109012". The wrapper is one
        // global function that each call defines anew.
        engine->runText("function expression() local good, one, two = pcall(function() return " + expression +
                            " end) return tostring(one) .. (two and ' ' .. tostring(two) or '') end",
                        "test");
        return engine->call("expression", {}, 1)[0].text();
    }
};

using ScriptPackOnTablet = OnTablet<ScriptPack>;

TEST_F(ScriptPack, ItsOfferShowsOnTheDisplayAndInTheStoreAndSells)
{
    GoldExchangeController::findPack("9012")->popup = 9;
    // The pack was changed directly in the model; the display learns of it by this message.
    post(GoldExchangeController::exchangeChange);
    UIComponent* display = UIComponent::getInstance();
    EXPECT_THAT(spritesShownIn(display, "feast_icon.png"), SizeIs(1));
    picture("ScriptedIcon");
    tap(display, "m_rechargeNode");
    auto* offer = top<RechargeACTVCell>();
    picture("ScriptedOffer");
    EXPECT_THAT(shownTexts(offer), HasSubstr("Harvest feast"));
    // Looks the label up at each call, so the two readings, three seconds apart, show that the
    // script's clock really runs.
    const auto timeLeft = [&] { return findIn<ScriptLayout>(offer)->getLabel("m_time")->getString(); };
    const std::string before = timeLeft();
    EXPECT_THAT(before, HasSubstr(" left"));
    pass(3s);
    EXPECT_NE(timeLeft(), before);

    touchIn(offer, "m_moreBtn");
    EXPECT_TRUE(top<GoldExchangeMoreListView>());
    PopupViewController::getInstance()->removeLastPopupView();
    // Read before the touch, so that the test depends on the gain of 1100 and not on what the
    // player owned.
    const int gold = GlobalData::shared()->playerInfo.gold;
    touchIn(top<RechargeACTVCell>(), "m_buyBtn");
    pass(2s);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 1000 + 100);
}

TEST_F(ScriptPack, ADoubleTapOnItsOfferIsOnePurchaseAndItsCrossClosesIt)
{
    // Keeps the store from answering, so the first purchase is still open when the second touch
    // arrives. With a quick answer the two touches could rightly be two purchases.
    setProperty("shell.store", "wait");
    GlobalData::shared()->publishChannel = "amazon";
    GoldExchangeController::findPack("9012")->popup = 9;
    auto* offer = open<RechargeACTVCell>(12);
    Node* buy = findIn<ScriptLayout>(offer)->getMember("m_buyBtn");
    // No time passes between the two touches, so nothing has been redrawn or disabled by a later
    // frame when the second one lands.
    touch(buy);
    touch(buy);
    pass(1s);
    EXPECT_THAT(asked("payClicked"), SizeIs(1));
    // Ends the purchase that the waiting store left open before the offer is closed by its cross.
    PayController::getInstance()->onPayCancel(); // back from the store
    touchIn(offer, "m_closeBtn");
    EXPECT_EQ(popups(), 0);
}

TEST_F(ScriptPack, ItsPackIsGivenToAnotherAndSoldByItsBannerInTheStore)
{
    GoldExchangeController::findPack("9012")->popup = 9;
    open<RechargeACTVCell>(12);
    touchIn(top<RechargeACTVCell>(), "m_giftBtn");
    auto* choice = top<AllianceInviteView>();
    ASSERT_TRUE(choice);
    picture("ScriptedGift");
    // Closing the choice of a receiver brings the offer back, so a second closeAll is needed to
    // leave no panel open.
    closeAll(1s);
    EXPECT_TRUE(top<RechargeACTVCell>()); // where he came from
    closeAll();

    UIComponent::getInstance()->showGoldBuyPanel();
    pass(1s);
    // The store turns its banners by itself. The loop waits ten seconds for each turn, at most
    // four times, and stops as soon as the basket is found; if it never comes, the touch below
    // fails.
    for (int page = 0; page < 4 && spritesShownIn(scene(), "feast_basket.png").empty(); ++page)
        pass(10s);
    // Gives a banner that has just come in time to settle before it is pictured and touched.
    pass(1s);
    picture("ScriptedStoreBanner");
    const int gold = GlobalData::shared()->playerInfo.gold;
    touchIn(top(), "m_buyBtn");
    pass(2s);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 1000 + 100);
}

TEST_F(ScriptPack, ItDrawsTheMarketsRowBannerAndRewards)
{
    auto* list = openPanel<ActivityListView>();
    const auto stalls = spritesShownIn(list, "market_stall.png");
    // Exactly one row may have the sprite; it also guards the index below, which would otherwise
    // reach into an empty list.
    ASSERT_THAT(stalls, SizeIs(1));
    picture("ScriptedEventRow");
    touch(stalls[0]);
    pass(1s);
    auto* event = top<ActivityView>();
    picture("ScriptedEventBanner");
    touchIn(event, "m_rewardBtn");
    auto* rewards = top<ActivityRwdView>();
    picture("ScriptedEventRewards");
    touchIn(rewards, "m_closeBtn");
    // One panel is left, so the cross has closed the rewards and not everything beneath them.
    EXPECT_EQ(popups(), 1);
}

/** The game enlarges no panel of a script, which asks for the screen by itself. */
TEST_F(ScriptPackOnTablet, AnOfferIsAsLargeAsItsScriptSays)
{
    GoldExchangeController::findPack("9012")->popup = 9;
    auto* offer = open<RechargeACTVCell>(12);
    picture("ScriptedOfferOnTablet");
    // The cell keeps the scale 1 while the layout within it is more than twice its size: the
    // enlargement comes from the script alone. If the game enlarged the cell too, both factors
    // would multiply.
    EXPECT_FLOAT_EQ(offer->getScale(), 1);
    EXPECT_GT(findIn<ScriptLayout>(offer)->getScale(), 2);
    // The button's middle must lie within one unit of half the window's width, which shows that
    // the enlarged panel is still centred and takes touches where it is drawn.
    const Point place = middleOf(findIn<ScriptLayout>(offer)->getMember("m_buyBtn"));
    EXPECT_NEAR(place.x, Director::shared()->getWinSize().width / 2, 1);
    touchIn(offer, "m_closeBtn");
    EXPECT_EQ(popups(), 0);
}

/** A panel without an HD form narrows the window while it shows. */
TEST_F(ScriptPackOnTablet, AnEventWithoutScriptsLeavesTheWindowAsWideAsItWas)
{
    // Without this event the call below would open nothing for the wrong reason, and the test
    // would pass without having checked anything.
    ASSERT_TRUE(ActivityController::getInstance()->getActObj("57001"));
    value("LuaController:getInstance():showActRwdViewByActId('57001')");
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(Director::shared()->getWinSize().width, 1536);
}

TEST_F(ScriptPack, ItShowsPaidChatMessagesToEverybody)
{
    Server::tell(
        R"({"do": "push", "cmd": "push.chat", "params": {"senderUid": "ada", "senderName": "Ada", "type": 0,
        "post": 6, "msg": "Long live the king!", "seqId": 9}})");
    const auto shown = [] { return shownTexts(LuaController::getInstance()->getChatNoticeContainer()); };
    // The push comes over the connection, so the notice appears some time after tell has returned.
    await([&] { return !shown().empty(); });
    EXPECT_EQ(shown(), "Long live the king!");
    picture("ScriptedNotice");
    open<RechargeACTVCell>(12);
    picture("ScriptedNoticeOverPopup");
    // The text stays the same over a popup, so this proves that the notice survives; its other
    // look can be seen in the picture.
    EXPECT_EQ(shown(), "Long live the king!");
}

TEST_F(ScriptPack, ScriptsCallTheGame)
{
    GlobalData::shared()->publishChannel = "market_global";
    // Each answer is what value makes of the results, including a second one. Times are cut and
    // not rounded, as 59.9 gives 00:00:59. Lengths count characters and not bytes: "é1" is 2,
    // though é alone takes two bytes in UTF-8. Substrings count from zero, so 1 and 3 take "bcd"
    // out of "abcdef". Unknown goods or files give nil or false instead of an error.
    const std::pair<const char*, const char*> calls[] = {
        {"LuaController:getLang('7109012')", "Harvest feast 7109012"},
        {"LuaController:getLang1('101009', 'Ann')", "Ann can't have this gift now. 101009"},
        {"LuaController:getCMDLang('1000')", "1,000 1000"},
        {"LuaController:getSECLang(59.9)", "00:00:59"},
        {"LuaController:getStringLength('é1')", "2 é1"},
        {"LuaController:getUTF8SubString('abcdef', 1, 3)", "bcd abcdef"},
        {"LuaController:getPlatform()", "market_global"},
        {"LuaController:getObjectType(nil)", "NULL"},
        {"LuaController:getObjectType(ValueDict:create())", "ValueDict"},
        {"LuaController:getGoodsInfo('200201'):getText('itemId')", "200201"},
        {"LuaController:getGoodsInfo('1')", "nil 1"},
        {"LuaController:checkSkeletonFile('none')", "false"},
        {"LuaController:getInstance():getCMDParams('none')", "nil"},
        {"LuaController:addButtonLight(nil)", "nil"},
    };
    for (const auto& [call, answer] : calls)
        EXPECT_EQ(value(call), answer) << call;
    // A call with an argument that does not fit raises a script error, which pcall hands back as
    // text instead of ending the script.
    EXPECT_THAT(value("LuaController:getWorldTime(1)"), HasSubstr("error in function 'getWorldTime'."));

    const std::string request = "LuaController:getInstance():sendCMD('exchange.info', ValueDict:create())";
    // Sending returns nothing at once. The reply is stored under the command's name, and
    // getCMDParams gives nil until it has come.
    EXPECT_EQ(value(request), "nil");
    const std::string time = "LuaController:getInstance():getCMDParams('exchange.info')";
    await([&] { return value(time) != "nil"; });
    EXPECT_EQ(value(time + ":getText('addingTime')"), std::to_string(serverTime()));
}

TEST_F(ScriptPack, TheChatWindowsMessagesAreTranslated)
{
    ChatServiceGlintbox::enableNativeChat = true;
    ChatServiceGlintbox::m_autoTranslateWithGoogle = 2;
    // The game gives up after three times two seconds, in which a busy machine may answer nothing.
    await(
        [this]
        {
            // Looked up before asking again, so that a result which came meanwhile ends the wait
            // without another request.
            const bool isTranslated = !asked("postTranslatedResult").empty();
            if (!isTranslated)
                Window::call("translateMsgByLua", R"(["Say \"hé\" & go", "en"])");
            return isTranslated;
        });
    // Several requests may have been answered, so one matching result is enough. The quotes, the
    // accent and the ampersand have to come through the script and both JSON forms unchanged.
    EXPECT_THAT(
        asked("postTranslatedResult"),
        Contains(
            R"({"originalLang":"en","originalMsg":"Say \"hé\" & go","translatedMsg":"(translated) Say \"hé\" & go"})"));
}
} // namespace
