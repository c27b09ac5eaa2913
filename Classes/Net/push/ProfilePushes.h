#pragma once

class ValueDict;

/** The push "push.picVer.update". */
class CustomPicPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.bs". */
class EmailConfirmPush
{
public:
    static void handleResponse(ValueDict* message);
};
