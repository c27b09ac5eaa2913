#pragma once

#include "view/guiExt/PassingNotice.h"

class CCLabelQJ;
class Sprite;
class ValueArray;
class ValueDict;

/** The notice of a battle's end, with what it brought. One at a time: a second one is dropped. */
class FightVictory : public PassingNotice
{
public:
    /** The duration and the flag before the last change nothing: it always stays for three seconds. */
    static FightVictory* create(const std::string& content, float duration, float verticalOffset,
                                bool initFlag, bool victory);

    /**
     * Shows what the report brought. Called once, after `setMailId` with "18" for the monster hunt of the
     * uid, or the latest, "44" for the latest cleared fog, or the uid of another report, which has no
     * rewards.
     */
    void setData(const std::string& huntUid = "");
    void refreshClearDense();

    /** Called by the popup stack. */
    void show();
    /** The rewards fly on to the head-up display. */
    void removeSelf(RefObject* object) override;
    void removeAllSelf(RefObject* object) override;

    void onEnter() override;
    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& content, float verticalOffset, bool victory);
    void showRewards(ValueArray* rewards);
    void addReward(ValueDict* reward, float x, float y);
    void addText(const std::string& text, const Color3B& color, float x, float y);

    Bound<CCLabelQJ> m_contentText1;
    Bound<CCLabelQJ> m_contentText2;
    Bound<CCLabelQJ> m_titleTxt1;
    Bound<CCLabelQJ> m_titleTxt2;
    Bound<Sprite> m_victorySprite;
    Bound<Sprite> m_failSprite;
    Bound<Node> m_rewardNode;
    Bound<Node> m_victoryNode;
    Bound<Node> m_failNode;
    Bound<Node> m_haveRewardNode;
    Bound<Node> m_noRewardNode;
    Bound<CCLabelQJ> m_rewardTips;
    Bound<Sprite> m_captured;
    CCSafeObject<ValueArray> m_rewards;
};
