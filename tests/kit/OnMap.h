#pragma once

#include "kit/Player.h"

#include "controller/WorldController.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

/**
 * The local server's player on the world map, with the HUD and the area round his city drawn. He has not been
 * in the city, which saves its time. What stands near him is in `shell/server/data/world.json`.
 */
class OnMap : public Player
{
protected:
    // Main tiles. The first six are on the screen at the start.
    static constexpr Point ownCity = {420, 510};
    static constexpr Point enemyCity = {418, 507};
    static constexpr Point farm = {423, 511};
    static constexpr Point sawmill = {421, 513};
    static constexpr Point monster = {423, 513};
    static constexpr Point emptyLand = {422, 512};
    static constexpr Point allyCity = {415, 511};
    static constexpr Point ironMine = {416, 514};
    static constexpr Point monsterCamp = {426, 508};
    static constexpr Point boss = {414, 517};
    static constexpr Point ownFortress = {432, 520};
    static constexpr Point enemyFortress = {406, 500};

    void SetUp() override;
    bool beginsWithLogIn() const override { return false; }

    static WorldMapView* map() { return WorldMapView::instance(); }
    static unsigned at(const Point& tile) { return WorldController::getIndexByPoint(tile); }
    /** Fails the test and gives an empty record when the tile is not loaded. */
    static WorldCityInfo& tile(const Point& place);
    /** The middle of a tile on the screen. */
    static Point onScreen(const Point& tile);

    /** Until every area that was asked for is drawn. */
    void awaitArea();
    /** Jumps there. */
    void lookAt(const Point& tile);
    /** Jumps there first unless it is well within the screen; then gives the game a second. */
    void tapTile(const Point& tile);
    /** Reloads the area in view, and answers in the server's place: things as in "points", without brackets.
     */
    void showArea(const std::string& things, const std::string& marches = "");
    /** The start of one of those: thing({3, 4}, R"("t": 9, ...)"). */
    static std::string thing(const Point& tile, const std::string& members);
    /** Answers one "world.get" that the server holds; `more` are further members, each after a comma. */
    void answer(const Received& request, const std::string& things, const std::string& more = "");

    WorldController* const world = WorldController::getInstance();
};
