#include "Ext/QBMovieClip.h"

#include "engine/action/Animation.h"
#include "engine/base/Log.h"

QBMovieClip* QBMovieClip::create()
{
    PENDING();
    return {};
}

QBMovieClip::QBMovieClip() = default;

QBMovieClip::~QBMovieClip() = default;

bool QBMovieClip::init()
{
    PENDING();
    return {};
}

void QBMovieClip::setAnimFrames(const std::vector<std::string>&)
{
    PENDING();
}

void QBMovieClip::setAnimFrames(const std::string&, int, int)
{
    PENDING();
}

void QBMovieClip::setAnimFrame(SpriteFrame*)
{
    PENDING();
}

void QBMovieClip::setFPS(int)
{
    PENDING();
}

void QBMovieClip::setLoopCount(int)
{
    PENDING();
}

void QBMovieClip::setLifecycle(double)
{
    PENDING();
}

void QBMovieClip::play()
{
    PENDING();
}

void QBMovieClip::stop()
{
    PENDING();
}

void QBMovieClip::gotoAndStop(int)
{
    PENDING();
}

void QBMovieClip::setCurrentFrame(int)
{
    PENDING();
}

SpriteFrame* QBMovieClip::getCurrentSpriteFrame() const
{
    PENDING();
    return {};
}

void QBMovieClip::destory()
{
    PENDING();
}

void QBMovieClip::onExit()
{
    PENDING();
}

void QBMovieClip::update(float)
{
    PENDING();
}

void QBMovieClip::showFrame(int)
{
    PENDING();
}
