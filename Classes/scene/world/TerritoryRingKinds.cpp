/*
 * Holds constant tables that turn a building's side, state and stationed march into the buttons
 * and the title of its ring. The small functions fix a button's text and action, so that a row of
 * a look says just where it goes. A `Kind` at the end ties looks, titles and a fallback button to
 * one type of building; its spans point into the arrays above. Rows are matched from the top, so
 * one that needs the player's march has to stand before the one for the same state that doesn't.
 */
#include "scene/world/TerritoryRingKinds.h"

#include "model/WorldData.h"

namespace TerritoryRingKinds
{
namespace
{
using enum AAreaState;

constexpr Color3B green = {0, 190, 13};
constexpr Color3B yellow = {220, 176, 0};
constexpr Color3B red = {190, 0, 0};
constexpr Color3B white = {255, 255, 255};

// The place goes with the row's button count: count 1 uses place 1, count 2 uses 2 and 3, count 3
// uses 1 to 3, and count 4 uses 2 to 5. A row may leave a place of its layout without a button.
constexpr RingButton details(unsigned place)
{
    return {place, "115331", TileButtonDetails};
}
constexpr RingButton recall(unsigned place)
{
    return {place, "108725", TileButtonRecall};
}
constexpr RingButton build(unsigned place)
{
    return {place, "115332", TileButtonGarrison};
}
constexpr RingButton guard(unsigned place)
{
    return {place, "115333", TileButtonGarrisonFinished};
}
constexpr RingButton repair(unsigned place)
{
    return {place, "115334", TileButtonGarrisonDamaged};
}
constexpr RingButton purpose(unsigned place)
{
    return {place, "115370", TileButtonPurpose};
}
constexpr RingButton attack(unsigned place)
{
    return {place, "108723", TileButtonAttack};
}
constexpr RingButton scout(unsigned place)
{
    return {place, "108722", TileButtonScout};
}
constexpr RingButton gather(unsigned place)
{
    return {place, "115386", TileButtonGatherTogether};
}

// An own fortress under construction with the player's march there takes the first row: build sits
// at 4 and goes grey when full. Without the march the second row fits, and both the button and the
// grey place are 3. These two numbers have to move together. Rows that end without a number keep
// 0, which is no place.
constexpr Look fortressLooks[] = {
    {Side::own, in(building), true, 4, {details(2), recall(3), build(4), purpose(5)}, 4},
    {Side::own, in(building), false, 3, {details(1), build(3), purpose(2)}, 3},
    {Side::own, in(unfinished), false, 3, {details(1), build(3), purpose(2)}},
    {Side::own, in(garrisoned), true, 4, {details(2), recall(3), guard(4), purpose(5)}, 4},
    {Side::own, in(garrisoned), false, 3, {details(2), guard(3), purpose(1)}, 3},
    {Side::own, in(ungarrisoned), false, 3, {details(2), guard(3), purpose(1)}},
    {Side::own, in(repairing), true, 4, {details(2), recall(3), repair(4), purpose(5)}, 4},
    {Side::own, in(repairing), false, 3, {details(2), repair(3), purpose(1)}, 3},
    {Side::own, in(damaged), false, 3, {details(1), repair(3), purpose(2)}},
    {Side::own, in(depleting), false, 4, {attack(3), details(2), purpose(5)}},
    {Side::other, inAnyState, false, 4, {attack(3), details(2), scout(5)}},
    {Side::conquered, inAnyState, true, 2, {details(2), recall(3)}},
};

// With a march there, recall takes place 3 and the work button moves to 1, so `greyWhenFull` is 1
// as well; without one, both are 3.
constexpr Look bannerLooks[] = {
    {Side::own, in(building), true, 3, {details(2), recall(3), build(1)}, 1},
    {Side::own, in(building), false, 2, {details(2), build(3)}, 3},
    {Side::own, in(unfinished), false, 2, {details(2), build(3)}},
    {Side::own, in(garrisoned), true, 3, {details(2), recall(3), guard(1)}, 1},
    {Side::own, in(garrisoned), false, 2, {details(2), guard(3)}, 3},
    {Side::own, in(ungarrisoned), false, 2, {details(2), guard(3)}},
    {Side::own, in(repairing), true, 3, {details(2), recall(3), repair(1)}, 1},
    {Side::own, in(repairing), false, 2, {details(2), repair(3)}, 3},
    {Side::own, in(damaged), false, 2, {details(2), repair(3)}},
    {Side::own, in(depleting), false, 3, {attack(3), details(2)}},
    {Side::other, inAnyState, false, 4, {attack(3), details(2), scout(5)}},
    {Side::conquered, inAnyState, true, 2, {details(2), recall(3)}},
};

// A turret has no rows for another side or for states such as damaged; there the `only` button of
// its kind, purpose at place 1, is what remains.
constexpr Look turretLooks[] = {
    {Side::own, in(unfinished), false, 2, {details(2), build(3)}},
    {Side::own, in(building), true, 3, {details(2), recall(3), build(1)}, 1},
    {Side::own, in(building), false, 2, {details(2), build(3)}, 3},
    {Side::own, in(ungarrisoned), false, 1, {details(1)}},
};

// Its garrison button is never grey: a press tells that there is no room.
constexpr Look warehouseLooks[] = {
    {Side::own, in(unfinished), false, 2, {details(2), build(3)}},
    {Side::own, in(building), true, 3, {details(2), recall(3), build(1)}},
    {Side::own, in(building), false, 2, {details(2), build(3)}},
    {Side::own,
     in(ungarrisoned),
     false,
     3,
     {details(1), {3, "115452", TileButtonStore}, {2, "115456", TileButtonTakeBack}}},
};

// Joining two states with | lets one row serve both. While the mine depletes, place 3 holds recall
// for a player whose march is there, else gather.
constexpr Look superMineLooks[] = {
    {Side::own, in(unfinished), false, 2, {details(2), build(3)}},
    {Side::own, in(building), true, 3, {details(2), recall(3), build(1)}},
    {Side::own, in(building), false, 2, {details(2), build(3)}},
    {Side::own, in(ungarrisoned) | in(damaged), false, 2, {details(2), gather(3)}},
    {Side::own, in(depleting), true, 2, {details(2), recall(3)}},
    {Side::own, in(depleting), false, 2, {details(2), gather(3)}},
};

// Fortress and banner share these. A building under repair matches the first row through its
// second bit and so counts up in green, like one being built.
constexpr Title conquerableTitles[] = {
    {in(building) | in(repairing), Shown::risingDefence, green},
    {in(unfinished), Shown::defence, yellow},
    {in(garrisoned) | in(ungarrisoned), Shown::maxDefence, red},
    {in(damaged), Shown::defence, green},
    {in(depleting), Shown::fallingDefence, yellow},
};
constexpr Title turretTitles[] = {
    {in(building), Shown::risingDefence, green},
    {in(unfinished), Shown::defence, yellow},
    {in(ungarrisoned), Shown::maxDefence},
};
constexpr Title warehouseTitles[] = {
    {in(building), Shown::risingDefence, green},
    {in(unfinished), Shown::defence, yellow},
    {in(ungarrisoned), Shown::defence},
};
// Ungarrisoned or damaged, the title turns from defence to reserve. The falling count sets white
// itself, as the label would otherwise keep its earlier colour.
constexpr Title superMineTitles[] = {
    {in(building), Shown::risingDefence, green},
    {in(unfinished), Shown::defence, yellow},
    {in(ungarrisoned) | in(damaged), Shown::reserve},
    {in(depleting), Shown::fallingReserve, white},
};
} // namespace

// `constinit` has the table built at compile time, so it can be read during the program's start
// whatever the order of other files. `TerritoryRing` keeps a reference to its kind, which
// therefore has to outlive the ring; static storage sees to that.
constinit const Kind fortress = {.type = WorldCityType::fortress,
                                 .hasChanged = &WorldData::fortressTileChanged,
                                 .speedKey = "speed",
                                 .only = details(1),
                                 .looks = fortressLooks,
                                 .titles = conquerableTitles,
                                 .canBeConquered = true};
constinit const Kind superMine = {.type = WorldCityType::superMine,
                                  .hasChanged = &WorldData::superMineTileChanged,
                                  .speedKey = "buildingSpd",
                                  .only = purpose(1),
                                  .looks = superMineLooks,
                                  .titles = superMineTitles};
constinit const Kind turret = {.type = WorldCityType::tower,
                               .hasChanged = &WorldData::towerTileChanged,
                               .speedKey = "buildingSpd",
                               .only = purpose(1),
                               .looks = turretLooks,
                               .titles = turretTitles};
constinit const Kind warehouse = {.type = WorldCityType::warehouse,
                                  .hasChanged = &WorldData::warehouseTileChanged,
                                  .speedKey = "buildingSpd",
                                  .only = purpose(1),
                                  .looks = warehouseLooks,
                                  .titles = warehouseTitles};
constinit const Kind banner = {.type = WorldCityType::banner,
                               .hasChanged = &WorldData::bannerTileChanged,
                               .speedKey = "speed",
                               .only = details(1),
                               .looks = bannerLooks,
                               .titles = conquerableTitles,
                               .canBeConquered = true};
} // namespace TerritoryRingKinds
