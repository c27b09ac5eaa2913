/*
 * Tests the shop and the bag in three settings: as a player who reaches them by touches and trades
 * with the local server, as panels opened directly with prepared goods, and as single dialogs and
 * rows. Goods come from ToolController's lists, StoreMallCell shows them in pairs, and
 * StoreBuyConfirmDialog or ToolCell starts the purchase. Store sets gold and goods itself and
 * plays the server through reply and post, whereas Shopper depends on what the server holds.
 * Members ending in 1 and 2 belong to the left and right half of a row.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Scene.h"
#include "engine/text/SystemLabel.h"
#include "kit/Find.h"
#include "kit/Hesitation.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/WithBag.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/StoreBagView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/StoreMallCellTip.h"
#include "view/popup/store/StoreMallView.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/store/ToolCell.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
using BuyDialog = StoreBuyConfirmDialog;

constexpr int speedUp = 200201; // 5 gold; the first of the hot sale
constexpr int longSpeedUp = 200202;
constexpr int woodPile = 200302;
constexpr int buildersBox = 200511;
constexpr int ore = 200702;

ToolController* tools()
{
    return ToolController::getInstance();
}

// Returns a reference, so that tests can change an item's price, level or section in place.
ToolInfo& tool(int id)
{
    return tools()->getToolInfoById(id);
}

// Also a reference, since tests assign to it as well as read it.
int& gold()
{
    return GlobalData::shared()->playerInfo.gold;
}

// By a player's fingers

class Shopper : public WithBag<Player>
{
protected:
    StoreView* enterShop()
    {
        // Steps that are repeated may find the shop already open. Then the way through the bag is
        // skipped.
        if (!dynamic_cast<StoreView*>(top()))
        {
            picture("Store-way-in");
            enterBag();
            tap(top<StoreView>(), "m_storeBtn");
        }
        return top<StoreView>();
    }
    // A missing row makes at() throw, which is a clearer failure than a touch at a random place.
    Node* row(size_t index) { return findDownwards<StoreMallCell>(top<StoreView>()).at(index); }
};

TEST_F(Shopper, BuysOneItemAndThenSeveralByTouchesAlone)
{
    // The player brings his own gold and items from the server, so the checks compare with what he
    // had before.
    const int goldBefore = gold();
    const int speedUps = tool(speedUp).getCNT();
    StoreView* store = enterShop();
    ASSERT_TRUE(store);
    picture("Store-hot");

    tap(row(0), "m_buyBtnSpr1");
    tap(top<BuyDialog>(), "m_btnOk");
    // The item comes with the server's answer, some time after the tap, hence the wait.
    await([&] { return tool(speedUp).getCNT() == speedUps + 1; });
    EXPECT_EQ(gold(), goldBefore - 5);
    pass(1s);
    picture("Store-bought");
    // The show of the purchase runs out here. The shop must then be on top again, as the same
    // panel and not a new one.
    pass(3s);
    ASSERT_EQ(top<StoreView>(), store);

    tap(row(1), "m_buyBtnSpr1");
    // Starting at 1, three steps up and one down make 3, which at 40 each cost 120 gold.
    for (const char* button : {"m_addBtn", "m_addBtn", "m_addBtn", "m_subBtn"})
        tap(top<BuyDialog>(), button);
    picture("Store-dialog");
    tap(top<BuyDialog>(), "m_btnOk");
    picture("Store-question");
    // A purchase of several pieces is asked about once more, unlike the single one above.
    sayYes();
    await([] { return tool(woodPile).getCNT() == 3; });
    EXPECT_EQ(gold(), goldBefore - 5 - 3 * 40);
    EXPECT_EQ(server.sent("item.buy").back()["batch"], "1");

    touch({320, 100}); // cuts the show short
    pass(1s);
    EXPECT_EQ(top<StoreView>(), store);
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);

    // The list below the lord's portrait is still unfolded, and its whole entry is a way in.
    picture("Store-way-in-list");
    tap(UIComponent::getInstance(), "m_downListBag");
    EXPECT_TRUE(top<StoreView>());
}

TEST_F(Shopper, ADoubleTapOnGetBuysNothingUnread)
{
    enterShop();
    const int goldBefore = gold();
    // Nothing runs ahead of the touches from here on, so the 300ms between the two taps are kept.
    beforeTouch = nullptr;
    const Point get = middleOf(node(row(1), "m_buyBtnSpr1"));
    touch(get);
    pass(1s);
    // The dialog is opened once just to learn where its button will stand.
    const Point buy = middleOf(node(top<BuyDialog>(), "m_btnOk"));
    top()->closeSelf();
    pass(1s);
    // The second tap falls first on the place of the row's button, then on that of the dialog's.
    // In both cases the dialog must stay open with the gold untouched, because 300ms are too short
    // to have read it.
    for (const Point& second : {get, buy})
    {
        touch(get);
        pass(300ms);
        touch(second);
        pass(2s);
        ASSERT_TRUE(top<BuyDialog>());
        EXPECT_EQ(gold(), goldBefore);
        top()->closeSelf();
        pass(1s);
    }
}

TEST_F(Shopper, APurchaseSurvivesMishaps)
{
    // The steps are run by survivesMishaps, so they have to work from wherever the last run ended.
    // The check for waiting comes first, as a screen still blocked would swallow the taps.
    survivesMishaps("item.buy",
                    [this]
                    {
                        EXPECT_FALSE(isWaiting());
                        enterShop();
                        tap(row(0), "m_buyBtnSpr2");
                        tap(top<BuyDialog>(), "m_btnOk");
                    });
    pass(3s); // what was bought flies away
    EXPECT_TRUE(top<StoreView>());
}

TEST_F(Shopper, EverySectionHasGoodsAndTheServerTakesThePriceThatIsShown)
{
    Node* shop = findDownwards<StoreMallView>(enterShop()).at(0);
    for (const std::string section : {"m_warBtn", "m_buffBtn", "m_resBtn", "m_othBtn"})
    {
        tap(shop, section);
        // The tab of the section on display is disabled; that is how the choice shows.
        EXPECT_FALSE(isEnabled(shop, section));
        EXPECT_GE(findDownwards<StoreMallCell>(shop).size(), 3u) << section;
        picture("Store-" + section);
    }
    for (auto& [id, goods] : tools()->m_toolInfos)
    {
        // Goods without a section aren't on sale.
        if (goods.pages <= 0)
            continue;
        // Each item starts from the same 1500 gold, so one purchase can't leave too little for the
        // next.
        Server::forgetsPlayer();
        gold() = 1500;
        const size_t sent = server.sent("item.buy").size();
        tools()->buyTool(id, 1, nullptr, 0, true, true);
        // Both the order and the new balance are awaited. Gold must move away from 1500, so this
        // needs goods whose price isn't zero.
        await([&] { return server.sent("item.buy").size() > sent && gold() != 1500; });
        EXPECT_EQ(1500 - gold(), goods.price) << id;
    }
}

// The store by itself

class Store : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        gold() = 950;
        for (auto& [id, goods] : tools()->m_toolInfos)
            goods.lv = 0; // there is no city
    }

    static void own(int id, int count) { tools()->addTool(id, count, "uuid"); }
    /** The shop with these goods on its first page. */
    StoreView* shopOf(const std::vector<int>& goods)
    {
        // The list is set before the panel opens, because the first page is filled from it.
        tools()->m_hotTools = goods;
        return m_store = openPanel<StoreView>(StoreView::alwaysShop, StoreView::warItems);
    }
    Node* row(size_t index) { return findDownwards<StoreMallCell>(m_store).at(index); }
    // Leaves the finger down, so the caller has to lift it. 300ms are long enough for a bubble or
    // a tip to appear; 100ms are not.
    void hold(Node* view, const std::string& member, Seconds time = 300ms)
    {
        land({middleOf(node(view, member))});
        pass(time);
    }

    StoreView* m_store = nullptr;
};

