#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/ActExc2Info.h"
#include "model/ActivityEventObj.h"

class Button;
class CCLabelQJ;
class NineSprite;
class SpinningIcon;
class Sprite;
struct ShownReward;

/** What a level of an exchange event asks for and gives. One that nobody knows does neither. */
const ActExc2Info& offerOf(const std::string& eventId, int level);
ShownReward rewardOf(const ActExc2Info& offer);
/** Empty without a reward. */
std::string offeredItem(const ActExc2Info& offer);
/** The offered item in words; the amount with the level's multiple. */
void describeOffer(const ActExc2Info& offer, CCLabelQJ* name, CCLabelQJ* description, CCLabelQJ* amount);

/** A piece that a level asks for. */
class ActivityExcNewCellCell : public Node, public LayoutOwner
{
public:
    // A level's pieces come to rest one after the other.
    static constexpr int turns = 6;
    static constexpr float step = 0.3f;

    /** The position counts from 1. */
    static ActivityExcNewCellCell* create(const std::string& eventId, int level, int position);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& eventId, int level, int position);
    std::string item() const;
    void exchanged(RefObject* level);
    void refreshed(RefObject* eventId);
    void spin(const std::vector<std::string>& others, float delay);

    std::string m_eventId;
    int m_level = 0;
    int m_position = 0;
    Bound<Node> m_iconNode;
    CCSafeObject<SpinningIcon> m_icon;
};

/** A level of an exchange event. A tap on its head unfolds what is said of its reward. */
class ActivityExcNewCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr float height = 143;
    static constexpr float unfolded = 157; // the description's height

    static ActivityExcNewCell* create(ActivityEventObj* event, int level, bool isExpanded, Node* listArea);
    void setData(ActivityEventObj* event, int level, bool isExpanded, Node* listArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    const ActExc2Info& offer() const { return offerOf(m_event->id, m_level); }
    void addPieces();
    void refreshRewardInfo();
    void refreshGlowNode();
    void refreshNumLabel(float seconds);
    void shuffleReward(float delay);

    void onGetExcSucMsg(RefObject* level);
    void onGetRefreshSucMsg(RefObject* eventId);
    void onGetEndExcPro(RefObject* level);
    void onGetEndRefreshPro(RefObject* unused);
    void onClickExchangeBtn(RefObject* sender, unsigned event);

    CCSafeObject<ActivityEventObj> m_event;
    int m_level = 0; // from 1
    bool m_isExpanded = false;
    WeakNode m_listArea;
    float m_middleX = 0;
    float m_rightX = 0;
    CCSafeObject<CCAniNode> m_glowNode;
    CCSafeObject<SpinningIcon> m_icon;
    Bound<Node> m_mainNode;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_numLabel;
    Bound<NineSprite> m_middleBg;
    Bound<Sprite> m_rightBg;
    Bound<Node> m_itemNode;
    Bound<Node> m_iconBg;
    Bound<Node> m_touchNode;
    Bound<Node> m_noIconBgNode;
    Bound<Node> m_desNode;
    Bound<Node> m_desBg;
    Bound<CCLabelQJ> m_desNameLabel;
    Bound<CCLabelQJ> m_desInfoLabel;
    Bound<Button> m_exchangeBtn;
    Bound<Node> m_mulNode;
};
