/*
 * Two sprites in the batch stand for one walker. Both move through the same legs in step, and a
 * callback at the start of each leg shows the one that fits the direction and mirrors it if
 * needed. Talking runs beside this: onSetType listens for the start and stop notices, openTalk
 * starts a timer, and testSend posts a notice with the sprite. The sprites hang in the batch and
 * not below this node, so the owner has to call onPersonDelete; letting the node go would leave
 * them standing there.
 */
#include "scene/cropscene/Person.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"

namespace
{
constexpr int crossServerTalk = 1;

/** The frames show the way to the upper right and to the lower left; the other two are their mirrors. */
struct Look
{
    const char* up;
    const char* down;
};

Look framesOf(int look)
{
    if (look == Person::miner)
        return {"kr_youshang_0000%d.png", "kr_zuoxia_0000%d.png"};
    if (look == Person::farmer)
        return {"zh_youshang_0000%d.png", "zh_zuoxia_0000%d.png"};
    // Any number other than miner and farmer ends up here, not just soldier.
    return {"bubing_0_%d.png", "bubing_1_%d.png"};
}

Sprite* addFigure(const char* frames, const Point& start, Node* batch, int zOrder)
{
    Sprite* figure = Sprite::create();
    CCCommonUtils::makeEffectSpr(figure, frames, 8, 0.1f);
    figure->setPosition(start);
    batch->addChild(figure, zOrder);
    return figure;
}
} // namespace

Person* Person::create(int x, int y, Node* batch, int zOrder, const std::vector<Point>& path,
                       float secondsPerLeg, int standing, int look)
{
    return createWith<Person>(&Person::initPerson, Point(static_cast<float>(x), static_cast<float>(y)), batch,
                              zOrder, path, secondsPerLeg, standing, look);
}

Person::Person() = default;

Person::~Person()
{
    stopObserving();
}

bool Person::initPerson(const Point& start, Node* batch, int zOrder, const std::vector<Point>& path,
                        float secondsPerLeg, int standing, int look)
{
    if (!batch)
        return false;
    m_path = path;
    const Look frames = framesOf(look);
    m_up = addFigure(frames.up, start, batch, zOrder);
    m_down = addFigure(frames.down, start, batch, zOrder);
    m_down->setVisible(false);
    // Both sprites stay hidden then, but m_up is still needed: it goes along with the talk
    // notices. With an empty path the person is visible and stands still.
    if (standing == 1)
        m_up->setVisible(false);
    else if (!m_path.empty())
        walk(secondsPerLeg);
    return true;
}

void Person::onPersonDelete()
{
    if (m_talkKind >= 0)
    {
        // The timer and the bubble go first, so that whoever hears the notice gets a sprite that
        // is still in the batch.
        Scheduler::shared()->unschedule(&Person::testSend, this);
        post(leaves, m_up);
    }
    stopObserving();
    m_up->removeFromParent();
    m_down->removeFromParent();
}

// Walking

/** Both figures go the whole way, and the one that faces it is shown. */
void Person::walk(float secondsPerLeg)
{
    std::vector<FiniteTimeAction*> up;
    std::vector<FiniteTimeAction*> down;
    int number = 0;
    for (const Point& leg : m_path)
    {
        // The turn comes before the move, so the right figure shows from the first step. One
        // callback serves both figures. The moves are relative, so a path whose legs do not add up
        // to zero drifts further with each round.
        up.push_back(ObjectCallback::create(this, &Person::changePersonState, BoxedInt::create(number++)));
        up.push_back(MoveBy::create(secondsPerLeg, leg));
        down.push_back(MoveBy::create(secondsPerLeg, leg));
    }
    m_up->runAction(RepeatForever::create(Sequence::create(up)));
    m_down->runAction(RepeatForever::create(Sequence::create(down)));
}

void Person::changePersonState(RefObject* leg)
{
    const Point& way = m_path[numberIn(leg)];
    // A leg of (-30, 20) shows m_up mirrored, as its frames look to the right; (30, -20) shows
    // m_down mirrored, as its frames look to the left. A level leg counts as going up.
    const bool goesUp = way.y >= 0;
    m_up->setVisible(goesUp);
    m_down->setVisible(!goesUp);
    if (goesUp)
        m_up->setFlipX(way.x < 0);
    else
        m_down->setFlipX(way.x > 0);
}

// Talking

void Person::onSetType(int talkType)
{
    m_talkType = talkType;
    if (talkType < 0)
        return;
    CCSafeNotificationCenter* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    centre->addObserver(this, &Person::openTalk, startTalk);
    centre->addObserver(this, &Person::stopSendTalk, stopTalk);
    // A new player, or a main city of level 2 or less, hears nothing until startTalk is posted.
    const bool isNewPlayer = player().level == 1 && player().exp == 0;
    if (!isNewPlayer && FunBuildController::getInstance()->getMainCityLv() > 2)
        openTalk();
}

void Person::openTalk(RefObject* /*unused*/)
{
    if (m_talkType < 0 || !ActivityController::getInstance()->activityIsOpen())
        return;
    // From here on onPersonDelete and stopSendTalk know that there is a timer to end. The interval
    // grows with the type, which keeps people of different types out of step: type 0 talks every 3
    // seconds, type 4 every 5.
    m_talkKind = m_talkType;
    // The node's own timers would wait for it to enter the scene.
    Scheduler::shared()->schedule(&Person::testSend, this, 3 + 0.5f * static_cast<float>(m_talkType),
                                  Scheduler::forever, 0, false, Scheduler::weak);
}

void Person::testSend(float /*unused*/)
{
    if (m_mayTalk && !GuideController::share()->isInTutorial())
        post(m_talkKind == crossServerTalk ? talksOfCrossServer : talks, m_up);
}

void Person::stopSendTalk(RefObject* /*unused*/)
{
    if (m_talkKind < 0)
        return;
    m_mayTalk = false;
    Scheduler::shared()->unschedule(&Person::testSend, this);
}

void Person::stopObserving()
{
    for (const char* notice : {startTalk, stopTalk})
        CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, notice);
}
