#pragma once

class ValueDict;

/** The pushes "task.push", "push.task.complete" and "push.task.new". */
class QuestDataPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.ckf.task.complete". */
class PushCKFTaskComplete
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "achieve.push". */
class AchievementPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.achieve.complete". */
class AchieveCompletePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.daily.quest". */
class DailyActivePush
{
public:
    static void handleResponse(ValueDict* message);
};
