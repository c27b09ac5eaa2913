#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class FiniteTimeAction;
class GeneralInfo;
class GeneralSkillInfo;
class Sprite;

/** A skill in the picture of its talent tree. A tap opens what it does and costs. */
class GeneralSkillCell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* resetEffect = "Skill_Reset_Effect"; // a notice without an object

    /** What the reset sets flying goes into the layer, which outlives the node. */
    static GeneralSkillCell* create(GeneralSkillInfo* skill, GeneralInfo* lord, Node* flyLayer);
    Node* getGuideNode() { return m_touchLayer; }
    const GeneralSkillInfo* getSkill() const { return m_skill; }
    /** The skill has been unlocked. */
    void showUnLockEffect(float delay);
    /** One ball, from a place of the layer over its upper edge. The look ends with the flight. */
    static void flyBall(Node* layer, const Point& start, float duration, FiniteTimeAction* look, bool hidden);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(GeneralSkillInfo* skill, GeneralInfo* lord, Node* flyLayer);
    void showLocked(bool locked, Sprite* icon);
    void showLevel();
    void clickOnCell();
    void refresh(RefObject* object);
    void addBoomb(float seconds);
    Point getFlyStart() const;
    void flyBallAni(RefObject* object);
    void playAni(float seconds);

    CCSafeObject<GeneralSkillInfo> m_skill;
    std::string m_lordUid; // his record may be replaced meanwhile
    Bound<Node> m_picNode, m_particleNode, m_touchLayer, m_lvNode, m_unlockEffectNode;
    Bound<CCLabelQJ> m_lvLabel, m_nameLabel;
    Bound<Sprite> m_skillItemBg;
    Node* m_flyLayer = nullptr;
    int m_ballCount = 0;
};
