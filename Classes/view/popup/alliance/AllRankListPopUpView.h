/*
 * Declares the popup and the two kinds of nodes nested in it: groups, and the rows of a group.
 * Each level creates the next and passes it one number. All three own a layout, but only the rows
 * take touches themselves.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class ScrollView;
class Sprite;

/** The way to every ranking. */
class AllRankListPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static AllRankListPopUpView* create();
    /* Builds both groups anew and hides m_IOSNode. */
    void refresh();
    /** The way to the store's own rankings, which is hidden as a rule. */
    void addIosShowBtn();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onGameCenterClick(RefObject* sender, unsigned event);

    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    Bound<Node> m_totalNode;
    /* Hidden by each refresh() and shown only by addIosShowBtn(). */
    Bound<Node> m_IOSNode;
    Bound<Button> m_gameCenterBtn;
    Bound<CCLabelQJTTF> m_hintText;
    /* Gets the picture of Google Play if GlobalData::isGoogle() says so, else keeps that of the
       layout. */
    Bound<Sprite> m_facebookIcon;
};

/** A group of rankings. */
class AllRankListCell : public Node, public LayoutOwner
{
public:
    /* init() handles the first two by name; ofAll falls to its default branch, as would any other
       number. */
    enum Group
    {
        ofPlayers = 1,
        ofAlliances = 2,
        ofAll = 3
    };

    static AllRankListCell* create(int groupType);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int groupType);
    /** To the height that so many rows take. */
    void fitList(int shownRows);
    /* Adds them from top to bottom in the given order and creates m_scrollView. */
    void addRows(const std::vector<int>& categories);
    void onMoreBtnClick(RefObject* sender, unsigned event);

    /* Null until addRows() has run, and onMoreBtnClick() relies on it. */
    CCSafeObject<ScrollView> m_scrollView;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_listNode;
    Bound<Node> m_nodeContent;
    /* Follows the upper edge of the list when fitList() changes the height. */
    Bound<Node> m_top2;
    Bound<NineSprite> m_bg1;
    Bound<NineSprite> m_bg2;
};

/** A ranking, by its category. */
class AllRankListSmallCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static AllRankListSmallCell* create(int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int type);

    /* The category, which gives the row its name and decides what a tap opens. */
    int m_type = 0;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<NineSprite> m_cellBG;
    Bound<NineSprite> m_cellBG2;
};
