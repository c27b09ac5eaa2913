#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class GoldExchangeItem;
class MonthCardInfo;
class RefObject;
class Sprite;

/** The sign over the city's month card ship, where the city shows. */
void showMonthCardSign();

/** A month card in the list, with what it gives every day and in all. */
class MonthCardRow : public Node, public LayoutOwner, public TouchDelegate
{
public:
    MonthCardRow();
    ~MonthCardRow() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    /** Its rewards keep the touch from what lies below. */
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    void load(const char* layout, const std::string& cardId);
    /** The text is told the two daily rewards. Without a record the layout's samples stay. */
    void showRewards(const char* totalText);
    /** Null without a record. */
    MonthCardInfo* card() const;

    std::string m_cardId;
    Bound<CCLabelQJ> m_lblTitle2, m_lblDes;

private:
    static constexpr int shownRewards = 2;
    /** Gives "amount name", and whether it is an item. */
    std::pair<std::string, bool> showReward(int index, RefObject* entry);

    Bound<CCLabelQJ> m_lblTitle1, m_lblTotal, m_totalTxt1, m_num1, m_num2;
    Bound<CCLabelQJ> m_numLabel[shownRewards];
    Bound<Node> m_picNode[shownRewards];
    Bound<Sprite> m_itemSpr[shownRewards];
};

/** A card that the player has: he takes the reward of the day. */
class MonthCardRewardNode : public MonthCardRow
{
public:
    static MonthCardRewardNode* create(const std::string& cardId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& cardId);
    void refreshData();
    void showClaim(bool isTaken);
    void onGameTick(float seconds);
    void onClickReward(RefObject* sender, unsigned event);
    void rewardCard(RefObject* cardId);

    bool m_isClaiming = false;
    Bound<CCLabelQJ> m_lblDes2, m_lblTime;
    Bound<Button> m_btnReward;
    Bound<Node> m_nodeTime;
};

/** A card that he can buy. */
class MonthCardBuyNode : public MonthCardRow
{
public:
    static MonthCardBuyNode* create(const std::string& cardId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& cardId);
    /** "" when the store no longer has the card. */
    std::string price() const;
    void onClickBuy(RefObject* sender, unsigned event);
    void onClickTip(RefObject* sender, unsigned event);
    void buySuccess(RefObject* packId);

    Bound<Button> m_btnBuy;
};
