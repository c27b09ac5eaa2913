#pragma once

class PopupBaseView;
class Sprite;

// What the screens of the dragon battle have in common.

/** As the server counts them in "state". */
namespace DragonBattleState
{
constexpr int open = 1; // for applications
constexpr int applied = 2;
} // namespace DragonBattleState

/** A notice: the alliance has applied or left, and the record still has another battle's time and opponent.
 */
constexpr const char* battleChanged = "dragon.battle.change";

/** The large dragon, as far as its sheet is loaded. */
void showBattleDragon(Sprite* place);
