/*
 * Runs the particles and sounds of forging and closes the view. The bursts share one layer: a new
 * effect first clears it through removePopParticle, attaches it to m_popNode again and fills it,
 * and a timer clears it after a second. Closing takes three steps, from the end of the fade-out
 * timeline to AnimationClose and then to closeView.
 */
#include "view/popup/equipment/EquipmentCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCThreadManager.h"
#include "controller/EquipmentController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/node/Layer.h"

// Fire, bursts and sounds of the forge, and its closing.

/** Burns while a job is shown. */
void EquipmentCreateView::showParticle()
{
    for (int i = 1; i <= 3; ++i)
        m_parBatches.add(ParticleController::createParticle(CCCommonUtils::format("EquipmentFire_%d", i)),
                         m_parLayer);
}

// The names count from 1, so "Crown_" with 4 gives Crown_1 to Crown_4. A particle that can't be
// created is left out.
void EquipmentCreateView::addBurst(const char* prefix, int count, const Point& position)
{
    for (int i = 1; i <= count; ++i)
        if (auto* particle = ParticleController::createParticle(prefix + std::to_string(i)))
        {
            particle->setPosition(position);
            m_popParBatches.add(particle, m_popParLayer);
        }
}

/** From each of the inputs, into the middle. */
void EquipmentCreateView::playStartCrtParticle()
{
    // The layer may still hang in m_popNode from the last effect and has to leave it before it is
    // added again.
    removePopParticle(0);
    m_popNode->addChild(m_popParLayer);
    if (!m_equipUuid.empty())
        addBurst("Crown_", 4, m_parNodes[0]->getPosition());
    // The bound keeps the index within the nodes of the slots; materials beyond them burst at the
    // origin.
    for (size_t i = 0; i < EquipmentController::getInstance()->getKind(m_itemId).materials.size(); ++i)
        addBurst("Crown_", 4, i < slotCount ? m_parNodes[i + 1]->getPosition() : Point());
    addBurst("CollectionIn_", 8, m_parNodes[5]->getPosition());
    scheduleOnce(&EquipmentCreateView::removePopParticle, 1);
}

void EquipmentCreateView::playCrtEndParticle()
{
    removePopParticle(0);
    m_popNode->addChild(m_popParLayer);
    addBurst("CardOut_", 8, m_parNodes[5]->getPosition());
    scheduleOnce(&EquipmentCreateView::showPopParticle, 1);
}

void EquipmentCreateView::showPopParticle(float /*seconds*/)
{
    // Takes the bursts away after their second, but then leaves the empty layer attached.
    removePopParticle(0);
    m_popNode->addChild(m_popParLayer);
}

void EquipmentCreateView::removePopParticle(float /*seconds*/)
{
    m_popParBatches.clear();
    m_popNode->removeAllChildren();
}

void EquipmentCreateView::playCrtSound(float /*seconds*/)
{
    SoundController::sharedSound()->playEffects("ui_blacksmith");
}

void EquipmentCreateView::playPutOnSound(float /*seconds*/)
{
    SoundController::sharedSound()->playEffects("ui_putonequipment");
}

void EquipmentCreateView::pressReturn()
{
    playTimeline("FadeOut", &EquipmentCreateView::AnimationClose);
}

/** Later: the view must not go while its own timeline calls it. */
void EquipmentCreateView::AnimationClose()
{
    // The callback is taken off first, so that no further timeline can start the closing a second
    // time.
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(nullptr, {});
    CCThreadManager::getInstance()->runInMainThread(this, &EquipmentCreateView::closeView);
}

void EquipmentCreateView::closeView(RefObject* /*object*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}
