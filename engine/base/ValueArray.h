/*
 * Declares an array whose readers hand out borrowed pointers: whoever needs an object after the
 * array has let go of it must retain it. Reading by place goes through get and searching through
 * indexOf, so both have one rule for what isn't there.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

/** An ordered list of objects, null allowed. Holds a reference to each. */
class ValueArray : public RefObject
{
public:
    static ValueArray* create();
    static ValueArray* createWithFile(const std::string& path);

    ValueArray() = default;
    ValueArray(const ValueArray& other);
    ValueArray& operator=(const ValueArray& other);
    ~ValueArray() override;

    void add(RefObject* value);
    void add(const std::string& text);
    void addAll(const ValueArray* others);
    void insert(int index, RefObject* value);
    void set(int index, RefObject* value);

    /** Null beyond the ends. */
    RefObject* get(int index) const;
    RefObject* first() const { return get(0); }
    // In an empty array this asks for place -1, which get answers with null.
    RefObject* last() const { return get(count() - 1); }
    /** "" when there is no scalar. */
    std::string getText(int index) const;
    int getInt(int index) const;
    int indexOf(const RefObject* value) const; // -1 when absent
    bool contains(const RefObject* value) const { return indexOf(value) >= 0; }

    void remove(RefObject* value); // the first equal one
    void removeAt(int index);
    // Does nothing in an empty array, as removeAt ignores -1.
    void removeLast() { removeAt(count() - 1); }
    void clear();
    void reverse();
    void exchange(int one, int other);
    int count() const { return static_cast<int>(m_values.size()); }

    // Adding or removing while walking makes the iterators invalid.
    std::vector<RefObject*>::const_iterator begin() const { return m_values.begin(); }
    std::vector<RefObject*>::const_iterator end() const { return m_values.end(); }

    RefObject* copy() const override;

private:
    std::vector<RefObject*> m_values;
};
