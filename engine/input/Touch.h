#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <vector>

/** One finger, from its landing to its lift. Locations in design units from the lower left. */
class Touch : public RefObject
{
public:
    explicit Touch(int id = 0, const Point& location = {})
        : m_id(id), m_start(location), m_previous(location), m_location(location)
    {
    }

    int getID() const { return m_id; }
    Point getLocation() const { return m_location; }
    Point getPreviousLocation() const { return m_previous; }
    Point getStartLocation() const { return m_start; }
    Point getDelta() const { return m_location - m_previous; }
    /** Its landing has stopped a list that moved by itself: it is meant for nothing that lies in one. */
    bool hasStoppedList() const { return m_hasStoppedList; }
    void moveTo(const Point& location)
    {
        m_previous = m_location;
        m_location = location;
    }

private:
    friend class TouchDispatcher;
    bool m_swallowed = false; // hidden from standard delegates until its end
    bool m_hasStoppedList = false;
    int m_id;
    Point m_start;
    Point m_previous;
    Point m_location;
};

/** Rides along with each touch call; game code may pass null. */
class TouchEvent : public RefObject
{
};

using TouchSet = std::vector<Touch*>;
