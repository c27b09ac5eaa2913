#pragma once

/** What the moderators' views remember. It outlives log-outs. */
class ModController
{
public:
    static ModController* getInstance();

    double m_nextGoldTime =
        0; // when the moderator's gold can be collected, in milliseconds of the world's clock
    int m_goldAmount = 0;
    int m_selectedServerId = 0; // in the moderators' manager; -1 for none
};
