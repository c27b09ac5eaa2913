#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <vector>

class CCLabelQJ;
class Sprite;

/** A task of the day. What is new about it, its opening or its completion, is played once. */
class DailyActiveCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static DailyActiveCell* create(const std::string& id);
    void setData(const std::string& id);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& id);
    void forgetLastTask();
    void setGray(bool gray);
    void showLock(bool justUnlocked);
    void doAniAction();
    void aniComplete();
    void spineCallBack();
    bool isTouched(Touch* touch);
    static Node* getParentPanel();

    Bound<Sprite> m_bgIcon;
    Bound<Sprite> m_icon;
    Bound<Sprite> m_ttfBg;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_numTTF;
    Bound<CCLabelQJ> m_comTTF;
    Bound<CCLabelQJ> m_levelTTF;
    Bound<Node> m_lockNode;
    Bound<Node> m_completeNode;
    Bound<Node> m_spineNode;
    Bound<Node> m_ownNode;           // shrinks under the finger
    std::vector<Point> m_markPlaces; // of what lies in the finished mark, as the layout has it
    std::string m_itemId;
};
