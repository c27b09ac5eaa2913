#pragma once

#include <string>

/** What the shell knows of the device. */
class CCDevice
{
public:
    /** Such as "pt_BR". */
    static std::string getLanguage();
    /** Whether the store's platform has a dialog of its own for leaving the game. */
    static bool needPlatformQuit();
};
