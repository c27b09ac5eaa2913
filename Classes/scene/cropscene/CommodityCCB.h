#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <vector>

class Button;
class CCLabelQJ;
class Sprite;
class Touch;

/** The stall of the mysterious merchant, who comes and goes. */
class CommodityCCB : public CCAniNode, public LayoutOwner
{
public:
    // Notices for his talk bubble, with the node it belongs over
    static constexpr const char* talks = "msg_talk_commodity_show";
    static constexpr const char* leaves = "msg_talk_commodity_remove";

    static CommodityCCB* create();
    bool init() override;
    /** Taps, which the city hands on. */
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    static bool isExpected();
    void addIcon();
    void updateState(RefObject* unused);
    void askAfterLostOrder(RefObject* unused);
    void showACTCell(RefObject* unused);
    void onTime(float seconds);
    void updateTime(float unused);
    void updateShowACTCell(float unused);
    void onClickThis(float unused);
    void onIcon(RefObject* sender, unsigned event);
    void playShadow();
    void stopShadow();

    Bound<Node> m_mainNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Node> m_timeNode; // holds the countdown
    std::vector<CCSafeObject<Sprite>> m_pictures;
    CCSafeObject<Button> m_icon;
    bool m_canClick = true; // a tap is not waiting for its click
};
