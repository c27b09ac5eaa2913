/*
 * Checks how the well counts free prayers and what the replies to its two commands change in the
 * shared game state. A prayer marks the well as busy, and either reply makes it ready again.
 */
#include "Net/command/SacrificeCommands.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

namespace
{
class Prayer : public Game
{
protected:
    static SacrificeInfo& well() { return GlobalData::shared()->sacrificeInfo; }
    static void pray()
    {
        // Marks the well as busy before the command goes out, so that a later true can come only
        // from a reply.
        well().isReady = false;
        (new SacrificeBuyCommand(1, 10, 800))->sendAndRelease();
    }
};
} // namespace

TEST_F(Prayer, TheFirstPaidOneIsToldFromTheLaterOnes)
{
    const struct
    {
        const char* state;
        int left;
        bool isFree;
    } cases[] = {
        {R"({"prayCountFree": 3, "prayCount": 1, "freeFromItem": 2})", 4, true},
        {R"({"prayCount": 5})", 2, true},
        {R"({"prayCount": 3, "freeFromItem": -3})", 0, false},
        {R"({"prayCount": 4})", -1, false},
    };
    // First row: 3 free, 1 used and 2 from an item leave 4. At 0 the next prayer is the first paid
    // one, below 0 a later one.
    for (const auto& [state, left, isFree] : cases)
    {
        well().parse(serverData(state));
        EXPECT_EQ(well().getLeftFreeCount(), left) << state;
        EXPECT_EQ(well().canFreePray(), isFree) << state;
    }
}

TEST_F(Prayer, ItsReplyBringsTotalsAndNewsFreeTheWell)
{
    Listener prayers({SacrificeBuyCommand::key});
    const ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    pray();
    // Names in small letters are this prayer's yields, while STONE is the new stock; silver must
    // therefore stay 0.
    reply("user.pray", R"({"silver": 800, "goldsilver": 12, "steel": 100, "STONE": 2600, "goldRemain": 5})");
    EXPECT_EQ(well().stoneYield, 800);
    EXPECT_EQ(well().stoneGold, 12);
    EXPECT_EQ(owned.stone, 2600);
    EXPECT_EQ(owned.silver, 0);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 5);
    EXPECT_TRUE(well().isReady);

    pray();
    (new SacrificeGetCommand)->sendAndRelease();
    reply("user.pray.info", "{}");
    EXPECT_TRUE(well().isReady);
    // The info reply frees the well without announcing a second prayer.
    EXPECT_EQ(prayers.heard.size(), 1u);
}
