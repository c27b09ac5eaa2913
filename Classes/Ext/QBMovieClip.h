#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"

class Animate;

/** A sprite that plays a list of frames, for ever or a number of times. At its end it shows the last one. */
class QBMovieClip : public Sprite
{
public:
    static constexpr int forever = -1;

    static QBMovieClip* create();
    QBMovieClip();
    ~QBMovieClip() override;
    bool init() override;

    virtual const std::string& getName() const { return m_name; }
    virtual void setName(const std::string& name) { m_name = name; }

    // Each of these stops the clip when it changes something.
    /** Names that no loaded sheet has are left out. */
    void setAnimFrames(const std::vector<std::string>& names);
    /** The names that the pattern makes with every number from `from` to `to`. */
    void setAnimFrames(const std::string& pattern, int from, int to);
    /** Shows one frame; the list stays. */
    void setAnimFrame(SpriteFrame* frame);
    /** 1 to 40 frames a second; 0 and less mean 12. */
    void setFPS(int fps);
    void setLoopCount(int loops);
    /** Seconds until an endless clip stops by itself. */
    void setLifecycle(double seconds);

    void play();
    void stop();
    void gotoAndStop(int index);
    /** Held within the list; a playing clip goes on. */
    void setCurrentFrame(int index);

    bool isPlaying() const { return m_playing; }
    int getCurrentFrame() const { return m_currentFrame; }
    /** Null when the list is empty. */
    SpriteFrame* getCurrentSpriteFrame() const;
    int getAnimFrameCount() const { return m_frames.count(); }
    /** Empties the list. */
    void destory();

    void onExit() override;
    void update(float seconds) override;

private:
    void showFrame(int index);

    std::string m_name;
    ValueArray m_frames;
    CCSafeObject<Animate> m_animate;
    CCSafeObject<Action> m_running; // the animate action, or its endless repetition
    double m_lifeTime = 2147483647.0;
    int m_fps = 12;
    int m_loopCount = forever;
    int m_currentFrame = 0;
    bool m_playing = false;
};
