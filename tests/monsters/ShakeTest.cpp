/*
 * Tests how shaking the device finds monsters: acceleration samples become shake events, the
 * answer to "monster.find" becomes an ordered list of places, and the banner and result views lead
 * the player to a tile. The Shaking tests drive the shared controller and accelerometer directly,
 * while the ShakingOnMap tests need the HUD and real tiles. The banner tests set a counter in
 * UserDefaults before the banner opens, because they check the value it leaves behind.
 */
#include "kit/Listener.h"
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCClipNode.h"
#include "Net/command/HuntCommands.h"
#include "controller/ShakeController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "scene/world/NewBaseTileInfo.h"
#include "scene/world/QJShakeGuideLayer.h"
#include "scene/world/QJShakeLayer.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/hud/UIComponent.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace
{
class Shaking : public World
{
protected:
    /** A sample a letter: hard to the left and right, weak to the right, in between, and at rest. */
    static size_t shakesIn(const std::string& samples)
    {
        // A 'w' has a length of about 1.56 (the root of 3 * 0.81), between the 1 of rest and the 2
        // of a hard push. Its x is positive, so "w<w>w<" changes sign three times in six samples
        // and still must not count as a shake.
        static const std::map<char, Acceleration> kinds = {{'<', {-2, 0, 0}},
                                                           {'>', {2, 0, 0}},
                                                           {'w', {0.9, 0.9, 0.9}},
                                                           {'~', {0, 0, 1.2}},
                                                           {'.', {0, 0, 1}}};
        for (int i = 0; i < 10; ++i) // what was before is forgotten
            Accelerometer::shared()->accelerated(kinds.at('.'));
        // Listening starts after the ten samples at rest, so a shake that they complete for an
        // earlier string isn't counted here.
        Listener listener({ShakeController::userShake});
        for (const char sample : samples)
            Accelerometer::shared()->accelerated(kinds.at(sample));
        return listener.heard.size();
    }

    ShakeController* const shaking = ShakeController::getInstance();
};
} // namespace

TEST_F(Shaking, AShakeIsSixStrongSamplesWithThreeTurnsAndARest)
{
    shaking->addAccelerometer();
    // The rows test the limits. Six strong samples with three turns need seven at rest; with six
    // there is no shake. Five strong samples or two turns are too few. The '~' samples don't break
    // a rest: three dots before and four after them still complete it. A pause of nine inside the
    // movement is bridged, one of ten isn't, and a long rest reports the shake once.
    const std::pair<const char*, size_t> cases[] = {
        {"<><>>>.......", 1},       {"<><>>>......", 0},
        {"<><>>.......", 0},        {"<><<<<.......", 0},
        {"<><>>>...~~~....", 1},    {"<><>.........>>.......", 1},
        {"w<w>w<.......", 0},       {"<><>..........>>.......", 0},
        {"<><>>>..............", 1}};
    for (const auto& [samples, shakes] : cases)
        EXPECT_EQ(shakesIn(samples), shakes) << samples;
}

TEST_F(Shaking, TheSensorRunsUntilItsLastUserLeaves)
{
    // Two adds need two removes: the same string still gives a shake after the first remove and
    // none after the second.
    shaking->addAccelerometer();
    shaking->addAccelerometer();
    shaking->removeAccelerometer();
    EXPECT_EQ(shakesIn("<><><>......."), 1u);
    shaking->removeAccelerometer();
    EXPECT_EQ(shakesIn("<><><>......."), 0u);
}

