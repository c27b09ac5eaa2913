/*
 * Plays a harvest effect whose layout and sound are looked up by kind in one table. Setting up
 * loads the layout, which hands its drop nodes back through the binding callback, and schedules a
 * delayed start. The start runs timeline, sound and particles side by side, and the end of the
 * timeline removes the node.
 */
#include "view/popup/buildings/HarvestSkillAni.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "controller/SoundController.h"
#include "model/GlobalData.h"
#include "view/shapes/Particles.h"

#include <string_view>

namespace
{
struct Harvest
{
    const char* layout;
    const char* sound;
};
constexpr Harvest harvests[] = {{"HarvestWood", "harvest_wood"},
                                {"HarvestStone", "harvest_mithril"},
                                {"HarvestIron", "harvest_iron"},
                                {"HarvestFood", "harvest_farm"}};
} // namespace

HarvestSkillAni* HarvestSkillAni::create(int kind)
{
    return createWith<HarvestSkillAni>(&HarvestSkillAni::initHarvestSkillAni, kind);
}

bool HarvestSkillAni::initHarvestSkillAni(int kind)
{
    // Has to exist before the layout is loaded, since onAssignCCBMemberVariable adds nodes to it.
    m_dropNodes = ValueArray::create();
    if (kind < 0 || kind >= static_cast<int>(std::size(harvests)))
        return false;
    m_soundName = harvests[kind].sound;
    CCBLoadFile(harvests[kind].layout, this, this);
    scheduleOnce(&HarvestSkillAni::onPlayEnd, static_cast<float>(GlobalData::shared()->getRand(0, 2)));
    return true;
}

bool HarvestSkillAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The prefix test takes any number of drop nodes, whatever follows "m_dropNode" in their
    // names.
    if (target != static_cast<RefObject*>(this) || !node || !std::string_view(name).starts_with("m_dropNode"))
        return false;
    node->removeAllChildren();
    m_dropNodes->add(node);
    return true;
}

/** The buildings of a city don't all start at once. */
void HarvestSkillAni::onPlayEnd(float /*seconds*/)
{
    playTimeline("Harvest", &HarvestSkillAni::onDelete);
    schedule(&HarvestSkillAni::onPlayMusic, 0.2f, 8);
    addParticles(this, "Harvest_", 10);
}

void HarvestSkillAni::onPlayMusic(float /*seconds*/)
{
    if (!m_soundName.empty())
        SoundController::sharedSound()->playEffects(m_soundName);
}

void HarvestSkillAni::onDelete()
{
    // Removal comes last, as the parent may hold the final reference to this object.
    m_dropNodes->clear();
    removeFromParent();
}
