#pragma once

#include "engine/base/WeakNode.h"
#include "engine/node/Node.h"
#include "scene/world/Flight.h"

#include <array>

/** A sea monster's rock. It draws nothing: its fires lie beside it in the parent, and follow it. */
class RockSeaMonsterAni : public Node
{
public:
    /** Null without a parent. */
    static RockSeaMonsterAni* create(Node* parent, int kind);
    /** Returns the seconds in the air. */
    float attack(const Point& from, const Point& to, float pause, float fireScale);
    /** The explosion. */
    void baozha();
    void removeRockNode();
    void update(float seconds) override;

private:
    using Node::init;
    void init(Node* parent, int kind);

    Flight m_flight;
    std::array<WeakNode, 3> m_fires;
};
