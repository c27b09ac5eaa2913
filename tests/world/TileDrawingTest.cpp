/*
 * Checks what the world map draws on its tiles, from cities, fields and monsters to camps, zone
 * borders, edge lights and march animations. A test feeds the map as the server would, through
 * showArea and pushes, or changes a tile's record and calls createCity, addBatchItem or
 * onRefreshHoldZone itself. It then looks for the result by batch tag, picture name or text on the
 * tile. A record has to be complete before the call that draws it, and results that take time are
 * read after pass, frame or awaitArea.
 */
#include "Ext/Everyday.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/ServerData.h"
#include "world/DrawnTiles.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/QJFieldMonsterNode.h"
#include "controller/DynamicResourceController.h"
#include "controller/ToolController.h"
#include "engine/action/Animation.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/Renderer.h"
#include "engine/particle/ParticleSystem.h"
#include "scene/world/AAreaBuildCCB.h"
#include "scene/world/CampSprite.h"
#include "view/popup/alliance/AllianceChangeFunCell.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"

namespace
{
using Kind = BatchTagType;
using TileDrawing = DrawnTiles;

// Counts the node itself and, by recursion, everything below it, so a leaf gives 1. Two counts of
// the same root reveal nodes added or left behind at any depth.
int countNodes(const Node* node)
{
    int count = 1;
    for (const Node* child : node->getChildren())
        count += countNodes(child);
    return count;
}

size_t particlesOf(Kind kind, unsigned index)
{
    // A listed node counts if it has a parent, so one taken off its batch is left out even while
    // it is still in the list. A tag without an entry gives 0.
    const auto& byTag = WorldMapView::instance()->m_commonParticles.byTag;
    const auto found = byTag.find(WorldMapView::getBatchTag(kind, index));
    return found == byTag.end()
               ? 0
               : std::ranges::count_if(found->second, [](Node* node) { return node->getParent(); });
}
} // namespace

TEST_F(TileDrawing, AnAllyWhoMovesInIsAStrangerUntilTheNextArea)
{
    me().setAllianceId("a1");
    server.holds("world.get");
    // The number of requests so far is the baseline: neither the castle's new level nor the
    // newcomer may add one, so both later checks compare with it.
    const size_t asked = server.sent("world.get").size();
    Server::changesPlayer(R"({"building": [{"itemId": 400000, "level": 17}]})");
    server.pushes("push.build_finish_upgrade",
                  R"({"building": {"itemId": 400000, "pos": 0, "uuid": "castle", "level": 17}})");
    pass(1s);
    EXPECT_EQ(server.sent("world.get").size(), asked) << "for the castle's level";

    // The push carries name, level and tile but no alliance, so the label is the bare name. The
    // area record that follows adds "ai", equal to the player's own "a1", and "asn", which turn
    // Maud into an ally and put (OAK) before her name.
    server.pushes("push.world.mv", json(R"({"l": 7, "o": "Maud", "t": 1, "i": ?})", at(emptyLand)));
    pass(5s);
    EXPECT_EQ(textsOn(emptyLand).back(), "Maud");
    EXPECT_EQ(server.sent("world.get").size(), asked);
    showArea(thing(emptyLand, R"("t": 1, "l": 7, "o": "Maud", "ai": "a1", "asn": "OAK")"));
    EXPECT_EQ(world->playerTileInfo.at("Maud").relation, WorldRelation::ally);
    EXPECT_EQ(textsOn(emptyLand).back(), "(OAK)Maud");
}

TEST_F(TileDrawing, ACityThatTheMapHasNotBeenToldOfLeavesUnseen)
{
    server.pushes("push.world.mv", json(R"({"o": "Maud", "t": 0, "i": ?})", at(emptyLand)));
    pass(100ms);
    // Nodes on the object layer carry the tile's index as their tag. The node has to be there 100
    // ms after the push, but without children, because no record ever told the level of this city.
    const Node* leaving = map()->m_objectLayer->getChildByTag(static_cast<int>(at(emptyLand)));
    ASSERT_TRUE(leaving);
    EXPECT_TRUE(leaving->getChildren().empty()) << "a white square stands for a castle of level 0";
}

