/*
 * Plays joint attacks on a city from the player's first tap to the battle report, once as the
 * leader, once as a member, and then by sending commands directly. The fixture builds on Rings and
 * adds the hall, an empty mail list and helpers that find the own march, wait for one of its
 * moments and read the report. Each test brings a march to its next stage by waiting for the start
 * or end time that the march itself holds, then compares the march, the open panels and the war
 * count. The stages must be passed in order, because these times change their meaning from one
 * stage to the next.
 */
#include "kit/Ask.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Net/command/WorldMarchCommand.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/FunBuildController.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "controller/TroopsController.h"
#include "model/AllianceTeamInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/world/TroopInformationView.h"
#include "view/popup/alliance/AllianceMassTeamView.h"
#include "view/popup/alliance/AllianceTeamDetailCell.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/mail/MailBattleDetailView.h"

using testing::HasSubstr;

/** The player on the map, with a hall of war in his city. */
class Rally : public Rings
{
protected:
    // The base set-up runs first, so that the shield and the building are added to a city that is
    // already prepared.
    void SetUp() override
    {
        Rings::SetUp();
        shieldCity();
        setBuilding(407000, 1);
    }
    /** His reports are read. */
    void begin() override
    {
        Rings::begin();
        // With his mails emptied here, the battle report that report() picks up later is the one
        // of the battle fought in the test.
        Server::changesPlayer(R"({"mails": []})");
    }
    // Gives null when no march on the map is his. The pointer leads into the world's own
    // collection, so the tests look the march up again after each wait instead of keeping it; that
    // is also how they notice that it has come home.
    MarchInfo* march() const
    {
        const auto own =
            std::ranges::find_if(world->marchInfo, [](const auto& entry) { return entry.second.isOwn(); });
        return own == world->marchInfo.end() ? nullptr : &own->second;
    }
    // The time is a moment on the world's clock in milliseconds, such as a march's endTime. For a
    // moment 600000 ms ahead it waits 600 seconds and then lets one more second pass, so that the
    // game has dealt with the change before a test looks at the state.
    void waitUntil(double time)
    {
        wait(std::chrono::duration<double, std::milli>(time - world->getTime()));
        pass(1s);
    }
    /** Of his last battle: the heading, and what each army has done. */
    std::string report(const std::string& name)
    {
        // Other popups have to go first, since the texts are read from whatever panel is on top.
        closeAll();
        MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
        pass(1s);
        picture(name);
        // The heading must be read before the next panel opens, because top() then means the panel
        // of the armies.
        const std::string heading = shownTexts(top());
        openPanel<MailBattleDetailView>(storedMailOfType(MailType::battleReport));
        picture(name + "-armies");
        return heading + "|" + shownTexts(top());
    }
    // The tests count on the order of the rows found: in the detail panel, index 1 is the row
    // after the first, where they look for a free place or for the player's own part.
    template <class Row>
    static std::vector<Row*> rowsOf(Node* view)
    {
        return findDownwards<Row>(view);
    }
};

TEST_F(Rally, IsCalledAgainstACityJoinedByAlliesAndFought)
{
    askServer("build.create", R"({"itemId": 407000, "pos": 2, "gold": 1})"); // its hall holds the allies
    pass(1s);
    tapTile(enemyCity);
    picture("rally-ring");
    choose(TileButtonRally);
    sayYesTo(localText("101438"));
    pass(1s);
    auto* setUp = top<AllianceMassTeamView>();
    ASSERT_TRUE(setUp);
    picture("AllianceMassTeamView");
    tap(setUp, "m_box2");
    tap(setUp, "m_btnConfirm");
    auto* troops = top<BattleView>();
    ASSERT_TRUE(troops);
    tap(troops, "m_marchBtn");
    auto* detail = top<AllianceWarDetailView>();
    ASSERT_TRUE(detail);
    picture("AllianceWarDetailView-leader");
    // Only the room of 5,000 is checked; the number of soldiers before the slash is left open.
    EXPECT_THAT(text(detail, "m_armyNum"), HasSubstr("/5,000"));
    // This is the same tip that the joining test finds on the row it touches to take part, so the
    // place is still free.
    EXPECT_EQ(text(rowsOf<AllianceTeamDetailCell>(detail).at(1), "m_tipTxt"), localText("115145"));
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->stateType, MarchState::staying);
    // While the march stands still, its startTime is the moment the rally sets out. It is copied
    // here because the test waits for it further down.
    const double start = march()->startTime;
    // Ten minutes in milliseconds; the five seconds of tolerance take up the time that has run
    // since the order was given.
    EXPECT_NEAR(start - world->getTime(), 600000, 5000);
    pass(1s);
    EXPECT_EQ(AllianceInfo::own().militaryNum, 1);

    waitUntil(start);
    EXPECT_EQ(march()->stateType, MarchState::outbound);
    // The detail panel has stayed open since the march was sent, so it must notice the departure
    // by itself.
    EXPECT_FALSE(isEnabled(detail, "m_jieSanBtn"));
    waitUntil(march()->endTime);
    EXPECT_EQ(march()->stateType, MarchState::returning);
    // Nothing here closes the detail panel, so it must have gone by itself once the battle was
    // over.
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(AllianceInfo::own().militaryNum, 0);
    EXPECT_THAT(report("own-rally-report"), HasSubstr("Aldric and allies attacked (WLF)Grumble"));
}

