#pragma once

#include "engine/base/RefObject.h"

#include <functional>
#include <map>
#include <string>

class MarchInfo;
class ValueDict;

/**
 * Own marches whose time is up though the server has not said so yet. When it stays silent about them, it is
 * asked for all of the player's marches, which then take the place of those known.
 */
class TimeUpMarchProcesser : public RefObject
{
public:
    static TimeUpMarchProcesser* getInstance();
    /** One that waits already keeps its time. */
    void addTimeUpMarch(const std::string& uuid);
    void removeTimeUpMarch(const std::string& uuid);

    // Each frame: the first for every march, then the second
    void check(const MarchInfo& march);
    void refresh();

    /** With all that the map shows of them. Whoever calls this reads the marches that are left anew. */
    static void forgetMarches(const std::function<bool(const MarchInfo&)>& isGone);
    /** The server's answer; null for a refusal. */
    void requestDataBack(const ValueDict* params);
    void clear();
    void resetRetryTime() { m_requests = 0; }

private:
    bool isNeedSendRequest() const;
    void sendRequest();

    std::map<std::string, double> m_waitingSince; // by uuid, on the world clock
    int m_requests = 0;                           // since the last answer
};
