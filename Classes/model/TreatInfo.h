#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** The wounded of a kind of soldier. */
class TreatInfo : public RefObject
{
public:
    TreatInfo();
    explicit TreatInfo(ValueDict* data);
    int dead = 0;
    int toHeal = 0;
    int heal = 0;
    std::string armyId;
};
