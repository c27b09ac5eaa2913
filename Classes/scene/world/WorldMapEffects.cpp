/*
 * Draws the passing effects and small markers of the world map: particle bursts, the badge for
 * wins in a row, a monster's death, the way to the alliance's rally point, the search by shaking
 * and the puffs of fog. Nodes that must be found again get a tag, mostly worked out from the tile
 * index, and later calls update or remove them by it. Parts that belong to a tile are also noted
 * in m_underNodes, which monsterDeathCB uses to fade a monster's surroundings. Steps that run
 * later keep the tile's index and look the tile up again, since it may have changed or gone by
 * then.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/CCLineBatchedSprite.h"
#include "Ext/QJFieldMonsterNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/ShakeController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "scene/world/CampSprite.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/QJShakeGuideLayer.h"
#include "scene/world/QJShakeLayer.h"
#include "scene/world/WildMonsterPopUp.h"
#include "scene/world/WorldUtils.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

namespace
{
constexpr int lastOrdinaryKingdom = 4999; // those above are the grounds of fights between kingdoms
// Serves both the line and the flag; they lie in different parents, so one tag is enough.
constexpr int markLineTag = 8989898;
constexpr int secondsOfDay = 86400;

// Yields null for a tile that is not loaded, so callers check before use.
WorldCityInfo* tileAt(unsigned index)
{
    return WorldController::getInstance()->findTile(index);
}

// Reaching the limit is enough: with a limit of 3, the third win earns the badge. The limit is
// read afresh on each call.
bool hasStreak(const WorldCityInfo& tile)
{
    return tile.winNum >= ActivityController::getInstance()->m_ckfWinMarkNum;
}

/** The wreath, the shield and the flash of a badge lie under three tags in a row. */
int badgeTagOf(unsigned index)
{
    // Tile 1234 uses 12340, 12341 and 12342, and tile 1235 begins at 12350, so neighbours do not
    // collide.
    return static_cast<int>(index) * 10;
}

// With a delay of 0.2 the wreath turns from 0.2 to 1.2 seconds, the number swells at 1.2 and is
// back to its size at 1.42, and the flash starts at 1.45 and is gone by 1.7. The number may be
// null; wreath and flash may not.
void playBadge(Node* wreath, Node* flash, Node* number, float delay)
{
    wreath->runAction(Sequence::create(DelayTime::create(delay), RotateTo::create(1, 150)));
    flash->runAction(Sequence::create(DelayTime::create(delay + 1.25f), FadeTo::create(0.1f, 180),
                                      FadeTo::create(0.1f, 120), FadeTo::create(0.05f, 0)));
    if (number)
        number->runAction(Sequence::create(DelayTime::create(delay + 1), ScaleTo::create(0.1f, 2.2f),
                                           DelayTime::create(0.02f), ScaleTo::create(0.1f, 1)));
}

/** Either numbered from 1, or by a recipe such as "Fire_;1,2|Smoke_;3". */
std::vector<std::string> attackParticlesOf(const std::string& text, int total)
{
    std::vector<std::string> names;
    // With a total of 3, the text "Fire_" gives Fire_1, Fire_2 and Fire_3. With a total of 0 the
    // loop adds nothing and the text is read as a recipe.
    for (int i = 1; i <= total; i++)
        names.push_back(text + std::to_string(i));
    if (total >= 1)
        return names;
    // The recipe above yields Fire_1, Fire_2 and Smoke_3. A group that does not split into exactly
    // two parts is passed over.
    for (const std::string& group : CCCommonUtils::splitString(text, "|"))
        if (const auto parts = CCCommonUtils::splitString(group, ";"); parts.size() == 2)
            for (const std::string& item : CCCommonUtils::splitString(parts[1], ","))
                names.push_back(parts[0] + item);
    return names;
}
} // namespace

// Fireworks and bursts

void WorldMapView::showFirework(RefObject* params)
{
    const ValueDict* firework = CCCommonUtils::castDict(params);
    SoundController::sharedSound()->playEffects("firework_out");
    startShowFirework(firework->getInt("pointId"), firework->getInt("itemId"));
}

void WorldMapView::startShowFirework(unsigned index, int itemId)
{
    // Clears what is still burning on this tile, so that fireworks set off in quick succession do
    // not pile up.
    removeWalkParticle(index);
    const int drawn = CCMathUtils::getRandomInt(1, 6);
    // A colourful firework gets one of six styles, any other item style 1. Style 4 loads
    // Fireworks_4_1 to Fireworks_4_5.
    const int style = itemId == ItemId::colourfulFirework ? drawn : 1;
    for (int i = 1; i <= 5; i++)
    {
        const std::string name = BoxedText::createWithFormat("Fireworks_%d_%d", style, i)->getValue();
        // A name that gives no particle is skipped, and the rest of the firework still burns.
        if (ParticleSystem* sparks = ParticleController::createParticle(name))
        {
            sparks->setPosition(viewPointOf(index) + Point(0, 200));
            addWalkParticleToBatch(sparks, index);
        }
    }
}

