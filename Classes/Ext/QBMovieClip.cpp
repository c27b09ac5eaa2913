/*
 * Plays a list of frames by running an engine action on the sprite. play builds the action from
 * the frames, speed and loop count, and schedules update, which only counts down the lifetime;
 * stop undoes both and leaves the last frame showing. Settings that shape the action stop the clip
 * first, so a new value takes effect at the next play.
 */
#include "Ext/QBMovieClip.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/NumberedName.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/draw/SpriteFrame.h"

namespace
{
constexpr int usualFps = 12;
constexpr int highestFps = 40;
constexpr double lifeIsOver = 0.001;
} // namespace

QBMovieClip* QBMovieClip::create()
{
    return createWith<QBMovieClip>(&QBMovieClip::init);
}

QBMovieClip::QBMovieClip() = default;

QBMovieClip::~QBMovieClip() = default;

bool QBMovieClip::init()
{
    return Sprite::init();
}

void QBMovieClip::setAnimFrames(const std::vector<std::string>& names)
{
    // Must come before the list is emptied, since stop shows the old list's last frame.
    stop();
    destory();
    for (const std::string& name : names)
        if (SpriteFrame* frame = CCLoadSprite::getSF(name))
            m_frames.add(frame);
    showFrame(0);
}

void QBMovieClip::setAnimFrames(const std::string& pattern, int from, int to)
{
    std::vector<std::string> names;
    for (int number = from; number <= to; ++number)
        names.push_back(numberedName(pattern, number));
    setAnimFrames(names);
}

void QBMovieClip::setAnimFrame(SpriteFrame* frame)
{
    stop();
    if (frame)
        setDisplayFrame(frame);
}

void QBMovieClip::setFPS(int fps)
{
    // Compared after the limits are applied, so 60 on a clip at 40 changes nothing and lets it
    // play on.
    fps = fps > 0 ? std::min(fps, highestFps) : usualFps;
    if (fps == m_fps)
        return;
    stop();
    m_fps = fps;
}

void QBMovieClip::setLoopCount(int loops)
{
    if (loops == m_loopCount)
        return;
    stop();
    m_loopCount = loops;
}

void QBMovieClip::setLifecycle(double seconds)
{
    m_lifeTime = seconds;
    stop();
}

void QBMovieClip::play()
{
    if (m_playing || m_frames.count() == 0)
        return;
    Animation* animation = Animation::create(&m_frames, 1.f / static_cast<float>(m_fps));
    if (m_loopCount < 0)
    {
        // Only an endless clip uses the time from setLifecycle; the other branch sets its own.
        // play does not refill it.
        m_animate = Animate::create(animation);
        m_running = RepeatForever::create(m_animate);
    }
    else
    {
        // A safety net: it ends a clip that somebody forgot.
        m_lifeTime = (m_loopCount + 1.0) / m_fps + 1;
        animation->setLoops(static_cast<unsigned>(std::max(m_loopCount, 1)));
        m_animate = Animate::create(animation);
        m_running = m_animate;
    }
    m_playing = true;
    m_currentFrame = 0;
    runAction(m_running);
    scheduleUpdate();
}

void QBMovieClip::update(float seconds)
{
    if (!m_playing)
        return;
    m_lifeTime -= seconds;
    if (m_lifeTime <= lifeIsOver)
        stop();
}

void QBMovieClip::stop()
{
    if (!m_playing)
        return;
    m_playing = false;
    unscheduleUpdate();
    stopAction(m_running);
    m_running = nullptr;
    m_animate = nullptr;
    // With no frames this asks for -1, which showFrame raises to 0.
    showFrame(m_frames.count() - 1);
}

void QBMovieClip::gotoAndStop(int index)
{
    stop();
    // Comes after stop, which moves a playing clip to its last frame.
    setCurrentFrame(index);
}

void QBMovieClip::setCurrentFrame(int index)
{
    if (index != m_currentFrame && m_frames.count() > 0)
        showFrame(std::clamp(index, 0, m_frames.count() - 1));
}

void QBMovieClip::showFrame(int index)
{
    m_currentFrame = std::max(index, 0);
    if (SpriteFrame* frame = getCurrentSpriteFrame())
        setDisplayFrame(frame);
}

SpriteFrame* QBMovieClip::getCurrentSpriteFrame() const
{
    return static_cast<SpriteFrame*>(m_frames.get(m_currentFrame));
}

void QBMovieClip::destory()
{
    m_animate = nullptr;
    m_frames.clear();
}

void QBMovieClip::onExit()
{
    // Resets m_playing as well; stopping the actions alone would leave play refusing to start
    // again.
    stop();
    stopAllActions();
    Sprite::onExit();
}
