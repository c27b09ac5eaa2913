/*
 * Drives the bag of materials and pieces, the panels that describe, wear, break down or combine
 * them, and the ways from there to forge and workshop. Most tests set up what the player holds,
 * open a panel, tap its buttons, then check the request that was sent and hand in a reply, a
 * refusal or no answer. Panels, stock and requests share global controllers, so a test has to let
 * time pass for animations and close its popups before it looks at the next state. The last two
 * tests play in a city with the local server instead of handing in replies.
 */
#include "equipment/Wardrobe.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/MaterialCommands.h"
#include "city/Lots.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipBreakItemView.h"
#include "view/popup/equipment/EquipInfoView.h"
#include "view/popup/equipment/EquipNewUseCell.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/equipment/MaterialInfoView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/store/ToolCreateView.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
class EquipmentBag : public Wardrobe
{
protected:
    /** What lies in the slots of the rows that show, "-" for nothing; it ends with the last full row. */
    std::string counts(Node* bag)
    {
        // A slot gives its number, then "!" if its m_wor node shows, "worn" if its m_yes sprite
        // shows and "-" if its m_barBG is hidden. A worn piece without a number thus reads
        // "worn-". Slots whose item node is hidden add nothing.
        std::string all;
        for (auto* row : findDownwards<EquipmentBagCell>(bag))
            for (int slot = 1; slot <= 4; ++slot)
            {
                const std::string number = std::to_string(slot);
                if (!shows(row, "m_itemNode" + number))
                    continue;
                all += (all.empty() ? "" : " ") + text(row, "m_numLabel" + number);
                all += shows(row, "m_wor" + number) ? "!" : "";
                all += shows(row, "m_yes" + number + "Spr") ? "worn" : "";
                all += shows(row, "m_barBG" + number) ? "" : "-";
            }
        return all;
    }
    // Slots count from 1 across the rows, four to a row: slot 6 is row (6 - 1) / 4 = 1 and picture
    // (6 - 1) % 4 + 1 = 2. The row must exist, as the index is not checked.
    void tapSlot(Node* bag, int slot)
    {
        tap(findDownwards<EquipmentBagCell>(bag)[(slot - 1) / 4],
            "m_picBG" + std::to_string((slot - 1) % 4 + 1));
    }
};
} // namespace

TEST_F(EquipmentBag, ListsMaterialsThatATapCombinesOrDescribes)
{
    item(bronze).setCNT(1200);
    item(bronze + 4).setCNT(4);
    item(bronze + 5).setCNT(4);
    auto* bag = openPanel<EquipmentBagView>(false);
    EXPECT_EQ(counts(bag), "4 4! 1,200!") << "the best first; nothing is above it";
    tapSlot(bag, 4);
    EXPECT_EQ(top<EquipmentBagView>(), bag) << "an empty slot";

    tapSlot(bag, 1);
    EXPECT_EQ(takeHints(), localText("121987"));
    auto* info = top<MaterialInfoView>();
    ASSERT_TRUE(info);
    EXPECT_FALSE(shows(info, "m_mateBtn"));
    picture("MaterialInfoView-best");
    touch({320, 20});
    pass(500ms);
    ASSERT_EQ(top<EquipmentBagView>(), bag);

    tapSlot(bag, 2);
    EXPECT_TRUE(top<MateCreateView>());
    // The stock changes behind the open panel; going back must list the bag anew, so the emptied
    // material loses its slot and the other two move together.
    item(bronze + 4).setCNT(0);
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_EQ(counts(bag), "4 1,200!");
}

