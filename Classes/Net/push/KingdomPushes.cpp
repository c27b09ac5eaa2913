/*
 * Handles the pushes about a kingdom's king, throne and offices. Each handler unwraps the
 * parameters and gives up if there are none; then it updates what the client holds, if the push
 * changes any of it, and most end with a rolling notice. The shared state is WorldController's
 * server list and marches, and the player's own office and relinquish data. Helpers at the top
 * decide whose kingdom is meant, word the notice and show an office on the map.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "Net/push/RollingNotice.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "model/OfficeInfo.h"
#include "scene/world/KingdomMaps.h"

namespace
{
// A push without "serverId" should not be put to this test, as the number is its only evidence.
bool isOfOwnKingdom(const ValueDict* params)
{
    return params->getInt("serverId") == player().serverId;
}

void announce(const std::string& textId, const std::vector<std::string>& arguments)
{
    showRollingNotice(localText(textId, arguments), FlyHintType::kingdom);
}

/** A player's city and marches show his office. */
void showOffice(const std::string& playerName, const std::string& office)
{
    WorldController::reloadVisibleArea();
    for (auto& [uuid, march] : WorldController::getInstance()->marchInfo)
    {
        if (march.ownerName != playerName)
            continue;
        march.officer = office;
        // Changing the office alone doesn't mark the march for drawing; the flag does.
        march.needRedraw = true;
    }
}

// The king and his orders

struct PushKingdomKing
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string king = params->getText("kingName");
        const std::string kingdomName = params->getText("kingdomName");
        const std::string alliance = params->getText("allianceName");
        // The list is updated for foreign kingdoms too; only the wording below depends on whose
        // kingdom it is.
        for (ServerListInfo& kingdom : WorldController::getInstance()->serverList)
        {
            if (kingdom.id != params->getInt("serverId"))
                continue;
            kingdom.name = kingdomName;
            kingdom.kingName = king;
        }

        // Three wordings: a foreign kingdom is named along with its king, the player's own kingdom
        // names the king's alliance, and a king without an alliance stands alone.
        if (!isOfOwnKingdom(params))
            announce("110012", {king, kingdomName});
        else if (!alliance.empty())
            announce("110009", {alliance, king});
        else
            announce("110010", {king});
    }
};

struct PushKingdomName
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string king = params->getText("kingName");
        // Only the kingdom's name changes here; the king's name from the push serves the notice.
        for (ServerListInfo& kingdom : WorldController::getInstance()->serverList)
            if (kingdom.id == params->getInt("serverId"))
                kingdom.name = params->getText("name");
        if (isOfOwnKingdom(params))
            announce("110011", {king, params->getText("name")});
        else
            announce("110013", {king, "Kingdom#" + params->getText("serverId"), params->getText("name")});
    }
};

struct PushKingdomBanner
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string king = params->getText("kingName");
        // The king's name is the key to the list. Without the test for an empty one, a push that
        // lacks it would give the banner to all kingdoms without a king.
        for (ServerListInfo& kingdom : WorldController::getInstance()->serverList)
            if (!king.empty() && kingdom.kingName == king) // the push doesn't name the kingdom
                kingdom.banner = params->getText("banner");
        // Calls showRollingNotice directly, since announce() has no place for the flag's picture.
        showRollingNotice(localText("110102", {king}), FlyHintType::kingdom, 60,
                          flagCodeOf(params->getText("banner")) + ".png");
    }
};

struct PushKingdomRes
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string resource = CCCommonUtils::getResourceNameByType(params->getInt("resType"));
        // The resource's name is passed twice because it fills both the second and the third
        // argument of the text.
        announce("110114", {params->getText("kingName"), resource, resource});
    }
};

struct PushKingdomThronePic
{
    static void handleResponse(ValueDict* message)
    {
        // Nothing is stored for this push; it is only announced.
        if (const ValueDict* params = PushBase::paramsOf(message))
            announce("110103", {params->getText("kingName")});
    }
};

