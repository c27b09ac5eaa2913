/*
 * Plays the repair of an attacked watch tower as a chain of timed steps. The damage is remembered
 * in UserDefaults; while it is, showFixBubble puts up a repair button and the zombies. A tap
 * starts showFixEffect, which sends the zombies flying after 0.9 seconds and puts up the building
 * site after 1.3. One second later afterWatchTowerFixed shows the repaired tower and clears the
 * stored damage. The steps measure from m_spr, which showFixBubble checks at the start of the
 * chain.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/control/Menu.h"
#include "engine/director/Director.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "scene/cropscene/BuildCCB.h"
#include "scene/cropscene/CitySigns.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>
#include <iterator>

// The watch tower after an attack: zombies crowd round its radar until the player has it repaired.

namespace
{
constexpr int siteTag = 999;
constexpr const char* damageKey = "onFixWatchTower";
constexpr const char* damaged = "watchTowerUnFixed";

// One zombie at the radar and how it leaves. flight is the distance that it travels from its
// place, and scale is the size that it reaches on the way.
struct RadarZombie
{
    const char* frame;
    Point place; // from the picture's middle, or from the middle of its upper edge
    bool fromTop;
    float rotation;
    Point flight;
    float scale;
};
// The order matters: showRadarZombies tags the figures by row, and radarZombieFlyAction uses the
// tag to find the row again.
constexpr RadarZombie zombies[] = {
    {"radar_zombie1.png", {0, -100}, true, 0, {0, 350}, 1.3f},
    {"radar_zombie2.png", {30, -30}, false, 180, {-300, 130}, 1.6f},
    {"radar_zombie1.png", {-80, 0}, false, 225, {-350, 50}, 1.4f},
    {"radar_zombie1.png", {-70, 10}, false, 0, {-300, -30}, 1.3f},
    {"radar_zombie4.png", {0, -20}, false, 90, {0, -350}, 2},
    {"radar_zombie5.png", {50, -80}, true, 0, {350, 0}, 1.5f},
    {"radar_zombie3.png", {100, -130}, true, 0, {300, 80}, 1.3f},
};

Point middleOf(const Sprite* picture)
{
    // Measured from the picture's lower left corner, which is where positions of its children
    // start.
    const Size size = picture->getContentSize();
    return {size.width / 2, size.height / 2};
}
} // namespace

void FunBuild::showFixBubble()
{
    // The stored text is the sole sign of damage, so the bubble returns after a restart until the
    // repair has run to its end.
    if (type() != FunBuildController::watchTower || !m_spr ||
        UserDefaults::shared()->getText(damageKey) != damaged)
        return;
    // Called twice below, because the normal and the pressed look each need a picture of their
    // own; a node can have just one parent.
    const auto bubble = []
    {
        Sprite* picture = CCLoadSprite::createSprite("make_army.png");
        Sprite* tool = CCLoadSprite::createSprite("xiufu.png");
        tool->setPosition(middleOf(picture) + Point(0, 10));
        picture->addChild(tool);
        return picture;
    };
    MenuItemSprite* item = MenuItemSprite::create(bubble(), bubble(), this, &FunBuild::onFixBubbleClick);
    const Size size = m_spr->getContentSize();
    item->setAnchorPoint(Point(0.5f, 0));
    item->setPosition(size.width / 2, size.height * 0.8f);
    // A second call replaces the old bubble instead of laying another over it.
    if (m_fixMenu)
        m_fixMenu->removeFromParent();
    Menu* menu = Menu::createWithItem(item);
    m_fixMenu = menu;
    menu->setAnchorPoint({});
    menu->setPosition(0, 0);
    m_mainNode->addChild(menu, 10000);
    wobbleForEver(item, 5);
    showRadarZombies();
}

void FunBuild::showRadarZombies()
{
    // showFixBubble may run again, and the zombies must not be added twice.
    if (m_radarZombies)
        return;
    m_radarZombies = ValueArray::create();
    const Point middle = middleOf(m_spr);
    int tag = 1;
    for (const RadarZombie& zombie : zombies)
    {
        Sprite* figure = CCLoadSprite::createSprite(zombie.frame);
        // Adding middle.y again moves the origin to the upper edge. In a picture of 200 by 300 the
        // first zombie stands at (100, 150 + 150 - 100), that is (100, 200), 100 below the edge.
        figure->setPosition(middle + zombie.place + (zombie.fromTop ? Point(0, middle.y) : Point()));
        figure->setRotation(zombie.rotation);
        m_upEffectNode->addChild(figure, 100000, tag++);
        m_radarZombies->add(figure);
    }
}

void FunBuild::onFixBubbleClick(RefObject* /*sender*/)
{
    LOG_INFO("Fix Watch Tower Clicked");
    m_fixMenu->setVisible(false);
    // The cast holds because showFixBubble stores nothing but a Menu here. Together with the
    // hiding, it keeps a second tap from starting the repair again.
    static_cast<Menu*>(m_fixMenu.getObject())->setEnabled(false);
    showFixEffect();
}

