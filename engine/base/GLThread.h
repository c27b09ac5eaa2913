#pragma once

#include <functional>
#include <mutex>

/** The thread that runs the game. Natives and workers reach it through here. */
namespace GLThread
{
/** Makes the calling thread the GL thread; the renderer does it with each surface. */
void adopt();
bool isCurrent();
/** Runs the function on the GL thread, in a later frame, in the order of the calls. */
void post(std::function<void()> function);
/** At once when already on the GL thread, else posted. */
void runOrPost(std::function<void()> function);
/** Called by the frame loop: runs what was posted before this call. */
void drain();
/** Held by the frame loop while a frame runs; natives that must return a value take it. */
std::recursive_mutex& gameLock();
} // namespace GLThread
