#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** The features that the server has switched on. */
class FunctionOpenController : public RefObject
{
public:
    static FunctionOpenController* share();
    static void purgeData();
    void parseInfo(ValueDict* data);
    void openFunction(const std::string& name);
    bool isOpenFunction(const std::string& name);
};