// Checks a freshly loaded area against the pictures and texts expected on each place, then that a
// reload leaves the node count as it was, and last that a name's visibility follows the camera.
TEST_F(TileDrawing, TheKingdomTellsWhoseCityWhichLevelAndWhatElseStandsThere)
{
    pass(1s);
    picture("home");
    EXPECT_EQ(textsOn(ownCity).back(), "(OAK)My city");
    EXPECT_TRUE(shows(ownCity, "name_bg_title.png"));
    EXPECT_EQ(textsOn(enemyCity), (Texts{"4", "(WLF)Grumble"}));
    EXPECT_TRUE(shows(enemyCity, "1301.png") && shows(enemyCity, "Wolf.png"));
    EXPECT_FALSE(shows(enemyCity, "name_bg_title.png"));
    // A city's nodes belong to one tile, so a neighbouring tile that it covers reports none. The
    // same holds for the boss below, while the monster camp has a picture of its own on each of
    // its four tiles.
    EXPECT_TRUE(nodesOn<Node>(enemyCity - Point(1, 1)).empty());
    EXPECT_TRUE(shows(allyCity, "1303.png"));
    EXPECT_TRUE(shows(farm, "0020.png") && shows(sawmill, "0017.png") && shows(ironMine, "0019.png"));
    EXPECT_EQ(textsOn(farm), Texts{"2"});
    EXPECT_EQ(textsOn(monster).front(), "1");
    EXPECT_TRUE(shows(monsterCamp, "0013.png") && shows(monsterCamp - Point(1, 0), "0014.png") &&
                shows(monsterCamp - Point(1, 1), "0015.png") && shows(monsterCamp - Point(0, 1), "0016.png"));
    EXPECT_EQ(nodesOn<QJFieldMonsterNode>(boss).size(), 1u);
    EXPECT_TRUE(nodesOn<Node>(boss - Point(0, 1)).empty());

    // Drawing all of it again adds nothing.
    const int nodes = countNodes(map()->m_map);
    WorldController::reloadVisibleArea();
    awaitArea();
    EXPECT_EQ(countNodes(map()->m_map), nodes);

    // Names are drawn only near the screen.
    const CCSafeObject<Node> name = nodesOn<CCLabelQJTTF>(boss).front();
    EXPECT_FALSE(name->isVisible());
    map()->jumpToTile(boss, false);
    EXPECT_TRUE(name->isVisible());

    for (const auto& [place, title] :
         {std::pair{boss, "boss"}, {monsterCamp, "camp"}, {{600, 600}, "throne"}})
    {
        lookAt(place);
        picture(title);
    }
}

// Follows the label on the own city through leaving an alliance, founding one and changing its
// abbreviation, each time by way of what the player or the server would do.
TEST_F(TileDrawing, TheOwnCityFollowsItsLordThroughTheAlliances)
{
    // Waits for answers to arrive and the area to load before it reads the last text on the city,
    // which is the name. Reading at once could still find the old one.
    const auto nameInView = [this]
    {
        pass(1s);
        awaitArea();
        return textsOn(ownCity).back();
    };
    // The touch comes first, so that the field is the one being edited when inputEnded delivers
    // the text. The second that follows leaves time for a check of the input before a button is
    // pressed.
    const auto type = [this](Node* field, const std::string& text)
    {
        touch(findIn<EditBox>(field));
        EditBox::inputEnded(text, true);
        pass(1s);
    };
    // The server is told to drop the player first and the push then tells the client. In this
    // order an area loaded afterwards agrees with the push.
    askServer("al.leave.v2", "{}");
    server.pushes("push.al.leave", "{}");
    EXPECT_EQ(nameInView(), "My city");
    closeAll();

    auto* form = open<CreateAllianceView>(11);
    // A name is all that is typed here. The expected tag RIV is the first three letters of
    // Riverfolk in capitals.
    type(node(form, "m_nameNode"), "Riverfolk");
    tap(form, "m_btnCreate");
    EXPECT_EQ(nameInView(), "(RIV)My city");
    closeAll();

    const auto rows =
        findAll<AllianceChangeFunCell>(openPanel<UpdateAllianceInfoView>(AllianceChangeFunCell::tag));
    // The rows are searched by the kind that getKind reports, not by position. The assertion after
    // it guards the dereference of the iterator further down.
    const auto row = std::ranges::find(rows, AllianceChangeFunCell::tag, &AllianceChangeFunCell::getKind);
    ASSERT_NE(row, rows.end());
    type(*row, "OWL");
    press(*row, "modifyAbbrClick");
    EXPECT_EQ(nameInView(), "(OWL)My city");
}

