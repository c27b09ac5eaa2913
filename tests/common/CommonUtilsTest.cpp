/*
 * Checks the collection of static helpers that turn numbers and the player's state into texts,
 * prices, sums and flags, mostly as tables of inputs and expected results. The CommonUtils cases
 * write directly into a fresh GlobalData and then ask a helper, without a running game. The cases
 * at the end need more: ButtonNode has a stage to receive touches, and the Game cases have the
 * platform, the chat and the scene layers. Many helpers read singletons or static switches, so a
 * case that changes something outside GlobalData has to put it back itself.
 */
#include "Ext/ButtonNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeObject.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/QBRandom.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "controller/TimerController.h"
#include "controller/UploadImageController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/View.h"
#include "kit/Game.h"
#include "kit/Speak.h"
#include "kit/Stage.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "model/stateEffect.h"
#include "view/shapes/TimeAgo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

using Utils = CCCommonUtils;

namespace
{
/** The helpers over a game state of their own. */
class CommonUtils : public testing::Test
{
protected:
    CommonUtils()
    {
        speak("en");
        GlobalData::shared()->purgeData();
        // Fetched after the purge, so that the pointer belongs to the state which the helpers will
        // read.
        game = GlobalData::shared();
    }
    ~CommonUtils() override
    {
        speak("en");
        GlobalData::shared()->purgeData();
    }

    // As a member, the pool outlives the destructor's body, so objects released through it are
    // still there while GlobalData is purged.
    AutoreleasePool pool;
    GlobalData* game;
};

struct Texts
{
    std::string shown;
    std::string expected;
};

// The texts in the list are made before the first comparison. A change of language therefore has
// to stand between two calls and has no effect inside one.
void expectTexts(std::initializer_list<Texts> cases)
{
    for (const auto& [shown, expected] : cases)
        EXPECT_EQ(shown, expected);
}
} // namespace

TEST_F(CommonUtils, DurationsAndAmountsReadAsThePlayerReadsThem)
{
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Countdowns stop at zero and let the hours
    // pass 99 instead of turning them into days. The form with units rounds 30 seconds up to a
    // minute and, from a day on, drops the rest: 90000 seconds are a day and an hour, but read 1d.
    expectTexts({
        {Utils::timeLeftToCountDown(3725, ":"), "01:02:05"},
        {Utils::timeLeftToCountDown(-5, ":"), "00:00:00"},
        {Utils::timeLeftToCountDown(360000, ":"), "100:00:00"},
        {Utils::changeTimeAddUnit(30), "1min"},
        {Utils::changeTimeAddUnit(3600), "1h"},
        {Utils::changeTimeAddUnit(3660), "1h:1min"},
        {Utils::changeTimeAddUnit(90000), "1d"},
        {Utils::getResourceStr(-7), "0"},
        {Utils::getResourceStr(999), "999"},
        {Utils::getResourceStr(1234567), "1,234,567"},
        {Utils::timeStampToUTCDate(1433161805), "2015-06-01  12:30:05"},
        {Utils::timeStampToUTCHSM(1433161805), "12:30:05"},
    });
    // Winter and summer, whatever the device's zone.
    for (const long time : {1420113600L, 1433161805L})
    {
        // Joined by a hyphen and freed of its colons, the text has one separator throughout, as in
        // 2015-06-01-12-30-05, which is the form that UTCDataToTimeStamp() reads. The way back
        // must give the same second.
        std::string text = Utils::timeStampToYMD(time) + "-" + Utils::timeStampToHMS(time);
        EXPECT_EQ(Utils::UTCDataToTimeStamp(Utils::StringReplace(text, ":", "-")), time);
    }
}

TEST_F(CommonUtils, DaysReadAlikeEverywhereAndAgesInThePlayersLanguage)
{
    expectTexts({{CC_SECTOA(90000), "1d 01:00:00"}, {timeAgo(7200), "2h ago"}});
    speak("fr");
    // The countdown with days is the same in both languages; only the age is translated.
    expectTexts({{CC_SECTOA(90000), "1d 01:00:00"}, {timeAgo(7200), "2h plus tôt"}});
}

