#pragma once

#include <string>

/** What the code asks for and the shipped tables lack: texts, database rows. */
namespace Missing
{
/** `kind` is a short word such as "frame" or "row". Logs each once. Any thread. */
void report(const char* kind, const std::string& key);
/** Notes it without a log line, for callers who log in their own words: true the first time. */
bool add(const char* kind, const std::string& key);
/** All so far in the order of asking, one a line: the kind, a space, the key. */
std::string getAll();
} // namespace Missing
