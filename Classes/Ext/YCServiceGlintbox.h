#pragma once

#include <string>

class ValueDict;

/**
 * The shell's second customer service, a chat window of its own. A configuration tells it more about the
 * player: texts, dictionaries of texts and lists, and the list "withTagsMatching".
 */
class YCServiceGlintbox
{
public:
    static void show(const std::string& name, const std::string& picture, const std::string& uid, int server,
                     const std::string& pushId, const std::string& mode);
    static void show(const std::string& name, const std::string& picture, const std::string& uid, int server,
                     const std::string& pushId, const std::string& mode, const ValueDict* configuration);
    static void showFAQ(const std::string& faq);
    static void showFAQ(const std::string& faq, const ValueDict* configuration);
    static void showFAQList();
    static void showFAQList(const ValueDict* configuration);

    static void init(const std::string& first, const std::string& second, const std::string& third);
    static void setGameInfo(const std::string& text);
    static void registerDeviceToken(const std::string& token);
    static void setUserId(const std::string& uid);
    static void setServerId(int server);
};
