#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/FunBuildController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "engine/base/Clock.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/ItemId.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"

#include <algorithm>
#include <cmath>
#include <ctime>

// Day and night by the device's clock, sun, rain and fireworks.

namespace
{
using enum FunBuildController::Type;

constexpr int nightBeginHour = 1;
constexpr int darkBeginHour = 2;
constexpr int darkEndHour = 3;
constexpr int nightEndHour = 4;

enum ShadeTag
{
    shadeTag = 10,
    blueShadeTag = 11,
    topShadeTag = 12
};

// Lights are tagged with the building's type; these two are of special buildings.
constexpr int merchantLightTag = 5;
constexpr int tavernLightTag = 6;

constexpr int lightedTypes[] = {mainCity,     market,        embassy,    academy,  depot,
                                hallOfWar,    trapWorkshop,  watchTower, barracks, stable,
                                archeryRange, siegeWorkshop, forge};
/** Dark while buildings of the city are hidden. */
constexpr int mainTypes[] = {mainCity, embassy, hallOfWar};

tm localTime(double seconds)
{
    const auto time = static_cast<time_t>(seconds);
    tm parts{};
    localtime_r(&time, &parts);
    return parts;
}

bool isNight(const tm& time)
{
    return time.tm_hour >= nightBeginHour && time.tm_hour < nightEndHour;
}

/** How strong the night is, from 0 to 1: it comes and goes within an hour. */
float darkness(const tm& time)
{
    double share = 1;
    if (time.tm_hour < darkBeginHour)
        share =
            ((time.tm_hour - nightBeginHour) * 60 + time.tm_min) / ((darkBeginHour - nightBeginHour) * 60.0);
    else if (time.tm_hour >= darkEndHour)
        share = ((nightEndHour - time.tm_hour) * 60 - time.tm_min) / ((nightEndHour - darkEndHour) * 60.0);
    return std::clamp(static_cast<float>(share), 0.f, 1.f);
}
} // namespace

void ImperialScene::checkDayTime(bool /*unused*/)
{
    if (isNight(localTime(Clock::now())))
    {
        if (m_isDay)
            hideSunshine();
        m_isDay = false;
        return;
    }
    const bool dawns = m_tickCount > 60 && !m_isDay;
    m_isDay = true;
    if (dawns)
        showSunshine();
}

void ImperialScene::changeDayOrNight(bool /*unused*/, bool /*unused*/)
{
    const tm now = localTime(Clock::now());
    if (isNight(now))
    {
        hideSunshine();
        shadeCity(darkness(now));
        m_isDay = false;
        lightTorches();
        addNightLight();
        return;
    }
    m_nightLayer->removeAllChildren();
    if (!m_isDay)
    {
        m_isDay = true;
        showSunshine();
    }
    for (Node* fire : m_torchFires)
        fire->removeFromParent();
    m_torchFires.clear();
    m_torchBatchNode->removeAllChildren();
    removeAllNightLight();
}

// Night

void ImperialScene::shadeCity(float strength)
{
    const Size size = m_nightLayer->getContentSize();
    if (!m_nightLayer->getChildByTag(shadeTag))
        m_nightLayer->addChild(LayerColor::create({0, 0, 0, 255}, size.width, size.height), 0, shadeTag);
    const auto addShadow = [this, size](float height, const Color3B& color, int tag)
    {
        if (m_nightLayer->getChildByTag(tag))
            return;
        NineSprite* shadow = CCLoadSprite::createScale9Sprite("nightShadow.png");
        shadow->setAnchorPoint({0, 0});
        shadow->setPreferredSize({size.width, height});
        shadow->setRotation(180);
        shadow->setPosition(size.width, size.height);
        shadow->setColor(color);
        m_nightLayer->addChild(shadow, 0, tag);
    };
    addShadow(size.height, {0, 55, 255}, blueShadeTag);
    addShadow(size.height / 4, {0, 0, 0}, topShadeTag);
    for (const auto& [tag, most] : {std::pair(shadeTag, 90), {blueShadeTag, 90}, {topShadeTag, 200}})
        m_nightLayer->getChildByTag(tag)->asColored()->setOpacity(
            static_cast<uint8_t>(static_cast<float>(most) * strength));
}