void WorldMapView::playFreshResAni(unsigned index)
{
    // The four particles share one throwaway node, so removing it after 1.8 seconds clears them
    // together.
    Node* burst = Node::create();
    m_particleLayer->addChild(burst, m_particleDepth);
    addParticles(burst, "CityMoveUI_", 4, viewPointOf(index) + Point(0, 64));
    burst->runAction(Sequence::create(DelayTime::create(1.8f), RemoveSelf::create()));
}

void WorldMapView::trebuchetAttack(ValueDict* params)
{
    if (WorldCityInfo* tile = tileAt(params->getInt("pointId")))
    {
        // Has to be set before createCity, so that the tile is rebuilt in its attacking state.
        tile->trebuchetInfo.isAttacking = true;
        createCity(*tile);
    }
}

// The badge of wins in a row

void WorldMapView::createWinNum(unsigned index)
{
    const WorldCityInfo* tile = tileAt(index);
    // The badge belongs to the grounds of fights between kingdoms, so in kingdoms up to 4999
    // nothing is created.
    if (!tile || player().currentServerId <= lastOrdinaryKingdom || !hasStreak(*tile))
        return;
    const Point centre = viewPointOf(*tile);
    std::vector<Sprite*> pictures;
    int tag = badgeTagOf(index);
    // The order counts: tags are given out in sequence, and updateWinNum takes them to be wreath,
    // shield and flash. The first and last pictures go to playBadge under the same assumption.
    for (const char* name : {"liansheng_00.png", "liansheng_01.png", "liansheng_02.png"})
    {
        Sprite* picture = pictures.emplace_back(CCLoadSprite::createSprite(name));
        picture->setPosition(centre + Point(0, 15));
        m_winNumberBatch->addChild(picture, 0, tag++);
        m_underNodes[index].emplace_back(picture);
    }
    // The flash starts invisible; playBadge lights it for a moment and fades it out again.
    pictures.back()->setOpacity(0);

    CCLabelQJBMFont* number = CCLabelQJBMFont::create(std::to_string(tile->winNum), 15.f);
    if (number)
    {
        number->setFntFile("number.fnt");
        number->setAnchorPoint({0.5f, 0});
        number->setColor({255, 0, 0});
        number->setPosition(centre + Point(0, 4));
        // The number lies in a layer of its own, so the plain tile index can serve as its tag.
        m_winNumberLayer->addChild(number, 0, static_cast<int>(index));
        m_underNodes[index].emplace_back(number);
    }
    playBadge(pictures.front(), pictures.back(), number, 0.2f);
}

void WorldMapView::updateWinNum(unsigned index)
{
    const WorldCityInfo* tile = tileAt(index);
    Node* wreath = m_winNumberBatch->getChildByTag(badgeTagOf(index));
    Node* shield = m_winNumberBatch->getChildByTag(badgeTagOf(index) + 1);
    Node* flash = m_winNumberBatch->getChildByTag(badgeTagOf(index) + 2);
    // Without a complete badge the work goes to createWinNum, which decides for itself whether the
    // tile deserves one.
    if (!tile || !wreath || !shield || !flash)
        return createWinNum(index);
    auto* number = dynamic_cast<CCLabelQJBMFont*>(m_winNumberLayer->getChildByTag(static_cast<int>(index)));
    // When the streak ends the pictures are hidden, not removed, so the next streak can show the
    // same nodes again.
    for (Node* picture : {wreath, shield, flash})
        picture->setVisible(hasStreak(*tile));
    if (number)
    {
        number->setString(std::to_string(tile->winNum));
        number->setVisible(hasStreak(*tile));
    }
    // An existing badge waits three seconds before it moves, a new one only 0.2.
    playBadge(wreath, flash, number, 3);
}

// Monsters

