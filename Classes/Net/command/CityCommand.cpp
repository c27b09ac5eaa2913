#include "Net/command/CityCommand.h"

#include "controller/FunBuildController.h"
#include "engine/action/CallActions.h"

/** A callback keeps its target alive, so the command can't be that of its own. */
class CityCommand::Watch : public RefObject
{
public:
    explicit Watch(CityCommand& command) : m_command(command) {}

    void onNoReply(RefObject* result)
    {
        FunBuildController::getInstance()->keepUnanswered(&m_command);
        m_command.giveUp();
        m_command.CommandBase::setFailCallback(m_command.m_sendersFailCallback);
        m_command.callFail(result);
        // Whoever waited has heard the end.
        m_command.cancel();
    }

private:
    CityCommand& m_command;
};

CityCommand::CityCommand(const std::string& key) : CommandBase(key)
{
    auto* watch = new Watch(*this);
    CommandBase::setFailCallback(ObjectCallback::create(watch, &Watch::onNoReply));
    watch->release();
}

CityCommand::~CityCommand() = default;

bool CityCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply) || !take(paramsOf(reply)))
        return false;
    // The server answers in order: no older request of this kind will hear from it any more.
    FunBuildController::getInstance()->dropUnanswered(getCommand());
    return true;
}

ObjectCallback* CityCommand::getFailCallback()
{
    return m_sendersFailCallback;
}

void CityCommand::setFailCallback(ObjectCallback* callback)
{
    m_sendersFailCallback = callback;
}
