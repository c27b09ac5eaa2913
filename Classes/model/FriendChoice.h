#pragma once

class ValueArray;

/** Whom of the player's friends on the social network a request goes to. Lists are of `FBFriendInfo`. */
struct FriendChoice
{
    int mostInstalled; // who play
    int mostInvitable; // who don't
    // Friends who are drawn by chance may come twice: so often it is tried.
    int drawsOfInstalled;
    int drawsOfInvitable;

    struct Counts
    {
        int installed;
        int invitable;
    };
    /** Some of each list, by chance where there are many; then more of the longer one. */
    Counts choose(const ValueArray* installed, const ValueArray* invitable, ValueArray* chosen) const;
};
