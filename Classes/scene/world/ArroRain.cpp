/*
 * Repeats volleys of arrows from an undrawn sprite. After a single wait of 1.2 seconds the first
 * volley leaves, and an endless action then brings another after each interval.
 */
#include "scene/world/ArroRain.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "scene/world/Arrow.h"
#include "scene/world/MarchFigures.h"

ArroRain* ArroRain::create(float /*unused*/, float interval)
{
    auto* rain = new ArroRain;
    // Set before init, though it is read only when the repeating action is built.
    rain->m_interval = interval;
    rain->init();
    return rain;
}

bool ArroRain::init()
{
    initWithSpriteFrame(CCLoadSprite::loadResource(MarchFigures::arrowPicture));
    // An empty rectangle hides the sprite's own picture; the arrows are its children and still
    // show.
    setTextureRect({});
    countFlyPoints();
    scheduleOnce(&ArroRain::runPlayAction, 1.2f);
    return true;
}

void ArroRain::runPlayAction(float /*seconds*/)
{
    playArrowRain();
    // The wait comes first in the sequence because a volley has just been shot; the other way
    // round two would leave almost together.
    runAction(RepeatForever::create(Sequence::create(DelayTime::create(m_interval),
                                                     VoidCallback::create(this, &ArroRain::playArrowRain))));
}

void ArroRain::playArrowRain()
{
    for (const Point& target : m_targets)
        Arrow::create(this, MarchFigures::arrowPicture)->attack({}, target, 2.1f);
}
