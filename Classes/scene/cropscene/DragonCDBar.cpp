/*
 * Shows the time left until a fixed end as text on a bar. Creation fills in the text once; it
 * moves on only after startCD, and the tick that finds the time over hides the bar and stops the
 * timer.
 */
#include "scene/cropscene/DragonCDBar.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/draw/NineSprite.h"
#include "model/ServerTime.h"

DragonCDBar* DragonCDBar::create(int endTime, const Point& position, Node* parent)
{
    return createWith<DragonCDBar>(&DragonCDBar::init, endTime, position, parent);
}

bool DragonCDBar::init(int endTime, const Point& position, Node* parent)
{
    m_endTime = endTime;
    const Size size(175, 35);
    setContentSize(size);
    m_bgSpr = CCLoadSprite::createScale9Sprite("coom1001_huadong01.png");
    m_bgSpr->setOpacity(216);
    m_bgSpr->setContentSize(size);
    m_bgSpr->setAnchorPoint({});
    addChild(m_bgSpr);
    m_cdLabel = CCLabelQJ::create("", 20);
    m_cdLabel->setFntFile("Arial_Bold_Border.fnt");
    m_cdLabel->setColor({255, 255, 255});
    m_cdLabel->setAnchorPoint(Point(0.5f, 0.5f));
    m_cdLabel->setPosition(87.5f, 17.5f);
    addChild(m_cdLabel);
    setPosition(position);
    if (parent)
        parent->addChild(this);
    // Sets the first text without waiting for a tick; a bar whose end has already passed starts
    // hidden.
    scheduleTime(0);
    return true;
}

void DragonCDBar::startCD()
{
    schedule(&DragonCDBar::scheduleTime, 1);
}

void DragonCDBar::scheduleTime(float /*unused*/)
{
    // Runs one second ahead: with 61 seconds to go it shows 60, with 1 it shows 0, and with 0 it
    // hides.
    const int left = secondsUntil(m_endTime) - 1;
    setVisible(left >= 0);
    if (left < 0)
        unschedule(&DragonCDBar::scheduleTime);
    else
        m_cdLabel->setString(CC_SECTOA(left));
}
