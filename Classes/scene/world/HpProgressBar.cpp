/*
 * Shows a strip that shrinks, with a number on it, from all soldiers to those who survive. With
 * numbers given, init starts the drain at once. Without them update asks for the march in each
 * frame until its battle has totals, and then starts the drain with the time that is left. Either
 * way a removal set up in init ends the bar's life, if updateBar has not removed it sooner.
 */
#include "scene/world/HpProgressBar.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/NineSprite.h"
#include "scene/world/MarchFigures.h"

HpProgressBar* HpProgressBar::create(Node* parent, int allSoldiers, int deadSoldiers, float seconds,
                                     float width, float height, const Point& position,
                                     const std::string& type, const std::string& marchUuid)
{
    HpProgressBar* bar = autoreleased(new HpProgressBar);
    bar->m_allSoldiers = allSoldiers;
    bar->m_deadSoldiers = deadSoldiers;
    bar->m_time = seconds;
    bar->m_type = type;
    bar->m_uuid = marchUuid;
    bar->setContentSize({width, height});
    bar->setPosition(position);
    parent->addChild(bar, 9999);
    // Comes last, because the strips and the label take their measures from the content size, and
    // the choice between draining and waiting depends on the soldiers set above.
    bar->init();
    return bar;
}

bool HpProgressBar::init()
{
    setAnchorPoint({0.5f, 0});
    addStrip("com1001_xuetiaodi.png");
    m_bar = addStrip("com1001_xuetiao.png");

    m_label = CCLabelQJ::create();
    m_label->setColor({255, 255, 255});
    m_label->setFontSize(16);
    m_label->setFntFile("Arial_Bold_Border.fnt");
    m_label->setAnchorPoint({0.5f, 0.5f});
    m_label->setPosition(getContentSize().width / 2, getContentSize().height / 2 + 1.5f);
    m_label->setString(m_allSoldiers > 0 ? CC_ITOA(m_allSoldiers) : "");
    addChild(m_label);

    if (m_allSoldiers > 0)
        playProgressAct();
    else
        scheduleUpdate();
    // Counts from the start and includes any waiting, so the bar also goes away when the numbers
    // never come.
    runAction(Sequence::create(DelayTime::create(m_time), RemoveSelf::create()));
    return true;
}

NineSprite* HpProgressBar::addStrip(const char* picture)
{
    NineSprite* strip = CCLoadSprite::createScale9Sprite(picture);
    strip->setAnchorPoint({0, 0});
    strip->setContentSize(getContentSize());
    addChild(strip);
    return strip;
}

void HpProgressBar::update(float seconds)
{
    m_elapsed += seconds;
    const MarchInfo* march = WorldController::getInstance()->findMarch(m_uuid);
    // Without the march there is nothing left to wait for. The bar stays full and without a number
    // until its time is over.
    if (!march)
        return unscheduleUpdate();
    const bool isAttackers = m_type == attackers;
    m_allSoldiers = isAttackers ? march->atkTotal : march->defTotal;
    // The march tells who remains, while the drain needs the losses: a total of 100 with 60
    // remaining makes 40 dead.
    m_deadSoldiers = m_allSoldiers - (isAttackers ? march->atkRemain : march->defRemain);
    // Both at zero means that the battle has no numbers yet, so the next frame asks again.
    if (m_allSoldiers <= 0 && m_deadSoldiers <= 0)
        return;
    unscheduleUpdate();
    playProgressAct();
}

void HpProgressBar::playProgressAct()
{
    m_startTime = integerOf(Clock::now());
    // Takes off the time spent waiting, so that the drain fits into the rest of the life: of 6
    // seconds with 2 waited, 4 are left.
    m_time -= m_elapsed;
    m_endTime = m_startTime + integerOf(m_time);
    schedule(&HpProgressBar::updateBar, 0.1f);
}

void HpProgressBar::updateBar(float /*seconds*/)
{
    const long long now = integerOf(Clock::now());
    // The clock is read in whole seconds, so the strip moves in steps of a second although this
    // runs ten times as often. With no time left the progress counts as complete, which also
    // avoids a division by zero.
    const float progress = m_time > 0 ? static_cast<float>(now - m_startTime) / m_time : 1;
    LOG_INFO("per = %f", progress);
    const double loss = m_allSoldiers > 0 ? static_cast<double>(m_deadSoldiers) / m_allSoldiers : 0;
    // With 40 dead of 100 the loss is 0.4; halfway through, 1 - 0.4 * 0.5 leaves 0.8, so the strip
    // has 80 percent of its width and the label is given 80.
    const double left = 1 - loss * progress;
    const auto width = static_cast<float>(getContentSize().width * left);
    m_bar->setContentSize({std::max(width, 0.f), getContentSize().height});
    m_label->setString(CC_ITOA(m_allSoldiers * left));
    if (MarchFigures::isTutorialAt(MarchFigures::stepWithoutCommander))
        m_label->setString("guide = true");
    // An empty strip goes at once, before its time is over; otherwise the end of the drain
    // decides.
    if (width < 0.00011f || now >= m_endTime)
        removeFromParent();
}