TEST_F(EquipmentBag, ListsPiecesThatAreOnlyMaterialFirstAndThenSiteBySite)
{
    // A kind whose show is "no" counts as material: its pieces share one slot with a number, while
    // pieces of other kinds get a slot each.
    gear()->m_equipInfos[sword].show = "no";
    gear()->m_equipInfos[sword + 1].show = "no";
    owns("a 1001010, b 1001010, c 1001011, d 1001012, e 1001112, f 1001012 worn, g 1001022");
    auto* bag = openPanel<EquipmentBagView>(false);
    tap(bag, "m_equiBtn");
    picture("EquipmentBagView-equipment");
    // The better quality leads, so 1 stands for c and 2 for a and b. The four other pieces follow
    // without numbers, the worn one first among them.
    EXPECT_EQ(counts(bag), "1 2 worn- - - -");

    tapSlot(bag, 2);
    auto* group = top<EquipInfoView>();
    ASSERT_TRUE(group);
    picture("EquipInfoView-material");
    EXPECT_THAT(shownTexts(group), HasSubstr(localText(gear()->getKind(sword).description)));
    tap(group, "m_mateBtn");
    ASSERT_TRUE(top<MateCreateView>());
    // The group that was tapped holds two pieces, and the next quality, 1001011, has one.
    EXPECT_EQ(text(top<MateCreateView>(), "m_num1Label"), "2");
    EXPECT_EQ(text(top<MateCreateView>(), "m_num2Label"), "1");
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    ASSERT_EQ(top<EquipmentBagView>(), bag);

    tapSlot(bag, 4);
    ASSERT_TRUE(top<EquipInfoView>());
    EXPECT_THAT(shownTexts(top<EquipInfoView>()), HasSubstr(localText("102203") + " 5"));
}

TEST_F(EquipmentBag, PiecesOfTheBestQualityAreOnlyBrokenDown)
{
    // The four are enough to combine, but there is no better quality to make of them. They are
    // given out of order so that the choice of piece can be told from the order of arrival.
    owns("c 1003015, a 1003015, b 1003015, d 1003015");
    auto* bag = openPanel<EquipmentBagView>(false);
    tap(bag, "m_equiBtn");
    tapSlot(bag, 1);
    auto* group = top<EquipInfoView>();
    ASSERT_TRUE(group);
    picture("EquipInfoView-best");
    tap(group, "m_mateBtn");
    ASSERT_EQ(top<EquipInfoView>(), group);
    EXPECT_THAT(shownTexts(group), HasSubstr(localText("121987")));
    tap(group, "m_destroyBtn");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    pass(300ms);
    // One piece of the group goes, and it is a, the lowest id, although c was given first.
    EXPECT_EQ(server.sent("equipment.break").at(0)["uuid"], "a");
}

TEST_F(EquipmentBag, ShowsWhatForgeAndWorkshopHaveMadeWhenItIsFilledAgain)
{
    auto* bag = openPanel<EquipmentBagView>(false);
    tap(bag, "m_equiBtn");
    gear()->startFinishCrtEquip("forge");
    reply("equip.q.finish", R"({"uuid": "new", "itemId": 1001012})");
    (new ToolHavestCommand("workshop"))->sendAndRelease();
    reply("havest.tool", R"({"add": {"itemId": 201010, "count": 3}})");
    // Both answers have arrived, yet the open bag still shows nothing: it is the switch between
    // its two lists that fills them again.
    EXPECT_EQ(counts(bag), "");
    press(bag, "onClickMateBtn");
    pass(100ms);
    EXPECT_EQ(counts(bag), "3");
    press(bag, "onClickEquiBtn");
    pass(100ms);
    EXPECT_EQ(counts(bag), "-");
}

// A piece

TEST_F(EquipmentBag, APieceIsWornInPlaceOfTheOneThatIsWornByThen)
{
    owns("old 1001010 worn, new 1001012, other 1001013");
    auto* worn = open<EquipInfoView>("old");
    EXPECT_FALSE(shows(worn, "m_destroyBtn"));
    picture("EquipInfoView-worn");
    tap(worn, "m_mateBtn");
    EXPECT_EQ(server.sent("equip.takeOff").at(0)["uuid"], "old");
    // The panel closes without waiting for the answer. The cast gives null for another popup as
    // well as for none, so the check holds in both cases.
    EXPECT_FALSE(dynamic_cast<EquipInfoView*>(top()));
    reply("equip.takeOff", refusal);
    takeDialog();

    auto* view = open<EquipInfoView>("new");
    // While the panel for "new" is open, "other" takes the place of "old". The button must then
    // replace what is worn at the time of the tap; if it kept to "old", two pieces would be worn
    // in the end.
    gear()->startPutOnEquipment("other", "old");
    reply("equip.putOn", "{}");
    tap(view, "m_mateBtn");
    reply("equip.putOn", "{}");
    EXPECT_THAT(gear()->m_wornEquips, ElementsAre(testing::Key("new")));
}

