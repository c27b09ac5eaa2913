/*
 * Builds the data of a log-in out of the JSON files in the server's "init" folder.
 * readLoginFiles() gives their texts with the time placeholders filled in, and loginData() parses
 * these one by one and merges each into a single dictionary through joinLoginData().
 */
#pragma once

#include "engine/base/BoxedValue.h"
#include "tests/kit/ServerData.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>

/** What the local game server begins a player with at this time, as one JSON object a file. */
inline std::vector<std::string> readLoginFiles(long long milliseconds)
{
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../shell/server";
    const auto read = [](const std::filesystem::path& path)
    {
        std::ifstream stream(path);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    };
    /* "now" stands for milliseconds and "seconds" for whole seconds, with an optional offset in
       the same unit. At 5000 milliseconds, "${seconds+60}" becomes 65 and "${now-1000}" becomes
       4000. */
    const std::regex placeholder(R"(\$\{(now|seconds)([+-]\d+)?\})");
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder / "init"))
    {
        const std::string text = read(file.path());
        std::string filled;
        size_t end = 0;
        for (std::sregex_iterator at(text.begin(), text.end(), placeholder), none; at != none; ++at)
        {
            const long long now = (*at)[1] == "now" ? milliseconds : milliseconds / 1000;
            filled += text.substr(end, at->position() - end);
            filled += std::to_string(now + integerOf((*at)[2].str()));
            end = at->position() + at->length();
        }
        /* The rest after the last placeholder; without any, `end` is still 0 and the whole text is
           taken. */
        files.push_back(filled + text.substr(end));
    }
    return files;
}

/** As the server does: objects and lists that stand in several files become one. */
inline void joinLoginData(ValueDict* all, const ValueDict* more)
{
    /* Two dictionaries under one key are joined in depth and two arrays are strung together: [1]
       and [2] give [1, 2]. In any other case, also when the kinds differ, the value from `more`
       wins. */
    for (const ValueDict::Entry& entry : *more)
    {
        if (all->getDict(entry.key) && more->getDict(entry.key))
        {
            joinLoginData(all->getDict(entry.key), more->getDict(entry.key));
        }
        else if (all->getArray(entry.key) && more->getArray(entry.key))
        {
            for (RefObject* element : *more->getArray(entry.key))
                all->getArray(entry.key)->add(element);
        }
        else
        {
            all->set(entry.key, entry.value);
        }
    }
}

inline ValueDict* loginData(const std::vector<std::string>& files)
{
    ValueDict* all = ValueDict::create();
    for (const std::string& file : files)
        joinLoginData(all, serverData(file));
    return all;
}