void WorldMapView::monsterDeathCB(RefObject* array)
{
    // Entry 0 is the tile index; 1 and 2 are handed to the monster's animation as its text and its
    // direction number.
    const auto* death = static_cast<ValueArray*>(array);
    const int index = death->getInt(0);
    const auto tag = static_cast<int>(getBatchTag(BatchTagType::MonsterDeath, index));
    Node* node = m_monsterSkeletonLayer->getChildByTag(tag);
    // Ordinary monsters and bosses lie in two layers but share the tag scheme, so the boss layer
    // is searched when the first has no match.
    auto* monster = dynamic_cast<QJFieldMonsterNode*>(node ? node : m_bossSkeletonLayer->getChildByTag(tag));
    if (!monster)
        return;
    monster->setSpineState(death->getText(1), SpineState::death, death->getInt(2), false, nullptr, 1);
    // Sprites around the monster fade within 1.5 seconds, well before the body. Other nodes noted
    // for the tile are left as they are.
    if (const auto parts = m_underNodes.find(index); tileAt(index) && parts != m_underNodes.end())
        for (Node* part : parts->second)
            if (dynamic_cast<Sprite*>(part))
                part->runAction(FadeOut::create(1.5f));
    // The body lies for three seconds and fades for two, so refreshMonster runs about five seconds
    // after the death begins.
    monster->runAction(Sequence::create(
        DelayTime::create(3), FadeOut::create(2),
        ObjectCallback::create(this, &WorldMapView::refreshMonster, BoxedInt::create(index))));
}

void WorldMapView::refreshMonster(RefObject* tileIndex)
{
    const int index = numberIn(tileIndex);
    WorldCityInfo* tile = tileAt(index);
    if (!tile)
        return;
    const bool canDie =
        tile->cityType == WorldCityType::monster || tile->cityType == WorldCityType::monsterCamp;
    // In the meantime the tile may have received a living monster or something else. It is then
    // drawn anew instead of being emptied.
    if (tile->fieldMonsterInfo.currentHp != 0 || !canDie)
        return createCity(*tile);
    // Runs while the tile still carries its monster type; only afterwards is the tile turned into
    // empty ground.
    releaseCity(*tile);
    delBatchItem(BatchTagType::MonsterDeath, index);
    delBatchItem(BatchTagType::MonsterDeathExtra, index);
    tile->subType = WorldCityInfo::noSubType;
    tile->cityType = WorldCityType::empty;
}

void WorldMapView::addAttackParticle(RefObject* dictionary)
{
    const ValueDict* attack = CCCommonUtils::castDict(dictionary);
    const unsigned index = attack->getInt("index");
    // "total" decides how "str" is read: as a prefix to be numbered, or as a recipe.
    for (const std::string& name : attackParticlesOf(attack->getText("str"), attack->getInt("total")))
        if (ParticleSystem* particle = ParticleController::createParticle(name))
        {
            particle->setPosition(static_cast<float>(attack->getInt("x")),
                                  static_cast<float>(attack->getInt("y")));
            // All particles of one attack share the tile's tag, and they are noted with the tile's
            // other parts as well.
            addParticleToBatch(particle, getBatchTag(BatchTagType::MonsterEffectParticle, index));
            m_underNodes[index].emplace_back(particle);
        }
}

// The alliance's rally point

void WorldMapView::onShowMarkLine(RefObject*)
{
    // The old line and flag go first, so this call also clears them when the player has left the
    // alliance or the rally point has been withdrawn, which is stored as 0.
    removeRouteLine(markLineTag);
    if (Node* flag = m_marchMarkBatch->getChildByTag(markLineTag))
        flag->removeFromParent();
    if (!player().isInAlliance() || player().allianceInfo.rallyPoint == 0)
        return;

    // Both points are placed on the player's own server, whichever one the map is showing.
    const auto atHome = [&](int index)
    { return m_map->getViewPointByTilePoint(WorldController::getPointByIndex(index), player().serverId); };
    const Point rally = atHome(player().allianceInfo.rallyPoint);
    if (auto* line = CCLineBatchedSprite::create(atHome(player().allianceInfo.leaderPoint), rally, 25, 10))
    {
        line->setColor({255, 177, 0});
        line->setTag(markLineTag);
        m_routeLineLayer->addChild(line);
    }
    Sprite* flag = CCLoadSprite::createSprite("mark_flag.png");
    // Anchored at the middle of its lower edge, so the foot of the flag stands on the rally point.
    flag->setAnchorPoint({0.5f, 0});
    flag->setPosition(rally);
    flag->setScale(labelScale);
    m_marchMarkBatch->addChild(flag, 0, markLineTag);
}

// Shaking the phone for a monster

void WorldMapView::findMonster(RefObject*)
{
    // Waits a second before onFindMonster looks for a result.
    scheduleOnce(&WorldMapView::onFindMonster, 1);
}

