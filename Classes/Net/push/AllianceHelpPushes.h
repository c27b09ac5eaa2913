#pragma once

class ValueDict;

/** The push "push.al.help.new". */
class AlliacnePushHelpNew
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.help.update". */
class AlliacnePushHelpUpdate
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.science". */
class PushAllianceScience
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.sign". */
class AlliacnePushSignRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.active". */
class AlliacnePushDailyActRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.active.mission". */
class AlliacnePushDailyActGroupRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.contribution.cur". */
class AlliacnePushDailycontrbutionPerson
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "al.shop.update". */
class AllianceShopPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** How often the player has contributed. The server has no key for it yet. */
class AlliacnePushDailycontrPresonCount
{
public:
    static void handleResponse(ValueDict* message);
};