TEST_F(EquipmentBag, ABreakDownCostsNothingWhenItFails)
{
    owns("a 1001012, b 1001012 worn");
    item(bronze + 2).setCNT(2);
    auto* view = open<EquipInfoView>("a");
    // Goes as far as the request and leaves the answer to the caller. An ASSERT that fails in here
    // leaves only the lambda, not the test.
    const auto breakDown = [&]
    {
        tap(view, "m_destroyBtn");
        ASSERT_TRUE(top<YesNoDialog>());
        EXPECT_THAT(shownTexts(top<YesNoDialog>()),
                    HasSubstr(localText("119053", {"1", "2", CCCommonUtils::getColorName(2)})));
        press(top<YesNoDialog>(), "keyPressedBtnOk");
        pass(300ms);
        EXPECT_TRUE(isWaiting());
    };
    breakDown();
    giveUp();
    EXPECT_FALSE(isWaiting()) << "no reply came";
    breakDown();
    reply("equipment.break", refusal);
    EXPECT_FALSE(isWaiting());
    ASSERT_TRUE(top<YesNoDialog>());
    PopupViewController::getInstance()->removePopupView(top<YesNoDialog>());
    pass(300ms);
    // After a lost answer and a refusal the piece and both of the materials are still there, so
    // nothing may be taken off before the server agrees.
    EXPECT_TRUE(gear()->m_bagEquips.contains("a"));
    EXPECT_EQ(item(bronze + 2).getCNT(), 2);

    breakDown();
    // The panel that sent the request is gone before the answer comes, so handling the answer must
    // not rely on it.
    view->closeSelf();
    open<EquipInfoView>("b"); // the answer closes whatever piece is described
    reply("equipment.break",
          R"({"goods": [{"itemId": 201012, "count": 5}, {"itemId": 201030, "count": 1}]})");
    pass(500ms);
    auto* gains = top<EquipBreakItemView>();
    ASSERT_TRUE(gains);
    picture("EquipBreakItemView-gains");
    // The counts in the reply are new totals, not gains. Of 2 one was paid, which leaves 1, and a
    // total of 5 therefore means 4 gained.
    EXPECT_EQ(text(gains, "m_msg2Label"), localText("119055", {"4"}));
    EXPECT_THAT(findAll<EquipMateCell>(gains), SizeIs(2));
    tap(gains, "m_okBtn");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(EquipmentBag, CrystalGearShowsWhatWasRolledAndIsSold)
{
    owns("a 1002014, b 1002014");
    // Clears what was rolled for the other piece of the same kind, so the values read below have
    // to come from a itself.
    gear()->m_longEquipInfos["b"].setLongProperty("");
    auto* view = open<EquipInfoView>("a");
    EXPECT_EQ(text(view, "m_info2Label"), localText("119913"));
    EXPECT_EQ(text(view, "m_num2Label"), "+1.50%");
    // What was rolled belongs to one piece, while the kind is shared by all of its pieces. Showing
    // a must not write its values into the kind, which keeps its three entries.
    EXPECT_EQ(gear()->getKind(1002014).showMap.size(), 3) << "the kind stays as it is";
    tap(view, "m_destroyBtn");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    pass(300ms);
    // Crystal gear goes by a request of its own, dragonshard.sell, though the button is the one
    // that breaks other pieces down.
    reply("dragonshard.sell", R"({"crystal": 35})");
    pass(300ms);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    EXPECT_EQ(GlobalData::shared()->playerInfo.crystal, 35);
}

TEST_F(EquipmentBag, APieceThatIsGoneIsNeitherWornNorBrokenDown)
{
    for (const char* button : {"m_destroyBtn", "m_mateBtn"})
    {
        owns("a 1001012");
        auto* view = open<EquipInfoView>("a");
        // The panel still describes a piece that is no longer held. Either button must notice
        // that, close the panel and send nothing.
        owns(""); // broken down, and the line was lost before the answer
        tap(view, button);
        pass(300ms);
        EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0) << button;
    }

    owns("a 1001012");
    tap(open<EquipInfoView>("a"), "m_destroyBtn");
    auto* question = top<YesNoDialog>();
    ASSERT_TRUE(question);
    // Here the piece goes after the question was asked, so it has to be looked up once more when
    // the player agrees.
    owns("");
    press(question, "keyPressedBtnOk");
    pass(300ms);
    EXPECT_FALSE(dynamic_cast<YesNoDialog*>(top()));
    // The requests of the whole test are counted, so this covers the loop above too.
    EXPECT_THAT(server.sent("equip.putOn"), SizeIs(0));
    EXPECT_THAT(server.sent("equipment.break"), SizeIs(0));
}

