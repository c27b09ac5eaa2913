/*
 * Feeds the zombie layer with made-up server replies, notices and passing time, then checks what
 * is left on the layer, what was sent and what the player owns. CityZombies puts a layer of its
 * own on the stage, and its cases begin with the server's info reply, which states how many
 * zombies there are. ZombieHunter cases work on the layer of the running city and wait there for a
 * first zombie. A tap goes through onClick(), which tells whether it hit, whereas a building's
 * attack comes as a notice.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/QBMovieClip.h"
#include "Net/command/CityZombieCommands.h"
#include "controller/CityZombieController.h"
#include "controller/PopupViewController.h"
#include "engine/input/Touch.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class CityZombies : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        m_layer = CityZombieController::create();
        m_layer->setScale(0.15f);
        m_layer->setPosition(20, 300);
        scene()->addChild(m_layer);
    }
    std::vector<QBMovieClip*> zombies() { return findAll<QBMovieClip>(m_layer); }
    // A zombie's position is in its parent's space, so the parent has to convert it to the world
    // space of a touch.
    static bool tapOn(Node* zombie)
    {
        Touch finger(0, zombie->getParent()->convertToWorldSpace(zombie->getPosition()));
        return CityZombieController::shared()->onClick(&finger);
    }

    CityZombieController* m_layer = nullptr;
};

TEST_F(CityZombies, TheServersComeAtOnceAndMoreByTheClock)
{
    (new CityZombieInfoCommand)->sendAndRelease(); // by the city that the player has just left
    // Two requests get the same answer. The number is a total, so the second reply must not turn 2
    // zombies into 4.
    for (int i = 0; i < 2; ++i)
    {
        reply("get.click.zombie.info", R"({"zombieNum": 2})");
        EXPECT_THAT(zombies(), SizeIs(2));
    }
    pass(19s);
    EXPECT_THAT(zombies(), SizeIs(2));
    pass(2s);
    EXPECT_THAT(zombies(), SizeIs(3));
    // 61 seconds have passed by now. At one zombie in about 20 seconds there would be 5, but the
    // limit stops them at 4.
    pass(40s);
    EXPECT_THAT(zombies(), SizeIs(4)) << "no more than the file allows";
}

TEST_F(CityZombies, ATapKillsOneForWood)
{
    reply("get.click.zombie.info", R"({"zombieNum": 1})");
    pass(3s);
    m_layer->setScale(1);
    // At scale 1 the layer's position plus the zombie's own gives (320, 500), so the scale must be
    // set first.
    m_layer->setPosition(Point(320, 500) - zombies().at(0)->getPosition());
    picture("CityZombie");
    Touch beside(0, {20, 1000});
    EXPECT_FALSE(m_layer->onClick(&beside));

    EXPECT_TRUE(tapOn(zombies().at(0)));
    EXPECT_FALSE(tapOn(zombies().at(0))) << "it falls already";
    pass(500ms);
    picture("CityZombie-dies");
    EXPECT_THAT(server.sent("click.zombie"), SizeIs(1));
    // The wood in the reply is the new stock, not a gain to be added.
    reply("click.zombie", R"({"zombieNum": 0, "value": 50, "wood": 1234})");
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 1234);
    pass(1s);
    EXPECT_THAT(zombies(), IsEmpty());
}

TEST_F(CityZombies, ABuildingHitsOneOnItsOwnGround)
{
    reply("get.click.zombie.info", R"({"zombieNum": 1})");
    const auto attackFrom = [this](int slot)
    {
        post(CityZombieController::attackZombieNotice, slot);
        pass(1100ms);
    };
    // Without this its running actions could carry it away from the spot that the slots are tested
    // against.
    zombies().at(0)->stopAllActions();
    zombies().at(0)->setPosition(2000, 230);
    for (const int slot : {25, 27, 31})
    {
        attackFrom(slot);
        EXPECT_THAT(zombies(), SizeIs(1)) << slot;
    }
    attackFrom(28);
    EXPECT_THAT(zombies(), IsEmpty());
    // A building's kill is not reported to the server, unlike a tap.
    EXPECT_THAT(server.sent("click.zombie"), IsEmpty());
}

class ZombieHunter : public Player
{
};

TEST_F(ZombieHunter, SeesHisRewardAlsoWhenTheZombieIsGone)
{
    CityZombieController* layer = CityZombieController::shared();
    await([layer] { return findIn<QBMovieClip>(layer); });
    server.holds("click.zombie");
    const Node* zombie = findIn<QBMovieClip>(layer);
    Touch finger(0, layer->convertToWorldSpace(zombie->getPosition()));
    ASSERT_TRUE(layer->onClick(&finger));
    pass(2s);
    // The answer is held back until the zombie has had two seconds to fall and vanish, so the
    // reward text cannot hang on its node.
    server.releases("click.zombie");
    await([] { return findIn<CCFloatingText>(city()); });
    EXPECT_EQ(shownTexts(findIn<CCFloatingText>(city())), "+50");
}

TEST_F(ZombieHunter, CanTapTheNextBuildingAfterAZombieInFrontOfOne)
{
    constexpr int academy = 403000003;
    constexpr int forge = 429000007;
    CityZombieController* layer = CityZombieController::shared();
    await([layer] { return findIn<QBMovieClip>(layer); });
    tapPlace(academy);
    const Point place = PopupViewController::getInstance()->getTouchPoint();
    touch(place); // its ring closes
    pass(1s);
    auto* zombie = findIn<QBMovieClip>(layer);
    zombie->stopAllActions();
    zombie->setPosition(layer->convertToNodeSpace(place));
    touch(place);
    pass(1s);
    // One touch does both: it hits the zombie and still opens the ring of the academy behind it.
    EXPECT_EQ(server.sent("click.zombie").size(), 1u);
    EXPECT_TRUE(city()->isShowBtnView(academy));
    tapPlace(forge);
    EXPECT_TRUE(city()->isShowBtnView(forge));
}

TEST_F(CityZombies, LeaveWithTheCity)
{
    reply("get.click.zombie.info", R"({"zombieNum": 3})");
    m_layer->removeFromParent();
    frame();
    EXPECT_FALSE(CityZombieController::shared());
    // A layer that had stayed registered for this notice would now be called after its end.
    post(CityZombieController::zombieInfo);
}
} // namespace
