/*
 * Checks how lists of rewards from the server become new totals in GlobalData, counts of items, a
 * returned list of gains, and labels that fly over the popup level. The fixture turns bare entries
 * into server data, joins the returned gains into one string, and reads the labels with their
 * places. The tests call the controller's singleton directly, then let time pass: the resources
 * rise and vanish first, while the items move into rows and vanish later.
 */
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/OnTablet.h"
#include "kit/ServerData.h"
#include "kit/Told.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class EventRewards : public Game
{
protected:
    static GCMRewardController* rewards() { return GCMRewardController::getInstance(); }
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    static ValueArray* list(const std::string& entries)
    {
        return serverData(json(R"({"list": [...]})", entries))->getArray("list");
    }
    // Keeps the order of the returned list, so the expected strings check the order of the gains
    // as well as their amounts.
    static std::string joined(const ValueArray* pairs)
    {
        std::string text;
        for (int i = 0; i < pairs->count(); ++i)
            text += (i ? " " : "") + pairs->getText(i);
        return text;
    }
    static Node* stage()
    {
        return SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    }
    /** What each flying reward says, and where it is from the middle of the screen. */
    static std::vector<std::string> flying()
    {
        // The places are offsets from the middle, so the expected numbers don't depend on the size
        // of the window. A label's own position would not do, as it is its parent that is placed
        // on the stage.
        const Size window = Director::shared()->getWinSize();
        std::vector<std::string> all;
        for (CCLabelQJ* label : findAll<CCLabelQJ>(stage()))
        {
            const Point place = label->getParent()->getPosition();
            all.push_back(CCCommonUtils::format("%s at %ld,%ld", label->getString(),
                                                std::lround(place.x - window.width / 2),
                                                std::lround(place.y - window.height / 2)));
        }
        return all;
    }
};
using EventRewardsOnTablet = OnTablet<EventRewards>;
} // namespace

// An entry changes a total only when it brings "total": silver becomes 105, while food stays 70
// although "food 9" is shown. Types 10 and 19 and the entry that is plain text leave no gain
// behind. For an item the label shows the rise in its count, 10 - 8 = 2, unless "rewardAdd" gives
// the number itself, as the 3 for item 200202, whose count becomes 10.
TEST_F(EventRewards, AListSetsTotalsAndCountsAndShowsWhatWasGained)
{
    GlobalData* global = GlobalData::shared();
    global->resourceInfo.food = 70;
    item(200201).setCNT(8);
    const Listener updates({ResourceInfo::resourcesUpdate});
    EXPECT_EQ(rewards()->retReward2(list(""), true)->count(), 0);
    EXPECT_THAT(updates.heard, IsEmpty());

    const ValueArray* shown = rewards()->retReward2(list(R"(
        {"type": 4, "value": 5, "total": 105}, {"type": 3, "value": 9}, "noise",
        {"type": 10, "value": 1, "total": 77}, {"type": 19, "value": 1, "total": 77},
        {"type": 18, "value": 2, "total": 12},
        {"type": 7, "value": {"itemId": 200201, "count": 10, "uuid": "u"}},
        {"type": 7, "value": {"itemId": 200202, "count": 10, "rewardAdd": 3}})"),
                                                    true);
    EXPECT_EQ(joined(shown), "money 5 food 9 winPoint 2");
    EXPECT_EQ(global->resourceInfo.silver, 105);
    EXPECT_EQ(global->resourceInfo.food, 70) << "no total, no change";
    EXPECT_EQ(global->playerInfo.winPoint, 12);
    EXPECT_EQ(global->playerInfo.allianceInfo.accPoint, 0);
    EXPECT_EQ(global->playerInfo.crystal, 0);
    EXPECT_EQ(item(200201).getCNT(), 10);
    EXPECT_EQ(item(200201).uuid, "u");
    EXPECT_EQ(item(200202).getCNT(), 10);
    // One notice serves the whole list, however many totals it sets.
    EXPECT_EQ(updates.heard.size(), 1u);
    EXPECT_THAT(flying(),
                ElementsAre("+ 2 at 0,0", "+ 3 at 0,0", " + 5 at 0,-30", " + 9 at 0,-90", " + 2 at 0,-150"));

    pass(600ms);
    picture("EventRewards");
    pass(600ms);
    // After 1.2 seconds the resources have gone, and the two items stand in a row centred on the
    // middle, 90 apart.
    EXPECT_THAT(flying(), ElementsAre("+ 2 at -45,0", "+ 3 at 45,0"));
    pass(1s);
    EXPECT_THAT(flying(), IsEmpty());
}

