/*
 * Stores a choice of troops in the device's user defaults, as a flag, a list in text and a total.
 * The three entries share a key made of player and slot, so accounts on one device stay apart.
 * `save` writes them together and the getters read each on its own, without keeping a copy in the
 * object.
 */
#include "model/SavedFormation.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <climits>

// For player "77" and slot 1 the flag lies under "77formation1"; changing a word here loses what
// was stored.
std::string SavedFormation::key(const char* word) const
{
    return player().uid + word + std::to_string(m_slot);
}

bool SavedFormation::isSaved() const
{
    return UserDefaults::shared()->getBool(key("formation"));
}

int SavedFormation::getTotal() const
{
    return UserDefaults::shared()->getInt(key("forNum"));
}

std::vector<std::optional<SavedFormation::Pair>> SavedFormation::getPairs() const
{
    std::vector<std::optional<Pair>> pairs;
    const std::string list = UserDefaults::shared()->getText(key("forMethod"));
    for (const std::string& piece : CCCommonUtils::splitString(list, "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(piece, ",");
        // The empty place is added before the check, so "107,50|x|108,20" gives a pair, nothing,
        // and a pair. Counts are clamped, so -5 becomes 0.
        std::optional<Pair>& pair = pairs.emplace_back();
        if (parts.size() == 2)
            pair = Pair{parts[0], static_cast<int>(std::clamp<long long>(integerOf(parts[1]), 0, INT_MAX))};
    }
    return pairs;
}

void SavedFormation::save(const std::map<std::string, int>& counts) const
{
    std::string list;
    int total = 0;
    // The map sorts ids as text, so "10" is stored before "9". An empty map stores an empty list
    // and total 0.
    for (const auto& [id, count] : counts)
    {
        list += (list.empty() ? "" : "|") + id + "," + std::to_string(count);
        total += count;
    }
    UserDefaults* store = UserDefaults::shared();
    store->setBool(key("formation"), true);
    store->setText(key("forMethod"), list);
    store->setInt(key("forNum"), total);
    store->flush();
}
