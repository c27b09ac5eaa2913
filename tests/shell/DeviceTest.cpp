/*
 * Checks that calls on CCDevice reach the shell and that its answers come back whole, including
 * text beyond ASCII.
 */
#include "engine/base/ValueDict.h"

#include "Ext/CCDevice.h"
#include "kit/Game.h"

using Device = Game;

TEST_F(Device, TheShellAnswersForTheDevice)
{
    setProperty("shell.osVersion", "5.1");
    EXPECT_EQ(CCDevice::getOSVersion(), "Android5.1");
    EXPECT_FALSE(CCDevice::getDeviceUid().empty());

    CCDevice::clipboardSetText("Überfall – جدار");
    EXPECT_EQ(CCDevice::clipboardGetText(), "Überfall – جدار");

    CCDevice::pushNotice(7, 60, "text", "sound", "kind");
    EXPECT_EQ(asked("pushNotification"), std::vector<std::string>{"7|60|text|sound|kind"});
}

TEST_F(Device, AnAccountGivesWhatIsKnownOfIt)
{
    ValueDict* nobody = CCDevice::getLoginedInfo_Platform(0);
    ASSERT_TRUE(nobody);
    EXPECT_EQ(nobody->getText("userId"), "");
    // getText() gives an empty text for a missing key too, so only has() shows that the user is
    // really unknown.
    EXPECT_FALSE(nobody->has("userId"));
}
