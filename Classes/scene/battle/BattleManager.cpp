/*
 * Takes requests for battles and holds the roles and the room that others set. requestBattleInfo
 * lowers the player's energy, hides the display and notes the current scene; the two calls it ends
 * with have empty bodies.
 */
#include "scene/battle/BattleManager.h"

#include "Ext/Everyday.h"
#include "Net/command/MailReadCommands.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

BattleManager* BattleManager::shared()
{
    static auto* instance = new BattleManager();
    return instance;
}

void BattleManager::requestBattleInfo(int first, int second, int energyCost)
{
    m_second = second;
    m_first = first;
    GlobalData::shared()->lordInfo.energy -= energyCost;
    if (UIComponent* display = UIComponent::getInstance())
        display->UIHide();
    m_lastSceneId = SceneController::getInstance()->currentSceneId;
    parseBattleReport(nullptr);
    goToBattle(nullptr);
}

void BattleManager::mailFightReport(const std::string& reportUid)
{
    if (player().gmFlag != 1)
        return;
    auto* command = new MailFightReportCommand(reportUid);
    command->setSuccessCallback(ObjectCallback::create(this, &BattleManager::goToBattle));
    command->sendAndRelease();
}

std::string BattleManager::getWalkDirect(const std::string& direction)
{
    // "SE" loses its last letter and becomes "SW"; "E" becomes "W". A caller can tell from a
    // changed answer that the picture has to be mirrored.
    if (direction == "NE" || direction == "SE" || direction == "E")
        return direction.substr(0, direction.size() - 1) + "W";
    return direction;
}
