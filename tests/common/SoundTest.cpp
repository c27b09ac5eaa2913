/*
 * Checks music and effects both by the state of the audio engine and by the loudness of what the
 * mixer gives out. One fixture replaces the game's sounds with generated files of known length,
 * while the others run the game with its own sounds. The switches for music and effects live in
 * the user defaults and outlast a test, so the fixtures that change them remove them again at the
 * end.
 */
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/audio/AudioEngine.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Loudspeaker.h"
#include "kit/Ogg.h"
#include "kit/Player.h"
#include "scene/battle/BattleCargoSceneNew.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/settings/InnerSettingView.h"

#include <filesystem>

namespace
{
/** Ships two sounds; a third one, and a longer form of the first, were downloaded. */
class Sound : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        LocalController::shared(); // the tables are read before their folder is another one
        CCFileUtils::shared()->setResourcesFolder(shipped);
        // The lengths tell the files apart: the confirming sound lasts 1 s as shipped and 3 s as
        // downloaded.
        const std::pair<std::string, double> files[] = {{shipped + "sounds/effects/ui_confirm.ogg", 1},
                                                        {shipped + "sounds/effects/ui_cancle.ogg", 1},
                                                        {writable + "sounds/effects/ui_confirm.ogg", 3},
                                                        {writable + "sounds/background/new_music.ogg", 5}};
        for (const auto& [path, seconds] : files)
        {
            std::filesystem::create_directories(std::filesystem::path(path).parent_path());
            CCFileUtils::writeFile(path, ogg(seconds));
        }
    }
    void TearDown() override
    {
        ChatServiceGlintbox::isChatShowing = false;
        for (const char* key : {"isBGMusicOn", "isEffectOn"})
            UserDefaults::shared()->remove(key);
        // Playback ends before the sound files are deleted below, and the resources folder is set
        // back before the shipped one disappears.
        sound->end();
        CCFileUtils::shared()->setResourcesFolder(getenv("GAME_RESOURCES"));
        for (const std::string& folder : {shipped, writable + "sounds"})
            std::filesystem::remove_all(folder);
        Screen::TearDown();
    }

    // Must stay declared before the shipped folder, whose path is built from it: members are
    // initialised in the order of their declaration.
    const std::string writable = CCFileUtils::shared()->getWritablePath();
    const std::string shipped = writable + "shipped/";
    Loudspeaker loudspeaker;
    SoundController* sound = SoundController::sharedSound();
    AudioEngine* audio = AudioEngine::shared();
};

/** The game with the sounds that the build made. */
class HeardGame : public Game
{
protected:
    void TearDown() override
    {
        for (const char* key : {"isBGMusicOn", "isEffectOn"})
            UserDefaults::shared()->remove(key);
        Game::TearDown();
    }
    // Calls a native method of the renderer class as the Java side would; "()V" stands for no
    // arguments and no result.
    static void tell(const char* native)
    {
        JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", native, "()V"});
    }
    /** What has just been stopped still echoes in the mixer for a moment. */
    bool isSilent()
    {
        // The first 0.1 s is heard and thrown away, and only the second after it is measured. Each
        // call thus takes 1.1 s of sound from the mixer.
        loudspeaker.hear(0.1);
        return loudspeaker.hear(1).loudness() < 0.001;
    }

    Loudspeaker loudspeaker;
};

class HearingPlayer : public Player
{
protected:
    Loudspeaker loudspeaker;
};
} // namespace

TEST_F(Sound, EffectsAskTheSwitchTheFileAndTheChatWindow)
{
    // The last two fields are the expectations: whether a single effect plays and whether a looped
    // one does.
    struct Case
    {
        bool on;
        bool chat;
        const char* name;
        bool once;
        bool looped;
    };
    // An open chat window holds back single effects but lets looped ones through; the switch
    // silences both.
    const Case cases[] = {{true, false, "ui_cancle", true, true},
                          {true, true, "ui_cancle", false, true},
                          {false, false, "ui_cancle", false, false}};
    for (const Case& a : cases)
    {
        UserDefaults::shared()->setBool("isEffectOn", a.on);
        ChatServiceGlintbox::isChatShowing = a.chat;
        EXPECT_EQ(sound->playEffects(a.name) > 0, a.once) << a.name << a.on << a.chat;
        EXPECT_EQ(sound->playEffects(a.name, true) > 0, a.looped) << a.name << a.on << a.chat;
    }
    madeUp({"no such effect"});
    EXPECT_EQ(sound->playEffects("no such effect"), -1);

    UserDefaults::shared()->setBool("isEffectOn", true);
    ChatServiceGlintbox::isChatShowing = false;
    const int downloaded = sound->playEffects("ui_confirm");
    // After 2 s the shipped file of 1 s would have ended. That the effect still plays proves that
    // the downloaded one was chosen.
    loudspeaker.hear(2);
    EXPECT_TRUE(audio->isEffectPlaying(downloaded));
}

