/*
 * Sends two dragon requests and hands what their replies carry to the controller and views
 * concerned. The one-time gift is noted in UserDefaults under the player's uid before the request
 * leaves, and the note is removed when no reply comes, so that a later askOnce can send it again.
 */
#include "Net/command/TrainDragonCommands.h"

#include "Net/command/DragonCommands.h"
#include "controller/TrainDragonController.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/hud/UIComponent.h"

TrainDragonCommand::TrainDragonCommand(const std::string& uuid)
    : CommandBase("mydragon.ls",
                  {.error = textDialog, .failure = withError, .success = withParams, .needsParams = true}),
      m_uuid(uuid)
{
    if (!uuid.empty())
        putParam("uuid", uuid);
}

void TrainDragonCommand::take(ValueDict* params)
{
    if (params->has("json_data"))
        TrainDragonController::getInstance()->initDragonInfo(params->getText("json_data"), m_uuid);
}

void OldUserGetDragon::askOnce()
{
    UserDefaults* notes = UserDefaults::shared();
    if (notes->getBool(player().uid))
        return;
    // Noted before sending, so that a second call while the request is under way already returns
    // above.
    notes->setBool(player().uid, true);
    notes->flush();
    (new OldUserGetDragon)->sendAndRelease();
}

OldUserGetDragon::OldUserGetDragon()
    : CommandBase("olduser.give.dragon",
                  {.error = textDialog, .failure = withError, .success = withParams, .needsParams = true}),
      m_uid(player().uid)
{
}

void OldUserGetDragon::handleNoReply()
{
    // The uid kept since construction is used, so the note of the player who asked goes, even if
    // player() has changed meanwhile.
    UserDefaults::shared()->remove(m_uid);
    UserDefaults::shared()->flush();
    CommandBase::handleNoReply();
}

void OldUserGetDragon::take(ValueDict* params)
{
    if (ValueArray* gifts = params->getArray("award"))
        takeDragonGifts(gifts);
    if (params->getBool("ret"))
        UIComponent::getInstance()->playDragonGetView();
}
