#pragma once

#include "engine/skeleton/SkeletonAnimation.h"

#include <string>

/** A skeleton from the game's files. See to it that both exist. */
class QJSkeletonAnimation : public SkeletonAnimation
{
public:
    QJSkeletonAnimation(const std::string& jsonFile, const std::string& atlasFile, float scale);

    void update(float seconds) override;
    /** Whether the animation of a node goes on; at present that of every node does. */
    static bool getNodeVisible(Node* /*node*/) { return true; }
    /** Rests while `getNodeVisible` says no. */
    virtual bool getVisibleStop() const { return m_visibleStop; }
    virtual void setVisibleStop(bool stop) { m_visibleStop = stop; }

private:
    bool m_visibleStop = true;
};
