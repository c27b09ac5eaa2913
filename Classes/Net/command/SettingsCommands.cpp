#include "Net/command/SettingsCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"

CDkeyRewardCommand::CDkeyRewardCommand(const std::string& code) : CommandBase("activation.code")
{
    putParam("code", code);
}

PushSettingCommand::PushSettingCommand(int type, int status, int audio)
    : CommandBase("parse.push.set"), m_type(type), m_status(status), m_audio(audio)
{
    putParam("type", type);
    putParam("status", status);
    putParam("audio", audio);
}

bool PushSettingCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [this](ValueDict*)
        {
            for (const auto& setting : GlobalData::shared()->pushSettings)
                if (setting->type == m_type)
                {
                    setting->status = m_status;
                    setting->audio = m_audio;
                }
        },
        noNotice);
}

SuggestionCommand::SuggestionCommand(const std::string& contents) : CommandBase("suggestion.make")
{
    putParam("contents", contents);
}

bool TestFeedBackCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply, [](ValueDict* params) { post(answered, params); });
}

TestFeedBackSaveCommand::TestFeedBackSaveCommand(const std::string& version, int index,
                                                 const std::string& suggestion, const std::string& name,
                                                 int serverId)
    : CommandBase("suggestion.save")
{
    putParam("version", version);
    putParam("index", index);
    putParam("suggestion", suggestion);
    putParam("name", name);
    putParam("serverId", serverId);
}
