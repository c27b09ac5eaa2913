#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The gold mine that friends help to dig. */
class SocialController : public RefObject
{
public:
    static constexpr const char* helpChange = "msg_facebook_help_change"; // a notice without an object

    static SocialController* getInstance();
    void parse(ValueDict* mine);
    /** Changes only what the data name. */
    void parseCollect(ValueDict* data);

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
    int call = 0;
};
