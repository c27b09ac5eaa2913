#pragma once

#include <string>
#include <string_view>

/** The whole characters of a UTF-8 text; broken bytes, as at a cut, are left out. */
std::u32string charactersOfUtf8(std::string_view text);
void appendUtf8(std::string& text, char32_t character);

/** In bytes, 1 to 4, as the first one tells. */
int characterLength(char firstByte);
bool beginsCharacter(char byte);
// What a cut has left of a character counts as one.
int countCharacters(std::string_view text);
std::string firstCharacters(std::string_view text, int count);
/** The first so many bytes, less those of a character that would be cut. */
std::string firstBytes(std::string_view text, size_t count);

bool isBlank(char32_t character);
/** Written without spaces, so that a line may break at either side of it. */
bool isIdeograph(char32_t character);
