/*
 * Formats names and portraits for display, with a fallback where a part is missing.
 */
#include "model/NameAndPortrait.h"

#include "engine/text/Unicode.h"

std::string nameWithAlliance(const std::string& abbr, const std::string& name)
{
    return abbr.empty() ? name : "(" + abbr + ")" + name;
}

std::string cutName(const std::string& name, int letters, int spareBytes)
{
    // The limit counts bytes, the cut counts characters: with 10 and 3, 13 bytes stay whole.
    return std::ssize(name) <= letters + spareBytes ? name : firstCharacters(name, letters) + "...";
}

std::string portraitOrDefault(const std::string& pic)
{
    return pic.empty() || pic == "0" ? defaultPortrait : pic;
}
