/*
 * Chooses the particles that a building type shows all the time, those that an event adds, and the
 * glitter of the castle's skin, and takes them all back together with the people in front of the
 * building. drowEffectSpr leads to onShowParticle for the lasting ones, while onShowParticleByType
 * handles events and hands unknown kinds to BuildNode. Lasting, special, forge fire and skin
 * particles are kept apart, so one group can be hidden without the others. What is started here on
 * a timer or kept in a member has to be undone in takeBackEffects.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ScalarIn.h"
#include "controller/DynamicResourceController.h"
#include "controller/FunBuildController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/SpriteFrame.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"

// Smoke, fire and glitter over a building, and who walks in front of it.

namespace
{
/** What is collected there are no soldiers. */
bool makesGoods(int type)
{
    return type == FunBuildController::forge || type == FunBuildController::workshop;
}
} // namespace

void FunBuild::takeBackEffects()
{
    onHideParticle();
    onHideSpeParticle();
    // The forge fire has its own timer as well as its particles, so hiding particles alone would
    // not end it.
    stopForgeFire();
    removeSkinParticles();
    // The blood hangs on the running scene, not on this building, so it would not vanish with the
    // building's own nodes. Clearing the pointers matters too, because addFuMoUIEffect and
    // showZombieAndBlood test them before making a new node.
    for (CCSafeObject<Node>* node : {&m_fuMoNode, &m_zombieBlood})
    {
        if (*node)
            (*node)->removeFromParent();
        *node = nullptr;
    }
    if (m_dragonCDBar)
        m_dragonCDBar->removeFromParent();
    m_dragonCDBar = nullptr;
    // The people are told to go before the array lets go of them, since nothing else here refers
    // to them afterwards.
    for (Person* person : m_personArray)
        person->onPersonDelete();
    m_personArray.clear();
}

// What a type always shows

void FunBuild::drowEffectSpr(int zOrder, int number)
{
    // A market without a batch node ends up in onShowParticle, which has no case for it and so
    // shows nothing.
    if (type() == FunBuildController::market && m_batchNode)
    {
        Sprite* glint = Sprite::create();
        CCCommonUtils::makeTwoAnimatSpr(glint, "tanhua_%d.png", 7, 1, 0.2f, 0);
        glint->setPosition(corner() + Point(30, -10));
        // The factor 1000 leaves room for the pieces of one building: zOrder 3 and number 7 give
        // 3007, still below 4000, where the next zOrder begins. The guard below is sorted in the
        // same way.
        m_batchNode->addChild(glint, zOrder * 1000 + number);
        m_sprArray->add(glint);
    }
    else if (type() != FunBuildController::mainCity) // its particles are those of a fire
        onShowParticle();
}

void FunBuild::drowPersonSpr(int zOrder, int number)
{
    if (type() != FunBuildController::guardhouse)
        return;
    if (Person* guard =
            Person::create(m_parentX - 30, m_parentY + 20, m_batchNode, zOrder * 1000 + number,
                           {{100, -50}, {100, 50}, {-100, -50}, {-100, 50}}, 3, -1, Person::soldier))
        m_personArray.emplace_back(guard);
}

