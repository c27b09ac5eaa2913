/*
 * Fills a ring of 55 numbers from a seed and draws each new number by subtracting one place from
 * another. init sets the ring and both positions; the other draws go through the plain nextInt, so
 * each of them moves the one sequence on.
 */
#include "Ext/QBRandom.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

static constexpr int modulus = 2147483647;

/** One minus the other, within 0 and the modulus. The difference wraps in 32 bits, as large seeds need. */
static int subtract(int one, int other)
{
    // 5 minus 10 gives -5, which comes back as 2147483642.
    const auto difference = static_cast<int>(static_cast<int64_t>(one) - other);
    return difference < 0 ? difference + modulus : difference;
}

QBRandom::QBRandom()
{
    LOG_INFO("Game start!");
    init(static_cast<int>(Clock::now()));
}

void QBRandom::init(int seed)
{
    // The limit keeps std::abs off the lowest int, whose positive does not fit. Seeds 5 and -5
    // start the same sequence.
    int mj = 161803398 - std::abs(std::max(seed, -modulus));
    int mk = 1;
    m_state[55] = mj;
    for (int i = 1; i < 55; ++i)
    {
        // 21 and 55 share no factor, so i from 1 to 54 reaches each place once: 21, 42, 8 and so
        // on.
        int& place = m_state[21 * i % 55];
        place = mk;
        mk = subtract(mj, mk);
        mj = place;
    }
    for (int round = 0; round < 4; ++round)
        for (int k = 1; k < 56; ++k)
            m_state[k] = subtract(m_state[k], m_state[1 + (k + 30) % 55]);
    m_next = 0;
    m_nextp = 21;
}

int QBRandom::nextInt()
{
    m_next = m_next % 55 + 1;
    m_nextp = m_nextp % 55 + 1;
    return m_state[m_next] = subtract(m_state[m_next], m_state[m_nextp]);
}

double QBRandom::nextDouble()
{
    return nextInt() * (1.0 / modulus);
}

int QBRandom::nextInt(int bound)
{
    return static_cast<int>(nextDouble() * std::fabs(static_cast<double>(bound)));
}

int QBRandom::nextInt(int one, int other)
{
    const int64_t low = std::min(one, other);
    return static_cast<int>(
        low + static_cast<int64_t>(nextDouble() * static_cast<double>(std::max(one, other) - low)));
}

bool QBRandom::getProbability(int part, int whole)
{
    return part >= nextInt(0, whole);
}

double QBRandom::getSampleForLargeRange()
{
    double sample = nextInt();
    if (nextInt() % 2)
        sample = -sample;
    // A sample of 2147483646 gives 4294967292 / 4294967293, still below 1.
    return (sample + 2147483646.0) / 4294967293.0;
}
