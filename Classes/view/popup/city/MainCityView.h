/*
 * Declares the popup with the city's income and the row for a single resource. The popup creates
 * the rows and gives each its touch area; from then on a row refreshes itself and never calls
 * back. Both classes receive their nodes by name while a layout loads, so the bound members can't
 * be used earlier.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class ValueDict;

/** The castle: what the city earns of each resource. */
class MainCityView : public PopupBaseView, public LayoutOwner
{
public:
    static MainCityView* create(int buildKey);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int buildKey);
    // Adds rows without removing earlier ones, so it is run once, from init; a second call would
    // stack another four on top of them.
    void updateInfo();
    void onClickAddDefense(RefObject* sender, unsigned event);
    void onUpdateDefenseCallback(ValueDict* params);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_defArmyNode;
    Bound<Button> m_defBtn;
    Bound<CCLabelQJ> m_defLabel;
    Bound<CCLabelQJ> m_fireLabel;
    Bound<CCLabelQJ> m_defbarLabel;
    Bound<CCLabelQJ> m_nameDefLabel;
    Bound<NineSprite> m_defbar;

    int m_buildKey = 0;
    // Not part of the layout: init makes it inside m_infoList.
    Bound<ScrollView> m_scrollView;
};

/** The income of one resource, or the castle's level that opens it. */
class ResInfoCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static ResInfoCell* create(int resType, int buildKey);
    /** Outside of it touches are ignored; without one all are. */
    void setTouchNode(Node* clipNode) { m_clipNode = clipNode; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int resType);
    void showIcon();
    // The parameter is there to fit the notice; init passes nullptr.
    void updateInfo(RefObject* unused);
    void showIncome(int income);
    void onClickMoreBtn(RefObject* /*sender*/, unsigned /*event*/) {}

    Bound<Node> m_iconNode;
    Bound<Node> m_info1Node; // the income
    Bound<Node> m_info2Node; // the upkeep
    // The part of the row that a touch has to hit, besides lying inside m_clipNode.
    Bound<Node> m_mianNode;
    Bound<CCLabelQJ> m_info1TitleLabel;
    Bound<CCLabelQJ> m_info2TitleLabel;
    Bound<CCLabelQJ> m_info1Label;
    Bound<CCLabelQJ> m_info2Label;
    Bound<CCLabelQJ> m_info3Label;
    Bound<CCLabelQJ> m_info4Label;
    Bound<CCLabelQJ> m_info5Label;
    Bound<CCLabelQJ> m_lockNameLabel;
    Bound<CCLabelQJ> m_lockInfoLabel;
    Bound<Node> m_lockNode;

    int m_resType = 0;
    // Set only after create has returned, so the row refuses touches until then.
    WeakNode m_clipNode;
};
