#pragma once

#include "engine/base/RefObject.h"

#include <string>

class MarchInfo;
class ValueDict;

/** Marches whose time is up though the server has not said so yet. */
class TimeUpMarchProcesser : public RefObject
{
public:
    static TimeUpMarchProcesser* getInstance();
    void addTimeUpMarch(const std::string& uuid);
    void removeTimeUpMarch(const std::string& uuid);
    void check(MarchInfo& march);
    void refresh();
    void requestDataBack(ValueDict* params);
    void clear();
    void resetRetryTime();
};
