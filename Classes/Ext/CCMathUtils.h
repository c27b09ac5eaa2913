#pragma once

struct Point;

/** Random numbers from a table, the same ones in every run, and directions. */
class CCMathUtils
{
public:
    static float getRandom(float min, float max);
    /** Both bounds included. */
    static int getRandomInt(int min, int max);
    static int getRandomPlusOrMinus();
    /** One key, one number. */
    static float getRandomWithKey(float min, float max, int key);
    static int getRandomIntWithKey(int min, int max, int key);
    /** In degrees, -180 to 180. */
    static float getAngle(const Point& from, const Point& to);
    /** Of the day, in milliseconds since 1970. */
    static double getCurrentTime();
};
