#pragma once

#include "engine/base/RefObject.h"

/** Keeps one engine object, or none, alive. The size of a pointer. */
template <class T>
class CCSafeObject
{
public:
    CCSafeObject(T* object = nullptr) : m_object(object)
    {
        if (m_object)
            m_object->retain();
    }
    CCSafeObject(const CCSafeObject& other) : CCSafeObject(other.m_object) {}
    CCSafeObject(CCSafeObject&& other) noexcept : m_object(other.m_object) { other.m_object = nullptr; }
    ~CCSafeObject()
    {
        if (m_object)
            m_object->release();
    }

    /** The newcomer is retained first, as it may live only through the one that goes. */
    CCSafeObject& operator=(T* object)
    {
        if (object)
            object->retain();
        T* old = m_object;
        m_object = object;
        if (old)
            old->release();
        return *this;
    }
    CCSafeObject& operator=(const CCSafeObject& other) { return *this = other.m_object; }

    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    operator T*() const { return m_object; }
    T* getObject() const { return m_object; }
    explicit operator bool() const { return m_object != nullptr; }
    bool isNULL() const { return m_object == nullptr; }

private:
    T* m_object;
};
