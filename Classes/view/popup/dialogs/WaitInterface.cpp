/*
 * Shows a spinning picture above a parent's content after a delay, with a black mask under it if
 * the opacity is not negative. Both are built at once but stay hidden until a single scheduled
 * call makes them visible.
 */
#include "view/popup/dialogs/WaitInterface.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"

WaitInterface* WaitInterface::show(Node* parent, const Point& centre, const Size& size, int maskOpacity,
                                   float delay)
{
    WaitInterface* made = parent ? createWith<WaitInterface>(&Layer::init) : nullptr;
    if (!made)
        return nullptr;
    if (maskOpacity >= 0)
        made->addMask(centre, size, maskOpacity);
    // Added after the mask, so that the sign is drawn over it.
    made->addSign(centre);
    made->scheduleOnce(&WaitInterface::doShowAni, delay);
    parent->addChild(made);
    return made;
}

void WaitInterface::addMask(const Point& centre, const Size& size, int opacity)
{
    m_mask = CCModelLayerColor::create();
    m_mask->setContentSize(size);
    // From the centre to the lower left corner: centre 300, 200 with size 100 by 80 gives 250,
    // 160.
    m_mask->setPosition(centre.x - size.width / 2, centre.y - size.height / 2);
    m_mask->setColor({0, 0, 0});
    m_mask->setTouchPriority(0);
    // Opacity has to stay within 0 to 255; the cast would turn 256 into 0.
    m_mask->setOpacity(static_cast<uint8_t>(opacity));
    m_mask->setVisible(false);
    addChild(m_mask);
}

void WaitInterface::addSign(const Point& centre)
{
    m_sign = CCLoadSprite::createSprite("loading_1.png");
    m_sign->setPosition(centre);
    m_sign->runAction(RepeatForever::create(RotateTo::create(0.5f, 720)));
    m_sign->setVisible(false);
    addChild(m_sign);
}

void WaitInterface::doShowAni(float)
{
    m_sign->setVisible(true);
    if (m_mask)
        m_mask->setVisible(true);
}

void WaitInterface::remove()
{
    removeFromParent(true);
}
