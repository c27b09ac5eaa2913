#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The gold mine that friends help to dig. */
class SocialController : public RefObject
{
public:
    /** A notice with the data of a friend's call for help. */
    static constexpr const char* helpChange = "msg_facebook_help_change";

    static SocialController* getInstance();
    static void purgeData();

    /** What the data lack becomes 0. */
    void parse(ValueDict* mine);
    /** Changes only what the data name, and never `call`. */
    void parseCollect(ValueDict* data);
    /** After a dig. */
    bool isResting() const;
    /** A miner at every place, or more: it can be dug. */
    bool isFull() const { return miner != 0 && miner >= xml_miner; }
    /** How far the places are filled, and the way to the next level: up to 1, and 0 before the server has
     * told of a mine. */
    float getMinerShare() const;
    float getExpShare() const;
    /** The server's limit counts. */
    int getShownLevel() const;

    int id = 0;
    int exp = 0;
    int miner = 0;
    double helpTime = 0; // in world seconds, as `mineTime`; 0 when unset
    double mineTime = 0;
    int goldReward = 0;
    int level = 0;
    int xml_exp = 0;
    int xml_gold = 0;
    int xml_miner = 0;
    double xml_weektime = 0;
    int call = 0; // 1: the player has called for help
};
