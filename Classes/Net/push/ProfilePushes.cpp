/*
 * Handles two answers about the player's profile: a new version of the own picture and the
 * confirmed e-mail address. Both store their result before they post a notice, so listeners can
 * read the new state.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

namespace
{
struct CustomPicPush
{
    static void handleResponse(ValueDict* message)
    {
        constexpr int refused = 3000000; // and above
        const ValueDict* params = message->dict("params");
        // The uid is compared first, so a push about another player never reaches the read that
        // overwrites the own picVer.
        if (params->getText("uid") != player().uid || !params->read("picVer", player().picVer))
            return;
        if (player().picVer > refused)
        {
            hint("4100005");
        }
        else if (CCCommonUtils::isUseCustomPic(player().picVer))
        {
            post("msg_change_player_pic");
            post("MSG_UPLOADIMAGE_BACK");
        }
    }
};

struct EmailConfirmPush
{
    static void handleResponse(ValueDict* /*message*/)
    {
        UserDefaults::shared()->setInt("email_Confirm", 1);
        // The mark is written out before the notice, so it outlasts an early end of the app.
        UserDefaults::shared()->flush();
        post("UserBindOK");
    }
};

const PushRoutes routes = {
    {"push.bs", EmailConfirmPush::handleResponse},
    {"push.picVer.update", CustomPicPush::handleResponse},
};
} // namespace
