#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "Ext/ParticleBatches.h"
#include "engine/base/ValueArray.h"

#include <string>
#include <vector>

class CCLabelQJ;
class CCLabelQJTTF;
class ParticleSystem;
class Person;
class QJSkeletonBatchLayer;
class SpeBuildState;
class Sprite;
class Touch;

/**
 * A special building of the city, or a part of the city that is still closed. Its layout is only a template:
 * the pictures are handed over to the city's batches when it gets its place, and taken back by
 * `onBuildDelete`.
 *
 * Its bodies: SpeBuild.cpp pictures and place, SpeBuildTouch.cpp taps, SpeBuildShips.cpp the ships and the
 * month card, SpeBuildSigns.cpp what hovers over the others.
 */
class SpeBuild : public CCAniNode, public LayoutOwner
{
public:
    enum Id
    {
        militaryFlag = 9990001,
        eventHall = 9990002,
        goldMine = 9990003,
        mailbox = 9990004,
        tavern = 9990005,
        christmasTree = 9990006,
        constructionNotice = 9990007,
        merchant = 9990008,
        monthCardShip = 9990009,
        lottery = 9990010,
        cargoShip = 9990011,
        brotherhood = 9990012,
        tent = 9990013,
        dragonBattle = 9990014,
        worldTaskBoard = 9990016,
        monthCardBuilding = 9990017,
        titans = 9990018,
        dragonTraining = 9990021
    };

    /** For a special building's id or a zone's. */
    static SpeBuild* create(int id);
    ~SpeBuild() override;
    int getBuildId() const { return m_buildId; }
    /** A closed zone that shows that it can be opened now. */
    bool canUnlock() const { return m_canUnlock; }

    // Its place in the city's layers and batches
    void setNamePos(int x, int y, Node* layer, Node* lockBatch, Node* buildBatch, int zOrder,
                    Node* blendBatch);
    /** Takes back what it has put there. */
    void onBuildDelete();

    // Taps, which the city hands on
    bool ccTouchBegan(Touch* touch);
    void ccTouchMoved(Touch* /*touch*/) {}
    void ccTouchEnded(Touch* touch);
    bool touchInTouchNode(Touch* touch);
    void onClickThis(float unused = 0);
    void onCanClick(float /*unused*/ = 0) { m_canClick = true; }
    void canShowState() {}
    void setGary();
    void setWhite();
    void playShadow();
    void stopShadow();
    void digMineSuccess(RefObject* unused = nullptr);

    // Particles
    void addParticleToBatch(ParticleSystem* particle);
    void onShowParticle();
    void onHideParticle();
    void showParticalVisible(bool show);

    // A zone
    void onPlayUnlock();
    void openBigTile(float unused = 0);

    // The ships and the month card
    void updateShipState(const std::string& state);
    void updateMonthCardState();
    /** The tutorial's first battle for the cargo has ended. */
    void onAnimationPlayFinished();
    virtual bool getIsClickPlay() { return m_isClickPlay; }
    virtual void setIsClickPlay(bool is) { m_isClickPlay = is; }
    virtual bool getIsPlayAnimationFinish() { return m_isPlayAnimationFinish; }
    virtual void setIsPlayAnimationFinish(bool is) { m_isPlayAnimationFinish = is; }
    virtual bool getIsHaveClickPlay() { return m_isHaveClickPlay; }
    virtual void setIsHaveClickPlay(bool is) { m_isHaveClickPlay = is; }

    // What hovers over it
    void addSpeBuildState(RefObject* object = nullptr);
    void removeSpeBuildState(RefObject* unused = nullptr);
    void refreshWorldTaskData(RefObject* unused = nullptr);
    void addWorldTaskParticle();
    void onPlay(float unused = 0);
    /** For the dragon's figure; null elsewhere. */
    Node* getDragonNode();
    Node* getGuideNode() { return m_guideNode; }

    void onEnter() override;
    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    // The place it takes, in the city's units
    int m_width = 0;
    int m_height = 0;
    int m_touchPriority = 0; // set by the city

private:
    // Building and placing
    bool initSpeBuild(int id);
    bool isZone() const { return m_buildId >= 9980 && m_buildId <= 9996; }
    int openingLevel() const;
    void addLook();
    void addEventHallLook();
    void addMineLook();
    void addMerchantLook();
    void addShipLook();
    int handOverPictures(const Point& offset, int zOrder);
    Point corner() const;
    /** Half the size further, in whole points. */
    Point centre() const;
    void drowEffectSpr(int zOrder, int spriteCount);
    void addSmogParticle(int zOrder, int spriteCount);
    void drowPersonSpr(int /*zOrder*/, int /*spriteCount*/) {}
    void addParticles(const std::vector<std::string>& names, const Point& offset);
    void playFadeOut();

    // Taps
    bool touchesBubble(Touch* touch) const;
    void clickMerchant();
    void clickZone();
    void onYesNoDialongCallBack();
    bool checkIsFuntionOn() { return true; }

