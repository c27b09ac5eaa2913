#pragma once

#include "engine/base/Geometry.h"

#include <cmath>

class RoomProtocol
{
public:
    virtual ~RoomProtocol() = default;
    /** The most that the label takes of its parent's width; 0 is no limit. */
    virtual void setRoom(float width) = 0;
};

/**
 * A label that can be given room. With each change it narrows itself to that, or gets its own scale back when
 * it is short enough. It tells the scale that was set, so that code and actions may go on from it; what is on
 * show is in its bounding box.
 */
template <class Label>
class WithRoom : public Label, public RoomProtocol
{
public:
    void setRoom(float width) override
    {
        m_room = width;
        narrow();
    }

    void setContentSize(const Size& size) override
    {
        Label::setContentSize(size);
        narrow();
    }

    using Label::setScale; // of one number, which goes on to that of two
    void setScale(float x, float y) override
    {
        m_ownScaleX = x;
        Label::setScale(x, y);
        narrow();
    }

    void setScaleX(float scale) override
    {
        m_ownScaleX = scale;
        Label::setScaleX(scale);
        narrow();
    }

    float getScale() const override { return m_ownScaleX; }
    float getScaleX() const override { return m_ownScaleX; }

protected:
    /** As it was set. */
    float ownScaleX() const { return m_ownScaleX; }

private:
    void narrow()
    {
        if (m_room <= 0)
            return;
        const float width = std::fabs(m_ownScaleX) * this->Node::getContentSize().width;
        // Past the label, which would wrap its lines anew.
        this->Node::setScaleX(width > m_room ? m_ownScaleX * m_room / width : m_ownScaleX);
    }

    float m_room = 0;
    float m_ownScaleX = 1;
};
