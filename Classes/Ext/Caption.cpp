/*
 * Builds captions whose colon and word order depend on the language, which is asked anew at each
 * call.
 */
#include "Ext/Caption.h"

#include "Ext/CCCommonUtils.h"

namespace
{
bool isFrench()
{
    return CCCommonUtils::getLanguage() == "fr";
}
} // namespace

std::string withColon(const std::string& caption, const char* colon)
{
    return caption + (isFrench() ? " : " : colon);
}

std::string withLevel(const std::string& name, const std::string& level, const char* blank)
{
    return isFrench() ? name + blank + level : level + blank + name;
}
