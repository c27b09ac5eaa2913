#pragma once

#include "engine/base/ValueArray.h"

#include <string>

/**
 * Music and sound effects by short names such as "m_city" and "ui_confirm". A downloaded file goes before the
 * packaged one, and the player's switches are asked each time.
 */
class SoundController : public RefObject
{
public:
    static SoundController* sharedSound();

    /** Replaces the music that plays. The name is kept when music is switched off. */
    void playBGMusic(const std::string& name);
    void stopAllMusic();
    /** What was played last. */
    virtual const std::string& getBG_NAME() const { return m_musicName; }
    virtual void setBG_NAME(const std::string& name) { m_musicName = name; }

    /** An id for stopping it, or -1: switched off, missing, or silent behind the shell's chat window. */
    int playEffects(const std::string& name);
    /** Also behind the chat window. */
    int playEffects(const std::string& name, bool loop);
    void stopEffect(int id);
    void stopAllEffects();

    /** 0 to 1. */
    void setMusicVolume(float volume);
    void setEffectsVolume(float volume);

    void loadMusicByName(const std::string& name);
    void loadEffectByName(const std::string& name);
    void unloadEffects(const std::string& name);
    std::string getMusicFileName(const std::string& name) const;
    std::string getEffectFileName(const std::string& name) const;

    void end();
    void update(float seconds) override;

private:
    SoundController();
    std::string findFile(const std::string& path) const;

    std::string m_musicName;
    ValueArray m_preloads; // names of effects, one a frame
    std::string m_writablePath;
};
