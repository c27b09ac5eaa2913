#pragma once

#include <string>
#include <vector>

/**
 * What the core keeps in its heap, in megabytes. One block in so many bytes is looked at as it is taken, with
 * the calls that led there; what libraries take for themselves is left out.
 */
namespace Heap
{
double size();
/** By the function that keeps it. */
std::vector<std::pair<double, std::string>> parts();
} // namespace Heap
