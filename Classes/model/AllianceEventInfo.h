#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** An entry of the alliance's news. */
class AllianceEventInfo : public RefObject
{
public:
    enum Type
    {
        gathererAttacked = 0,
        cityAttacked = 1,
        research = 2,
        memberJoined = 3,
        memberLeft = 4,
        announcement = 5,
        message = 6,
        monsterDefeated = 8,
        buildingPlaced = 9,
        buildingToPlace = 10
    };

    static AllianceEventInfo* create();
    void parse(ValueDict* data);
    /** The line that the player reads. An attack learns its point here. */
    std::string getContent();

    virtual ValueArray* getParams() { return m_params; }
    virtual void setParams(ValueArray* params) { m_params = params; }

    int time = 0; // in the server's seconds
    int type = gathererAttacked;
    int pointX = 0;
    int pointY = 0;
    std::string content;  // of an announcement or a message
    std::string eventKey; // its time as the server wrote it

private:
    using Fills = std::vector<std::string>;

    Fills fills();
    std::string takePoint(int first);
    std::string player(int first) const;
    std::string building() const;

    CCSafeObject<ValueArray> m_params;
};
