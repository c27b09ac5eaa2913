/*
 * Renders the game's sound into memory through a loopback device of OpenAL Soft and measures it.
 * The constructor ends the audio engine and makes a context on that device current; hear() then
 * draws samples from it at the test's demand, and the methods of Heard work out levels from them.
 * The destructor ends the engine again before the context and the device go.
 */
#include "kit/Loudspeaker.h"

#include "engine/audio/AudioEngine.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

namespace
{
constexpr int rate = 44100;
// A twentieth of a second, 2205 samples: the most that is rendered at once, and the window of
// quietest().
constexpr int step = rate / 20;

/** The entry points that the library has no header for. */
template <class Function>
Function entry(const char* name)
{
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}
} // namespace

Loudspeaker::Loudspeaker()
{
    AudioEngine::shared()->end();
    ALCdevice* device = entry<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             rate,
                             ALC_HRTF_SOFT,
                             ALC_FALSE,
                             0};
    ALCcontext* context = alcCreateContext(device, format);
    alcMakeContextCurrent(context);
    m_context = context;
}

Loudspeaker::~Loudspeaker()
{
    AudioEngine::shared()->end();
    auto* context = static_cast<ALCcontext*>(m_context);
    ALCdevice* device = alcGetContextsDevice(context);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

Loudspeaker::Heard Loudspeaker::hear(double seconds)
{
    static const auto render = entry<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    ALCdevice* device = alcGetContextsDevice(static_cast<ALCcontext*>(m_context));
    Heard heard;
    std::vector<float> both(2 * step);
    // The last step may be shorter: hear(0.125) asks for 5512 samples and renders 2205, 2205 and
    // 1102.
    for (int left = static_cast<int>(seconds * rate); left > 0; left -= step)
    {
        // Rendering is not bound to real time and could overtake the music, so each step waits
        // until the engine reports it ahead.
        while (!AudioEngine::shared()->isMusicAhead())
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        const int count = std::min(left, step);
        render(device, both.data(), count);
        // Left and right samples alternate, so the left ones have the even places.
        for (int i = 0; i < count; ++i)
            heard.samples.push_back(both[2 * i]);
    }
    return heard;
}

double Loudspeaker::Heard::loudness() const
{
    double sum = 0;
    for (const float sample : samples)
        sum += sample * sample;
    // Doubled because a sine of full amplitude has a mean square of 0.5; with the factor it
    // measures 1.
    return std::sqrt(2 * sum / static_cast<double>(samples.size()));
}

double Loudspeaker::Heard::loudness(double pitch) const
{
    double sine = 0;
    double cosine = 0;
    // Compares the samples with a sine and a cosine of that pitch; taking both makes the phase of
    // the tone irrelevant. Over whole periods a sine of amplitude 0.5 sums up to a quarter of the
    // sample count, and the factor 2 / count turns that into 0.5.
    for (size_t i = 0; i < samples.size(); ++i)
    {
        const double angle = 2 * M_PI * pitch * static_cast<double>(i) / rate;
        sine += samples[i] * std::sin(angle);
        cosine += samples[i] * std::cos(angle);
    }
    return 2 * std::hypot(sine, cosine) / static_cast<double>(samples.size());
}

double Loudspeaker::Heard::quietest() const
{
    // Only whole windows are measured, so a shorter rest at the end is left out. Without a whole
    // window the result stays 1.
    double least = 1;
    for (size_t from = 0; from + step <= samples.size(); from += step)
        least = std::min(least, Heard{{samples.begin() + static_cast<long>(from),
                                       samples.begin() + static_cast<long>(from) + step}}
                                    .loudness());
    return least;
}
