/*
 * Takes the player to a monster or to the world map when the server answers a search.
 * GetNextlvMonsterCommand goes to the first monster listed, or posts noneFound if there is none or
 * the reply is lost, so a waiting search ends either way. QJShakeCmd hands its reply to
 * ShakeController and allows shaking again even after a refusal.
 */
#include "Net/command/HuntCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ShakeController.h"
#include "controller/WorldController.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/world/GoToTile.h"

namespace
{
const ValueDict* firstOf(const ValueArray* monsters)
{
    const std::vector<ValueDict*> records = recordsOf(monsters);
    return records.empty() ? nullptr : records.front();
}

void goToMonster(int index)
{
    // With the map on screen, the popups over it are closed; otherwise the flag notes that a
    // search is pending. Both come before the tile is asked for.
    if (shownMap())
        PopupViewController::getInstance()->removeAllPopupView();
    else
        WorldController::getInstance()->isMonsterSearchPending = true;
    goToTileAndOpenIt(index);
}
} // namespace

GetNextlvMonsterCommand::GetNextlvMonsterCommand(int level) : CommandBase("find.nextlv.monster")
{
    putParam("level", std::to_string(level));
}

void GetNextlvMonsterCommand::takeAnswer(ValueDict* params)
{
    const ValueDict* monster = firstOf(params->getArray("monsters"));
    // The text appears for a refusal and for a list that is there but empty. A reply with neither
    // an error nor a list posts noneFound silently.
    if (!params->getText("errorCode").empty() || (params->has("monsters") && !monster))
        CCCommonUtils::flyText(localText("7100244"));
    if (monster)
        goToMonster(monster->getInt("id"));
    else
        post(noneFound);
}

/** The ladder's search ends. */
void GetNextlvMonsterCommand::handleNoReply()
{
    post(noneFound);
    CommandBase::handleNoReply();
}

HuntMonsterCommand::HuntMonsterCommand() : CommandBase("huntMonster.get") {}

void HuntMonsterCommand::take(ValueDict* params)
{
    // A reply without a point leaves the player in the current scene.
    if (params->has("point"))
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true,
                                                  params->getInt("point"));
}

bool QJShakeCmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = reply->getDict("params");
    ShakeController* shaking = ShakeController::getInstance();
    shaking->resetShakeMonsterData(params);
    shaking->setcanshake(true);
    if (params && !params->getText("errorCode").empty())
        showError(params->getText("errorCode"));
    return true;
}