// Draws five tiles from one area record, each with a different mix of states, and checks which
// sign wins where two could apply. Then it repeats single items by hand to see which of them pile
// up.
TEST_F(TileDrawing, ACityShowsWhatBefallsItAndWhoItsOwnerIs)
{
    constexpr Point shielded = {418, 508}, burning = {421, 511}, kings = {424, 514}, slaves = {415, 505};
    me().setAllianceId("a1");
    // One end time in the future serves all shields and fires, so that none of them runs out while
    // the test waits.
    const long long later = secondsIn(100);
    showArea(
        thing(shielded,
              json(R"("t": 1, "o": "Bo", "l": 20, "ai": "a1", "userType": 11, "pt": ?, "pt_resource": ?)",
                   later, later)) +
        "," +
        thing(burning, json(R"("t": 1, "o": "Cy", "l": 9, "officer": "216008", "aic": "Knight", "ft": ?,
                "pt_resource": ?)",
                            later, later)) +
        "," + thing(kings, R"("t": 1, "o": "Di", "l": 30, "officer": "216000", "aic": "Alliance_Flag")") +
        "," + thing(slaves, R"("t": 1, "o": "Ed", "l": 26, "officer": "216009", "cross": 1)") + "," +
        thing({422, 507}, R"("t": 77, "o": "Fay")"));
    pass(1s);
    picture("cities");

    // This city has both kinds of protection running, "pt" and "pt_resource". The full shield is
    // shown and the one for resources is not; the burning city, which has the second alone, does
    // show it.
    EXPECT_TRUE(shows(shielded, "protect.png"));
    EXPECT_FALSE(shows(shielded, "protect_resource.png"));
    CCLabelQJTTF* name = nodesOn<CCLabelQJTTF>(shielded).front();
    EXPECT_EQ(name->getColor(), Color3B(0, 253, 255));
    ASSERT_TRUE(shows(shielded, "renzheng.png"));
    // The badge follows the width of the name: it stands 2 units right of the label's right edge,
    // with a tolerance of 1.
    EXPECT_NEAR(shows(shielded, "renzheng.png")->getPositionX(), name->boundingBox().maxX() + 2, 1);

    EXPECT_TRUE(shows(burning, "protect_resource.png") && shows(burning, "title_officer.png"));
    EXPECT_EQ(particlesOf(Kind::CityFire, at(burning)), 4u);
    // The total of 18 is made of 4 fires and 3 + 11 particles of title and flag. A change to any
    // of these effects alters the sum.
    EXPECT_EQ(nodesOn<ParticleSystem>(burning).size(), 4u + 3 + 11); // with those of title and flag
    EXPECT_TRUE(shows(kings, "1306.png"));
    // The king's record names a flag too, yet no node may carry the flag's tag on his tile.
    EXPECT_FALSE(
        map()->m_allianceFlagBatch->getChildByTag(WorldMapView::getBatchTag(Kind::AllianceFlag, at(kings))));
    EXPECT_TRUE(shows(slaves, "title_slave.png") && shows(slaves, "cs_protect.png"));
    // Type 77 is a number that the map has no drawing for, so the tile has to stay empty although
    // its record names an owner.
    EXPECT_TRUE(nodesOn<Node>({422, 507}).empty());

    // Sprites are drawn once; particles as often as asked, and go together.
    const size_t sprites = nodesOn<Sprite>(burning).size();
    // The plate is there already, so asking again must leave the sprites alone. The fire is asked
    // for again too and doubles from 4 to 8, which brings all particles from 18 to 22; one
    // delBatchItem then takes all 8 fires and leaves 14.
    map()->addBatchItem(Kind::NamePlate, at(burning));
    map()->addBatchItem(Kind::CityFire, at(burning));
    EXPECT_EQ(nodesOn<Sprite>(burning).size(), sprites);
    EXPECT_EQ(particlesOf(Kind::CityFire, at(burning)), 8u);
    const size_t particles = nodesOn<ParticleSystem>(burning).size();
    map()->delBatchItem(Kind::CityFire, at(burning));
    EXPECT_EQ(nodesOn<ParticleSystem>(burning).size(), particles - 8);
    EXPECT_LE(map()->m_commonParticles.batches.size(), 2u); // one for light, one for smoke

    // In a fight between kingdoms the name tells where its owner is from.
    GlobalData::shared()->crossKingdomFight = true;
    // The player comes from server 1 and the city's owner from 7. The difference adds "#7" to the
    // name and turns it red.
    me().crossFightSrcServerId = 1;
    tile(kings).srcServer = 7;
    map()->createCity(tile(kings));
    EXPECT_EQ(textsOn(kings).back(), "Di#7");
    EXPECT_EQ(nodesOn<CCLabelQJTTF>(kings).front()->getColor(), Color3B(255, 0, 0));
    // The flag sits in the shared GlobalData and would otherwise outlast this test. The checks
    // above are expectations, which do not end the test, so this line is reached even if one of
    // them fails.
    GlobalData::shared()->crossKingdomFight = false;
}

