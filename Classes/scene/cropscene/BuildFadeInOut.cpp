/*
 * Shows a building changing its look: particles at once, and 0.3 seconds later a layout with the
 * old and the new picture and a short effect on top. When the layout's timeline ends, doRemove
 * hides the old picture and removes the whole node after 4 more seconds.
 */
#include "scene/cropscene/BuildFadeInOut.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/Particles.h"

namespace
{
constexpr int sheet = 45; // of the city
}

BuildFadeInOut* BuildFadeInOut::create(int type)
{
    // init runs in here, before m_type is set. That works because init only schedules
    // playJianzhaoCCB, which reads the type later; init itself must not use it.
    BuildFadeInOut* fade = createWith<BuildFadeInOut>(&BuildFadeInOut::init);
    if (fade)
        fade->m_type = type;
    return fade;
}

BuildFadeInOut::BuildFadeInOut() = default;
BuildFadeInOut::~BuildFadeInOut() = default;

bool BuildFadeInOut::init()
{
    m_particles = Node::create();
    addChild(m_particles);
    addParticles(m_particles, "JZ_guang", 3);
    scheduleOnce(&BuildFadeInOut::playJianzhaoCCB, 0.3f);
    return true;
}

void BuildFadeInOut::playJianzhaoCCB(float /*unused*/)
{
    CCLoadSprite::doResourceByImperialIndex(sheet, true);
    setCleanFunction([] { CCLoadSprite::doResourceByImperialIndex(sheet, false); });
    CCBLoadFile("jianzaobianhua", this, this);
    const ValueDict* type = rowOf(m_type);
    const std::string source = type->getText("pic");
    const std::string target = type->getText("bpic");
    if (m_srcSp)
        m_srcSp->setDisplayFrame(CCLoadSprite::loadResource(source + "_2.png"));
    // Without a bpic the new picture is taken from pic, as the old one is.
    if (m_targetSp)
        m_targetSp->setDisplayFrame(
            CCLoadSprite::loadResource((target.empty() ? source : target) + "_2.png"));

    Node* effect = Node::create();
    addChild(effect);
    CCBLoadFile("jianzao_bianhua", effect, effect);
    // The effect has a node of its own, so it can go after 1 second while the rest plays on.
    effect->runAction(Sequence::create(DelayTime::create(1), RemoveSelf::create()));
    playTimeline("Default Timeline", &BuildFadeInOut::doRemove);
}

void BuildFadeInOut::doRemove()
{
    if (m_srcSp)
    {
        m_srcSp->stopAllActions();
        m_srcSp->setVisible(false);
    }
    // Has to come before the removal is started, which it would otherwise stop as well.
    stopAllActions();
    runAction(Sequence::create(DelayTime::create(4), RemoveSelf::create()));
}

bool BuildFadeInOut::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_targetSp, m_srcSp, m_particleNode);
}
