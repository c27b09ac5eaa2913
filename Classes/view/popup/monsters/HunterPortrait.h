#pragma once

class Node;
struct SeaMonsterUser;

/** Adds the portrait of someone who hunts a sea monster; his own picture replaces it when that has come. */
void addHunterPortrait(Node* holder, const SeaMonsterUser& hunter, int size);
/** Sparks run round the player's own portrait. */
void addHunterSparks(Node* holder, float radius);