    // The ships
    void addShipPop(RefObject* object);
    void onShowTextAniShip(float unused);
    void changeShipAnimation(const std::string& name, const std::string& next, bool particles);
    void resetShipAnimation();
    void addShipParticle(const std::string& name);
    bool canClickShip();
    void clickShip(float unused);
    void clickShipCallBack(RefObject* cardId);
    void flyGold(const Point& start);
    void shipLeave(float unused);
    void refreshSignState(RefObject* unused);
    void showSignEndTime(float unused);
    std::string getSignRewardIcon();
    void addMonthCardSign();
    void checkMonthCardReward(float unused);

    // Bubbles and signs
    void buildBubble(bool showFrame);
    /** Hides it after five seconds; true when it has been hidden for longer than that. */
    bool isBubbleDue(double hiddenSeconds);
    void dailyQuestCallBack(RefObject* unused);
    std::string changeShowIcon();
    std::string randomShowIcon();
    void onShowTextAni2(float unused);
    void onShowTextAni(float unused);
    void addSign(const char* picture, const Point& picturePlace, const Point& signPlace);
    void clearSign();
    void playShakeState();
    void hideNewRDTip(RefObject* unused);
    void onXiondiGetNewApplyMsg(RefObject* unused);
    void onXiondiClearApplyMsg(RefObject* unused);
    void onXiondiCanGetInviteReward(RefObject* unused);
    void onXiondiClearCanGetInviteReward(RefObject* unused);
    void onClickRecBtn(RefObject* sender, unsigned event);
    void openTent();
    void openFriends();
    void openCargo();

    // The dragon in training, the world's tasks, the gold mine and the flag
    void showDragon();
    void addDragonBuildState(float unused);
    void addBuildState(int index);
    void removeBuildState();
    void checkUnlockWolrdTask(float unused);
    void onWorldTaskClick(RefObject* sender, unsigned event);
    void checkMine(float unused = 0);
    void refreshSoldierEff(RefObject* unused);
    void checkLeftTime(float /*unused*/) {}

    int m_buildId = 0;
    int m_posX = 0;
    int m_posY = 0;
    bool m_canUnlock = false;
    bool m_canClick = true;
    bool m_isClickPlay = false;
    bool m_isPlayAnimationFinish = false;
    bool m_isHaveClickPlay = false;
    int m_clickPlayNum = 0;

    // Named in the layouts
    CCSafeObject<Node> m_touchNode;
    CCSafeObject<Node> m_signNode;
    CCSafeObject<Sprite> m_spr;
    CCSafeObject<Node> m_guideNode;
    CCSafeObject<Node> m_smokeNodes[3];
    CCSafeObject<Node> m_taskTipsNode;
    CCSafeObject<Node> m_inCompleteNode;
    CCSafeObject<Node> m_talkTipsNode;
    CCSafeObject<CCLabelQJ> m_acceptCnt;
    CCSafeObject<Sprite> m_dragonSprite;
    CCSafeObject<Node> m_militaryNode;

    CCSafeObject<Node> m_mainNode; // holds the layout
    // In the city's layer, from back to front
    CCSafeObject<Node> m_baseNode;
    CCSafeObject<Node> m_topNode; // signs
    CCSafeObject<Node> m_stateNode;
    CCSafeObject<Node> m_skeletonNode;
    CCSafeObject<Node> m_titleNode;
    CCSafeObject<Node> m_popNode; // what it says
    CCSafeObject<Node> m_popTouchNode;
    CCSafeObject<Node> m_lockNode; // in the batch that all zones share

    // The city's layers and batches
    Node* m_layer = nullptr;
    Node* m_lockBatchNode = nullptr;
    Node* m_batchNode = nullptr;
    Node* m_blendBatchNode = nullptr;
    CCSafeObject<ValueArray> m_sprites; // its pictures there
    CCSafeObject<ValueArray> m_blendSprites;
    std::vector<CCSafeObject<Person>> m_persons;
    ParticleBatches m_parVec;
    std::vector<CCSafeObject<ParticleSystem>> m_particles;

    // Bubbles and signs
    std::string m_popIconKey;    // what the bubble offers; empty for none
    std::string m_touchedPopKey; // the same when the touch began on it
    double m_popSeconds = 0;
    std::string m_activityText;
    CCSafeObject<CCLabelQJTTF> m_titleLabel;
    CCSafeObject<CCLabelQJ> m_activityLabel;
    bool m_hasNewApply = false;
    bool m_hasInviteReward = false;
    int m_taskBtnTag = 100;
    CCSafeObject<CCLabelQJ> m_mineLabel;
    CCSafeObject<Sprite> m_mineLockSprite;
    CCSafeObject<Node> m_mineGoldNode;

    // The month card's ship
    Node* m_shipNode = nullptr; // belongs to the layout
    Rect m_shipRects[2];
    std::string m_shipAnim;
    std::string m_claimedCard;  // whose reward a tap has asked for
    std::string m_shipNextAnim; // follows by itself; empty: the present one stays

    // The dragon in training
    int m_dragonIndex = 0; // from 1; 0 for none
    CCSafeObject<QJSkeletonBatchLayer> m_skeletonLayer;
    CCSafeObject<SpeBuildState> m_speBuildState;
};
