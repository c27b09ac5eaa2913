#pragma once

#include "engine/base/Geometry.h"

#include <string>

class CCLabelQJ;
class Node;

// What belongs to a medal wherever it is shown.

constexpr int medalStars = 5;

/** A loaded frame: the medal's own, else that of any medal. */
std::string medalFrame(const std::string& frame);
/** Lights that many of the stars, which are the children 0 to 4. More than there are stand as "X7". */
void showMedalStars(Node* starNode, Node* manyNode, CCLabelQJ* manyLabel, int level);
/** In the colours of the medal, which may be unknown. */
void addMedalParticles(Node* holder, const std::string& medalId, float scale, const Point& position = {});
