/*
 * Pins down edge cases of two sets of helpers: empty fields, limits and overlapping matches for
 * strings, and clipped or hidden nodes for touches.
 */
#include "engine/control/ScrollView.h"
#include "kit/Stage.h"
#include "view/utils/ui/QBStringUtil.h"
#include "view/utils/ui/QBTouchEventUtils.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(TitansWidgets, TextsAreSplitTrimmedAndReplaced)
{
    EXPECT_THAT(QBStringUtil::split("a,b,", ","), ElementsAre("a", "b", ""));
    // Either character of the second argument separates, and the 2 limits the pieces, so the rest
    // keeps its comma.
    EXPECT_THAT(QBStringUtil::split("a;b,c", ";,", 2), ElementsAre("a", "b,c"));
    EXPECT_THAT(QBStringUtil::split("", ",", 1), ElementsAre(""));
    for (const auto& [text, trimmed] :
         {std::pair<std::string, std::string>{"  \tabc \r", "abc"}, {" \t", ""}, {"a\n", "a\n"}})
    {
        std::string result = text;
        QBStringUtil::trim(result, true, true);
        EXPECT_EQ(result, trimmed);
    }
    EXPECT_EQ(QBStringUtil::replace("aa", "a", "aa"), "aaaa");
    EXPECT_EQ(QBStringUtil::replace("aaaa", "aa", 2, "b", 1), "bb");
    // The formatted text is cut at 10239 characters instead of growing to 20000.
    EXPECT_EQ(QBStringUtil::format("%s", std::string(20000, 'x').c_str()).size(), 10239u);
    EXPECT_EQ(QBStringUtil::calcHashKey(""), 0);
    EXPECT_GE(QBStringUtil::calcHashKey("a"), 0);
}

TEST(TitansWidgets, OnlyWhatTheListShowsIsHit)
{
    Stage stage;
    ScrollView* list = ScrollView::create({100, 100});
    stage.scene->addChild(list);
    Node* group = Node::create();
    Node* row = Node::create();
    row->setContentSize({100, 200});
    group->addChild(row);
    list->addChild(group);
    EXPECT_TRUE(QBTouchEventUtils::hitTest(group, Point(50, 50))) << "by way of its row";
    // The point lies within the row, which is 200 high, but outside the 100 that the list shows.
    EXPECT_FALSE(QBTouchEventUtils::hitTest(row, Point(50, 150))) << "scrolled out of view";
    list->setVisible(false);
    EXPECT_FALSE(QBTouchEventUtils::hitTest(row, Point(50, 50)));
}
