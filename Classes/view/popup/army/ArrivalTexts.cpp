/*
 * Finds the text ids for an incoming march by its method and the kind of its target.
 * findArrivalTexts first turns away marches to another alliance's buildings and then searches a
 * fixed table. Each pair of method and target stands there once, so the order of the rows does not
 * matter.
 */
#include "view/popup/army/ArrivalTexts.h"

#include "Ext/Everyday.h"
#include "model/EnemyInfo.h"
#include "model/GlobalData.h"

namespace
{
using Method = MarchMethodType;
using Target = WorldCityType;

constexpr ArrivalTexts arrivalTexts[] = {
    {Method::ordinary, Target::city, "137411", "137417"},
    {Method::ordinary, Target::camp, "137413", "137419"},
    {Method::ordinary, Target::resource, "137412", "137418"},
    {Method::ordinary, Target::fortress, "115360", "115361"},
    {Method::ordinary, Target::tower, "115412", "115413"},
    {Method::ordinary, Target::banner, "115537", "115538"},
    {Method::reinforce, Target::city, "137414", "137420"},
    {Method::reinforce, Target::camp, "137416", "137422"},
    {Method::reinforce, Target::resource, "137415", "137421"},
    {Method::scout, Target::city, "137426", "137440"},
    {Method::scout, Target::camp, "137428", "137440"},
    {Method::scout, Target::resource, "137427", "137440"},
};
} // namespace

bool isAtAllianceBuilding(const EnemyInfo& enemy)
{
    const auto target = static_cast<Target>(enemy.defType);
    return target == Target::fortress || target == Target::tower || target == Target::banner;
}

bool namesOwnAlliance(const EnemyInfo& enemy)
{
    return enemy.allianceId == player().getAllianceId();
}

const ArrivalTexts* findArrivalTexts(Method method, const EnemyInfo& enemy)
{
    if (isAtAllianceBuilding(enemy) && !namesOwnAlliance(enemy))
        return nullptr;
    // The table has no rows for rallies, so a rally on a city finds the ordinary row with
    // "137411". A scout at a tower matches no row and gets null. The result points into the
    // constant table and must not be deleted.
    for (const ArrivalTexts& texts : arrivalTexts)
        if (texts.method == (method == Method::rally ? Method::ordinary : method) &&
            texts.target == static_cast<Target>(enemy.defType))
            return &texts;
    return nullptr;
}
