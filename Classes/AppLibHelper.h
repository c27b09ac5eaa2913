#pragma once

#include <string>
#include <vector>

/** What the shell's tracking services hear of the player, and the legal texts. */
class AppLibHelper
{
public:
    // The player's way through the game
    static void triggerEventLoginComplete(const std::string& uid, const std::string& name,
                                          const std::string& level);
    static void triggerEventCompletedRegistration();
    static void triggerEventCompletedTutorial();
    /** Reports each level of the main building once. */
    static void triggerEventMainBuildingLevel(int level);
    static void triggerEventAchievedLevel(int level);
    /** An event by its name alone. */
    static void sendAdjustTrack(const std::string& event);
    /** For the ranking of Google's players. */
    static void updatePlatformScore(int score);

    // Purchases
    static void triggerEventPurchaseInit(const std::string& price, const std::string& packId);
    static void triggerEventPurchase(const std::string& cost, const std::string& packId);
    /** No service wants this one. */
    static void sendPayLog(const std::string& /*cost*/, const std::string& /*packId*/) {}

    /** The shell logs in again. */
    static void relogin();
    /** By lines: 1 the terms of service, else how the player's data are kept. */
    static std::vector<std::string> getServiceTerms(int index);
};