TEST_F(TileDrawing, TheOwnCastleIsPlainUntilItsSkinHasArrived)
{
    // Registers skin 7 with the pack name skin_3_world, then gives it to the owner with a time 60
    // seconds ahead. As no pack has been announced yet, the castle must fall back to the plain
    // picture.
    ToolController::getInstance()->m_customSkins[7] = {"", "", "md5", "skin_3_world", "", "0,0"};
    PlayerTileInfo& owner = world->playerTileInfo.at(me().name);
    owner.sid = 7;
    owner.setTime = worldTime() + 60;
    map()->createCity(tile(ownCity));
    EXPECT_TRUE(shows(ownCity, "1302.png"));

    server.holds("world.get");
    const size_t before = server.sent("world.get").size();
    // The second value is the running total of requests, not the number per pack. A foreign pack
    // adds 0, the skin's own pack adds 1, and its second announcement leaves the total at 1.
    for (const auto& [pack, reloads] : {std::pair{"other", 0u}, {"skin_3_world", 1}, {"skin_3_world", 1}})
    {
        post(DynamicResourceController::downloadFinish, pack);
        frame();
        EXPECT_EQ(server.sent("world.get").size(), before + reloads) << pack;
    }
    // The batch name needs its ending: skin_3 alone finds nothing, while the endings _world and
    // _winter are expected to lead to the same result.
    EXPECT_FALSE(map()->getCityBatchNode("skin_3"));
    EXPECT_EQ(map()->getCityBatchNode("skin_3_world"), map()->getCityBatchNode("skin_3_winter"));
}

