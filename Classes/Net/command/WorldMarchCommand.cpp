/*
 * Sends a march with its soldiers, resources and generals, along with a key computed from target,
 * method and troops, and settles the local state when the answer comes. The soldiers are held from
 * construction on: an accepted march confirms them with TroopsController, while a refusal or a
 * missing reply drops them. A refusal also gives back what was paid ahead before it shows its
 * message. The separate check asks beforehand, and its caller learns from the callback's result
 * whether to go on.
 */
#include "Net/command/WorldMarchCommand.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/MD5.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
// Shared by the march and its check, which both reload the visible area on it.
constexpr const char* targetGone = "103730";

/** With their speed and load, so that the server notices a changed table. */
std::string describeSoldiers(const ValueDict& soldiers)
{
    // The map sorts ids as numbers, so the text doesn't depend on the dictionary's order, and 9
    // comes before 10, where sorted strings would put it after. Values that aren't boxed integers
    // are left out.
    std::map<long long, int> counts;
    for (const ValueDict::Entry& entry : soldiers)
        if (const auto* count = dynamic_cast<BoxedInt*>(entry.value))
            counts[integerOf(entry.key)] = count->getValue();

    const auto& army = GlobalData::shared()->armyMap;
    std::string text;
    for (const auto& [id, count] : counts)
        if (const auto kind = army.find(std::to_string(id)); kind != army.end())
            text += kind->first + std::to_string(kind->second.speed) + std::to_string(kind->second.load) +
                    std::to_string(count);
    return text;
}

std::string makeMarchKey(unsigned targetIndex, MarchMethodType method, const ValueDict* soldiers)
{
    const ValueDict* secret =
        CCCommonUtils::castDict(LocalController::shared()->GameXMLManager()->getObjectByKey("march_key"));
    // With an addend of 3 and a multiplier of 7, for example, a method of value 2 becomes (2 + 3)
    // * 7 = 35. For target 500 and an infix of "a" the text then starts with "500a35".
    const int scaledMethod =
        (static_cast<int>(method) + secret->getInt("addend")) * secret->getInt("multiplier");
    std::string text = std::to_string(targetIndex) + secret->getText("infix") + std::to_string(scaledMethod);
    // An empty dictionary adds no text, so it gives the same key as null.
    if (soldiers)
        text += describeSoldiers(*soldiers);
    return MD5(text + secret->getText("salt")).toString();
}

std::string findSelectedDragon()
{
    // The first selected dragon in the map's order wins. With none selected the result is empty,
    // and the constructor then sends no "my_dragon".
    for (const auto& [key, dragon] : TrainDragonController::getInstance()->m_dragonMap)
        if (dragon.selected)
            return dragon.uuid;
    return {};
}

} // namespace

WorldMarchCommand::WorldMarchCommand(unsigned targetIndex, MarchMethodType method,
                                     const std::string& schoolUuid, unsigned ownerFlag, ValueDict* soldiers,
                                     ValueArray* resources, int ept, ValueArray* generals, int rallyOption,
                                     const std::string& team, int resourceMode)
    : CommandBase("world.march", {.needsParams = true}), m_method(method), m_soldiers(soldiers)
{
    if (const std::string dragon = findSelectedDragon(); !dragon.empty())
        putParam("my_dragon", dragon);
    putParam("point", static_cast<int>(targetIndex));
    putParam("type", static_cast<int>(method));
    putParam("ownerFlag", static_cast<int>(ownerFlag));
    putParam("school_uuid", schoolUuid);
    LOG_INFO("curMarchuuid = %s", schoolUuid.c_str());
    if (soldiers)
        putParam("soldiers", soldiers);
    if (resources)
    {
        // A mode other than these two sends no list of resources.
        if (resourceMode == deliver)
            putParam("res", resources);
        else if (resourceMode == withdraw)
            putParam("retrieveRes", resources);
        putParam("soldiers", ValueDict::create());
        once("point"); // who tries again on a slow line may choose other amounts
    }
    if (ept != -1)
        putParam("ept", ept);
    if (generals)
        putParam("generals", generals);
    if (rallyOption != -1)
        putParam("wtIndex", rallyOption);
    if (!team.empty())
        putParam("team", team);
    putParam("marchKey", makeMarchKey(targetIndex, method, soldiers));
}

