/*
 * Tests the panel for one site of gear, the panel that compares a piece with the worn one, and the
 * store for crystal gear. Taps send requests whose answers the tests hand in themselves, and worn
 * pieces and rows may change only after a good answer. The rows are built anew after such changes,
 * so they are looked up again before each use instead of being kept.
 */
#include "equipment/Wardrobe.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipConfrimView.h"
#include "view/popup/equipment/EquipNewUseCell.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/equipment/LongJingBuyView.h"
#include "view/popup/equipment/LongJingStoreView.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Key;
using testing::SizeIs;

namespace
{
class EquipmentSites : public Wardrobe
{
protected:
    // Leaves out cells that are in the tree but hidden, so the index counts the rows a player
    // sees.
    static std::vector<EquipNewUseCell*> rows(Node* view)
    {
        auto cells = findDownwards<EquipNewUseCell>(view);
        std::erase_if(cells, [](Node* cell) { return !cell->isVisibleInTree(); });
        return cells;
    }
};
} // namespace

TEST_F(EquipmentSites, APieceFliesToItsPlaceAndTheRowsFollowTheAnswer)
{
    owns("old 1001012 worn, new 1001013, least 1001010, cap 1001022");
    auto* view = openPanel<EquipNewUseView>(0, 0);
    pass(500ms);
    picture("EquipNewUseView-open");
    // The rows are new, least and the forge. The worn piece has no row, and cap belongs to another
    // site.
    ASSERT_THAT(rows(view), SizeIs(3)) << "two pieces and the way to the forge";
    EXPECT_EQ(rows(view)[0]->getContentSize().height, 280) << "the first opens by itself";
    tap(rows(view)[1], "m_picNode");
    EXPECT_EQ(rows(view)[1]->getContentSize().height, 280);

    tap(rows(view)[0], "m_putOnBtn", 400ms);
    picture("EquipNewUseView-flight");
    EXPECT_TRUE(isWaiting());
    EXPECT_EQ(server.sent("equip.putOn").at(0)["uuid"], "new");
    // The piece has already flown, but without an answer it must not count as worn: the waiting
    // ends and old stays on.
    giveUp();
    pass(2s); // the sign goes with the rows, which are built anew
    EXPECT_FALSE(isWaiting()) << "no reply came";
    EXPECT_THAT(gear()->m_wornEquips, ElementsAre(Key("old")));

    const std::string worn = text(view, "m_num1Label");
    tap(rows(view)[0], "m_putOnBtn", 1500ms);
    EXPECT_EQ(text(view, "m_num1Label"), worn) << "it has landed, but the server may refuse it";
    reply("equip.putOn", "{}");
    pass(3s);
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(gear()->m_wornEquips, ElementsAre(Key("new")));
    EXPECT_EQ(text(view, "m_num1Label"), "+4.00%");
    // The 0 at the end of the key is the site for which the panel was opened.
    EXPECT_TRUE(UserDefaults::shared()->getBool("user_had_equip_0"));

    tap(view, "m_takeOffBtn");
    reply("equip.takeOff", "{}");
    pass(3s);
    EXPECT_TRUE(shows(view, "m_msgNode"));
    // old and new are both in the bag again, which makes three pieces and the way to the forge.
    EXPECT_THAT(rows(view), SizeIs(4));
}

TEST_F(EquipmentSites, WhatIsTooHighIsNotWornAndTheLastRowLeadsToMore)
{
    // The piece needs a higher level than 1, so the tap must end in a dialog and send nothing.
    GlobalData::shared()->playerInfo.level = 1;
    owns("a 1001112");
    has(FunBuildController::forge, 8, 3);
    auto* view = openPanel<EquipNewUseView>(0, 0);
    pass(1s);
    picture("EquipNewUseView-empty");
    tap(rows(view)[0], "m_putOnBtn");
    ASSERT_TRUE(top<YesNoDialog>());
    PopupViewController::getInstance()->removePopupView(top<YesNoDialog>());
    pass(300ms);
    EXPECT_THAT(server.sent("equip.putOn"), SizeIs(0));
    tap(rows(view)[1], "m_gotoBtn");
    ASSERT_TRUE(top<EquipmentListView>());
    closeAll();

    GlobalData::shared()->buildingMap.clear();
    // The forge is still being built and cannot be opened, so the same row closes the popups and
    // leaves the city to be seen.
    has(FunBuildController::forge, 8, 0).state = FunBuildInfo::constructing;
    view = openPanel<EquipNewUseView>(0, 0);
    pass(1s);
    tap(rows(view)[1], "m_gotoBtn");
    EXPECT_EQ(popups(), 0) << "its site is to be seen";

    view = openPanel<EquipNewUseView>(EquipmentInfo::crystalSite, 0);
    pass(1s);
    // No crystal gear is held, so the row that leads on is the first one, and for this site it
    // leads to the store.
    tap(rows(view)[0], "m_gotoBtn");
    EXPECT_TRUE(top<LongJingStoreView>());
}