TEST_F(CommonUtils, TextsAreCutAndJoined)
{
    const auto fields = [](const std::string& text, const std::string& separator)
    {
        std::vector<std::string> texts;
        const ValueArray* array = Utils::split(text, separator);
        for (int i = 0; i < array->count(); ++i)
            texts.push_back(array->getText(i));
        return texts;
    };
    // splitString() takes each character of its second argument as a separator and drops empty
    // pieces.
    EXPECT_THAT(Utils::splitString("|a||b|", "|"), ElementsAre("a", "b"));
    EXPECT_THAT(Utils::splitString("a;b,c", ";,"), ElementsAre("a", "b", "c"));
    EXPECT_THAT(Utils::splitString("||", "|"), ElementsAre());
    // split() looks for the separator as a whole and keeps empty pieces, so positions in a record
    // stay right: two neighbours and one at the end give four fields. An empty separator leaves
    // the text in one piece.
    EXPECT_THAT(fields("a||b|", "|"), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(fields("", "|"), ElementsAre(""));
    EXPECT_THAT(fields("ab", ""), ElementsAre("ab"));

    // Replaced text is not searched again, or putting aa for a would never end; an empty search
    // text changes nothing. subStrByUtf8() counts characters, not bytes, so the two-byte é is
    // never split, and a length beyond the end is cut.
    expectTexts({
        {Utils::replaceString("abcbc", "bc", "X"), "aXX"},
        {Utils::replaceString("aXa", "a", "aa"), "aaXaa"},
        {Utils::replaceString("ab", "", "X"), "ab"},
        {Utils::subStrByUtf8("été", 1, 10), "té"},
        {Utils::subStrByUtf8("été", 3, 1), ""},
        {Utils::format("%s-%03d", "a", 7), "a-007"},
    });
    // 200000 characters are asked for, but the buffer has 100 * 1024 = 102400 bytes, one of them
    // for the closing zero. Longer texts are cut, not overrun.
    EXPECT_EQ(Utils::format("%0200000d", 1).size(), 102399u);
    EXPECT_EQ(Utils::getPointByString("3.5;-2", ";"), Point(3.5f, -2));
    EXPECT_EQ(Utils::getPointByString("", ";"), Point());
    // A value of another type gives an empty dictionary, not null, so callers can use the result
    // without a check.
    EXPECT_EQ(Utils::castDict(BoxedText::create("no dictionary"))->count(), 0);
}

TEST_F(CommonUtils, TypeNumbersGiveNamesAndPictures)
{
    // Each table is also asked for a number outside it. The answer is an empty text or a default
    // such as tool_1.png or empty.png, so callers get something usable and no failure.
    expectTexts({
        {Utils::getResourceIconByType(0), "com1001_zytb1.png"},
        {Utils::getResourceIconByType(9), ""},
        {Utils::getResourceNameByType(3), "Food"},
        {Utils::getResourceNameByType(11), ""},
        {Utils::getResourceProductByType(2), "Iron mine"},
        {Utils::getQueueIconByType(6), "science_icon.png"},
        {Utils::getQueueIconByType(14), ""},
        {Utils::getQueueNameByType(0), "Construction"},
        {Utils::getToolBgByColor(6), "tool_7.png"},
        {Utils::getToolBgByColor(9), "tool_1.png"},
        {Utils::getColorName(2), "Rare"},
        {Utils::getTacticsStr("15|x", 0), "Attack + 15%"},
        {Utils::getTacticsStr("15", 4), ""},
        {Utils::getSchoolIconByType(3, 1, 99), "empty.png"},
        {Utils::getNameById("no such id"), ""},
    });
    EXPECT_EQ(Utils::getQueueSortByType(12), 14);
    // An unknown queue sorts as 0; an unknown building below has no queue, which is -1 because 0
    // is a real one, construction.
    EXPECT_EQ(Utils::getQueueSortByType(13), 0);
    EXPECT_EQ(Utils::getQueueTypeByBuildType(451000), 14);
    EXPECT_EQ(Utils::getQueueTypeByBuildType(400000), -1);
    EXPECT_EQ(Utils::getItemColor(4), Color3B(255, 138, 0));
    // No valid colour number, hence white.
    EXPECT_EQ(Utils::getItemColor(-1), Color3B(255, 255, 255));
    EXPECT_FALSE(Utils::isEquip(999999));
    EXPECT_TRUE(Utils::isEquip(1999999));
}

TEST_F(CommonUtils, GoldPricesFollowTheirCurves)
{
    // The price is k1 * hours ^ (k2 / 100), here 60 times the square root of the hours. Four hours
    // cost 60 * 2 = 120 and one second costs 60 / 60 = 1.
    game->goldTimeFactors = {{"k1", 60}, {"k2", 50}};
    EXPECT_EQ(Utils::getGoldByTime(0), 0);
    EXPECT_EQ(Utils::getGoldByTime(1), 1);
    EXPECT_EQ(Utils::getGoldByTime(3600), 60);
    EXPECT_EQ(Utils::getGoldByTime(4 * 3600), 120);

    // These are the upper limits of four bands, each limit belonging to its own band. The next
    // table has three numbers for each band: factor, exponent and addend. 100 costs 1 * 100 + 0 =
    // 100, but 101 is in the second band and costs 2 * 101 + 5 = 207; 300 costs 3 * 300 + 10 =
    // 910.
    game->goldResourceFactors[0] = {{"k1", 100}, {"k2", 200}, {"k3", 300}, {"k4", 400}};
    game->goldResourceFactors[1] = {{"k1", 1}, {"k2", 1}, {"k3", 0},  {"k4", 2},  {"k5", 1},  {"k6", 5},
                                    {"k7", 3}, {"k8", 1}, {"k9", 10}, {"k10", 4}, {"k11", 1}, {"k12", 20}};
    // The curve for amounts above the last limit: 500 costs 0.5 * 500 ^ 2 + 1 = 125001.
    game->goldResourceFactors[2] = {{"k1", 0.5f}, {"k2", 2}, {"k3", 1}};
    // One factor for each kind of resource: 10 of type 0 cost twice the 10 that the first band
    // gives, of type 1 four times and of type 2 three times. Type 4 skips the bands: 401 * 0.5 =
    // 200.5 is cut to 200.
    game->goldResourceFactors[3] = {{"k1", 1}, {"k2", 2}, {"k3", 3}, {"k4", 4}, {"k5", 0.5f}};
    const struct
    {
        int type;
        int amount;
        int gold;
    } prices[] = {
        {3, 100, 100}, {3, 101, 207}, {3, 300, 910}, {3, 400, 1620}, {3, 500, 125001},           {0, 10, 20},
        {1, 10, 40},   {2, 10, 30},   {4, 401, 200}, {4, 1, 1},      {3, 2000000000, 2147483520}};
    // Two limits are among the rows. A price below 1 is raised to 1, as for a single piece of type
    // 4, and one too large for an int stops at 2147483520, the greatest float below 2 ^ 31.
    for (const auto& [type, amount, gold] : prices)
        EXPECT_EQ(Utils::getResGlodByType(type, amount), gold) << amount << " of " << type;
}

TEST_F(CommonUtils, StocksAndFormationsFollowThePlayer)
{
    game->resourceInfo.iron = 50;
    game->playerInfo.gold = 7;
    game->playerInfo.crystal = 3;
    game->resourceWeights[2] = 5;
    // Having exactly the amount is enough.
    EXPECT_TRUE(Utils::isEnoughResourceByType(2, 50));
    EXPECT_FALSE(Utils::isEnoughResourceByType(2, 51));
    EXPECT_TRUE(Utils::isEnoughResourceByType(5, 7));
    EXPECT_FALSE(Utils::isEnoughResourceByType(8, 4));
    // Type 6 is not a stock here, so the answer is no even for an amount of 0; its weight falls
    // back to 1.
    EXPECT_FALSE(Utils::isEnoughResourceByType(6, 0));
    EXPECT_EQ(Utils::getResourceLoadByType(2), 5);
    EXPECT_EQ(Utils::getResourceLoadByType(6), 1);

    game->generalConfig.formationOpenByLevel = {{1, 1}, {10, 2}, {20, 3}};
    // Level 15 has passed the entries for 1 and 10, which opens 2 formations, and the next entry
    // is 20. Once the last entry is reached there is no next level, hence -1.
    game->playerInfo.level = 15;
    EXPECT_EQ(Utils::getFormationOpenNum(), 2);
    EXPECT_EQ(Utils::getNextFormationOpenLevel(), 20);
    game->playerInfo.level = 20;
    EXPECT_EQ(Utils::getNextFormationOpenLevel(), -1);

    // Without a general no state is found, not even 0.
    EXPECT_FALSE(Utils::checkGeneralState(0));
    game->generalMap["hero"].status = 2;
    EXPECT_TRUE(Utils::checkGeneralState(2));
}

TEST_F(CommonUtils, AnEffectSumsAllThatThePlayerHasOfIt)
{
    // Fixes the clock, so that the end times below lie safely before and after the present.
    game->setWorldTime(1000000, 0);
    const int now = worldTime();
    game->effectValues[50] = 1.5f;
    game->vipEffects[50] = 10;
    // Each entry holds a value, the effect's number and the status it comes from. Status 1 still
    // runs and adds 100, status 2 ended a minute ago, and status 3 has no end time and so is not
    // active. The sum is 1.5 + 10 + 100 = 111.5.
    game->stateEffects[50] = {{100, 50, 1}, {200, 50, 2}, {400, 50, 3}};
    game->statusEndTimes = {{1, now + 60}, {2, now - 60}};
    EXPECT_FLOAT_EQ(Utils::getEffectValueByNum(50, true), 111.5f);
    // Three territories of 10 each; an effect that none of them has gets nothing.
    game->territoryPositiveEffect = 3;
    // With false the territories are added: 111.5 + 3 * 10 = 141.5.
    EXPECT_FLOAT_EQ(Utils::getEffectValueByNum(50, false), 141.5f);
    EXPECT_FLOAT_EQ(Utils::getTerritoryEffectValueByNum(7), 0);
    game->territoryNegativeEffect = 2;
    // Negative effects have a count of their own: 2 * 10 = 20.
    EXPECT_FLOAT_EQ(Utils::getTerritoryNegativeEffectValueByNum(53), 20);
}

TEST_F(CommonUtils, AResourceTilesTerritoryCountsOnce)
{
    game->territoryPositiveEffect = 3;
    EXPECT_FLOAT_EQ(Utils::getEffectValueByNum(65, true), 0);
    game->territoryEffectOn = 1;
    // Reading the value uses up the switch, so the same call gives 5 and then 0. A caller that
    // needs the number twice has to keep it.
    EXPECT_FLOAT_EQ(Utils::getEffectValueByNum(65, true), 5);
    EXPECT_FLOAT_EQ(Utils::getEffectValueByNum(65, true), 0);
}

TEST_F(CommonUtils, SwitchesAndFlagsFollowTheAccount)
{
    CCSafeObject<PushSettingInfo> off = PushSettingInfo::create();
    off->type = 4;
    game->pushSettings = {off};
    EXPECT_FALSE(Utils::isPushNotify(4));
    // A type without a setting counts as switched on.
    EXPECT_TRUE(Utils::isPushNotify(5));
    game->testSwitches = {{"on", 1}, {"other", 2}};
    // Only the value 1 turns a switch on; 2 does not.
    EXPECT_TRUE(Utils::isTestPlatformAndServer("on"));
    EXPECT_FALSE(Utils::isTestPlatformAndServer("other"));
    game->playerInfo.openedSystem = "15,25,3";
    EXPECT_TRUE(Utils::isBtnOpen(3));
    // The list is compared field by field: 5 is not open merely because 15 and 25 contain the
    // digit.
    EXPECT_FALSE(Utils::isBtnOpen(5));

    // Only who is Chinese and no game master sees the other flag, or none.
    struct
    {
        const char* country;
        // Mode 0 leaves the flag as it is, 1 replaces it by CN_2, and 2 keeps the name but reports
        // that it is not to be shown.
        int mode;
        int gmFlag;
        const char* flag;
        bool shown;
    } flags[] = {{"CN", 0, 0, "CN", true}, {"CN", 1, 0, "CN_2", true}, {"CN", 2, 0, "CN", false},
                 {"CN", 1, 1, "CN", true}, {"CN", 2, 1, "CN", true},   {"FR", 1, 0, "CN", true},
                 {"FR", 2, 0, "CN", true}};
    for (const auto& [country, mode, gmFlag, flag, shown] : flags)
    {
        game->playerInfo.regCountry = country;
        game->chinaFlagSwitch = mode;
        game->playerInfo.gmFlag = gmFlag;
        EXPECT_EQ(Utils::changeChinaFlag("CN"), flag) << country << mode << gmFlag;
        // Flags of other countries are never replaced, whoever looks.
        EXPECT_EQ(Utils::changeChinaFlag("FR"), "FR");
        EXPECT_EQ(Utils::isShowFlagForChinese(), shown) << country << mode << gmFlag;
    }
}

TEST_F(CommonUtils, LanguagesAndPortraitsAreFound)
{
    UploadImageController::shared()->setUploadImageFlag(1);
    // The address of a portrait starts with this host, so it is set before the table is built. The
    // folder is the last six digits of the player's id: 123456789 gives 456789. Without an id
    // there is no address.
    LocalController::shared()->setServerListIp("list.example");
    expectTexts({
        {Utils::getLanguageByLangId("zh_TW"), "9510017"},
        {Utils::getLanguageByLangId("zh_CN"), "9510017"},
        {Utils::getLanguageByLangId("pt_BR"), "9510005"},
        {Utils::getLanguageByLangId("xx"), "115601"},
        {Utils::getMoreLanguageType("it"), "1"},
        {Utils::getMoreLanguageType("fr"), ""},
        {Utils::getCustomPicUrl("123456789", 3),
         "http://list.example/avatar/456789/bb5ed335e58a4377f4ccd30083e7b8fd.png"},
        {Utils::getCustomPicUrl("", 3), ""},
        {Utils::getShakePicUrl("abcdef"), "000ef/e80b5017098950fc58aad83c8c14978e.jpg"},
    });
    EXPECT_TRUE(Utils::isUseCustomPic(1));
    EXPECT_FALSE(Utils::isUseCustomPic(0));
    // The version has an upper limit as well as a lower one.
    EXPECT_FALSE(Utils::isUseCustomPic(1000000));
    EXPECT_EQ(Utils::getBustIdxByName("g041"), 2);
    // An unknown name falls back to the first bust.
    EXPECT_EQ(Utils::getBustIdxByName("g999"), 1);
}

TEST_F(CommonUtils, LinesCrossOnlyWhereTheyPassThrough)
{
    // The points are read in pairs, each pair a segment, and a last one without a partner is
    // ignored. The diagonal meets x + y = 10 at (5, 5) and x + y = 20 at (10, 10).
    const std::vector<Point> segments = {{0, 10}, {10, 0}, {0, 20}, {20, 0}, {5, 5}}; // the last is alone
    EXPECT_THAT(Utils::getCrossPoints(segments, {0, 0}, {20, 20}), ElementsAre(Point(5, 5), Point(10, 10)));
    EXPECT_EQ(Utils::getCrossPoint(segments, {0, 0}, {20, 20}), Point(5, 5));
    // A line that ends exactly on a segment does not cross it, and (-1, -1) stands for no
    // crossing.
    EXPECT_EQ(Utils::getCrossPoint(segments, {0, 0}, {5, 5}), Point(-1, -1)) << "touches";

    std::vector<Point> circle;
    Utils::getPointsAtCircle(10, {1, 0}, 4, circle);
    ASSERT_EQ(circle.size(), 4u);
    // Four points are a quarter turn apart, so the second lies straight above the centre (1, 0) by
    // the radius of 10.
    EXPECT_NEAR(circle[1].x, 1, 0.001);
    EXPECT_NEAR(circle[1].y, 10, 0.001);
}

TEST_F(CommonUtils, HueSaturationAndBrightnessMakeAColour)
{
    EXPECT_EQ(Utils::covertHSBToRGB(0, 0, 1), Color3B(255, 255, 255));
    EXPECT_EQ(Utils::covertHSBToRGB(120, 1, 1), Color3B(0, 255, 0));
    // One degree short of a full turn leaves 255 / 60 = 4.25 of blue, cut to 4.
    EXPECT_EQ(Utils::covertHSBToRGB(359, 1, 1), Color3B(255, 0, 4));
    // A hue below 0 is not wrapped around to 300 but gives black.
    EXPECT_EQ(Utils::covertHSBToRGB(-60, 1, 1), Color3B(0, 0, 0));
}

TEST_F(CommonUtils, TheScreensShapeTellsTablets)
{
    View* view = View::shared();
    // The view is shared by all tests, so its size is kept and put back at the end.
    const Size before = view->getFrameSize();
    view->setFrameSize(1080, 1920);
    EXPECT_FALSE(Utils::isPad());
    EXPECT_FLOAT_EQ(Utils::adjustPadOffset(10), 10);
    view->setFrameSize(1536, 2048); // 2560 across
    EXPECT_TRUE(Utils::isPad());
    EXPECT_FLOAT_EQ(Utils::adjustPadOffset(10), 10);

    // The downloaded sheets, the server's switch and the game's own setting are all turned on, so
    // that only the screen's size decides in the table.
    UserDefaults::shared()->setBool("DOWNLOAD_HD_RES", true);
    UserDefaults::shared()->setInt("SERVER_SWITCH_HD_2", 1);
    Utils::setIsUseHD(true);
    const struct
    {
        int dpi;
        bool large;
        bool hd;
    } screens[] = {
        {320, true, true}, {318, true, false}, {333, true, false}, {250, true, false}, {400, false, false}};
    // The diagonal in inches is 2560 / dpi. 320 gives exactly 8, 318 about 8.05, 333 about 7.7,
    // 250 about 10.2 and 400 only 6.4. From 7.7 up a screen counts as large here, but only the one
    // of 8 inches also gets the fine sheets.
    for (const auto& [dpi, large, hd] : screens)
    {
        view->setDPI(dpi);
        EXPECT_EQ(Utils::isAdriodPad(), large) << dpi;
        EXPECT_EQ(Utils::isIosAndroidPad(), hd) << dpi;
    }
    view->setDPI(320);
    Utils::setIsHDViewPort(true);
    // With the fine sheets the design takes the frame's own size; without them, below, it returns
    // to a width of 640 although the view port setting stays on.
    EXPECT_EQ(view->getDesignSize(), Size(1536, 2048));

    // Without the sheets the server's switch means nothing.
    UserDefaults::shared()->setInt("SERVER_SWITCH_HD", 1);
    Utils::setServerHDSwitch();
    EXPECT_FALSE(Utils::isIosAndroidPad());
    Utils::setIsHDViewPort(true);
    EXPECT_EQ(view->getDesignSize().width, 640);
    EXPECT_TRUE(Utils::getIsHDViewPort());

    // The setting is static and would reach later tests.
    Utils::setIsUseHD(false);
    view->setDPI(0);
    view->setFrameSize(before.width, before.height);
}

TEST(QBRandom, StaysInItsRangeWithSeedsFromTheClock)
{
    QBRandom dice;
    int outside = 0;
    // A hundred seeds of the size of present clock times in seconds. They are close to the limit
    // of an int, where arithmetic on them overflows most easily; the last step ends at 2100000100,
    // still below it.
    for (int seed = 1'800'000'000; seed < 2'100'000'000; seed += 3'000'001)
    {
        dice.init(seed);
        for (int i = 0; i < 200; ++i)
        {
            const int number = dice.nextInt(0, 9);
            // The upper bound is excluded, so 9 itself is already outside. Misses are counted,
            // which gives one message instead of up to 20000.
            outside += number < 0 || number > 8;
        }
    }
    EXPECT_EQ(outside, 0);
}

TEST(ButtonNode, TakesTheTouchesOfItsRectangle)
{
    Stage stage;
    std::vector<bool> inside;
    auto* button = Utils::ButtonNode::create({100, 40});
    // Each callback receives whether the finger is inside, so the list shows both the order of
    // calls and the result of each.
    const auto note = [&inside](bool in) { inside.push_back(in); };
    button->setTouchDoBegin(note);
    button->setTouchDoMove(note);
    button->setTouchDoEnd(note);
    button->setPosition(200, 200);
    // The touch area stays 100 by 40 in spite of this: half of it reaches 50 across and 20 upwards
    // from (200, 200).
    button->setScale(3);
    button->setPriority(-5); // before it is on stage
    stage.scene->addChild(button);

    stage.tap({250, 200}); // the edge
    EXPECT_THAT(inside, ElementsAre());
    // Just inside both edges. The move then leaves by the upper edge at 220, but the button keeps
    // the touch and still hears its end.
    stage.down({249, 219});
    stage.move({249, 221});
    stage.up();
    EXPECT_THAT(inside, ElementsAre(true, false, false));

    // A handler of its own that declines the touch also stops the three callbacks.
    button->setTouchBegan([](auto*, Touch*, TouchEvent*) { return false; });
    stage.tap({200, 200});
    EXPECT_EQ(inside.size(), 3u);

    // Keeps the button alive after its parent lets go of it.
    CCSafeObject<Node> kept = button;
    button->setTouchBegan(nullptr);
    button->removeFromParent();
    // Changing a touch setting off the stage must not register the button for touches again.
    button->setSwallow(true);
    stage.tap({200, 200});
    EXPECT_EQ(inside.size(), 3u);
}

TEST_F(Game, CustomerServiceLearnsWhoAsks)
{
    GlobalData* game = GlobalData::shared();
    game->playerInfo.uid = "1001";
    game->playerInfo.name = "Ada \"A\"";
    game->playerInfo.level = 7;
    game->playerInfo.payTotal = 5;
    game->playerInfo.serverId = 12;
    game->publishChannel = "market_global";
    Utils::showHelpShiftFAQ();
    // The tags come from the fields set above: a payment makes paid, server 12 makes s12, and the
    // last one comes from the publishing channel.
    EXPECT_THAT(asked("showFAQs"),
                ElementsAre(R"({"hs-custom-metadata":{"VersionName":"1.0.0","VersionCode":")" +
                            CCDevice::getVersionCode() + R"(","hs-tags":["VIP 0","paid","s12","google"]}})"));
    EXPECT_TRUE(game->externalPageOpen);
    game->purgeData();

    // True when the running version, 1.0.0, is at least the one asked for. A number with fewer
    // than three parts is refused.
    EXPECT_TRUE(Utils::checkVersion("1.0.0"));
    EXPECT_TRUE(Utils::checkVersion("0.9.9"));
    EXPECT_FALSE(Utils::checkVersion("1.0.1"));
    EXPECT_FALSE(Utils::checkVersion("1.0"));
}

