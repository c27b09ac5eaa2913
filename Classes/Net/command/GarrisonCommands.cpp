/*
 * Hires and dismisses friends who garrison a building, and passes the replies to
 * QBFriendsGarrisonController. Hiring runs a callback first and the controller afterwards, for
 * refusals too. Dismissing handles the raw reply itself, and neither calls a callback nor shows an
 * error.
 */
#include "Net/command/GarrisonCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/QBFriendsGarrisonController.h"

QBFriendsGarrisonCommandEmploy::QBFriendsGarrisonCommandEmploy(const std::string& friendUid,
                                                               const std::string& uuid)
    : CommandBase("garrison.building")
{
    putParam("friendUid", friendUid);
    putParam("uuid", uuid);
}

void QBFriendsGarrisonCommandEmploy::takeAnswer(ValueDict* params)
{
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        CCCommonUtils::flyHint("", "", error); // words, not a text id
        // The code serverError lets the callback tell a refusal from a lost reply.
        callFail(NetResult::create(NetResult::serverError, params));
    }
    else
    {
        callSuccess(NetResult::createWithSuccess(params));
    }
    QBFriendsGarrisonController::getInstance()->retDataFromServer(params);
}

/** Goes out `once`: a garrison whose time is up is sent home again and again, also without a line. */
QBFriendsGarrisonCommandFire::QBFriendsGarrisonCommandFire(const std::string& /*friendUid*/,
                                                           const std::string& uuid)
    : CommandBase("fire.friendGarrison")
{
    putParam("uuid", uuid);
}

bool QBFriendsGarrisonCommandFire::handleRecieve(ValueDict* reply)
{
    // A reply that does not pass the check is reported as not handled; one that passes but has no
    // "params" still counts as handled and merely skips the controller.
    if (!checkCmd(reply))
        return false;
    if (reply->has("params"))
        QBFriendsGarrisonController::getInstance()->retDataFromServer(paramsOf(reply));
    return true;
}
