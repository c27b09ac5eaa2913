#pragma once

#include <functional>

class Node;
class SpriteBatch;

// What the two battles of the tutorial are drawn with.

/** Their sheets and one with more troops. Those that nothing else shows go with the battle. */
void useBattleSheets(Node* battle, const char* troops, const std::function<void()>& alsoRelease = {});
/** For all pictures of the sheet that has this one. */
SpriteBatch* addBattleBatch(Node* battle, const char* frame, int depth);