// Rewrites one farm tile for each case and draws it again, so type and amount alone decide the
// plate.
TEST_F(TileDrawing, AFieldsPlateTellsHowRichItIs)
{
    // The steps are 10 apart, which puts the amounts below on or between them. Type 3 appears
    // twice: with 11 it gets the plate 02 and with 20, exactly on a step, the plate 01.
    world->resTileSettings = {{"k1", 10}, {"k2", 20}, {"k3", 30}, {"k4", 40}, {"k5", 50}, {"k6", 60}};
    const struct
    {
        int resource;
        int amount;
        const char* plate;
    } cases[] = {{0, 10, "building_level_overlay.png"}, {3, 11, "resbd_level_02.png"},
                 {3, 20, "resbd_level_01.png"},         {2, 35, "resbd_level_02.png"},
                 {1, 45, "building_level_overlay.png"}, {4, 0, "resbd_level_01.png"}};
    for (const auto& field : cases)
    {
        tile(farm).resourceType = static_cast<WorldResourceType>(field.resource);
        tile(farm).resourceAmount = field.amount;
        map()->createCity(tile(farm));
        EXPECT_TRUE(shows(farm, field.plate)) << field.resource << ": " << field.amount;
    }
}

// Draws every kind number from 0 to 59 on a single tile and then releases it. A kind that
// releaseCity forgets shows as a surplus in the node count.
TEST_F(TileDrawing, EveryKindOfItemCanBeDrawnAndGoesWithItsTile)
{
    showArea(thing(enemyCity, R"("t": 1, "o": "Bo", "l": 3, "officer": "216001", "aic": "Sun")"));
    // One tile carries officer, flag, trebuchet and monster data together, because items of very
    // different kinds are drawn on it from the same record.
    tile(enemyCity).trebuchetInfo.direction = 2;
    tile(enemyCity).fieldMonsterInfo.monsterId = "700201";
    map()->releaseCity(tile(enemyCity));
    const auto drawn = [] // emptied batches stay
    {
        // Particle batches are nodes of the map too and remain after their last particle has gone,
        // so they are subtracted. std::ssize gives signed sizes, which keeps the subtraction from
        // wrapping round.
        return countNodes(map()->m_map) - std::ssize(map()->m_commonParticles.batches) -
               std::ssize(map()->m_flagParticles.batches);
    };
    const auto bare = drawn();
    for (int kind = 0; kind < 60; ++kind)
        map()->addBatchItem(static_cast<Kind>(kind), at(enemyCity), BoxedText::create("30_120"));
    const Node* fill = map()->m_buildingBatch->getChildByTag(
        WorldMapView::getBatchTag(Kind::ProgressBarFill, at(enemyCity)));
    ASSERT_TRUE(fill);
    EXPECT_FLOAT_EQ(fill->getScaleX(), 0.75f);
    EXPECT_EQ(particlesOf(Kind::DirectionalCollapse, at(enemyCity)), 7u);
    EXPECT_EQ(particlesOf(Kind::CollectionOut, at(enemyCity)), 9u);
    frame();
    map()->releaseCity(tile(enemyCity));
    EXPECT_EQ(drawn(), bare);
}

// Compares where the lights stand relative to their tiles. Lights of a neighbour lie one further
// step of 384 across and 192 up or down from the own ones, which is why the sums are written out.
TEST_F(TileDrawing, LightsStandOnTheKingdomsEdgeAndOnItsNeighbours)
{
    lookAt({1, 1});
    pass(300ms);
    picture("corner");
    const struct
    {
        Point tile;
        Kind kind;
        Point offset;
    } cases[] = {{{0, 0}, Kind::EdgeLight, {-128, 0}},
                 {{0, 0}, Kind::CornerEdgeLight, {128, 0}},
                 {{0, 0}, Kind::NeighbourEdgeLight, {-128 - 384, 192}},
                 {{0, 0}, Kind::NeighbourCornerEdgeLight, {128 + 384, 192}},
                 {{3, 0}, Kind::EdgeLight, {128, 0}},
                 {{1200, 5}, Kind::NeighbourEdgeLight, {384, -64 - 192}},
                 {{5, 1200}, Kind::NeighbourEdgeLight, {-384, -64 - 192}}};
    for (const auto& light : cases)
    {
        // With the view at the corner, the map has to draw the lights of the near tiles itself.
        // The tiles at 1200 are far outside it, so their lights are added by hand.
        if (light.tile.length() > 100)
            map()->addBatchItem(light.kind, at(light.tile));
        const Node* node =
            map()->m_buildingBatch->getChildByTag(WorldMapView::getBatchTag(light.kind, at(light.tile)));
        ASSERT_TRUE(node);
        EXPECT_EQ(offsetOf(node, light.tile), light.offset) << static_cast<int>(light.kind);
    }
}

