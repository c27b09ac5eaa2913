/*
 * Times the output of 1/60 second of sound while music and 32 effects play.
 */
#include "Bench.h"

#include "engine/audio/AudioEngine.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Loudspeaker.h"
#include "kit/Ogg.h"

BENCH("a frame's part of 32 sounds and music", 1)
{
    Loudspeaker loudspeaker;
    AudioEngine* audio = AudioEngine::shared();
    const std::string sound = CCFileUtils::shared()->getWritablePath() + "bench.ogg";
    CCFileUtils::writeFile(sound, ogg(2, 440, 2));
    audio->playMusic(sound);
    // Written again under the same path, so the effects start from other contents than the music
    // did.
    CCFileUtils::writeFile(sound, ogg(2));
    for (int i = 0; i < 32; ++i)
        audio->playEffect(sound, true);
    measure([&] { loudspeaker.hear(1 / 60.0); });
}
