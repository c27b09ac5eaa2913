#pragma once

#include <string>
#include <unordered_map>

/**
 * Background music, one piece at a time, and sound effects, by ".ogg" files. A missing file is logged and
 * harmless. On a desktop nothing is heard, but everything plays and ends in its time.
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
    /** What was started last and not stopped; "" for none. */
    const std::string& getMusicFile() const { return m_music.file; }
    /** 0 to 1. */
    void setMusicVolume(float volume);
    float getMusicVolume() const { return m_musicVolume; }

    void preloadEffect(const std::string& file);
    void unloadEffect(const std::string& file);
    /** An id above 0 for stopping it, or -1 when the file can't be played. */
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
    struct Sound
    {
        std::string file;
        double length = 0;  // seconds
        double started = 0; // on the game's clock, moved on by pauses
        double paused = -1; // when it was paused
        bool loop = false;

        bool isPlaying(double now) const;
        void pause(double now);
        void resume(double now);
    };

    /** Seconds, or below 0 when the file is missing or damaged. */
    double load(const std::string& file);
    void dropEnded();

    Sound m_music;
    std::unordered_map<int, Sound> m_effects;
    std::unordered_map<std::string, double> m_lengths;
    int m_lastId = 0;
    float m_musicVolume = 1;
    float m_effectsVolume = 1;
};
