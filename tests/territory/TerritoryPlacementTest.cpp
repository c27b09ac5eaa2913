/*
 * Checks how an alliance building is placed on the map: its footprint is dragged to a tile, the
 * confirm button works only on suitable ground, and a touch on it sends the kind's own command.
 * offer() brings the footprint to a tile, and the other helpers find its parts afresh, since each
 * offer makes a new view. The same fixture runs on a phone's screen and on a tablet's.
 */
#include "rings/Rings.h"

#include "kit/OnTablet.h"

#include "scene/world/TerritoryPlacementView.h"
#include "view/popup/world/GoToTile.h"

namespace
{
class TerritoryPlacement : public Rings
{
protected:
    static constexpr Point ownGround = {430, 519}; // of the fortress that stands
    static constexpr Point farFromTurrets = {427, 520};
    static constexpr Point wildLand = {424, 505};

    static TerritoryPlacementView* view()
    {
        // Null while nothing is being placed, so the helpers below need an offer() before them.
        return findIn<TerritoryPlacementView>(
            SceneController::getInstance()->getLevelNode(SceneController::levelPopup));
    }
    // The second button in the view; a change in the order of its buttons has to be followed here.
    static Button* confirmButton() { return findAll<Button>(view()).at(1); }
    static Node* footprint() { return confirmButton()->getParent(); }
    // The middle of the footprint, 64 above its lower edge: the point that offer() drags onto the
    // tile.
    static Point foot()
    {
        return footprint()->convertToWorldSpace({footprint()->getContentSize().width / 2, 64});
    }
    // The area has to be loaded before the view can judge the ground, hence the wait before the
    // drag. A failed ASSERT leaves just this helper, not the test that called it.
    void offer(WorldCityType kind, const Point& tile)
    {
        lookAt(tile);
        goToPlaceBuilding(kind, static_cast<int>(at(tile)));
        awaitArea();
        pass(500ms);
        ASSERT_TRUE(view());
        drag(foot(), onScreen(tile));
    }
};
using TerritoryPlacementOnTablet = OnTablet<TerritoryPlacement>;
} // namespace

// A fortress needs wild land, the other four kinds the alliance's own ground. Each is offered
// first on the wrong one, where a touch on the button does nothing and a touch elsewhere gives up,
// then on the right one.
TEST_F(TerritoryPlacement, EachKindNeedsItsGround)
{
    const struct
    {
        WorldCityType kind;
        const char* command;
        bool inTerritory;
        const char* parameter;
        std::string value;
    } cases[] = {{WorldCityType::fortress, "territory.create", false, "uid", "u7"},
                 {WorldCityType::superMine, "territory.resource.create", true, "resType", "2"},
                 {WorldCityType::tower, "territory.turret.create", true, "uid", "u7"},
                 {WorldCityType::warehouse, "territory.warehouse.create", true, "point", ""},
                 {WorldCityType::banner, "territory.flag.create", true, "flag", "FR"}};
    world->placeTerritoryUid = "u7";
    world->placeTerritoryResType = WorldResourceType::iron;
    world->placeTerritoryFlag = "FR";
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.command);
        // Without an answer no building arises that would change the ground for the next kind.
        server.holds(each.command);
        offer(each.kind, each.inTerritory ? wildLand : ownGround);
        EXPECT_FALSE(confirmButton()->isEnabled());
        touch(confirmButton());
        EXPECT_EQ(popups(), 1);
        touch(Point(320, 950));
        EXPECT_EQ(popups(), 0);

        // A turret needs more than own ground: it also has to keep its distance from those that
        // stand.
        const Point place = each.kind == WorldCityType::tower ? farFromTurrets
                            : each.inTerritory                ? ownGround
                                                              : wildLand;
        offer(each.kind, place);
        picture(std::string("Placement-") + each.command);
        EXPECT_TRUE(confirmButton()->isEnabled());
        touch(confirmButton());
        pass(100ms);
        EXPECT_EQ(popups(), 0);
        ASSERT_EQ(server.sent(each.command).size(), 1u);
        EXPECT_EQ(server.sent(each.command)[0]["point"], std::to_string(at(place)));
        if (!each.value.empty())
            EXPECT_EQ(server.sent(each.command)[0][each.parameter], each.value);
    }
}

// The pictures are the check here. The flag is set before the banner is offered, as the footprint
// shows it.
TEST_F(TerritoryPlacementOnTablet, TheButtonsAndTheBuildingAreLarger)
{
    offer(WorldCityType::fortress, wildLand);
    picture("Placement-tablet");
    world->placeTerritoryFlag = "FR";
    offer(WorldCityType::banner, ownGround);
    picture("Placement-tablet-banner");
}
