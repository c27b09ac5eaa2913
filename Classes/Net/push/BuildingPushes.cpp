/*
 * Applies pushes about buildings, resources and gathering marches to the client's state. The table
 * at the end picks the handler by push key; it unpacks the params, updates GlobalData or a
 * controller, and in some cases posts a notice afterwards. A finished upgrade passes through two
 * handlers in turn: one logs it, the other stores it. In the second, the wall's gain has to be
 * taken before the building data is overwritten.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
struct FunBuildFinishUpgrade
{
    static void handleResponse(ValueDict* message)
    {
        // The upgrade itself ends with the city's own tick.
        const ValueDict* params = PushBase::paramsOf(message);
        // Missing params and a missing building both end up as null, so one test below covers the
        // two.
        const ValueDict* building = params ? params->getDict("building") : nullptr;
        if (building)
            LOG_INFO("building %d on slot %d has reached level %d", building->getInt("itemId"),
                     building->getInt("pos"), building->getInt("level"));
    }
};

/** The city reckons what a stronger wall gains from the old figure, which may be replaced before its tick. */
void takeWallGain(const ValueDict* building)
{
    // Other buildings are left out, and so is a wall sent without "para2", since there is no new
    // figure to reckon with.
    if (building->getInt("itemId") != FunBuildController::wall || !building->has("para2"))
        return;
    // Still the building as it stood before this push, because the caller stores the new data only
    // afterwards.
    const FunBuildInfo* wall =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::keyOf(building));
    // Only the difference is added: a wall going from 1000 to 1200 raises the defence by 200. If
    // the stored level is already the pushed one, nothing is added, so a repeated push does not
    // count twice.
    if (wall && wall->level < building->getInt("level"))
        GlobalData::shared()->cityDefenceValue += building->getInt("para2") - wall->para2;
}

// Takes the params themselves, not the whole message as the other handlers do; buildingFinished
// unpacks and checks them first.
struct DrillsFinishUpgrade
{
    static void handleResponse(ValueDict* params)
    {
        ValueDict* building = params->dict("building");
        FunBuildController* city = FunBuildController::getInstance();
        GlobalData* global = GlobalData::shared();
        // Has to come before buildUpSetData, which is given the same building and would leave no
        // old figure to compare with.
        takeWallGain(building);
        // The same record goes into both maps, the current buildings and the next levels, so that
        // the two agree.
        city->buildUpSetData(building, &global->buildingMap);
        city->buildUpSetData(building, &city->m_nextLevels);

        const int type = building->getInt("itemId");
        if (type == FunBuildController::drillGround)
        {
            const std::string uuid = building->getText("uuid");
            const int troops = building->getInt("army_num");
            // Grounds are matched by uuid; if none matches, the list stays as it is and only the
            // log line appears.
            for (DrillsArmyInfo& ground : global->drillsArmy)
                if (ground.uuid == uuid)
                    ground.troops = troops;
            LOG_INFO("refresh armyNums = %d", troops);
        }
        // From this level on the display's helper has more to say.
        constexpr int helperLevel = 4;
        // Holds for level 4 exactly, so reaching level 5 does not refresh the helper again.
        if (type == FunBuildController::mainCity && building->getInt("level") == helperLevel)
            UIComponent::getInstance()->updateHelperNum();
    }
};

struct FunBuildDrillsUpdate
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // The data is updated before the two notices, so their listeners work with the new
        // figures.
        FunBuildController::getInstance()->updateCurMarchDrillsData(params);
        post(FunBuildController::refreshSigns);
        post(FunBuildController::freeSoldiers);
    }
};

