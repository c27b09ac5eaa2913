#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class Button;
class CCLabelQJ;
class Sprite;

/** What burns and shines behind one of the first three places. */
class RankCellAni : public CCAniNode, public LayoutOwner
{
public:
    static RankCellAni* create(int rank);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(int rank);

    Bound<Node> m_ani1;
    Bound<Node> m_ani2;
    Bound<Node> m_ani3;
};

/** A place in the war's rankings, or the buttons that end them. */
class ActivityRankCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* rankKey = "rank"; // counted from 0
    static constexpr int buttonRow = -1;
    static constexpr int ofKingdoms = 2; // any other kind of list is one of players

    /** Takes touches only inside that area, and while what holds it is shown. */
    static ActivityRankCell* create(ValueDict* row, Node* touchArea, int listKind);
    void setData(ValueDict* row, Node* touchArea, int listKind);
    static Size sizeOf(const ValueDict* row);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* row, Node* touchArea, int listKind);
    void showPlain(int rank);
    void showTop(int rank);
    void showPicture();
    std::string playerName() const;
    std::string kingdomName() const;

    CCSafeObject<ValueDict> m_rowData;
    Node* m_touchArea = nullptr; // the list's, which holds this
    int m_listKind = 0;
    Bound<Node> m_clickNode;
    // The first three
    Bound<Node> m_top3Node;
    Bound<Sprite> m_numspr;
    Bound<Node> m_icon;
    Bound<CCLabelQJ> m_nameTxt2;
    Bound<CCLabelQJ> m_sTxt;
    Bound<CCLabelQJ> m_scoreTxt2;
    Bound<Node> m_aniNode;
    // The others
    Bound<Node> m_normalNode;
    Bound<Node> m_nodeBg1;
    Bound<Node> m_nodeBg2; // the player's own
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_nameTxt1;
    Bound<CCLabelQJ> m_scoreTxt1;
    // The buttons
    Bound<Node> m_btnNode;
    Bound<Button> m_btn1;
    Bound<Button> m_btn2;
};
