#pragma once

#include "view/guiExt/FlySystemUpdateHint.h"

#include <string>

/** News from a push that roll by on top of the screen, and are stale after so many seconds. */
void showRollingNotice(const std::string& text, FlyHintType type, int seconds = 60,
                       const std::string& icon = "");
/** News that roll by on top of the screen, and are stale from a time in server milliseconds on. */
void showRollingNoticeUntil(double end, const std::string& text, FlyHintType type,
                            const std::string& icon = "");
