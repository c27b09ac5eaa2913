#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/ValueDict.h"

#include <string>
#include <vector>

class CCRapidXMLParser;
class GuideUnit;
class Node;

/**
 * What a scripted battle is played from: the actors and the events, each with the second at which it comes,
 * counted in tenths. Those of one moment come in the order of their ids.
 */
class BattleScript
{
public:
    using Items = std::vector<const ValueDict*>;

    /** Without `bridgesGaps` the ids must be without gaps. */
    BattleScript(const std::string& path, bool bridgesGaps);
    ~BattleScript();
    BattleScript(const BattleScript&) = delete;
    BattleScript& operator=(const BattleScript&) = delete;

    /** After so many ticks of a tenth of a second. */
    Items peopleAt(float tick) const { return bornAt(m_people, tick); }
    Items operationsAt(float tick) const { return bornAt(m_operations, tick); }
    /** At whatever time; empty when there is none. */
    const ValueDict* person(int id) const;

    /** The actor that an item describes. */
    static GuideUnit* makeActor(const ValueDict* item, Node* batch, float replayDelay);

    // What the scripted crowds are drawn by
    /** 0 to 1, without 1. */
    static float randomShare();
    /** -1 to 1. */
    static float randomSignedShare();
    /** A whole number from a range like "40,60". */
    static int randomSpeed(const std::string& range);
    /** From one place to another, in whole points, as actors read it. */
    static std::string way(const Point& from, const Point& to);
    /** One more deed, to be appended to an actor's. */
    static std::string deed(double seconds, int status, int argument);
    /** The share of its way after which a zombie falls: mostly 0.3 to 0.6. */
    static double randomShareOfWay();

private:
    static Items bornAt(const Items& items, float tick);
    Items read(const char* group, int firstId, bool bridgesGaps) const;

    CCRapidXMLParser* m_table;
    Items m_people;
    Items m_operations;
};