struct SchoolEffRefresh
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // An effect without a uuid belongs to no building and is dropped before the popup is
        // closed.
        if (!params || params->getText("uuid").empty())
            return;
        // The controller and the listeners get a smaller record with shorter keys: "school_effect"
        // becomes "effect" and "school_effect_endtime" becomes "time".
        ValueDict* effect = ValueDict::create();
        effect->set("uuid", params->getText("uuid"));
        effect->set("effect", params->getInt("school_effect"));
        effect->set("time", params->getDouble("school_effect_endtime"));
        FunBuildController::getInstance()->setSchoolEff(effect);
        // The player chose the effect there.
        PopupViewController::getInstance()->removeLastPopupView();
        // The notice carries the same record that the controller was given, and goes out once the
        // popup has been removed.
        post(FunBuildController::schoolEffectChange, effect);
    }
};

struct ResourcesPush
{
    static void handleResponse(ValueDict* message)
    {
        // The test is on the message itself, because both "params" and "train" are read from it.
        if (!message)
            return;
        GlobalData* global = GlobalData::shared();
        global->resourceInfo.setResourceData(message->dict("params"));
        // Beside the data, not in it.
        for (ValueDict* data : message->dict("train")->records("gens"))
        {
            // Looked up with find, so a general the player does not have is skipped and no empty
            // entry is made for it.
            const auto general = global->generalMap.find(data->getText("generalId"));
            if (general != global->generalMap.end())
                general->second.updateGeneralData(data, true);
        }
    }
};

struct NewResourcePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // Null if either the params or their "resource" part is missing; the stored resources then
        // stay untouched.
        if (ValueDict* resources = params ? params->getDict("resource") : nullptr)
            GlobalData::shared()->resourceInfo.setNewResourceData(resources);
    }
};

struct ResBuildingsPush
{
    static void handleResponse(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            FunBuildController::getInstance()->refreshResTime(params);
    }
};

// Updates a march that gathers resources after its speed has changed.
struct ResourceSpeedPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string uuid = params->getText("uuid");
        auto& marches = WorldController::getInstance()->marchInfo;
        const auto march = marches.find(uuid);
        // A march the client does not know is ignored; the push holds only some of the fields and
        // does not create one.
        if (march == marches.end())
            return;
        // From here on the pushed values replace the old ones, including the amount collected so
        // far.
        march->second.load = params->getInt("q");
        march->second.speed = static_cast<float>(params->getDouble("spd"));
        march->second.digStartTime = params->getDouble("sdt");
        march->second.collected = params->getInt("collected");
        march->second.changeCollectSpdTime = params->getDouble("changeCollectSpdTime");
        // Comes last, as the queue entry is asked for by uuid alone and the march must already
        // hold its new values.
        QueueController::getInstance()->addMarchQueueInfo(uuid);
    }
};

/** Has the resources shown anew. The server knows no key for it yet. */
struct UpBuildingsPush
{
    static void handleResponse(ValueDict* message)
    {
        // The "counter" text travels with the notice; no resource figure is changed here.
        if (message)
            post(ResourceInfo::resourcesUpdate, message->dict("params")->getText("counter"));
    }
};

void effectsChanged(ValueDict* message)
{
    // The params as a whole are handed over as the effects; without them the current effects
    // remain.
    if (ValueDict* params = PushBase::paramsOf(message))
        CCCommonUtils::initEffect(params);
}

void buildingFinished(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    // This check also guards DrillsFinishUpgrade, which uses its params without testing them.
    if (!params)
        return;
    // The first handler wants the whole message and unpacks it again, the second the params
    // already taken out.
    FunBuildFinishUpgrade::handleResponse(message);
    DrillsFinishUpgrade::handleResponse(params);
}

// The key must match the server's spelling exactly. UpBuildingsPush has no entry, so this table
// never leads to it.
const PushRoutes routes = {
    {"push.city.refresh", ResourcesPush::handleResponse},
    {"resource.time.refresh", ResBuildingsPush::handleResponse},
    {"push.world.res.spd", ResourceSpeedPush::handleResponse},
    {"push.build_finish_create", effectsChanged},
    {"push.build_finish_upgrade", buildingFinished},
    {"push.school.march.update", FunBuildDrillsUpdate::handleResponse},
    {"push.school_effect", SchoolEffRefresh::handleResponse},
    {"push.city.saferefresh", NewResourcePush::handleResponse},
};
} // namespace
