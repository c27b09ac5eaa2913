/*
 * Declares a popup that stores no hired friend of its own: it keeps the building and the layout's
 * nodes, and asks the controller afresh at each refresh. create() gives a view that already has
 * its effect texts, and onEnter() then selects the hired or the free state, which setHired()
 * applies to the nodes.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

#include <array>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class QBFriendsGarrisonInfo;
class Sprite;
class SystemLabel;

/** What a friend does for a building, and who does it now. */
class QBFriendsGarrisonView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static QBFriendsGarrisonView* create(FunBuildInfo* building);
    // Runs on the controller's notification and from onEnter(), which passes null; the sender is
    // not used.
    void refreshView(RefObject* sender);

    Node* getGuideNode(const std::string& id) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Sizes the three arrays below, in which index i stands for effect i + 1.
    static constexpr int effectCount = 3;

    bool init(FunBuildInfo* building);
    void setInfo(const QBFriendsGarrisonInfo& info);
    void setNotHireFriend();
    void setHired(bool isHired);
    void onClickBtnPlus(RefObject* sender, unsigned event);

    FunBuildInfo* m_building = nullptr; // of the building map
    Bound<CCLabelQJ> m_LbContents;
    Bound<CCLabelQJ> m_demandLabel;
    std::array<Bound<CCLabelQJ>, effectCount> m_LbContentText;
    // Computed from the hired friend's level, so these are visible only while there is one.
    std::array<Bound<CCLabelQJ>, effectCount> m_LbContentTextNum;
    std::array<Bound<Sprite>, effectCount> m_Imgup;
    Bound<SystemLabel> m_LbName;
    Bound<CCLabelQJ> m_LbLv;
    Bound<CCLabelQJ> m_LbLevelNumber;
    Bound<CCLabelQJ> m_LbRestTime;
    Bound<CCLabelQJ> m_LbLeft_time;
    Bound<Sprite> m_ImgTimeBG;
    Bound<Sprite> m_ImgFrienPic;
    Bound<Button> m_BtnPlus;
    Bound<Node> m_BtnPlusNode;
    Bound<Node> m_infoList;
};