TEST_F(EquipmentBag, APieceThatSomebodySharesInTheChatIsDescribed)
{
    // What is shared is the number of a kind and not the id of a piece, so there is nothing to
    // wear and the button just closes the panel.
    ChatController::getInstance()->viewEquipment("1001125");
    pass(500ms);
    auto* kind = top<EquipInfoView>();
    ASSERT_TRUE(kind);
    picture("EquipInfoView-kind");
    tap(kind, "m_mateBtn");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

// Combining

TEST_F(EquipmentBag, TellsWhetherFourAreThere)
{
    // In filled, one digit stands for each of the four slots. 9 fills four slots like 4 does, and
    // 3 leaves the last one open, hides the button and shows the hint. Colour 5 is the best: even
    // with 9 there is nothing to make, so slots, button, hint and the result stay away.
    const struct
    {
        int colour;
        int count;
        const char* filled;
        bool button;
        bool hint;
    } cases[] = {{0, 4, "1111", true, false},
                 {1, 3, "1110", false, true},
                 {4, 9, "1111", true, false},
                 {5, 9, "0000", false, false},
                 {2, 0, "0000", false, true}};
    for (const auto& [colour, count, filled, button, hint] : cases)
    {
        item(bronze + colour).setCNT(count);
        auto* view = openPanel<MateCreateView>(bronze + colour, 0, 0, 0);
        std::string slots;
        // A slot with something in it has three children. A change to how the panel builds its
        // slots has to be followed here.
        for (int slot = 1; slot <= 4; ++slot)
            slots += node(view, "m_mateNode" + std::to_string(slot))->getChildrenCount() == 3 ? '1' : '0';
        EXPECT_EQ(slots, filled) << colour;
        EXPECT_EQ(shows(view, "m_crtBtn"), button) << colour;
        EXPECT_EQ(shows(view, "m_needLabel"), hint) << colour;
        EXPECT_EQ(node(view, "m_mateNode5")->getChildrenCount(), colour == 5 ? 0 : 2) << colour;
        closeAll();
    }
}

TEST_F(EquipmentBag, CombinesWhatWasOrderedAndARefusalCostsNothing)
{
    item(bronze).setCNT(4);
    item(bronze + 1).setCNT(5);
    auto* view = openPanel<MateCreateView>(bronze, 0, 0, 0);
    // A bare touch and a short pass keep the first order under way while the second one is placed.
    touch(middleOf(node(view, "m_crtBtn")));
    pass(200ms);
    picture("MateCreateView-start");
    touch(middleOf(node(view, "m_mateListNode3"))); // looks at the next one, and orders that too
    EXPECT_EQ(text(view, "m_num1Label"), "5");
    touch(middleOf(node(view, "m_crtBtn")));
    pass(600ms);
    for (const int order : {0, 1})
    {
        // An order carries the material that was chosen when it was placed. Had it read the
        // present choice on being sent, both would name the second material.
        EXPECT_EQ(server.sent("material.create").at(order)["material"], std::to_string(bronze + order));
        reply("material.create", refusal);
        takeDialog();
    }
    EXPECT_EQ(item(bronze).getCNT(), 4);

    view = openPanel<MateCreateView>(bronze, 0, 0, 0);
    tap(view, "m_crtBtn", 600ms);
    // The counts are new totals again: 4 used up leave 0, and the 5 of the next quality become 6.
    reply("material.create",
          R"({"dec": {"itemId": 201010, "count": 0}, "add": {"itemId": 201011, "count": 6}})");
    pass(300ms);
    picture("MateCreateView-end");
    EXPECT_EQ(text(view, "m_num1Label"), "0");
    EXPECT_EQ(text(view, "m_num2Label"), "6");
    EXPECT_FALSE(shows(view, "m_crtBtn"));
    pass(2s);
    touch(middleOf(node(view, "m_mateListNode1")));
    pass(100ms);
    EXPECT_EQ(takeHints(), localText("111662"));
    touch(middleOf(node(view, "m_mplace1")));
    pass(500ms);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0) << "to the workshop";
}

