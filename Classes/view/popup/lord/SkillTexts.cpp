/*
 * Looks up a skill by its id and builds its description, with the values filled in as its type
 * demands, and the name of the frame for its class.
 */
#include "view/popup/lord/SkillTexts.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

std::optional<std::string> describeSkill(const std::string& skillId)
{
    const ValueDict* skill = rowOf(skillId);
    const std::string text = skill->getText("description");
    const std::string type = skill->getText("type");
    const std::string values = skill->getText("base");
    if (type == "12" || type == "13" || type == "15")
        return localText(text, {values});
    if (type != "14")
        return localText(text);
    // Type 14 has two values in one field: "5|10" fills both places of the text, while any other
    // number of parts gives nothing.
    const std::vector<std::string> pair = CCCommonUtils::splitString(values, "|");
    return pair.size() == 2 ? std::optional(localText(text, pair)) : std::nullopt;
}

std::string getClassFrame(const std::string& skillId)
{
    std::string number = CCCommonUtils::getPropById(skillId, "class");
    // A missing class counts as 1, and single digits get a zero in front: "3" gives
    // skilllevel_03.png, "12" stays as it is.
    if (number.empty())
        number = "1";
    if (number.size() < 2)
        number.insert(0, "0");
    return "skilllevel_" + number + ".png";
}
