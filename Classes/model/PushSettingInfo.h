#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** Whether the device shows notices of a kind while the game is closed. */
class PushSettingInfo : public RefObject
{
public:
    static PushSettingInfo* create();
    virtual bool init() { return true; }
    void parse(ValueDict* data);

    int status = 0; // 1 on
    int type = 0;
    int audio = 0;
};
