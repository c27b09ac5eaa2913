/*
 * Writes short generated tones to files, plays them through the shared AudioEngine and measures
 * what reaches the Loudspeaker. Sound time advances through loudspeaker.hear, which takes seconds
 * and returns a recording whose loudness can be asked for as a whole or at one pitch, so the
 * expectations follow from the lengths of the tones. The drum is low and the bell high, which
 * tells them apart when both play. The last test has no fixture and so no loudspeaker.
 */
#include "engine/audio/AudioEngine.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Loudspeaker.h"
#include "kit/Ogg.h"

#include <AL/al.h>
#include <gmock/gmock.h>
#include <ogg/ogg.h>

#include <chrono>
#include <thread>
#include <vector>

using testing::SizeIs;

namespace
{
constexpr double low = 220;
constexpr double high = 880;
constexpr double silence = 0.001;

/** The same sound, whose last page says that it is the end of a year. */
std::string claimingAYear(std::string sound)
{
    // The last page starts at the last capture pattern. The eight bytes at its offset 6 hold the
    // end position, here 44100 * 31536000 = 1390737600000 samples, which does not fit into 32
    // bits.
    auto* header = reinterpret_cast<unsigned char*>(sound.data() + sound.rfind("OggS"));
    const int64_t samples = int64_t{44100} * 3600 * 24 * 365;
    memcpy(header + 6, &samples, sizeof(samples));
    // Byte 26 counts the length bytes that follow the 27 fixed ones: with 5 of them the body
    // starts at byte 32.
    const long size = 27 + header[26]; // with a length for each piece
    ogg_page page{header, size, header + size,
                  reinterpret_cast<unsigned char*>(sound.data() + sound.size()) - header - size};
    // The checksum covers the changed bytes, so with the old one the decoder would drop the page
    // and the false length with it.
    ogg_page_checksum_set(&page);
    return sound;
}

/** How many the sound library holds. */
int countBuffers()
{
    int count = 0;
    // Asks for names 1 to 999; a buffer with a higher name is not counted.
    for (ALuint id = 1; id < 1000; ++id)
        count += alIsBuffer(id);
    return count;
}

class Audio : public testing::Test
{
protected:
    static std::string file(const std::string& name, const std::string& content)
    {
        const std::string path = CCFileUtils::shared()->getWritablePath() + name;
        CCFileUtils::writeFile(path, content);
        return path;
    }

