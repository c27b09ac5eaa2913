#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCFloatingText.h"
#include "controller/FunBuildController.h"
#include "controller/SpeedUpControl.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "scene/cropscene/FunBuild.h"

// What a building has made, and what flies up from it.

static constexpr Color3B gain = {0, 255, 0};

void FunBuild::onCheckOutPut()
{
    PENDING();
}

void FunBuild::quickProduceTroop(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::buildFunctionEffect(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::showHarvestAni(RefObject* /*object*/)
{
    PENDING();
}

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
    const bool collects = SpeedUpControl::getInstance()->clickBuildToGetRes();
    std::vector<std::string> names = {collects ? "com1001_green_plus.png" : "com1001_green_sub.png"};
    for (const char character : text)
        if (character != ' ')
            names.push_back(CCCommonUtils::format("com1001_green_%c.png", character));
    if (!collects)
        names.emplace_back("com1001_green_time.png");

    std::vector<CCSafeObject<Sprite>> group;
    float width = 0;
    for (const std::string& name : names)
    {
        group.emplace_back(CCLoadSprite::createSprite(name));
        width += group.back()->getContentSize().width;
    }
    Point place = m_spr->getPosition() + Point(-width / 2, m_spr->getContentSize().height / 2 + 100);
    for (Sprite* sprite : group)
    {
        const float half = sprite->getContentSize().width / 2;
        place.x += half;
        sprite->setPosition(place);
        place.x += half;
    }
    m_flyQueue.push_back(group);
    if (!m_flyScheduled)
        schedule(&FunBuild::releaseClickText, 0.2f);
    m_flyScheduled = true;
}

void FunBuild::releaseClickText(float /*unused*/)
{
    if (m_flyQueue.empty())
    {
        unschedule(&FunBuild::releaseClickText);
        m_flyScheduled = false;
        return;
    }
    for (Sprite* sprite : m_flyQueue.front())
    {
        if (!m_parentLayer)
            break;
        m_parentLayer->addChild(sprite);
        sprite->runAction(Sequence::create(
            MoveBy::create(0.5f, {0, 140}),
            Spawn::create(FadeOut::create(0.25f), MoveBy::create(0.25f, {0, 50})), RemoveSelf::create()));
    }
    m_flyQueue.erase(m_flyQueue.begin());
}

void FunBuild::onFlyOutPut(float /*unused*/)
{
    if (m_info)
        onFlyOutPutByValue(FunBuildController::getInstance()->getOutPut(m_buildingKey));
}

void FunBuild::onFlyOutPutByValue(int value)
{
    if (m_upEffectNode)
        CCCommonUtils::flyUiResText("+" + std::to_string(value), m_upEffectNode, {70, 60}, gain,
                                    FloatingTypeEnum::shortRise, 23);
}
