/*
 * Updates the player's record from the push, then has UIComponent set its user data anew, in that
 * order.
 */
#include "Net/push/PlayerInfoPush.h"

#include "Net/push/PushBase.h"
#include "model/GlobalData.h"
#include "view/popup/UIComponent.h"

void PlayerInfoPush::handleResponse(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    GlobalData::shared()->playerInfo.updateInfo(params);
    UIComponent::getInstance()->setUserData();
}