TEST_F(Rally, OfAnAllyIsJoinedInTheWarListAndFoughtWithHim)
{
    const int killsBefore = player().armyKill;
    // Set to zero by hand, so that the 1 expected below can only come from opening the list.
    AllianceInfo::own().militaryNum = 0;
    auto* list = openPanel<AllianceWarView>(AllianceWarView::ofPlayers);
    pass(1s);
    const auto wars = rowsOf<AllianceWarCell>(list);
    ASSERT_EQ(wars.size(), 1u);
    EXPECT_EQ(AllianceInfo::own().militaryNum, 1);
    picture("AllianceWarView-rally");
    // The point is given in the row's own coordinates and turned into one on the screen, so it
    // hits the row wherever the list has put it.
    touch(wars[0]->convertToWorldSpace({450, 120}));
    pass(1s);
    auto* detail = top<AllianceWarDetailView>();
    ASSERT_TRUE(detail);
    picture("AllianceWarDetailView-member");
    const auto rows = rowsOf<AllianceTeamDetailCell>(detail);
    EXPECT_EQ(text(rows.at(1), "m_tipTxt"), localText("115145"));
    touch(rows.at(1)->convertToWorldSpace({200, 60}));
    pass(300ms);
    sayYesTo(localText("101438"));
    pass(1s);
    auto* troops = top<BattleView>();
    ASSERT_TRUE(troops);
    tap(troops, "m_marchBtn");
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->marchType, MarchMethodType::joinRally);

    // An item on the way is seen in the rally, too.
    openPanel<AllianceWarView>(AllianceWarView::ofPlayers);
    pass(1s);
    touch(rowsOf<AllianceWarCell>(top())[0]->convertToWorldSpace({450, 120}));
    pass(1s);
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(200201);
    item.setCNT(item.getCNT() - 1); // as its row does
    // The march and the item are both named by their uuid, not by the item's id 200201.
    ValueDict* order = ValueDict::create();
    order->set("marchId", march()->uuid);
    order->set("itemId", item.uuid);
    WorldMapView::afterMarchSpeedUp(order);
    pass(1s);
    // He has arrived early and now stands with the others until the rally leaves.
    ASSERT_EQ(march()->stateType, MarchState::staying);
    // The detail panel was opened before the item was used, so its row must have been brought up
    // to date while open.
    const auto members = rowsOf<AllianceTeamDetailCell>(top());
    for (const char* label : {"m_statusTxt", "m_proTxt"})
        EXPECT_EQ(text(members.at(1), label), localText("115144"));
    closeAll();

    waitUntil(march()->startTime);
    EXPECT_EQ(march()->stateType, MarchState::outbound);
    // He only asked to join an ally, but once the rally is on its way his own march has the enemy
    // city for its end.
    EXPECT_EQ(march()->endPointIndex, static_cast<int>(at(enemyCity)));
    waitUntil(march()->endTime);
    EXPECT_EQ(march()->stateType, MarchState::returning);
    // His city is near, though the rally's way was long.
    EXPECT_LT(march()->endTime - march()->startTime, 60000);
    // The way home has to last longer than these seconds, because march() is dereferenced right
    // afterwards and would be null if he were already back.
    pass(6s);
    waitUntil(march()->endTime);
    EXPECT_FALSE(march());

    // What the two have done together is the rally's, and his own part is his.
    const std::string battle = report("rally-report");
    EXPECT_THAT(battle, HasSubstr("Mirela and allies attacked (WLF)Grumble"));
    EXPECT_THAT(battle, HasSubstr("Kills|120|"));
    EXPECT_THAT(battle, HasSubstr("Attackers|Mirela|"));
    EXPECT_THAT(battle, HasSubstr("|Aldric|"));
    // His share must lie strictly between nothing and the whole: with 120 kills in common, 50 of
    // his own would pass, while 0 or 120 would fail.
    EXPECT_GT(player().armyKill, killsBefore);
    EXPECT_LT(player().armyKill, killsBefore + 120);
}

