#pragma once

#include <mutex>
#include <string>
#include <unordered_map>

/**
 * Values that outlive the game, under any text as key. Read from memory; `flush` stores them, and only what
 * was flushed survives. A number can be read as a text and the other way round. Any thread.
 */
class UserDefaults
{
public:
    /** Kept in the writable path. */
    static UserDefaults* shared();
    explicit UserDefaults(std::string file);

    std::string getText(const std::string& key, const std::string& fallback = {}) const;
    int getInt(const std::string& key, int fallback = 0) const;
    bool getBool(const std::string& key, bool fallback = false) const;
    float getFloat(const std::string& key, float fallback = 0) const;
    double getDouble(const std::string& key, double fallback = 0) const;

    void setText(const std::string& key, const std::string& value);
    void setInt(const std::string& key, int value);
    void setBool(const std::string& key, bool value);
    void setFloat(const std::string& key, float value);
    void setDouble(const std::string& key, double value);

    void remove(const std::string& key);
    void clear();
    /** Stores all values when any has changed. A crash leaves the old or the new ones. */
    void flush();

private:
    void load();
    bool find(const std::string& key, std::string& value) const;

    const std::string m_file;
    mutable std::mutex m_lock;
    std::mutex m_flushLock;
    std::unordered_map<std::string, std::string> m_values;
    bool m_changed = false;
};
