#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

class Animation;
class ValueArray;

/** A sprite with several animations, its states, by names that hold for the whole process. */
class QBAnimationSprite : public Sprite
{
public:
    static constexpr int forever = -1;

    static QBAnimationSprite* create();

    void addStatus(const std::string& name, Animation* animation);
    /** `SpriteFrame`s. */
    void addStatus(const std::string& name, const ValueArray* frames, int fps);
    /** Without `force` a state that plays already is not begun again. An unknown one changes nothing. */
    void play(const std::string& name, int loops, bool force);
    /** After one round the next state follows. */
    void play(const std::string& name, int loops, const std::string& nextName, int nextLoops, bool force);
    void playNextStatus();
    /** The last picture stays. */
    void stop();
    /** Forgets all states. */
    void clear();

private:
    std::vector<std::string> m_names;
    std::string m_status;
    bool m_playing = false;
    int m_loops = forever;
    float m_duration = 0; // of one round, in seconds
    std::string m_nextStatus;
    int m_nextLoops = forever;
};
