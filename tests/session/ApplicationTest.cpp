/*
 * Checks what the application does when the system starts it, sends it to the background, brings
 * it back or gives it a new drawing surface. The tests call the renderer's native functions
 * through JavaBridge, as the platform would, and then look at the director, the shared data and
 * what the shell was asked for. Listener counts the messages that follow a return.
 */
#include "engine/audio/AudioEngine.h"
#include "engine/director/Director.h"
#include "engine/director/NotificationCentre.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "kit/Game.h"
#include "model/GlobalData.h"

class Launch : public Game
{
protected:
    static constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";

    class Listener : public RefObject
    {
    public:
        void hear(RefObject*) { ++heard; }
        int heard = 0;
    };

    static void leave() { JavaBridge::run({renderer, "nativeOnPause", "()V"}); }
    static void comeBack() { JavaBridge::run({renderer, "nativeOnResume", "()V"}); }
};

TEST_F(Launch, OneSceneWithElevenLevelsStandsForEver)
{
    Scene* container = scene();
    // The later checks ask for levels 0 to 10, so the container must have exactly these; each is
    // as large as the scene itself.
    ASSERT_EQ(container->getChildrenCount(), 11);
    for (int level = 0; level < 11; ++level)
        EXPECT_EQ(SceneController::getInstance()->getLevelNode(level)->getContentSize(),
                  container->getContentSize());
}

TEST_F(Launch, AReminderWaitsWhileTheGameIsInTheBackground)
{
    // The scene decides whether leaving sets a reminder: the city does, the loading scene in the
    // next test does not.
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    leave();
    EXPECT_TRUE(GlobalData::shared()->inBackground);
    EXPECT_TRUE(Director::shared()->isPaused());
    EXPECT_EQ(asked("pushNotification"), std::vector<std::string>{"987|60|||"});
    comeBack();
    EXPECT_FALSE(GlobalData::shared()->inBackground);
    EXPECT_FALSE(Director::shared()->isPaused());
    // The same number that the reminder was set with is taken back on return, so it cannot appear
    // while the game is open.
    EXPECT_EQ(asked("cancelNotification").back(), "987");
}

TEST_F(Launch, TheLoadingSceneLeavesNoReminder)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneLoading;
    leave();
    comeBack();
    EXPECT_TRUE(asked("pushNotification").empty());
}

TEST_F(Launch, ReturnsBeforeAFrameCatchUpOnce)
{
    auto* listener = new Listener;
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(listener, &Listener::hear,
                                                                      "applicationWillEnterForeground");
    // Leaves and returns twice without a frame between. The message is held until a frame runs, so
    // both returns together are told once.
    for (int i = 0; i < 2; ++i)
    {
        leave();
        comeBack();
    }
    EXPECT_EQ(listener->heard, 0);
    pass(200ms);
    EXPECT_EQ(listener->heard, 1);
    // The observer is taken from the centre before its object is released; otherwise the centre
    // could call an object that is gone.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(listener,
                                                                         "applicationWillEnterForeground");
    listener->release();
}

TEST_F(Launch, ASurfaceMadeAnewIsRenewedNotLaunched)
{
    auto* listener = new Listener;
    NotificationCentre::shared()->addObserver(listener, &Listener::hear, "event_come_to_foreground");
    Scene* container = scene();
    JavaBridge::run({renderer, "surfaceCreated", "(II)V"}, 720, 1280);
    // Heard at once, without a frame passing. The container is also still the same object, so the
    // game has not been built a second time.
    EXPECT_EQ(listener->heard, 1);
    EXPECT_EQ(scene(), container);
    NotificationCentre::shared()->removeObserver(listener, "event_come_to_foreground");
    listener->release();
}
