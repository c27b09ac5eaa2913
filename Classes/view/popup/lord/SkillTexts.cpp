#include "view/popup/lord/SkillTexts.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"

std::optional<std::string> describeSkill(const std::string& skillId)
{
    const std::string text = CCCommonUtils::getPropById(skillId, "description");
    const std::string type = CCCommonUtils::getPropById(skillId, "type");
    const std::string values = CCCommonUtils::getPropById(skillId, "base");
    if (type == "12" || type == "13" || type == "15")
        return localText(text, {values});
    if (type != "14")
        return localText(text);
    const std::vector<std::string> pair = CCCommonUtils::splitString(values, "|");
    return pair.size() == 2 ? std::optional(localText(text, pair)) : std::nullopt;
}

std::string getClassFrame(const std::string& skillId)
{
    std::string number = CCCommonUtils::getPropById(skillId, "class");
    if (number.empty())
        number = "1";
    if (number.size() < 2)
        number.insert(0, "0");
    return "skilllevel_" + number + ".png";
}