TEST_F(Store, OpensOnTheBagOnlyWhenThatHoldsSomethingAndNobodyAsksForTheShop)
{
    // The bag opens first in just one of the cases: something is owned and the caller hasn't
    // insisted on the shop.
    const struct
    {
        StoreView::StoreType type;
        int owned;
        bool onBag;
    } cases[] = {{StoreView::bagIfFilled, 0, false},
                 {StoreView::bagIfFilled, 2, true},
                 {StoreView::alwaysShop, 2, false}};
    for (const auto& [type, owned, onBag] : cases)
    {
        own(speedUp, owned);
        tools()->m_currentUseItemId = speedUp;
        auto* store = openPanel<StoreView>(type, StoreView::warItems);
        EXPECT_THAT(findDownwards<StoreBagView>(store), SizeIs(onBag));
        EXPECT_THAT(findDownwards<StoreMallView>(store), SizeIs(!onBag));
        // The tab of the open page is disabled, so the bag's button is enabled exactly when the
        // bag isn't shown.
        EXPECT_NE(isEnabled(store, "m_bagBtn"), onBag);
        EXPECT_EQ(store->getGuideNode("GD_first") != nullptr, onBag);
        EXPECT_FALSE(store->getGuideNode("GD_other"));
        store->closeSelf();
    }
}

