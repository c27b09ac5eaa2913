/*
 * Plays a short animation for one resource and then removes itself from its parent. `create` loads
 * the layout and copies the names that belong to the type out of a table; `onEnter` starts the
 * timeline, the sound 0.2 seconds later and a removal after 3 seconds. The end of the timeline
 * fades the pieces of the rain and leads to the same removal one second on, so the earlier of the
 * two timers ends the drop. The rain is separate from `onEnter`: it computes its points first, and
 * then one action drops a piece for each of them.
 */
#include "view/guiExt/DropRdCCB.h"

#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonAtlas.h"

namespace
{
struct Kind
{
    int type;
    const char* timeline;
    const char* cellAnimation;
    const char* sound;
};

constexpr Kind kinds[] = {{0, "wood", "wood", "ui_woodreward"},
                          {1, "stone", "Stone", "harvest_mithril"},
                          {2, "iron", "Iron", "harvest_iron"},
                          {3, "food", "food", "ui_foodreward"},
                          {5, "jinbi", "ActivitiesCoin", "ui_reward"}};
} // namespace

DropRdCCB* DropRdCCB::create(int type)
{
    return createWith<DropRdCCB>(&DropRdCCB::initDropRdCCB, type);
}

bool DropRdCCB::initDropRdCCB(int type)
{
    // Both arrays come before the layout, because loading it hands nodes to
    // `onAssignCCBMemberVariable`, which adds to `m_dropNodes`.
    m_dropNodes = ValueArray::create();
    m_cells = ValueArray::create();
    CCBLoadFile("DropRdCCB", this, this);
    for (const Kind& kind : kinds)
    {
        // A type without a row, such as 4, keeps the names empty and `onPlayMusic` stays silent.
        if (kind.type != type)
            continue;
        m_timeline = kind.timeline;
        m_cellAnimation = kind.cellAnimation;
        m_soundName = kind.sound;
    }
    return true;
}

bool DropRdCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (target != static_cast<RefObject*>(this) || !node || !std::string_view(name).starts_with("m_dropNode"))
        return false;
    node->removeAllChildren();
    m_dropNodes->add(node);
    return true;
}

void DropRdCCB::onEnter()
{
    CCAniNode::onEnter();
    LOG_INFO("animalname = %s", m_timeline.c_str());
    playTimeline(m_timeline, &DropRdCCB::onPlayEnd);
    // This limit holds even if the timeline does not report its end.
    scheduleOnce(&DropRdCCB::onDelete, 3);
    scheduleOnce(&DropRdCCB::onPlayMusic, 0.2f);
}

void DropRdCCB::onPlayMusic(float /*seconds*/)
{
    if (!m_soundName.empty())
        SoundController::sharedSound()->playEffects(m_soundName);
}

void DropRdCCB::onPlayEnd()
{
    for (RefObject* cell : *m_cells)
        static_cast<Node*>(cell)->runAction(FadeOut::create(1));
    // The wait equals the fade of one second. A method of its own keeps this timer apart from the
    // one for `onDelete` that `onEnter` has set.
    scheduleOnce(&DropRdCCB::onFadedOut, 1);
}

void DropRdCCB::onFadedOut(float seconds)
{
    onDelete(seconds);
}

void DropRdCCB::onDelete(float /*seconds*/)
{
    m_dropNodes->clear();
    m_cells->clear();
    removeFromParent();
}

// The rain

void DropRdCCB::onPlayDrop()
{
    m_cellPoints.clear();
    constexpr int rows = 7;
    for (int row = 1; row <= rows; ++row)
    {
        for (int cell = 0; cell < row; ++cell)
        {
            const int right = CCMathUtils::getRandomInt(0, 40) - 20;
            const int up = CCMathUtils::getRandomInt(0, 40) - 20;
            // Row 1 has one point around (320, 100); row 7 starts at 320 - 240 = 80 and ends at 80
            // + 480 = 560, at height 40. Together that makes 28 points, each moved by up to 20
            // either way.
            m_cellPoints.emplace_back(static_cast<float>(320 + 40 * (1 - row) + 80 * cell + right),
                                      static_cast<float>(100 + 10 * (1 - row) + up));
        }
    }
    std::vector<FiniteTimeAction*> steps;
    for (int i = 0; i < static_cast<int>(m_cellPoints.size()); ++i)
    {
        steps.push_back(ObjectCallback::create(this, &DropRdCCB::onDropOneCell, BoxedInt::create(i)));
        steps.push_back(DelayTime::create(0.1f * static_cast<float>(CCMathUtils::getRandomInt(0, 1))));
    }
    runAction(Sequence::create(steps));
}

void DropRdCCB::onDropOneCell(RefObject* index)
{
    const int at = numberIn(index, -1);
    if (at < 0 || at >= static_cast<int>(m_cellPoints.size()))
        return;
    // The first piece loads the skeleton and the others share it. If loading fails, the piece is
    // left out and the next one tries again.
    if (!m_cellData)
    {
        if (SkeletonAtlas* atlas = SkeletonAtlas::create("Imperial/Imperial_30.atlas"))
            m_cellData = SkeletonData::create("Spine/World/DropRdCCB.json", atlas);
    }
    if (!m_cellData)
        return;
    SkeletonAnimation* cell = SkeletonAnimation::create(m_cellData);
    cell->setPosition(m_cellPoints[at] + Point(0, byScreen(600, 800)));
    addChild(cell);
    cell->setAnimation(0, m_cellAnimation, false);
    m_cells->add(cell);
}
