#pragma once

#include "Ext/CCAniNode.h"

/** An eagle that crosses the city now and then. */
class EagleCCB : public CCAniNode
{
public:
    static EagleCCB* create();
    virtual bool initEagleCCB();
    void onEnter() override;

private:
    void onPlayNext();
    void onPlay(float unused);
};