TEST_F(Store, ATabChosenBeforeItHasOpenedShowsAndThePagesAreKept)
{
    auto* store = StoreView::create(StoreView::alwaysShop, StoreView::warItems);
    // The tab is pressed before the panel is added to the screen. That choice must outweigh the
    // alwaysShop it was created with.
    store->onClickBagBtn(nullptr, 0);
    PopupViewController::getInstance()->addPopupInView(store);
    pass(500ms);
    const std::vector<StoreBagView*> bag = findDownwards<StoreBagView>(store);
    EXPECT_THAT(bag, SizeIs(1));
    tap(store, "m_storeBtn");
    EXPECT_THAT(findDownwards<StoreBagView>(store), IsEmpty());
    tap(store, "m_bagBtn");
    // Equal pointers prove that the page was put aside and brought back, not built a second time.
    EXPECT_EQ(findDownwards<StoreBagView>(store), bag);
    EXPECT_THAT(findDownwards<StoreMallView>(store), IsEmpty());
}

TEST_F(Store, ListsInPairsWhatHasAPriceASectionAndNoHigherLevel)
{
    // Three of the six goods drop out: one has no price, one asks for level 30 and one has no
    // section. The other three close ranks and fill one row and a half.
    tool(200203).price = 0;
    tool(200204).lv = 30;
    tool(200301).pages = 0;
    shopOf({speedUp, 200203, longSpeedUp, 200204, 200301, woodPile});
    ASSERT_THAT(findDownwards<StoreMallCell>(m_store), SizeIs(2));
    EXPECT_EQ(text(row(0), "m_nameLabel2"), tool(longSpeedUp).getName());
    EXPECT_EQ(text(row(0), "m_priceLabel2"), "45");
    EXPECT_EQ(text(row(1), "m_nameLabel1"), tool(woodPile).getName());
    EXPECT_FALSE(shows(row(1), "m_itemNode2"));
    // The empty half must not react, although its button exists.
    tap(row(1), "m_buyBtnSpr2");
    EXPECT_FALSE(dynamic_cast<BuyDialog*>(top()));

    // The rows are used again, both halves.
    tap(findDownwards<StoreMallView>(m_store).at(0), "m_othBtn");
    EXPECT_EQ(text(row(0), "m_nameLabel1"), tool(buildersBox).getName());
    // Halves that were hidden for the short list have to become visible again when the cells take
    // new goods.
    EXPECT_TRUE(shows(row(0), "m_itemNode2") && shows(row(1), "m_itemNode2"));
    EXPECT_TRUE(isEnabled(m_store, "m_hotBtn"));
}

