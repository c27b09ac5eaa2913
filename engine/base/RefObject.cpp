#include "engine/base/RefObject.h"

#include "engine/base/GLThread.h"
#include "engine/base/Log.h"

#include <mutex>
#include <vector>

namespace
{
// While an object is being destroyed, its own code may retain and release it without ending it twice.
constexpr uint32_t dyingReferences = 1u << 30;

constexpr int mostModules = 31; // the marks have 32 bits, and whoever reads them shifts once past the last
Registrations::Forget forgetters[mostModules];
std::atomic<int> moduleCount{0};

thread_local AutoreleasePool* innermost = nullptr;

/** Takes what is autoreleased while nobody has opened a pool; the frame loop's pool on the GL thread. */
AutoreleasePool& basePool()
{
    thread_local AutoreleasePool pool;
    return pool;
}
} // namespace

RefObject::~RefObject()
{
    if (const uint32_t marks = m_registrations.load(std::memory_order_relaxed))
        Registrations::dying(this, marks);
}

void RefObject::retain()
{
    m_references.fetch_add(1, std::memory_order_relaxed);
}

void RefObject::release()
{
    // Modules keep their notes on the GL thread, so an object that they know of ends there.
    if (m_registrations.load(std::memory_order_relaxed) && !GLThread::isCurrent())
    {
        GLThread::post([this] { release(); });
        return;
    }
    if (m_references.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    m_references.store(dyingReferences, std::memory_order_relaxed);
    delete this;
}

RefObject* RefObject::autorelease()
{
    AutoreleasePool::current().add(this);
    return this;
}

Registrations::Registrations(Forget forget)
{
    const int index = moduleCount.fetch_add(1);
    if (index >= mostModules)
    {
        LOG_ERROR("more than %d modules keep notes on objects", mostModules);
        m_bit = 0;
        return;
    }
    forgetters[index] = forget;
    m_bit = 1u << index;
}

void Registrations::mark(RefObject* object) const
{
    object->m_registrations.fetch_or(m_bit, std::memory_order_relaxed);
}

void Registrations::unmark(RefObject* object) const
{
    object->m_registrations.fetch_and(~m_bit, std::memory_order_relaxed);
}

void Registrations::dying(RefObject* object, uint32_t marks)
{
    for (int index = 0; marks >> index; ++index)
    {
        if (marks >> index & 1)
            forgetters[index](object);
    }
}

struct AutoreleasePool::Objects
{
    std::vector<RefObject*> list;
};

AutoreleasePool::AutoreleasePool() : m_objects(new Objects), m_outer(innermost)
{
    innermost = this;
}

AutoreleasePool::~AutoreleasePool()
{
    drain();
    innermost = m_outer;
    delete m_objects;
}

AutoreleasePool& AutoreleasePool::current()
{
    return innermost ? *innermost : basePool();
}

void AutoreleasePool::add(RefObject* object)
{
    m_objects->list.push_back(object);
}

void AutoreleasePool::drain()
{
    // What dies may autorelease more.
    std::vector<RefObject*> round;
    while (!m_objects->list.empty())
    {
        round.swap(m_objects->list);
        for (RefObject* object : round)
            object->release();
        round.clear();
    }
    if (m_objects->list.capacity() < round.capacity())
        m_objects->list.swap(round);
}
