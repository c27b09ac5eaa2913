#pragma once

#include <string>

/** How long ago something was, in its largest unit: "3h ago". What is newer than a minute, or lies ahead,
 * counts as one. */
std::string timeAgo(int seconds);
