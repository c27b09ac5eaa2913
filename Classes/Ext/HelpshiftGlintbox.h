#pragma once

class ValueDict;

/**
 * The shell's customer service. The configuration tells it who asks: "hs-custom-metadata" with texts and the
 * list "hs-tags".
 */
class HelpshiftGlintbox
{
public:
    static void showConversation(ValueDict* configuration = nullptr);
    static void showFAQs(ValueDict* configuration = nullptr);
    /** Unread answers. */
    static int getNotificationCount();
};
