/*
 * Here the king plays through whole scenes against the local server: he touches panels, confirms
 * dialogs and reads the shown texts. Each order changes what the server holds, and the long scene
 * ends with a new login to see that it lasted. Its steps build on one another, so their order
 * matters. The shorter scenes send some orders directly, to see how the client catches up with a
 * change its panels didn't make.
 */
#include "Net/command/CrossServerCommands.h"
#include "Net/command/KingdomCommands.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/kingdom/CountryChooseFlagView.h"
#include "view/popup/kingdom/GiftGiveHistoryView.h"
#include "view/popup/kingdom/KingChangePalaceView.h"
#include "view/popup/kingdom/KingdomNameChangeView.h"
#include "view/popup/kingdom/KingdomOfficeCells.h"
#include "view/popup/kingdom/KingdomRemoveAppointView.h"
#include "view/popup/kingdom/KingsGiftView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/popup/world/CountryFlagCell.h"

/** The king in his city, who only has fingers. */
class KingdomLife : public Player
{
protected:
    void begin() override
    {
        // The role is chosen before Player::begin(), as the player starts from it.
        Server::beginsAs("king");
        Player::begin();
    }

    ManagerKingdomView* enterPanel()
    {
        tap(UIComponent::getInstance(), "m_kingsGiftNode");
        return top<ManagerKingdomView>();
    }
    /** The first office of a kind that is vacant, or held. */
    template <class Cell>
    Cell* office(Node* panel, bool vacant)
    {
        // A cell counts as vacant when its shown texts contain "Vacant". With vacant false, the
        // first cell without that word is returned. If none fits, the test is marked as failed and
        // null comes back.
        for (Cell* cell : findAll<Cell>(panel))
            if ((shownTexts(cell).find("Vacant") != std::string::npos) == vacant)
                return cell;
        ADD_FAILURE() << "no such office";
        return nullptr;
    }
    void goBack() { tap(UIComponent::getInstance(), "m_popupReturnBtn"); }
};

