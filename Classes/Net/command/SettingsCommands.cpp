/*
 * Builds requests for gift codes, push settings, suggestions and a survey by putting constructor
 * arguments into named params. Only the push settings keep state between requests: a count for
 * each type, by which a reply can tell whether a newer order was made after its own. The survey's
 * questions are not stored but go out with a notice.
 */
#include "Net/command/SettingsCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"

#include <map>

CDkeyRewardCommand::CDkeyRewardCommand(const std::string& code) : CommandBase("activation.code")
{
    putParam("code", code);
}

/** How many orders each type of notice has had. */
static std::map<int, int> pushOrders;

// The first number of a type is 1, since a missing count starts at 0. The count rises on
// construction, so an order that is built but not sent still makes the earlier ones stale.
PushSettingCommand::PushSettingCommand(int type, int status, int audio)
    : CommandBase("parse.push.set", silent), m_type(type), m_status(status), m_audio(audio),
      m_number(++pushOrders[type])
{
    putParam("type", type);
    putParam("status", status);
    putParam("audio", audio);
}

void PushSettingCommand::take(ValueDict* /*params*/)
{
    // Two orders for one type get the numbers 1 and 2; the reply to the first then finds the count
    // at 2 and can't undo the newer choice.
    if (m_number != pushOrders[m_type])
        return;
    for (const auto& setting : GlobalData::shared()->pushSettings)
        if (setting->type == m_type)
        {
            setting->status = m_status;
            setting->audio = m_audio;
        }
}

SuggestionCommand::SuggestionCommand(const std::string& contents) : CommandBase("suggestion.make")
{
    putParam("contents", contents);
}

void TestFeedBackCommand::take(ValueDict* params)
{
    post(answered, params);
}

TestFeedBackSaveCommand::TestFeedBackSaveCommand(const std::string& version, int index,
                                                 const std::string& suggestion, const std::string& name,
                                                 int serverId)
    : CommandBase("suggestion.save", silent)
{
    putParam("version", version);
    putParam("index", index);
    putParam("suggestion", suggestion);
    putParam("name", name);
    putParam("serverId", serverId);
}
