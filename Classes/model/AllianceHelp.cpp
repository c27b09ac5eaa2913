/*
 * Builds help requests from two kinds of message. Both share most keys, but name the progress, the
 * needed number and the type differently, so each kind has its own maker around readCommon().
 */
#include "model/AllianceHelp.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/ValueDict.h"

void AllianceHelp::readCommon(const ValueDict* data)
{
    data->read("name", name);
    data->read("isValid", isValid);
    data->read("level", level);
    data->read("stats", stats);
    data->read("pic", pic);
    data->read("picVer", picVer);
    data->read("helpId", helpId);
    data->read("senderId", senderId);
    data->read("allianceId", allianceId);
    // Without an item the building's name stays empty.
    if (data->has("itemId"))
        buildingName = CCCommonUtils::getNameById(data->getText("itemId"));
}

AllianceHelp AllianceHelp::forQueue(const ValueDict* data)
{
    AllianceHelp help;
    help.readCommon(data);
    data->read("nowcount", help.currentHelp);
    data->read("maxcount", help.amount);
    data->read("qType", help.allianceHelpType);
    return help;
}

AllianceHelp AllianceHelp::forStamina(const ValueDict* data)
{
    AllianceHelp help;
    help.readCommon(data);
    data->read("curcnt", help.currentHelp);
    data->read("maxcnt", help.amount);
    data->read("type", help.allianceHelpType);
    data->read("uuid", help.uuid);
    // Tells the two kinds apart later; forQueue() leaves it false.
    help.isStaminaHelp = true;
    return help;
}
