#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Handler.h"
#include "engine/node/Node.h"

#include <string>
#include <vector>

class BattleSoldier2;

/** A block of soldiers that stands, marches and fights as one, and loses them one by one. */
class BattleArmy : public Node
{
public:
    static constexpr int scattered = 99; // as the jitter: nobody stands quite where he should
    // What `playAnimation` does with its mode
    static constexpr int together = 0;
    static constexpr int once = 1;

    /**
     * The soldiers' sprites lie in the batch, their arrows and stones fly in the shot node. The type, 0 to 7,
     * tells arm and formation; the origin is the place of the first soldier.
     */
    static BattleArmy* create(Node* shotNode, Node* soldierBatch, const Point& origin, int type, int variant,
                              int jitter);
    bool init() override;

    int getType() const { return m_type; }
    void changeDirect(const std::string& direction, bool play);
    /**
     * A status of `BattleSoldier2`. Who attacks once tells the target, each for himself. Whatever they do,
     * some arms begin to fall.
     */
    void playAnimation(int status, float unusedDelay, RefObject* target, Handler<> completeFun, int unused,
                       int mode);
    void hideSoldier(float duration);
    /** The sprites stay in their batch. */
    void destory();
    void handeDieSoldierHandle(float unused = 0);

private:
    CCSafeObject<Node> m_shotNode;
    CCSafeObject<Node> m_soldierBatch;
    Point m_origin;
    int m_type = 0;
    int m_variant = 0;
    int m_jitter = 0;
    std::string m_direct;
    std::vector<CCSafeObject<BattleSoldier2>> m_soldiers; // who still stands
};
