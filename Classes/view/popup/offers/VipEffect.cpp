/*
 * Lists the effects of VIP levels in one table and turns an effect and its value into text for the
 * screen. The unit of a row decides how valueText writes its number.
 */
#include "view/popup/offers/VipEffect.h"

#include "controller/LocalController.h"

// The size is fixed in the header as well: a row too many won't compile, while one too few leaves
// a last entry with null pointers.
const std::array<VipEffect, 11> vipEffects = {{
    {"hurt", "103040", "skill2_650205.png", VipEffect::percent},
    {"attack", "103037", "skill2_606201.png", VipEffect::percent},
    {"defense", "103038", "skill2_606202.png", VipEffect::percent},
    {"health", "103039", "skill2_652205.png", VipEffect::percent},
    {"troop", "103041", "skill2_603103.png", VipEffect::number},
    {"march", "103036", "skill2_650000.png", VipEffect::percent},
    {"monster", "103042", "skill2_650400.png", VipEffect::percent},
    {"body", "103043", "skill2_650405.png", VipEffect::percent},
    {"speedup", "103034", "skill2_650403.png", VipEffect::minutes},
    {"wood", "103035", "item603.png", VipEffect::percent},
    {"buystamina", "77000072", "item407.png", VipEffect::stamina},
}};

std::string VipEffect::name() const
{
    return localText(nameId, {""});
}

std::string VipEffect::valueText(int value) const
{
    const std::string digits = std::to_string(value);
    // A value of 15 becomes "+15%", "+15", "  +15" for stamina, or 15 and a localized text for
    // minutes.
    switch (unit)
    {
    case percent:
        return "+" + digits + "%";
    case minutes:
        return digits + localText("103033", {""});
    case stamina:
        return "  +" + digits;
    default:
        return "+" + digits;
    }
}
