#pragma once

#include <string>

/** Arabic, Persian and Hebrew for fonts that are drawn letter by letter. */
namespace RightToLeft
{
/** Whether a text needs any of this. */
bool occursIn(const std::u32string& text);
/** Gives Arabic letters the forms with which they join their neighbours. */
void join(std::u32string& text);
/** One line in the order in which it is drawn, from the left. */
std::u32string arranged(std::u32string line);
} // namespace RightToLeft
