/*
 * Picks the friends for a request in two rounds. First each list gives its share, whole if it is
 * short and by drawing if it is long; then places still open are filled from a long list in its
 * order. The ids taken by drawing or filling are remembered, so that a friend isn't added twice.
 */
#include "model/FriendChoice.h"

#include "engine/base/ValueArray.h"
#include "model/FBFriendInfo.h"
#include "model/GlobalData.h"

#include <string>

namespace
{
FBFriendInfo* friendAt(const ValueArray* list, int index)
{
    return static_cast<FBFriendInfo*>(list->get(index));
}
} // namespace

FriendChoice::Counts FriendChoice::choose(const ValueArray* installed, const ValueArray* invitable,
                                          ValueArray* chosen) const
{
    std::string ids; // ",12,34"
    const auto add = [&](FBFriendInfo* candidate)
    {
        if (ids.find(candidate->fbId) != std::string::npos)
            return false;
        ids += "," + candidate->fbId;
        chosen->add(candidate);
        return true;
    };
    /** All of a short list. */
    const auto take = [&](const ValueArray* list, int most, int draws)
    {
        // The limit starts from what is already chosen, so the second list gets its own share.
        const int end = chosen->count() + most;
        if (list->count() <= most)
            chosen->addAll(list);
        else
            for (; draws > 0 && chosen->count() < end; --draws)
                add(friendAt(list, GlobalData::shared()->getRand(0, list->count() - 1)));
    };
    chosen->clear();
    const bool hasManyInstalled = installed->count() > mostInstalled;
    const bool hasManyInvitable = invitable->count() > mostInvitable;
    take(installed, mostInstalled, drawsOfInstalled);
    // Taken between the two rounds of `take`, while `chosen` holds only installed friends.
    Counts counts{chosen->count(), hasManyInvitable ? mostInvitable : invitable->count()};
    take(invitable, mostInvitable, drawsOfInvitable);

    // Two short lists are in `chosen` as a whole, so there is nobody left to add.
    if (!hasManyInstalled && !hasManyInvitable)
        return counts;
    // If both lists are long, the installed friends fill the gap.
    const ValueArray* more = hasManyInstalled ? installed : invitable;
    int& number = hasManyInstalled ? counts.installed : counts.invitable;
    // With limits of 10 and 5, 10 friends drawn and 2 invitable ones, 3 more are added here.
    for (int i = 0; i < more->count() && chosen->count() < mostInstalled + mostInvitable; ++i)
        number += add(friendAt(more, i)) ? 1 : 0;
    return counts;
}
