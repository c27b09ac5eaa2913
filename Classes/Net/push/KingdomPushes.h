#pragma once

class ValueDict;

/** The push "push.kingdom.king". */
class PushKingdomKing
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.name". */
class PushKingdomName
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.banner". */
class PushKingdomBanner
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.res". */
class PushKingdomRes
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.winner". */
class PushKingdomWinner
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.throne.owner". */
class PushKingdomThroneOwne
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.throne.owner.countdown". */
class PushKingdomThroneOwnerCountdown
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.throne.pic". */
class PushKingdomThronePic
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.officer.add". */
class OfficerAddPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.officer.cls". */
class OfficerClearPush
{
public:
    static void handleResponse(ValueDict* message);
};
