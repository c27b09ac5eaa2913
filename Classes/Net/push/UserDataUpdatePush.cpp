/*
 * Brings the player's level, experience, generals and resources up to date from one message. The
 * handler drops a message without a usable level, calls reachLevel if the level differs from the
 * stored one, and then copies the experience to the player and to the lord. The generals' own
 * entries and the city's resources follow if the message has them.
 */
#include "Net/push/UserDataUpdatePush.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/QuestController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/UIComponent.h"

#include <algorithm>

namespace
{
/** The lord is the first of the generals; null before there is any. */
GeneralInfo* lord()
{
    auto& generals = GlobalData::shared()->generalMap;
    return generals.empty() ? nullptr : &generals.begin()->second;
}

void reachLevel(int level, const ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    ValueDict* gifts = ValueDict::create();
    if (params->has("gift_AP"))
    {
        const int stamina = params->getInt("gift_AP");
        LordInfo& info = global->lordInfo;
        // The cap can swallow part of the gift: 90 + 20 with a maximum of 100 gives 100, while the
        // notice still tells of 20.
        info.energy = std::min(info.energy + stamina, info.energyMax);
        gifts->set("gift2", stamina);
    }
    if (params->has("has_gift"))
        gifts->set("has_gift", true);

    global->playerInfo.level = level;
    if (GeneralInfo* general = lord())
    {
        general->level = level;
        general->attack = params->getInt("att");
        general->defence = params->getInt("defence");
    }
    UserDefaults::shared()->setInt("account_user_level", level);
    // Level 1 is stored like the others but neither counts a reward nor posts a notice.
    if (level == 1)
        return;
    // A level without items has no reward to fetch.
    const std::string items = CCCommonUtils::getPropById(std::to_string(100099 + level), "level_item");
    // The row read above is 100099 + level, so level 2 looks at 100101. Without items the reward
    // level moves on here; otherwise the listeners of playerLevelup get the gifts.
    if (items.empty())
        ++global->levelUpRewardLevel;
    else
        CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(QuestController::playerLevelup,
                                                                               gifts);
}

void updateGenerals(const ValueArray* entries)
{
    auto& generals = GlobalData::shared()->generalMap;
    for (int i = 0; i < entries->count(); ++i)
    {
        auto* entry = dynamic_cast<ValueDict*>(entries->get(i));
        // An entry that is no dictionary ends the whole loop, so those after it stay unread.
        if (!entry)
            return;
        // Generals the player does not have are passed over; none is added here.
        const auto general = generals.find(entry->getText("generalId"));
        if (general != generals.end())
            general->second.updateGeneralData(entry);
    }
}
} // namespace

void UserDataUpdatePush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const int level = params->getInt("level");
    if (level < 1)
    {
        LOG_WARN("the lord's data come without a level and are dropped");
        return;
    }
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    // reachLevel stores the new level, so the same message coming twice gives its gift once.
    if (level != player.level)
        reachLevel(level, params);

    player.exp = params->getInt("exp");
    player.maxExp = params->getInt("maxExp");
    UIComponent::getInstance()->setUserData();
    if (GeneralInfo* general = lord())
    {
        general->exp = player.exp;
        general->maxExp = player.maxExp;
    }
    // Comes after the lord's experience is set, so an entry for the lord is applied on top of it.
    if (const ValueArray* generals = params->getArray("userGenerals"))
        updateGenerals(generals);
    if (ValueDict* resources = params->getDict("cityResource"))
        GlobalData::shared()->resourceInfo.setResourceData(resources);
}