std::optional<int> WorldMarchCommand::getHuntCost(unsigned targetIndex, WorldCityType targetHint)
{
    WorldController* world = WorldController::getInstance();
    const WorldConfig& config = GlobalData::shared()->worldConfig;
    const WorldCityInfo* tile = world->findTile(targetIndex);
    if (tile && tile->cityType == WorldCityType::monster)
    {
        // A tile's own cost overrides the configured one: 8 on the tile and 5 in the config give
        // 8, while 0 on the tile gives 5.
        const int own = world->getMonsterUsePower(static_cast<int>(targetIndex));
        return own != 0 ? own : config.monsterStaminaCost;
    }
    // A loaded monster tile has returned above, so it takes precedence over the hint. Otherwise
    // the hint alone is enough, also when the tile is null.
    if (targetHint == WorldCityType::boss || (tile && tile->cityType == WorldCityType::boss))
        return config.bossStaminaCost;
    // Not 0, which a caller could take for a hunt that costs nothing.
    return std::nullopt;
}

void WorldMarchCommand::take(ValueDict* params)
{
    if (m_soldiers)
        TroopsController::getInstance()->confirmBattle(m_soldiers);
    // The reply's gold and resources are taken over before the callback runs, so that it already
    // sees the new amounts.
    if (m_method == MarchMethodType::trade || m_method == MarchMethodType::warehouse)
    {
        params->read("gold", player().gold);
        GlobalData::shared()->resourceInfo.setResourceData(params);
    }
    callSuccess(NetResult::createWithSuccess(m_method == MarchMethodType::rally ? params : nullptr));
}

void WorldMarchCommand::refuse(const std::string& code, ValueDict* params)
{
    // Soldiers and payments are put back first, because showRefusal may go on to reload the map or
    // open a dialog.
    keepSoldiersHome();
    refund();
    showRefusal(code, params);
}

void WorldMarchCommand::refund()
{
    giveBack();
    // A march without paid stamina keeps the 0 and posts nothing. With 10 paid and 25 left, the
    // player is back at 35.
    if (m_staminaPaid > 0)
    {
        WorldController::getInstance()->currentStamina += m_staminaPaid;
        post(WorldController::staminaChange);
    }
}

void WorldMarchCommand::handleNoReply()
{
    // No reply means that neither take nor refuse settles the soldiers, so they are dropped here.
    keepSoldiersHome();
    CommandBase::handleNoReply();
}

void WorldMarchCommand::handleDouble()
{
    hint("orderWaits");
    CommandBase::handleDouble();
}

/** Else the next march to leave would take them away. */
void WorldMarchCommand::keepSoldiersHome()
{
    if (m_soldiers)
        TroopsController::getInstance()->dropBattle(m_soldiers);
}

void WorldMarchCommand::showRefusal(const std::string& code, const ValueDict* params) const
{
    // The map shows something that the server no longer accepts as a target, so the area is loaded
    // anew along with the hint.
    if (code == targetGone || code == "137469" || code == "137470") // a boss that cannot be fought
    {
        WorldController::reloadVisibleArea();
        showError(code, textHint);
    }
    else if (code == "115166") // more than the ally can take in
        CCCommonUtils::flyText(localText(code, {params->getText("max")}));
    else if (code == "108793") // too new to trade
        YesNoDialog::showVariableTitle(localText(code), nullptr, localText("confirm"));
    else
        showError(code);
}

WorldMarchCheck::WorldMarchCheck(int targetIndex, int cityType, int fightIntent)
    : CommandBase("world.march.check", {.success = withParams, .needsParams = true})
{
    putParam("point", targetIndex);
    putParam("cityType", cityType);
    putParam("wantToFight", fightIntent);
}

void WorldMarchCheck::refuse(const std::string& code, ValueDict* params)
{
    // Both branches end in the fail callback, so a caller must look at the result it gets: a fail
    // here means stop, a success below means that the march may still be sent.
    if (code == targetGone || code == "108896")
    {
        WorldController::reloadVisibleArea();
        showError(code, textHint);
        callFail(NetResult::createWithFail(params));
    }
    else
    {
        LOG_INFO("WORLD_MARCH_CHECK=%s", code.c_str());
        callFail(NetResult::createWithSuccess(params));
    }
}
