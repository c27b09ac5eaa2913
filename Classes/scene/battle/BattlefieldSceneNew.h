#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/ParticleBatches.h"
#include "engine/node/Layer.h"
#include "scene/battle/BattleScript.h"

#include <memory>
#include <string>
#include <vector>

class GuideUnit;
class Sprite;
class SpriteBatch;

/**
 * The first battle of a new player. It is played from a script on top of his city, whose camera it moves, and
 * may wait for steps of the tutorial. All places are the city's.
 */
class BattlefieldSceneNew : public Layer
{
public:
    static constexpr const char* isOver = "guide_battle_end"; // the city says so

    static BattlefieldSceneNew* create();
    BattlefieldSceneNew();
    ~BattlefieldSceneNew() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    virtual bool getCanClick() const { return m_canClick; }

    /** The tutorial's step is over: the battle goes on. */
    void battleBuildGuideEnd();

private:
    using Units = std::vector<CCSafeObject<GuideUnit>>;
    /** How an actor of a crowd behaves besides its way and deeds. */
    struct Manner
    {
        float delay;
        int repeat;
        int png;
        const char* des;
    };

    // The script
    void onEnterFrame(float seconds);
    void playPerson(const ValueDict* item);
    void playOperation(const ValueDict* item);
    void moveCamera(const ValueDict* item, bool quickly);
    void endBattle();
    void playGuide(const ValueDict* item);
    void removeSelf(RefObject* unused);
    void dropOverlay();
    void playShootSound(float unused = 0);
    static void screenShake();
    void addParticleToBatch(const std::string& name, const Point& place, float scale, const Point& way = {},
                            float duration = 0);
    static Point splitSrtingToPoint(const std::string& text, const char* separator);

    // Zombies die where the city's defenders reach them.
    void checkZombieDead();
    void massiveZombieDead();
    static bool isZombieDeadZone(const Point& place);
    static bool isZombieInRandomDeadZone(const Point& place);

    // Crowds. A speed range is "least,most", in points a second.
    GuideUnit* addUnit(Units& units, int type, Node* batch, const std::string& resource,
                       const std::string& way, int speed, const std::string& action, const Manner& manner);
    void showUnitsScatterFromOnePoint(const std::string& resource, int count, const Point& origin,
                                      const Point& target, int radius, const std::string& speedRange,
                                      const std::string& action);
    void showLineupUnitsMove(const std::string& resource, int count, const Point& leftBottom,
                             const Point& rightUp, const Point& offset, const std::string& speedRange,
                             const std::string& action);
    void showSoldiersFromCamp(const std::string& resource, int count, const Rect& area, const Point& start,
                              const Point& target, const std::string& speedRange);
    void showFireman(int count, const std::string& speedRange, const Point& origin, const Point& target,
                     const Point& spread);
    void showSangShi(int count, const Rect& area, int moveType, const Point& aim,
                     const std::string& speedRange, int bossDecrease, float distance);
    void showSangShiWithAimPoint(int count, const Rect& area, const Point& aim, const std::string& speedRange,
                                 int bossDecrease);
    void showSangShiWithNoriAimPoint(int count, const Rect& area, const Point& direction,
                                     const std::string& speedRange, int bossDecrease, float distance);
    void showSangShiWithStandy(int count, const Rect& area, const Point& aim, const std::string& speedRange,
                               int bossDecrease);
    void showDeadSanshi(float start, float end, float count, float deadDelay);
    void showSangShiDui(const std::vector<std::string>& places, const std::string& picture, float rotation);

    // What flies, burns and bursts
    Node* planeNode();
    void showAirPlane(const Point& from, const Point& to, float duration);
    /** One that only looks. */
    void showAirPlane();
    void showMissile(const Point& from, const Point& to, float duration, const std::string& picture);
    void showBomb(RefObject* missile);
    void showChenTuAnimation(const std::string& picture, const Point& from, const Point& to, float moveTime,
                             float appearDelay);
    void showBulletsFromLine(int count, const Point& leftBottom, const Point& rightUp,
                             const std::string& delayRange, int repeat, float scaleX);
    void showAnimation(const std::string& places, float scale, const std::string& frames, int count);
    void showNewBomb(const Point& target);
    void bombHit(Node* smoke);
    void bombDamageArea(const Rect& area);

    // What the tutorial asks for: troops, vehicles, a series of pictures
    Sprite* addTroop(const char* frames, const Point& start, bool isMirrored);
    void onCollectTroops(RefObject* unused);
    void troopMovePhaseTwo();
    void afterToopsMoved();
    void onTankAppear(RefObject* unused);
    void afterTankMoved();
    void addWaitingUnits(int firstId, int lastId);
    void dropPhaseSprites();
    Sprite* addPicture(Sprite* picture, const Point& anchor, const Point& place, int tag);
    void onKaAppear(RefObject* unused);
    void onBg1Moved();
    void onBuFireOver();
    void onBg2Moved();
    void onTankFireOver();
    void onBg3Moved();

    std::unique_ptr<BattleScript> m_script;
    Units m_units;
    Units m_zombies;           // those that can be killed
    Units m_otherUnits;        // they don't wait for the tutorial
    bool m_planeShown = false; // from then on zombies fall everywhere
    CCSafeObject<SpriteBatch> m_soldierBatch;
    CCSafeObject<SpriteBatch> m_zombieBatch;
    CCSafeObject<SpriteBatch> m_upperBatch;
    CCSafeObject<SpriteBatch> m_effectBatch;
    CCSafeObject<SpriteBatch> m_planeBatch;
    CCSafeObject<Node> m_particleNode;
    ParticleBatches m_particles;
    bool m_stopped = false;
    float m_tick = 0; // tenths of a second
    CCSafeObject<Node> m_planeNode;
    bool m_canClick = true;
    std::vector<CCSafeObject<Sprite>> m_phaseSprites;
    CCSafeObject<Node> m_overlay;
};