void FunBuild::showFixEffect()
{
    // A running effect is not started twice, which would also schedule the later steps again.
    if (m_fixEffect)
        return;
    m_fixEffect = Node::create();
    CCBLoadFile("FixWatchTowerEffect", m_fixEffect, nullptr);
    m_fixEffect->setPosition(middleOf(m_spr));
    m_upEffectNode->addChild(m_fixEffect, 30001);
    scheduleOnce(&FunBuild::onFixEffectEnd, 1.3f);
    // The zombies leave 0.4 seconds before the effect ends, so their flight of 0.5 seconds covers
    // the change to the building site.
    scheduleOnce(&FunBuild::radarZombiesFly, 0.9f);
}

void FunBuild::radarZombiesFly(float /*unused*/)
{
    if (m_radarZombies)
    {
        for (RefObject* object : *m_radarZombies)
        {
            auto* zombie = static_cast<Node*>(object);
            zombie->runAction(radarZombieFlyAction(zombie));
        }
    }
    showZombieAndBlood();
}

FiniteTimeAction* FunBuild::radarZombieFlyAction(Node* zombie)
{
    // Tags start at 1 and rows at 0: tag 3 leads to zombies[2] with the flight (-350, 50). A node
    // with a foreign tag stays in place at scale 1.
    const int number = zombie->getTag() - 1;
    const bool isKnown = number >= 0 && number < static_cast<int>(std::size(zombies));
    const Point flight = isKnown ? zombies[number].flight : Point();
    const float scale = isKnown ? zombies[number].scale : 1;
    constexpr float time = 0.5f;
    return Sequence::create(Spawn::create(EaseBackOut::create(MoveBy::create(time, flight)),
                                          EaseBackOut::create(ScaleTo::create(time, scale)),
                                          RepeatForever::create(RotateBy::create(time, 360))),
                            NodeCallback::create(this, &FunBuild::radarZombieFlyEnd));
}

void FunBuild::radarZombieFlyEnd(Node* zombie)
{
    zombie->removeFromParent();
}

void FunBuild::showZombieAndBlood()
{
    Scene* scene = Director::shared()->getRunningScene();
    if (m_zombieBlood || !scene)
        return;
    m_zombieBlood = Node::create();
    CCBLoadFile("FixWatchTowerZombie", m_zombieBlood, nullptr);
    // Centred in the window and added to the running scene, so it covers the screen wherever the
    // city has been scrolled to.
    m_zombieBlood->setPosition(Director::shared()->getWinCentre());
    scene->addChild(m_zombieBlood, 30001);
    scheduleOnce(&FunBuild::removeZombieAndBlood, 2);
}

void FunBuild::removeZombieAndBlood(float /*unused*/)
{
    if (m_zombieBlood)
        m_zombieBlood->removeFromParent();
    // Lets showZombieAndBlood play again, as it returns while the pointer is set.
    m_zombieBlood = nullptr;
}

void FunBuild::onFixEffectEnd(float /*unused*/)
{
    if (m_fixEffect)
        m_fixEffect->removeFromParent();
    m_fixEffect = nullptr;
    if (BuildCCB* site = BuildCCB::create(3))
    {
        site->setPosition(middleOf(m_spr));
        // No member keeps the site; afterWatchTowerFixed finds it by its tag.
        m_upEffectNode->addChild(site, 20001, siteTag);
    }
    scheduleOnce(&FunBuild::afterWatchTowerFixed, 1);
}

void FunBuild::afterWatchTowerFixed(float /*unused*/)
{
    m_upEffectNode->removeChildByTag(siteTag);
    // The frame is looked up in the cache, and if it is not there the tower keeps its present
    // picture.
    if (SpriteFrame* repaired = SpriteFrameCache::shared()->spriteFrameByName("pic417000_2.png"))
        m_spr->setDisplayFrame(repaired);
    if (m_radarAni)
        m_radarAni->setVisible(true);
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (!city)
        return;
    city->showAlarmLight(m_mainNode->convertToWorldSpace(middleOf(m_spr)));
    // Comes last, and only with a city scene present. If the chain breaks off earlier, the damage
    // stays stored and showFixBubble offers the repair again.
    UserDefaults::shared()->setText(damageKey, "");
}
