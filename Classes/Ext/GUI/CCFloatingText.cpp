#include "Ext/GUI/CCFloatingText.h"

#include "engine/base/Log.h"

CCFloatingText* CCFloatingText::create()
{
    PENDING();
    return createWith<CCFloatingText>(&Sprite::init);
}

CCFloatingText* CCFloatingText::create(const std::string& /*text*/, int /*fontSize*/)
{
    PENDING();
    return create();
}

float CCFloatingText::getDuration()
{
    PENDING();
    return 0;
}

void CCFloatingText::setDuration(float /*seconds*/)
{
    PENDING();
}

float CCFloatingText::getActionScale()
{
    PENDING();
    return 0;
}

void CCFloatingText::setActionScale(float /*scale*/)
{
    PENDING();
}

float CCFloatingText::getFadeOut()
{
    PENDING();
    return 0;
}

void CCFloatingText::setFadeOut(float /*seconds*/)
{
    PENDING();
}

float CCFloatingText::getDelay()
{
    PENDING();
    return 0;
}

void CCFloatingText::setDelay(float /*seconds*/)
{
    PENDING();
}

Point CCFloatingText::getMoveByPos()
{
    PENDING();
    return {};
}

void CCFloatingText::setMoveByPos(const Point& /*offset*/)
{
    PENDING();
}

FloatingTypeEnum CCFloatingText::getFloatingType()
{
    PENDING();
    return {};
}

void CCFloatingText::setFloatingType(FloatingTypeEnum /*type*/)
{
    PENDING();
}

void CCFloatingText::setCurValueStr(const std::string& /*text*/)
{
    PENDING();
}

void CCFloatingText::startAnimation()
{
    PENDING();
}
