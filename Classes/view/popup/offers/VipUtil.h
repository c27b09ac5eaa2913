#pragma once

#include <string>

namespace VipConstants
{
/** The database id of VIP level 1; the other levels follow. */
constexpr int VIP_DATA_ID_OFFSET = 7000;
/** With fewer a player has no VIP level. */
constexpr int leastPoints = 500;
} // namespace VipConstants

/** The rules of VIP levels. */
class VipUtil
{
public:
    /** 1 at least; 0 without a database. */
    static int getVipLevel(long points);
    static int getVipItemValueByKey(const std::string& id, const std::string& key);
    /** Of the player's level, whether or not his VIP time runs. */
    static int getCurVipValueByKey(const std::string& key);
    /** Whether the view opened that offers VIP time again. */
    static bool showVIPActiveView();
};