TEST_F(Store, TheListGivesWayTwentyPointsAtItsTopAndADragBuysNothing)
{
    shopOf(tools()->m_storeTools[3]);
    const Point button = middleOf(node(row(0), "m_buyBtnSpr1"));
    land({button});
    // Pulled down by 200 points at its upper end, the list follows by 20.
    slide({button - Point(0, 200)});
    const Point pulled = middleOf(node(row(0), "m_buyBtnSpr1"));
    EXPECT_NEAR(pulled.y, button.y - 20, 0.5);
    // The finger goes back onto the button before it is lifted. It would count as a tap by its
    // place, but the movement has made it a drag.
    slide({pulled});
    lift();
    pass(1s);
    EXPECT_FALSE(dynamic_cast<BuyDialog*>(top()));
    // A pressed button changes its size, and this has to be undone when the drag takes the touch
    // over.
    EXPECT_EQ(node(row(0), "m_buyBtnSpr1")->getScale(), 1);
}

TEST_F(Store, AHeldPictureIsDescribedInABubbleThatFitsTheText)
{
    tool(longSpeedUp).des = "20051202";
    shopOf({speedUp, longSpeedUp});
    // A width of 150 forces the long description into many lines, while height 0 leaves the height
    // open.
    node<CCLabelQJ>(row(0), "m_desLabel")->setDimensions({150, 0});
    const Node* ground = node(row(0), "m_desNode")->getChildByTag(10);
    // Too short for a hold, so no bubble may follow even after the finger has gone.
    hold(row(0), "m_picBG1", 100ms);
    lift();
    pass(300ms);
    EXPECT_FALSE(shows(row(0), "m_desNode"));

    hold(row(0), "m_picBG2");
    EXPECT_TRUE(shows(row(0), "m_desNode"));
    EXPECT_EQ(text(row(0), "m_desName"), tool(longSpeedUp).getName());
    EXPECT_GT(ground->getContentSize().height, 149);
    picture("Store-bubble-long");
    lift();
    EXPECT_FALSE(shows(row(0), "m_desNode"));

    hold(row(0), "m_picBG1");
    // 149 is the smallest height of the ground. The cell uses one bubble for both halves, so it
    // must shrink back after the long text.
    EXPECT_FLOAT_EQ(ground->getContentSize().height, 149);
    picture("Store-bubble");
    lift();
}

TEST_F(Store, AHeldBoxShowsWhatItHoldsHoweverTheTouchEnds)
{
    std::vector<int> goods = tools()->m_storeTools[3];
    // Both halves of the first row get a box, as the left one is held here and the right one in
    // the loop below.
    goods[0] = goods[1] = buildersBox;
    shopOf(goods);
    hold(row(0), "m_picBG1");
    // The tip shows the contents of the box in four entries and takes the place of the usual
    // bubble.
    ASSERT_THAT(findDownwards<StoreMallCellTipReward>(scene()), SizeIs(4));
    EXPECT_FALSE(shows(row(0), "m_desNode"));
    picture("Store-tip");
    lift();
    EXPECT_THAT(findDownwards<StoreMallCellTip>(scene()), IsEmpty());

    // A little scrolling, and so much that the row leaves the list.
    for (const float way : {30.f, 280.f})
    {
        // Looked up again in each round, because the drag before may have moved the row.
        const Point start = middleOf(node(row(0), "m_picBG2"));
        hold(row(0), "m_picBG2");
        EXPECT_THAT(findDownwards<StoreMallCellTip>(scene()), SizeIs(1));
        slide({start + Point(0, way)}, 500ms);
        lift();
        pass(1s);
        // A tip must not outlive its touch, even when the list has taken the touch over or the
        // cell has been scrolled away.
        EXPECT_THAT(findDownwards<StoreMallCellTip>(scene()), IsEmpty()) << way;
    }
}

TEST_F(Store, ATipHasFourEntriesALineAndSkipsBrokenOnes)
{
    // The empty piece and 200203, which has no count, are left out, so five of the seven pieces
    // remain.
    auto* tip = StoreMallCellTip::create("200201;1500|200202;1||200203|200204;1|200301;1|200302;7", "Box", 0,
                                         HorizontalAlignment::center);
    tip->setPosition(100, 500);
    scene()->addChild(tip);
    picture("Store-tip-long");
    const auto entries = findDownwards<StoreMallCellTipReward>(tip);
    ASSERT_THAT(entries, SizeIs(5));
    EXPECT_EQ(text(entries[0], "m_numText"), "1500");
    EXPECT_EQ(entries[3]->getPosition(), Point(340.5f, 0));
    EXPECT_EQ(entries[4]->getPosition(), Point(0, -155));
    EXPECT_EQ(text(entries[4], "m_nameText"), tool(woodPile).getName());
    tip->removeFromParent();
}

