#pragma once

#include <chrono>
#include <memory>

/**
 * What other threads do for the game at this moment: pictures, downloads and answers from the web. Each piece
 * of work is held until its result lies ready for the GL thread, so that whoever moves the clock by hand can
 * let all of it end first.
 */
namespace Underway
{
using Work = std::shared_ptr<void>;

/** It ends with its last copy, on any thread. */
Work begin();
/** False when some of it takes longer. */
bool awaitAll(std::chrono::seconds patience);
} // namespace Underway
