#pragma once

#include <string>
#include <vector>

class SystemLabel;

// Names and messages of players, who may write anything.

/** What another player wrote, as one line of at most that many letters. */
std::string plainLine(const std::string& text, size_t letters = 60);
/** For a label that knows markup: its marks show as they were written. */
std::string withoutMarkup(const std::string& text);
/** Keeps its height and is only made narrower; the width is that on a telephone. The name stays as it is. */
void showFittedName(SystemLabel* label, const std::string& name, float width);
/** Like `localText`, but a placeholder or a written line break in a name stays as it is. */
std::string textWithNames(const std::string& textId, const std::vector<std::string>& names);