TEST_F(TileDrawing, TroopsThatStayShowAsACampOrADigWithItsTime)
{
    constexpr Point resting = {420, 510}, digging = {421, 511}, awaited = {419, 509};
    const std::string camp = R"("t": 2, "o": "Bo")";
    showArea(thing(resting, camp) + "," + thing(digging, camp) + "," + thing(awaited, camp));
    const double now = world->getTime();
    for (const auto& [uuid, place] : {std::pair{"a", digging}, {"b", resting}, {"c", awaited}})
    {
        MarchInfo& march = world->marchInfo[uuid];
        march.endPointIndex = static_cast<int>(at(place));
        march.targetType = WorldCityType::camp;
        // World time is in milliseconds. The resting troop has arrived, while the other two still
        // have 9 seconds to go; that is why the awaited tile gets no camp.
        march.endTime = place == resting ? now : now + 9000;
    }
    MarchInfo& digger = world->marchInfo["a"];
    // 90500 ms are left of the dig, and the label shows whole seconds: 00:01:30. Although this
    // march has not reached its end time, the dig is drawn.
    digger.treasureMapFinishTime = now + 90500;
    digger.treasureMapTime = 120;
    digger.treasureColor = 3;
    for (const Point& place : {resting, digging, awaited})
        map()->createCity(tile(place));
    // createCity has read the marches by now. What follows looks at the nodes already drawn, so
    // the records can go.
    world->marchInfo.clear();

    const auto campOn = [](const Point& place) { return map()->m_campBatch->getChildByTag(at(place)); };
    EXPECT_TRUE(isPicture(campOn(resting), "0022.png"));
    EXPECT_FALSE(campOn(awaited));
    EXPECT_TRUE(isPicture(campOn(digging), "927.png"));
    EXPECT_EQ(offsetOf(campOn(digging), digging), Point(-93, -54)) << "the dig's men hide it";
    EXPECT_EQ(textsOn(digging), (Texts{"00:01:30", "5"}));
    EXPECT_EQ(nodesOn<AAreaBuildCCB>(digging).size(), 1u);
    pass(1s);
    picture("camps");

    // Fog that lifts asks for what lies beneath, also when its record has gone.
    tile(emptyLand).denseFog.setEndTime(now + 60000);
    // Reached through the fog's own node: after remove, the tile's record is erased as well, so
    // the request for the area cannot depend on finding the tile in cityInfo.
    auto* fog = static_cast<CampSprite*>(map()->addCampNode(at(emptyLand)));
    ASSERT_TRUE(fog);
    fog->remove();
    world->cityInfo.erase(at(emptyLand));
    server.holds("world.get");
    pass(1100ms);
    EXPECT_FALSE(campOn(emptyLand));
    EXPECT_EQ(server.sent("world.get").back()["x"], "422");
}