TEST_F(Game, ANewLogInForgetsTheFormerOne)
{
    GlobalData* game = GlobalData::shared();
    ChatController* chat = ChatController::getInstance();
    // What follows fills every store with something of the former account, since a value that is
    // already at its default could not show that it was reset.
    game->initFinished = false;
    game->playerInfo.setAllianceId("alliance");
    game->friendsInfo = "friends";
    chat->m_allianceList.resize(2);
    chat->m_lastAllianceMsg.seqId = 9;
    chat->m_hasMoreAlliance = false;
    MailController::getInstance()->mailDataBatches->set(1, ValueArray::create());
    ChatServiceGlintbox::m_curSendMailIndex = 4;
    Utils::resetData(nullptr);
    EXPECT_TRUE(game->initParsing);
    EXPECT_FALSE(game->playerInfo.isInAlliance());
    EXPECT_EQ(game->friendsInfo, "");
    EXPECT_TRUE(chat->m_allianceList.empty());
    EXPECT_EQ(chat->m_lastAllianceMsg.seqId, 0);
    // Back to true, because the new alliance's older messages have not been asked for yet.
    EXPECT_TRUE(chat->m_hasMoreAlliance);
    EXPECT_EQ(MailController::getInstance()->mailDataBatches->count(), 0);
    EXPECT_EQ(ChatServiceGlintbox::m_curSendMailIndex, 0);
    game->purgeData();
    TimerController::purgeData();
}

TEST_F(Game, AToastStandsWhereItsCallerWants)
{
    const auto shown = [this]
    {
        // A toast is known by its tag on layer 5. Without one the result is (-1, -1), which no
        // toast here uses.
        Node* toast = SceneController::getInstance()->getCurrentLayerByLevel(5)->getChildByTag(19999);
        const Point place = toast ? toast->getPosition() : Point(-1, -1);
        // Outlasts the 3 seconds of a toast, so the next call cannot find the former one.
        pass(4s);
        return place;
    };
    Utils::flyHint("", "", "in the middle", 3, 0, true, 0.2f);
    EXPECT_EQ(shown(), Point(320, 668));
    Utils::flyHint("", "", "lower", 3, 0, false, 0.25f);
    EXPECT_EQ(shown(), Point(320, 284));
    // While the chat window covers the game no toast is put on the layer. The flag is static and
    // must be reset below.
    ChatServiceGlintbox::isChatShowing = true;
    Utils::flyHint("", "", "in the chat window");
    EXPECT_EQ(shown(), Point(-1, -1));
    ChatServiceGlintbox::isChatShowing = false;
}
