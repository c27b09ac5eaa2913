#pragma once

#include <memory>
#include <string>
#include <vector>

class AssetManager;

/**
 * What is known of the files that the app ships. They don't change, and the telephone looks through all of
 * its package for each, so one that was found before is found at once. Any thread.
 */
namespace PackagedFiles
{
using Assets = std::shared_ptr<const AssetManager>;

bool has(const Assets& assets, const std::string& name);

/**
 * Another thread reads what these folders of the package in use hold of layouts and lists, and the beginnings
 * of their pictures, so that nobody who opens a popup waits for them. Each folder is read only once.
 */
void readAhead(const std::vector<std::string>& folders);
/** The whole file, if it was read ahead: only once, as who reads a file keeps what he made of it. */
bool take(const Assets& assets, const std::string& name, std::string& content);
/** The beginning, if so much of it was read ahead. */
bool readStart(const Assets& assets, const std::string& name, size_t length, std::string& start);
} // namespace PackagedFiles
