#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;

/** What each rank or range of ranks earns. The ranges are dictionaries with "reward", and "min" and "max". */
class ActivityRewardView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Kind
    {
        scoreRanks = 0,
        scoreTotalRanks = 1,
        siegeAlliances = 2,
        siegeMembers = 3,
        warKingdoms = 4,
        warPlayers = 5 // by ranges; the others are ranks from 1
    };

    static ActivityRewardView* create(ValueArray* ranges, int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueArray* ranges, int kind);
    ValueArray* rewardsOf(int index) const;
    std::string titleOf(int index) const;
    void onCloseClick(RefObject* sender, unsigned event);

    CCSafeObject<ValueArray> m_ranges;
    int m_kind = 0;
    CCSafeObject<ListView> m_list;
    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Button> m_closeBtn;
};