TEST_F(EquipmentBag, OrdersNoMoreThanThePlayerHasWhileAnAnswerIsOnItsWay)
{
    // 11 is enough for two orders of four, with 3 left over. The third tap must therefore count
    // the 8 on order as spent, although the stock itself is still 11.
    item(bronze).setCNT(11);
    auto* view = openPanel<MateCreateView>(bronze, 0, 0, 0);
    for (int taps = 0; taps < 3; ++taps)
        tap(view, "m_crtBtn", 300ms);
    pass(1s);
    EXPECT_THAT(server.sent("material.create"), SizeIs(2));
    for (int orders = 0; orders < 2; ++orders)
    {
        reply("material.create", refusal);
        PopupViewController::getInstance()->removeLastPopupView(); // its reason
    }
    // The refusals have to give the 8 back for new orders, or this tap would send nothing.
    tap(view, "m_crtBtn", 1s);
    EXPECT_THAT(server.sent("material.create"), SizeIs(3)) << "they have come to nothing";
}

TEST_F(EquipmentBag, CombinesPiecesThatAreOnlyMaterial)
{
    for (const int colour : {0, 1, 2})
        gear()->m_equipInfos[sword + colour].show = "no";
    // Five pieces are of the first kind, but e is worn and must not be used up. That leaves four,
    // just enough, and the request names a to d.
    owns("a 1001010, b 1001010, c 1001010, d 1001010, e 1001010 worn, f 1001011");
    auto* view = openPanel<MateCreateView>(sword, MateCreateView::ofPieces, 4, 1);
    EXPECT_EQ(text(view, "m_num1Label"), "4");
    tap(view, "m_crtBtn", 600ms);
    EXPECT_EQ(server.sent("material.create").at(0)["equips"], "a,b,c,d");
    // An answer without equipAdd changes nothing, so the four are still there to be ordered again.
    reply("material.create", "{}");
    EXPECT_EQ(text(view, "m_num1Label"), "4");
    tap(view, "m_crtBtn", 600ms);
    reply("material.create", R"({"equipAdd": [{"uuid": "g", "itemId": 1001011}]})");
    EXPECT_EQ(text(view, "m_num1Label"), "0");
    // The new piece g joins f, which was held from the start.
    EXPECT_EQ(text(view, "m_num2Label"), "2");
    pass(300ms);
    tap(view, "m_mplace1");
    EXPECT_TRUE(top<StoreView>());
}

TEST_F(EquipmentBag, CountsWhatTheForgeHasUsedUpWhenItIsOpenedAgain)
{
    gear()->m_equipInfos[sword].show = "no";
    owns("a 1001010, b 1001010, c 1001010, d 1001010");
    // The forge is to use up piece a, but until its answer comes a still counts, so the panel
    // opened next offers the button.
    gear()->startCreateEquipment("a", "1001025", {}, 0);
    auto* view = openPanel<MateCreateView>(sword, MateCreateView::ofPieces, 4, 0);
    ASSERT_TRUE(shows(view, "m_crtBtn"));
    reply("equipment.create", "{}");
    EXPECT_EQ(text(view, "m_num1Label"), "4");
    // Opened with 4 as before, but it shows 3: the number comes from the pieces that are held and
    // not from the argument. The panel that was open during the answer kept its 4.
    view = openPanel<MateCreateView>(sword, MateCreateView::ofPieces, 4, 0);
    EXPECT_EQ(text(view, "m_num1Label"), "3");
    EXPECT_FALSE(shows(view, "m_crtBtn"));
}

