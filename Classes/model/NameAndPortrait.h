#pragma once

#include <string>

// How players are shown, wherever they appear.

constexpr const char* defaultPortrait = "g044";

/** A name after its alliance's abbreviation, if any: "(OAK)Mirela". */
std::string nameWithAlliance(const std::string& abbr, const std::string& name);
/** Its first letters and "...", where it has more bytes than that and the spare ones. */
std::string cutName(const std::string& name, int letters, int spareBytes = 0);
/** The portrait, or the default one where the server names none. */
std::string portraitOrDefault(const std::string& pic);
