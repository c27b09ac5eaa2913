#pragma once

#include <string>

class Node;

/**
 * Adds an effect that consists of several: "UiFire_" and 4 are "UiFire_1" to "UiFire_4". When the holder
 * moves, particles that are already out stay behind, unless they are relative to it.
 */
void addParticles(Node* holder, const std::string& prefix, int count, bool relative = false);
