/*
 * Works out what a resource building yields, collects trained soldiers at once when told to, and
 * lets gains fly up from the building. The resources table ties a building type to its output
 * effect, its harvest animation and the interval of its flying output; resourceOf returns null for
 * other types. Numbers from taps do not appear directly: onFlyClickTxt lays them out and queues
 * them, and releaseClickText sends them off one by one on a timer.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "controller/FunBuildController.h"
#include "controller/SpeedUpControl.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "view/popup/buildings/HarvestSkillAni.h"

#include <algorithm>

// What a building has made, and what flies up from it.

namespace
{
constexpr Color3B gain = {0, 255, 0};

// One row for a building type that yields a resource. The reminder is the interval at which
// onStartFlyOutPut repeats onFlyOutPut.
struct Resource
{
    int buildingType;
    int outputEffect;
    int harvestKind;
    float reminder; // seconds
};

constexpr Resource resources[] = {{FunBuildController::lumberMill, EffectId::woodOutput, 0, 30},
                                  {FunBuildController::quarry, EffectId::stoneOutput, 1, 720},
                                  {FunBuildController::ironMine, EffectId::ironOutput, 2, 180},
                                  {FunBuildController::farm, EffectId::foodOutput, 3, 30}};

const Resource* resourceOf(int buildingType)
{
    // A search that finds nothing ends at std::end, which is turned into null so that callers can
    // simply test the pointer.
    const auto* found = std::ranges::find(resources, buildingType, &Resource::buildingType);
    return found == std::end(resources) ? nullptr : found;
}

/** The pictures of a number: what a tap has collected, or the seconds that it has saved. */
std::vector<std::string> generateNum(const std::string& text)
{
    // The text "25" becomes plus, 2, 5 when taps collect, and minus, 2, 5, time sign when they
    // save seconds. Spaces are dropped because there is no picture for them.
    const bool collects = SpeedUpControl::getInstance()->clickBuildToGetRes();
    std::vector<std::string> names = {collects ? "com1001_green_plus.png" : "com1001_green_sub.png"};
    for (const char character : text)
        if (character != ' ')
            names.push_back(CCCommonUtils::format("com1001_green_%c.png", character));
    if (!collects)
        names.emplace_back("com1001_green_time.png");
    return names;
}
} // namespace

void FunBuild::onCheckOutPut()
{
    const Resource* resource = resourceOf(type());
    // When something is missing, m_outPut keeps its former value. The size check protects the read
    // of paras[1] below.
    if (!GlobalData::shared()->initFinished || !m_info || !resource || m_info->paras.size() < 2)
        return;
    // The effect is a percentage on top of 100: with 25, a base of 800 gives 1000. An effect below
    // -100 is held at 0, so the output never turns negative. Fractions are cut off.
    const double percent = std::max(0.f, CCCommonUtils::getEffectValueByNum(resource->outputEffect) + 100);
    m_outPut = static_cast<int>(wholeOf(m_info->paras[1]) * percent / 100);
}

/** The text is "key;flag". With the flag 1 the soldiers are collected at once, too. */
void FunBuild::quickProduceTroop(RefObject* text)
{
    const std::string notice = textIn(text);
    LOG_INFO("%s", notice.c_str());
    const std::vector<int> parts = numbersOf(notice);
    // The key in the notice picks out the building it is meant for; with any other key nothing
    // happens.
    if (parts.empty() || parts[0] != m_buildingKey)
        return;
    // Must come before the test of m_buildState below, which needs the state to exist for the
    // automatic click.
    addFunBuildState();
    if (type() != FunBuildController::trapWorkshop)
        playTimeline("TrainingLoop");
    if (parts.size() < 2 || parts[1] != 1 || !m_buildState)
        return;
    // Set just for the length of the click, so that code reached through it can tell a quick
    // collection from a tap by the player.
    m_isQuickTroop = true;
    m_buildState->autoClickRecBtn();
    m_isQuickTroop = false;
    onRemoveBuildState(BoxedInt::create(m_buildingKey));
}

// The lord's skill that pays out hours of output

void FunBuild::showHarvestAni(RefObject* seconds)
{
    // The base class comes first, and m_harvestSeconds is looked at only afterwards. Zero seconds
    // end the show here.
    BuildNode::showHarvestAni(seconds);
    const Resource* resource = resourceOf(type());
    if (!m_info || m_harvestSeconds == 0 || !resource)
        return;
    if (Node* harvest = HarvestSkillAni::create(resource->harvestKind))
    {
        harvest->setScale(0.5f);
        m_centerNode->addChild(harvest);
    }
    scheduleOnce(&FunBuild::showFlyOut, 2.4f);
}

// Texts

void FunBuild::flyTxt(const std::string& text, Node* parent)
{
    if (m_spr)
        CCCommonUtils::flyUiResText(text, parent,
                                    m_spr->getPosition() + Point(0, m_spr->getContentSize().height / 2 + 100),
                                    gain, FloatingTypeEnum::jump, 26);
}

void FunBuild::onFlyClickTxt(const std::string& text, Node* /*parent*/)
{
    if (!m_spr)
        return;
    std::vector<CCSafeObject<Sprite>> group;
    float width = 0;
    for (const std::string& name : generateNum(text))
    {
        group.emplace_back(CCLoadSprite::createSprite(name));
        width += group.back()->getContentSize().width;
    }
    // Half of the total width to the left centres the row over the building. Pictures 20, 10 and
    // 30 wide start at -30 and have their middles at -20, -5 and 15.
    Point place = m_spr->getPosition() + Point(-width / 2, m_spr->getContentSize().height / 2 + 100);
    for (Sprite* sprite : group)
    {
        const float half = sprite->getContentSize().width / 2;
        place.x += half;
        sprite->setPosition(place);
        place.x += half;
    }
    // The sprites have no parent yet, so the queue holds them until releaseClickText adds them to
    // the layer.
    m_flyQueue.push_back(group);
    // One timer serves the whole queue. The flag keeps further taps from scheduling it again while
    // it runs.
    if (!m_flyScheduled)
        schedule(&FunBuild::releaseClickText, 0.2f);
    m_flyScheduled = true;
}

void FunBuild::releaseClickText(float /*unused*/)
{
    // The timer stops one tick after the last group: three groups leave on ticks one to three, and
    // the fourth finds the queue empty. Clearing the flag lets the next tap start it again.
    if (m_flyQueue.empty())
    {
        unschedule(&FunBuild::releaseClickText);
        m_flyScheduled = false;
        return;
    }
    for (Sprite* sprite : m_flyQueue.front())
    {
        // Without a layer the group is dropped unseen, as it is erased from the queue below all
        // the same.
        if (!m_parentLayer)
            break;
        m_parentLayer->addChild(sprite);
        sprite->runAction(Sequence::create(
            MoveBy::create(0.5f, {0, 140}),
            Spawn::create(FadeOut::create(0.25f), MoveBy::create(0.25f, {0, 50})), RemoveSelf::create()));
    }
    m_flyQueue.erase(m_flyQueue.begin());
}

void FunBuild::onStartFlyOutPut()
{
    const Resource* resource = resourceOf(type());
    // Types that are not in the table use 30 seconds.
    schedule(&FunBuild::onFlyOutPut, resource ? resource->reminder : 30);
}

void FunBuild::onFlyOutPutByValue(int value)
{
    flyGain(value, 23);
}
