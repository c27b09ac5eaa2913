/*
 * Keeps the single state object of the session and works out from it the clocks, random numbers
 * and store-dependent switches. Time rests on a pair of readings taken in `setWorldTime`, which
 * has to run before the clocks mean anything; the store checks compare `publishChannel` and build
 * on one another.
 */
#include "model/GlobalData.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "engine/base/Clock.h"
#include "model/AllianceDonateInfo.h"
#include "model/AllianceRankInfo.h"
#include "model/ArmyInfo.h"
#include "model/DragonInfo.h"
#include "model/DrillsInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GeneralInfo.h"
#include "model/GoldExchangeItem.h"
#include "model/MailInfo.h"
#include "model/MonthCardInfo.h"
#include "model/PlayerRankInfo.h"
#include "model/PushSettingInfo.h"
#include "model/QBFriendsGarrisonInfo.h"
#include "model/QueueInfo.h"
#include "model/ServerInfo.h"
#include "model/TimeStamp.h"
#include "model/TrainInfo.h"
#include "model/TreatInfo.h"
#include "model/stateEffect.h"

#include <cstdlib>

static GlobalData* s_globalData = nullptr;

GlobalData* GlobalData::shared()
{
    if (!s_globalData)
    {
        s_globalData = new GlobalData();
        s_globalData->initRand();
    }
    return s_globalData;
}

void GlobalData::purgeData()
{
    // Cleared before the deletion, so that `shared()` cannot hand out the object while it is being
    // destroyed.
    s_globalData = nullptr;
    delete this;
}

GlobalData::GlobalData() : unlockTileConfig(ValueDict::create()) {}
GlobalData::~GlobalData() = default;

static int deviceTime()
{
    return static_cast<int>(Clock::now());
}

void GlobalData::setWorldTime(long serverTime, int zoneHours)
{
    // Both readings belong to the same moment; their difference carries the server's clock
    // forward.
    serverTimeAtSync = static_cast<int>(serverTime);
    deviceTimeAtSync = deviceTime();
    timeZone = zoneHours;
}

int GlobalData::getTimeStamp()
{
    // Synchronised at server time 1000 and device time 400, it gives 1030 when the device shows
    // 430.
    return serverTimeAtSync + (deviceTime() - deviceTimeAtSync);
}

int GlobalData::getWorldTime()
{
    return getTimeStamp() + timeZone * 3600;
}

int GlobalData::changeTime(long seconds)
{
    // In zone 2, 1000 becomes 8200. Zero and less give 0, so an unset time does not turn into a
    // real one.
    return seconds > 0 ? static_cast<int>(seconds + timeZone * 3600) : 0;
}

double GlobalData::renewTime(double milliseconds)
{
    return milliseconds - timeZone * 3600000.0;
}

void GlobalData::initRand()
{
    srand48(deviceTime() + 11L);
    battleAnimationScale = 1;
}

int GlobalData::getRand(int min, int max)
{
    // Equal bounds return early, as the remainder would divide by zero. For 3 and 6, a draw of 10
    // gives 3 + 10 % 3 = 4.
    return max == min ? min : static_cast<int>(min + lrand48() % (static_cast<long>(max) - min));
}

bool GlobalData::isGoogle()
{
    return shared()->publishChannel == "market_global";
}

bool GlobalData::isXiaoMiPlatForm()
{
    // The bare prefix "cn_" does not count, and "cn1" lacks the underscore, which is why
    // `isChinaPlatForm` tests it separately.
    return publishChannel == "tencent" || (publishChannel.starts_with("cn_") && publishChannel.size() > 3);
}

bool GlobalData::isChinaPlatForm()
{
    return publishChannel == "cn1" || isXiaoMiPlatForm();
}

bool GlobalData::needLogout()
{
    if (publishChannel == "cn_uc" || publishChannel == "cn_360")
        return true;
    if (!isXiaoMiPlatForm() || publishChannel == "tencent")
        return false;
    if (publishChannel == "cn_mi" || publishChannel == "cn_mihy" || publishChannel == "cn_baidu")
        return false;
    // Only the "cn_" channels not settled above leave the answer to the device.
    return CCDevice::needPlatformQuit();
}

bool GlobalData::cantSwtichAccount()
{
    return isXiaoMiPlatForm() || publishChannel == "common";
}

bool GlobalData::isVKEnabled()
{
    return (isGoogle() || publishChannel == "AppStore") && CCCommonUtils::getLanguage() == "ru";
}
