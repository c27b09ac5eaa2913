#pragma once

/** A subtractive random generator: one seed, one sequence. */
class QBRandom
{
public:
    /** Seeded with the time. */
    QBRandom();
    virtual ~QBRandom() = default;
    void init(int seed);

    /** 0 to 2147483646. */
    virtual int nextInt();
    /** From 0 up to but excluding the bound. */
    virtual int nextInt(int bound);
    /** From the smaller up to but excluding the larger; equal ones give themselves. */
    virtual int nextInt(int one, int other);
    /** From 0 up to but excluding 1. */
    virtual double nextDouble();
    virtual bool getProbability(int part, int whole);
    /** As `nextDouble`, in finer steps. */
    double getSampleForLargeRange();

private:
    int m_state[56] = {};
    int m_next = 0;
    int m_nextp = 21;
};
