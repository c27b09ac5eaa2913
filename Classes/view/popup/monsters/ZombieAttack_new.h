#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class MailMonsterInfo;

/**
 * A banner in the city. One kind counts down the last seconds before monsters attack it, and then waits for
 * their report; the other tells of the victory, and a tap on it shows what was won. There is never more than
 * one. Its steps are kept in the user defaults, where the HUD, the tutorial and the city read them.
 */
class ZombieAttack_new : public Node, public LayoutOwner, public TouchDelegate
{
public:
    enum Kind
    {
        result = 0,
        countdown = 1
    };

    /** It is on the stage already. */
    static ZombieAttack_new* create(int kind);
    static void static_FlyHint(int kind);
    /** Of the newest hunt, or null. After a first kill it is the second one that tells of the fight. */
    static const MailMonsterInfo* newestFight(bool skipsFirstKill);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int kind);
    void show();
    void showMonster(const std::string& picture);
    void updateTime(float seconds);
    void endCountdown();
    void watchAttack();
    void showResult();
    static void beginHuntGuide();

    int m_kind = countdown;
    float m_secondsLeft = 10;
    double m_arrivalTime = 0;  // of the attack; 0 when the watch tower knows of none
    std::string m_formerFight; // the newest one when the countdown began
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_contentText;
    Bound<Node> m_touchNode;
};
