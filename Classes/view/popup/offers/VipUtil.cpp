/*
 * Derives the VIP level from points, looks up what a level gives and offers new VIP time once
 * after the old has run out. The level comes from the "vip" group of the XML tables, its values
 * from GlobalData; both use ids that start at the offset.
 */
#include "view/popup/offers/VipUtil.h"

#include "Ext/CCRapidXMLParser.h"
#include "Ext/Everyday.h"
#include "Ext/OuterPage.h"
#include "controller/LocalController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/offers/VipActiveView.h"

/** The end of the VIP time, while the player has not been told of it. */
static constexpr const char* activeKey = "vip.active.key";

int VipUtil::getVipLevel(long points)
{
    const CCRapidXMLParser* tables = LocalController::shared()->DBXMLManager();
    if (!tables)
        return 0;
    const ValueDict* levels = tables->getGroupByKey("vip");
    // Goes from the top down, so the first threshold that is met belongs to the highest level
    // reached.
    for (int level = levels->count(); level > 1; --level)
    {
        const ValueDict* row = levels->getDict(std::to_string(VipConstants::VIP_DATA_ID_OFFSET + level - 1));
        if (row && row->getLong("point") <= points)
            return level;
    }
    return 1;
}

int VipUtil::getVipItemValueByKey(const std::string& id, const std::string& key)
{
    for (const auto& [number, row] : GlobalData::shared()->vipLevelData)
    {
        if (row->getText("id") == id)
            return row->getInt(key);
    }
    // A missing row can't be told from a value of 0.
    return 0;
}

int VipUtil::getCurVipValueByKey(const std::string& key)
{
    const int points = player().vipPoints;
    if (points < VipConstants::leastPoints)
        return 0;
    const int id = VipConstants::VIP_DATA_ID_OFFSET + getVipLevel(points) - 1;
    return getVipItemValueByKey(std::to_string(id), key);
}

bool VipUtil::showVIPActiveView()
{
    UserDefaults* saved = UserDefaults::shared();
    const int now = worldTime();
    if (const int end = player().vipEndTime; end > now)
    {
        // Saved to disk, so that the end is still known after a restart.
        saved->setDouble(activeKey, end);
        saved->flush();
        return false;
    }

    const double lastEnd = saved->getDouble(activeKey);
    // While popups are closing the saved end stays, and a later call can still open the view.
    if (lastEnd <= 0 || now <= lastEnd || OuterPage::isClosingPopups())
        return false;
    openPopup(VipActiveView::create());
    saved->setDouble(activeKey, 0);
    saved->flush();
    return true;
}
