#pragma once

#include "Ext/InitData.h"

#include <string>
#include <vector>

class RefObject;
class ValueDict;

/** What every feature needs now and then. */
class CCCommonUtils : public InitData
{
public:
    /** Appends the fields that are not empty; each character of `separators` parts them. */
    static void splitString(const std::string& text, const std::string& separators,
                            std::vector<std::string>& out);
    static std::vector<std::string> splitString(const std::string& text, const std::string& separators);
    /** The object, or an empty dictionary when it is none. */
    static ValueDict* castDict(RefObject* object);

    /** The language that the player chose, else the device's. */
    static std::string getLanguage();

    /** Whether the player shows an uploaded portrait. */
    static bool isUseCustomPic(int picVer);
    static std::string getCustomPicUrl(const std::string& uid, int picVer);
};
