#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class EditBox;
class ListView;

/** Who on the social network has invited the player to the game. */
class FBAppRequestFriendView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Records as `RequestFriendCell` shows them; null is none. */
    static FBAppRequestFriendView* create(const ValueArray* requests);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    bool init(const ValueArray* requests);
    void refreshData();
    void onSearchClick(RefObject* sender, unsigned event);

    CCSafeObject<ValueArray> m_data = ValueArray::create();    // those that show
    CCSafeObject<ValueArray> m_srcData = ValueArray::create(); // all
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<EditBox> m_editBox;
    Bound<Node> m_listContainer;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_searchNode;
    Bound<Button> m_searchBtn;
    Bound<Node> m_container;
};
