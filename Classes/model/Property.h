#pragma once

/**
 * A value of a record that views and scripts reach by a getter and a setter: `PROPERTY(int, Rank)` is
 * `getRank()`, `setRank(rank)` and the member `m_Rank`, which starts as 0, false or empty.
 */
#define PROPERTY(Type, Name)                                                                                 \
private:                                                                                                     \
    Type m_##Name{};                                                                                         \
                                                                                                             \
public:                                                                                                      \
    Type get##Name() const                                                                                   \
    {                                                                                                        \
        return m_##Name;                                                                                     \
    }                                                                                                        \
    void set##Name(const Type& value)                                                                        \
    {                                                                                                        \
        m_##Name = value;                                                                                    \
    }                                                                                                        \
    static_assert(true)
