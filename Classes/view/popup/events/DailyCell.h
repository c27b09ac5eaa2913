#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class Sprite;
class ValueArray;
struct ShownReward;

/** A day of the daily sign-in with what it brings. */
class DailyCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** Takes touches only inside the area, and while that shows. It must outlive the cell. */
    static DailyCell* create(int day, Node* touchArea);
    void setData(int day);
    void hideGlowAndCnts();
    /** A frame name. Equipment has an icon like an item. */
    static std::string pictureOf(const ShownReward& reward);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum class Look
    {
        claimed,
        claimable,
        waiting
    };

    bool init(int day, Node* touchArea);
    Look look() const;
    /** Null without any. */
    ValueArray* rewards() const;
    void showReward(RefObject* reward);
    void refreshRd(RefObject* day);
    void onRefreshBaoXiang(bool gray);
    void cellTouchEnded(Touch* touch);

    Bound<CCLabelQJ> m_numLabel;
    Bound<CCLabelQJ> m_dayLabel;
    Bound<Sprite> m_flashSpr; // the day was claimed
    Bound<Sprite> m_timesBg;
    Bound<Sprite> m_spr1, m_spr2, m_spr3;
    Bound<Sprite> m_wenhao;
    Bound<Sprite> m_picBgSprite;
    Bound<Node> m_bgNode;
    Bound<Node> m_picNode;
    Bound<Node> m_particleNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_rdNode; // there are several rewards

    int m_dayNum = 0;
    Node* m_touchArea = nullptr;
    Point m_touchStart;
    CCSafeObject<Sprite> m_treasureSpr;
    CCSafeObject<Sprite> m_rewardSpr;
};
