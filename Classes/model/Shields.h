#pragma once

/** The lasting states in which nobody can attack the player: the first is a beginner's, the others are
 * bought. */
inline constexpr int shieldStatuses[] = {500000, 500001, 500002, 500003, 500004};
