#pragma once

/** The notice that the server's day has ended. */
constexpr const char* newDay = "newDay";

/**
 * When `GlobalData::nextDayTime` has passed, moves it on, begins what each day brings anew, and posts
 * `newDay`. `GameController` calls it each second, and `LogInData` before it takes data that move that time
 * on.
 */
void beginNextDay();
/** Whether a server time, in seconds, lies in the server's present day. The device's date may be another. */
bool isToday(double seconds);
/**
 * The day's first minute. An answer may still tell of yesterday then: it was under way at midnight, or the
 * server's clock is a little behind.
 */
bool isJustAfterMidnight();