TEST_F(Store, ATapThatTakesAHintAwayLetsLaterOnesCome)
{
    shopOf({speedUp});
    CCCommonUtils::flyHint("", "", "first", 3, 0, true);
    pass(500ms);
    // The touch that removes the hint also lands on a row. Afterwards a new hint must be accepted,
    // with nothing left over from the first to hold it back.
    tap(row(0), "m_picBG1");
    EXPECT_THAT(findDownwards<FlyHint>(scene()), IsEmpty());
    CCCommonUtils::flyHint("", "", "second");
    EXPECT_THAT(findDownwards<FlyHint>(scene()), SizeIs(1));
}

TEST_F(Store, OffersAsManyAsTheGoldBuysAndBuysWhatWasTappedThoughTheListChanges)
{
    shopOf({longSpeedUp});
    tap(row(0), "m_buyBtnSpr1");
    BuyDialog* dialog = top<BuyDialog>();
    ASSERT_TRUE(dialog);
    const Point bar = middleOf(node(dialog, "m_barNode"));
    // The slider is drawn to its end. 950 gold buy 21 pieces at 45, which makes 945; a 22nd would
    // need 990.
    drag(bar, bar + Point(140, 0));
    EXPECT_EQ(text(dialog, "m_costNum"), "945");

    // The row below the open dialog now shows another item. The dialog has to keep to the one it
    // was opened for, and to its 21 pieces.
    tools()->m_hotTools = {woodPile};
    post(ToolController::hotItemsLoaded);
    EXPECT_EQ(text(row(0), "m_nameLabel1"), tool(woodPile).getName());
    tap(dialog, "m_btnOk");
    sayYes();
    ASSERT_THAT(server.sent("item.buy"), SizeIs(1));
    EXPECT_EQ(server.sent("item.buy")[0]["itemId"], "200202");
    EXPECT_EQ(server.sent("item.buy")[0]["num"], "21");
}

TEST_F(Store, ARowOffersAgainAfterTheBackKeyAndAfterGoldRanOutUnderTheQuestion)
{
    shopOf({longSpeedUp});
    tap(row(0), "m_buyBtnSpr1");
    // The back key closes the dialog without a purchase, and the row has to hear of it to offer
    // again.
    PopupViewController::getInstance()->goBackPopupView();
    tap(row(0), "m_buyBtnSpr1");
    ASSERT_TRUE(top<BuyDialog>());

    tap(top<BuyDialog>(), "m_addBtn");
    tap(top<BuyDialog>(), "m_btnOk");
    // Two pieces cost 90, and the gold falls to 50 while the question is open. It has to be
    // checked again after the yes, so the offer of gold comes up and no order is sent.
    gold() = 50;
    sayYes();
    EXPECT_FALSE(isWaiting());
    ASSERT_TRUE(top<ConfirmCoinView>());
    top<ConfirmCoinView>()->closeSelf();
    tap(row(0), "m_buyBtnSpr1");
    EXPECT_TRUE(top<BuyDialog>());
    EXPECT_THAT(server.sent("item.buy"), IsEmpty());
}

// The dialog, for any opener

class Opener : public RefObject
{
public:
    // The dialog hands over the chosen count as an object, from which the number is read.
    void buy(RefObject* count) { counts.push_back(numberIn(count)); }
    void hearClose() { ++closes; }

    std::vector<int> counts;
    int closes = 0;
};

class StoreDialog : public Store
{
protected:
    BuyDialog* offer(int price, int priceType, const std::string& description = "Shortens any work.")
    {
        BuyDialog* dialog = BuyDialog::show("item_time_5.png", "Speed-up", description, price, 1,
                                            ObjectCallback::create(m_opener, &Opener::buy), {}, priceType, 0);
        dialog->setCloseCallback(VoidCallback::create(m_opener, &Opener::hearClose));
        // The dialog takes no purchase right after opening, so time passes before the tests touch
        // it.
        pass(600ms);
        return dialog;
    }
    // The price turns red when the player can't pay it.
    bool isRed(Node* dialog)
    {
        return node<CCLabelQJ>(dialog, "m_costNum")->getColor() == Color3B{255, 0, 0};
    }

