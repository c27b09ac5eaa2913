#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/**
 * A request that changes the city. When the game gives up waiting for its reply, nobody knows whether the
 * server has done it: what was shown in advance is taken back, and the request is kept for a late reply.
 */
class CityCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) final;
    /** As `take`, after the request was given up. */
    virtual bool takeLate(ValueDict* params) { return take(params); }

    ObjectCallback* getFailCallback() override;
    void setFailCallback(ObjectCallback* callback) override;

protected:
    explicit CityCommand(const std::string& key);
    ~CityCommand() override;

    /** False when the reply is about something else. */
    virtual bool take(ValueDict* params) = 0;
    virtual void giveUp() {}

private:
    class Watch;

    CCSafeObject<ObjectCallback> m_sendersFailCallback;
};