// Follows zones through a change of holder and a capture. onRefreshHoldZone has to update the
// neighbours' borders as well and must not leave a second label or plate behind.
TEST_F(TileDrawing, AZonesBorderEndsWhereItsHolderDoesAndOnlyTheTakerSeesTheTime)
{
    constexpr Point left = {420, 510}, right = {421, 510}, taken = {420, 512};
    // Has to be set before the area is shown: the zones are sorted into the own or the other batch
    // by comparing their holder with this abbreviation.
    me().allianceInfo.abbr = "OAK";
    showArea(thing(left, R"("t": 0, "o1": "OAK")") + "," + thing(right, R"("t": 0, "o1": "OAK")") + "," +
             thing(taken, json(R"("t": 0, "ho": "bo", "et2": ?)", std::to_string(secondsIn(60) * 1000))));
    // Each drawn side is a child of the border node. Without such a node the answer is 0, so a
    // zone missing from a batch reads like one without sides.
    const auto sides = [](const Node* batch, const Point& place)
    {
        const Node* border = batch->getChildByTag(at(place));
        return border ? border->getChildrenCount() : 0;
    };
    // Left and right touch and have the same holder, so the side between them is left out: 4 - 1 =
    // 3. Once right belongs to WLF, refreshing right alone must give left its fourth side back.
    EXPECT_EQ(sides(map()->m_ownHeldBatch, left), 3);
    tile(right).holdZoneInfo.holdAllianceName = "WLF";
    map()->onRefreshHoldZone(at(right));
    EXPECT_EQ(sides(map()->m_ownHeldBatch, left), 4);
    EXPECT_EQ(sides(map()->m_ownHeldBatch, right), 0);
    EXPECT_EQ(sides(map()->m_otherHeldBatch, right), 4);

    EXPECT_TRUE(map()->m_holdingBatch->getChildByTag(at(taken)));
    // The capture is drawn for everyone, but its time belongs to the taker. "bo" is not the
    // player, so no label is there until holdingUid becomes the player's own.
    EXPECT_FALSE(map()->m_labelBatch->getChildByTag(at(taken)));
    const int labels = map()->m_labelBatch->getChildrenCount();
    const int plates = map()->m_buildingBatch->getChildrenCount();
    tile(taken).holdZoneInfo.holdingUid = me().uid;
    map()->onRefreshHoldZone(at(taken));
    // The second call checks that a refresh replaces the time and its plate: both counts rise by 1
    // in total, not by 1 per call.
    map()->onRefreshHoldZone(at(taken));
    EXPECT_EQ(map()->m_labelBatch->getChildrenCount(), labels + 1);
    EXPECT_EQ(map()->m_buildingBatch->getChildrenCount(), plates + 1);
    picture("zones");
    tile(taken).holdZoneInfo.resetData();
    map()->onRefreshHoldZone(at(taken));
    EXPECT_EQ(map()->m_holdingBatch->getChildrenCount(), 0);
    EXPECT_EQ(map()->m_labelBatch->getChildrenCount(), labels);
    EXPECT_EQ(map()->m_buildingBatch->getChildrenCount(), plates);
}

// A monster with hit points left strikes and one at 0 dies. It faces the home of its attacker, and
// a horizontal scale of -1 mirrors the figure.
TEST_F(TileDrawing, AMonsterTurnsToWhoAttacksIt)
{
    const struct
    {
        Point attackersHome;
        int hitPoints;
        Kind kind;
        float facing;
    } cases[] = {{{430, 505}, 40, Kind::MonsterAttack, -1}, {{415, 520}, 0, Kind::MonsterDeath, 1}};
    for (const auto& fight : cases)
    {
        MarchInfo& march = world->marchInfo["m"];
        // The march starts at the monster and ends at the attacker's home, so the direction to
        // face is read from its end point.
        march.startPointIndex = static_cast<int>(at(monster));
        march.endPointIndex = static_cast<int>(at(fight.attackersHome));
        march.displayState = MarchDisplay::inBattle;
        tile(monster).fieldMonsterInfo.currentHp = fight.hitPoints;
        tile(monster).fieldMonsterInfo.isHpChanged = true;
        map()->createCity(tile(monster));
        const auto monsters = nodesOn<QJFieldMonsterNode>(monster);
        // There has to be one figure after each redraw: the death must take the place of the
        // attack drawn in the turn before.
        ASSERT_EQ(monsters.size(), 1u);
        EXPECT_EQ(monsters[0]->getTag(),
                  static_cast<int>(WorldMapView::getBatchTag(fight.kind, at(monster))));
        EXPECT_EQ(monsters[0]->getScaleX(), fight.facing);
    }
    world->marchInfo.clear();
}

