/*
 * Checks the layout and closing of several hint popups. The helpers turn each node's box into
 * heights that can be compared, and the tests use them to see that texts, buttons and backgrounds
 * keep their distance for short and long messages. Each round closes its popup, so the next one
 * starts with none open.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/control/ScrollView.h"
#include "kit/Game.h"
#include "view/popup/dialogs/TipsGuideView.h"
#include "view/popup/dialogs/TipsNewView.h"
#include "view/popup/dialogs/TipsVipView.h"
#include "view/popup/dialogs/TipsWithPicView.h"

class Tips : public Game
{
protected:
    static int isOpen() { return PopupViewController::getInstance()->getCurrViewCount(); }
    /** A text's box counts from the place of the label. */
    static float base(Node* node) { return dynamic_cast<CCLabelQJ*>(node) ? node->getPositionY() : 0; }
    // A label's box is relative to the label, so `base` adds its position; other boxes already
    // count from the parent. The heights can therefore be compared only between nodes of the same
    // parent.
    static float top(Node* node) { return node->boundingBox().maxY() + base(node); }
    static float bottom(Node* node) { return node->boundingBox().minY() + base(node); }

    // Must stay declared before `story`, which is put together from it. Seven repetitions make a
    // text long enough to need many lines.
    const std::string sentence = "Every soldier eats, and farms feed them. ";
    const std::string story = sentence + sentence + sentence + sentence + sentence + sentence + sentence;
};

TEST_F(Tips, TheGroundGrowsAroundTitleLineAndMessage)
{
    for (const std::string& message : {sentence, story})
    {
        auto* tip = open<TipsNewView>("Upkeep", message, 0, 0, 0);
        Node* ground = node(tip, "m_buildBG");
        Node* title = node(tip, "m_titleLabel");
        Node* text = node(tip, "m_msgLabel");
        EXPECT_GT(top(ground), top(title) + 5);
        // From top to bottom the order must be title, dividing line, message, with some ground
        // left at both ends.
        EXPECT_GE(bottom(title), node(tip, "m_buildBG2")->getPositionY());
        EXPECT_GT(node(tip, "m_buildBG2")->getPositionY(), top(text));
        EXPECT_GT(bottom(text), bottom(ground) + 20);
        tip->closeSelf();
    }
}

TEST_F(Tips, TheButtonStaysBelowTheMessage)
{
    for (const std::string& message : {sentence, story})
    {
        auto* tip = open<TipsVipView>("VIP points", message);
        Node* ground = node(tip, "m_buildBG");
        Node* button = node(tip, "m_btnOk");
        EXPECT_GT(bottom(node(tip, "m_msgLabel")), top(button) + 20);
        // These two distances are fixed: 30 below the button and 80 above the message, however
        // long the text is. The ground has to take up the difference.
        EXPECT_NEAR(bottom(button), bottom(ground) + 30, 1);
        EXPECT_NEAR(top(ground) - top(node(tip, "m_msgLabel")), 80, 1);
        press(tip, "onClickCloseBtn");
        EXPECT_EQ(isOpen(), 0);
    }
}

TEST_F(Tips, ATapBesideClosesThem)
{
    open<TipsNewView>("Upkeep", sentence, 1, 30, 20);
    touch({320, 568});
    EXPECT_EQ(isOpen(), 1);
    // Starts on the hint and ends beside it; this closes it just as a tap outside would.
    drag({320, 568}, {320, 1000});
    EXPECT_EQ(isOpen(), 0);

    auto* guide = open<TipsGuideView>(sentence, 0, 1);
    // A height of 0 puts it in the middle of the screen, while the 436 given further down is used
    // as it is.
    EXPECT_EQ(node(guide, "m_totalNode")->getPositionY(), height / 2);
    // Unlike the hint above, this one closes even when tapped in the middle.
    touch({320, 568});
    EXPECT_EQ(isOpen(), 0);
    guide = open<TipsGuideView>(sentence, 436, 1);
    EXPECT_EQ(node(guide, "m_totalNode")->getPositionY(), 436);
}

TEST_F(Tips, PicturesShowWhatTheMapHolds)
{
    // The pictures on show belong to the world map, so its sprites are loaded before a popup asks
    // for them.
    CCLoadSprite::loadResourceBySceneId(SceneController::sceneWorld);
    const struct
    {
        const char* kind;
        int blocks;
    } cases[] = {{"Wood", 2}, {"Gold", 3}, {"Monster", 1}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.kind);
        auto* tip = open<TipsWithPicView>(each.kind);
        picture(std::string("TipsWithPicView ") + each.kind);
        auto* list = dynamic_cast<ScrollView*>(node(tip, "m_infoList")->getChildren().front());
        ASSERT_TRUE(list);
        EXPECT_EQ(list->getContainer()->getChildrenCount(), each.blocks);
        // Says that the list stands at its top. Content 500 high in a view of 300 needs an offset
        // of -200, and 500 - 200 is 300.
        const float contentTop = list->getContentSize().height + list->getContentOffset().y;
        EXPECT_NEAR(contentTop, list->getViewSize().height, 0.1);
        for (int i = 1; i < each.blocks; ++i)
        {
            // The text of block 1 is label 3 and that of block 2 is label 5. It is placed within
            // its block, so the block's own height is added before comparing it with the next
            // block, which must start more than 10 lower.
            Node* text = node(tip, "m_infoLabel" + std::to_string(2 * i + 1));
            Node* above = node(tip, "m_infoNode" + std::to_string(i));
            Node* next = node(tip, "m_infoNode" + std::to_string(i + 1));
            EXPECT_GT(above->getPositionY() + bottom(text), next->getPositionY() + 10);
        }
        press(tip, "onCloseBtnClick");
        EXPECT_EQ(isOpen(), 0);
    }
    // A kind without a description of its own must still give a view.
    EXPECT_TRUE(TipsWithPicView::create("Lake"));
}
