#pragma once

#include <string>

/** What the code asks for and the shipped tables lack: texts, database rows. Each is logged once. */
namespace Missing
{
/** `kind` is a short word such as "text" or "row". Any thread. */
void report(const char* kind, const std::string& key);
/** All so far, one a line: the kind, a space, the key. */
std::string getAll();
} // namespace Missing
