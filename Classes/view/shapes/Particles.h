#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <vector>

class Node;

/** Adds an effect that consists of several, all at that place. */
void addParticles(Node* holder, const std::vector<std::string>& names, const Point& place = {});
/** "UiFire_" and 4 are "UiFire_1" to "UiFire_4". */
void addParticles(Node* holder, const std::string& prefix, int count, const Point& place = {});
