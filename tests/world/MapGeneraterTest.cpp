/*
 * Runs the map generators on small templates and checks the tile ids they produce. Each test gets
 * a folder of its own that is removed afterwards, and the random sequence is fixed. Templates must
 * be written before a tool reads them; results are then read from the written file or straight
 * from the tool's base and decoration arrays. Both arrays are indexed from 1, so each check
 * depends on the right row length: 301 for the fight map, 1201 for a kingdom and 1204 once it is
 * widened.
 */
#include "engine/files/CCFileUtils.h"
#include "scene/world/MapFile.h"
#include "scene/world/ServerFightMapGenerater.h"
#include "scene/world/WorldMapGenerater.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <unistd.h>

namespace
{
class MapGeneraters : public testing::Test
{
protected:
    void SetUp() override
    {
        srand48(1);
        // The process id keeps test runs in parallel apart. The closing slash is needed because
        // file names are appended as plain text.
        MapGenerater::folder =
            std::filesystem::temp_directory_path() / ("maps-" + std::to_string(getpid()) + "/");
        std::filesystem::create_directories(MapGenerater::folder);
    }
    void TearDown() override { std::filesystem::remove_all(MapGenerater::folder); }

    // Both layers get the same size, and the tile text goes in as it is, so it may be empty or
    // shorter than the layer.
    static void writeTemplate(const std::string& name, int side, const std::string& first,
                              const std::string& second)
    {
        const std::string size =
            " width='" + std::to_string(side) + "' height='" + std::to_string(side) + "'";
        CCFileUtils::writeFile(MapGenerater::folder + name,
                               "<map orientation='isometric' tilewidth='256' tileheight='128'" + size +
                                   "><layer name='ground'" + size + "><data>" + first +
                                   "</data></layer><layer name='tile'" + size + "><data>" + second +
                                   "</data></layer></map>");
    }
    static std::vector<int> idsOf(const MapFile::Element* data)
    {
        std::vector<int> ids;
        for (const auto* tile = data->first_node(); tile; tile = tile->next_sibling())
            ids.push_back(MapFile::getId(tile));
        return ids;
    }
    // One-based, row by row: at(10, 10) is 1 + 10 + 10 * 1201 = 12021. Pass the side for any map
    // that isn't 1201 wide.
    static int at(int x, int y, int side = 1201) { return 1 + x + y * side; }
};
} // namespace

TEST_F(MapGeneraters, TheFightMapIsWrittenIntoItsTemplate)
{
    ServerFightMapGenerater tool;
    tool.outputFile();
    EXPECT_FALSE(std::filesystem::exists(MapGenerater::folder + "ServerFight.tmx")) << "without a template";

    writeTemplate("orginal.tmx", 301, "", "");
    tool.generateMap();
    const MapFile file(MapGenerater::folder + "ServerFight.tmx");
    ASSERT_EQ(file.getLayers().size(), 2u);
    const std::vector<int> ground = idsOf(file.getLayers()[0]);
    const std::vector<int> above = idsOf(file.getLayers()[1]);
    ASSERT_EQ(ground.size(), 301u * 301);
    ASSERT_EQ(above.size(), ground.size());
    // The two layers use ranges that don't overlap: 1 to 23 for the ground, 24 to 42 above it.
    const auto [plain, land] = std::ranges::minmax(ground);
    const auto [decorated, bare] = std::ranges::minmax(above);
    EXPECT_EQ(std::vector<int>({plain, land, decorated, bare}), std::vector({1, 23, 24, 42}));
    // Land keeps off the border, and the first row and column can't even have its shore.
    for (int i = 0; i < 301; ++i)
        ASSERT_LE(std::max(tool.base[at(i, 0, 301)], tool.base[at(0, i, 301)]), 4) << i;
}

TEST_F(MapGeneraters, LandTakesThePiecesThatMatchItsCornersAndBlobsKeepApart)
{
    WorldMapGenerater tool;
    // One index lays a block of two by two: that tile, its right neighbour and the two in the next
    // row.
    tool.addTileFourLand(3, {at(10, 10)});
    EXPECT_EQ(std::vector({tool.base[at(10, 10)], tool.base[at(11, 10)], tool.base[at(10, 11)],
                           tool.base[at(11, 11)]}),
              std::vector({65, 69, 62, 63}));
    tool.addRelic();
    // 49 tiles are a square of seven by seven round 600, 600. Its corner is 597, 603, and 596 lies
    // just outside.
    EXPECT_EQ(std::ranges::count(tool.base, 81), 49);
    EXPECT_EQ(tool.base[at(597, 603)], 81);
    EXPECT_EQ(tool.base[at(596, 603)], 76);

    std::set<int> land;
    tool.addTileFourCells(12, 12, 5, land, 0); // beside a shore
    // The first column and a place beyond the side of 1201 are refused, like the place by the
    // shore.
    tool.addTileFourCells(0, 50, 5, land, 0);
    tool.addTileFourCells(1300, 50, 5, land, 0);
    EXPECT_TRUE(land.empty());
    tool.addTileFourCells(50, 50, 1, land, 0);
    // Touches the blob at 50, 50, so it must not be added.
    tool.addTileFourCells(51, 51, 5, land, 0);
    EXPECT_EQ(land, std::set({at(50, 50)}));

    tool.addMoutains();
    const auto main = std::ranges::find(tool.decoration, 99);
    // Stops here if there is no mountain, since the next step reads from this position backwards.
    ASSERT_NE(main, tool.decoration.end());
    // A mountain is found by its last tile: -1 is the tile to the left, -1201 the one in the row
    // before and -1202 that one's left neighbour.
    EXPECT_EQ(std::vector({main[-1], main[-1202], main[-1201]}), std::vector({100, 101, 102}));
}

TEST_F(MapGeneraters, AKingdomIsWidenedByTheStripToItsNeighbours)
{
    std::string tiles;
    // One full row of 1201 and one tile more. In rows of 1204 that last tile has to move to 0, 1,
    // and the tile after it, which the template lacks, gets 1.
    for (int i = 0; i < 1202; ++i)
        tiles += "<tile gid='7'/>";
    writeTemplate("WorldMap.tmx", 1201, tiles, "<tile gid='130'/>");
    WorldMapGenerater tool;
    tool.intMapByFile();
    EXPECT_EQ(std::vector({tool.base[at(0, 1, 1204)], tool.base[at(1, 1, 1204)], tool.decoration[1]}),
              std::vector({7, 1, 130}));

    tool.addLinkArea();
    EXPECT_EQ(tool.base[at(5, 1202, 1204)], 84);
    EXPECT_EQ(tool.base[at(1201, 1202, 1204)], 90);
    tool.removeAll1201();
    EXPECT_EQ(tool.decoration[1], 0);
    // The last three rows are the strip itself: its decoration survives the clearing of the
    // kingdom.
    EXPECT_EQ(std::set(tool.decoration.end() - 3 * 1204, tool.decoration.end()),
              std::set({0, 93, 94, 95, 96, 97, 98}));
}
