#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

class QBTitansPlayerVO : public RefObject
{
public:
    int energy = 0;
};

/** The titans game. */
class QBTitansModel
{
public:
    static constexpr const char* refreshEnergy = "CMD_REFRESH_ENERGY"; // a notice without an object

    static QBTitansModel* shared();
    virtual ~QBTitansModel() = default;
    void readConfig();
    void setup(ValueDict* params);
    void clearFriend();
    /** Null for now. */
    QBTitansPlayerVO* getPlayerVO();
    int getCurrentLv() { return m_currentLv; }
    /** The push "push.sync.killTitan.energy". */
    void handleResponse(ValueDict* message);

private:
    int m_currentLv = 0; // from 1
};
