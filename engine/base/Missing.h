#pragma once

#include <string>

/** What the code asks for and the shipped tables lack: texts, database rows. */
namespace Missing
{
/** `kind` is a short word such as "text" or "row". True the first time, which is when to log it. Any thread.
 */
bool report(const char* kind, const std::string& key);
/** All so far in the order of asking, one a line: the kind, a space, the key. */
std::string getAll();
} // namespace Missing
