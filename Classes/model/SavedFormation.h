#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

/** One of the player's two stored choices of troops. They lie on the device; the server never sees them. */
class SavedFormation
{
public:
    struct Pair
    {
        std::string soldierId;
        int count = 0;
    };

    /** 1 or 2 */
    explicit SavedFormation(int slot) : m_slot(slot) {}

    /** Also true of an empty one. */
    bool isSaved() const;
    int getTotal() const;
    /** In their stored order; none in the place of a malformed one. */
    std::vector<std::optional<Pair>> getPairs() const;

    void save(const std::map<std::string, int>& counts) const;

private:
    std::string key(const char* word) const;

    int m_slot;
};
