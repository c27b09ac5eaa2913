#pragma once

#include "engine/base/RefObject.h"

/** What moderators may do. */
class GmController : public RefObject
{
public:
    static GmController* getInstance();

    int m_gmLogin = 0; // 1 after a moderator changed the server, until the next log-in has told it
};
