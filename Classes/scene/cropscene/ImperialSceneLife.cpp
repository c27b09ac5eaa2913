/*
 * Keeps up the moving scenery of the city: the alliance's ship, the commanders, the adviser, the
 * remains of a lost defence and the dragon's departure. The parts stand alone, and each can be
 * called again: old nodes are cleared or an existing one is kept. Many handlers take an event
 * object they ignore; refreshCommandAvataor reads a uuid from it to narrow its work to one
 * building. The dragon's flight is one chain, from player data through a skeleton node to a timed
 * move that ends in playDragonFlyEnd.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ParticleBatches.h"
#include "Ext/QJVudovideNode.h"
#include "controller/CityZombieController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/TrainDragonController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/MarchInfo.h"
#include "scene/cropscene/AllianceShip.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/guiExt/NpcTalkView.h"
#include "view/shapes/Particles.h"

// What makes the city look lived in: the alliance's ship, the commanders, the adviser, a fire, the dragon.

namespace
{
constexpr const char* fireFrame = "fireBomb.png";
constexpr const char* soldierFrame = "a010_0_N_attack_0.png";
// Stands for a draw between 80 and 120, so a site can't ask for a real opacity of 0.
constexpr uint8_t flickering = 0; // an opacity drawn by lot

/** After a lost defence. Offsets count from the base. */
struct FireSite
{
    Point base;
    float scale;
    uint8_t opacity;
    Point fire;
    // Pictures of the fallen, each with its offset. They are put into the batch made from
    // soldierFrame's texture, so they have to share that texture.
    std::vector<std::pair<const char*, Point>> fallen;
    // False leaves out the flames only; the fire picture is still placed. Rows that end early get
    // flames at the base in full size.
    bool burns = true;
    Point flames = {};
    float flameScale = 1;
};

constexpr const char* infantry = "a010_0_N_die_4.png";
constexpr const char* rider = "a020_0_N_die_4.png";

const std::vector<FireSite>& fireSites()
{
    // Built once, on the first call. The first row puts its fire picture at (2251, 1100) and its
    // flames at (2301, 1100) with scale 0.2, both counted from (2221, 1100).
    static const std::vector<FireSite> sites = {
        {{2221, 1100},
         1.5f,
         flickering,
         {30, 0},
         {{infantry, {30, 0}}, {infantry, {30, 90}}},
         true,
         {80, 0},
         0.2f},
        {{2800, 1100},
         2,
         120,
         {},
         {{infantry, {40, -15}}, {infantry, {-50, -25}}, {infantry, {8, -30}}, {rider, {-70, 100}}}},
        {{2094, 1654}, 1.5f, 120, {}, {{infantry, {-40, -20}}, {infantry, {80, 90}}, {infantry, {70, 120}}}},
        {{2100, 1982},
         2,
         120,
         {},
         {{infantry, {30, -30}}, {"a020_0_S_die_4.png", {-30, -30}}, {"a030_1_N_die_4.png", {90, -20}}}},
        {{2620, 2230}, 1.5f, 120, {}, {{infantry, {30, -30}}, {infantry, {-30, -30}}}, true, {}, 0.8f},
        {{2402, 2800},
         2,
         120,
         {},
         {{infantry, {30, -30}}, {"a030_1_NW_die_4.png", {50, -10}}, {infantry, {-30, -20}}}},
        {{2800, 638},
         2.5f,
         flickering,
         {},
         {{infantry, {30, -40}},
          {"a030_1_NW_die_4.png", {-50, -10}},
          {"a030_1_NW_die_4.png", {20, -60}},
          {rider, {-80, 40}}}},
        {{576, 1291}, 1.5f, flickering, {}, {}, false}};
    return sites;
}
} // namespace

// The alliance's ship

void ImperialScene::addAllianceShip(bool atPier)
{
    // One ship at a time: a second call keeps the ship that is there.
    if (m_allianceShip || !m_shipNode)
        return;
    m_allianceShip = AllianceShip::create(south);
    if (atPier)
        m_allianceShip->shipStop(southEast);
    m_shipNode->addChild(m_allianceShip);
}

void ImperialScene::removeAllianceShip()
{
    if (m_shipNode)
        m_shipNode->removeAllChildren();
    // Without this, addAllianceShip would take the removed ship for a present one and add no
    // other.
    m_allianceShip = nullptr;
}