TEST_F(EquipmentSites, ComingBackToThePiecesShowsThemOnce)
{
    owns("a 1001112");
    auto* view = openPanel<EquipNewUseView>(0, 0);
    pass(1s);
    openPanel<LongJingStoreView>(0, 1);
    pass(500ms);
    // Both this notice and the return from the store make the panel show its pieces. If that ran
    // twice, the first row could open itself again after the player has closed it.
    post(EquipmentController::closeView); // an answer that came meanwhile
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    tap(rows(view)[0], "m_picNode");
    ASSERT_EQ(rows(view)[0]->getContentSize().height, 180);
    // Leaves time for a late opening, which would bring the height from 180 back to 280.
    pass(2s);
    EXPECT_EQ(rows(view)[0]->getContentSize().height, 180);
}

TEST_F(EquipmentSites, TellsWhatAChangeBrings)
{
    // The two kinds share their first property, and each has one the other lacks. Attack goes from
    // 5 to 7, a gain of 2; Defence falls from 3 to nothing, a loss shown in red; the third starts
    // from zero and gains 2.
    gear()->m_equipInfos[sword].showMap = {{1, "105801"}, {2, "105802"}};
    gear()->m_equipInfos[sword].numMap = {{1, 5}, {2, 3}};
    gear()->m_equipInfos[knightsSword].showMap = {{1, "105801"}, {2, "119912"}};
    gear()->m_equipInfos[knightsSword].numMap = {{1, 7}, {2, 2}};
    owns("old 1001010 worn, new 1001110");
    const auto lines = [&](Node* view)
    {
        std::vector<std::string> all;
        for (auto* line : findDownwards<EquipMsgCell>(view))
            all.push_back(
                shownTexts(line) +
                (node<CCLabelQJ>(line, "m_msg2Label")->getColor() == Color3B{255, 0, 0} ? " red" : ""));
        return all;
    };
    openPanel<EquipNewUseView>(0, 0);
    auto* view = open<EquipConfrimView>("new");
    EXPECT_THAT(lines(view), ElementsAre("Attack +5.00%|+2.00%", "Defence +3.00%|-3.00% red",
                                         localText("119912") + " +0.0%|+2.00%"));
    tap(view, "m_okBtn");
    EXPECT_THAT(server.sent("equip.putOn"), SizeIs(1));
    // No answer came to the request above, so old is still worn and the panel now tells what
    // taking it off costs: its full 5 and 3, with no present value before them.
    view = open<EquipConfrimView>("old");
    EXPECT_THAT(lines(view), ElementsAre("Attack| -5.00% red", "Defence| -3.00% red"));
    tap(view, "m_okBtn");
    EXPECT_EQ(server.sent("equip.takeOff").at(0)["uuid"], "old");
}

// The store of crystal gear

