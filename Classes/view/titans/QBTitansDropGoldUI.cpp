/*
 * Lets pieces of a resource drop and, a second after entering, sends them one after another to a
 * target point, where they shrink and are removed. The target is read only when they set off, so
 * it has to be set by then.
 */
#include "view/titans/QBTitansDropGoldUI.h"

#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/skeleton/SkeletonData.h"

#include <cstdlib>

QBTitansDropGoldUI* QBTitansDropGoldUI::create(int resourceType)
{
    return createWith<QBTitansDropGoldUI>(&QBTitansDropGoldUI::initDropRdCCB, resourceType);
}

/** Without the drop's own timeline. */
void QBTitansDropGoldUI::onEnter()
{
    Node::onEnter();
    onPlayDrop();
    scheduleOnce(&QBTitansDropGoldUI::onMoveGold, 1);
    scheduleOnce(&DropRdCCB::onPlayMusic, 0.2f);
}

void QBTitansDropGoldUI::onMoveGold(float /*seconds*/)
{
    float delay = 0.01f;
    for (RefObject* piece : *m_cells)
    {
        // Between -1 and 1, which shifts a start by up to a tenth of a second: the third piece
        // leaves at 0.21, give or take 0.1.
        const auto chance = static_cast<float>(drand48() * 2 - 1);
        static_cast<Node*>(piece)->runAction(
            Sequence::create(DelayTime::create(delay + chance * 0.1f), MoveTo::create(0.1f, m_goldPos),
                             ScaleTo::create(0.1f, 0.2f), RemoveSelf::create()));
        delay += 0.1f;
    }
    scheduleOnce(&DropRdCCB::onDelete, delay);
}
