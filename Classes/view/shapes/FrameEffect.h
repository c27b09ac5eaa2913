#pragma once

#include <string>

class Sprite;

/**
 * A sprite that plays the frames of a pattern once and then removes itself: "s_%05d.png" and 4 are
 * "s_00000.png" to "s_00003.png". Frames that no loaded sheet has are skipped.
 */
Sprite* createFrameEffect(const std::string& pattern, int count, float scale, float secondsPerFrame);
