/*
 * Declares steps that change a node at once: its visibility, its position or its place in the
 * tree. They act in `update()`, so they take effect when their turn in a sequence comes, not when
 * it starts.
 */
#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

/* Its reverse is `Hide`, whatever the node's visibility was before. */
class Show : public ActionInstant
{
public:
    static Show* create();
    void update(float share) override;
    Show* copy() const override { return new Show(*this); }
    FiniteTimeAction* reverse() const override;
};

class Hide : public ActionInstant
{
public:
    static Hide* create();
    void update(float share) override;
    Hide* copy() const override { return new Hide(*this); }
    FiniteTimeAction* reverse() const override;
};

/* Does not remember the old position, and defines no reverse of its own. */
class Place : public ActionInstant
{
public:
    static Place* create(const Point& position);
    explicit Place(const Point& position) : m_position(position) {}
    void update(float share) override;
    Place* copy() const override { return new Place(*this); }

private:
    Point m_position;
};

/** Removes the node from its parent. The steps of its sequence that fall due in the same frame are still
 * done. */
class RemoveSelf : public ActionInstant
{
public:
    static RemoveSelf* create(bool cleanup = true);
    explicit RemoveSelf(bool cleanup = true) : m_cleanup(cleanup) {}
    void update(float share) override;
    RemoveSelf* copy() const override { return new RemoveSelf(*this); }

private:
    bool m_cleanup;
};
