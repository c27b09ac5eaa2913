/*
 * Checks the window of the anniversary: how it is reached from the city, which milestones it
 * lists, and how its picture is shared. One fixture walks through the city with a touch; the other
 * opens the window itself and answers its query by hand. The sharing tests then follow the
 * button's touch to the request that reaches the platform, with and without an address for the
 * picture.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/text/SystemLabel.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "scene/cropscene/ImperialScene.h"
#include "tests/events/WithEvents.h"
#include "view/popup/events/AnniversaryInfoView.h"

namespace
{
class Anniversary : public WithEvents
{
protected:
    AnniversaryInfoView* remember(const std::string& times)
    {
        AnniversaryInfoView* view = AnniversaryInfoView::create(); // as the city shows it
        scene()->addChild(view);
        // The window needs time to send its query before the reply to it can be given.
        pass(500ms);
        reply("1year.info", times);
        picture("AnniversaryInfoView");
        return view;
    }
};

class AnniversaryInTheCity : public Player
{
};
} // namespace

TEST_F(AnniversaryInTheCity, ItsMarkAtTheFountainTellsThePlayersYear)
{
    const std::vector<Sprite*> marks = spritesShownIn(city(), "anniversay_tubiao.png");
    ASSERT_EQ(marks.size(), 1u);
    const Node* fountain = marks[0]->getParent();
    // A touch works at a place on the screen, so the fountain is brought into view first, and the
    // second that follows lets the movement end.
    city()->onMoveToPos(fountain->getPositionX(), fountain->getPositionY(), 6, 0, 0.7f, false);
    pass(1s);
    touch(marks[0]);
    pass(2s);
    EXPECT_THAT(::shownTexts(findIn<AnniversaryInfoView>(scene())), testing::HasSubstr("against Garran"));
    picture("AnniversaryInTheCity");
}

TEST_F(Anniversary, ThePlayersOwnMilestonesStandAmongThoseOfAll)
{
    global()->playerInfo.name = "Tester";
    // The second of the third common one, one that is newer than all, and the first of them.
    auto* view =
        remember(R"({"regTime": "1404144000000", "atkTime": "1433952001000", "defTime": "1409760000999",
        "atkName": "Garran"})");
    std::vector<std::string> texts;
    for (SystemLabel* label : findDownwards<SystemLabel>(view))
        texts.emplace_back(label->getString());
    // The server sends milliseconds, and the dates are made from seconds. Where both fall on the
    // same second, the player's own milestone stands before the common one: 1409760000999 becomes
    // 1409760000 and so still precedes text 150003 of that second, while 1433952001 comes one
    // second after text 150006.
    std::vector<std::string> expected;
    const auto date = [](long time) { return CCCommonUtils::timeStampToYMD(time); };
    expected.push_back(localText("150007", {date(1404144000), "Tester"}));
    expected.push_back(localText("150002", {date(1404144000)}));
    expected.push_back(localText("150010", {date(1409760000), "Tester"}));
    expected.push_back(localText("150003", {date(1409760000)}));
    expected.push_back(localText("150004", {date(1413993600)}));
    expected.push_back(localText("150005", {date(1425916800)}));
    expected.push_back(localText("150006", {date(1433952000)}));
    expected.push_back(localText("150008", {date(1433952001), "Tester", "Garran"}));
    // Other labels of the window are dropped, but order and repetition stay, so a milestone that
    // is missing, misplaced or shown twice still fails.
    std::erase_if(texts, [&](const std::string& text)
                  { return std::ranges::find(expected, text) == expected.end(); });
    EXPECT_EQ(texts, expected);

    touch({10, 10});
    pass(1s);
    EXPECT_FALSE(findIn<AnniversaryInfoView>(scene()));
}

TEST_F(Anniversary, ThePictureOfTheYearIsShared)
{
    global()->playerInfo.uid = "1000001";
    global()->publishChannel = "market_global";
    global()->anniversarySwitch = true;
    auto* view = remember(R"({"regTime": "1404144000000"})");
    findIn<ScrollView>(view)->setContentOffset({0, 0});
    touch(findIn<Button>(view));
    // The touch merely starts the work; the request to the platform comes later, so the test waits
    // for it.
    await([this] { return !asked("SharePhotos").empty(); });
    EXPECT_THAT(asked("SharePhotos").at(0), testing::HasSubstr("http://game.test/share/1000001.png"));
    const auto body = [](const std::string& line) { return line.find("authkey") != std::string::npos; };
    EXPECT_TRUE(std::ranges::none_of(logged(), body)) << "the signature is nobody's business";
}

TEST_F(Anniversary, WhatTheGatewayRefusesIsSharedWithoutAPicture)
{
    global()->playerInfo.uid = "1000001";
    global()->publishChannel = "market_global";
    global()->anniversarySwitch = true;
    auto* view = remember(R"({"regTime": "1404144000000"})");
    findIn<ScrollView>(view)->setContentOffset({0, 0});
    ValueDict* key = LocalController::shared()->GameXMLManager()->getObjectByKey("gateway_key");
    const std::string genuine = key->getText("value");
    // The wrong key is in place just while the touch is handled. It is put back before the wait,
    // because the dictionary is shared with other tests.
    key->set("value", "another");
    touch(findIn<Button>(view));
    key->set("value", genuine);
    await([this] { return !asked("SharePhotos").empty(); });
    // Nothing stands before the bar, where a picture's address would be; the text follows it.
    EXPECT_EQ(asked("SharePhotos").at(0), "|" + localText("150015"));
}

TEST_F(Anniversary, OnlyASuccessGivesAnAddress)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"response": [{"status": 1, "data": {"img_url": "u"}}]})", "u"},
        {R"({"response": [{"status": 0, "data": {"img_url": "u"}}]})", ""},
        {R"({"response": []})", ""},
        {"<html>", ""},
        {"", ""}};
    for (const auto& [reply, address] : cases)
        EXPECT_EQ(AnniversaryInfoView::parseResponseData(reply)->getText("img_url"), address) << reply;
    // The space becomes a plus, é is written as its two UTF-8 bytes, and the four marks at the end
    // stay as they are.
    EXPECT_EQ(AnniversaryInfoView::UrlEncode("a b|é~-_."), "a+b%7C%C3%A9~-_.");
}
