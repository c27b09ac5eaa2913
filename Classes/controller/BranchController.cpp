/*
 * Acts on the values that invitation links carry, and passes links and credits on to the Java
 * side. Values are first stored by key with addToBranchData, and excute later looks one up and
 * picks the matching action. An alliance link sends an application to join, while a gift link is
 * checked against the castle level and the device before it is accepted.
 */
#include "controller/BranchController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/MD5.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/InviteCommands.h"
#include "controller/FunBuildController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/shapes/PlayerTexts.h"

namespace
{
constexpr const char* shell = "org/tqz/QJ/Jni";

void say(const std::string& text)
{
    CCCommonUtils::flyHint("", "", plainLine(text));
}

void applyForAlliance(const std::string& value)
{
    const std::vector<std::string> fields = CCCommonUtils::splitString(value, "_");
    if (fields.size() < 3)
        return;
    (new ApplyAllianceCommand(fields[2]))->sendAndRelease();
    say(fields[0] + "邀请加入" + fields[1]);
}

int castleLevel()
{
    // Without a main building the key matches no record and the level is 0, so such a player
    // counts as new.
    const auto& buildings = GlobalData::shared()->buildingMap;
    const auto found =
        buildings.find(FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::mainCity));
    return found == buildings.end() ? 0 : found->second.level;
}

/** Only a new player, and not by his own link. */
void acceptInvitation(const std::string& value)
{
    constexpr int grownUp = 6;
    const std::vector<std::string> fields = CCCommonUtils::splitString(value, "|");
    if (fields.empty())
        return;
    // The text appears before any check, so a grown-up player or the owner of the link sees it
    // too, though nothing is sent for them.
    say(fields[0]);
    if (castleLevel() >= grownUp)
    {
        LOG_INFO("lv>=6");
        return;
    }
    // Older links name the device itself.
    if (fields.size() != 2 || fields[1] == BranchController::getDeviceMark() ||
        fields[1] == CCDevice::getDeviceUid())
        return;
    (new InviteAcceptCommand(fields[0]))->sendAndRelease();
}
} // namespace

BranchController* BranchController::getInstance()
{
    static auto* instance = new BranchController();
    return instance;
}

std::string BranchController::getDeviceMark()
{
    // The same uid gives the same hash each time, which lets acceptInvitation recognise the
    // player's own link by computing the mark again.
    return MD5(CCDevice::getDeviceUid()).toString();
}

void BranchController::addToBranchData(const std::string& key, const std::string& value)
{
    // A later value for the same key replaces the earlier one.
    branchData[key] = value;
}

void BranchController::addToBranchData(ValueDict* data)
{
    if (!data)
        return;
    for (const ValueDict::Entry& entry : *data)
        addToBranchData(entry.key, data->getText(entry.key));
}

void BranchController::excute(const std::string& key)
{
    // A key with no stored value does nothing, and neither does a stored key other than the two
    // below.
    const auto found = branchData.find(key);
    if (found == branchData.end())
        return;
    if (key == inviteToAlliance)
        applyForAlliance(found->second);
    else if (key == inviteForGift)
        acceptInvitation(found->second);
}

std::string BranchController::getBranchValue(const std::string& key)
{
    // Reads the saved settings, not branchData, so a value from addToBranchData doesn't show up
    // here.
    return UserDefaults::shared()->getText(key);
}

// The shell

void BranchController::doSendToBranchAndroid(const std::string& key, const std::string& value)
{
    JavaBridge::run({shell, "doSetBranch", "(Ljava/lang/String;Ljava/lang/String;)V"}, key, value);
}

void BranchController::redeemCreditAndriod(int amount)
{
    JavaBridge::run({shell, "redeemCredit", "(I)V"}, amount);
}

int BranchController::getCreditAndroid()
{
    return JavaBridge::call<int>({shell, "getCredit", "()I"}, 0);
}
