#pragma once

#include <string>

/** The army's figures as its overviews print them. None is held within its limit. */
namespace ArmyFigures
{
/** At home and away. */
std::string soldiers();
/** Free ones, and all: "1/2". */
std::string marchSlots();
/** Food: "1,200/h". */
std::string upkeep();
// With the room that there is for them: "65/2,930"
std::string traps();
std::string wounded();
} // namespace ArmyFigures
