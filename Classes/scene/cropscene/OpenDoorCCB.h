#pragma once

#include "Ext/CCAniNode.h"

/** The city's gate. Its timelines: "men" at rest, "kai" opens it, "guan" closes it. */
class OpenDoorCCB : public CCAniNode
{
public:
    static OpenDoorCCB* create();
    virtual bool initOpenDoorCCB();
    void onEnter() override;
};
