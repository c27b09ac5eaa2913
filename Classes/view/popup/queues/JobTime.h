#pragma once

class QueueInfo;

/** How far the job of a queue is, in whole seconds. */
struct JobTime
{
    int left = 0;
    int total = 1;

    /** A job without a beginning begins now. */
    static JobTime of(QueueInfo& job);
    /** From 0 to 1. */
    float done() const;
};
