#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>

class BoxedValue;

/**
 * Base of everything that is shared by counting references. A new object has one reference, its maker's.
 * Objects may also live by value: copying never copies the count, and destroying one unreleased is legal.
 */
class RefObject
{
public:
    RefObject() = default;
    RefObject(const RefObject&) {}
    RefObject& operator=(const RefObject&) { return *this; }
    virtual ~RefObject();

    /** Any thread may retain and release; what a module keeps notes on is destroyed on the GL thread. */
    void retain();
    void release();
    /** Hands the maker's reference to the innermost pool of the calling thread. */
    RefObject* autorelease();
    unsigned retainCount() const { return m_references.load(std::memory_order_relaxed); }

    /** The per-frame call of a scheduled object. */
    virtual void update(float /*seconds*/) {}
    /** A copy with one reference of the caller's, or null for a class that cannot be copied. */
    virtual RefObject* copy() const { return nullptr; }
    /** Itself when it is a boxed scalar, else null: messages are read value by value, and a cast is slow. */
    virtual const BoxedValue* asScalar() const { return nullptr; }

private:
    friend class Registrations;

    std::atomic<uint32_t> m_references{1};
    /** Who must forget this object when it dies (scheduler, actions, touch, weak references). */
    std::atomic<uint32_t> m_registrations{0};
};

/**
 * Lets a module keep notes on objects it does not own: mark an object, and `forget` runs once when it dies.
 * One module, one bit.
 */
class Registrations
{
public:
    using Forget = void (*)(RefObject* object);

    explicit Registrations(Forget forget);
    void mark(RefObject* object) const;
    void unmark(RefObject* object) const;

private:
    friend class RefObject;
    static void dying(RefObject* object, uint32_t marks);

    uint32_t m_bit;
};

/** Retains an object for the length of a scope: whoever calls a target keeps it alive until the call returns.
 */
class KeepAlive
{
public:
    explicit KeepAlive(RefObject* object) : m_object(object)
    {
        if (m_object)
            m_object->retain();
    }
    ~KeepAlive()
    {
        if (m_object)
            m_object->release();
    }
    KeepAlive(const KeepAlive&) = delete;
    KeepAlive& operator=(const KeepAlive&) = delete;

private:
    RefObject* m_object;
};

/** Objects autoreleased on this thread while the pool is the innermost one are released when it drains. */
class AutoreleasePool
{
public:
    AutoreleasePool();
    ~AutoreleasePool();
    AutoreleasePool(const AutoreleasePool&) = delete;
    AutoreleasePool& operator=(const AutoreleasePool&) = delete;

    void drain();
    /** The innermost pool of the calling thread; without one, a pool that lasts as long as the thread. */
    static AutoreleasePool& current();

private:
    friend class RefObject;
    struct Objects;
    void add(RefObject* object);

    Objects* m_objects;
    AutoreleasePool* m_outer;
};

/** The autoreleased form of `new T`, after an `init` that succeeded; null otherwise. */
template <class T, class Base, class... Args>
T* createWith(bool (Base::*init)(Args...), auto&&... args)
{
    T* made = new T();
    if ((made->*init)(static_cast<decltype(args)&&>(args)...))
    {
        made->autorelease();
        return made;
    }
    made->release();
    return nullptr;
}
