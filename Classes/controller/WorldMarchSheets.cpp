/*
 * Finds the sprite sheets for a march's commander and dragon and loads each just once. Config row
 * ids are built from the march's numbers, and the rows name the sheets, which are either shipped
 * or, for some dragons, in the download folder. loadedMarchRes remembers the path of every loaded
 * sheet, so that clearMarchRes can remove exactly those again.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "controller/DynamicResourceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/CCFileUtils.h"

// The sheets of commanders and dragons are loaded only when a march shows them.

namespace
{
std::string shippedSheet(const std::string& row)
{
    return "Battle/Battle_cammander" + CCCommonUtils::getPropById(row, "plistname") + ".plist";
}

std::string getCommanderConfig(const MarchInfo& march)
{
    // Padded to three digits: a schoolEffect of 2 gives row 910200, and 0 gives 910000.
    return BoxedText::createWithFormat("910%03lld", march.schoolEffect * 100LL)->toText();
}
} // namespace

bool WorldController::isHavingDragon(const MarchInfo& march)
{
    return !march.dragon.itemId.empty() && !march.dragon.shape.empty();
}

std::string WorldController::getDragonConfig(const MarchInfo& march)
{
    // Only the last two digits of each number count, padded with a zero: item 1203 with shape 5
    // gives row 990305.
    const long long kind = integerOf(march.dragon.itemId) % 100;
    const long long shape = integerOf(march.dragon.shape) % 100;
    return BoxedText::createWithFormat("99%02lld%02lld", kind, shape)->toText();
}

bool WorldController::dragonResIsDynamic(const MarchInfo& march)
{
    // The row itself tells: a prefixName containing "json" marks a dragon whose files are
    // downloaded.
    return CCCommonUtils::getPropById(getDragonConfig(march), "prefixName").find("json") != std::string::npos;
}

std::string WorldController::dragonDynamicResUrl(const MarchInfo& march, const char* extension)
{
    if (!dragonResIsDynamic(march))
        return {};
    const std::string name = CCCommonUtils::getPropById(getDragonConfig(march), "plistname");
    return DynamicResourceController::getDownloadPath() + "Dragon_" + name + "." + extension;
}

bool WorldController::dragonDynamicIsExit(const MarchInfo& march, const char* extension)
{
    const std::string path = dragonDynamicResUrl(march, extension);
    // An empty path means that the dragon isn't a downloaded one, so the answer is false for
    // shipped dragons too.
    return !path.empty() && CCFileUtils::shared()->isFileExist(path);
}

void WorldController::getMarchRes(const MarchInfo& march, std::vector<std::string>& sheets)
{
    const std::string commander = shippedSheet(getCommanderConfig(march));
    const std::string dragon = dragonResIsDynamic(march) ? dragonDynamicResUrl(march, "plist")
                                                         : shippedSheet(getDragonConfig(march));
    for (const std::string& sheet : {commander, dragon})
        if (CCFileUtils::shared()->isFileExist(sheet))
            sheets.push_back(sheet);
}

void WorldController::checkAndLoadMarchRes(const MarchInfo& march)
{
    std::vector<std::string> sheets;
    getMarchRes(march, sheets);
    for (const std::string& sheet : sheets)
    {
        if (loadedMarchRes->has(sheet))
            continue;
        // The path serves as the key, which is also the name clearMarchRes needs to remove the
        // frames.
        loadedMarchRes->set(sheet, true);
        SpriteFrameCache::shared()->addSpriteFramesWithFile(sheet);
    }
}

void WorldController::clearMarchRes()
{
    for (const ValueDict::Entry& sheet : *loadedMarchRes)
        SpriteFrameCache::shared()->removeSpriteFramesFromFile(sheet.key);
    // Cleared only after the loop has used the keys; from then on the sheets can be loaded again.
    loadedMarchRes->clear();
}
