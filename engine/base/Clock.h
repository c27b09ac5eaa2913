#pragma once

/** The device's clock. Everything that asks for the time asks here, so that a test can move it by hand. */
namespace Clock
{
/** Seconds since 1970, as the device shows it: the player may change it. */
double now();
/** Milliseconds since 1970, as the device shows them. */
long long milliseconds();
/** Seconds since some moment, never turned back: for measuring how long something took. */
double running();

/** Stops the clock at this time; from then on only `pass` moves it. */
void stopAt(double secondsSince1970);
void pass(double seconds);
/** Follows the device again. */
void start();
} // namespace Clock
