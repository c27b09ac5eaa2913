#pragma once

#include "engine/base/RefObject.h"

/** Mails by folder: names ending in R count the unread ones, names ending in T all. */
class MailCountObj : public RefObject
{
public:
    int saveR = 0;
    int sysR = 0;
    int upR = 0;
    int perR = 0;
    int saveT = 0;
    int sysT = 0;
    int perT = 0;
    int studioT = 0;
    int studioR = 0;
    int fightT = 0;
    int fightR = 0;
    int modT = 0;
    int modR = 0;
    int total = 0;
    int dragonT = 0; // not in the log-in data
};
