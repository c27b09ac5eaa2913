#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

class CCLabelQJ;
class ValueArray;

/** The notice of a battle's end, with what it brought. One at a time: a second one is dropped. */
class FightVictory : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static FightVictory* create(const std::string& content, float duration, float verticalOffset,
                                bool initFlag, bool victory);
    virtual bool init(bool initFlag);
    /** A mail's uid, or "18" for the latest monster hunt, "44" for the latest cleared fog. */
    void setMailId(const std::string& mailId) { m_mailId = mailId; }
    /** Shows the rewards of that report. Called once, after `setMailId`. */
    void setData();
    void refreshClearDense();

    /** Called by the popup stack. */
    void show();
    void removeSelf(RefObject* object);
    void removeAllSelf(RefObject* object);

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    std::string m_content;
    float m_duration = 0;
    float m_verticalOffset = 0;
    bool m_victory = false;
    CCSafeObject<CCLabelQJ> m_contentText1;
    CCSafeObject<CCLabelQJ> m_contentText2;
    CCSafeObject<CCLabelQJ> m_titleTxt1;
    CCSafeObject<CCLabelQJ> m_titleTxt2;
    CCSafeObject<Node> m_touchNode;
    CCSafeObject<Sprite> m_victorySprite;
    CCSafeObject<Sprite> m_failSprite;
    CCSafeObject<Node> m_rewardNode;
    CCSafeObject<Node> m_victoryNode;
    CCSafeObject<Node> m_failNode;
    CCSafeObject<Node> m_haveRewardNode;
    CCSafeObject<Node> m_noRewardNode;
    CCSafeObject<CCLabelQJ> m_rewardTips;
    CCSafeObject<Sprite> m_captured;
    CCSafeObject<ValueArray> m_rewards;
    bool m_hasRewards = false;
    std::string m_mailId;
};
