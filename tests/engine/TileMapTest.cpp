#include "engine/tilemap/TileMap.h"
#include "engine/files/CCFileUtils.h"
#include "engine/tilemap/TileLayer.h"

#include <gtest/gtest.h>

TEST(TileMap, AFileThatHasChangedIsReadAnew)
{
    const AutoreleasePool pool;
    const std::string file = CCFileUtils::shared()->getWritablePath() + "ground.tmx";
    const auto create = [&](const std::string& cell)
    {
        CCFileUtils::writeFile(
            file, R"(<map orientation="isometric" width="1" height="1" tilewidth="2" tileheight="1">
            <tileset firstgid="1" tilewidth="2" tileheight="1"><image source="none.png"/></tileset>
            <layer name="ground"><data encoding="csv">)" +
                      cell + "</data></layer></map>");
        return TileMap::create(file);
    };
    const auto tileOf = [](const TileMap* map) { return map->layerNamed("ground")->tileGIDAt({0, 0}); };
    const TileMap* first = create("1");
    const TileMap* same = create("1");
    const TileMap* changed = create("2");
    ASSERT_TRUE(first && same && changed);
    EXPECT_EQ(tileOf(first), 1);
    EXPECT_EQ(tileOf(same), 1);
    EXPECT_EQ(tileOf(changed), 2);
}
