/*
 * Builds ToolInfo objects from JSON rows and checks how their fields are read, merged with the
 * server's data, and put into text.
 */
#include "controller/LocalController.h"
#include "kit/ServerData.h"
#include "model/ToolInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

namespace
{
class Items : public testing::Test
{
protected:
    AutoreleasePool pool;
};
} // namespace

TEST_F(Items, ARowOfTheTableMakesAnItem)
{
    ToolInfo wood(
        serverData(R"({"id": 200302, "type": 3, "name": "20030201", "para": "10000", "make": "5|6|7|8",
        "price": 40, "is_gift": 1})"));
    EXPECT_EQ(wood.getName(), localText("20030201", {"10,000"}));
    // Of four numbers the first three are kept; the ticket below has just two, and all three of
    // its places stay at -1.
    EXPECT_THAT(wood.make, ElementsAre(5, 6, 7));
    EXPECT_EQ(wood.price, 40);
    EXPECT_FALSE(wood.isGift);
    ToolInfo ticket(serverData(R"({"id": 1, "para": "a;12", "make": "5|6"})"));
    EXPECT_EQ(ticket.getActId(), "12");
    EXPECT_THAT(ticket.make, ElementsAre(-1, -1, -1));
}

TEST_F(Items, TheServerSaysWhatThePlayerOwns)
{
    ToolInfo item(serverData(R"({"id": 5, "para": "1;2;3"})"));
    item.SetInfoFromServer(serverData(R"({"count": 4, "uuid": "u", "para1": "7", "para2": "8"})"), true);
    EXPECT_EQ(item.getCNT(), 4);
    // The server's para1 and para2 replace the values of the row, while the third keeps its own.
    EXPECT_THAT(item.paras, ElementsAre(Pair(1, "7"), Pair(2, "8"), Pair(3, "3")));
    item.setCNT(-3);
    EXPECT_EQ(item.getCNT(), 0);
    EXPECT_EQ(item.toDic()->getText("cnt"), "0");
}

TEST_F(Items, CrystalGearHidesWhatItsQualityDoesNotShow)
{
    // The row is left open at the colour, so each case below completes it. Colour 1 shows the
    // first property alone, and colour 5 adds the other two as question marks.
    const std::string row = R"({"id": 1, "type": 9, "para": "1001011", "color": )";
    const std::string attack = localText("10790104") + " +2%\n";
    const std::string hidden = localText("111655") + "???\n";
    EXPECT_EQ(ToolInfo(serverData(row + "1}")).des, attack);
    EXPECT_EQ(ToolInfo(serverData(row + "5}")).des, attack + hidden + hidden);
}
