/*
 * Writes a whole number between two ends into the action's target on each update; a target that is
 * no `LabelProtocol` is left alone.
 */
#include "view/utils/ui/QBActionNumberEffect.h"

#include "Ext/CC_ITOA.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

#include <algorithm>
#include <cmath>

QBActionNumberEffect* QBActionNumberEffect::create(float duration, int from, int to)
{
    return autoreleased(new QBActionNumberEffect(duration, from, to));
}

void QBActionNumberEffect::update(float share)
{
    auto* label = dynamic_cast<LabelProtocol*>(getTarget());
    if (!label)
        return;
    // In double, since the difference of two ints can overflow an int.
    const double way = static_cast<double>(m_to) - m_from;
    // Rounded up: from 0 to 10 a share of 0.25 gives 3, from 10 to 0 it gives 8.
    const double value = m_from + std::ceil(way * static_cast<double>(share));
    // A share outside 0 to 1 still ends at one of the two numbers.
    const auto [least, most] = std::minmax(m_from, m_to);
    label->setString(CC_ITOA(static_cast<int>(std::clamp<double>(value, least, most))));
}
