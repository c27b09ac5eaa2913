#pragma once

class ValueDict;

/** The pushes "task.push", "push.task.complete" and "push.task.new". */
class QuestDataPush
{
public:
    static void handleResponse(ValueDict* message);
};
