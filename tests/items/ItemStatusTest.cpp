/*
 * Opens the list of running effects and follows its progress bars through three stages: before the
 * reply, after it, and after notifications of a change. The reply and the later changes are both
 * built by status(), and a bar shows the time left as a share of the whole duration.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/control/TableView.h"
#include "engine/draw/NineSprite.h"
#include "items/StatusRow.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

namespace
{
class ItemStatus : public Game
{
protected:
    // Times are written as text in milliseconds around the present. With 1,000 seconds gone and
    // 3,000 left, the bar should stand at 3,000 / 4,000 = 0.75.
    static std::string status(int type2, int secondsGone, int secondsLeft)
    {
        const auto now = static_cast<long long>(WorldController::getInstance()->getTime());
        return json(R"({"type2": ?, "startTime": ?, "endTime": ?})", type2,
                    std::to_string(now - secondsGone * 1000), std::to_string(now + secondsLeft * 1000));
    }
};
} // namespace

TEST_F(ItemStatus, TheListTellsWhatRunsAndForHowLong)
{
    const int now = worldTime();
    GlobalData::shared()->statusEndTimes[501051] = now + 3600;
    GlobalData::shared()->statusEndTimes[501050] = now - 1;
    auto* view = openPanel<ItemStatusView>();
    auto* table = static_cast<TableView*>(node(view, "m_infoList")->getChildren()[0]);
    const auto row = [&](int index)
    { return static_cast<NewItemStatusTypeCell*>(table->cellAtIndex(index)); };
    const auto bar = [&](int kind) { return node<NineSprite>(statusRow(view, kind), "m_progress"); };
    std::vector<int> types;
    for (int i = 0; i < table->getDataSource()->numberOfCellsInTableView(table); ++i)
        types.push_back(row(i)->getType());
    EXPECT_THAT(types, ElementsAre(99, 0, 6, 7, 13, 14));
    const ValueArray* shields = ToolController::getInstance()->m_statusItemLists[1];
    ASSERT_EQ(shields->count(), 2);
    EXPECT_EQ(dynamic_cast<ValueDict*>(shields->get(0))->getInt("id"), 200602) << "the best one first";

    EXPECT_THAT(server.sent("show.status.item"), SizeIs(testing::Ge(1u)));
    // The bar stands at 0 until the reply has told when the effect began and when it ends.
    EXPECT_EQ(bar(0)->getScaleX(), 0);
    reply("show.status.item", json(R"({"statusItems": [..., ..., ...]})", status(1, 3600, 3600),
                                   status(7, 0, 90), status(15, 600, 3600)));
    picture("ItemStatusView");
    // The type2 of an entry is one more than the kind of its row: 1 fills bar 0 and 7 fills bar 6.
    EXPECT_NEAR(bar(0)->getScaleX(), 0.5f, 0.01f);
    EXPECT_NEAR(bar(6)->getScaleX(), 1, 0.02f);
    EXPECT_EQ(bar(7)->getScaleX(), 0);

    // An item makes it last longer; one of another kind changes nothing here.
    ToolController::getInstance()->m_statusItems[1] = serverData(status(1, 1000, 3000));
    ToolController::getInstance()->m_statusItems[8] = serverData(status(8, 100, 100));
    // Both entries are already stored, but a notification refreshes just the bar of its own type.
    // This one sets bar 7 to 100 / 200, while bar 0 keeps its 0.5 until type 1 is announced.
    post(ToolController::statusTimeChange, 8);
    EXPECT_NEAR(bar(0)->getScaleX(), 0.5f, 0.01f);
    EXPECT_NEAR(bar(7)->getScaleX(), 0.5f, 0.02f);
    post(ToolController::statusTimeChange, 1);
    EXPECT_NEAR(bar(0)->getScaleX(), 0.75f, 0.01f);
}
