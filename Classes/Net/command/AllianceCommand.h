#pragma once

#include "Net/command/CommandBase.h"

/** A request about an alliance. */
class AllianceCommand : public CommandBase
{
protected:
    AllianceCommand(const std::string& key, const Manner& manner = usual) : CommandBase(key, manner) {}

    void succeedWith(RefObject* data) { callSuccess(NetResult::createWithSuccess(data)); }
    void failWith(RefObject* data) { callFail(NetResult::create(NetResult::success, data)); }
    /** A parameter of this request. */
    std::string asked(const char* key) { return getData()->getText(key); }
    void putUnlessEmpty(const char* key, const std::string& value);

    /** The map shows who is an ally. */
    static void reloadWorldMap();
};
