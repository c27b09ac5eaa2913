/*
 * Plays one piece of music and a limited number of short effects through OpenAL. Music is handed
 * to a MusicStream, which decodes as it plays, while an effect is decoded whole into a buffer that
 * is kept by file name and shared by its sources. Whatever needs sound calls openDevice first,
 * which opens the device on first use. Finished effects stay in the list until the next playEffect
 * clears them out, and everything must be released before the context goes.
 */
#include "engine/audio/AudioEngine.h"

#include "engine/audio/MusicStream.h"
#include "engine/base/Log.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <limits>

namespace
{
constexpr size_t mostEffects = 32;
constexpr float sameMoment = 0.05f; // seconds

ALint stateOf(ALuint source)
{
    // Left as it is when the query fails, so a source that can't be asked counts as finished.
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state;
}

float secondsPlayed(ALuint source)
{
    float seconds = 0;
    alGetSourcef(source, AL_SEC_OFFSET, &seconds);
    return seconds;
}
} // namespace

AudioEngine::AudioEngine() = default;

AudioEngine::~AudioEngine()
{
    end();
}

AudioEngine* AudioEngine::shared()
{
    // Not kept for ever as others are: the music's thread ends before the library is torn down.
    static AudioEngine engine;
    return &engine;
}

bool AudioEngine::openDevice()
{
    // A context that something else made current is used as it is. m_ownsContext then stays false,
    // and end() leaves that context alone.
    if (alcGetCurrentContext())
        return true;
    if (m_isSilent)
        return false;
    ALCdevice* device = alcOpenDevice(nullptr);
    // What plays already lies left and right of the player; headphones add nothing to it.
    const ALCint plain[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};
    ALCcontext* context = device ? alcCreateContext(device, plain) : nullptr;
    // Remembers the failure, so that later calls neither try the device nor log again until end()
    // clears it.
    m_isSilent = !context;
    if (m_isSilent)
    {
        LOG_WARN("there is no sound device: nothing is heard");
        if (device)
            alcCloseDevice(device);
        return false;
    }
    LOG_INFO("sounds go to \"%s\"", alcGetString(device, ALC_ALL_DEVICES_SPECIFIER));
    m_ownsContext = true;
    return alcMakeContextCurrent(context);
}

// Music

void AudioEngine::preloadMusic(const std::string& file)
{
    m_preloadedFile = file;
    m_preloadedMusic = openDevice() ? SoundFile::open(file) : nullptr;
}

void AudioEngine::playMusic(const std::string& file, bool loop)
{
    stopMusic();
    if (!openDevice())
        return;
    // The preloaded file serves once: the move leaves a null pointer, and the next play of the
    // same name opens the file again.
    auto sound = file == m_preloadedFile ? std::move(m_preloadedMusic) : nullptr;
    if (!sound)
        sound = SoundFile::open(file);
    if (!sound)
        return;
    m_music = std::make_unique<MusicStream>(std::move(sound), loop, m_musicVolume);
    m_musicFile = file;
}

void AudioEngine::stopMusic()
{
    m_music.reset();
    m_musicFile.clear();
}

void AudioEngine::pauseMusic()
{
    if (m_music)
        m_music->pause();
}

void AudioEngine::resumeMusic()
{
    if (m_music)
        m_music->resume();
}

bool AudioEngine::isMusicPlaying() const
{
    return m_music && m_music->isPlaying();
}

bool AudioEngine::isMusicAhead() const
{
    // No music counts as ahead, or a caller waiting for it would wait for ever.
    return !m_music || m_music->isAhead();
}

void AudioEngine::setMusicVolume(float volume)
{
    m_musicVolume = std::clamp(volume, 0.0f, 1.0f);
    if (m_music)
        m_music->setVolume(m_musicVolume);
}

// Effects

unsigned AudioEngine::load(const std::string& file)
{
    // A file that fails to load keeps its entry with buffer 0, so it is not tried again before
    // unloadEffect or end().
    const auto [place, isNew] = m_buffers.try_emplace(file, 0);
    if (!isNew)
        return place->second;
    if (const auto sound = SoundFile::open(file))
    {
        alGenBuffers(1, &place->second);
        sound->readInto(place->second, std::numeric_limits<double>::infinity());
    }
    return place->second;
}

