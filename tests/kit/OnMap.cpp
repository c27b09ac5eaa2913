/*
 * Takes a player to the world map without a stop in the city, and lets a test look round, tap
 * tiles and play the server there. SetUp() logs in, goes from the loading scene to the world and
 * waits until the map runs and its areas are drawn; the other helpers work on that running map.
 * showArea() and answer() put the test's own points in place of the server's reply.
 */
#include "kit/OnMap.h"

#include "Net/LogInData.h"
#include "controller/SceneController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "kit/Drift.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

void OnMap::SetUp()
{
    Game::SetUp();
    Server::behaves();
    hasPlayedServer = false;
    LogInData::shared()->renew();
    await([this] { return world->isTimeReady; });
    UserDefaults::shared()->setInt(GlobalData::shared()->playerInfo.uid + "isFirstPop", 1); // no introduction
    SceneController* scenes = SceneController::getInstance();
    scenes->currentSceneId = SceneController::sceneLoading;
    scenes->addGUI();
    scenes->gotoScene(SceneController::sceneWorld);
    await([] { return map() && map()->isRunning(); });
    awaitArea();
}

WorldCityInfo& OnMap::tile(const Point& place)
{
    // A failed expectation does not end the test, so there must be a record to refer to even then.
    static WorldCityInfo none;
    WorldCityInfo* found = WorldController::getInstance()->findTile(at(place));
    EXPECT_TRUE(found) << "the tile " << place.x << ", " << place.y << " is not loaded";
    return found ? *found : none;
}

Point OnMap::onScreen(const Point& tile)
{
    return map()->m_map->convertToWorldSpace(map()->m_map->getViewPointByTilePoint(tile));
}

void OnMap::awaitArea()
{
    await([] { return !map()->isLoading(); });
}

void OnMap::lookAt(const Point& tile)
{
    map()->jumpToTile(tile, false);
    awaitArea();
}

void OnMap::tapTile(const Point& tile)
{
    const Size window = Director::shared()->getWinSize();
    // In a window of 640 by 960 this is x from 128 to 512 and y from 172.8 to 748.8. A tile
    // outside, or one under the direction arrow, is brought into view first, or the touch would
    // meet something else.
    const Rect freeOfHud(window.width * 0.2f, window.height * 0.18f, window.width * 0.6f,
                         window.height * 0.6f);
    const Node* arrow = map()->m_directionArrow;
    const bool isUnderArrow = arrow->isVisible() && arrow->boundingBox().containsPoint(onScreen(tile));
    if (!freeOfHud.containsPoint(onScreen(tile)) || isUnderArrow)
        lookAt(tile);
    // The place is worked out anew, since lookAt() may have moved the map.
    touch(onScreen(tile));
    pass(1s);
}

void OnMap::showArea(const std::string& things, const std::string& marches)
{
    // Held before the map asks, so that the server's own answer cannot come first. The frame lets
    // the request go out; then the held one is dropped and the test's answer takes its place.
    server.holds("world.get");
    map()->m_map->updateDynamicMap(DynamicTiledMap::allInView);
    frame();
    const Received request = server.sent("world.get").back();
    server.loses("world.get");
    answer(request, things, json(R"("m": [...])", marches));
    awaitArea();
}

std::string OnMap::thing(const Point& tile, const std::string& members)
{
    return json(R"({"i": ?, ...})", at(tile), members);
}

void OnMap::answer(const Received& request, const std::string& things, const std::string& more)
{
    // Time stamp, place and server id are sent back as they came, so that the answer matches its
    // request.
    server.pushes("world.get",
                  json(R"({"points": ?, "timeStamp": ..., "x": ..., "y": ..., "serverId": ..., ...})",
                       "[" + things + "]", request["timeStamp"], request["x"], request["y"],
                       request["serverId"], more));
}
