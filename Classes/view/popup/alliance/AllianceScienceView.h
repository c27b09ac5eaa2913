#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class ListView;

/** The alliance's sciences by floors: the open ones, and the next that is still locked. */
class AllianceScienceView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceScienceView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

    // By row, for all panels: the last one that was built fills them, and the rows open and close themselves.
    static std::vector<int> comOpenVec; // 1 when the floor shows its sciences
    static std::vector<int> isLockVec;

private:
    void listFloors();
    Size rowSize(int row) const;
    void updateInfo(RefObject* object);
    void updatePoint(RefObject* object);
    void onOkBtnClick(RefObject* /*sender*/, unsigned /*event*/) {}
    void onTipBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_contrNameLabel;
    Bound<CCLabelQJ> m_contrLabel;
    Bound<Node> m_listNode;
    CCSafeObject<ListView> m_list;
    std::vector<int> m_floors; // by row
};

/** A floor: a header, and below it its sciences while it is open. */
class AllScienceBigCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AllScienceBigCell* create(int floor, int open, int locked);
    void setData(int floor, int open, int locked);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int floor, int open, int locked);
    /** Turns the arrow. */
    void onClickOpen(float angle);

    Bound<Node> m_myTouchNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_floorLabel;
    Bound<Node> m_jiantouSpr;
    Bound<Node> m_listNode;
    Bound<Node> m_mainNode;
    int m_floor = 0;
    int m_open = 0;
};
