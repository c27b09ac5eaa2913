#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** The wounded of a kind of soldier. */
class TreatInfo : public RefObject
{
public:
    TreatInfo() = default;
    /** An end of the healing in the data becomes that of the whole hospital. */
    explicit TreatInfo(ValueDict* data);

    int dead = 0;   // wait in the hospital
    int toHeal = 0; // of those, chosen for the next healing
    int heal = 0;   // are being healed
    std::string armyId;
};
