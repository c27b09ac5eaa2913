#include "engine/audio/AudioEngine.h"

#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"

namespace
{
uint64_t littleEndian(std::string_view bytes, size_t offset, size_t count)
{
    uint64_t number = 0;
    for (size_t i = count; i-- > 0;)
        number = number << 8 | static_cast<uint8_t>(bytes[offset + i]);
    return number;
}

/** Seconds, or -1: the last page of a Vorbis stream tells the samples up to its end. */
double lengthOfOgg(std::string_view bytes)
{
    constexpr size_t pageHeader = 27;
    size_t start = bytes.find("\1vorbis");
    size_t page = bytes.rfind("OggS");
    if (!bytes.starts_with("OggS") || start > 300 || start + 16 > bytes.size() ||
        page + pageHeader > bytes.size())
        return -1;
    auto rate = littleEndian(bytes, start + 12, 4);
    auto samples = static_cast<int64_t>(littleEndian(bytes, page + 6, 8));
    return rate > 0 && samples >= 0 ? static_cast<double>(samples) / static_cast<double>(rate) : -1;
}

double now()
{
    return Director::shared()->getElapsedSeconds();
}
} // namespace

AudioEngine* AudioEngine::shared()
{
    static auto* engine = new AudioEngine;
    return engine;
}

bool AudioEngine::Sound::isPlaying(double now) const
{
    return !file.empty() && paused < 0 && (loop || now < started + length);
}

void AudioEngine::Sound::pause(double now)
{
    if (isPlaying(now))
        paused = now;
}

void AudioEngine::Sound::resume(double now)
{
    if (paused < 0)
        return;
    started += now - paused;
    paused = -1;
}

double AudioEngine::load(const std::string& file)
{
    auto known = m_lengths.find(file);
    if (known != m_lengths.end())
        return known->second;
    std::string content;
    if (!CCFileUtils::shared()->readFile(file, content))
        return -1;
    double length = lengthOfOgg(content);
    if (length < 0)
        LOG_WARN("no sound in the file \"%s\"", file.c_str());
    else
        m_lengths[file] = length;
    return length;
}

void AudioEngine::preloadMusic(const std::string& file)
{
    load(file);
}

void AudioEngine::playMusic(const std::string& file, bool loop)
{
    stopMusic();
    double length = load(file);
    if (length >= 0)
        m_music = {.file = file, .length = length, .started = now(), .loop = loop};
}

void AudioEngine::stopMusic()
{
    m_music = {};
}

void AudioEngine::pauseMusic()
{
    m_music.pause(now());
}

void AudioEngine::resumeMusic()
{
    m_music.resume(now());
}

bool AudioEngine::isMusicPlaying() const
{
    return m_music.isPlaying(now());
}

void AudioEngine::setMusicVolume(float volume)
{
    m_musicVolume = std::clamp(volume, 0.0f, 1.0f);
}

void AudioEngine::preloadEffect(const std::string& file)
{
    load(file);
}

void AudioEngine::unloadEffect(const std::string& file)
{
    std::erase_if(m_effects, [&](const auto& effect) { return effect.second.file == file; });
    m_lengths.erase(file);
}

int AudioEngine::playEffect(const std::string& file, bool loop)
{
    dropEnded();
    double length = load(file);
    if (length < 0)
        return -1;
    m_effects[++m_lastId] = {.file = file, .length = length, .started = now(), .loop = loop};
    return m_lastId;
}

void AudioEngine::dropEnded()
{
    std::erase_if(m_effects, [time = now()](const auto& effect)
                  { return effect.second.paused < 0 && !effect.second.isPlaying(time); });
}

void AudioEngine::stopEffect(int id)
{
    m_effects.erase(id);
}

void AudioEngine::stopAllEffects()
{
    m_effects.clear();
}

void AudioEngine::pauseAllEffects()
{
    for (auto& [id, effect] : m_effects)
        effect.pause(now());
}

void AudioEngine::resumeAllEffects()
{
    for (auto& [id, effect] : m_effects)
        effect.resume(now());
}

bool AudioEngine::isEffectPlaying(int id) const
{
    auto effect = m_effects.find(id);
    return effect != m_effects.end() && effect->second.isPlaying(now());
}

void AudioEngine::setEffectsVolume(float volume)
{
    m_effectsVolume = std::clamp(volume, 0.0f, 1.0f);
}

void AudioEngine::end()
{
    stopMusic();
    stopAllEffects();
    m_lengths.clear();
}
