/*
 * Copies a form from left to right, filling each place outside its quoted texts with the next
 * value, and throws at the end when places and values differ in number.
 */
#include "kit/ServerData.h"

#include <stdexcept>

namespace
{
std::string quoted(const std::string& text)
{
    std::string result = "\"";
    for (const char letter : text)
    {
        if (letter == '"' || letter == '\\')
            result += '\\';
        if (letter == '\n')
            result += "\\n";
        else
            result += letter;
    }
    return result + '"';
}
} // namespace

std::string fillJson(std::string_view form, const std::vector<JsonValue>& values)
{
    std::string filled;
    size_t places = 0;
    bool isInText = false;
    for (size_t i = 0; i < form.size(); ++i)
    {
        const bool takesJson = form.substr(i).starts_with("...");
        if (isInText || (form[i] != '?' && !takesJson))
        {
            if (form[i] == '"')
                isInText = !isInText;
            if (form[i] == '\\')
                filled += form[i++]; // a quote behind it ends no text
            filled += form[i];
            continue;
        }
        // With too few values it goes on with empty ones, so that the exception can name both
        // counts.
        const JsonValue value = places < values.size() ? values[places] : JsonValue("");
        ++places;
        filled += value.isText && !takesJson ? quoted(value.text) : value.text;
        if (!takesJson)
            continue;
        // The loop's own step skips the third dot.
        i += 2;
        if (!value.text.empty())
            continue;
        // {"a": 1, ...} becomes {"a": 1}. Where no comma stands before, as in {..., "a": 1}, the
        // one behind is skipped instead.
        const size_t last = filled.find_last_not_of(" \n");
        if (last != std::string::npos && filled[last] == ',')
            filled.erase(last);
        else if (form.substr(i + 1).starts_with(','))
            ++i;
    }
    if (places != values.size())
        throw std::invalid_argument(std::to_string(values.size()) + " values for " + std::to_string(places) +
                                    " places: " + std::string(form));
    return filled;
}