    // Held by the fixture, because an autoreleased object would be gone before the dialog calls it
    // back.
    CCSafeObject<Opener> m_opener = autoreleased(new Opener);
};

TEST_F(StoreDialog, TheCountStaysWithinItsBounds)
{
    // The price is 2, so 12345 pieces make 24,690. In "1a2,3" the digits give 123, which is cut to
    // the maximum of 9. An empty box counts as 1, and a number too large for an int ends at the
    // maximum as well.
    const struct
    {
        int maximum;
        const char* typed;
        const char* shown;
        const char* total;
    } cases[] = {{20000, "12345", "12,345", "24,690"},
                 {9, "1a2,3", "9", "18"},
                 {9, "", "1", "2"},
                 {9, "999999999999", "9", "18"},
                 {1, "5", "1", "2"}};
    for (const auto& [maximum, typed, shown, total] : cases)
    {
        BuyDialog* dialog = offer(2, BuyDialog::gold);
        dialog->showSliderBar(maximum);
        // At the lowest count the minus button does nothing, so the total stays at the price of
        // one piece.
        tap(dialog, "m_subBtn");
        EXPECT_EQ(text(dialog, "m_costNum"), "2");
        tap(dialog, "m_editNode");
        // The total follows while the player is still typing, but the text in the box is put right
        // only when he has finished.
        EditBox::inputChanged(typed);
        EXPECT_EQ(text(dialog, "m_costNum"), total) << typed;
        EditBox::inputEnded(typed, false);
        EXPECT_EQ(findDownwards<EditBox>(dialog).at(0)->getText(), shown) << typed;
        EXPECT_EQ(text(dialog, "m_costNum"), total) << typed;
        dialog->closeSelf();
    }
}

TEST_F(StoreDialog, TellsEachShortageInItsOwnWayAndBuysNothing)
{
    GlobalData::shared()->resourceInfo.wood = 0;
    const std::string wood = CCCommonUtils::getResourceNameByType(0);
    // The price type selects the message. A shortage of gold has no text of its own here, because
    // it opens ConfirmCoinView.
    const std::pair<int, std::string> notices[] = {
        {ore, localText("104957", {tool(ore).getName(), "Speed-up"})},
        {BuyDialog::crystal, localText("111656", {CCCommonUtils::getResourceNameByType(8)})},
        {0, localText("104943", {wood, wood})},
        {BuyDialog::gold, ""}};
    for (const auto& [priceType, notice] : notices)
    {
        SCOPED_TRACE(priceType);
        m_opener->closes = 0;
        // A price of 1000 is more than the 950 gold of the fixture.
        BuyDialog* dialog = offer(1000, priceType);
        EXPECT_TRUE(isRed(dialog));
        picture("Store-short-" + std::to_string(priceType));
        tap(dialog, "m_btnOk");
        EXPECT_THAT(findDownwards<BuyDialog>(scene()), IsEmpty());
        EXPECT_EQ(m_opener->closes, 1);
        std::vector<std::string> said;
        // The messages appear in different views, so the text of each label on the screen is
        // collected.
        for (SystemLabel* label : findDownwards<SystemLabel>(scene()))
            said.emplace_back(label->getString());
        if (notice.empty())
            EXPECT_TRUE(top<ConfirmCoinView>());
        else
            EXPECT_THAT(said, testing::Contains(notice));
        closeAll();
    }
    EXPECT_THAT(m_opener->counts, IsEmpty());
}

