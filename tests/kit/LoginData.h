#pragma once

#include "tests/kit/ServerData.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>

/** What the local game server answers to a first log-in at this time, as one JSON object a file. */
inline std::vector<std::string> readLoginFiles(long long milliseconds)
{
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../shell/server";
    const auto read = [](const std::filesystem::path& path)
    {
        std::ifstream stream(path);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    };
    const ValueDict* tallies = serverData(read(folder / "tallies.json"));
    const std::regex placeholder(R"(\$\{(?:(now|seconds)([+-]\d+)?|tally\.(\w+))\})");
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
            filled += std::to_string((*at)[3].matched ? tallies->getInt((*at)[3].str())
                                                      : now + atoll((*at)[2].str().c_str()));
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
