#pragma once

/** The social network, through the shell. */
class FBUtilies
{
public:
    static bool fbIsLogin();
    static void fbLogout();
};
