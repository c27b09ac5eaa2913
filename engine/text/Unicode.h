#pragma once

#include <string>
#include <string_view>

/** The whole characters of a UTF-8 text; broken bytes, as at a cut, are left out. */
std::u32string charactersOfUtf8(std::string_view text);

/** How many bytes the first `count` characters take; the whole text when it has no more. */
size_t utf8Length(std::string_view text, size_t count);

bool isBlank(char32_t character);
/** Written without spaces, so that a line may break at either side of it. */
bool isIdeograph(char32_t character);
