#include "model/NameAndPortrait.h"

std::string nameWithAlliance(const std::string& abbr, const std::string& name)
{
    return abbr.empty() ? name : "(" + abbr + ")" + name;
}

std::string portraitOrDefault(const std::string& pic)
{
    return pic.empty() || pic == "0" ? defaultPortrait : pic;
}
