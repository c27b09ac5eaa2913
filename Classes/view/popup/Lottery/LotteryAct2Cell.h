#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/shapes/WaitSign.h"

#include <string>

class CCLabelQJ;
class Sprite;
class ValueDict;

/** A card of the lottery. A tap turns it, for diamonds; the server says what is under it. */
class LotteryAct2Cell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    // Notices to the table
    static constexpr const char* showBubble =
        "LOTTERYACT2CELL_SHOW";                                      // the card's place; without one: hide it
    static constexpr const char* refresh = "LOTTERYACT2VIEW_NOTIFY"; // "1"
    static constexpr const char* flyPrize =
        "LOTTERYACT2_PLAYREWARD"; // "dataId" the place, "itemId", "itemCnt"
    static constexpr const char* burst = "LOTTERYACT2_PLAYPARTICLE";      // the place as a text
    static constexpr const char* explainFactor = "LOTTERYACT2_GUIDE";     // the same
    static constexpr const char* cardsChanged = "LOTTERYACT2CELL_EFFECT"; // among the cards
    /** In the user defaults: how far the tutorial is, from 0 to 6. */
    static constexpr const char* guideStep = "LOTTERYACT2_GUIDE";

    /** Face down without a prize. */
    static LotteryAct2Cell* create(const std::string& prize, int index, const std::string& amount);

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using CCAniNode::init;
    bool init(const std::string& prize, int index, const std::string& amount);
    void setData(const std::string& prize, const std::string& amount);
    void catchUp();
    void showPrize();
    std::string getIcon() const;
    bool isFactor() const;
    void setLightEffect();
    void onGameTick(float seconds);
    void setMultiEffect(RefObject* unused);

    void onTouchClick();
    void openDiamondItems();
    void turn();
    void cmdCallBack(RefObject* result);
    void onDataRenewed(RefObject* object);
    void stopAsking();
    void doRewardAni(const ValueDict* rewards);
    void aniComplete();

    Bound<Node> m_touchNode;
    Bound<Node> m_itemNode;
    Bound<Node> m_particleNode;
    Bound<Node> m_particleNode2; // the glow of the card that multiplies the next one
    Bound<Sprite> m_bg;
    Bound<Sprite> m_icon;
    Bound<Sprite> m_iconBg;
    Bound<Sprite> m_lotteryRatingSp;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Sprite> m_numBg;
    Bound<Sprite> m_lightBg;
    int m_index = 0;
    std::string m_prize; // "" face down
    bool m_isAsked = false;
    std::string m_amount;
    WaitSign m_wait;
    static bool s_flipPending; // one card at a time
};
