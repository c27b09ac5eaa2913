/*
 * Counts down in a label of its own, one step a second, until it hides and stops its timer. The
 * type decides in init() whether a plate lies behind the text.
 */
#include "scene/world/ProgressTimeBar2.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"

ProgressTimeBar2* ProgressTimeBar2::create(double seconds, const std::string& type)
{
    auto* bar = new ProgressTimeBar2;
    bar->autorelease();
    // Time and type must be set before init(), which writes the first text and picks the plate
    // from them.
    bar->m_leftTime = seconds;
    bar->m_type = type;
    return bar->init() ? bar : nullptr;
}

bool ProgressTimeBar2::init()
{
    m_label = SystemLabel::create(CC_SECTOA(static_cast<int>(m_leftTime)), "Helvetica", 24, {450, 0});
    m_label->setAnchorPoint({0.5f, 0.5f});
    addChild(m_label, 2);
    addBarBack();
    schedule(&ProgressTimeBar2::updateTime, 1);
    return true;
}

void ProgressTimeBar2::addBarBack()
{
    if (m_type != "goldSoldier")
        return;
    NineSprite* plate = CCLoadSprite::createScale9Sprite("coom1001_huadong01.png");
    plate->setContentSize({180, 40});
    plate->setAnchorPoint({0.5f, 0.5f});
    // Order 1 puts the plate under the label, which has order 2.
    addChild(plate, 1);
}

void ProgressTimeBar2::updateTime(float seconds)
{
    m_label->setString(CC_SECTOA(static_cast<int>(m_leftTime)));
    if (m_leftTime <= 0)
    {
        unschedule(&ProgressTimeBar2::updateTime);
        setVisible(false);
    }
    m_leftTime -= seconds;
}
