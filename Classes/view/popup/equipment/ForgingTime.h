#pragma once

class QueueInfo;

/** How far the forge is, in whole seconds. */
struct ForgingTime
{
    int left = 0;
    int total = 1;

    /** A job without a beginning begins now. */
    static ForgingTime of(QueueInfo& job);
    /** From 0 to 1. */
    float done() const;
};
