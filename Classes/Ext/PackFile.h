#pragma once

#include <atomic>
#include <string>

/** Fetching, testing and unpacking the zip of a downloadable pack. Each blocks, logs its failure, any thread.
 */
namespace PackFile
{
/** On the GL thread, before the first download. */
void prepare();
/** Stores whatever the server sends. Gives up when the line stalls, or when `cancelled` is set. */
bool downloadFile(const std::string& url, const std::string& zipPath, const std::atomic<bool>& cancelled);
/** The digest is in lower-case hexadecimal digits. */
bool checkZipMD5(const std::string& zipPath, const std::string& expectedMd5);
/**
 * Unpacks into `root`, which ends with a separator and which no entry may leave. No file there changes before
 * the whole archive has been read and found sound.
 */
bool unZipFile(const std::string& zipPath, const std::string& root);
/** One folder, for the app alone; also true when it is there. */
bool createDirectory(const std::string& path);
} // namespace PackFile
