#pragma once

#include "engine/base/RefObject.h"

class FreeBuffController : public RefObject
{
public:
    static FreeBuffController* getInstance();
    virtual bool init();
    bool getShowFreeBuff();
    double m_freeBuffTime = 0; // seconds left
};
