#pragma once

/** What a message of a chat room tells, as the server counts. */
struct RoomEventKind
{
    enum Kind
    {
        unknown = -1,
        founded = 0,
        invited = 1,
        kicked = 2,
        left = 3,
        spoke = 4,
        renamed = 5
    };
};
