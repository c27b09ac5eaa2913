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

/** The large dragon, as far as its sheet is loaded. */
void showBattleDragon(Sprite* place);
