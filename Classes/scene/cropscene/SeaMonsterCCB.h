#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class QJSkeletonAnimation;
class Sprite;
class Touch;

/**
 * The alliance's sea monster in the port, with the ships that hunt it. It shows what the controller knows.
 * Between two words of the server it reckons the monster's health itself, volley by volley.
 *
 * The city hangs it up and hands it its taps.
 */
class SeaMonsterCCB : public CCAniNode, public LayoutOwner
{
public:
    static SeaMonsterCCB* create();
    /** Whether the monster or a ship's place is hit. */
    bool ccTouchBegan(Touch* touch);
    /** The tap on what was hit. */
    void ccTouchEnded(Touch* touch);
    /** Shows what the controller knows now. */
    void changeSeaMonster(RefObject* object = nullptr);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    static constexpr int shipCount = 5;
    enum State
    {
        noAlliance = 0,
        open = 1,
        attacking = 2,
        rewardWaits = 3,
        coolingDown = 4,
        usedUp = 5,
        dying = 6
    };
    // What a tap hit; the ships count from 0
    static constexpr int nothing = -2;
    static constexpr int theMonster = -1;

    bool initSeaMonsterCCB();
    void addMonster();
    void initSeaMonsterState(float seconds);

    // What there is to see
    void chooseState();
    void becomeFree();
    void showState();
    void idle();
    void coolDown();
    void forgetOwnMonster();
    void refreshList(RefObject* object);
    void updateChuanNum();
    void upadteUserName();
    void updateTime(float seconds);
    void updateCDTime(float seconds);

    // The fight
    void startFight();
    void showHealth(float health);
    void attackOne(float seconds);
    bool isNearScreen();
    void attackOneEnd(float seconds);
    void updateXueLabel(float seconds);
    void die();
    void runDeadEnd(float seconds);
    void runDeadEnd2(float seconds);

    // Taps
    void joinAt(int place);
    void onClickThis();
    void askToFindAlliance();
    void askToCallAlliance();
    void rewardThis(float seconds);
    void onYesNoDialongCallBack();
    void yesPopSeaMonsterView();
    void noPopSeaMonsterView();

    State m_state = open;
    double m_cdTime = 0;  // seconds left
    float m_targetHp = 0; // where the number goes; it never rises in a fight
    float m_shownHp = 0;
    float m_hpDrop = 0; // a second
    int m_shownSlotCount = 0;
    int m_shownMemberCount = 0;
    int m_touchIndex = nothing;

    Bound<Node> m_touchMain, m_touchNode;
    Bound<Node> m_seaMonsterNode, m_cdTimeNode, m_chuanAllNode, m_barNode;
    Bound<CCLabelQJ> m_cdTimeLabel, m_xueLabel, m_seaMonsterNameLabel;
    CCSafeObject<Node> m_seaMonsterNameNode; // not every layout has it
    Bound<NineSprite> m_barBg, m_barSp;
    Bound<Sprite> m_rewardBox;
    struct Ship
    {
        Bound<Node> node, iconNode, touchArea;
        Bound<Sprite> sprite; // opaque when taken, faint when free
        Bound<CCLabelQJTTF> nameLabel;
        CCSafeObject<Node> rocks;
    };
    Ship m_ships[shipCount];
    CCSafeObject<Sprite> m_damageSp; // the water reddens
    CCSafeObject<Node> m_waveNode, m_glowNode;
    CCSafeObject<QJSkeletonAnimation> m_seaMonsterSpine;
};
