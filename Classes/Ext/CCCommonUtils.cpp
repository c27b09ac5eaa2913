/*
 * Helpers without state of their own that turn times, numbers and records into text, and text into
 * fields and points. The time stamp functions share clockText and differ in clock and pattern, and
 * several others build on format or splitString. Two kinds of splitting exist: split keeps empty
 * fields and takes its separator as a whole, while splitString drops them and takes each character
 * as a separator.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/CCINIParser.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Utf8Utils.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <cstring>
#include <ctime>

// Times, texts and numbers

static std::string clockText(tm* (*clock)(const time_t*, tm*), long time, const char* pattern)
{
    const time_t seconds = time;
    tm parts{};
    // The clock writes into our own `parts`, so calls from several threads share no buffer.
    clock(&seconds, &parts);
    char text[100];
    // strftime returns the length written, or 0 when the result does not fit, which gives an empty
    // text.
    return {text, strftime(text, sizeof text, pattern, &parts)};
}

std::string CCCommonUtils::timeStampToUTCDate(long time)
{
    return clockText(gmtime_r, time, "%Y-%m-%d  %H:%M:%S");
}

std::string CCCommonUtils::timeStampToUTCHSM(long time)
{
    return clockText(gmtime_r, time, "%H:%M:%S");
}

std::string CCCommonUtils::timeStampToDate(long time)
{
    return clockText(localtime_r, time, "%Y-%m-%d  %H:%M:%S");
}

std::string CCCommonUtils::timeStampToHMS(long time)
{
    return clockText(localtime_r, time, "%H:%M:%S");
}

std::string CCCommonUtils::timeStampToDHM(long time)
{
    return clockText(localtime_r, time, "%Y-%m-%d  %H:%M");
}

std::string CCCommonUtils::timeStampToYMD(long time)
{
    return clockText(localtime_r, time, "%Y-%m-%d");
}

std::string CCCommonUtils::timeStampToHour(long time)
{
    return clockText(localtime_r, time, "%H:%M");
}

std::string CCCommonUtils::timeStampToMD(long time)
{
    return clockText(localtime_r, time, "%m-%d");
}

int CCCommonUtils::UTCDataToTimeStamp(const std::string& text)
{
    tm parts{};
    // Expects six numbers joined by hyphens, such as "2015-03-01-12-30-00"; mktime below takes
    // them as local time.
    strptime(text.c_str(), "%Y-%m-%d-%H-%M-%S", &parts);
    parts.tm_isdst = -1; // whether summer time applies follows from the date
    return static_cast<int>(mktime(&parts));
}

std::string CCCommonUtils::timeLeftToCountDown(int seconds, const std::string& separator)
{
    seconds = std::max(seconds, 0);
    // Hours do not roll over into days: 90061 seconds with ":" give "25:01:01".
    return format("%02d%s%02d%s%02d", seconds / 3600, separator.c_str(), seconds / 60 % 60, separator.c_str(),
                  seconds % 60);
}

std::string CCCommonUtils::changeTimeAddUnit(int seconds)
{
    const auto days = [](int count) { return std::to_string(count) + localText("105592"); };
    const auto hours = [](int count) { return std::to_string(count) + localText("105591"); };
    const auto minutes = [](int count) { return std::to_string(count) + localText("105590"); };

    // From one day on, only whole days are shown: 90000 seconds count as 1 day, and the hour left
    // over is dropped.
    if (seconds >= 86400)
        return days(seconds / 86400);
    // Anything under two minutes, zero and negative values included, shows as 1 minute.
    if (seconds < 3600)
        return minutes(std::max(seconds / 60, 1));
    // 5400 seconds give 1 hour, a colon and 30 minutes; 7200 give 2 hours alone.
    const int minutesLeft = seconds / 60 % 60;
    return hours(seconds / 3600) + (minutesLeft ? ":" + minutes(minutesLeft) : "");
}

std::string CCCommonUtils::subStrByUtf8(const std::string& text, int start, int count)
{
    return Utf8Utils::utf8sub(text.c_str(), start, count);
}

ValueArray* CCCommonUtils::split(const std::string& text, const std::string& separator)
{
    ValueArray* fields = ValueArray::create();
    size_t start = 0;
    // An empty separator would be found at `start` again and again without getting further, so the
    // text then stays one field.
    if (!separator.empty())
    {
        for (size_t end; (end = text.find(separator, start)) != std::string::npos;
             start = end + separator.size())
            fields->add(text.substr(start, end - start));
    }
    // The rest after the last separator is added even when empty: "a,,b" gives "a", "" and "b",
    // and an empty text gives one empty field.
    fields->add(text.substr(start));
    return fields;
}

void CCCommonUtils::splitString(const std::string& text, const std::string& separators,
                                std::vector<std::string>& out)
{
    size_t start = 0;
    // Runs of separators are skipped, so "a,,b" gives "a" and "b", and an empty text nothing.
    // Fields are appended to what `out` already holds.
    while ((start = text.find_first_not_of(separators, start)) != std::string::npos)
    {
        // Without a further separator the field ends with the text, which also keeps `start` a
        // valid position for the next search.
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        out.push_back(text.substr(start, end - start));
        start = end;
    }
}

std::vector<std::string> CCCommonUtils::splitString(const std::string& text, const std::string& separators)
{
    std::vector<std::string> fields;
    splitString(text, separators, fields);
    return fields;
}

std::string& CCCommonUtils::StringReplace(std::string& text, const std::string& from, const std::string& to)
{
    // Changes the caller's text and returns that same string, unlike replaceString, which leaves
    // its argument alone.
    return text = CCINIParser::StringReplace(std::move(text), from, to);
}

std::string CCCommonUtils::replaceString(const std::string& text, const std::string& from,
                                         const std::string& to)
{
    return CCINIParser::StringReplace(text, from, to);
}

std::string CCCommonUtils::format(const char* format, ...)
{
    constexpr size_t longest = 102399;

    va_list arguments;
    va_start(arguments, format);
    va_list again;
    // The first vsnprintf only measures and uses up its argument list, so the second needs a copy.
    va_copy(again, arguments);
    const int length = vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);

    // A failed measurement, which is negative, gives an empty text; longer results are cut to the
    // limit.
    std::string text(std::min<size_t>(std::max(length, 0), longest), 0);
    // The extra one is for the closing null, which lands on the string's own.
    vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    return text;
}

Point CCCommonUtils::getPointByString(const std::string& text, const std::string& separators)
{
    const std::vector<std::string> fields = splitString(text, separators);
    if (fields.empty())
        return {};
    // The first and the last field count: "10,20" gives (10, 20), a single "5" gives (5, 5), and
    // with three fields the middle one is ignored.
    return {static_cast<float>(realOf(fields.front())), static_cast<float>(realOf(fields.back()))};
}

std::string CCCommonUtils::getResourceStr(int amount)
{
    return CC_CMDITOA(std::max(amount, 0));
}

std::string CCCommonUtils::getBonusString(ValueArray* bonuses)
{
    std::string names;
    for (const ValueDict* bonus : recordsOf(bonuses))
    {
        // A record without a type gets -1 and, like other types not listed below, adds neither a
        // name nor a comma.
        const int type = bonus->getInt("type", -1);
        const char* id = type == 0 ? "105003" : type == 2 ? "105005" : type == 4 ? "105002" : nullptr;
        if (id)
            names += (names.empty() ? "" : ",") + localText(id);
    }
    return names;
}

ValueDict* CCCommonUtils::castDict(RefObject* object)
{
    auto* dictionary = dynamic_cast<ValueDict*>(object);
    // Never null: for null or an object of another class the caller gets a new empty dictionary,
    // and what is written there does not reach the object passed in.
    return dictionary ? dictionary : ValueDict::create();
}
