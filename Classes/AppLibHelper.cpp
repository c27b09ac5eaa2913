/*
 * Passes the player's progress, purchases and score to the Java side through JavaBridge, mostly to
 * the one class named in `tracking`. Each call gives a class, a method and its JNI signature, and
 * the arguments must follow that signature in number, order and type. The main building's level is
 * the one event with a memory: the last level is kept in UserDefaults and decides whether a call
 * is passed on.
 */
#include "AppLibHelper.h"

#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"

static constexpr char tracking[] = "org/glintbox/ext/CppCallJava";

void AppLibHelper::triggerEventLoginComplete(const std::string& uid, const std::string& name,
                                             const std::string& level)
{
    JavaBridge::run(
        {tracking, "triggerEventLoginComplete", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
        uid, name, level);
}

void AppLibHelper::triggerEventCompletedRegistration()
{
    JavaBridge::run({tracking, "triggerEventCompletedRegistration", "()V"});
}

void AppLibHelper::triggerEventCompletedTutorial()
{
    JavaBridge::run({tracking, "triggerEventCompletedTutorial", "()V"});
}

void AppLibHelper::triggerEventMainBuildingLevel(int level)
{
    UserDefaults* defaults = UserDefaults::shared();
    const int former = defaults->getInt("catch_mb_level");
    // Stored before the check, so that a level which is not reported still counts as the former
    // one. With nothing stored, a first call with 5 stores 5 and returns; a later call with 6 is
    // reported and also sends "reach_level_6".
    defaults->setInt("catch_mb_level", level);
    // Without a former level only a new city is news: the app may have been installed again.
    if (former == 0 ? level != 1 : level == former)
        return;
    triggerEventAchievedLevel(level);
    // Only these two levels have a named event besides the general one.
    if (level == 4 || level == 6)
        sendAdjustTrack("reach_level_" + std::to_string(level));
}

void AppLibHelper::triggerEventAchievedLevel(int level)
{
    JavaBridge::run({tracking, "triggerEventAchievedLevel", "(I)V"}, level);
}

void AppLibHelper::sendAdjustTrack(const std::string& event)
{
    JavaBridge::run({tracking, "trackEvent", "(Ljava/lang/String;)V"}, event);
}

void AppLibHelper::updatePlatformScore(int score)
{
    // For other players the score is dropped without a trace.
    if (GlobalData::isGoogle())
        JavaBridge::run({"com/vorne/of/util/MyGooglePlusUtil", "submitScore", "(I)V"}, score);
}

void AppLibHelper::triggerEventPurchaseInit(const std::string& price, const std::string& packId)
{
    JavaBridge::run({tracking, "triggerEventPurchaseInit", "(Ljava/lang/String;Ljava/lang/String;)V"}, price,
                    packId);
}

void AppLibHelper::triggerEventPurchase(const std::string& cost, const std::string& packId)
{
    JavaBridge::run({tracking, "triggerEventPurchase", "(Ljava/lang/String;Ljava/lang/String;)V"}, cost,
                    packId);
}

void AppLibHelper::relogin()
{
    JavaBridge::run({"org/tqz/QJ/Jni", "relogin", "()V"});
}
