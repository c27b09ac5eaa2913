#include "Ext/CCMathUtils.h"

#include "engine/base/Clock.h"
#include "engine/base/Geometry.h"

#include <array>
#include <cmath>

static constexpr int tableSize = 200;

/** The first and last entries are fixed, the others are a series that only has to be the same everywhere. */
static const std::array<float, tableSize>& randomTable()
{
    static const auto table = []
    {
        constexpr float first[] = {0.264345f, 0.850785f, 0.138896f, 0.427164f, 0.353874f, 0.562798f};
        constexpr float last[] = {0.773605f, 0.982219f, 0.153079f, 0.807188f, 0.413216f};
        std::array<float, tableSize> made;
        unsigned series = 20141;
        for (float& entry : made)
        {
            series = series * 1103515245 + 12345;
            entry = 0.001124f + (series >> 16) / 65536.f * 0.997f;
        }
        std::copy(std::begin(first), std::end(first), made.begin());
        std::copy(std::begin(last), std::end(last), made.end() - std::size(last));
        return made;
    }();
    return table;
}

static int s_randCounter = 0;

static float nextEntry()
{
    s_randCounter = (s_randCounter + 1) % tableSize;
    return randomTable()[s_randCounter];
}

static float entryOf(int key)
{
    return randomTable()[static_cast<unsigned>(key) % tableSize];
}

static int wholeBetween(int min, int max, float entry)
{
    const float random = min + (max + 1.f - min) * entry;
    return random >= max + 1.f ? max : static_cast<int>(std::floor(random));
}

float CCMathUtils::getRandom(float min, float max)
{
    return min + (max - min) * nextEntry();
}

int CCMathUtils::getRandomInt(int min, int max)
{
    return wholeBetween(min, max, nextEntry());
}

int CCMathUtils::getRandomPlusOrMinus()
{
    return nextEntry() >= 0.5f ? 1 : -1;
}

float CCMathUtils::getRandomWithKey(float min, float max, int key)
{
    return min + (max - min) * entryOf(key);
}

int CCMathUtils::getRandomIntWithKey(int min, int max, int key)
{
    return wholeBetween(min, max, entryOf(key));
}

float CCMathUtils::getAngle(const Point& from, const Point& to)
{
    return std::atan2(to.y - from.y, to.x - from.x) * 180 / 3.1415926f;
}

double CCMathUtils::getCurrentTime()
{
    return static_cast<double>(Clock::milliseconds());
}
