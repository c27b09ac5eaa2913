/*
 * Carries out the instant actions in `update()`, whatever share it is given, on the node that
 * `getTarget()` returns.
 */
#include "engine/action/InstantActions.h"

#include "engine/node/Node.h"

Show* Show::create()
{
    return autoreleased(new Show());
}

void Show::update(float /*share*/)
{
    getTarget()->setVisible(true);
}

FiniteTimeAction* Show::reverse() const
{
    return Hide::create();
}

Hide* Hide::create()
{
    return autoreleased(new Hide());
}

void Hide::update(float /*share*/)
{
    getTarget()->setVisible(false);
}

FiniteTimeAction* Hide::reverse() const
{
    return Show::create();
}

Place* Place::create(const Point& position)
{
    return autoreleased(new Place(position));
}

void Place::update(float /*share*/)
{
    getTarget()->setPosition(m_position);
}

RemoveSelf* RemoveSelf::create(bool cleanup)
{
    return autoreleased(new RemoveSelf(cleanup));
}

void RemoveSelf::update(float /*share*/)
{
    // `m_cleanup` is read before the call and no member afterwards, since the removal can stop
    // this very action.
    getTarget()->removeFromParent(m_cleanup);
}