TEST_F(Rally, OfAnAllyShowsItsSoldiersHurriesAndTurnsForWhoHasJoinedIt)
{
    // Walks from the reply to its list and takes the first entry. The parsed answers are held in
    // variables for as long as their items are read.
    const auto firstIn = [](const JsonRoot& answer)
    { return JsonItem::getItem(JsonItem::getItem(JsonItem::getItem(answer, "reply"), "list"), 0); };
    const JsonRoot warList = JsonItem::parse(askServer("alliance.team.ls"));
    const JsonItem* rally = firstIn(warList);
    // The rally's teamId is also the uuid of its leader's march: findMarch, the item and the
    // recall below all use it as such.
    const std::string uuid = JsonItem::getText(rally, "teamId");
    // Fifty soldiers go to the leader's attackId to join him, and the troop panel must later show
    // the same 50 beside the player's name.
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("107000", 50);
    (new WorldMarchCommand(JsonItem::getInt(rally, "attackId"), MarchMethodType::joinRally, "", 1, soldiers,
                           nullptr, -1, nullptr, 1, uuid))
        ->sendAndRelease();
    pass(1s);
    ASSERT_TRUE(march());
    // The first wait ends his own way to the rally. Only when he stands there does startTime mean
    // the common departure, so the two waits can't change places.
    waitUntil(march()->endTime);
    waitUntil(march()->startTime);
    const MarchInfo* leader = world->findMarch(uuid);
    ASSERT_TRUE(leader);

    map()->addPopupView(TroopInformationView::create(uuid));
    pass(1s);
    picture("rally-troops");
    ASSERT_TRUE(findIn<TroopInformation>(scene()));
    EXPECT_THAT(shownTexts(findIn<TroopInformation>(scene())), HasSubstr("Aldric|Soldiers|50"));

    const double end = leader->endTime;
    askServer("item.buy", R"({"itemId": "200231", "num": 1})");
    askServer("world.march.spd", json(R"({"uuid": ?, "itemUUid": "item-200231"})", uuid));
    pass(1s);
    // The item takes exactly 30 seconds off the leader's way, and the member's march must end at
    // the same new moment, though only the leader's was named.
    EXPECT_EQ(leader->endTime, end - 30000);
    EXPECT_EQ(march()->endTime, leader->endTime);
    const JsonRoot hurried = JsonItem::parse(askServer("alliance.team.ls"));
    EXPECT_EQ(JsonItem::getText(firstIn(hurried), "teamId"), uuid);
    EXPECT_EQ(JsonItem::getDouble(firstIn(hurried), "marchTime"), leader->endTime);

    askServer("item.buy", R"({"itemId": "200006", "num": 1})");
    (new WorldMarchCancelCommand(uuid, "item-200006"))->sendAndRelease();
    // Only the leader's march is recalled, yet both must turn round.
    pass(1s);
    EXPECT_EQ(leader->stateType, MarchState::returning);
    EXPECT_EQ(march()->stateType, MarchState::returning);
}

TEST_F(Rally, OfAnAllyIsCalledAgainstACityThatIsStillThereAndStays)
{
    const auto neighbourMoves = [this]
    {
        Server::happens("move");
        pass(1s);
    };
    // One move comes before the list is asked for, so the rally has to name a city that still
    // stands after it.
    neighbourMoves(); // the nearest
    const JsonRoot answer = JsonItem::parse(askServer("alliance.team.ls"));
    const JsonItem* rallies = JsonItem::getItem(JsonItem::getItem(answer, "reply"), "list");
    ASSERT_EQ(JsonItem::getSize(rallies), 1);
    // Kept as a plain number, since the place is looked at again only after three more moves.
    const int target = JsonItem::getInt(JsonItem::getItem(rallies, 0), "targetId");
    for (int i = 0; i < 3; i++)
        neighbourMoves();
    const Point place = WorldController::getPointByIndex(target);
    lookAt(place);
    EXPECT_EQ(tile(place).cityType, WorldCityType::city);
}
