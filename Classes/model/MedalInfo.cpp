/*
 * Fills a medal from its table row, which is passed in or looked up by id.
 */
#include "model/MedalInfo.h"

#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

void MedalInfo::setXmlData(ValueDict* attributes)
{
    id = attributes->getInt("id");
    name = localText(attributes->getText("name"));
    // The ending is added to an empty value too, so an empty path shows as ".png".
    iconMain = attributes->getText("icon_main") + ".png";
    iconBase = attributes->getText("icon_base") + ".png";
    achievement = attributes->getText("achievement");
    colorType = attributes->getInt("icon_sub");
}

void MedalInfo::setXmlData(const std::string& medalId)
{
    setXmlData(rowOf(medalId));
}
