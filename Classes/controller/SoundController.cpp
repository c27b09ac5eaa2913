/*
 * Plays music and effects by their short names, which it turns into file paths, and obeys the
 * player's two sound settings. The constructor queues the common effects, and `update` preloads
 * them one at a time until the queue is empty. Loading and playing both resolve their paths
 * through `findFile`, so a downloaded sound takes the place of the packaged one.
 */
#include "controller/SoundController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/DynamicResourceController.h"
#include "engine/audio/AudioEngine.h"
#include "engine/base/Missing.h"
#include "engine/director/Scheduler.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"

namespace
{
constexpr float startVolume = 0.9f;

/** Ready before they are first heard, the most likely ones first. */
constexpr const char* preloadedEffects =
    "city_mithril city_iron city_wood city_farm harvest_mithril harvest_iron harvest_wood "
    "harvest_farm harvest_soldier city_train city_building city_market city_hospital city_military "
    "city_wishing city_walls city_turret city_watchtower city_blacksmith city_details city_fortress "
    "city_hall city_depot city_embassy city_college city_drill city_chariot city_range city_stable "
    "city_barrack city_castle city_complete city_build city_click city_welfare ui_guide guide_begin "
    "guide_drago_attack guide_fire guide_soldier guide_soldiers_in guide_whitewalker world_cloud "
    "world_space world_atcbutton world_monster world_attack world_march ui_confirm ui_cancle "
    "ui_reward ui_levelup ui_collect harvest_light ui_drafting ui_roulette ui_shuffle ui_loteryrwd "
    "ui_putdown ui_scroll ui_jewel ui_putonequipment harvest_equipment ui_blacksmith ui_slide "
    "ui_foodreward ui_woodreward harvest_bowman harvest_cavalryman harvest_infantry harvest_chariot "
    "ui_buildfinish infantry_finish cavalry_finish archer_finish engines_finish open_door "
    "building_speed seaMonster_dead seaMonster_attack seaMonster_select zombie_die jiqiang_fire1 "
    "jiqiang_fire2 jiangshi_dead1 jiangshi_dead2 daily_active_effect firework_in1 firework_in2 "
    "firework_out plane_move hit1 hit2 hit3 hit4 soldier_dead_1 soldier_dead_2 soldier_dead_3 "
    "tank_fire1 tank_fire2 tank_fire3 alert";

AudioEngine* engine()
{
    return AudioEngine::shared();
}

bool isMusicOn()
{
    // A player who has never touched the setting has no stored value and hears the music; the same
    // holds for the effects below.
    return UserDefaults::shared()->getBool("isBGMusicOn", true);
}

bool areEffectsOn()
{
    return UserDefaults::shared()->getBool("isEffectOn", true);
}
} // namespace

SoundController* SoundController::sharedSound()
{
    static auto* controller = new SoundController;
    return controller;
}

SoundController::SoundController() : m_writablePath(CCFileUtils::shared()->getWritablePath())
{
    // Only queues the names. Loading them all here would hold up whoever first asks for the
    // controller.
    for (const std::string& name : CCCommonUtils::splitString(preloadedEffects, " "))
        m_preloads.add(name);
    Scheduler::shared()->scheduleUpdate(this);
    loadMusicByName("m_field");
    setMusicVolume(startVolume);
    setEffectsVolume(startVolume);
}

void SoundController::update(float)
{
    // With nothing left to load the controller leaves the scheduler, so it costs no more calls.
    if (m_preloads.count() == 0)
    {
        Scheduler::shared()->unscheduleUpdate(this);
        return;
    }
    // One effect for each call spreads the work over many frames. Taking from the front keeps the
    // order of the list.
    loadEffectByName(m_preloads.getText(0));
    m_preloads.removeAt(0);
}

void SoundController::playBGMusic(const std::string& name)
{
    // The name is kept even when music is off and nothing is played.
    m_musicName = name;
    if (isMusicOn())
        engine()->playMusic(getMusicFileName(name), true);
}

void SoundController::stopAllMusic()
{
    engine()->stopMusic();
}

int SoundController::playEffects(const std::string& name)
{
    if (!areEffectsOn())
        return -1;
    const std::string file = getEffectFileName(name);
    // A missing sound is reported and its package requested, and this call stays silent.
    // `findFile` looks at the disk each time, so a later call can find the downloaded file without
    // a restart. This test precedes the one for the chat, so the request goes out even while the
    // chat is open.
    if (!CCFileUtils::shared()->isFileExist(file))
    {
        Missing::report("sound", name);
        DynamicResourceController::getInstance()->downloadSoundResource("effsound");
        return -1;
    }
    if (ChatServiceGlintbox::isChatShowing)
        return -1;
    // The number is what `stopEffect` takes; -1 stands for an effect that was not started.
    return engine()->playEffect(file);
}

int SoundController::playEffects(const std::string& name, bool loop)
{
    // Depends on the setting alone: neither the presence of the file nor an open chat is tested
    // here. A looping effect goes on until it is stopped, so the caller should keep the number.
    return areEffectsOn() ? engine()->playEffect(getEffectFileName(name), loop) : -1;
}

void SoundController::stopEffect(int id)
{
    engine()->stopEffect(id);
}

void SoundController::stopAllEffects()
{
    engine()->stopAllEffects();
}

void SoundController::setMusicVolume(float volume)
{
    engine()->setMusicVolume(volume);
}

void SoundController::setEffectsVolume(float volume)
{
    engine()->setEffectsVolume(volume);
}

void SoundController::loadMusicByName(const std::string& name)
{
    const std::string file = getMusicFileName(name);
    // A missing file is passed over without a report or a download, unlike in `playEffects`;
    // preloading is only a preparation.
    if (CCFileUtils::shared()->isFileExist(file))
        engine()->preloadMusic(file);
}

void SoundController::loadEffectByName(const std::string& name)
{
    const std::string file = getEffectFileName(name);
    if (CCFileUtils::shared()->isFileExist(file))
        engine()->preloadEffect(file);
}

void SoundController::unloadEffects(const std::string& name)
{
    engine()->unloadEffect(getEffectFileName(name));
}

std::string SoundController::getMusicFileName(const std::string& name) const
{
    return findFile("sounds/background/" + name + ".ogg");
}

std::string SoundController::getEffectFileName(const std::string& name) const
{
    return findFile("sounds/effects/" + name + ".ogg");
}

std::string SoundController::findFile(const std::string& path) const
{
    const std::string downloaded = m_writablePath + path;
    // The writable folder comes first, so that a download overrides the packaged sound. The
    // packaged path is returned without a test, which is why callers that need a real file check
    // again.
    return CCFileUtils::shared()->isFileExist(downloaded) ? downloaded : path;
}

void SoundController::end()
{
    engine()->end();
}
