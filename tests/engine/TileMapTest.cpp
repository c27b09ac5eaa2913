/*
 * Loads tiny maps from a file to see which layers are accepted and whether a changed file is
 * noticed. create() writes the map round the given layer and loads it, and cells() makes the data
 * element for it.
 */
#include "engine/tilemap/TileMap.h"
#include "engine/files/CCFileUtils.h"
#include "engine/tilemap/TileLayer.h"

#include <gtest/gtest.h>

static std::string cells(const std::string& list)
{
    return "<data encoding=\"csv\">" + list + "</data>";
}

/** A map of a single cell. */
static TileMap* create(const std::string& layer)
{
    const std::string file = CCFileUtils::shared()->getWritablePath() + "ground.tmx";
    CCFileUtils::writeFile(file,
                           R"(<map orientation="isometric" width="1" height="1" tilewidth="2" tileheight="1">
            <tileset firstgid="1" tilewidth="2" tileheight="1"><image source="none.png"/></tileset>
            <layer name="ground">)" +
                               layer + "</layer></map>");
    return TileMap::create(file);
}

TEST(TileMap, ALayerThatLacksCellsMakesNoMap)
{
    const AutoreleasePool pool;
    // The map has one cell, so a layer without data, one with an empty list and one with two cells
    // all fail.
    for (const std::string& layer : {std::string(), cells(""), cells("1,1")})
        EXPECT_FALSE(create(layer)) << layer;
}

TEST(TileMap, AFileThatHasChangedIsReadAnew)
{
    const AutoreleasePool pool;
    const auto tileOf = [](const TileMap* map) { return map->layerNamed("ground")->tileGIDAt({0, 0}); };
    const TileMap* first = create(cells("1"));
    const TileMap* same = create(cells("1"));
    // Each call overwrites the same path, so a map kept from the earlier reading would still show
    // tile 1 here.
    const TileMap* changed = create(cells("2"));
    ASSERT_TRUE(first && same && changed);
    EXPECT_EQ(tileOf(first), 1);
    EXPECT_EQ(tileOf(same), 1);
    EXPECT_EQ(tileOf(changed), 2);
}
