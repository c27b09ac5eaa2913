#pragma once

#include <string>

/** Log-ins of other social platforms, through the shell. */
class SNSUtilies
{
public:
    static void doLogin(const std::string& platform);
};
