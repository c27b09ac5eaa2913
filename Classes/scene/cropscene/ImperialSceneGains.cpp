/*
 * Makes icons, texts and sparks fly when the player gains something. Where a building or a zombie
 * is the source, its place in the city goes through onGetSceenPt to become a place on the screen,
 * and the amount gained decides how many icons leave from there. Power and experience take two
 * steps: flyBall picks the kind, onFlyTroopParticle notes place and kind and posts a notice, and
 * playFlyTroopParticle uses that note up and draws the trails.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFloatingText.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/particle/ParticleSystem.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FlyCell.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// What flies from the city to the head-up display when the player gains something.

namespace
{
using enum FunBuildController::Type;

/** Points are those of the display's collect node, in the window's upper-left corner. */
struct Harvest
{
    int buildingType;
    // The resource's number, matched against the mode of onFlyOutPut and the reward kind of
    // sendTaskResource.
    int kind;
    const char* sound;
    const char* pictures;
    Point target;
};

// No kind appears twice, so a search by kind has one answer at most. Targets are unstretched; the
// callers multiply them by screenZoom.
const Harvest harvests[] = {{farm, 3, "harvest_farm", "Food", {220, -60}},
                            {lumberMill, 0, "harvest_wood", "Wood", {120, -40}},
                            {ironMine, 2, "harvest_iron", "Iron", {320, -40}},
                            {quarry, 1, "harvest_mithril", "Stone", {430, -40}}};
} // namespace

void ImperialScene::sendWood(const Point& start, const Point& end, int value)
{
    // One icon for each full hundred, but at least one and at most five: 50 sends 1, 350 sends 3
    // and 900 sends 5.
    sendIcons(start, end, 0, "Wood", 4, std::clamp(value / 100, 1, 5));
}

// The mode has two uses: -1 and -2 start the building's own output effect, while 0 to 3 name a
// resource by its kind in harvests.
void ImperialScene::onFlyOutPut(int buildKey, int value, int mode)
{
    FunBuild* building = nodeOf(buildKey);
    if (!building)
        return;
    if (m_flyArrow->isVisible())
        stopArrowClick();
    constexpr int everything = -1;
    constexpr int knownAmount = -2;
    if (mode == everything)
        building->onFlyOutPut();
    else if (mode == knownAmount)
        building->onFlyOutPutByValue(value);

    // A resource building sends its own kind, the others what they give back.
    const auto* harvest =
        std::ranges::find_if(harvests, [buildKey, mode](const Harvest& one)
                             { return buildKey / 1000 == one.buildingType || mode == one.kind; });
    // As -1 and -2 are no kinds in the table, only the building's type decides in those modes.
    // Without a matching row there is neither a sound nor an icon.
    if (harvest == std::end(harvests))
        return;
    SoundController::sharedSound()->playEffects(harvest->sound);
    const Point corner = building->getParent()->getPosition();
    const Point start = onGetSceenPt(corner.x + static_cast<float>(building->m_mainNodeW / 2),
                                     corner.y + static_cast<float>(building->m_mainNodeH / 2));
    sendIcons(fromTop(start), harvest->target * screenZoom(), harvest->kind, harvest->pictures, 5,
              iconsFor(value));
}

/** From the card of a quest's reward; only what the display counts flies. */
void ImperialScene::sendTaskResource(int kind, const Point& start)
{
    constexpr int count = 10;
    const float stretch = screenZoom();
    // Gold has no row in harvests and so brings its own target. The number of icons is fixed, as
    // the size of the reward isn't passed in.
    if (kind == RewardController::gold)
        sendIcons(start, Point(590, -40) * stretch, RewardController::gold, "Gold", 5, count);
    const auto* harvest = std::ranges::find(harvests, kind, &Harvest::kind);
    if (harvest != std::end(harvests))
        sendIcons(start, harvest->target * stretch, kind, harvest->pictures, 5, count);
}

void ImperialScene::onFlyTxt(int buildKey, const std::string& text)
{
    if (FunBuild* building = nodeOf(buildKey))
        building->flyTxt(text, m_effectLayer);
}

void ImperialScene::onFlyClickTxt(int buildKey, const std::string& text)
{
    if (FunBuild* building = nodeOf(buildKey))
        building->onFlyClickTxt(text, m_effectLayer);
}

/** The zombie may be gone by now: the text doesn't hang on it. */
void ImperialScene::onFlyOutPutZombie(Node* zombie, int buildType, int value)
{
    if (!m_touchLayer || !zombie)
        return;
    // Gold is shown in hundreds, rounded down: 1250 reads as +12, while sendWood still gets 1250
    // and sends five icons.
    CCCommonUtils::flyUiResText("+" + std::to_string(buildType == goldMine ? value / 100 : value),
                                m_effectLayer,
                                zombie->getPosition() - zombie->getAnchorPointInPoints() + Point(140, 60),
                                {0, 255, 0}, FloatingTypeEnum::shortRise, 30);
    sendWood(fromTop(onGetSceenPt(zombie->getPositionX(), zombie->getPositionY())),
             buildType == lumberMill ? Point(100, -40) : Point(), value);
}