TEST_F(EquipmentSites, CrystalGearIsSoldForCrystal)
{
    // Moves two of the five offers out of reach. Three are left, two to a row, so the second row
    // has an empty right half.
    for (const int id : {209004, 209005})
        toolOf(id).lv = 4;
    auto* store = openPanel<LongJingStoreView>(0, 1);
    const auto cells = findDownwards<LongJingCell>(store);
    ASSERT_THAT(cells, SizeIs(2)) << "three are for a main city of level 3";
    EXPECT_FALSE(shows(cells[1], "m_itemNode2"));
    EXPECT_EQ(text(cells[0], "m_priceLabel2"), "8");

    const auto buy = [&](const char* half)
    {
        tap(cells[0], half, 1s);
        auto* dialog = top<LongJingBuyView>();
        ASSERT_TRUE(dialog);
        EXPECT_THAT(shownTexts(dialog), HasSubstr("Attack +2%"));
        picture("LongJingBuyView");
        press(dialog, "keyPressedBtnOk");
        pass(300ms);
    };
    buy("m_buyBtnSpr1");
    reply("crystal.buy", refusal);
    takeDialog();
    pass(500ms);
    EXPECT_FALSE(isWaiting());

    store = openPanel<LongJingStoreView>(0, 1);
    tap(findDownwards<LongJingCell>(store)[0], "m_buyBtnSpr2", 1s);
    press(top<LongJingBuyView>(), "keyPressedBtnOk");
    pass(300ms);
    EXPECT_EQ(server.sent("crystal.buy").back()["itemId"], "209002");
    // What remains is 0, which has to be taken over like any other number and not be read as a
    // missing value.
    reply("crystal.buy", R"({"dragonShard": {"uuid": "c", "itemId": 1002012}, "remainCrystal": 0})");
    EXPECT_EQ(GlobalData::shared()->playerInfo.crystal, 0) << "the last ones are spent";
    pass(4s);
    EXPECT_EQ(top<LongJingStoreView>(), store);
    EXPECT_TRUE(gear()->m_bagEquips.contains("c"));

    // Too little for the first offer, so after the player agrees a dialog comes up instead of a
    // request. The count stays at 2: the refused purchase and the good one.
    GlobalData::shared()->playerInfo.crystal = 3;
    tap(findDownwards<LongJingCell>(store)[0], "m_buyBtnSpr1", 1s);
    press(top<LongJingBuyView>(), "keyPressedBtnOk");
    pass(500ms);
    ASSERT_TRUE(top<YesNoDialog>());
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText("111656", {localText("111654")})));
    EXPECT_THAT(server.sent("crystal.buy"), SizeIs(2));
}

TEST_F(EquipmentSites, NoCrystalGearIsSoldBackForMoreThanItCost)
{
    auto* tools = ToolController::getInstance();
    const auto& offers = tools->m_typeTools[ToolInfo::crystalGear];
    // Without this check the loop would pass on an empty list and prove nothing.
    EXPECT_THAT(offers, SizeIs(5));
    for (const int id : offers)
    {
        const ToolInfo& offer = tools->getToolInfoById(id);
        // If a sale brought as much as the price or more, buying and selling in turns would cost
        // nothing or even earn crystal. Both numbers are kept as text in the tables; one that
        // cannot be read throws and fails the test.
        EXPECT_LT(std::stof(gear()->getKind(std::stoi(offer.propertyId)).cost), offer.priceCrystal) << id;
    }
}

TEST_F(EquipmentSites, ABetterQualityTellsMoreOfItself)
{
    // At this level all five offers are in the store, two to a row, so the fifth needs a third
    // row.
    castleAt(9);
    auto* store = openPanel<LongJingStoreView>(0, 1);
    const auto cells = findDownwards<LongJingCell>(store);
    ASSERT_GE(cells.size(), 3u);
    // One case for each offer, and each quality has one line more than the one before. A line adds
    // 30 to the height, from 105 to 195, but the fifth adds 35.
    const struct
    {
        int row;
        const char* picture;
        float height;
        size_t lines;
    } cases[] = {{0, "m_picBG1", 105, 1},
                 {0, "m_picBG2", 135, 2},
                 {1, "m_picBG1", 165, 3},
                 {1, "m_picBG2", 195, 4},
                 {2, "m_picBG1", 230, 5}};
    // The second field is bound as icon, since a local name picture would hide the function
    // picture() that is called below.
    for (const auto& [row, icon, height, lines] : cases)
    {
        tap(cells[row], icon, 100ms);
        Node* tip = node(store, "m_desNode");
        EXPECT_TRUE(tip->isVisible());
        EXPECT_EQ(tip->getContentSize().height, height);
        // Two texts belong to the tip itself and two to each line, so one line makes 4 and five
        // lines make 12.
        EXPECT_THAT(textsShownIn(tip), SizeIs(2 + 2 * lines));
        picture("LongJingStoreView-tip" + std::to_string(lines));
        // A touch beside the tip has to close it, or the next case would find it already open.
        touch({20, 1000});
        EXPECT_FALSE(tip->isVisible());
    }
}
