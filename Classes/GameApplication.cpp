/*
 * Starts the game on Android and carries it through leaving and returning to the screen.
 * JNI_OnLoad hands the VM to the bridge first, because nativeInit already calls Java for the asset
 * manager. The first surface creates the application, whose launchFinished attaches the view and
 * opens the loading scene; later surfaces find that view and only renew. Going to the background
 * halts the director and sound and notes the state in GlobalData, which the return updates before
 * it schedules the world's catching up.
 */
#include "GameApplication.h"

#include "Ext/Everyday.h"
#include "engine/audio/AudioEngine.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaAssets.h"
#include "engine/platform/JavaBridge.h"
#include "engine/platform/View.h"

#include "Ext/CCDevice.h"
#include "Ext/Console.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/SceneContainer.h"

namespace
{
constexpr Size designSize{640, 1136};
constexpr int consolePort = 5678;

// Calls the player back to a game that was left.
constexpr int reminderNotice = 987;
constexpr int reminderDelay = 60;
} // namespace

GameApplication::~GameApplication()
{
    AudioEngine::shared()->end();
}

bool GameApplication::launchFinished()
{
    auto* director = Director::shared();
    auto* view = View::shared();
    // Once the director holds a view, nativeInit treats each further surface as a renewal, not a
    // start.
    director->setOpenGLView(view);
    Texture::setPVRImagesHavePremultipliedAlpha(true);
    view->setDesignResolution(designSize.width, designSize.height);

    if (LocalController::shared()->getDebugConfig()->enable_console)
        Console::getInstance()->listenOnTCP(consolePort);

    const Size frame = view->getFrameSize();
    const Size window = director->getWinSize();
    // The last figure is for the log alone: a frame 1080 wide gives 852 / 1080, printed as 0.79.
    LOG_INFO("screen width: %d, height: %d \n resolution width: %d, height: %d \n radio:%.2f, scale:%.2f",
             static_cast<int>(frame.width), static_cast<int>(frame.height), static_cast<int>(window.width),
             static_cast<int>(window.height), window.width / window.height, 852 / frame.width);

    director->setAnimationInterval(1.0 / 60);
    director->runWithScene(SceneContainer::create());
    SceneController::getInstance()->gotoLoading(false);
    return true;
}

void GameApplication::enteredBackground()
{
    LOG_HERE("the app leaves the screen");
    auto* director = Director::shared();
    director->pause();
    director->stopAnimation();
    AudioEngine::shared()->pauseMusic();
    AudioEngine::shared()->pauseAllEffects();

    UserDefaults::shared()->flush(); // the device may end the app while it is away
    auto* data = GlobalData::shared();
    data->inBackground = true;
    data->enterBackgroundTime = worldTime();
    // Leaving while the loading scene is up sets no reminder. The return cancels the notice in
    // either case.
    if (SceneController::getInstance()->currentSceneId != SceneController::sceneLoading)
        CCDevice::pushNotice(reminderNotice, reminderDelay, "", "", "");
}

void GameApplication::willEnterForeground()
{
    LOG_HERE("the app is shown again");
    CCDevice::cancelNotice(reminderNotice);
    auto* director = Director::shared();
    director->resume();
    director->startAnimation();
    // A player who never touched the setting has no stored value, which counts as music on.
    // Effects resume whatever it says.
    if (UserDefaults::shared()->getBool("isBGMusicOn", true))
        AudioEngine::shared()->resumeMusic();
    AudioEngine::shared()->resumeAllEffects();

    auto* data = GlobalData::shared();
    data->inBackground = false;
    data->backFromBackground = true;

    // The catching up takes place once, on the next frame, however often the app came and went.
    auto* world = WorldController::getInstance();
    world->clearMarchInfo();
    // Held in a constant so that unscheduling and scheduling name the same handler and target; a
    // mismatch would leave an earlier catch-up waiting beside the new one.
    const TimerHandler catchUp = &WorldController::doResumeForGLSource;
    Scheduler::shared()->unschedule(catchUp, world);
    Scheduler::shared()->schedule(catchUp, world, 0, 0, 0, false);
}

extern "C"
{
    JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void* /*reserved*/)
    {
        JavaBridge::start(vm);
        return JNI_VERSION_1_4;
    }

    /** A fresh surface: the first one starts the game, later ones renew what the old one held. */
    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeInit(JNIEnv* env, jclass, jint width,
                                                                             jint height)
    {
        const auto manager = JavaBridge::tryCall<JavaObject>(
            {"org/glintbox/lib/GlintboxHelper", "getAssetManager", "()Landroid/content/res/AssetManager;"});
        // Without the asset manager nothing starts. The director still has no view then, so the
        // next surface tries the full start again.
        if (!manager)
            return;
        CCFileUtils::shared()->setAssetManager(JavaAssets::create(env, manager->get()));

        if (Director::shared()->getOpenGLView())
        {
            Application::renewSurface();
            return;
        }
        // Must come before the run, since launchFinished reads the frame size. A renewal leaves
        // the size as it was.
        View::shared()->setFrameSize(static_cast<float>(width), static_cast<float>(height));
        // The engine keeps the one application for the life of the process.
        (new GameApplication)->run();
    }
}
