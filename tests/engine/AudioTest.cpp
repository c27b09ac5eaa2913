#include "engine/audio/AudioEngine.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Ogg.h"

#include <gtest/gtest.h>

namespace
{
class Audio : public testing::Test
{
protected:
    Audio()
    {
        CCFileUtils::writeFile(hit, ogg(2));
        CCFileUtils::writeFile(noise, "no sound at all");
    }
    ~Audio() override { audio->end(); }

    static void pass(float seconds) { Director::shared()->mainLoop(seconds); }

    AudioEngine* audio = AudioEngine::shared();
    const std::string hit = CCFileUtils::shared()->getWritablePath() + "hit.ogg";
    const std::string noise = CCFileUtils::shared()->getWritablePath() + "noise.ogg";
};

TEST_F(Audio, EffectsEndInTheirTimeUnlessTheyLoopOrPause)
{
    int once = audio->playEffect(hit);
    int loop = audio->playEffect(hit, true);
    EXPECT_NE(once, loop);
    pass(1.5f);
    EXPECT_TRUE(audio->isEffectPlaying(once));
    audio->pauseAllEffects();
    pass(10);
    EXPECT_FALSE(audio->isEffectPlaying(once));
    audio->resumeAllEffects();
    EXPECT_TRUE(audio->isEffectPlaying(once));
    pass(1);
    EXPECT_FALSE(audio->isEffectPlaying(once));
    EXPECT_TRUE(audio->isEffectPlaying(loop));
    audio->stopEffect(loop);
    EXPECT_FALSE(audio->isEffectPlaying(loop));
}

TEST_F(Audio, MusicPlaysOnAndMissingFilesAreHarmless)
{
    audio->playMusic(hit);
    pass(5);
    EXPECT_TRUE(audio->isMusicPlaying());
    audio->pauseMusic();
    EXPECT_FALSE(audio->isMusicPlaying());
    audio->resumeMusic();
    EXPECT_TRUE(audio->isMusicPlaying());
    for (const std::string& file : {std::string("sounds/missing.ogg"), noise})
    {
        EXPECT_EQ(audio->playEffect(file), -1);
        audio->playMusic(file);
        EXPECT_FALSE(audio->isMusicPlaying());
        audio->resumeMusic();
        audio->unloadEffect(file);
    }
}
} // namespace