void ImperialScene::onAddAllianceShip(RefObject* /*unused*/)
{
    // A tile waiting to be opened goes first, and no ship is added by this call.
    if (FunBuildController::getInstance()->getDelayOpenTileID() != 0)
        FunBuildController::getInstance()->startDelayOpenTile();
    else
        addAllianceShip(false);
}

void ImperialScene::onRemoveAllianceShip(RefObject* /*unused*/)
{
    removeAllianceShip();
}

// People

/** The commanders on the drill grounds. A school's effect names one, and that one shines. */
void ImperialScene::refreshCommandAvataor(RefObject* effect)
{
    const auto* data = dynamic_cast<ValueDict*>(effect);
    // An empty uuid, also the result of a missing effect, refreshes the commanders on the whole
    // range of drill grounds.
    const std::string uuid = data ? data->getText("uuid") : "";
    for (const auto& [key, building] : m_buildItems)
    {
        const FunBuildInfo* info = building->getBuildInfo();
        if (!info || !info->isUnlocked || info->pos < 21 || info->pos > 25)
            continue;
        const int end = info->schoolEffectEndTime;
        // An effect that ends exactly now is already over and counts as kind 0.
        const int kind = end > serverTime() ? info->schoolEffect : 0;
        building->checkChangeAvataor(end);
        building->addDragonCDBar(end);
        const bool isNamed = !uuid.empty() && uuid == info->uuid;
        // The end time and bar were updated for each ground passed so far, but with a uuid only
        // the named one gets a new avatar, and the loop stops there.
        if (uuid.empty() || isNamed)
            building->setCommanderAvataor(kind, CCCommonUtils::getSchoolIconByType(kind, info->pos, 1),
                                          isNamed ? 1 : 0);
        if (isNamed)
            return;
    }
}

void ImperialScene::doGhostNumChange(RefObject* number)
{
    // Finds the first key of the type or the next one above. For a type 7 the search starts at
    // 7000, and a hit at 8003 belongs to another type, hence the second check.
    const auto house = m_buildItems.lower_bound(FunBuildController::hallOfSpirits * 1000);
    if (house != m_buildItems.end() && house->first / 1000 == FunBuildController::hallOfSpirits)
        house->second->doGhostBuildAnimation(number);
}

void ImperialScene::getFriendsData()
{
    auto* friends = FriendsController::getInstance();
    // Data already loaded is only checked for new requests; otherwise it is fetched.
    if (friends->m_hasFriendsData)
        friends->checkHasNewApplyForMe();
    else
        friends->startGetFriendsData();
}

void ImperialScene::createCityZombie()
{
    CityZombieController* zombies = CityZombieController::enable() ? CityZombieController::create() : nullptr;
    if (zombies)
        m_touchLayer->addChild(zombies, 1000);
}

/** The adviser speaks when the player has left the city alone for ten minutes. */
void ImperialScene::onShowTalkView(RefObject* /*unused*/)
{
    constexpr int patience = 600;
    // The idle count isn't reset by these returns, so the adviser can speak at a later call, once
    // the tutorial or the popup is gone.
    if (m_talkIdle < patience || GuideController::share()->isInTutorial() ||
        PopupViewController::getInstance()->getCurrViewCount() > 0)
        return;
    const std::string tip = FunBuildController::getInstance()->getTalkTips();
    if (tip.empty())
        return;
    if (NpcTalkView* view = NpcTalkView::create(tip))
        openPopup(view);
    reSetTalkTime();
}

// A lost defence

