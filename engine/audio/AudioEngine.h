#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class MusicStream;
class SoundFile;

/**
 * Background music, one piece at a time, and sound effects, from ".ogg" files. It plays in the sound
 * library's current context, and opens the device when there is none. A missing file or device costs a line
 * in the log.
 */
class AudioEngine
{
public:
    static AudioEngine* shared();

    void preloadMusic(const std::string& file);
    /** Replaces the music that plays. */
    void playMusic(const std::string& file, bool loop = true);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;
    /** Whether its next seconds are decoded; only who lets time pass faster than it does need wait for it. */
    bool isMusicAhead() const;
    /** What was started last and not stopped; "" for none. */
    const std::string& getMusicFile() const { return m_musicFile; }
    /** 0 to 1. */
    void setMusicVolume(float volume);
    float getMusicVolume() const { return m_musicVolume; }

    void preloadEffect(const std::string& file);
    void unloadEffect(const std::string& file);
    /**
     * An id above 0 for stopping it, or -1 when it can't be played. One that began a moment ago is not begun
     * again: both are heard, and stopped, as one.
     */
    int playEffect(const std::string& file, bool loop = false);
    void stopEffect(int id);
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    bool isEffectPlaying(int id) const;
    void setEffectsVolume(float volume);
    float getEffectsVolume() const { return m_effectsVolume; }

    /** Stops everything and forgets what was loaded. It can be used again afterwards. */
    void end();

private:
    struct Effect
    {
        int id;
        unsigned source;
        unsigned buffer;
        bool loop;
    };

    AudioEngine();
    ~AudioEngine();
    bool openDevice();
    /** 0 when the file is missing or damaged. */
    unsigned load(const std::string& file);
    template <class Which>
    void stopEffects(const Which& which);

    std::unique_ptr<MusicStream> m_music;
    std::string m_musicFile;
    std::string m_preloadedFile;
    std::unique_ptr<SoundFile> m_preloadedMusic;
    std::vector<Effect> m_effects; // the oldest first
    std::unordered_map<std::string, unsigned> m_buffers;
    int m_lastId = 0;
    float m_musicVolume = 1;
    float m_effectsVolume = 1;
    bool m_ownsContext = false;
    bool m_isSilent = false; // there is no device
};
