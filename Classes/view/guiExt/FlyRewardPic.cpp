/*
 * Pops reward icons up over a darkened screen and sends them into the bag. Each icon is a node of
 * its own on the head-up display, while all of them share one dark layer that is found by its tag.
 * An icon's life is a chain of actions in which the callback at the end of one stage starts the
 * next: swelling, waiting and flying, removal.
 */
#include "view/guiExt/FlyRewardPic.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr int dimmingTag = 90001;
constexpr int dimmingOrder = 10001;
} // namespace

void FlyRewardPic::addFlyRewardAnim(const std::string& kind, const Point& start, const std::string& iconName,
                                    float delay)
{
    UIComponent* hud = UIComponent::getInstance();
    // Rewards that start together share this layer; a second one at opacity 200 would make the
    // screen darker still.
    if (!hud->getChildByTag(dimmingTag))
    {
        CCModelLayerColor* dimming = CCModelLayerColor::create();
        dimming->setColor({0, 0, 0});
        dimming->setOpacity(200);
        hud->addChild(dimming, dimmingOrder, dimmingTag);
    }
    // One order above the dark layer, so that the icon itself stays bright.
    hud->addChild(create(kind, start, iconName, delay), dimmingOrder + 1);
}

FlyRewardPic* FlyRewardPic::create(const std::string& /*kind*/, const Point& start,
                                   const std::string& iconName, float delay)
{
    return createWith<FlyRewardPic>(&FlyRewardPic::init, start, iconName, delay);
}

bool FlyRewardPic::init(const Point& start, const std::string& iconName, float delay)
{
    m_delay = delay;
    m_icon = CCLoadSprite::createSprite(iconName);
    m_icon->setPosition(start);
    m_icon->setAnchorPoint({0.5f, 0.5f});
    addChild(m_icon);
    playScaleAnim(start);
    return true;
}

void FlyRewardPic::playScaleAnim(const Point& start)
{
    const float size = byScreen(1, 2);
    // Each swell takes 0.125 seconds, so the four below last half a second before playFlyAnim
    // starts. The rise by 100 points runs beside them and is over with the first.
    const auto swell = [&](float scale) { return ScaleTo::create(0.125f, scale * size); };
    if (isHD())
        m_icon->setScale(1.5f);
    m_icon->runAction(Sequence::create(swell(1.5f), swell(1.2f), swell(1.4f), swell(1.2f),
                                       VoidCallback::create(this, &FlyRewardPic::playFlyAnim)));
    m_icon->runAction(MoveTo::create(0.125f, start + Point(0, 100)));
}

void FlyRewardPic::playFlyAnim()
{
    const Sprite* bag = UIComponent::getInstance()->m_store;
    // The bag's position counts in its parent's space and the icon's in this node's, so the way
    // leads through world space. Without a bag the icon flies to this node's origin.
    const Point target = bag && bag->getParent()
                             ? convertToNodeSpace(bag->getParent()->convertToWorldSpace(bag->getPosition()))
                             : Point();
    m_icon->runAction(Sequence::create(DelayTime::create(m_delay), FadeIn::create(0),
                                       MoveTo::create(0.5f, target),
                                       VoidCallback::create(this, &FlyRewardPic::onFlyRewardDelete)));
    // Same delay and length as the flight, so the icon is down to a tenth just as it arrives.
    m_icon->runAction(Sequence::create(DelayTime::create(m_delay), ScaleTo::create(0.5f, 0.1f)));
}

/** The first icon that arrives brings the light back for all. */
void FlyRewardPic::onFlyRewardDelete()
{
    removeFromParent();
    UIComponent::getInstance()->removeChildByTag(dimmingTag);
}
