#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/input/TouchDelegate.h"

class Button;
class CCLabelQJ;
class NineSprite;
class QuestInfo;
class Sprite;

/** A reward's picture with its amount. Holding it shows what the item is good for. */
class TargetRewardCell : public Node, public TouchDelegate
{
public:
    /** Takes touches only inside that area. */
    static TargetRewardCell* create(ValueDict* reward, Node* touchArea);

    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* reward, Node* touchArea);
    void addAmount(const std::string& amount);
    void setLeft(float seconds);
    void removeTip();

    CCSafeObject<Sprite> m_frameSprite;
    Node* m_touchArea = nullptr; // of the list that holds this
    Point m_pressStart;
    int m_itemId = 0; // 0 for what is no item
    CCSafeObject<Node> m_tip;
};

/** A target of the war between servers as a row: how far it is, and its rewards or the way to them. */
class ActivityTargetCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Takes touches only inside that area. */
    static ActivityTargetCell* create(QuestInfo* quest, Node* touchArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(QuestInfo* quest, Node* touchArea);
    void addRewards();
    static void setSpriteGray(Node* root);
    void claimFailed(RefObject* result);

    CCSafeObject<QuestInfo> m_questInfo;
    Node* m_touchArea = nullptr; // of the list that holds this
    Bound<Node> m_gray;
    Bound<Node> m_rewardNode;
    Bound<NineSprite> m_perSpr;
    Bound<Button> m_rwdBtn;
    Bound<CCLabelQJ> m_perTxt;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_okSpr;
};
