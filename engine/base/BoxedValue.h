#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/** The whole part, held within what an integer takes; no number gives 0. */
long long integerOf(double value);
/** The leading digits of a text, else 0. */
long long integerOf(std::string_view text);
/** Likewise, held within what an int takes. */
int wholeOf(std::string_view text);
double realOf(std::string_view text);

/**
 * A scalar in a dictionary or array. The kinds are told apart by their exact class; every kind answers every
 * getter. A text gives the number of its leading digits, else 0, as the server sends all scalars as texts.
 */
class BoxedValue : public RefObject
{
public:
    enum class Kind
    {
        integer,
        boolean, // the engine's plain kind: never sent to the server
        flag,    // the boolean that commands send
        byte,
        longInteger,
        real,
        doubleReal,
        text,
        integerArray
    };

    const BoxedValue* asScalar() const final { return this; }
    virtual Kind getKind() const = 0;
    virtual long long longValue() const = 0;
    virtual double doubleValue() const = 0;
    virtual std::string toText() const = 0;
    int intValue() const { return static_cast<int>(longValue()); }
    float floatValue() const { return static_cast<float>(doubleValue()); }
    /** A text is false when it is empty, "0" or "false". */
    virtual bool boolValue() const { return longValue() != 0; }
    /** The characters of a text, "" for the other kinds; valid as long as the object. */
    virtual const char* getCString() const { return ""; }
};

template <class T, BoxedValue::Kind kind>
class BoxedNumber : public BoxedValue
{
public:
    static constexpr Kind theKind = kind;

    explicit BoxedNumber(T value) : m_value(value) {}
    static BoxedNumber* create(T value)
    {
        auto* made = new BoxedNumber(value);
        made->autorelease();
        return made;
    }

    T getValue() const { return m_value; }
    Kind getKind() const override { return kind; }
    long long longValue() const override
    {
        if constexpr (std::is_floating_point_v<T>)
            return integerOf(static_cast<double>(m_value));
        else
            return m_value;
    }
    double doubleValue() const override { return static_cast<double>(m_value); }
    bool boolValue() const override { return m_value != 0; }
    std::string toText() const override;
    RefObject* copy() const override { return new BoxedNumber(m_value); }

private:
    T m_value;
};

extern template class BoxedNumber<int, BoxedValue::Kind::integer>;
extern template class BoxedNumber<bool, BoxedValue::Kind::boolean>;
extern template class BoxedNumber<bool, BoxedValue::Kind::flag>;
extern template class BoxedNumber<signed char, BoxedValue::Kind::byte>;
extern template class BoxedNumber<long long, BoxedValue::Kind::longInteger>;
extern template class BoxedNumber<float, BoxedValue::Kind::real>;
extern template class BoxedNumber<double, BoxedValue::Kind::doubleReal>;

using BoxedInt = BoxedNumber<int, BoxedValue::Kind::integer>;
using BoxedBool = BoxedNumber<bool, BoxedValue::Kind::boolean>;
using BoxedFlag = BoxedNumber<bool, BoxedValue::Kind::flag>;
using BoxedByte = BoxedNumber<signed char, BoxedValue::Kind::byte>;
using BoxedLong = BoxedNumber<long long, BoxedValue::Kind::longInteger>;
using BoxedFloat = BoxedNumber<float, BoxedValue::Kind::real>;
using BoxedDouble = BoxedNumber<double, BoxedValue::Kind::doubleReal>;

class BoxedText : public BoxedValue
{
public:
    explicit BoxedText(std::string value) : m_value(std::move(value)) {}
    static BoxedText* create(std::string value);
    static BoxedText* createWithFormat(const char* format, ...) __attribute__((format(printf, 1, 2)));

    const std::string& getValue() const { return m_value; }
    Kind getKind() const override { return Kind::text; }
    long long longValue() const override;
    double doubleValue() const override;
    bool boolValue() const override;
    std::string toText() const override { return m_value; }
    const char* getCString() const override { return m_value.c_str(); }
    RefObject* copy() const override { return new BoxedText(m_value); }

private:
    std::string m_value;
};

class BoxedIntArray : public BoxedValue
{
public:
    explicit BoxedIntArray(std::vector<int> value = {}) : m_value(std::move(value)) {}
    static BoxedIntArray* create(std::vector<int> value = {});

    std::vector<int>& getValue() { return m_value; }
    const std::vector<int>& getValue() const { return m_value; }
    Kind getKind() const override { return Kind::integerArray; }
    long long longValue() const override { return 0; }
    double doubleValue() const override { return 0; }
    std::string toText() const override;
    RefObject* copy() const override { return new BoxedIntArray(m_value); }

private:
    std::vector<int> m_value;
};
