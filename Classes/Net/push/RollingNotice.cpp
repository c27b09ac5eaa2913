/*
 * Shows rolling hints, with their end given either as a duration or as a time.
 */
#include "Net/push/RollingNotice.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "engine/base/Log.h"

void showRollingNotice(const std::string& text, FlyHintType type, int seconds, const std::string& icon)
{
    // All in milliseconds: server time 1000 and 60 seconds give 1060000.
    showRollingNoticeUntil(serverTime() * 1000.0 + seconds * 1000.0, text, type, icon);
}

void showRollingNoticeUntil(double end, const std::string& text, FlyHintType type, const std::string& icon)
{
    LOG_INFO("notice: %s", text.c_str());
    CCCommonUtils::flySystemUpdateHint(end, true, text, type, icon);
}
