#pragma once

#include "Ext/CCCommonUtils.h"

/** How the server switches a feature: "" and "0" are off, "1" is on, a version is on for apps from it on. */
inline bool isOnForThisVersion(const std::string& text)
{
    return text == "1" || (!text.empty() && text != "0" && CCCommonUtils::checkVersion(text));
}
