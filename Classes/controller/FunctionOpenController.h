#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** The features that the server has switched on. They are only added to, until the player logs out. */
class FunctionOpenController : public RefObject
{
public:
    static FunctionOpenController* share();
    /** The next `share()` begins without any. */
    static void purgeData();
    ~FunctionOpenController() override;

    /** Adds those that the log-in data name. */
    void parseInfo(ValueDict* data);
    void openFunction(const std::string& name);
    bool isOpenFunction(const std::string& name);

private:
    FunctionOpenController();

    CCSafeObject<ValueDict> m_open; // true by name
};
