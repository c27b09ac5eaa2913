#pragma once

#include <vector>

/**
 * Takes the place of the sound device for as long as it lives, and hears what the game plays.
 *
 *     audio->playEffect(bell);
 *     EXPECT_GT(loudspeaker.hear(0.5).loudness(), 0.1);
 */
class Loudspeaker
{
public:
    /** The left channel. */
    struct Heard
    {
        std::vector<float> samples;

        /** 0 is silence, 1 as loud as can be. */
        double loudness() const;
        /** The same of one pitch alone. */
        double loudness(double pitch) const;
        /** Of the most quiet twentieth of a second. */
        double quietest() const;
    };

    Loudspeaker();
    ~Loudspeaker();

    /** The next seconds. Only this lets time pass for sounds. */
    Heard hear(double seconds);

private:
    void* m_context;
};
