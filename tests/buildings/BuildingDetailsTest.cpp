/*
 * Tests the panels that describe a building: its figures, the cancelling of its work, its tearing
 * down, the table of its levels and the list of what a place may hold. has() puts a building on
 * the slot through server data and gives the key to open a panel with, works() sets a queue
 * running, and answer() replies to the question on top. What the panels show is read back as text,
 * and orders are looked up in server.sent().
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/BuildListView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/popup/buildings/BuildResCell.h"
#include "view/popup/buildings/FunBuildView.h"
#include "view/popup/dialogs/YesNoDialog.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int slot = 40;

/** A castle of level 12, and whatever else the test puts on the slot. */
class BuildingDetails : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        CCLoadSprite::doResourceByImperialIndex(1, true); // as the city does
        global()->maxBuildingLevel = 30;
        global()->queueMap.clear();
        // With the castle at level 12, iron (from 10) is open and stone (from 15) is not, so the
        // warehouse rows below end with iron.
        city()->m_ironOpenLv = 10;
        city()->m_stoneOpenLv = 15;
        city()->m_boostPercent = 25;
        global()->effectValues = {{38, 50}, {53, 10}, {72, 100}, {132, 20}};
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static FunBuildController* city() { return FunBuildController::getInstance(); }

    /** Gives its key. */
    static int has(int type, int level, const std::string& more = "")
    {
        // Each call sends the castle along and puts the building on the same place 40. Further
        // members take the place of the dots and may be left out.
        city()->retDataFromServer(serverData(json(R"({"building": [{"itemId": 400000, "pos": 0, "level": 12,
            "uuid": "castle"}, {"itemId": ?, "pos": 40, "uuid": "it", "level": ?, ...}]})",
                                                  type, level, more)));
        return FunBuildController::getBuildKey(type, slot);
    }
    static void works(int queueType, int buildKey, int seconds)
    {
        // The queue is 7 each time, so another call would replace the work of the one before.
        QueueInfo& queue = global()->queueMap[7];
        queue.qid = 7;
        queue.type = queueType;
        queue.key = std::to_string(buildKey);
        queue.updateTime = worldTime() + seconds;
    }
    /** As the player reads them, from the top down. */
    std::vector<std::string> rows(Node* view)
    {
        std::vector<std::string> rows;
        // Each row is put in front of those found before, which turns the order of findAll()
        // round.
        for (BuildResCell* row : findAll<BuildResCell>(view))
            rows.insert(rows.begin(), text(row, "m_nameLabel") + ": " + text(row, "m_valueLabel") +
                                          text(row, "m_addLabel"));
        return rows;
    }
    void answer(const char* handler)
    {
        auto* question = top<YesNoDialog>();
        ASSERT_TRUE(question);
        press(question, handler);
        // Gives the question time to close and a following one time to open.
        pass(500ms);
    }
};
} // namespace

TEST_F(BuildingDetails, EachTypeTellsItsFigures)
{
    const struct
    {
        int type;
        int level;
        std::string paras;
        std::vector<std::string> rows;
    } cases[] = {
        {415000, 3, R"("para1": 300, "para2": 3000)", {"Output an hour: 300+112", "Storage : 3,000+600"}},
        {409000, 3, R"("para1": 60, "para2": 600)", {"Output an hour: 60", "Storage : 600"}},
        {404000,
         2,
         R"("para1": 1000, "para2": 200, "para3": 100, "para4": 400)",
         {"Wood: 1,000+650", "Food: 400+350", "Iron: 100+200"}}, // stone is not open yet
        {418000, 2, "", {"Attack: 180", "Range: 104"}},
        {423000, 5, "", {"Level 7 brings: Pikemen:  "}},
        {423000, 16, "", {":  "}},
        {401000, 1, R"("para1": 1000, "para2": "49")", {"Load: 1,000+0", "Tax: 49%-0%"}},
        {428000, 1, "", {"Wood: 500", "Food: 500", "Iron: 60", "Stone: 100", "Wishes a day: 3"}},
        {430000, 1, "", {}},
    };
    // Opened by the key of the building just put there, so each panel reads the case's own level
    // and figures.
    for (const auto& [type, level, paras, expected] : cases)
        EXPECT_EQ(rows(openPanel<FunBuildView>(has(type, level, paras))), expected) << type;

    // Level 30 is the highest set above, so the title says MAX and the part for tearing down is
    // hidden. The boost adds 300, the plain output once more, to the 112 from the first case: 412.
    const int farm = has(415000, 30, R"("para1": 300, "para2": 3000)");
    city()->getFunbuildById(farm).effectTime = worldTime() + 60; // boosted
    auto* view = openPanel<FunBuildView>(farm);
    EXPECT_THAT(rows(view), ElementsAre("Output an hour: 300+412", "Storage : 3,000+600"));
    EXPECT_EQ(text(view, "m_lvLabel"), " MAX  Farm");
    EXPECT_FALSE(node(view, "m_destroyNode")->isVisible());
}

