#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;

/** The player's friends and who wants to become one, in groups that fold. */
class FriendsView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static FriendsView* create();
    ~FriendsView() override;
    void onEnter() override;

    void refreshData();
    void refreshView();
    /** Scrolls to the title of a group: a relation of `FriendInfo`. */
    void goToGroup(int group);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    bool init() override;
    void showGround(float seconds);
    void onTitleTouched(RefObject* group);
    void onFriendsChanged(RefObject* /*uid*/) { refreshView(); }
    void onClickSearchBtn(RefObject* /*sender*/, unsigned /*event*/) {}

    std::vector<std::string> m_data; // a key for each row: see FriendsCell
    std::map<int, bool> m_groupOpen;
    std::map<int, std::pair<int, int>> m_groupNum; // online, and all
    CCSafeObject<ListView> m_tabView;
    Bound<Node> m_bgNode;
    Bound<Node> m_searchNode;
    Bound<Button> m_searchBtn;
    Bound<CCLabelQJ> m_label1;
    Bound<CCLabelQJ> m_label2;
    Bound<CCLabelQJ> m_label3;
    Bound<Node> m_touchNode1;
    Bound<Node> m_touchNode2;
    Bound<Node> m_touchNode3;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_tipLabel;
};
