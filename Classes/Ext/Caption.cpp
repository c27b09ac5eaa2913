#include "Ext/Caption.h"

#include "Ext/CCCommonUtils.h"

std::string withColon(const std::string& caption, const char* colon)
{
    return caption + (CCCommonUtils::getLanguage() == "fr" ? " : " : colon);
}
