/*
 * Lets a shown amount roll to a new one in small steps, twenty a second. load() binds the layout
 * and shows the first amount at once. After that setGoldValue() sets the target and starts the
 * schedule, and playAnimation() brings m_shown closer until it meets m_target, then ends the
 * pulse.
 */
#include "view/popup/hud/CurrencyCounter.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"

#include <cstdlib>

namespace
{
constexpr float stepTime = 0.05f;

/** Half the way while it is long, then by five, then by one. */
long stepTowards(long distance)
{
    // The distance must not be 0, as the last line divides by its length; playAnimation() checks
    // that. The division keeps the sign: -20 gives -1 * 5 = -5. A distance of 100 goes by 50, 25,
    // 5, 5 and then fifteen times by 1.
    const long length = std::labs(distance);
    if (length > 25)
        return distance / 2;
    return distance / length * (length > 15 ? 5 : 1);
}
} // namespace

CurrencyCounter::CurrencyCounter() = default;
CurrencyCounter::~CurrencyCounter() = default;

bool CurrencyCounter::load(const char* layout, int amount)
{
    Layer::init();
    CCBLoadFile(layout, this, this);
    m_target = m_shown = amount;
    showAmount();
    return true;
}

void CurrencyCounter::setGoldValue(int amount)
{
    // Stored before the checks, so a roll under way heads for the new amount at its next step and
    // needs no second schedule.
    m_target = amount;
    if (amount < 0 || amount == m_shown || m_rolling)
        return;
    m_rolling = true;
    if (m_goldStar)
        m_goldStar->setVisible(false);
    for (Node* node : partsOf(m_goldIcon, m_goldNum))
        node->runAction(RepeatForever::create(
            Sequence::create(ScaleTo::create(0.1f, 0.95f), ScaleTo::create(0.1f, 1.15f))));
    schedule(&CurrencyCounter::playAnimation, stepTime);
}

void CurrencyCounter::playAnimation(float /*seconds*/)
{
    // Widened before the subtraction, which keeps amounts far apart from overflowing where long is
    // wider than int.
    const long distance = static_cast<long>(m_target) - m_shown;
    if (distance != 0)
    {
        m_shown += static_cast<int>(stepTowards(distance));
        showAmount();
        return;
    }
    // Reached one step after the target was shown, when no distance is left.
    m_rolling = false;
    unschedule(&CurrencyCounter::playAnimation);
    for (Node* node : partsOf(m_goldIcon, m_goldNum))
    {
        node->stopAllActions();
        // The pulse may have been stopped anywhere between 0.95 and 1.15.
        node->setScale(1);
    }
    if (m_goldStar)
        m_goldStar->setVisible(true);
}

void CurrencyCounter::showAmount()
{
    m_goldNum->setString(CC_CMDITOAL(m_shown));
}

bool CurrencyCounter::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_goldNum, m_goldIcon, m_goldStar);
}
