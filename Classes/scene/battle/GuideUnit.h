#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <map>
#include <string>
#include <vector>

class Sprite;
class SpriteFrame;

/**
 * An actor of the scripted battles: a soldier, a zombie, a vehicle, a missile, an effect. Its whole life
 * stands in one line of the script, and the scene gives it a tick ten times a second. Its sprite lies in a
 * batch; the node itself only carries what it says.
 */
class GuideUnit : public Node
{
public:
    enum Type
    {
        soldier = 1, // and vehicles and missiles
        zombie = 2,
        effect = 3
    };
    /** What some numbers mean differs by type. */
    enum UnitStatus
    {
        stand = 0,
        attack = 1,
        die = 2,
        hurt = 3,
        walk = 4,
        tip = 5,
        vanish = 6,
        climb = 7,
        explode = 8,
        flyOff = 9
    };
    static constexpr const char* cargoZombie = "cargosangshi"; // as a description

    /**
     * `position`: "x,y|x,y", the way that it walks. `action`: "seconds,status,number|...", the number mostly
     * of frames. It does all that `repeat` times, each time for `delay` seconds. A speed or scale of 0 is the
     * usual one.
     */
    static GuideUnit* create(int type, Node* parentNode, const std::string& resource,
                             const std::string& position, int speed, int zorder, const std::string& action,
                             float scale, float delay, int repeat, int png, const std::string& des);
    void onExit() override;

    void onEnterFrame(float unused);
    void pauseCurAction();
    void resumeActions();
    /** Fades; 0 for a time by lot. */
    void removeFromBatchNode(float duration);

    bool isDead() const { return m_dead; }
    Point getSprPosition() const;
    /** For zombies only. */
    void zombieDead();
    /** Now and then, by lot. */
    void zombieRandomDead();
    void addHurtEffect(int unused);

private:
    /** What a status shows. */
    struct Look
    {
        std::vector<SpriteFrame*> frames;
        float delay = 0; // of a frame
        bool endless = false;
    };
    struct Deed
    {
        int status;
        int argument;
    };

    void initSpr();
    void resetStatus();
    void play(int status, int argument);
    void play(int status, int argument, int variant);
    Look runAction(int status, int argument);
    Look runAction2(int status, int argument);
    Look runAction3(int status, int argument);
    void showTip(int textId);
    void showTipCallback();
    void playDying(int chances);

    std::string getPrefix(const std::string& word) const;
    void changeDirect(const std::string& direction);
    void moveOnePoint();
    bool isCargoZombie() const { return m_type == zombie && m_des == cargoZombie; }

    int m_type = soldier;
    CCSafeObject<Node> m_parentNode;
    CCSafeObject<Sprite> m_sprite;
    std::string m_resource;
    std::vector<Point> m_position;
    std::map<int, Deed> m_action; // by tick
    int m_speed = 90;             // points a second
    int m_zorder = 0;
    float m_scale = 1;
    float m_delay = 0;
    int m_repeat = 0;
    int m_png = 0;
    std::string m_des;

    Point m_startPosition;
    int m_status = stand;
    std::string m_spriteDirect = "N"; // the side that is drawn
    std::string m_direct;             // of the way
    size_t m_pathIndex = 0;           // the point to go to next
    int m_actionCount = 0;
    int m_tick = 0;
    int m_totalTicks = 0; // of all rounds
    int m_replayCount = 0;
    bool m_dead = false;
};
