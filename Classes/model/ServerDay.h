#pragma once

/** The server's day has ended: `GlobalData::nextDayTime` moves on, and each month card has a reward again. */
void beginNextDay();