TEST_F(KingdomLife, TheKingRulesByTouch)
{
    ManagerKingdomView* panel = enterPanel();
    ASSERT_TRUE(panel);
    picture("ManagerKingdomView");
    EXPECT_EQ(text(panel, "m_kingTxt"), "Kingdom: Oakmere#1");

    // An office changes hands
    touch(office<KingdomOfficalsCell>(panel, false));
    pass(1s);
    picture("KingdomRemoveAppointView-held");
    touch(node(top<KingdomRemoveAppointView>(), "m_btnNode3")->getChildren().front());
    pass(1s);
    sayYes();
    // The vacant office is looked up anew by its text, after the dismissal has been confirmed, so
    // there is at least the one just freed.
    auto* freed = office<KingdomOfficalsCell>(panel, true);
    touch(freed);
    pass(1s);
    picture("KingdomRemoveAppointView-vacant");
    tap(top<KingdomRemoveAppointView>(), "m_goBtn");
    auto* picker = top<AllianceInviteView>();
    ASSERT_TRUE(picker);
    // The candidates must be there before the first is tapped, since front() of an empty list is
    // undefined.
    const auto members = findDownwards<AllianceUserCell>(picker);
    ASSERT_FALSE(members.empty());
    tap(members.front(), "m_clickNode1");
    sayYes();
    // The panel is fetched again because the picker and its dialog have lain over it since.
    panel = top<ManagerKingdomView>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(shownTexts(findAll<KingdomOfficalsCell>(panel).front()).find("Vacant"), std::string::npos);

    // A gift
    tap(panel, "m_giftArea");
    auto* gifts = top<KingsGiftView>();
    ASSERT_TRUE(gifts);
    picture("KingsGiftView");
    tap(findDownwards<KingsGiftCell>(gifts).front(), "m_giftBtn");
    tap(findDownwards<AllianceUserCell>(top<AllianceInviteView>()).front(), "m_clickNode1");
    sayYes();
    goBack();
    // One gift of three has been given, so two are left. The cells are searched for again after
    // the return instead of keeping those found before.
    EXPECT_NE(shownTexts(findDownwards<KingsGiftCell>(top<KingsGiftView>()).front()).find("Left: 2/3"),
              std::string::npos);
    tap(top<KingsGiftView>(), "m_historyBtn");
    picture("GiftGiveHistoryView");
    const auto lines = findAll<KingsGiftHistoryCell>(top<GiftGiveHistoryView>());
    ASSERT_EQ(lines.size(), 1u);
    // The upper edge of a node is its local point (0, height) turned into world coordinates. As y
    // grows upwards, "less or equal" below means that the text doesn't stick out above the list.
    const auto topOf = [](Node* shown)
    { return shown->convertToWorldSpace(Point(0, shown->getContentSize().height)).y; };
    EXPECT_LE(topOf(node(lines.front(), "m_contentTxt")),
              topOf(node(top<GiftGiveHistoryView>(), "m_listNode")));
    touch({320, 1120});
    pass(1s);
    goBack();

    // The name
    tap(top<ManagerKingdomView>(), "m_nameBtn");
    auto* naming = top<KingdomNameChangeView>();
    ASSERT_TRUE(naming);
    // The touch opens the box for typing. It has to come first, because inputEnded() is static and
    // isn't told which box is meant.
    touch(findIn<EditBox>(naming));
    EditBox::inputEnded("Avalon", true);
    pass(1s);
    picture("KingdomNameChangeView");
    tap(naming, "m_nameBtn");
    // Renaming asks twice, and the name changes only after both dialogs.
    sayYes();
    sayYes();
    panel = top<ManagerKingdomView>();
    EXPECT_EQ(text(panel, "m_kingTxt"), "Kingdom: Avalon#1");
    EXPECT_FALSE(isEnabled(panel, "m_nameBtn"));

    // The banner
    tap(panel, "m_flagArea");
    auto* banners = top<CountryChooseFlagView>();
    ASSERT_TRUE(banners);
    // Without a choice there is nothing to change, so the button stays disabled until a flag is
    // picked.
    EXPECT_FALSE(isEnabled(banners, "m_changeBtn"));
    tap(findDownwards<CountryFlagCell>(banners).at(4), "m_clickNode");
    picture("CountryChooseFlagView");
    tap(banners, "m_changeBtn");
    sayYes();

    // The palace
    panel = top<ManagerKingdomView>();
    ASSERT_TRUE(panel);
    // The banner's hint animation is gone once a banner has been set; the palace's is checked
    // after the next login.
    EXPECT_FALSE(node(panel, "m_bannerAni")->isVisible());
    tap(panel, "m_palaceArea");
    auto* palaces = top<KingChangePalaceView>();
    ASSERT_TRUE(palaces);
    // The palace shown first is the one in use, so it can't be set again. Dragging 200 points to
    // the left brings up another.
    EXPECT_FALSE(isEnabled(palaces, "m_resetPicBtn"));
    drag({500, 600}, {300, 600});
    pass(1s);
    picture("KingChangePalaceView");
    tap(palaces, "m_resetPicBtn");
    EXPECT_FALSE(isEnabled(palaces, "m_resetPicBtn")) << "it is in use";
    // Moving on from the palace just set enables the button again, which shows that it depends on
    // the palace in view.
    drag({500, 600}, {300, 600});
    pass(1s);
    EXPECT_TRUE(isEnabled(palaces, "m_resetPicBtn"));
    goBack();
    tap(top<ManagerKingdomView>(), "m_palaceArea");
    // A second tap on the palace area opens nothing: the kingdom's panel is still on top.
    EXPECT_TRUE(top<ManagerKingdomView>());

    // What the server knows now
    logInAgain();
    // The panel from before the login must not be used any more, so it is opened afresh and shows
    // what the server sent.
    panel = enterPanel();
    ASSERT_TRUE(panel);
    EXPECT_EQ(text(panel, "m_kingTxt"), "Kingdom: Avalon#1");
    EXPECT_FALSE(node(panel, "m_bannerAni")->isVisible());
    EXPECT_FALSE(node(panel, "m_palaceAni")->isVisible());
}

