#pragma once

#include "engine/base/RefObject.h"
#include "model/Property.h"

#include <string>

class JsonItem;

/** A battle in the alliance's bulletin. */
class AllianceFightInfo : public RefObject
{
public:
    static AllianceFightInfo* create();
    /** A broken text gives a battle of nobody. */
    void parseInfo(const std::string& json);

    PROPERTY(double, Time);
    PROPERTY(int, Win);
    PROPERTY(int, Type);

    // The attacker. "Alliance" and "Asn" are both the tag of his alliance, "AID" is its id.
    PROPERTY(int, Role);
    PROPERTY(std::string, AttackName);
    PROPERTY(std::string, AttackAID);
    PROPERTY(std::string, AttackAlliance);
    PROPERTY(std::string, AttAsn);
    PROPERTY(int, AttackKill);
    PROPERTY(std::string, MonsterId);
    PROPERTY(std::string, Reward); // his loot in words; "0" for none
    PROPERTY(bool, SelfIsAtt);

    // The defender
    PROPERTY(std::string, DefName);
    PROPERTY(std::string, DefAID);
    PROPERTY(std::string, defAlliance);
    PROPERTY(std::string, DefAsn);
    PROPERTY(int, DefKill);

private:
    void readAttacker(const JsonItem* attacker);
    void readDefender(const JsonItem* defender);
};
