/*
 * Reads a dragon's level and kind from the local tables, by the row ids "exp_" and "dragon_" plus
 * a number. If the row is missing, the fields keep their defaults and exists stays false, so
 * callers can tell.
 */
#include "view/popup/TrainDragon/DragonKind.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"

DragonLevel::DragonLevel(int level)
{
    const ValueDict* row =
        LocalController::shared()->DBXMLManager()->findObject("exp_" + std::to_string(level));
    if (!row)
        return;
    exists = true;
    row->read("value", value);
    row->read("forces", forces);
    row->read("shape", shape);
}

DragonKind::DragonKind(int itemId)
{
    const ValueDict* row =
        LocalController::shared()->DBXMLManager()->findObject("dragon_" + std::to_string(itemId));
    if (!row)
        return;
    exists = true;
    name = row->getText("name");
    elementIcon = row->getText("elementalicon");
    modeIcon = row->getText("modeicon");
    featureIcons = CCCommonUtils::splitString(row->getText("featureicon"), ";");
    pictures = CCCommonUtils::splitString(row->getText("dragonicon2"), "|");
    revivalTime = row->getInt("revival_cd");

    const auto& soldiers = GlobalData::shared()->armyMap;
    // Entries look like "id:count|id:count". With attacks of 10 and 20, "a:3|b:2" adds 30 + 40 =
    // 70. Entries without a count or with an unknown soldier are skipped.
    for (const std::string& entry : CCCommonUtils::splitString(row->getText("army"), "|"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(entry, ":");
        const auto kind = soldiers.find(fields.empty() ? "" : fields[0]);
        if (fields.size() < 2 || kind == soldiers.end())
            continue;
        const int count = wholeOf(fields[1]);
        attack += kind->second.attack * count;
        defence += kind->second.defen * count;
    }
}

std::string DragonKind::pictureOf(int shape) const
{
    // Shapes count from 1: with three pictures, shape 3 is pictures[2], while 0 and 4 give an
    // empty name.
    return shape >= 1 && shape <= static_cast<int>(pictures.size()) ? pictures[shape - 1] : "";
}

float DragonKind::strengthOf(int forces, int soldiers)
{
    // Multiplied as long long, since the product can exceed an int. 2000 forces with 500 give
    // 1000000 / 4000 = 250.
    return static_cast<float>(static_cast<long long>(forces) * soldiers) / 4 / 100 / 10;
}
