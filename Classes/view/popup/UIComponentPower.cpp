/*
 * Defines the UIComponent methods for power, experience, gold and VIP effects. The bodies run
 * PENDING() and neither start an action nor call one another, so no end callback follows from a
 * play method here. getFlyAddResourceNode is the one with a result, and it is null.
 */
#include "view/popup/UIComponent.h"

void UIComponent::playIconByType(int /*type*/)
{
    PENDING();
}

void UIComponent::controllerPowerAni()
{
    PENDING();
}

void UIComponent::playPowerAni(float /*seconds*/)
{
    PENDING();
}

void UIComponent::playPowerAniEnd(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playPowerAniEnd2(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playAddPowerAni(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playPowerEffect(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showFlyCBView(int /*exp*/, int /*power*/)
{
    PENDING();
}

void UIComponent::showFlyCBViewPower(int /*power*/)
{
    PENDING();
}

void UIComponent::showFlyCBTitleView(const std::string& /*title*/, int /*exp*/, int /*power*/)
{
    PENDING();
}

void UIComponent::showFlygold()
{
    PENDING();
}

void UIComponent::onPlayExpParticle(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onPlayPowerParticle(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onPlayParticleEnd(Node* /*node*/)
{
    PENDING();
}

void UIComponent::onChangePic(RefObject* /*object*/)
{
    PENDING();
}

// This name has two overloads, so the argument picks the method: nullptr comes here and 0.f goes
// to the float one, while a plain 0 is ambiguous and doesn't compile. Taking the method's address
// needs a target type or a cast.
void UIComponent::refreshVIPStatus(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshVIPStatus(float /*seconds*/)
{
    PENDING();
}

void UIComponent::addParticleToBatch(ParticleSystem* /*particle*/)
{
    PENDING();
}

Node* UIComponent::getFlyAddResourceNode()
{
    PENDING();
    // Test for null before adding anything to this node.
    return nullptr;
}
