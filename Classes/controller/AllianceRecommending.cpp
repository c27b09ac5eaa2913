/*
 * Fetches alliances for a player without one and shows them to him as tips, from showRecAlliance
 * on. While the list is empty that call merely asks the server; endGetRecAlliance fills and sorts
 * the list, and a later call shows the tip and starts the pause. The outcome of joining and the
 * portraits of leaders are handled here too.
 */
#include "controller/AllianceManager.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/PlayerTexts.h"

#include <algorithm>

// The alliances that are offered to a player who has none.

namespace
{
constexpr int secondsBetweenTips = 120;
constexpr int allianceChannel = 2;
constexpr int systemPost = 2;

bool isOpenToOffers()
{
    return CCCommonUtils::isTestPlatformAndServer("guide_4") && !player().isInAlliance() &&
           FunBuildController::getInstance()->getMainCityLv() > 1;
}
} // namespace

void AllianceManager::starGetRecAlliance()
{
    // A list that is already filled is kept and not asked for again.
    if (!isOpenToOffers() || !recAllianceList.empty())
        return;
    auto* command = new GetAllianceListCommand("", 1, GetAllianceListCommand::recommended);
    command->setSuccessCallback(ObjectCallback::create(this, &AllianceManager::endGetRecAlliance));
    command->sendAndRelease();
}

void AllianceManager::endGetRecAlliance(RefObject* result)
{
    // The index points into the list, so both start over together.
    recAllianceIndex = 0;
    recAllianceList.clear();
    const ValueDict* params = CCCommonUtils::castDict(static_cast<NetResult*>(result)->getData());
    for (ValueDict* entry : params->records("list"))
    {
        auto* alliance = new AllianceInfo();
        alliance->updateAllianceInfo(entry);
        recAllianceList.emplace_back(alliance);
        // The list holds a reference of its own, so the one that came with new is given up;
        // otherwise the record would outlive the list.
        alliance->release();
    }
    // With a total of 0 the server's order stays.
    if (params->getInt("total") != 0)
        std::stable_sort(recAllianceList.begin(), recAllianceList.end(), sortItem);
}

bool AllianceManager::sortItem(const AllianceInfo* a, const AllianceInfo* b)
{
    // An alliance with recruit 1 and a power of 10 comes before one with recruit 0 and a power of
    // 900. Equal ones compare as false both ways, as the sort requires.
    return a->recruit != b->recruit ? a->recruit > b->recruit : a->fightpower > b->fightpower;
}

void AllianceManager::showRecAlliance()
{
    // A reference, so the assignment at the end starts the pause in QueueController itself.
    int& cooldown = QueueController::getInstance()->allianceTipCooldown;
    if (!isOpenToOffers() || cooldown > 0 ||
        SceneController::getInstance()->currentSceneId != SceneController::sceneCity)
        return;
    // The pause is not started here, so the next call can show the tip as soon as the list has
    // come.
    if (recAllianceList.empty())
        return starGetRecAlliance();
    UIComponent::getInstance()->showAllianceTip();
    cooldown = secondsBetweenTips;
}

void AllianceManager::tellOfApplication(const std::string& allianceName)
{
    YesNoDialog::showVariableTitle(textWithNames("115023", {plainLine(allianceName)}), nullptr,
                                   localText("115022"));
}

void AllianceManager::joinAllianceSuccess(const std::string& allianceName)
{
    // The player's own record decides, not the answer, so it must have been brought up to date
    // before this call.
    if (!player().isInAlliance())
        return tellOfApplication(allianceName);
    CCCommonUtils::setIsHDViewPort(true);
    openPanel(AllianceInfoView::create(&AllianceInfo::own()));
    const std::string greeting = localText("115188") + "  (" + localText("115181") + ")";
    ChatController::getInstance()->sendCountryChat(greeting.c_str(), allianceChannel, systemPost, "",
                                                   "115188", nullptr);
}

void AllianceManager::startGetAllianceUrl(const std::string& uid)
{
    (new GetAllianceUrlCommand(uid))->sendAndRelease();
}

void AllianceManager::endGetAllianceUrl(ValueDict* params)
{
    const int picVer = params->getInt("picVer");
    // Version 0 means no picture of his own: the notice then carries the picture's name, and the
    // maps stay as they are.
    if (picVer == 0)
        return post(headUpdate, params->getText("pic"));
    const std::string asked = params->getText("uuid");
    const std::string address = CCCommonUtils::getCustomPicUrl(params->getText("uid"), picVer);
    // Filed under "uuid", though the address is built from "uid". Both maps are filled before the
    // notice goes out, so that its listeners find the entries.
    headUrlMap[asked] = address;
    headNameMap[asked] = params->getText("name");
    post(headUpdate, address);
}
