#include "controller/SoundController.h"

#include "engine/base/Log.h"

SoundController* SoundController::sharedSound()
{
    static auto* instance = new SoundController;
    return instance;
}

void SoundController::playBGMusic(const std::string&)
{
    PENDING();
}

void SoundController::stopAllMusic()
{
    PENDING();
}

int SoundController::playEffects(const std::string&)
{
    PENDING();
    return {};
}

int SoundController::playEffects(const std::string&, bool)
{
    PENDING();
    return {};
}

void SoundController::stopEffect(int)
{
    PENDING();
}

void SoundController::stopAllEffects()
{
    PENDING();
}

void SoundController::setMusicVolume(float)
{
    PENDING();
}

void SoundController::setEffectsVolume(float)
{
    PENDING();
}

void SoundController::loadMusicByName(const std::string&)
{
    PENDING();
}

void SoundController::loadEffectByName(const std::string&)
{
    PENDING();
}

void SoundController::unloadEffects(const std::string&)
{
    PENDING();
}

std::string SoundController::getMusicFileName(const std::string&) const
{
    PENDING();
    return {};
}

std::string SoundController::getEffectFileName(const std::string&) const
{
    PENDING();
    return {};
}

void SoundController::end()
{
    PENDING();
}

void SoundController::update(float)
{
    PENDING();
}

SoundController::SoundController() = default;

std::string SoundController::findFile(const std::string&) const
{
    PENDING();
    return {};
}
