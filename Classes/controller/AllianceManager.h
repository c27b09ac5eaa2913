#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** What the player does with alliances. */
class AllianceManager : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* helpNumChange = "msg_alliance_help_num_change";
    static constexpr const char* addShip = "msg_add_alliance_ship";
    static constexpr const char* removeShip = "msg_remove_alliance_ship";
    static constexpr const char* zonesRefresh = "ALLIANCEZONEPOPVIEW_REFRESH";

    static AllianceManager* getInstance();
    virtual bool init();
    /** Recommends an alliance when it is time to. */
    void showRecAlliance();
    /** Asks for alliances to recommend, when it is time to. */
    void starGetRecAlliance();
    /** Asks the members to help one of the player's queues. */
    void callHelp(int qid);
    /** Helps all members who have asked. */
    void sendHelpAllToServer();
    void openMarketView();
    void clearEvents();
    /** The push "push.newplayer.addal". */
    void handleResponse(ValueDict* message);
    bool getisOpenInMainUI();
    void setisOpenInMainUI(bool open);
};