// In the city, with the local server

class BagOwner : public Player
{
};

TEST_F(BagOwner, IsLedFromAnywhereToWhereForgeAndWorkshopCanBeBuilt)
{
    // Neither a forge nor a workshop stands in this city, so the ways below have to lead to a lot
    // where one could be built. The change takes effect with the new login.
    Server::changesPlayer(R"({"building": [
        {"itemId": 400000, "pos": 0, "level": 9, "uuid": "400000-0"},
        {"itemId": 423000, "pos": 9, "level": 1, "uuid": "423000-9"}]})");
    logInAgain();
    // These run later, once the scene is set. Opening the panels here would lose them to the
    // change of scene and to closeAll().
    const auto fromMaterial = [this] { tap(openPanel<MateCreateView>(201012, 0, 0, 0), "m_mplace4"); };
    const auto fromBag = [this]
    {
        openPanel<EquipmentBagView>(false);
        tap(UIComponent::getInstance(), "m_EquipCrtBtn");
    };
    const auto fromPieces = [this]
    {
        auto* pieces = openPanel<EquipNewUseView>(0, 0);
        // The rows need time to appear; the last of them is the one that leads to the forge.
        pass(2s);
        tap(findDownwards<EquipNewUseCell>(pieces).back(), "m_gotoBtn");
    };
    const struct
    {
        const char* name;
        int scene;
        int type;
        std::function<void()> go;
    } ways[] = {
        {"material", SceneController::sceneCity, FunBuildController::workshop, fromMaterial},
        {"material on the map", SceneController::sceneWorld, FunBuildController::workshop, fromMaterial},
        {"bag", SceneController::sceneCity, FunBuildController::forge, fromBag},
        {"pieces on the map", SceneController::sceneWorld, FunBuildController::forge, fromPieces},
    };
    auto* buildings = FunBuildController::getInstance();
    for (const auto& way : ways)
    {
        SCOPED_TRACE(way.name);
        // Moves the view back to the main city first, so that a lot left in the middle by the way
        // before cannot pass for the result of this one.
        city()->onMoveToBuild(FunBuildController::mainCity, false);
        if (way.scene != SceneController::sceneCity)
            SceneController::getInstance()->gotoScene(way.scene);
        pass(5s);
        closeAll(); // the map's welcome
        way.go();
        // Long enough to come back from the map and move to the lot.
        pass(8s);
        EXPECT_EQ(popups(), 0);
        ASSERT_TRUE(city());
        picture(std::string("BagOwner-") + way.name);
        // An id of 0 says that the lot is free, and the next line that the wanted building may
        // stand on it.
        EXPECT_EQ(buildings->getBuildIdByPos(lotInMiddle()), 0);
        EXPECT_THAT(buildings->getBuildByPos(lotInMiddle()), HasSubstr(std::to_string(way.type)));
    }
}

TEST_F(BagOwner, FindsWhatIsMissingInTheWorkshopAndComesBack)
{
    fullCity::visit();
    pass(2s);
    tapPlace(fullCity::keyAt(7));
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn4");
    auto* bag = top<EquipmentBagView>();
    ASSERT_TRUE(bag);
    tap(findDownwards<EquipmentBagCell>(bag).at(0), "m_picBG1"); // he has two of these
    auto* view = top<MateCreateView>();
    ASSERT_TRUE(view);
    // With two of the four needed, this place is still open, and tapping it leads to the workshop.
    // The workshop lies over the panels before it, so closing it must bring back the combining
    // panel, and going back from there the bag.
    tap(view, "m_mplace4");
    ASSERT_TRUE(top<ToolCreateView>());
    picture("BagOwner-workshop");
    touch({20, 1000});
    pass(2s);
    EXPECT_TRUE(top<MateCreateView>());
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_TRUE(top<EquipmentBagView>());
}
