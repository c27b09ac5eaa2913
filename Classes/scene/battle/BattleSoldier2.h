#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Handler.h"
#include "engine/base/WeakNode.h"
#include "engine/node/Node.h"

#include <string>
#include <vector>

class Sprite;
class SpriteFrame;

/**
 * A soldier of the scripted battles and of the city, seen from eight sides. The node itself draws nothing:
 * its sprite lies in the batch.
 */
class BattleSoldier2 : public Node
{
public:
    enum ActionStatus
    {
        stand = 0,
        move = 1,
        attack = 2,
        hurt = 3,
        die = 4
    };
    // How a walk ends
    static constexpr int walkAndStop = 0;
    static constexpr int walkThroughGate = 1;

    // Notices, with the soldier
    static constexpr const char* setsOut = "msg_check_zorder"; // on each leg of his way
    static constexpr const char* hasStopped = "msg_soldier_stop";
    static constexpr const char* hasLeft = "removeSoldier"; // through the gate
    static constexpr const char* opensDoor = "opendoor";

    /**
     * Kinds 1 and 4 shoot arrows, 3 and 7 stones, into the shot node. With plain names the frames are without
     * the variant. The group is what the city's gate is told of.
     */
    static BattleSoldier2* create(Node* soldierBatch, Node* shotNode, int kind, int variant,
                                  const std::string& art, const std::string& facing, bool bigScale = false,
                                  bool plainNames = false, int groupId = 0);
    bool init() override;
    void setSoldierPosition(const Point& position);
    Point getSoldierPosition() const;
    void setSprScale(float scale);
    Sprite* getIconSpr() const { return m_sprite; }
    /** Of the points of his way, the one he goes to next. */
    int getPathIndex() const { return m_pathIndex; }

    /** 0 loops play without end. */
    void playAnimation(int status, float delay, RefObject* target = nullptr, Handler<> done = {},
                       int loops = 0);
    /** "N", "NE" ... The way he faces for good is set by walking. */
    void changeDirect(const std::string& direction, bool play);
    /** 0 is the usual speed. */
    void moveToPosition(const std::vector<Point>& points, float delay, float speed, int moveType);
    void playDie();
    /** Fades; below 0 for a time by lot. */
    void removeFromBatchNode(float duration);
    void setBuffEff(RefObject* unused = nullptr);

    static std::string getDirection(const Point& from, const Point& to);

private:
    std::string frameName(const std::string& side, const char* action, int index) const;
    std::vector<SpriteFrame*> framesOf(int status) const;
    void showStanding(const std::string& side);
    void delayPlayAnimation();
    void startWalk(float unused = 0);
    void moveOnePoint();
    void nextPoint();
    void playAttack(float unused = 0);
    bool shoots() const { return m_kind == 1 || m_kind == 3 || m_kind == 4 || m_kind == 7; }

    CCSafeObject<Node> m_batchNode;
    CCSafeObject<Node> m_shotNode;
    CCSafeObject<Sprite> m_sprite;
    int m_kind = 0;
    int m_variant = 0;
    int m_groupId = 0;
    int m_status = stand;
    std::string m_artName;
    std::string m_spriteDirect; // the side that is drawn
    std::string m_direct;
    bool m_bigScale = false;
    bool m_plainNames = false;

    WeakObject m_doneTarget; // told when an animation ends
    Handler<> m_done;
    unsigned m_loops = 0;

    Point m_soldierPosition; // where he was put
    std::vector<Point> m_path;
    int m_pathIndex = 0;
    float m_speed = 90; // points a second
    int m_moveType = walkAndStop;
    Point m_lastTarget;
    bool m_doorPending = true;
};