/** The server carries his orders out, and nobody hears of it. */
TEST_F(KingdomLife, WhatHeHasOrderedUnheardIsThereWhenHeComesBack)
{
    ManagerKingdomView* panel = enterPanel();
    // The panel is captured by reference, so after it has been opened again the same lambda reads
    // the new one.
    const auto marshal = [&] { return shownTexts(findAll<KingdomOfficalsCell>(panel).front()); };
    ASSERT_EQ(marshal().find("Vacant"), std::string::npos);
    // The orders go straight to the server, past the panel: the first empties the office 216001,
    // the second renames the kingdom. That is why the open panel can't know of them and has to be
    // closed and opened again.
    for (const char* order :
         {R"({"type": 1, "uid": "1000002", "posId": "216001"})", R"({"type": 3, "name": "Avalon"})"})
        askServer("kingdom.king.exec", order);
    closeAll();
    panel = enterPanel();
    ASSERT_TRUE(panel);
    EXPECT_NE(marshal().find("Vacant"), std::string::npos);
    EXPECT_EQ(text(panel, "m_kingTxt"), "Kingdom: Avalon#1");
    EXPECT_FALSE(isEnabled(panel, "m_nameBtn"));
}

TEST_F(KingdomLife, WhoIsSearchedForAnOfficeShowsHisPower)
{
    touch(office<KingdomOfficalsCell>(enterPanel(), true));
    pass(1s);
    tap(top<KingdomRemoveAppointView>(), "m_goBtn");
    auto* picker = top<AllianceInviteView>();
    ASSERT_TRUE(picker);
    // The text is set directly, without the typing that inputEnded() would finish.
    findAll<EditBox>(picker).front()->setText("Grumble");
    tap(picker, "m_searchBtn");
    const auto found = findDownwards<AllianceUserCell>(picker);
    // Exactly one hit is required, so that the power read from the first cell is that of the
    // player searched for.
    ASSERT_EQ(found.size(), 1u);
    EXPECT_NE(shownTexts(found.front()).find("6,400"), std::string::npos) << shownTexts(found.front());
}

TEST_F(KingdomLife, TheThroneIsLeftToAnAlly)
{
    // The rank in the alliance and the end time are put in place before the throne is given away.
    Server::changesPlayer(R"({"alliance": {"rank": 5}, "user": {"relinquishEndTime": 4000000000000}})");
    (new KingdomKingChooseCommand("1000002"))->sendAndRelease();
    pass(1s);
    EXPECT_EQ(GlobalData::shared()->playerInfo.officer, "");
    (new GetAllServerListCommand)->sendAndRelease();
    pass(1s);
    // The new king's name is read from the server list, which is requested only after the change.
    // It thus shows what the server has stored, while the empty office above shows the client's
    // side.
    EXPECT_EQ(WorldController::getInstance()->serverList.at(0).kingName, "Mirela");
}

TEST_F(KingdomLife, AnotherOutputShowsItsFirstFieldOnTheMap)
{
    // The first lambda gives the order, the second leads to the place where it can be given. The
    // panel is fetched inside the first one, so that a repeated attempt works with the panel then
    // open.
    survivesMishaps(
        "kingdom.king.exec",
        [this]
        {
            auto* panel = top<ManagerKingdomView>();
            tap(panel, "m_woodBtn"); // after a refusal the button waits for another choice
            tap(panel, "m_ironBtn");
            touch(node(panel, "m_modifyBtn"));
        },
        [this]
        {
            enterPanel();
            drag({320, 200}, {320, 900}, 500ms);
            pass(1s);
        });
    // The instance is tested first, as there may be no map yet to ask whether it is loading.
    await([] { return WorldMapView::instance() && !WorldMapView::instance()->isLoading(); });
    pass(1s);
    closeAll(); // he is new to the map
    const auto& tiles = WorldController::getInstance()->cityInfo;
    // Any iron field holding 30000 will do; where it lies isn't checked.
    EXPECT_TRUE(std::ranges::any_of(tiles,
                                    [](const auto& entry)
                                    {
                                        const WorldCityInfo& tile = entry.second;
                                        return tile.cityType == WorldCityType::resource &&
                                               tile.resourceType == WorldResourceType::iron &&
                                               tile.resourceAmount == 30000;
                                    }));
    picture("NewField");
}