void AudioEngine::preloadEffect(const std::string& file)
{
    if (openDevice())
        load(file);
}

void AudioEngine::unloadEffect(const std::string& file)
{
    const auto loaded = m_buffers.find(file);
    if (loaded == m_buffers.end())
        return;
    // The sources go first, as OpenAL refuses to delete a buffer that is still attached to one.
    stopEffects([&](const Effect& effect) { return effect.buffer == loaded->second; });
    alDeleteBuffers(1, &loaded->second);
    m_buffers.erase(loaded);
}

int AudioEngine::playEffect(const std::string& file, bool loop)
{
    const ALuint buffer = openDevice() ? load(file) : 0;
    if (!buffer)
        return -1;
    // Must come before the search below, where a finished source must not pass for one just begun.
    // If the same sound is asked for again 0.03 seconds into the first, the first one's id is
    // returned; at 0.06 it gets a source of its own.
    stopEffects([](const Effect& effect) { return stateOf(effect.source) == AL_STOPPED; });
    for (const Effect& effect : m_effects)
        if (effect.buffer == buffer && !effect.loop && !loop && secondsPlayed(effect.source) < sameMoment)
            return effect.id;
    // New effects are added at the back, so the front is the oldest. Its id is captured by value
    // because the list shifts while entries are erased.
    if (m_effects.size() >= mostEffects)
        stopEffects([oldest = m_effects.front().id](const Effect& effect) { return effect.id == oldest; });

    ALuint source = 0;
    alGenSources(1, &source);
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(source, AL_LOOPING, loop);
    alSourcef(source, AL_GAIN, m_effectsVolume);
    alSourcePlay(source);
    // Ids start at 1 and go on counting after end(), so an old id doesn't match a newer effect.
    m_effects.push_back({++m_lastId, source, buffer, loop});
    return m_lastId;
}

template <class Which>
void AudioEngine::stopEffects(const Which& which)
{
    std::erase_if(m_effects,
                  [&](const Effect& effect)
                  {
                      if (!which(effect))
                          return false;
                      alDeleteSources(1, &effect.source);
                      return true;
                  });
}

void AudioEngine::stopEffect(int id)
{
    stopEffects([id](const Effect& effect) { return effect.id == id; });
}

void AudioEngine::stopAllEffects()
{
    stopEffects([](const Effect&) { return true; });
}

void AudioEngine::pauseAllEffects()
{
    for (const Effect& effect : m_effects)
        alSourcePause(effect.source);
}

void AudioEngine::resumeAllEffects()
{
    // Paused ones only: alSourcePlay would start a playing or finished source from its beginning.
    for (const Effect& effect : m_effects)
        if (stateOf(effect.source) == AL_PAUSED)
            alSourcePlay(effect.source);
}

bool AudioEngine::isEffectPlaying(int id) const
{
    const auto effect = std::ranges::find(m_effects, id, &Effect::id);
    // Being in the list is not enough, as a finished effect stays there until the next playEffect.
    return effect != m_effects.end() && stateOf(effect->source) == AL_PLAYING;
}

void AudioEngine::setEffectsVolume(float volume)
{
    m_effectsVolume = std::clamp(volume, 0.0f, 1.0f);
    for (const Effect& effect : m_effects)
        alSourcef(effect.source, AL_GAIN, m_effectsVolume);
}

void AudioEngine::end()
{
    // Music and effects hold sources that use the context and the buffers, so both go before
    // either of those.
    stopMusic();
    stopAllEffects();
    for (const auto& [file, buffer] : m_buffers)
        alDeleteBuffers(1, &buffer);
    m_buffers.clear();
    m_preloadedFile.clear();
    m_preloadedMusic.reset();
    m_isSilent = false;
    if (!m_ownsContext)
        return;
    m_ownsContext = false;
    // Fetched before the current context is set to none, since no member keeps it. The device can
    // be closed only after its context is destroyed.
    ALCcontext* context = alcGetCurrentContext();
    ALCdevice* device = alcGetContextsDevice(context);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}
