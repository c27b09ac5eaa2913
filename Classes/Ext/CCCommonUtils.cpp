#include "Ext/CCCommonUtils.h"

#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"

void CCCommonUtils::splitString(const std::string& text, const std::string& separators,
                                std::vector<std::string>& out)
{
    size_t start = 0;
    while ((start = text.find_first_not_of(separators, start)) != std::string::npos)
    {
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        out.push_back(text.substr(start, end - start));
        start = end;
    }
}

std::vector<std::string> CCCommonUtils::splitString(const std::string& text, const std::string& separators)
{
    std::vector<std::string> fields;
    splitString(text, separators, fields);
    return fields;
}

ValueDict* CCCommonUtils::castDict(RefObject* object)
{
    auto* dictionary = dynamic_cast<ValueDict*>(object);
    return dictionary ? dictionary : ValueDict::create();
}

std::string CCCommonUtils::getLanguage()
{
    const std::string chosen = UserDefaults::shared()->getText("preferred-language");
    return chosen.empty() ? LocalController::getLanguageFileNameBasedOnUserSystem() : chosen;
}
