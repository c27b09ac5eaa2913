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

/** For as long as this lives, no block that this thread takes is looked at, which costs time. */
class Unobserved
{
public:
    Unobserved();
    ~Unobserved();
    Unobserved(const Unobserved&) = delete;
    Unobserved& operator=(const Unobserved&) = delete;

private:
    bool m_before;
};
} // namespace Heap