// Culling by the tile alone would hide the boss too early. Each case moves the camera until the
// figure is near one edge of the screen and proves by the vertex count that it is still drawn.
TEST_F(TileDrawing, AFireBossIsSeenUntilHisFigureHasLeftTheScreen)
{
    // His skeleton hangs far below him, to the left or to the right.
    constexpr Point onEvenTile = {414, 517}, onOddTile = {417, 515};
    const std::string fireBoss =
        json(R"("t": 15, "t1": "700301", "mchp": 8, "mmhp": 10, "rt": ?)", secondsIn(600));
    showArea(thing(onEvenTile, fireBoss) + "," + thing(onOddTile, fireBoss));
    server.holds("world.get"); // which knows only one of them
    // Draws a new frame first, as the renderer's count describes the last one drawn.
    const auto vertices = [this]
    {
        frame();
        return Renderer::shared()->getVertexCount();
    };
    const struct
    {
        Point place;
        Point toMiddle; // of the screen, in tiles
        const char* edge;
    } cases[] = {
        {onEvenTile, {2, -1}, "left"}, {onOddTile, {-2, 1}, "right"}, {onEvenTile, {-6, -5}, "lower"}};
    for (const auto& [place, toMiddle, edge] : cases)
    {
        // The tile in the middle is the boss's place plus the offset: {414, 517} + {2, -1} = {416,
        // 516}.
        map()->jumpToTile(place + toMiddle, false);
        picture(std::string("boss-") + edge);
        const auto figures = nodesOn<QJFieldMonsterNode>(place);
        ASSERT_EQ(figures.size(), 1u);
        Director::shared()->pause(); // so that nothing else changes
        const unsigned all = vertices();
        figures[0]->setVisible(false);
        // Hiding the figure must lower the count. If it had been culled already, both frames would
        // have the same number of vertices.
        EXPECT_LT(vertices(), all) << edge;
        // Shown again because the first boss returns in the third case.
        figures[0]->setVisible(true);
        Director::shared()->resume();
    }
}

TEST_F(TileDrawing, NumberedFramesPauseHoldAndLoopByTheirKind)
{
    const struct
    {
        MarchAniType type;
        const char* monster;
        size_t frames;
        float seconds;
        unsigned loops;
    } cases[] = {{MarchAniType::trebuchetIdle, "", 18, 4, INT_MAX},
                 {MarchAniType::trebuchetAttack, "", 8, 4, 1},
                 {MarchAniType::monsterDeath, "Griffin", 20, 4, 1},
                 {MarchAniType::monsterAttack, "Yeren", 8, 4, 6},
                 {MarchAniType::monsterIdle, "Lion", 9, 0.8f, INT_MAX}};
    // Provides ten pictures for each series, numbered 0 to 9, from Griffin_sw_0_0.png on, so the
    // animations find their frames by name.
    for (const std::string series : {"Griffin_sw_0_", "Yeren_gj_1_", "Lion_dj_0_"})
        for (int number = 0; number < 10; ++number)
            madeUp({series + std::to_string(number) + ".png"});
    for (const auto& series : cases)
    {
        const Animation* animation =
            static_cast<Animate*>(WorldMapView::createMarchAni(series.type, 1, 4, series.monster))
                ->getAnimation();
        EXPECT_EQ(animation->getFrames().size(), series.frames);
        // The delay is per frame, so the length is delay times frames: 8 frames in 4 seconds stand
        // for 0.5 each. A loop count of INT_MAX keeps an idle animation going.
        EXPECT_FLOAT_EQ(animation->getDelayPerUnit() * static_cast<float>(series.frames), series.seconds);
        EXPECT_EQ(animation->getLoops(), series.loops);
    }
    // A type without an animation gives null instead of an empty action.
    EXPECT_FALSE(WorldMapView::createMarchAni(static_cast<MarchAniType>(15), 0, 1));
}
