#pragma once

#include <array>
#include <string>

/** Something that VIP levels give. */
struct VipEffect
{
    enum Unit
    {
        percent,
        number,
        minutes,
        stamina
    };

    std::string name() const;
    std::string valueText(int value) const;

    const char* key; // in the table of levels
    const char* nameId;
    const char* icon;
    Unit unit;
};

/** In the order of the screens. */
extern const std::array<VipEffect, 11> vipEffects;
