#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Hires a friend for a building. Both callbacks get the reply's "params". */
class QBFriendsGarrisonCommandEmploy : public CommandBase
{
public:
    QBFriendsGarrisonCommandEmploy(const std::string& friendUid, const std::string& uuid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Sends home whoever garrisons the building. */
class QBFriendsGarrisonCommandFire : public CommandBase
{
public:
    QBFriendsGarrisonCommandFire(const std::string& friendUid, const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;
};
