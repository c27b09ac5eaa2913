#pragma once

#include "Net/command/CommandBase.h"

/**
 * Ends the log-in. The reply resets the whole client: it goes to the loading scene and forgets the player,
 * and a new log-in fills everything again.
 */
class LogoutCommand : public CommandBase
{
public:
    LogoutCommand();
    /** The player wanted to go, or was away for long: the client resets itself. */
    void handleNoReply() override;

    /**
     * Asks for the log-out after a long absence. The line may have died meanwhile, unnoticed: the player
     * isn't kept for a minute in the city of before, where all that he orders is lost.
     */
    static void sendAfterAbsence();

    /** The reset without the server: for a change of account or server, or after a long absence. */
    static void resetClient(bool forceLoading = false);
    /** Its last step: the controllers and the shared data forget the player. */
    static void purgeModels();

private:
    void takeAnswer(ValueDict* params) override;
    void stopWaiting(float unused);
};