void FunBuild::onShowParticle()
{
    const std::vector<std::string> invitation = numbered("Collection_Loop_", 3, 4); // to a first tap
    switch (type())
    {
    // drowEffectSpr leaves the main city out, so the fire does not start with the ordinary drawing
    // but when onShowParticle is called for it directly.
    case FunBuildController::mainCity:
        for (const Point& place : {Point(270, 210), Point(20, 180), Point(180, 200), Point(120, 80),
                                   Point(360, 200), Point(220, 300)})
            showParticles(numbered("CityFire_", 1, 4), place);
        // Posted once, after the flames have been set at all the places.
        post("msg_show_city_fire");
        break;
    case FunBuildController::academy:
        // Both the glow and the invitation depend on the first tap being still open; after it the
        // academy shows neither.
        if (!FunBuildController::getInstance()->isFirstClickBuild(FunBuildController::academy))
            break;
        showParticles(numbered("Research_", 1, 2), {145, 210});
        showParticles(invitation, {145, 120});
        break;
    case FunBuildController::temple:
        showParticles(numbered("Temple_", 1, 8), {100, 130});
        showParticles({"TempleStar"}, {50, 130});
        showParticles({"TempleStar"}, {150, 130});
        break;
    case FunBuildController::forge:
        for (const Point& chimney : {Point(215, 135), Point(60, 170), Point(115, 190)})
            showParticles(numbered("Smoke_", 1, 2), chimney);
        showForgeFire();
        // The fire is shown at once and then again every 6 seconds, until stopForgeFire ends the
        // timer.
        schedule(&FunBuild::showForgeFire, 6);
        break;
    case FunBuildController::workshop:
        showParticles(numbered("ArmySpray_", 1, 3), {190, 35});
        break;
    case FunBuildController::drillGround:
        // The smoke belongs to a place that is still locked. An unlocked drill ground, or one
        // without m_info, shows nothing here.
        if (!m_info || m_info->isUnlocked)
            break;
        if (m_yanNode)
            showParticles({"Fyan_1", "Fyan_3"}, m_yanNode->getPosition());
        // Of the locked drill grounds, the one at position 22 alone invites a tap.
        if (m_info->pos == 22)
            showParticles(invitation, {170, 190});
        break;
    case FunBuildController::hallOfSpirits:
        if (FunBuildController::getInstance()->isFirstClickBuild(FunBuildController::hallOfSpirits))
            showParticles(invitation, {280, 300});
        break;
    default:
        break;
    }
}

void FunBuild::stopForgeFire()
{
    // The timer goes first; hiding the particles alone would last only until its next tick.
    unschedule(&FunBuild::showForgeFire);
    onHideForgeFirePar();
}

void FunBuild::playsacfriceEffect()
{
    showSpeParticles({"shuye"}, {135, 180});
}

// What an event shows

void FunBuild::onShowParticleByType(int kind)
{
    // The workshop's finished goods are special particles. Clearing them on whatever kind arrives
    // keeps a second notice from piling them up and removes them when another state begins.
    if (type() == FunBuildController::workshop)
        onHideSpeParticle();
    // Kind 1 for a building that trains soldiers fails this test and goes on to BuildNode, like
    // the kinds not named here.
    if (kind == 1 && makesGoods(type()))
        showReadyGoods();
    else if (kind == 6)
        showParticles({"SML_shanguang1"}, {135, 180});
    else if (kind == 8) // another commander
        showSpeParticles(numbered("MallBag_", 1, 3), {static_cast<float>(m_mainNodeW / 2), 280});
    else
        BuildNode::onShowParticleByType(kind);
}

void FunBuild::showReadyGoods()
{
    if (type() == FunBuildController::forge)
    {
        // The working fire and smoke have to end before the finished goods are shown, as the timer
        // would otherwise light the fire again over them.
        stopForgeFire();
        onHideParticle();
        showParticles(numbered("Smithy_", 1, 3), {static_cast<float>(m_mainNodeW / 2), 100});
    }
    else
    {
        // This branch is the workshop's, because onShowParticleByType comes here just for the
        // forge and the workshop.
        struct Green
        {
            const char* name;
            Color4F start, end;
        };
        for (const Green& green : {Green{"ManualWorkshop_1", {0.4f, 1, 0, 0.4f}, {0, 0, 0, 0}},
                                   Green{"ManualWorkshop_2", {0.6f, 1, 0, 0.4f}, {0, 0, 0, 0}},
                                   Green{"ManualWorkshop_3", {1, 1, 1, 0.4f}, {0.8f, 1, 0.4f, 0}}})
        {
            ParticleSystem* light = ParticleController::createParticle(green.name, corner() + Point(93, 48));
            if (!light)
                continue;
            // Replaces the colours that the particle brings with it. Alpha falls from 0.4 to 0, so
            // the lights fade out as they age.
            light->setStartColor(green.start);
            light->setEndColor(green.end);
            addSpeParticleToBatch(light);
        }
    }
}

// Collected soldiers