// The fight for the throne

struct PushKingdomThroneOwne
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // An alliance takes precedence as the owner; the player's name is used only when there is
        // none.
        if (const std::string alliance = params->getText("allianceName"); !alliance.empty())
            announce("110005", {alliance});
        else
            announce("110006", {params->getText("name")});
    }
};

struct PushKingdomThroneOwnerCountdown
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // A countdown that has run out, or is missing and reads as 0, is not announced.
        if (!params || params->getDouble("countdown") <= 0)
            return;
        // The countdown is in milliseconds: 600000 / 60000 = 10 minutes.
        const std::string minutes = CC_ITOA(params->getDouble("countdown") / 60000);
        if (const std::string alliance = params->getText("allianceName"); !alliance.empty())
            announce("110007", {alliance, minutes});
        else
            announce("110008", {params->getText("name"), minutes});
    }
};

struct PushKingdomWinner
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // The end time concerns only members of the winning alliance. Membership is asked first,
        // so that a player without an alliance is never matched by id.
        if (player().isInAlliance() && params->getText("allianceId") == player().getAllianceId())
            player().relinquishEndTime = params->getDouble("relinquishEndTime");

        // Unlike the throne's owner, a winner with neither alliance nor name gets no notice.
        if (const std::string alliance = params->getText("allianceName"); !alliance.empty())
            announce("110096", {alliance});
        else if (const std::string name = params->getText("name"); !name.empty())
            announce("110097", {name});
    }
};

// Offices

struct OfficerAddPush
{
    static void handleResponse(ValueDict* message)
    {
        constexpr double shownFor = 59000;
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const std::string office = params->getText("officer");
        const std::string holder = params->getText("o");
        // The map and the player's own data are updated before the checks on the office's number,
        // so they change for a king as well, who gets no notice here.
        showOffice(holder, office);
        if (holder == player().name)
        {
            player().officer = office;
            // The flag is read only if the push brought an end time; otherwise both keep their old
            // values.
            if (params->read("relinquishEndTime", player().relinquishEndTime))
                player().relinquishFlag = params->getInt("relinquishFlag") != 0;
        }

        // "officer" is used in two forms: as text it is stored and looked up by name, as a number
        // it is compared with the ranks.
        const int id = params->getInt("officer");
        if (id <= OfficeInfo::king) // he has a push of his own
            return;
        // Numbers above lastOfficial get text 110080, those from just above king up to
        // lastOfficial get 110079.
        const std::string text = localText(id > OfficeInfo::lastOfficial ? "110080" : "110079",
                                           {holder, CCCommonUtils::getNameById(office)});
        // The notice has a fixed end, 59000 after the present world time, instead of a number of
        // repeats.
        showRollingNoticeUntil(WorldController::getInstance()->getTime() + shownFor, text,
                               FlyHintType::kingdom);
    }
};

struct OfficerClearPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // Marches are cleared by the holder's name in "o", but the player's own office by "uid",
        // so the push needs both.
        showOffice(params->getText("o"), "");
        if (params->getText("uid") == player().uid)
            player().officer.clear();
    }
};

const PushRoutes routes = {
    {"push.kingdom.name", PushKingdomName::handleResponse},
    {"push.kingdom.officer.cls", OfficerClearPush::handleResponse},
    {"push.kingdom.officer.add", OfficerAddPush::handleResponse},
    {"push.kingdom.king", PushKingdomKing::handleResponse},
    {"push.kingdom.throne.owner", PushKingdomThroneOwne::handleResponse},
    {"push.kingdom.throne.owner.countdown", PushKingdomThroneOwnerCountdown::handleResponse},
    {"push.kingdom.winner", PushKingdomWinner::handleResponse},
    {"push.kingdom.throne.pic", PushKingdomThronePic::handleResponse},
    {"push.kingdom.banner", PushKingdomBanner::handleResponse},
    {"push.kingdom.res", PushKingdomRes::handleResponse},
};
} // namespace
