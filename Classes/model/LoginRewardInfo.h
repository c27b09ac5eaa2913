/*
 * Holds one flag for the log-in reward, false until set.
 */
#pragma once

class LoginRewardInfo
{
public:
    bool loginAward = false;
};
