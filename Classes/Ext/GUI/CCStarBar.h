#pragma once

#include "engine/node/Node.h"

#include <vector>

class Sprite;

/** A level as a row of stars; the one in progress blinks. */
class CCStarBar : public Node
{
public:
    static CCStarBar* createStarBar(int count);
    using Node::init;
    bool init(int count);

    /** A change bursts the star that was completed. Nothing happens before the first progress is made. */
    void setProgress(int stars, float subProgress, bool full);
    void setAllStarUpAnim() {}
    void onExit() override;

private:
    void setInitAnim();
    void setOneStarUpAnim();
    Node* glowOf(int star) const;

    float m_subProgress = 0;
    int m_starCount = 0;
    int m_current = 0;
    bool m_full = false;
    // Children, by star.
    std::vector<Node*> m_holders;
    std::vector<Sprite*> m_litStars;
};