TEST_F(BuildingDetails, WorkIsCancelledAfterTwoQuestions)
{
    const int barracks = has(423000, 5);
    // For training, the queue's key is the 107000 of the troops and not the key of the barracks.
    works(QueueInfo::infantry, 107000, 600);
    auto* view = openPanel<FunBuildView>(barracks);
    EXPECT_EQ(text(view, "m_btnMsgLabel"), "Cancel training");
    press(view, "onDestroyClick");
    answer("keyPressedBtnOk");
    // The first Yes only leads to the second question; the order waits for the answer to that one.
    EXPECT_THAT(server.sent("queue.cancel"), IsEmpty());
    answer("keyPressedBtnOk");
    EXPECT_EQ(server.sent("queue.cancel").size(), 1u);
    EXPECT_EQ(popups(), 0);
}

TEST_F(BuildingDetails, WorkThatEndsDuringTheQuestionLeavesTheButtonToTearDown)
{
    const int farm = has(415000, 5);
    works(QueueInfo::building, farm, 2);
    auto* view = openPanel<FunBuildView>(farm);
    press(view, "onDestroyClick");
    // The work ends while the question is open. Its Yes was meant for cancelling, so it must
    // neither cancel nor tear down the farm; the button just changes its label.
    global()->queueMap[7].updateTime = worldTime() - 1;
    answer("keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.cancel"), IsEmpty());
    EXPECT_EQ(text(view, "m_btnMsgLabel"), "Tear down");

    // Tearing down takes a builder, and the fixture has cleared the queues. This new entry has no
    // work, so he is free, and here one Yes is enough.
    QueueInfo& builder = global()->queueMap[1];
    builder.qid = 1;
    press(view, "onDestroyClick");
    answer("keyPressedBtnOk");
    EXPECT_EQ(server.sent("build.destroy").size(), 1u);
    EXPECT_EQ(popups(), 0);
}

TEST_F(BuildingDetails, TheLevelsStandInATableThatIsFilledOnce)
{
    const int tent = has(410000, 3);
    auto* view = open<BuildMoreInfoView>(tent, false, -1);
    const auto texts = [&]
    {
        std::vector<std::string> all;
        for (const CCLabelQJ* label : findAll<CCLabelQJ>(node(view, "m_infoList")))
            all.emplace_back(label->getString());
        return all;
    };
    const std::vector<std::string> before = texts();
    ASSERT_GT(before.size(), 12u);
    EXPECT_THAT(before, testing::IsSupersetOf({"Level", "3", "44", "3%"}));

    // Holds the view while it has no parent; without this, its removal could free it before it is
    // added again.
    const KeepAlive kept(view);
    Node* parent = view->getParent();
    view->removeFromParent(false);
    // Entering the scene a second time must not fill the table again, or the texts would differ
    // from the first ones.
    parent->addChild(view);
    EXPECT_EQ(texts(), before);
}

TEST_F(BuildingDetails, TheListOffersWhatTheSlotMayStillHold)
{
    has(415000, 3);
    auto* view = openPanel<BuildListView>(slot + 1);
    // A press during the opening must lead nowhere, while the same press two seconds later leaves
    // this view for another.
    press(view, "onCreateOrUpClick"); // while it opens
    EXPECT_EQ(popups(), 1);
    EXPECT_EQ(view->getGuideNode("build"), node(view, "m_upBtn"));
    view->refeash(0);
    EXPECT_NE(text(view, "m_lockLabel") + text(view, "m_numLabel"), "");
    pass(2s);
    press(view, "onCreateOrUpClick");
    EXPECT_NE(top(), view);
}