void ImperialScene::onFlyOutPutZombie(Node* parent, SpriteBatch* batch, const Point& start, int buildType,
                                      int value, int /*unused*/)
{
    if (m_flyArrow->isVisible())
        stopArrowClick();
    const Size window = Director::shared()->getWinSize();
    const float stretch = screenZoom();
    // Built on each call because the targets depend on the stretch and the window. They differ
    // from those in harvests, and gold is added, with a target near the window's upper-right
    // corner that isn't stretched.
    const Harvest ways[] = {{farm, 3, "harvest_farm", "Food", Point(335, -60) * stretch},
                            {lumberMill, 0, "harvest_wood", "Wood", Point(265, -40) * stretch},
                            {ironMine, 2, "harvest_iron", "Iron", Point(430, -40) * stretch},
                            {quarry, 1, "harvest_mithril", "Stone", Point(490, -40) * stretch},
                            {goldMine, 5, "harvest_mithril", "Gold", {window.width - 50, window.height}}};
    const auto* found = std::ranges::find(ways, buildType, &Harvest::buildingType);
    const bool isKnown = found != std::end(ways);
    if (isKnown)
        SoundController::sharedSound()->playEffects(found->sound);
    // An unknown type still sends icons, but without a sound, with the food pictures and to the
    // default point.
    const Harvest way = isKnown ? *found : Harvest{buildType, 0, "", "Food", {}};
    // Each icon starts 0.2 after the one before, so the third waits 0.4.
    for (int i = 0; i < iconsFor(value); ++i)
        if (FlyCell* icon = FlyCell::create(start, way.target, way.kind, way.pictures, 5, batch,
                                            static_cast<float>(i) * 0.2f))
            parent->addChild(icon);
}

void ImperialScene::onFlyOutPutZombieToBuild(Node* zombie, int slot, int /*buildType*/, int value)
{
    // Looked up before the check, since the slot's position plus a fixed offset is the target; an
    // unknown slot ends the call.
    const Node* place = slotNode(slot);
    if (!m_touchLayer || !zombie || !place)
        return;
    sendWood(fromTop(onGetSceenPt(zombie->getPositionX(), zombie->getPositionY())),
             fromTop(onGetSceenPt(place->getPositionX() + 140, place->getPositionY() + 190)), value);
}

// Power and experience

void ImperialScene::flyBall(int buildKey, int mode, bool /*unused*/)
{
    const FunBuild* node = nodeOf(buildKey);
    const auto& buildings = GlobalData::shared()->buildingMap;
    const auto found = buildings.find(buildKey);
    if (!node || found == buildings.end())
        return;
    const FunBuildInfo& building = found->second;
    // A level without an entry counts as power 0.
    const auto atLevel = building.powers.find(building.level);
    const int power = atLevel == building.powers.end() ? 0 : atLevel->second;
    constexpr int upgraded = 0;
    constexpr int researched = 1;
    // Only an upgrade changes the player's total. onPowerADD comes in with mode 1 and just shows
    // the effect.
    if (mode == upgraded)
    {
        player().buildingPower += power;
        post(ArmyController::collectSoldierAddPower);
    }
    const Point corner = node->getParent()->getPosition();
    const Point place = onGetSceenPt(corner.x + static_cast<float>(node->m_mainNodeW / 2),
                                     corner.y + static_cast<float>(node->m_mainNodeH / 2));
    int kind = onlyPower;
    // Equal answers mean both or neither, and either way both kinds fly: oldExp 0 with power 0 is
    // treated like 20 with 50. What remains is experience alone, or power alone as preset.
    if (mode != researched && (building.oldExp > 0) == (power > 0))
        kind = experienceAndPower;
    else if (mode != researched && building.oldExp > 0)
        kind = onlyExperience;
    onFlyTroopParticle(static_cast<int>(place.x), static_cast<int>(place.y), kind);
}

void ImperialScene::onFlyTroopParticle(int x, int y, int kind)
{
    m_flyTroopX = static_cast<float>(x);
    m_flyTroopY = static_cast<float>(y);
    // Set, not added up: a second gain before the sparks play replaces the first.
    m_flyTroopCount = 1;
    m_flyTroopType = kind;
    UIComponent* hud = UIComponent::getInstance();
    if (!hud)
        return;
    constexpr int effects[] = {3, 2, 1}; // as the display numbers them
    // The range check guards the index, so the kinds from experienceAndPower to onlyExperience
    // must stay within 0 to 2. Other kinds give 0.
    hud->m_flyEffectKind = kind >= experienceAndPower && kind <= onlyExperience ? effects[kind] : 0;
    post("flyAddExpEffect");
}

void ImperialScene::onPowerADD(RefObject* /*power*/)
{
    // The amount passed in isn't read. The effect starts at the highest academy, and without one
    // nothing flies.
    const int key = FunBuildController::getInstance()->getMaxLvBuildByType(academy);
    if (key > 0)
        flyBall(key, 1, false);
}

void ImperialScene::playFlyTroopParticle(float /*unused*/)
{
    if (m_flyTroopCount < 1)
        return;
    --m_flyTroopCount;
    // Each test excludes one kind instead of naming one, so experienceAndPower passes both and
    // sends two sets of trails.
    if (m_flyTroopType != onlyExperience)
        sendSparks(true);
    if (m_flyTroopType != onlyPower)
        sendSparks(false);
}

void ImperialScene::sendSparks(bool isPower)
{
    const Point target(isPower ? 150 : 0, Director::shared()->getWinSize().height - 80);
    // Three trails start side by side and meet at one target: for a noted x of 400 they leave from
    // 220, 400 and 580.
    for (const float aside : {-180, 0, 180})
        sendTrail(isPower, {m_flyTroopX + aside, m_flyTroopY}, target, 3);
}