void WorldMapView::onFindMonster(float /*seconds*/)
{
    auto& found = ShakeController::getInstance()->m_monsters;
    bool& isShown = GlobalData::shared()->shakeSearchSent;
    // The flag is global and is set once a monster is shown; while it stays set, further searches
    // end here.
    if (isShown || found.empty())
        return;
    // The monster listed last is taken, and removed from the list so that it is not shown twice.
    const int index = found.back().first;
    found.pop_back();

    // jumpToTile is used to learn where the map would have to lie. The map is then put back and
    // slides there in one second, so the jump itself is not meant to be seen.
    const Point here = m_map->getPosition();
    jumpToTile(WorldController::getPointByIndex(index), false);
    const Point there = m_map->getPosition();
    m_map->setPosition(here);
    m_map->runAction(Sequence::create(MoveTo::create(1, there), DelayTime::create(0.8f),
                                      VoidCallback::create(this, &WorldMapView::popAttackUI)));
    // popAttackUI reads this index 1.8 seconds later, after the slide and the pause.
    m_foundMonsterIndex = index;
    isShown = true;
}

void WorldMapView::popAttackUI()
{
    PopupViewController* popups = PopupViewController::getInstance();
    WorldCityInfo* tile = tileAt(m_foundMonsterIndex);
    // Nothing opens if the tile is gone or such a popup is already in front.
    if (!tile || dynamic_cast<WildMonsterPopUp*>(popups->getCurrentPopupView()))
        return;
    SoundController::sharedSound()->playEffects("world_monster");
    popups->addPopupView(WildMonsterPopUp::create(*tile));
    tellGuide("WL_monster");
}

bool WorldMapView::canShowShakeGuide()
{
    GlobalData* global = GlobalData::shared();
    const WorldController* world = WorldController::getInstance();
    // The guide is held back during the tutorial, when no further march can be sent, on special
    // maps and away from the player's own server, as well as when its switch is 0.
    if (global->shakeGuideValue == 0 || GuideController::share()->isInTutorial() ||
        world->getCurrentMarchCount() >= world->getMaxMarchCount() ||
        world->currentMapType != MapType::normal || !global->playerInfo.isInSelfServer())
        return false;
    PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    // An open popup blocks the guide, except the shake layer itself.
    if (popup && !dynamic_cast<QJShakeLayer*>(popup))
        return false;
    const int lastShown = UserDefaults::shared()->getInt(QJShakeGuideLayer::lastShownKey, -1);
    // -1 means that it has not been shown yet. Otherwise a full 86400 seconds must pass, not
    // merely midnight: last shown at 1000000, it may return from 1086400 on.
    return lastShown == -1 || worldTime() - lastShown >= secondsOfDay;
}

// Storing the time starts the day of rest that canShowShakeGuide checks.
void WorldMapView::onShowShakeGuide(float /*seconds*/)
{
    UIComponent::getInstance()->showShakeGuideLayer();
    UserDefaults::shared()->setInt(QJShakeGuideLayer::lastShownKey, worldTime());
}

// The tapped tile, and fog

void WorldMapView::hidePicture(float /*seconds*/)
{
    // Hides the hero icon on the tapped tile and shows the others, which also brings back the icon
    // of the tile tapped before.
    for (const auto& [index, icon] : m_heroIcons)
        if (icon)
            icon->setVisible(static_cast<int>(index) != m_tappedMainIndex);
}

// Does nothing when no camp sprite stands on the tile.
void WorldMapView::doClearDenseFogEnd(unsigned index)
{
    if (auto* camp = dynamic_cast<CampSprite*>(m_campBatch->getChildByTag(static_cast<int>(index))))
        camp->doClearDense();
}

void WorldMapView::checkAddDenseSprite(unsigned index)
{
    WorldCityInfo* tile = tileAt(index);
    // Also clears an old puff when the tile has lost its fog or is no longer loaded, so this can
    // be called after any change to a tile.
    if (!tile || tile->cityType != WorldCityType::fogged)
        return removeDenseSprite(index);
    const auto tag = static_cast<int>(index);
    // A puff that is already there is kept and no second one is made.
    if (Sprite* puff = m_fogBatch->getChildByTag(tag) ? nullptr : WorldUtils::getDenseFogIcon(*tile))
    {
        puff->setAnchorPoint({0.5f, 0.5f});
        puff->setPosition(viewPointOf(*tile));
        // The index is both depth and tag: puffs of later tiles lie over those of earlier ones,
        // and removeDenseSprite finds them by it.
        m_fogBatch->addChild(puff, tag, tag);
    }
}

// May be called for a tile without a puff.
void WorldMapView::removeDenseSprite(unsigned index)
{
    if (Node* puff = m_fogBatch->getChildByTag(static_cast<int>(index)))
        puff->removeFromParent();
}
