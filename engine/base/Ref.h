#pragma once

#include "engine/base/RefObject.h"

#include <utility>

/** Keeps one object, or none, alive. The size of a pointer. */
template <class T>
class Ref
{
public:
    Ref(T* object = nullptr) : m_object(object)
    {
        if (m_object)
            m_object->retain();
    }
    Ref(const Ref& other) : Ref(other.m_object) {}
    Ref(Ref&& other) noexcept : m_object(other.m_object) { other.m_object = nullptr; }
    ~Ref()
    {
        if (m_object)
            m_object->release();
    }

    /** The newcomer is retained first, as it may live only through the one that goes. */
    Ref& operator=(T* object)
    {
        if (object)
            object->retain();
        T* old = m_object;
        m_object = object;
        if (old)
            old->release();
        return *this;
    }
    Ref& operator=(const Ref& other) { return *this = other.m_object; }

    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    operator T*() const { return m_object; }
    T* getObject() const { return m_object; }
    explicit operator bool() const { return m_object != nullptr; }
    bool isNULL() const { return m_object == nullptr; }

private:
    T* m_object;
};

/** Takes over the reference that the maker of an object, or of a copy, has. */
template <class T>
Ref<T> adopt(T* made)
{
    Ref<T> only(made);
    if (made)
        made->release(); // the maker's
    return only;
}

/** A new object that nobody else keeps. */
template <class T, class... Args>
Ref<T> makeRef(Args&&... args)
{
    return adopt(new T(std::forward<Args>(args)...));
}