void FunBuild::onPlayParticle()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (!city || makesGoods(type()))
        return;
    // The particles fly in the city scene's own layer, so the middle of the building's upper edge
    // is converted to screen coordinates first.
    const Point top = city->onGetSceenPt(static_cast<float>(m_parentX + m_mainNodeW / 2),
                                         static_cast<float>(m_parentY + m_mainNodeH));
    city->onFlyTroopParticle(static_cast<int>(top.x), static_cast<int>(top.y), ImperialScene::onlyPower);
    // Traps add power but do not march, so no troops move for them.
    if (type() != FunBuildController::trapWorkshop)
        city->onPlayMoveTroops(m_buildingKey);
}

void FunBuild::playCollectSoldier(RefObject* key)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // Dividing by 1000 strips the running number from a key: 417000003 gives 417000. The building
    // is therefore matched by its type, and its own m_buildingKey is what it passes on.
    if (city && numberIn(key) / 1000 == type() && !makesGoods(type()) &&
        type() != FunBuildController::trapWorkshop)
        city->onPlayMoveTroops(m_buildingKey);
}

// The castle's skin

/**
 * The skin's configuration: "pcnt" entries "p1", "p2" ... of the form "name,name,dx,dy", and under "bpt"
 * where their files are ("0": downloaded) and a frame of their sheet, as "flag|frame".
 */
void FunBuild::addCustomSkinParticle()
{
    ToolController* tools = ToolController::getInstance();
    if (!tools->canChangeSkin() || !m_skinSpr || !m_parentLayer)
        return;
    const auto valueOf = [&config = tools->m_customSkinConfig](const std::string& key)
    {
        // A missing entry reads as an empty text, so an incomplete configuration fails the checks
        // below instead of needing its own test.
        const auto found = config.find(key);
        return found == config.end() ? std::string() : found->second;
    };
    const std::string source = valueOf("bpt");
    const size_t bar = source.find('|');
    // "0|a.png" gives the frame "a.png". Without a bar there is no frame, and the method stops
    // before it touches anything.
    const std::string frame = bar == std::string::npos ? "" : source.substr(bar + 1);
    const int count = wholeOf(valueOf("pcnt"));
    if (count <= 0 || frame.empty())
        return;
    // Done only after the configuration has been checked, so a faulty one leaves the present
    // particles alone. Without this step a second call would add another batch on top.
    removeSkinParticles();
    // A batch draws its particles with a single texture, so the sheet of the given frame must be
    // the one that the particles use.
    m_skinParBatch = ParticleBatchNode::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    m_parentLayer->addChild(m_skinParBatch);

    const auto load = [isDownloaded = source.starts_with("0|")](const std::string& name) -> ParticleSystem*
    {
        if (name.find("..") != std::string::npos) // a pack names no files outside its folder
            return nullptr;
        if (!isDownloaded)
            return ParticleController::createParticle(name);
        return ParticleController::createParticleForLua(
            DynamicResourceController::getInstance()->getDownloadPath() + "skinparticle/" + name);
    };
    for (int entry = 0; entry < count; ++entry)
    {
        // The entries count from 1. "a,b,10,-20" has four parts: the first two are names, and the
        // last two give the offset (10, -20) that both share. With two parts or fewer there is no
        // name left, and the entry is skipped.
        const auto parts = CCCommonUtils::splitString(valueOf("p" + std::to_string(entry + 1)), ",");
        if (parts.size() <= 2)
            continue;
        const size_t names = parts.size() - 2;
        const Point offset(static_cast<float>(wholeOf(parts[names])),
                           static_cast<float>(wholeOf(parts[names + 1])));
        for (size_t i = 0; i < names; ++i)
        {
            // A particle that cannot be loaded is left out, and the rest of the entry still
            // appears.
            if (ParticleSystem* particle = load(parts[i]))
            {
                particle->setPosition(m_skinSpr->getPosition() + offset);
                m_skinParBatch->addChild(particle);
            }
        }
    }
}

void FunBuild::removeSkinParticles()
{
    if (m_skinParBatch)
        m_skinParBatch->removeFromParent();
    // Clearing the member makes the call repeatable, which both takeBackEffects and
    // addCustomSkinParticle rely on.
    m_skinParBatch = nullptr;
}
