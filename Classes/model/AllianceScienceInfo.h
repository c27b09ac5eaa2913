#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** One science of the alliance: how far it is, and what the player may donate to it. */
class AllianceScienceInfo : public RefObject
{
public:
    /** As the resource of an offer. */
    static constexpr int noOffer = -1;

    AllianceScienceInfo() = default;
    explicit AllianceScienceInfo(ValueDict* row);
    /** With `optionsOnly`, nothing but the offers. */
    void SetInfoFromServer(ValueDict* data, bool optionsOnly);
    /** From a push or a donation; the alliance's effects follow the new value. */
    void UpdatePushInfo(ValueDict* data);
    /** Its present value takes the place of what it has added to the alliance's effects so far. */
    void recountEffects();
    void withdrawOffers();
    /** As without an alliance. The totals of the effects are the caller's to empty. */
    void reset();

    int id = -1;
    std::string name; // a text id, as the next
    std::string description;
    std::string icon; // without ".png"
    int floor = 0;
    int star = 0;   // reached within the level
    int donate = 0; // stars that a level needs
    int points = 0; // levels of all sciences together, from which on it is open
    int level = 0;
    int maxLevel = 1;
    int currentPro = 0;
    int needPro = 0;
    int startTime = 0; // of the running research in world seconds, as the next
    int finishTime = 0;
    std::string para1; // the effects that it raises: "10;11"
    std::string para2; // by how much
    std::string nextPara2;

    // The three offers: a resource and its amount, for contribution and progress
    int highRes = 0;
    int highNum = 0;
    int highContribute = 0;
    int highProgress = 0;
    int midRes = 0;
    int midNum = 0;
    int midContribute = 0;
    int midProgress = 0;
    int lowRes = 0;
    int lowNum = 0;
    int lowContribute = 0;
    int lowProgress = 0;
    int midAvailable = 0;
    int highAvailable = 0;

    int hide = 0;

private:
    void readProgress(const ValueDict* data);
    void readValues(const ValueDict* data);
    void raiseEffects(float amount);

    std::map<int, float> m_counted; // its share in the alliance's effects, by effect
};
