/*
 * Subscribes one object to a list of notices for as long as it lives and keeps one text per notice
 * in order of arrival. The destructor removes the observer under the same names that the
 * constructor added, so that list must not change in between.
 */
#pragma once

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/BoxedValue.h"

/** Hears notices and writes down what came with each: a scalar as text, "-" for none. */
class Listener : public RefObject
{
public:
    explicit Listener(std::vector<const char*> notices) : m_notices(std::move(notices))
    {
        for (const char* notice : m_notices)
            center()->addObserver(this, &Listener::hear, notice);
    }
    ~Listener() override
    {
        for (const char* notice : m_notices)
            center()->removeObserver(this, notice);
    }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    std::vector<std::string> heard;

private:
    static CCSafeNotificationCenter* center() { return CCSafeNotificationCenter::sharedNotificationCenter(); }
    void hear(RefObject* object)
    {
        /* An object that is no scalar is written down as "-" too, just like none. */
        const BoxedValue* scalar = object ? object->asScalar() : nullptr;
        heard.push_back(scalar ? scalar->toText() : "-");
    }

    std::vector<const char*> m_notices;
};