void ImperialScene::lightTorches()
{
    if (!m_torchFires.empty())
        return;
    for (const Node* torch : partsOf(m_torchNode1, m_torchNode2, m_torchNode3, m_torchNode4, m_torchNode5,
                                     m_torchNode6, m_torchNode7, m_torchNode8))
    {
        Sprite* brasier = CCLoadSprite::createSprite("Brasier.png");
        brasier->setAnchorPoint({0.5f, 0});
        brasier->setPosition(torch->getPosition());
        m_torchBatchNode->addChild(brasier);
        for (int i = 1; i <= 3; ++i)
            addCloudParticleToBatch(ParticleController::createParticle(CCCommonUtils::format("UiFire_%d", i),
                                                                       torch->getPosition() + Point(-5, 55)),
                                    true);
    }
}

void ImperialScene::addNightLight()
{
    if (!m_nightLightNode)
        return;
    const auto add = [this](int tag, const std::string& layout, const Node* building)
    {
        if (m_nightLightNode->getChildByTag(tag))
            return;
        const Node* place = building->getParent();
        Node* light = Node::create();
        light->setPosition(std::trunc(place->getPositionX()), std::trunc(place->getPositionY()));
        CCBLoadFile(layout.c_str(), light, nullptr, true);
        m_nightLightNode->addChild(light, 0, tag);
    };
    for (const auto& [key, building] : m_buildItems)
    {
        const int type = key / 1000;
        if (std::ranges::count(lightedTypes, type) == 0)
            continue;
        if (m_buildingsHidden && std::ranges::count(mainTypes, type) > 0)
            m_nightLightNode->removeChildByTag(type);
        else
            add(type, CCCommonUtils::format("pic%d_2_Night", type), building);
    }
    if (m_merchanteBuild && m_merchanteBuild->isVisible())
        add(merchantLightTag, "picMerchante_Night", m_merchanteBuild);
    else
        m_nightLightNode->removeChildByTag(merchantLightTag);
    if (m_goldBoxBuild && m_goldBoxBuild->isVisible())
        add(tavernLightTag, "picjiuguan_2_Night", m_goldBoxBuild);
}

void ImperialScene::removeAllNightLight()
{
    if (m_nightLightNode)
        m_nightLightNode->removeAllChildren();
}

// Rain. It can't snow while the player is here.

/** The weather may change every 80 seconds. */
void ImperialScene::stepWeather(int tick)
{
    if (tick <= 70 || tick % 80 != 0)
        return;
    const int luck = tick % 160 == 0 ? CCMathUtils::getRandomInt(1, 10) : 6;
    if (luck <= 5)
        showSnow();
    else if (luck <= 8)
        showSunshine();
    else
        showRain();
}

void ImperialScene::showRain()
{
    CameraScene::showRain();
    if (m_weatherParticle && isHD())
        m_weatherParticle->setScale(2.4f);
}

// Fireworks

void ImperialScene::showFirework(RefObject* firework)
{
    const auto* data = dynamic_cast<ValueDict*>(firework);
    if (!data)
        return;
    m_fireworkItemId = data->getInt("itemId");
    const bool isColourful = m_fireworkItemId == ItemId::colourfulFirework;
    SoundController::sharedSound()->playEffects(isColourful ? "firework_in2" : "firework_in1");
    schedule(&ImperialScene::startShowFirework, 0.25f, isColourful ? 20 : 12);
}

void ImperialScene::startShowFirework(float /*unused*/)
{
    const Size window = Director::shared()->getWinSize();
    const Point place(std::trunc(CCMathUtils::getRandom(50, window.width - 50)),
                      std::trunc(CCMathUtils::getRandom(300, window.height - 200)));
    const int colour = CCMathUtils::getRandomInt(1, 6);
    for (int part = 1; part <= 5; ++part)
    {
        Node* burst = ParticleController::createParticle(CCCommonUtils::format(
            "Fireworks_%d_%d", m_fireworkItemId == ItemId::colourfulFirework ? colour : 1, part));
        if (!burst)
            continue;
        burst->setPosition(place);
        burst->setScale(CCMathUtils::getRandom(0.8f, 2.5f));
        addChild(burst);
    }
}
