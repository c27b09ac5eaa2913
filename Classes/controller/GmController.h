#pragma once

#include "engine/base/RefObject.h"

/** Whether a game master switched the server: the next log-in says so, once. */
class GmController : public RefObject
{
public:
    static GmController* getInstance();

    int gmLogin = 0;
};
