/*
 * Matches an answer to the waiting order it speaks of, by comparing one parameter of the order
 * with one value in the answer. A table gives the two keys for a command, as the order and its
 * answer may name the same thing differently. The search picks the table row by the answer's
 * "cmd", then goes through the waiting orders from the front.
 */
#include "Net/NamedOrder.h"

#include "Net/command/CommandBase.h"

#include <algorithm>
#include <string_view>

namespace
{
/** What an order is about: its parameter, and what the answer calls it. */
constexpr struct
{
    std::string_view command;
    // For queue.ccd the order's "qUUID" is looked for as "uuid" in the answer.
    const char* asked;
    const char* told;
} subjects[] = {
    {"build.create", "pos", "pos"},
    {"build.upgrade", "uuid", "uuid"},
    {"build.destroy", "uuid", "uuid"},
    {"d.build.create", "pos", "pos"},
    {"d.build.upgrade", "uuid", "uuid"},
    {"queue.ccd", "qUUID", "uuid"},
    {"queue.cancel", "uuid", "uuid"},
    {"army.add", "id", "itemId"},
    {"army.cd", "id", "itemId"},
    {"army.push", "armyId", "armyId"},
    {"army.complete", "id", "armyId"},
    {"fort.build", "id", "itemId"},
    {"fort.cd", "id", "itemId"},
    {"science.research", "itemId", "itemId"},
    {"science.directly", "itemId", "itemId"},
    {"al.science.donate", "scienceId", "scienceId"},
    {"skill.level.up", "skillId", "skillId"},
    {"item.buy", "itemId", "itemId"},
    {"hot.item.buy", "itemId", "itemId"},
    {"al.shop.buy.al", "goodsId", "goodsId"},
    {"al.shop.buy.usr", "goodsId", "itemId"},
};

/** Itself, or in a record that it holds, such as the job of a queue. */
bool tells(const ValueDict* answer, const char* key, const std::string& value)
{
    if (answer->has(key) && answer->getText(key) == value)
        return true;
    // Goes down through nested dictionaries to any depth and stops at the first match; other
    // values are passed over.
    return std::ranges::any_of(*answer,
                               [&](const ValueDict::Entry& entry)
                               {
                                   const auto* record = dynamic_cast<const ValueDict*>(entry.value);
                                   return record && tells(record, key, value);
                               });
}
} // namespace

CommandBase* findNamedOrder(const std::vector<CCSafeObject<CommandBase>>& waiting, ValueDict* reply)
{
    const std::string command = reply->getText("cmd");
    const auto* subject = std::ranges::find(subjects, command, [](const auto& row) { return row.command; });
    const ValueDict* answer = reply->getDict("params");
    // Null leaves the caller with the order of its own list.
    if (subject == std::end(subjects) || !answer)
        return nullptr;
    const auto named = std::ranges::find_if(waiting,
                                            [&](CommandBase* order)
                                            {
                                                // An army.add whose id is 107 fits when the answer,
                                                // or a record in it, has the itemId 107. Both are
                                                // compared as text.
                                                return order->getCommand() == command &&
                                                       tells(answer, subject->told,
                                                             order->getData()->getText(subject->asked));
                                            });
    return named == waiting.end() ? nullptr : named->getObject();
}
