#pragma once

#include <optional>
#include <string>

// What the views of the lord's skills say and show alike.

/** Nothing when the skill's values don't fit its text; the label then stays as it is. */
std::optional<std::string> describeSkill(const std::string& skillId);

/** The frame that tells the class of a skill. */
std::string getClassFrame(const std::string& skillId);
