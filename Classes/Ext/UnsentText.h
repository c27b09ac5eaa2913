#pragma once

#include <string>

// What the player was writing when a call or another app led him away, which closes all pages. It outlives
// the log-in after a long absence.

/** Does nothing when he closes the page himself. */
void keepUnsentText(const std::string& place, const std::string& text);
/** Gives it back once, or "". */
std::string takeUnsentText(const std::string& place);