TEST_F(StoreDialog, ForAlliancePointsItStaysOpenAfterAShortageAndAfterAFailure)
{
    int& points = GlobalData::shared()->playerInfo.allianceInfo.alliancepoint;
    points = 10;
    std::string description;
    // Twelve sentences are too long for the dialog, which puts them into a scroll view.
    for (int i = 0; i < 12; ++i)
        description += "Shortens any work. ";
    BuyDialog* dialog = offer(20, BuyDialog::alliancePoints, description);
    EXPECT_THAT(findDownwards<ScrollView>(dialog), SizeIs(1));
    picture("Store-alliance");
    tap(dialog, "m_btnOk");
    EXPECT_THAT(findDownwards<FlyHint>(scene()), SizeIs(1));
    // The hint has to go first, or it might take the next touch for itself.
    pass(4s);

    points = 20;
    tap(dialog, "m_btnOk");
    // While the purchase is under way, neither a second press nor a touch beside the dialog may do
    // anything.
    press(dialog, "keyPressedBtnOk");
    touch({320, 50});
    pass(1s);
    EXPECT_THAT(m_opener->counts, ElementsAre(1));
    // The failure ends the waiting and leaves the dialog open, so the same offer can be tried
    // again.
    post(BuyDialog::allianceBuyFailed);
    EXPECT_FALSE(isWaiting());
    tap(dialog, "m_btnOk");
    EXPECT_THAT(m_opener->counts, ElementsAre(1, 1));
    EXPECT_EQ(m_opener->closes, 0);
}

TEST_F(StoreDialog, WaitsForItsOwnPurchase)
{
    BuyDialog* dialog = offer(5, BuyDialog::gold);
    dialog->setItemId(speedUp);
    tap(dialog, "m_btnOk");
    // The end of another item's purchase must not close this dialog. It compares the id with the
    // one from setItemId.
    tools()->endPurchase(longSpeedUp); // the player had not waited for that one
    EXPECT_TRUE(isWaiting());
    EXPECT_EQ(m_opener->closes, 0);
    tools()->endPurchase(speedUp);
    pass(500ms);
    EXPECT_EQ(m_opener->closes, 1);
}

TEST_F(StoreDialog, ClosesOnceAfterTheShowThatSuccessAsksFor)
{
    // The show is longer when there is a place for the picture to fly to. The quiet notice without
    // such a place has no show, and the dialog closes at once.
    const struct
    {
        const char* notice;
        bool hasTarget;
        Seconds show;
    } cases[] = {{BuyDialog::bought, false, 2.8s},
                 {BuyDialog::bought, true, 4.4s},
                 {BuyDialog::boughtQuietly, true, 1s},
                 {BuyDialog::boughtQuietly, false, 0s}};
    for (const auto& [notice, hasTarget, show] : cases)
    {
        SCOPED_TRACE(show.count());
        m_opener->closes = 0;
        BuyDialog* dialog = offer(5, BuyDialog::gold);
        if (hasTarget)
            dialog->setEffNodeRect({472, 1010, 296, 68});
        tap(dialog, "m_btnOk");
        EXPECT_TRUE(isWaiting());
        post(notice);
        // Both notices come after one purchase, yet the close callback may run just once.
        post(ToolController::purchaseEnd);
        EXPECT_FALSE(isWaiting());
        if (show > 0s)
        {
            // Stops 0.2 seconds short of the end, where a touch must not close the dialog early.
            // The following 0.4 seconds go as far beyond it.
            pass(show - 0.2s);
            touch(node(dialog, "m_btnOk"));
            EXPECT_EQ(m_opener->closes, 0);
            pass(0.4s);
        }
        EXPECT_EQ(m_opener->closes, 1);
        EXPECT_FALSE(dynamic_cast<BuyDialog*>(top()));
    }
    EXPECT_THAT(m_opener->counts, SizeIs(std::size(cases)));
}

// Rows of the plain list

class StoreRow : public Store
{
protected:
    ToolCell* rowOf(int itemId, ToolCell::Mode mode)
    {
        m_list = Node::create();
        m_list->setContentSize({604, 500});
        m_list->setPosition(18, 400);
        // The cell is given the list as well as being its child, so that it can tell whether a
        // touch on it falls into the visible part.
        ToolCell* cell = ToolCell::create(itemId, mode, m_list);
        m_list->addChild(cell);
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPanel)->addChild(m_list);
        return cell;
    }

    Node* m_list = nullptr;
};

