/*
 * Keeps the own player's state in step with the server: level, experience, generals, resources,
 * points and opened functions, and shows the notices it sends. The handlers write to the shared
 * GlobalData first and tell the UI or post a notice afterwards. A user update is the longest path:
 * a changed level goes through reachLevel, then come the experience, the display, the lord's
 * general, and last the other generals and the resources. The routes object registers the handlers
 * as the program loads.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

namespace
{
// Called only when the level in the push differs from the stored one. It collects the gifts in a
// dictionary that goes out with the level-up notice, so the fields for them must be read before
// the post at the end.
void reachLevel(int level, const ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    ValueDict* gifts = ValueDict::create();
    if (params->has("gift_AP"))
    {
        const int stamina = params->getInt("gift_AP");
        LordInfo& info = global->lordInfo;
        // The gift never lifts the energy above its maximum: 95 of 100 with a gift of 20 gives
        // 100. The notice still names the full 20.
        info.energy = std::min(info.energy + stamina, info.energyMax);
        gifts->set("gift2", stamina);
    }
    if (params->has("has_gift"))
        gifts->set("has_gift", true);

    global->playerInfo.level = level;
    if (GeneralInfo* general = GeneralManager::getLord())
    {
        general->level = level;
        general->attack = params->getInt("att");
        general->defence = params->getInt("defence");
    }
    UserDefaults::shared()->setInt("account_user_level", level);
    // Level 1 is stored like the others, but brings neither a reward nor a notice.
    if (level == 1)
        return;
    // A level without items has no reward to fetch, and is passed unless those of earlier ones still wait.
    const std::string items = rowOf(100099 + level)->getText("level_item");
    // The table's row for level 10 is 100109. If it lists no items and levelUpRewardLevel is 9,
    // that becomes 10. If it is still 7, it stays, so that the waiting rewards are not skipped.
    if (!items.empty())
        post(QuestController::playerLevelup, gifts);
    else if (global->levelUpRewardLevel == level - 1)
        ++global->levelUpRewardLevel;
}

// Updates only generals that are already in generalMap; an unknown "generalId" adds nothing.
void updateGenerals(const ValueArray* entries)
{
    auto& generals = GlobalData::shared()->generalMap;
    for (int i = 0; i < entries->count(); ++i)
    {
        auto* entry = dynamic_cast<ValueDict*>(entries->get(i));
        if (!entry)
            return;
        const auto general = generals.find(entry->getText("generalId"));
        if (general != generals.end())
            general->second.updateGeneralData(entry);
    }
}

/** The lord's level and experience, with the generals and resources that follow. */
struct UserDataUpdatePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const int level = params->getInt("level");
        // Levels start at 1, so a smaller one means bad data. Returning here keeps it from
        // overwriting the stored level, experience and resources.
        if (level < 1)
        {
            LOG_WARN("the lord's data come without a level and are dropped");
            return;
        }
        if (level != player().level)
            reachLevel(level, params);

        // Experience is written at every update, whether or not the level changed, and before
        // setUserData, so that the display is set from the new values.
        player().exp = params->getInt("exp");
        player().maxExp = params->getInt("maxExp");
        UIComponent::getInstance()->setUserData();
        // The lord's general holds a second copy of the experience, which has to follow the
        // player's. The general may be absent, and then only the player's copy changes.
        if (GeneralInfo* general = GeneralManager::getLord())
        {
            general->exp = player().exp;
            general->maxExp = player().maxExp;
        }
        if (const ValueArray* generals = params->getArray("userGenerals"))
            updateGenerals(generals);
        if (ValueDict* resources = params->getDict("cityResource"))
            GlobalData::shared()->resourceInfo.setResourceData(resources);
    }
};

/** What has changed in the own player's record. */
struct PlayerInfoPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        player().updateInfo(params);
        UIComponent::getInstance()->setUserData();
    }
};

/** The points won in fights between servers. */
struct PushAssetsUpdate
{
    static void handleResponse(ValueDict* message)
    {
        // No notice is posted, so a view that is already open does not learn of the new points
        // from here.
        if (const ValueDict* params = PushBase::paramsOf(message))
            params->read("winPoint", player().winPoint);
    }
};

/** A function of the game has opened for the player. */
struct FunctionOpenPush
{
    static void handleRecieve(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string function = params->getText("open_function");
        if (function.empty())
        {
            LOG_WARN("a function without a name can't open");
            return;
        }
        std::string& opened = GlobalData::shared()->openedFunctionKey; // what the city has yet to show
        // Names are joined with semicolons: "a" followed by "b" gives "a;b". Functions that open
        // before the city has shown the earlier ones are thus kept. The string is extended before
        // the post, since the notice itself carries no name.
        opened += opened.empty() ? function : ";" + function;
        post("msg_function_open");
    }
};

// The most values a text may be given; a longer list is dropped whole, not cut to five, and the
// text is then looked up without any.
constexpr int mostArguments = 5;
constexpr double milliseconds = 1000;
constexpr double shownFor = 60 * milliseconds;

/** A text of the game's tables rolls over the screen. */
struct PushCommonNotice
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        std::vector<std::string> arguments;
        const ValueArray* given = params->getArray("para");
        if (given && given->count() <= mostArguments)
            for (int i = 0; i < given->count(); ++i)
                arguments.push_back(given->getText(i));
        const std::string text = localText(params->getText("msgId"), arguments);
        if (text.empty())
            return;
        // The hint takes the time of its end in milliseconds, while serverTime counts in seconds.
        // At a server time of 1000 the end is 1000000 + 60000 = 1060000, one minute later.
        const double end = serverTime() * milliseconds + shownFor;
        CCCommonUtils::flySystemUpdateHint(end, true, text, FlyHintType::general);
    }
};

// The keys must match the server's "cmd" texts exactly, as PushBase compares them whole.
const PushRoutes routes = {
    {"push.user.update", UserDataUpdatePush::handleResponse},
    {"player.info", PlayerInfoPush::handleResponse},
    {"push.assets.update", PushAssetsUpdate::handleResponse},
    {"push.common.notice", PushCommonNotice::handleResponse},
    {"push.open.function", FunctionOpenPush::handleRecieve},
};
} // namespace
