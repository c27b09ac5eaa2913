#include "Ext/ArrowAni.h"

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

ArrowAni* ArrowAni::create(int, float)
{
    PENDING();
    return {};
}

ArrowAni::~ArrowAni() = default;

bool ArrowAni::init()
{
    PENDING();
    return {};
}

void ArrowAni::play(const Point&, int, int, int)
{
    PENDING();
}

void ArrowAni::stop()
{
    PENDING();
}

ArrowAni::ArrowAni(int frameMode) : m_frameMode(frameMode) {}