TEST_F(StoreRow, InTheShopItListsWhatAChestHoldsAndBuysAfterAQuestion)
{
    tools()->initToolReward(serverData(R"({"store": [{"id": 200501, "reward": [{"type": 0, "value": 2000},
        {"type": 6, "value": 60}, {"type": 7, "value": {"id": 200201, "num": 3}}]}]})"));
    ToolCell* cell = rowOf(200501, ToolCell::inShop);
    picture("Store-row-shop");
    // The contents add 230 points to the plain row of 180. The main part moves up by as much to
    // stay at the top.
    EXPECT_EQ(node(cell, "m_itemBg")->getContentSize(), Size(604, 410));
    EXPECT_EQ(node(cell, "m_mainNode")->getPositionY(), 230);
    EXPECT_FALSE(shows(cell, "m_storeUseBtn"));

    // First a refusal, then a success. Both have to end the waiting, and the button for using the
    // item appears once one is owned.
    for (const char* answer : {R"({"errorCode": "102152"})", R"({"item": {"itemId": 200501, "count": 1}})"})
    {
        closeAll();
        tap(cell, "m_buyBtn");
        sayYes();
        EXPECT_TRUE(isWaiting());
        reply("item.buy", answer);
        EXPECT_FALSE(isWaiting());
    }
    EXPECT_TRUE(shows(cell, "m_storeUseBtn"));

    // The cell is used again for an item without contents, so its size and the reward rows must go
    // back.
    cell->setData(speedUp, ToolCell::inShop);
    EXPECT_EQ(node(cell, "m_itemBg")->getContentSize(), Size(604, 180));
    EXPECT_THAT(findDownwards<ToolRewardCell>(cell), IsEmpty());
}

TEST_F(StoreRow, InTheBagItBuysAndUsesTheNextOneWhenTheLastIsGone)
{
    own(woodPile, 1);
    ToolCell* cell = rowOf(woodPile, ToolCell::inBag);
    picture("Store-row-bag");
    // At -200 the row lies below the list's lower edge, where it can't be seen. A touch there must
    // not use up the item.
    cell->setPositionY(-200); // scrolled out of the list
    tap(cell, "m_useBtn");
    EXPECT_THAT(server.sent("item.use"), IsEmpty());

    cell->setPositionY(0);
    tap(cell, "m_useBtn");
    // The last one is gone, so the row offers to buy instead of to use.
    reply("item.use", R"({"itemId": 200302, "count": 0})");
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(shows(cell, "m_useBtn"));
    pass(4s);
    // Here a bought item is used at once, so nothing is ordered when the player's level doesn't
    // allow its use.
    tool(woodPile).limitLv = 99;
    tap(cell, "m_buyBtn");
    EXPECT_THAT(server.sent("item.buy"), IsEmpty()) << "it couldn't be used";
    tool(woodPile).limitLv = 0;
    tap(cell, "m_buyBtn");
    reply("item.buy", R"({"item": {"itemId": 200302, "count": 1, "uuid": "w"}, "remainGold": 910})");
    // The first use was tapped; the second followed the purchase by itself.
    EXPECT_THAT(server.sent("item.use"), SizeIs(2));
}

TEST_F(Shopper, ARowBoostsABuildingOfItsItemsKind)
{
    constexpr int woodBoost = 200027;
    const int boosts = tool(woodBoost).getCNT();
    StoreView* store = enterShop();
    // The shop's page is cleared away to make room for a list that this test builds, with a single
    // row in it.
    node(store, "m_mallNode")->removeAllChildren();
    Node* list = Node::create();
    list->setContentSize({604, 180});
    list->setPosition(18, 400);
    list->addChild(ToolCell::create(woodBoost, ToolCell::inBag, list));
    store->addChild(list);
    tap(list, "m_useBtn");
    sayYes();
    ASSERT_THAT(server.sent("building.addOutPut"), SizeIs(1));
    // The request names the building only by its uuid, so its type is looked up among the player's
    // buildings.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.uuid == server.sent("building.addOutPut")[0]["uuid"])
            EXPECT_EQ(building.type, 413000);
    EXPECT_EQ(tool(woodBoost).getCNT(), boosts - 1);
}
} // namespace
