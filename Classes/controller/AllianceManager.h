#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** What the player does with alliances. */
class AllianceManager : public RefObject
{
public:
    static AllianceManager* getInstance();
    virtual bool init();
    /** Recommends an alliance when it is time to. */
    void showRecAlliance();
    void clearEvents();
    /** The push "push.newplayer.addal". */
    void handleResponse(ValueDict* message);
    bool getisOpenInMainUI();
    void setisOpenInMainUI(bool open);
};
