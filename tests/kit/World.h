#pragma once

#include "kit/Game.h"
#include "kit/ServerData.h"

#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

/** A game in kingdom 1, where Ada of the alliance OAK has her city at (100, 100). The world clock reads
 * `epoch`. */
class World : public Game
{
protected:
    static constexpr double epoch = 1800000000000;

    void SetUp() override
    {
        Game::SetUp();
        PlayerInfo& player = GlobalData::shared()->playerInfo;
        player.uid = "ada";
        player.name = "Ada";
        player.serverId = player.currentServerId = 1;
        player.setAllianceId("oak");
        player.allianceInfo.abbr = "OAK";
        world->initServerMapPos();
        world->enterMap(MapType::normal);
        world->selfCityPoint = {100, 100};
        world->resetTime(epoch);
    }
    void TearDown() override
    {
        m_view = nullptr;
        Game::TearDown();
    }

    static int at(int x, int y) { return 1 + x + y * WorldController::kingdomSide; }
    /** So many seconds after `epoch`, in milliseconds and in seconds. */
    static long long msIn(int seconds) { return secondsIn(seconds) * 1000; }
    static long long secondsIn(int seconds) { return static_cast<long long>(epoch / 1000) + seconds; }

    /** As one of an area's "points" with these members. */
    WorldCityInfo& tile(int index, const std::string& members, bool isChild = false)
    {
        const JsonRoot data = JsonItem::parse(json(R"({"i": ?, ...})", index, members));
        EXPECT_TRUE(data) << members;
        world->cityInfo[index].setInfo(data, isChild, 1);
        return world->cityInfo[index];
    }
    /** As one of a list of marches with these members. */
    MarchInfo& march(const std::string& uuid, const std::string& members)
    {
        world->initMarchInfo(serverData(json(R"({"m": [{"uuid": ?, ...}]})", uuid, members))->getArray("m"),
                             -1);
        return world->marchInfo.at(uuid);
    }
    /** A map that knows where tiles lie, off the stage and without anything on it. */
    DynamicTiledMap* bareMap()
    {
        m_view = new WorldMapView;
        m_view->release();
        m_view->m_map = new DynamicTiledMap;
        m_view->addChild(m_view->m_map);
        m_view->m_map->release();
        return m_view->m_map;
    }
    /** The whole view, off the stage, for what draws on it. It begins by forgetting all tiles. */
    WorldMapView* realMap()
    {
        m_view = WorldMapView::create(world->selfCityPoint, MapType::normal);
        return m_view;
    }

    WorldController* const world = WorldController::getInstance();

private:
    CCSafeObject<WorldMapView> m_view;
};