// Here the reply holds bare totals, so the gain is the new total less the old one: dragonFood 120
// - 100 = 20, crystal 4 - 1 = 3. A reply with an error code changes nothing, even when it brings
// gold as well; E100000 passes in silence, E100049 is told in a dialog.
TEST_F(EventRewards, TotalsByNameShowTheDifferenceAndAnErrorGivesNothing)
{
    GlobalData* global = GlobalData::shared();
    global->resourceInfo.dragonFood = 100;
    global->playerInfo.crystal = 1;
    EXPECT_EQ(rewards()->retReward(serverData(R"({"errorCode": "E100000", "gold": 9})"))->count(), 0);
    EXPECT_THAT(takeDialog(), IsEmpty());
    rewards()->retReward(serverData(R"({"errorCode": "E100049", "gold": 9})"));
    EXPECT_THAT(takeDialog(), Contains(localText("E100049")));
    EXPECT_EQ(global->playerInfo.gold, 0);

    // "general" holds text in place of data and adds no gain. The goods set their count without a
    // place in the returned list, while equipment is listed by its item id.
    const ValueArray* shown = rewards()->retReward(serverData(R"({"dragonFood": 120, "crystal": 4,
        "general": "none", "goods": [{"itemId": 200201, "count": 6}], "equip": [{"uuid": "e", "itemId": 1000001}]})"));
    EXPECT_EQ(joined(shown), "crystal 3 dragonFood 20 equip 1000001");
    EXPECT_EQ(global->resourceInfo.dragonFood, 120);
    EXPECT_EQ(item(200201).getCNT(), 6);
}

// With 4 in stock, the counts 5 to 9 give the labels + 1 to + 5. Four of them fill the row at
// height 90, and the fifth starts a new row, centred at 0,0.
TEST_F(EventRewards, ItemsStandInRowsOfFourAndResourcesAmongThemRiseBesideThem)
{
    item(200201).setCNT(4);
    std::string entries = R"({"type": 0, "value": 50, "total": 99}, {"type": 6, "value": 1})";
    for (int count = 5; count <= 9; ++count)
        entries += json(R"(, {"type": 7, "value": {"itemId": 200201, "count": ?}})", count);
    // Flying only shows the rewards. The stock stays 4 and wood stays 0, though the list names a
    // total of 99; this is also why each count is compared with the same 4.
    rewards()->flyToolReward(rewards()->getFlyArr(list(entries)));
    EXPECT_THAT(flying(), Contains(" + 50 at 0,-30"));
    pass(1200ms);
    EXPECT_THAT(flying(), ElementsAre("+ 1 at -135,90", "+ 2 at -45,90", "+ 3 at 45,90", "+ 4 at 135,90",
                                      "+ 5 at 0,0"));
    EXPECT_EQ(item(200201).getCNT(), 4);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 0);
}

// The first resource flies at -60 where a phone has -30, and two items stand at -90 and 90 where
// it has -45 and 45.
TEST_F(EventRewardsOnTablet, RewardsFlyTwiceAsFarApart)
{
    rewards()->retReward2(list(R"({"type": 5, "value": 7},
        {"type": 7, "value": {"itemId": 200201, "count": 1}}, {"type": 7, "value": {"itemId": 200202, "count": 2}})"),
                          true);
    EXPECT_THAT(flying(), Contains(" + 7 at 0,-60"));
    pass(1200ms);
    EXPECT_THAT(flying(), ElementsAre("+ 1 at -90,0", "+ 2 at 90,0"));
}

TEST_F(EventRewards, PromisedRewardsAreAcceptedFromTheFront)
{
    const Listener updates({GCMRewardController::rewardUpdate});
    rewards()->initGCMRewardData(
        serverData(R"({"pushActivity": [{"actId": "a"}, {"actId": "b", "title": "B"}]})"));
    // The accepted reward leaves the list before the server's reply is given. The gold comes with
    // that reply, as a total.
    rewards()->sendReward("a");
    ASSERT_EQ(rewards()->m_pushRewards.size(), 1u);
    EXPECT_EQ(rewards()->m_pushRewards[0].title, "B");
    EXPECT_EQ(updates.heard.size(), 2u);

    EXPECT_EQ(server.sent("activity.accept.reward").at(0)["actId"], "a");
    reply("activity.accept.reward", R"({"gold": 30})");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 30);
}
