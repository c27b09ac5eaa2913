#pragma once

#include "tests/kit/ServerData.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>

/** What the local game server answers to a log-in at this time, as one JSON object a file. */
inline std::vector<std::string> readLoginFiles(long long milliseconds)
{
    const auto root =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path().parent_path();
    const std::regex times(R"(\$\{(now|seconds)([+-]\d+)?\})");
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(root / "shell/server/init"))
    {
        std::ifstream stream(file.path());
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        std::string filled;
        size_t end = 0;
        for (std::sregex_iterator at(text.begin(), text.end(), times), none; at != none; ++at)
        {
            const long long now = (*at)[1] == "now" ? milliseconds : milliseconds / 1000;
            filled += text.substr(end, at->position() - end);
            filled += std::to_string(now + atoll((*at)[2].str().c_str()));
            end = at->position() + at->length();
        }
        files.push_back(filled + text.substr(end));
    }
    return files;
}

inline ValueDict* loginData(const std::vector<std::string>& files)
{
    ValueDict* all = ValueDict::create();
    for (const std::string& file : files)
        for (const ValueDict::Entry& entry : *serverData(file))
            all->set(entry.key, entry.value);
    return all;
}