    Loudspeaker loudspeaker;
    AudioEngine* audio = AudioEngine::shared();
    const std::string drum = file("drum.ogg", ogg(1, low));
    const std::string bell = file("bell.ogg", ogg(1, high));
    // Whole waves, so that nothing but the player can make a gap where it begins again.
    const std::string song = file("song.ogg", ogg(1.5, low, 2));
};

TEST_F(Audio, AnEffectIsHeardOnceUnlessItLoopsOrIsStopped)
{
    const int once = audio->playEffect(drum);
    const int loop = audio->playEffect(bell, true);
    auto heard = loudspeaker.hear(0.5);
    EXPECT_GT(heard.loudness(low), 0.2);
    EXPECT_GT(heard.loudness(high), 0.2);
    EXPECT_TRUE(audio->isEffectPlaying(once));

    // Half of the drum's one second has been heard. Five seconds of pause must not use up the
    // rest, and the 0.6 seconds after it bring the total to 1.1, just past the end.
    audio->pauseAllEffects();
    EXPECT_LT(loudspeaker.hear(5).loudness(), 0.02);
    EXPECT_FALSE(audio->isEffectPlaying(once));
    audio->resumeAllEffects();
    EXPECT_TRUE(audio->isEffectPlaying(once));

    loudspeaker.hear(0.6);
    EXPECT_FALSE(audio->isEffectPlaying(once));
    EXPECT_TRUE(audio->isEffectPlaying(loop));
    heard = loudspeaker.hear(2);
    EXPECT_LT(heard.loudness(low), silence);
    EXPECT_GT(heard.loudness(high), 0.2);
    audio->stopEffect(loop);
    EXPECT_FALSE(audio->isEffectPlaying(loop));
    EXPECT_LT(loudspeaker.hear(0.5).loudness(high), 0.02);
}

TEST_F(Audio, MusicGoesOnWithoutAGapAndPauses)
{
    audio->playMusic(song);
    loudspeaker.hear(0.1);
    const double loudness = loudspeaker.hear(0.5).loudness();
    EXPECT_GT(loudness, 0.2);
    // Eight seconds cross the seam of the 1.5 second song five times, and a gap at one of them
    // would pull the quietest moment down.
    EXPECT_GT(loudspeaker.hear(8).quietest(), 0.8 * loudness);

    audio->pauseMusic();
    EXPECT_FALSE(audio->isMusicPlaying());
    loudspeaker.hear(0.1);
    EXPECT_LT(loudspeaker.hear(1).loudness(), silence);
    audio->resumeMusic();
    EXPECT_TRUE(audio->isMusicPlaying());
    audio->setMusicVolume(0.5f);
    loudspeaker.hear(0.1);
    EXPECT_NEAR(loudspeaker.hear(1).loudness(), loudness / 2, 0.1 * loudness);
    audio->setMusicVolume(1);

    audio->playMusic(bell, false);
    // The bell lasts one second and does not repeat: after 0.9 seconds it still plays, 0.2 later
    // it is over.
    const auto heard = loudspeaker.hear(0.9);
    EXPECT_GT(heard.loudness(high), 0.2);
    EXPECT_LT(heard.loudness(low), 0.02);
    EXPECT_TRUE(audio->isMusicPlaying());
    loudspeaker.hear(0.2);
    EXPECT_FALSE(audio->isMusicPlaying());
}

TEST_F(Audio, MusicThatIsStoppedBeforeItBeganLeavesNothingBehind)
{
    // Buffers may exist already, so the end is compared with this count and not with zero.
    const int before = countBuffers();
    for (int i = 0; i < 20; ++i)
    {
        audio->playMusic(song);
        audio->pauseMusic();
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // for its thread, which waits for nothing
    }
    audio->stopMusic();
    EXPECT_EQ(countBuffers(), before);
}

TEST_F(Audio, AThrongOfEffectsStaysBearable)
{
    audio->playEffect(drum);
    loudspeaker.hear(0.1);
    const double one = loudspeaker.hear(0.5).loudness();
    audio->stopAllEffects();
    for (int i = 0; i < 10; ++i)
        EXPECT_GT(audio->playEffect(drum), 0);
    // Ten equal tones started together would add up to about ten times one, so the bound of 1.5
    // fails if they are simply summed.
    loudspeaker.hear(0.1);
    EXPECT_LT(loudspeaker.hear(0.5).loudness(), 1.5 * one);

    // The latest is heard, however many play.
    for (int i = 0; i < 300; ++i)
        audio->playEffect(drum, true);
    const int latest = audio->playEffect(bell);
    EXPECT_TRUE(audio->isEffectPlaying(latest));
    EXPECT_GT(loudspeaker.hear(0.5).loudness(high), 0.01);
}

TEST_F(Audio, AMissingOrDamagedFileIsOneLineInTheLog)
{
    const std::string whole = ogg(1);
    std::string scratched = ogg(20);
    scratched.replace(scratched.size() / 2, 400, 400, '!');
    const std::string files[] = {"sounds/missing.ogg", file("noise.ogg", "no sound at all"),
                                 file("empty.ogg", ""), file("cut.ogg", whole.substr(0, 500))};
    std::vector<std::string> lines;
    Log::setSink([](LogLevel, const char* text, void* to)
                 { static_cast<std::vector<std::string>*>(to)->emplace_back(text); },
                 &lines);
    for (const std::string& name : files)
    {
        lines.clear();
        // Both attempts must fail, yet the second must add no line. Music is tried after the
        // count, so its lines do not matter here.
        EXPECT_EQ(audio->playEffect(name), -1);
        EXPECT_EQ(audio->playEffect(name, true), -1);
        EXPECT_THAT(lines, SizeIs(1)) << name;
        audio->playMusic(name);
        EXPECT_FALSE(audio->isMusicPlaying());
        audio->resumeMusic();
        audio->unloadEffect(name);
    }
    Log::setSink(nullptr, nullptr);

    // What is there is played.
    audio->playMusic(file("scratched.ogg", scratched));
    EXPECT_GT(loudspeaker.hear(3).loudness(), 0.1);
    audio->stopMusic();
    // The file holds four seconds and claims a year. After 3.5 + 1 = 4.5 seconds the effect must
    // be over, so its end has to come from the sound and not from the claim.
    const int effect = audio->playEffect(file("endless.ogg", claimingAYear(ogg(4))));
    EXPECT_GT(loudspeaker.hear(3.5).loudness(), 0.1);
    loudspeaker.hear(1);
    EXPECT_FALSE(audio->isEffectPlaying(effect));
}

TEST(AudioWithoutADevice, PlaysNothingAndHarmsNothing)
{
    AudioEngine* audio = AudioEngine::shared();
    const std::string sound = CCFileUtils::shared()->getWritablePath() + "drum.ogg";
    CCFileUtils::writeFile(sound, ogg(1));
    audio->preloadMusic(sound);
    audio->playMusic(sound);
    audio->pauseMusic();
    audio->resumeMusic();
    audio->preloadEffect(sound);
    EXPECT_EQ(audio->playEffect(sound), -1);
    audio->resumeAllEffects();
    EXPECT_FALSE(audio->isMusicPlaying());
    audio->end();
}
} // namespace
