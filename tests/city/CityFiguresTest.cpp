/*
 * Plays persons and an animal under a plain parent node and checks them from outside: by the
 * pictures they add to that node, by the events they post and by the touches they take. The
 * fixture loads the city's sprites before a figure is made; the tests then move the clock with
 * pass() and read the result. Castle and player data live in shared singletons, so the talking
 * tests set them before creating a person.
 */
#include "Ext/CCLoadSprite.h"
#include "controller/FunBuildController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/input/Touch.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "scene/cropscene/Animal.h"
#include "scene/cropscene/Person.h"

namespace
{
class CityFigures : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        CCLoadSprite::loadResourceBySceneId(SceneController::sceneCity);
        batch = Node::create();
        scene()->addChild(batch);
    }

    Sprite* picture(int index) const { return static_cast<Sprite*>(batch->getChildren().at(index)); }
    static void hasCastle(int level)
    {
        FunBuildController::purgeData();
        FunBuildController::getInstance()->retDataFromServer(serverData(
            json(R"({"building": [{"itemId": 400000, "pos": 0, "uuid": "c", "level": ?}]})", level)));
    }

    Node* batch = nullptr;
};

TEST_F(CityFigures, AWalkerFacesEachLegAndComesRound)
{
    struct Leg
    {
        Point way;
        bool isUp, isMirrored;
    };
    // The legs add up to nothing, x 100 - 100 + 60 - 60 and y 50 - 100 - 20 - 20 + 90, so the
    // second round starts at (300, 400) again. Whoever changes one leg must balance it in another.
    const Leg legs[] = {{{100, 50}, true, false},  {{-100, 0}, true, true},  {{0, 0}, true, false},
                        {{0, -100}, false, false}, {{60, -20}, false, true}, {{-60, -20}, false, false},
                        {{0, 90}, true, false}};
    std::vector<Point> path;
    for (const Leg& leg : legs)
        path.push_back(leg.way);
    const CCSafeObject<Person> person = Person::create(300, 400, batch, 7, path, 1, 0, Person::soldier);
    Point corner(300, 400);
    // Puts each check in the middle of a leg of one second, hence the half way added to the
    // corner: (350, 425) on the first leg, give or take 6. The leg without length takes its second
    // too.
    pass(500ms);
    for (int round = 0; round < 2; ++round)
    {
        for (const Leg& leg : legs)
        {
            const Sprite* shown = picture(leg.isUp ? 0 : 1);
            EXPECT_TRUE(shown->isVisible());
            EXPECT_FALSE(picture(leg.isUp ? 1 : 0)->isVisible());
            EXPECT_EQ(shown->isFlipX(), leg.isMirrored) << leg.way.x << "," << leg.way.y;
            EXPECT_LT(shown->getPosition().distance(corner + leg.way * 0.5f), 6);
            corner = corner + leg.way;
            pass(1s);
        }
    }
    person->onPersonDelete();
    EXPECT_EQ(batch->getChildrenCount(), 0);
}

TEST_F(CityFigures, EveryStepLiesOnTheSheetOfTheBuildings)
{
    const Texture* sheet = CCLoadSprite::loadResource("pic400000_2.png")->getTexture();
    // Each figure adds two pictures, so the three looks fill the children 0 to 5.
    for (const int look : {Person::soldier, Person::miner, Person::farmer})
        Person::create(200 + look * 100, 400, batch, 0, {{100, 50}, {-100, -50}}, 3, 0, look);
    for (int step = 0; step < 8; ++step)
    {
        pass(100ms);
        for (int i = 0; i < 6; ++i)
            EXPECT_EQ(picture(i)->getTexture(), sheet) << "figure " << i << ", step " << step;
    }
}

TEST_F(CityFigures, AGuardTalksFromTheThirdCastleLevelUntilAllIsSaid)
{
    GlobalData::shared()->playerInfo.level = 2;
    hasCastle(2);
    const Listener talk({Person::talksOfCrossServer});
    const Listener end({Person::leaves});
    const CCSafeObject<Person> guard = Person::create(10, 20, batch, 0, {}, 12, 1, Person::soldier);
    guard->onSetType(1);
    post(Person::stopTalk); // means those who have begun
    // The castle stays at level 2 for the whole test. For these 8 seconds the guard is neither
    // seen nor heard; the talk begins after startTalk.
    pass(8s);
    EXPECT_FALSE(picture(0)->isVisible() || picture(1)->isVisible());
    EXPECT_EQ(talk.heard.size(), 0u);

    post(Person::startTalk);
    pass(7.2s);
    EXPECT_EQ(talk.heard.size(), 2u);
    post(Person::stopTalk);
    post(Person::startTalk);
    // The 2 talks heard are all there is, so a new start adds none.
    pass(8s);
    EXPECT_EQ(talk.heard.size(), 2u);
    guard->onPersonDelete();
    EXPECT_EQ(end.heard.size(), 1u);
}

TEST_F(CityFigures, NobodyTalksToANewPlayerOrAfterLeaving)
{
    hasCastle(3);
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    player.level = 1;
    // At player level 1 the exp decides: 0 keeps the person silent, 1 gives one talk. The listener
    // is new in each round and is read after the last wait, so a talk after leaving would raise
    // the count.
    for (const int exp : {0, 1})
    {
        player.exp = exp;
        const Listener talk({Person::talks});
        const CCSafeObject<Person> person = Person::create(10, 20, batch, 0, {}, 12, 1, Person::miner);
        person->onSetType(0);
        pass(3.2s);
        person->onPersonDelete();
        post(Person::startTalk);
        pass(4s);
        EXPECT_EQ(talk.heard.size(), exp == 0 ? 0u : 1u);
    }
}

TEST_F(CityFigures, AnAnimalStandsInTheCityUntilItGoes)
{
    ParticleController::initParticle();
    Node* effects = Node::create();
    scene()->addChild(effects);
    Animal* animal = Animal::create(1, 0);
    scene()->addChild(animal);
    animal->setNamePos(200, 300, effects, batch, 4);
    EXPECT_EQ(animal->getContentSize(), Size(100, 90));
    // The picture sits in the middle of the 100 by 90 frame, at 200 + 50 and 300 + 45, and its
    // z-order is the given 4 times 1000.
    EXPECT_EQ(picture(0)->getPosition(), Point(250, 345));
    EXPECT_EQ(picture(0)->getZOrder(), 4000);

    Touch on(0, {250, 345});
    // Lies 5 inside the left edge of the frame and is still refused: the area that takes touches
    // is narrower than the content size.
    Touch beside(0, {205, 345});
    EXPECT_TRUE(animal->ccTouchBegan(&on));
    EXPECT_FALSE(animal->ccTouchBegan(&beside));

    const int anchors = effects->getChildrenCount();
    animal->onShowParticle();
    animal->onShowParticle();
    EXPECT_EQ(effects->getChildrenCount(), anchors + 1);
    animal->onAnimalDelete();
    EXPECT_EQ(effects->getChildrenCount() + batch->getChildrenCount(), 0);
}
} // namespace
