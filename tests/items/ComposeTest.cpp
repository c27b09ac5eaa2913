/*
 * Drives the compose popup against a small table of two parts that make one chest, and checks the
 * recipe parsing, the labels, the owned counts and the orders sent. SetUp fills the shared tool
 * controller, a test opens the popup for a part and presses its button, and reply() plays the
 * server's answer, after which the counts move. The last test lets the local server answer
 * instead.
 */
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/text/SystemLabel.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/ComposeView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

namespace
{
constexpr int plate = 200801;
constexpr int hinge = 200802;
constexpr int chest = 200803;

class Compose : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // A "|" between the ids asks for all of them, a ";" for the opened part alone. So a chest
        // made from the plate takes 2 plates and 1 hinge, while one made from the hinge takes 4
        // hinges, one more than the 3 held here.
        tools()->initToolData(serverData(R"({"items": [
            {"itemId": 200801, "count": 5, "para1": "200803", "para2": "200801|200802", "para3": "2|1"},
            {"itemId": 200802, "count": 3, "para1": "200803", "para2": "200801;200802", "para3": "2;4"}]})"));
    }

    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int id) { return tools()->getToolInfoById(id).getCNT(); }
    static bool isDialogOpen() { return dynamic_cast<YesNoDialog*>(top()) != nullptr; }
    /** What the row says, with a "!" where the player has too few, and where. */
    std::vector<std::string> counts(ComposeView* view)
    {
        std::vector<std::string> texts;
        // Labels come in child order, and children of other kinds are skipped. A colour without
        // green marks a shortage.
        for (Node* child : node(view, "m_materialposNode")->getChildren())
            if (const auto* label = dynamic_cast<SystemLabel*>(child))
                texts.push_back(std::string(label->getString()) + (label->getColor().g == 0 ? "!" : ""));
        return texts;
    }
};
} // namespace

TEST_F(Compose, ARecipeNeedsAllPartsOrOne)
{
    const auto recipe = [](int id, const char* ids, const char* counts)
    {
        std::string text;
        for (const ComposeMaterial& material : composeRecipe(id, ids, counts))
            text += std::to_string(material.itemId) + "x" + std::to_string(material.needed) + " ";
        return text;
    };
    EXPECT_EQ(recipe(3, "1|2|3", "4|5|6"), "1x4 2x5 3x6 ");
    // With ";" the id's place picks the count: 3 is third, so 6. An id outside the list, or lists
    // of unequal length, give an empty recipe.
    EXPECT_EQ(recipe(3, "1;2;3", "4;5;6"), "3x6 ");
    EXPECT_EQ(recipe(9, "1;2;3", "4;5;6"), "");
    EXPECT_EQ(recipe(3, "1|2|3", "4|5"), "");
}

TEST_F(Compose, PartsBecomeTheWholeUntilTheyRunOut)
{
    auto* view = open<ComposeView>(plate);
    EXPECT_THAT(counts(view), ElementsAre("5/2", "3/1"));
    const auto& row = node(view, "m_materialposNode")->getChildren();
    EXPECT_EQ(row[0]->getPositionX(), -row[3]->getPositionX());

    press(view, "onCancelClick");
    reply("item.compose", R"({"errorCode": "104928"})");
    EXPECT_EQ(owned(plate), 5);
    // Two rounds take the plates from 5 to 1 and the hinges from 3 to 1. The labels are read after
    // a second's pause, whereas the owned count holds right after the reply.
    for (int whole = 1; whole <= 2; ++whole)
    {
        press(view, "onCancelClick");
        reply("item.compose", "{}");
        EXPECT_EQ(owned(chest), whole);
        if (whole == 1)
        {
            pass(1s);
            picture("ComposeViewDone");
            EXPECT_THAT(counts(view), ElementsAre("3/2", "2/1"));
        }
    }
    pass(1s);
    press(view, "onCancelClick");
    EXPECT_THAT(counts(view), ElementsAre("1/2!", "1/1"));
    EXPECT_TRUE(isDialogOpen());
    PopupViewController::getInstance()->removePopupView(top());
    tools()->addTool(plate, 5, ""); // counts once the popup is opened again
    press(view, "onCancelClick");
    EXPECT_TRUE(isDialogOpen());
    // The refused order and the two that succeeded; the presses that raised the dialog sent
    // nothing.
    EXPECT_THAT(server.sent("item.compose"), SizeIs(3));
}

TEST_F(Compose, ASecondTapOnASlowLineUsesNoMoreParts)
{
    auto* view = open<ComposeView>(plate);
    for (size_t order = 1; order <= 2; ++order)
    {
        touch(node(view, "m_cancelBtn"));
        EXPECT_TRUE(isWaiting());
        picture("ComposeViewWaiting");
        touch(node(view, "m_cancelBtn"));
        EXPECT_THAT(server.sent("item.compose"), SizeIs(order));
        reply("item.compose", order == 1 ? R"({"errorCode": "104928"})" : "{}");
        EXPECT_FALSE(isWaiting());
        pass(500ms); // a third tap is no second half of a double tap
    }
}

TEST_F(Compose, APanelThatWasOpenedAgainOrdersOnlyOnceTheFirstIsAnswered)
{
    touch(node(open<ComposeView>(plate), "m_cancelBtn"));
    closeAll();
    auto* view = open<ComposeView>(plate);
    tap(view, "m_cancelBtn", 100ms);
    EXPECT_THAT(server.sent("item.compose"), SizeIs(1));
    // This answers the order of the closed popup, and it is what frees the button of the new one.
    reply("item.compose", "{}");
    EXPECT_FALSE(isWaiting());
    pass(500ms);
    touch(node(view, "m_cancelBtn"));
    EXPECT_THAT(server.sent("item.compose"), SizeIs(2));
}

TEST_F(Compose, ATapBesideTheWindowClosesIt)
{
    auto* view = open<ComposeView>(hinge);
    EXPECT_THAT(counts(view), ElementsAre("3/4!"));
    touch({320, 568});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    touch({320, 60});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(Compose, TheLocalServerAgrees)
{
    Server::behaves();
    press(open<ComposeView>(plate), "onCancelClick");
    // No reply is scripted here, so the chest has to come from the server's own answer, which is
    // awaited.
    await([] { return owned(chest) == 1; });
}
