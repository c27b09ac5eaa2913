#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <string_view>
#include <vector>

class ValueArray;

/**
 * Objects under text keys or under integer keys, one kind a dictionary; walked in the order of insertion.
 * Setting a key again keeps its place. Holds a reference to each object.
 */
class ValueDict : public RefObject
{
public:
    struct Entry
    {
        std::string key;      // "" in a dictionary with integer keys
        long long number = 0; // 0 in a dictionary with text keys
        RefObject* value = nullptr;
    };

    static ValueDict* create();
    /** Reads an XML property list; null, with a log line, when it is missing or damaged. */
    static ValueDict* createWithFile(const std::string& path);
    static ValueDict* createWithText(std::string_view propertyList);

    ValueDict() = default;
    ValueDict(const ValueDict& other);
    ValueDict& operator=(const ValueDict& other);
    ~ValueDict() override;

    /** Null removes the key. */
    void set(std::string_view key, RefObject* value);
    void set(long long key, RefObject* value);
    /** Scalars are boxed: an int as an integer, a bool as a flag, texts as texts. */
    void set(std::string_view key, const std::string& value);
    void set(std::string_view key, const char* value);
    void set(std::string_view key, int value);
    void set(std::string_view key, long long value);
    void set(std::string_view key, double value);
    void set(std::string_view key, bool value);

    /** Null when absent. */
    RefObject* get(std::string_view key) const;
    RefObject* get(long long key) const;
    bool has(std::string_view key) const { return get(key) != nullptr; }
    /** Null when absent or of another class. */
    ValueDict* getDict(std::string_view key) const;
    ValueArray* getArray(std::string_view key) const;
    /** Never null: a new one when absent or of another class. */
    ValueDict* dict(std::string_view key) const;
    /** Those of the list under the key, as `recordsOf` gives them. */
    std::vector<ValueDict*> records(std::string_view key) const;
    /** Whatever the scalar's kind; the fallback when absent or no scalar. */
    std::string getText(std::string_view key, std::string_view fallback = {}) const;
    int getInt(std::string_view key, int fallback = 0) const;
    long long getLong(std::string_view key, long long fallback = 0) const;
    double getDouble(std::string_view key, double fallback = 0) const;
    bool getBool(std::string_view key, bool fallback = false) const;
    /** Sets the field when the key is there, and tells whether it was. */
    bool read(std::string_view key, std::string& field) const;
    bool read(std::string_view key, int& field) const;
    bool read(std::string_view key, long long& field) const;
    bool read(std::string_view key, float& field) const;
    bool read(std::string_view key, double& field) const;
    bool read(std::string_view key, bool& field) const;

    void remove(std::string_view key);
    void remove(long long key);
    void clear();
    int count() const { return static_cast<int>(m_entries.size()); }

    /** Entries in order; removing while walking is not legal, changing a value is. */
    const std::vector<Entry>& entries() const { return m_entries; }
    std::vector<Entry>::const_iterator begin() const { return m_entries.begin(); }
    std::vector<Entry>::const_iterator end() const { return m_entries.end(); }

    /** A new dictionary with the same objects. */
    RefObject* copy() const override;

private:
    template <class Key>
    int find(Key key) const;
    template <class Key>
    void put(Key key, RefObject* value);
    void removeAt(int index);
    void index(size_t slots);

    std::vector<Entry> m_entries;
    std::vector<uint32_t> m_slots; // open addressing: places in m_entries plus 1, from the ninth entry on
    bool m_numberKeys = false;
};

/** The dictionaries of a list that may be missing, in order; whatever else it holds is passed over. */
std::vector<ValueDict*> recordsOf(const ValueArray* list);