TEST_F(Shaking, FoundMonstersAreOrderedByNearnessAndARefusalEmptiesThem)
{
    Listener found({ShakeController::monstersFound});
    const int home = at(100, 100);
    std::string monsters;
    // The farthest place is sent first but must end up last. home - 3 and home + 3 are equally
    // near, and the expected list keeps just the one sent earlier.
    for (const int way : {9, -3, 3})
        monsters += json(R"(, {"id": ?, "pointItem": "7"})", std::to_string(home + way));
    (new QJShakeCmd)->sendAndRelease();
    // substr(1) drops the comma in front of the first entry, which would make the array invalid.
    reply("monster.find", json(R"({"monsters": [...]})", monsters.substr(1)));
    EXPECT_THAT(shaking->m_monsters, ElementsAre(Pair(home - 3, 7), Pair(home + 9, 7)));

    (new QJShakeCmd)->sendAndRelease();
    reply("monster.find", R"({"errorCode": "7100244"})");
    EXPECT_THAT(takeDialog(), testing::Contains(HasSubstr("No monster")));
    EXPECT_TRUE(shaking->m_monsters.empty());
    // The refusal is announced like a result, so that listeners learn of the emptied list.
    EXPECT_EQ(found.heard.size(), 2u);
}

TEST_F(Shaking, ABannerWithoutItsPictureGoesAndAsksForAnotherDay)
{
    UserDefaults::shared()->setInt("shakeTime", 5);
    const WeakNode banner = open<QJShakeGuideLayer>();
    // Nothing was put into m_head here, unlike in the test on the map. After nine seconds the
    // banner is hidden but still exists; 2.5 seconds later it is gone.
    pass(9s);
    EXPECT_FALSE(banner.get()->isVisible());
    pass(2500ms);
    EXPECT_FALSE(banner);
    EXPECT_EQ(UserDefaults::shared()->getInt("shakeTime"), -1);
}

using ShakingOnMap = OnMap;

TEST_F(ShakingOnMap, TheBannerOpensAndTheFoundMonsterLeadsToItsTile)
{
    UserDefaults::shared()->setInt("shakeGuideTime", 1);
    UIComponent* hud = UIComponent::getInstance();
    hud->showShakeGuideLayer();
    auto* banner = findIn<QJShakeGuideLayer>(hud);
    node(banner, "m_head")->addChild(CCLoadSprite::createSprite("MonsterAttack_4.png"));
    pass(1s);
    picture("ShakeBanner");
    EXPECT_THAT(shownTexts(banner), HasSubstr("Shake them out"));
    EXPECT_EQ(findIn<CCClipNode>(banner)->getContentSize().width, 640);
    pass(8s);
    EXPECT_FALSE(findIn<QJShakeGuideLayer>(hud));

    hud->showShakeGuideLayer();
    tapTile(emptyLand);
    EXPECT_FALSE(findIn<QJShakeGuideLayer>(hud));
    EXPECT_FALSE(findIn<NewBaseTileInfo>(scene())) << "the tap was the hidden banner's";
    // Two openings, one that ran out and one closed by the tap, raise the counter from 1 to 3.
    EXPECT_EQ(UserDefaults::shared()->getInt("shakeGuideTime"), 3);

    auto* view = open<QJShakeLayer>(at(monster), 700201);
    // refreshInfo has to replace both the place and the monster given when the view was opened.
    view->refreshInfo(at(ownCity + Point(20, 20)), 700205);
    pass(500ms);
    EXPECT_THAT(shownTexts(view), HasSubstr("LV. 5Griffin|Distance: 26|X:440 Y:530"));
    touch(node(view, "m_toushSp"));
    EXPECT_EQ(popups(), 0);
    EXPECT_NEAR(onScreen({440, 530}).y, 568, 70);
}

TEST_F(ShakingOnMap, WhereAFoundMonsterStoodNobodyCamps)
{
    auto* view = open<QJShakeLayer>(at(monster), 700201);
    pass(500ms);
    // The tile is emptied once the view is open, so the view still leads to a monster that is
    // gone. The march must have type "6" all the same.
    tile(monster).cityType = WorldCityType::empty; // another player was quicker
    touch(node(view, "m_gotoBtn"));
    pass(1s);
    server.holds("world.march");
    tap(top<BattleView>(), "m_marchBtn");
    EXPECT_EQ(server.sent("world.march").at(0)["type"], "6");
}