void ImperialScene::addDefenseFailEffect()
{
    // Cleared first so that repeated calls don't pile up, and before the check on the pictures, so
    // the old scene goes even if no new one can be built.
    m_failEffectNode->removeAllChildren();
    const SpriteFrame* fire = CCLoadSprite::getSF(fireFrame);
    const SpriteFrame* soldier = CCLoadSprite::getSF(soldierFrame);
    if (!fire || !soldier)
        return;
    // The two frames only supply textures here. Each batch draws from one texture, so fires and
    // soldiers need one apiece; the soldiers are added second and lie above.
    SpriteBatch* fires = SpriteBatch::createWithTexture(fire->getTexture());
    SpriteBatch* soldiers = SpriteBatch::createWithTexture(soldier->getTexture());
    m_failEffectNode->addChild(fires);
    m_failEffectNode->addChild(soldiers);

    ParticleBatches batches;
    // An index counted from 0, so it means the second site, at (2800, 1100).
    constexpr size_t siteWithSmoke = 1;
    for (size_t i = 0; i < fireSites().size(); ++i)
    {
        const FireSite& site = fireSites()[i];
        Sprite* bomb = CCLoadSprite::createSprite(fireFrame);
        bomb->setScale(site.scale);
        bomb->setOpacity(site.opacity == flickering
                             ? static_cast<uint8_t>(GlobalData::shared()->getRand(80, 120))
                             : site.opacity);
        bomb->setPosition(site.base + site.fire);
        fires->addChild(bomb);
        for (const auto& [picture, offset] : site.fallen)
        {
            Sprite* fallen = CCLoadSprite::createSprite(picture);
            fallen->setPosition(site.base + offset);
            soldiers->addChild(fallen);
        }
        // The loop doesn't start for a site that doesn't burn. A part that can't be created is
        // skipped and the rest still appear.
        for (int part = 1; site.burns && part <= 5; ++part)
        {
            ParticleSystem* flames =
                ParticleController::createParticle(CCCommonUtils::format("WarFire_%d", part));
            if (!flames)
                continue;
            flames->setScale(site.flameScale);
            flames->setPosition(site.base + site.flames);
            batches.add(flames, m_failEffectNode);
        }
        if (i == siteWithSmoke)
            addParticles(m_failEffectNode, "CombustionUI_", 2, site.base);
    }
}

// The dragon leaves for a march

void ImperialScene::playDragonFlyOutCity(RefObject* /*unused*/)
{
    auto* dragons = TrainDragonController::getInstance();
    if (!dragons->initDragonVector() || dragons->m_dragonList.empty())
        return;
    const TrainDragonInfo dragon = dragons->m_dragonList.front();
    const std::string shape = CCCommonUtils::getPropById("exp_" + std::to_string(dragon.level), "shape");
    // Counts from 1, and an empty shape means the first look.
    const size_t look = shape.empty() ? 1 : static_cast<size_t>(wholeOf(shape));
    const auto looks = CCCommonUtils::splitString(
        CCCommonUtils::getPropById("dragon_" + std::to_string(dragon.itemid), "dragonicon"), "|");
    std::vector<std::string> fields;
    // Keeps 0 and numbers past the end out of the list: with "2;a|2;b", shape 2 gives the fields 2
    // and b, while shape 3 leaves them empty.
    if (look >= 1 && look <= looks.size())
        fields = CCCommonUtils::splitString(looks[look - 1], ";");

    const int tag = dragon.itemid;
    constexpr int skeleton = 2;
    if (fields.size() > 1 && wholeOf(fields[0]) == skeleton)
    {
        // Takes away the node of an earlier flight, which playDragonFlyEnd only hides.
        m_effectLayer->removeChildByTag(tag);
        // Static, so it lives on after this call, while the node is still flying.
        static MarchInfo noMarch;
        QJVudovideNode* node = QJVudovideNode::create(noMarch, 1);
        if (!node || !QJVudovideNode::isDragonSkeExit(fields[1]))
            return;
        node->setScaleX(-1);
        m_effectLayer->addChild(node, 0, tag);
        // Starts at the dragon's building if there is one; otherwise the node keeps its default
        // position.
        if (Node* place = m_dragonBuild1 ? m_dragonBuild1->getDragonNode() : nullptr)
            node->setPosition(place->getPosition());
        constexpr int flying = 21;
        constexpr int dragonMode = 1;
        node->setSpineState(fields[1], flying, node->getDirection(), true, nullptr, 5, dragonMode);
    }
    // Looked up by tag because the block above may have been skipped. With no child of that tag
    // nothing flies.
    Node* flier = m_effectLayer->getChildByTag(tag);
    if (!flier)
        return;
    const Size city = m_effectLayer->getContentSize();
    // Flies to the middle of the layer's right edge in 5, and only then calls playDragonFlyEnd.
    flier->runAction(Sequence::create(MoveTo::create(5, {city.width, city.height / 2}),
                                      NodeCallback::create(this, &ImperialScene::playDragonFlyEnd)));
    flier->setRotation(-20);
}

void ImperialScene::playDragonFlyEnd(Node* dragon)
{
    // Hidden but not removed: the node stays in the effect layer under its tag until a later
    // flight of the same dragon replaces it.
    dragon->setVisible(false);
}
