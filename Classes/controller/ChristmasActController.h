#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <map>

class ValueDict;

/** The festival: socks, snowballs and fourteen days of log-in rewards. */
class ChristmasActController : public RefObject
{
public:
    static ChristmasActController* getInstance();
    static void purgeData();
    void pushSocksMsg(ValueDict* params);
    void startGetLogin14Day();

    int m_dayOfMonth = 0; // of the city's last daily check
    bool m_dayChanged = false;
    std::map<int, CCSafeObject<ValueArray>> m_loginRewards;
};
