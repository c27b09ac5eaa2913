#pragma once

#include "engine/base/RefObject.h"

/** Points at an object without keeping it, and reads null after the object's end. GL thread only. */
class WeakObject
{
public:
    WeakObject() = default;
    explicit WeakObject(RefObject* object) { set(object); }
    WeakObject(const WeakObject& other) { set(other.m_object); }
    WeakObject& operator=(const WeakObject& other)
    {
        set(other.m_object);
        return *this;
    }
    ~WeakObject() { set(nullptr); }

    void set(RefObject* object);
    RefObject* get() const { return m_object; }

private:
    friend struct WeakTable;
    RefObject* m_object = nullptr;
    WeakObject* m_next = nullptr; // others that point at the same object
    WeakObject* m_previous = nullptr;
};

template <class T>
class WeakRef : private WeakObject
{
public:
    WeakRef() = default;
    WeakRef(T* object) : WeakObject(object) {}
    void operator=(T* object) { set(object); }
    T* get() const { return static_cast<T*>(WeakObject::get()); }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
};

class Node;
using WeakNode = WeakRef<Node>;