TEST_F(Sound, MusicKeepsItsNameWhenItIsSwitchedOff)
{
    sound->playBGMusic("new_music");
    // This music exists in the writable folder only, so the search has to go beyond the shipped
    // files.
    EXPECT_EQ(audio->getMusicFile(), writable + "sounds/background/new_music.ogg");
    EXPECT_TRUE(audio->isMusicPlaying());
    sound->stopAllMusic();
    UserDefaults::shared()->setBool("isBGMusicOn", false);
    sound->playBGMusic("m_city");
    EXPECT_FALSE(audio->isMusicPlaying());
    // The controller remembers the name it was asked for, even though the switch kept it from
    // playing.
    EXPECT_EQ(sound->getBG_NAME(), "m_city");
}

TEST_F(HeardGame, MusicStopsWithItsSwitchAndWhileThePlayerIsAway)
{
    SoundController::sharedSound()->playBGMusic("m_city");
    EXPECT_FALSE(isSilent());
    tell("nativeOnPause");
    EXPECT_TRUE(isSilent());
    tell("nativeOnResume");
    EXPECT_FALSE(isSilent());
    pass(1s);

    auto* settings = openPanel<InnerSettingView>();
    Node* music = node(findIn<InnerCell>(settings), "m_12touchBtnBg");
    // The same button is touched twice: the first touch switches the music off, the second brings
    // it back without another request to play it.
    touch(music);
    EXPECT_TRUE(isSilent());
    touch(music);
    EXPECT_FALSE(isSilent());
}

TEST_F(HeardGame, AButtonIsHeardUnlessEffectsAreOff)
{
    for (const bool isOn : {true, false})
    {
        // Set before the dialog is opened and touched, so the press already meets the new value.
        UserDefaults::shared()->setBool("isEffectOn", isOn);
        YesNoDialog* question = YesNoDialog::show("Shall it be heard?");
        pass(500ms);
        touch(node(question, "m_btnOk"));
        EXPECT_EQ(loudspeaker.hear(0.3).loudness() > 0.005, isOn);
    }
}

TEST_F(HeardGame, ABattleIsHeardUntilItLeavesTheScreen)
{
    // Functions instead of finished scenes, so that the second battle is created only after the
    // first has left the screen.
    const std::function<Node*()> battles[] = {[] { return BattleCargoSceneNew::create(false, false); },
                                              [] { return BattlefieldSceneNew::create(); }};
    for (const auto& create : battles)
    {
        Node* battle = create();
        scene()->addChild(battle);
        loudspeaker.hear(3); // the alarm ends
        EXPECT_FALSE(isSilent()) << "music";
        // With the music stopped, whatever is heard after the next seconds has to come from the
        // battle itself.
        SoundController::sharedSound()->stopAllMusic();
        pass(5s);
        loudspeaker.hear(3);
        EXPECT_FALSE(isSilent()) << "guns";
        battle->removeFromParent();
        // Removing the scene must also end the sounds that it started, as nothing else here stops
        // them.
        EXPECT_TRUE(isSilent());
    }
}

TEST_F(HearingPlayer, HasOneMusicInTheCityAndAnotherOnTheMap)
{
    const AudioEngine* audio = AudioEngine::shared();
    EXPECT_TRUE(audio->getMusicFile().ends_with("sounds/background/m_city.ogg")); // shipped or downloaded
    EXPECT_GT(loudspeaker.hear(1).loudness(), 0.01);
    touch(node(UIComponent::getInstance(), "m_worldBtn"));
    // The map's music doesn't start at once with the touch, so the test waits for the file to
    // change before it listens.
    await([&] { return audio->getMusicFile().ends_with("sounds/background/m_field.ogg"); });
    EXPECT_GT(loudspeaker.hear(1).loudness(), 0.01);
}
